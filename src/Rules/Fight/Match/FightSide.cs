using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>One of the two sides of a fight: its gate, energy, cards and spell.</summary>
public sealed class FightSide(int index, float gateHp, int energy, Deck? deck, DropZones zones, Spell_Conf? spell)
{
    public const int MaxEnergy = 10;

    private readonly Dictionary<int, KindStatistics> _statistics = [];

    public int Index => index;

    /// <summary>Energy points. Units that a spawner brings can drive them below 0.</summary>
    public int Energy { get; internal set; } = energy;

    /// <summary>Seconds gathered towards the next energy point.</summary>
    public float EnergyTimer { get; internal set; }
    public float GateHp { get; internal set; } = gateHp;
    public float GateStartHp { get; } = gateHp;
    public Deck? Deck => deck;
    public DropZones Zones => zones;

    /// <summary>The spell on the side's spell card.</summary>
    public Spell_Conf? Spell { get; internal set; } = spell;

    /// <summary>Seconds until the spell can be cast again; 0 or less when it is ready.</summary>
    public float SpellCooldown { get; internal set; }

    /// <summary>Units on the field, those that still appear included.</summary>
    public int UnitCount { get; internal set; }
    public int UnitsDied { get; internal set; }

    /// <summary>By unit kind, in the order in which the kinds appeared.</summary>
    public IReadOnlyDictionary<int, KindStatistics> Statistics => _statistics;

    internal KindStatistics? StatisticsOf(int kind) => _statistics.GetValueOrDefault(kind);

    internal void CountSpawn(UnitStats unit)
    {
        if (!_statistics.TryGetValue(unit.Kind, out var entry))
            _statistics[unit.Kind] = entry = new(unit.Kind, unit.Level);
        entry.TimesSpawned++;
    }
}
