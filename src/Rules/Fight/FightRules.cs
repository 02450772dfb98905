namespace Velmor.Rules.Fight;

/// <summary>
/// Where fights against the computer and fights between players differ. Both are played by the same simulation.
/// </summary>
public sealed record FightRules
{
    public static readonly FightRules AgainstComputer = new();

    public static readonly FightRules BetweenPlayers = new()
    {
        SearchesEverywhere = true,
        SmokeHides = false,
        ZeroRangeReaches = 10000,
        AreaDamageFades = false,
        SpellsReachAlongGround = false,
        GateHp = 1000,
    };

    /// <summary>Units look for targets at any distance, not only around their reach.</summary>
    public bool SearchesEverywhere { get; init; }

    /// <summary>Units under smoke are not found by a search.</summary>
    public bool SmokeHides { get; init; } = true;

    /// <summary>The reach of a unit whose definition gives none.</summary>
    public float ZeroRangeReaches { get; init; }

    /// <summary>The damage of an area hit falls with the distance.</summary>
    public bool AreaDamageFades { get; init; } = true;

    /// <summary>Spells measure in the ground plane, so height does not count.</summary>
    public bool SpellsReachAlongGround { get; init; } = true;

    public float GateHp { get; init; } = 2000;
}
