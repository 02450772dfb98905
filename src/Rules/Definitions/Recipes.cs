namespace Velmor.Rules.Definitions;

/// <summary>A recipe that a level grants.</summary>
public sealed class Recipes
{
    public int id { get; set; }
    public string name { get; set; } = "";
}
