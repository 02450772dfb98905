namespace Velmor.Rules.Records;

/// <summary>A trade ship with its cargo.</summary>
public sealed class BulkShips
{
    public int id { get; set; }
    public int dock { get; set; }
    public string name { get; set; } = "";

    /// <summary>When the ship arrives.</summary>
    public int time { get; set; }
    public int level { get; set; }

    /// <summary>"docked" or "traveling".</summary>
    public string status { get; set; } = "";

    /// <summary>"village" or "market": where it lies or sails to.</summary>
    public string location { get; set; } = "";

    /// <summary>Most pieces that the hold takes.</summary>
    public int capacity { get; set; }
    public MarketItem[] items { get; set; } = [];
}
