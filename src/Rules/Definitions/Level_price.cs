namespace Velmor.Rules.Definitions;

/// <summary>What one level step costs.</summary>
public sealed class Level_price
{
    public List<Item> items { get; set; } = [];
}
