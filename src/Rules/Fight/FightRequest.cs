using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>What the launching screen knows about a fight. <see cref="FightPlanner"/> fills in the rest.</summary>
public sealed record FightRequest
{
    public required int FightId { get; init; }

    /// <summary>Null takes the kind that the fight id stands for.</summary>
    public FightTypeEnum? Type { get; init; }

    /// <summary>The player's units in the order of the garrison's slots; empty slots are 0.</summary>
    public IReadOnlyList<int> Cards { get; init; } = [];

    /// <summary>The level of each card; null takes what <see cref="Unit_Conf.LevelOfPlayer"/> says.</summary>
    public IReadOnlyList<int>? CardLevels { get; init; }
    public int SpellId { get; init; } = -1;
    public int PlayerLevel { get; init; }
    public bool HasBeatenPirates { get; init; } = true;

    /// <summary>The enemy that the world map or the pirates bring along.</summary>
    public IReadOnlyList<(int Kind, int Level)> EnemyUnits { get; init; } = [];
    public IReadOnlyDictionary<int, int> EnemyLimits { get; init; } = new Dictionary<int, int>();

    public int EnemySpell { get; init; } = -1;

    public bool TutorialMode { get; init; }

    /// <summary>Which of the scripted fights runs in tutorial mode: 1 to 3, or 10 for the test of all cards.</summary>
    public int TutorialFight { get; init; }

    /// <summary>A script places the opponent's units itself; only a sequence is played beside it.</summary>
    public bool IsScripted { get; init; }

    public CustomFight? Custom { get; init; }
}
