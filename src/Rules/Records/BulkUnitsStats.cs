/*
 * Holds the player's match totals and, in unit_stats, a separate record for single units, as plain
 * data within BulkUser.
 */
namespace Velmor.Rules.Records;

/// <summary>How the player's units fared in matches.</summary>
public sealed class BulkUnitsStats
{
    public int match_won { get; set; }
    public int match_lost { get; set; }
    /// <summary>
    /// Starts empty, so a record that leaves it out reads as no units instead of null.
    /// </summary>
    public Dictionary<int, BulkUnitStats> unit_stats { get; set; } = [];
    public int match_count { get; set; }
}

public sealed class BulkUnitStats
{
    public int id { get; set; }
    public int level { get; set; }
    public int match_won { get; set; }
    public int match_lost { get; set; }
    public int time_alive { get; set; }
    public int times_died { get; set; }
    public int damage_dealt { get; set; }
    public int damage_taken { get; set; }
    public int times_spawned { get; set; }
}
