namespace Velmor.Rules.Definitions;

/// <summary>What completing one level step grants.</summary>
public sealed class Level_output
{
    public int xp { get; set; }
    public List<Tech> tech { get; set; } = [];
    public List<Item> items { get; set; } = [];
    public List<Recipes> recipes { get; set; } = [];
}
