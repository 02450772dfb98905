using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Rules.Daily;

/// <summary>Who may be given which daily events: each kind has a quest that opens it, and a list of events for each level.</summary>
public static class DailyChoice
{
    /// <summary>Events of one kind that a player is given in a day.</summary>
    public const int MostADay = 3;

    /// <summary>A fight underground is counted under its own number less this.</summary>
    public const int TasksToFights = 9000;

    /// <summary>The first fight underground is counted as the one after this.</summary>
    public const int FirstTask = 600;

    /// <summary>The kinds in the order in which they are begun.</summary>
    public static readonly EventType[] Kinds = [EventType.ITEM, EventType.MARKET, EventType.FIGHT, EventType.ISLAND, EventType.SHIP, EventType.UNDERGROUND];

    // A row is a player's level; whoever is beyond the last one stays there.
    private static readonly int[][] s_items =
        [[1], [1], [1], [1], [1, 4, 7], [10, 13, 3], [16, 19, 22, 25, 28], [31, 34, 37, 40, 43], [46, 49, 52, 55, 58], [61, 64, 67, 70]];

    private static readonly int[][] s_fights =
        [[9], [9], [9], [9], [9], [9], [6, 9, 12], [15, 18, 21, 24], [27, 30, 33, 36], [39, 42, 45, 48]];

    private static readonly int[][] s_markets = [[2], [2], [2], [2], [2], [2], [2], [2], [2], [5]];

    /// <summary>The last level that brings other events.</summary>
    public static int TopLevel => s_items.Length - 1;

    /// <summary>The quest that opens a kind.</summary>
    public static int OpenerOf(EventType kind) => kind switch
    {
        EventType.MARKET => QuestIds.OwnShip,
        EventType.UNDERGROUND => QuestIds.EmberGate,
        _ => QuestIds.questForAiTraderSam,
    };

    /// <summary>Whether the player has come far enough.</summary>
    public static bool IsOpen(EventType kind, Func<int, int?> held) =>
        QuestGoals.AreMet([new(OpenerOf(kind), QuestRecords.CollectedAmount)], held);

    /// <summary>The events that a player of this level may be given.</summary>
    public static int[] KeysOf(EventType kind, int level, IReadOnlyDictionary<int, DailyEventMetaData> events)
    {
        int[][] rows = kind switch
        {
            EventType.ITEM => s_items,
            EventType.MARKET => s_markets,
            EventType.FIGHT => s_fights,
            EventType.ISLAND => [[8]],
            EventType.SHIP => [[11]],
            EventType.UNDERGROUND => [[81]],
            _ => [[]],
        };
        return level < 0 ? [] : [.. rows[Math.Min(level, rows.Length - 1)].Where(events.ContainsKey)];
    }
}
