namespace Velmor.Rules.Fight;

/// <summary>What the computer opponent plays and how fast it reacts.</summary>
public sealed record OpponentPlan
{
    public AiType Type { get; init; }
    public IReadOnlyList<(int Kind, int Level)> Units { get; init; } = [];

    /// <summary>The kinds that the player will meet.</summary>
    public IEnumerable<int> ComingKinds => Coming(Type, Units.Select(unit => unit.Kind));

    /// <summary>How often a kind may be played in a sequence; kinds without an entry are unlimited.</summary>
    public IReadOnlyDictionary<int, int> Limits { get; init; } = new Dictionary<int, int>();

    /// <summary>The spell it casts; -1 and 0 mean none.</summary>
    public int SpellId { get; init; } = -1;

    /// <summary>Among how many of the best spell targets it chooses.</summary>
    public int SpellPrecision { get; init; } = 1;

    /// <summary>Milliseconds that it thinks before each action.</summary>
    public int MinReaction { get; init; } = 1500;
    public int MaxReaction { get; init; } = 3500;

    /// <summary>Which of an opponent's units come: the hand's last card, the fourth of its deck, is never played.</summary>
    public static IEnumerable<T> Coming<T>(AiType type, IEnumerable<T> units) =>
        type == AiType.Deck ? units.Where((_, place) => place != ComputerOpponent.PlayedSlots) : units;
}
