using Velmor.Rules.Definitions;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.LaneFight;

/// <summary>What the host must know before a match.</summary>
public sealed record LaneFightSetup
{
    public required int FightId { get; init; }

    public required Arena Arena { get; init; }

    /// <summary>The definition of a unit kind; null for a kind that does not exist.</summary>
    public required Func<int, Unit_Conf?> Unit { get; init; }

    public LevelOfCard? Level { get; init; }

    public required Func<int, Spell_Conf?> Spell { get; init; }

    /// <summary>Whose units appear by themselves, in the fights that have such.</summary>
    public Fight_Conf? Fight { get; init; }

    /// <summary>Unit kinds that defend a village or ship, 0 for an empty place.</summary>
    public IReadOnlyList<int> Defenders { get; init; } = [];

    /// <summary>Enemies that somebody put together by hand; they replace the fight's own.</summary>
    public IReadOnlyList<CustomLaneEnemy>? CustomEnemies { get; init; }

    /// <summary>Side 1 sits at another machine: what it asks for is checked.</summary>
    public bool HasGuest { get; init; }

    /// <summary>Factor on the damage of the computer's units.</summary>
    public float ComputerStrength { get; init; } = 1;

    /// <summary>Seconds that the computer takes between two of its moves, at most.</summary>
    public float LongestPause { get; init; } = 2;

    /// <summary>Seconds until a side has one energy more.</summary>
    public float EnergyTime { get; init; } = 2;

    /// <summary>How much a side can gather.</summary>
    public int MostEnergy { get; init; } = MatchController.MaxPlayerEnergy;

    /// <summary>Bosses lend the enemy's gate their strength.</summary>
    public bool HasBossGate { get; init; }

    public ulong Seed { get; init; }
}

/// <param name="Wait">Seconds since the enemy before.</param>
public sealed record CustomLaneEnemy(int Kind, int Level, float Wait, float X);
