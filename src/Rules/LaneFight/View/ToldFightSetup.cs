using Velmor.Rules.Definitions;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.LaneFight.View;

/// <summary>What a player knows of his lane fight before it begins.</summary>
public sealed record ToldFightSetup
{
    public required int FightId { get; init; }

    public required Arena Arena { get; init; }

    /// <summary>0 fights from the left, 1 from the right.</summary>
    public required int OwnSide { get; init; }

    /// <summary>The other side is somebody, not the computer.</summary>
    public bool IsBetweenPlayers { get; init; }

    public required Func<int, Unit_Conf?> Unit { get; init; }

    public LevelOfCard? Level { get; init; }

    public required Func<int, Spell_Conf?> Spell { get; init; }

    /// <summary>The kind of each card, 0 for none.</summary>
    public required IReadOnlyList<int> Deck { get; init; }

    public IReadOnlyList<int> Spells { get; init; } = [];

    /// <summary>As far as it is known beforehand.</summary>
    public IReadOnlyList<int> EnemyDeck { get; init; } = [];

    public float EnergyTime { get; init; } = 2;
}
