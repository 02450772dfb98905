using System.Text.Json.Serialization;

namespace Velmor.Rules.Records;

/// <summary>
/// The player's whole state as the server sends it. What the client cannot do without is required, so that a broken
/// record is refused whole instead of half applied.
/// </summary>
public sealed class Bulk
{
    [JsonPropertyName("village")] public required BulkVillage Village { get; set; }
    public required BulkStorage[] storage { get; set; }
    public required BulkUser user { get; set; }
    public BulkDailyEvents user_events { get; set; } = new();
    public BulkCounters[] user_counters { get; set; } = [];

    /// <summary>Of the merchants whom the player knows.</summary>
    public BulkTradeShip[] trade_ships { get; set; } = [];
    public RaidResult raid_result { get; set; } = new();
    public PirateVisit pirates { get; set; } = new();

    /// <summary>Numbers this record: those that are read later, and changes that are not in it, have higher numbers.</summary>
    public long read { get; set; }
}
