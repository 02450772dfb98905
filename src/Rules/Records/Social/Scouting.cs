namespace Velmor.Rules.Records;

/// <summary>What somebody else's village or ship holds, and who guards it.</summary>
public sealed class ScoutResult
{
    /// <summary>Name of the deck that guards.</summary>
    public const string Defence = "Defense";

    public List<Dictionary<int, ScoutStorage>> storage { get; set; } = [];
    public Dictionary<string, DeckData> deck { get; set; } = [];
}

public sealed class ScoutStorage
{
    public int id { get; set; }
    public int amount { get; set; }
}

/// <summary>A village that can be attacked.</summary>
public sealed class VillageMapSingle
{
    public int id { get; set; }
    public int user_level { get; set; }
    public string name { get; set; } = "";
}

/// <summary>A ship that can be attacked.</summary>
public sealed class ShipMapSingle
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public string uuid { get; set; } = "";
    public int user_level { get; set; }
    public int time { get; set; }
}
