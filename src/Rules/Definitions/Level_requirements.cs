namespace Velmor.Rules.Definitions;

/// <summary>What one level step needs first. A user level of 0 asks for none.</summary>
public sealed class Level_requirements
{
    public List<Buildings> buildings { get; set; } = [];
    public List<Tech> tech { get; set; } = [];
    public int user_level { get; set; }
}
