namespace Velmor.Rules.Records;

/// <summary>How a relay fight ended.</summary>
public sealed class EndMatchData
{
    /// <summary>The fight's room.</summary>
    public string id { get; set; } = "";
    public string match_type { get; set; } = "";

    /// <summary>The winning side, -1 for none.</summary>
    public int winner_id { get; set; }
    public int attacker_id { get; set; }
    public int target_id { get; set; }
    public Dictionary<int, UnitStatisticsData>? attackerunitdata { get; set; }
    public Dictionary<int, UnitStatisticsData>? targetunitdata { get; set; }
}
