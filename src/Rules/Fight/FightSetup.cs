namespace Velmor.Rules.Fight;

/// <summary>Everything that is decided before a fight starts. <see cref="FightPlanner"/> makes it for every fight kind.</summary>
public sealed record FightSetup
{
    public int FightId { get; init; }
    public FightTypeEnum Type { get; init; }

    /// <summary>The player is new: scripts deal the cards, energy comes faster.</summary>
    public bool TutorialMode { get; init; }

    /// <summary>The player has beaten the pirates before; until then they cannot take the gate.</summary>
    public bool HasBeatenPirates { get; init; } = true;

    /// <summary>The fight stands still until <see cref="Battle.Begin"/> is called.</summary>
    public bool WaitsForPlayer { get; init; }

    public float Duration { get; init; } = 900;
    public float LeftGateHp { get; init; } = 2000;
    public float RightGateHp { get; init; } = 2000;
    public int LeftEnergy { get; init; } = 5;
    public int RightEnergy { get; init; } = 5;

    /// <summary>Seconds until a side gains a point of energy; a new player's side is faster.</summary>
    public float EnergyTime { get; init; } = 2;

    public DeckChoice? LeftDeck { get; init; }

    /// <summary>The cards of a second player; null when the computer plays.</summary>
    public DeckChoice? RightDeck { get; init; }
    public int LeftSpell { get; init; } = -1;
    public int RightSpell { get; init; } = -1;
    public OpponentPlan? Opponent { get; init; }
    public FightRules Rules { get; init; } = FightRules.AgainstComputer;

    /// <summary>Takes what went wrong in words, for the log of whoever hosts the fight.</summary>
    public Action<string> Report { get; init; } = static _ => { };

    /// <summary>The first fight of an island, which a guide leads through step by step.</summary>
    public bool IsGuided => FightId == FightIds.FirstGuidedFight && !TutorialMode;
}
