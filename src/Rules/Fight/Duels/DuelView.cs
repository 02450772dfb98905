using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight.Duels;

/// <summary>What a player's program knows of a fight with another player before it begins.</summary>
public sealed record DuelView
{
    public required FightDefinitions Definitions { get; init; }
    public required Arena Arena { get; init; }

    /// <summary>0 fights from the left, 1 from the right.</summary>
    public required int OwnSide { get; init; }

    /// <summary>The id by which the host knows the player.</summary>
    public required int Player { get; init; }
    public IReadOnlyList<int> Cards { get; init; } = [];
    public int Spell { get; init; } = -1;

    /// <summary>Whatever the other might bring.</summary>
    public IReadOnlyList<int> EnemyKinds { get; init; } = [];
    public float EnergyTime { get; init; } = 2;
}
