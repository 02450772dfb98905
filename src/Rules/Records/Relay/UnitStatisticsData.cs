namespace Velmor.Rules.Records;

/// <summary>What the units of one kind did in a fight.</summary>
public sealed class UnitStatisticsData
{
    /// <summary>The side, 0 or 1.</summary>
    public int playerId { get; set; }
    public int level { get; set; }
    public int id { get; set; }
    public float time_alive { get; set; }
    public float damage_dealt { get; set; }
    public float damage_taken { get; set; }
    public int times_spawned { get; set; }
    public int times_died { get; set; }
}
