namespace Velmor.Rules.Definitions;

public sealed class Recipe
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>Seconds that one product takes: its own <see cref="ItemObject.build_time"/>.</summary>
    [NotAuthored] public float time { get; set; }
    [NotAuthored] public int price_r { get; set; }

    /// <summary>Its price in donut shards, for a secret that no lab teaches.</summary>
    public int shards { get; set; }
    public Item product { get; set; } = new();
    public Ingredients ingredients { get; set; } = new();
    public Requirements requirements { get; set; } = new();
}

public sealed class Ingredients
{
    /// <summary>Entries whose id is 0 are no ingredients.</summary>
    public Item[] items { get; set; } = [];
}

public sealed class Requirements
{
    [NotAuthored] public Item[] tech { get; set; } = [];
    [NotAuthored] public Item[] items { get; set; } = [];
    [NotAuthored] public Item[] skills { get; set; } = [];
    [NotAuthored] public Item[] recipes { get; set; } = [];
    public Buildings[] buildings { get; set; } = [];
}
