using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>The running tasks, one a kind, and how many of each kind the day has seen.</summary>
public sealed class DailyTasks
{
    public int Day { get; set; }
    public Dictionary<int, DailyTask> Running { get; set; } = [];
    public Dictionary<int, int> Given { get; set; } = [];

    private const int MostADay = 3;

    /// <summary>The first sign-in of a day clears away the tasks of the day before.</summary>
    /// <returns>Whether the day is new.</returns>
    public static bool BeginDay(Turn turn)
    {
        int today = turn.Now / 86400;
        if (turn.Player.Tasks.Day == today)
            return false;
        turn.Player.Tasks = new DailyTasks { Day = today };
        return true;
    }

    public static void Start(Turn turn, int index)
    {
        var definition = turn.Content.DailyEvents.GetValueOrDefault(index) ?? throw new Refusal($"there is no daily task {index}");
        var tasks = turn.Player.Tasks;
        int given = tasks.Given.GetValueOrDefault(definition.id);
        if (tasks.Running.ContainsKey(definition.id) || given >= MostADay)
            throw new Refusal("no further task of this kind");

        var wanted = definition.stop_requirements;
        var goal = Draw(turn, wanted.counters.id_list.Length > 0 ? wanted.counters : wanted.items)
            ?? throw new Refusal($"daily task {index} has no goal");
        int held = turn.Amount(goal.id);
        tasks.Running[definition.id] = new DailyTask
        {
            Index = index,
            Goal = goal.id,
            From = held,
            To = (int)Math.Min(int.MaxValue, (long)held + goal.amount),
            Xp = Grown(turn, definition.output.xp, 0),
            Items = [.. definition.output.items.Select(item => Draw(turn, item)).OfType<Item>()],
        };
        tasks.Given[definition.id] = given + 1;
    }

    /// <summary>Pays for a task that is done. One that has been paid already is no fault: the client may ask twice.</summary>
    public static void End(Turn turn, int index)
    {
        var (kind, task) = turn.Player.Tasks.Running.FirstOrDefault(running => running.Value.Index == index);
        if (task is null)
            return;
        if (!task.Reached)
            throw new Refusal($"daily task {index} is not done");
        turn.Player.Tasks.Running.Remove(kind);
        turn.AddExperience(task.Xp);
        foreach (var item in task.Items)
            turn.Grant(item.id, item.amount);
    }

    /// <summary>Notes which goals are reached, so that the goods may be spent afterwards.</summary>
    /// <returns>Whether there was anything to note.</returns>
    public static bool Settle(Turn turn)
    {
        bool any = false;
        foreach (var task in turn.Player.Tasks.Running.Values.Where(task => !task.Reached && turn.Amount(task.Goal) >= task.To))
            any = task.Reached = true;
        return any;
    }

    private static Item? Draw(Turn turn, DailyEventMetaFormatData format)
    {
        if (format.id_list.Length == 0)
            return null;
        int drawn = turn.Luck.Next(format.id_list.Length);
        return new Item { id = format.id_list[drawn], amount = Grown(turn, format, drawn) };
    }

    private static int Grown(Turn turn, DailyEventMetaFormatData format, int place) => format.@base.Length == 0 ? 0
        : (int)(format.@base[Math.Min(place, format.@base.Length - 1)] * (1 + format.factor * (turn.Player.Level - 1)));
}

public sealed class DailyTask
{
    public int Index { get; set; }
    public int Goal { get; set; }
    public int From { get; set; }
    public int To { get; set; }
    public bool Reached { get; set; }
    public int Xp { get; set; }
    public List<Item> Items { get; set; } = [];

    public bool IsCounted => EntityKinds.Of(Goal) == ItemTypeE.COUNTER;
}
