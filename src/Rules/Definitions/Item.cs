namespace Velmor.Rules.Definitions;

/// <summary>An entity id with an amount: a price, an ingredient, a product, a reward.</summary>
public sealed class Item
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int amount { get; set; }
}
