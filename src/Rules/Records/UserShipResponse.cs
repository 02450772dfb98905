namespace Velmor.Rules.Records;

/// <summary>A ship with its cargo.</summary>
public sealed class UserShipResponse
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int level { get; set; }
    public int dock { get; set; }

    /// <summary>"docked" or "traveling".</summary>
    public string status { get; set; } = "";

    /// <summary>"village" or "market": where it lies or sails to.</summary>
    public string location { get; set; } = "";

    /// <summary>When the ship arrives.</summary>
    public int time { get; set; }
    public MarketItem[] items { get; set; } = [];
}
