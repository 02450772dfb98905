using Velmor.Rules.World;

namespace Velmor.Players;

/// <summary>A fight as people meet it.</summary>
/// <param name="Fight">Its id.</param>
/// <param name="Deck">The average level of the cards that they have by then, as the simulated player of the first months has.</param>
/// <param name="Wanted">How often each should win it, in per cent.</param>
public sealed record Stage(int Fight, double Deck, Wanted Wanted)
{
    private static readonly Wanted s_firstDay = new(95, 80, 65), s_later = new(90, 70, 45), s_lastOfRow = new(85, 60, 45);

    /// <summary>The first battle on one's own can be won by anybody.</summary>
    private static readonly Wanted s_first = new(95, 90, 85);

    /// <summary>The average level of the cards that players of a level have, as the simulated player of the first months.</summary>
    public static IReadOnlyList<(int PlayerLevel, double Deck)> DecksOfLevels { get; } =
        [(3, 1.4), (4, 2.7), (5, 3.3), (6, 4.0), (7, 5.2), (8, 6.0), (9, 7.0), (10, 7.8)];

    public static IReadOnlyList<Stage> All { get; } =
    [
        .. Of(s_first, (9502, 0.6)),
        .. Of(s_firstDay, (9503, 1.4), (9401, 0.8), (9402, 1.3), (9601, 2.6), (9602, 2.7)),
        .. Of(s_later, (9505, 3.3), (9507, 4.7), (9508, 5.2), (9510, 6.2), (9511, 6.6), (9512, 7.0)),
        .. Of(s_lastOfRow, (9504, 2.3), (9506, 3.7), (9509, 5.8), (9513, 7.4), (9406, 6.8), (9615, 7.0), (9815, 8.4)),
        .. Of(s_later, (9403, 2.2), (9404, 3.0), (9405, 5.2)),
        .. Of(s_later, (9603, 2.8), (9604, 3.3), (9605, 3.3), (9606, 3.5), (9607, 4.5), (9608, 4.9),
            (9609, 5.2), (9610, 5.6), (9611, 5.9), (9612, 6.2), (9613, 6.5), (9614, 6.8)),
        .. Of(s_later, (9801, 7.0), (9802, 7.1), (9803, 7.2), (9804, 7.3), (9805, 7.4), (9806, 7.5), (9807, 7.6),
            (9808, 7.7), (9809, 7.8), (9810, 7.9), (9811, 8.0), (9812, 8.1), (9813, 8.2), (9814, 8.3)),
        .. OnTheMap(),
    ];

    /// <summary>Every fight that an island of the world map may have, with the deck of the first players who can meet it there.</summary>
    private static IEnumerable<Stage> OnTheMap()
    {
        double[] decks = [1.4, 3, 4.5, 6, 8];
        return Enumerable.Range(0, decks.Length)
            .SelectMany(level => EnemyLoot.FightsOf(level).Select(fight => new Stage(fight, decks[level], level == 0 ? s_firstDay : s_later)))
            .DistinctBy(stage => stage.Fight);
    }

    private static IEnumerable<Stage> Of(Wanted wanted, params (int Fight, double Deck)[] fights) =>
        fights.Select(fight => new Stage(fight.Fight, fight.Deck, wanted));
}

public sealed record Wanted(int Practised, int Average, int Random);
