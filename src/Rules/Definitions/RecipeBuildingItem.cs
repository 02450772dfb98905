namespace Velmor.Rules.Definitions;

/// <summary>A recipe that a building offers; for a research building, a tech.</summary>
public sealed class RecipeBuildingItem
{
    public int id { get; set; }
    public string name { get; set; } = "";
}
