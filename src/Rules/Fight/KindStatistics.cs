using Velmor.Rules.Records;

namespace Velmor.Rules.Fight;

/// <summary>What the units of one kind did for their side.</summary>
public sealed class KindStatistics(int kind, int level)
{
    public int Kind { get; } = kind;

    /// <summary>The level of the first unit of the kind.</summary>
    public int Level { get; } = level;

    /// <summary>Whole seconds that the units acted, added up.</summary>
    public float TimeAlive { get; set; }
    public float DamageDealt { get; set; }
    public float DamageTaken { get; set; }
    public int TimesSpawned { get; set; }
    public int TimesDied { get; set; }

    /// <summary>As the server keeps it.</summary>
    public BulkUnitStats ToRecord() => new()
    {
        id = Kind,
        level = Level,
        time_alive = (int)TimeAlive,
        times_died = TimesDied,
        times_spawned = TimesSpawned,
        damage_dealt = (int)DamageDealt,
        damage_taken = (int)DamageTaken,
    };
}
