using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>The running tasks, one a kind, and how many of each kind the day has seen.</summary>
public sealed class DailyTasks
{
    private const int DaySeconds = 86400;

    public int Day { get; set; }
    public Dictionary<int, DailyTask> Running { get; set; } = [];
    public Dictionary<int, int> Given { get; set; } = [];

    /// <summary>The day of the last sign-in.</summary>
    public int SignIn { get; set; }

    /// <summary>Whether this is the first sign-in of the day.</summary>
    public static bool BeginDay(Turn turn)
    {
        Settle(turn);
        var tasks = turn.Player.Tasks;
        bool isNew = tasks.SignIn != tasks.Day;
        tasks.SignIn = tasks.Day;
        return isNew;
    }

    /// <summary>Whether an id counts the wins of a single fight underground.</summary>
    public static bool CountsFight(int id) => id is > 600 and < 1000;

    /// <summary>A fight is over, however it ended. If a task asks for it, the client may count it: it knows whether it was a quick one.</summary>
    public static void Fought(Turn turn, int fight)
    {
        int counter = fight - DailyChoice.TasksToFights;
        if (CountsFight(counter) && turn.Player.Tasks.Running.Values.Any(task => task.Goal == counter && !task.Reached))
            Claims.Open(turn, "task", counter, 1, DaySeconds);
    }

    /// <summary>Gives the player the task that the client has drawn, or an easier one of its kind where that cannot be done yet.</summary>
    public static void Start(Turn turn, int index)
    {
        var asked = turn.Content.DailyEvents.GetValueOrDefault(index) ?? throw new Refusal($"there is no daily task {index}");
        var tasks = turn.Player.Tasks;
        int given = tasks.Given.GetValueOrDefault(asked.id);
        if (tasks.Running.ContainsKey(asked.id) || given >= DailyChoice.MostADay)
            throw new Refusal("no further task of this kind");

        var definition = turn.Content.DailyEvents.Values
            .Where(task => task.id == asked.id && task.index <= index && Goals(turn, task).Any())
            .MaxBy(task => task.index) ?? throw new Refusal($"daily task {index} cannot be done yet");
        int[] goals = [.. Goals(turn, definition)];
        int drawn = goals[turn.Luck.Next(goals.Length)];
        var goal = Entry(turn, GoalOf(definition), drawn);
        int held = turn.Amount(goal.id);
        tasks.Running[asked.id] = new DailyTask
        {
            Index = definition.index,
            Goal = goal.id,
            From = held,
            To = (int)Math.Min(int.MaxValue, (long)held + goal.amount),
            Xp = Grown(turn, definition.output.xp, 0),
            Items = [.. definition.output.items.Select(item => Draw(turn, item)).OfType<Item>()],
        };
        tasks.Given[asked.id] = given + 1;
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
        Counting.FinishedTask(turn);
        turn.AddExperience(task.Xp);
        foreach (var item in task.Items)
            turn.Grant(item.id, item.amount);
    }

    /// <summary>
    /// Notes which goals are reached, so that the goods may be spent afterwards, and clears away the tasks of the day
    /// before. Only what was earned by then still waits for the player.
    /// </summary>
    /// <returns>Whether anything has changed.</returns>
    public static bool Settle(Turn turn)
    {
        bool any = false;
        var tasks = turn.Player.Tasks;
        foreach (var task in tasks.Running.Values.Where(task => !task.Reached && turn.Amount(task.Goal) >= task.To))
            any = task.Reached = true;
        int today = turn.Now / DaySeconds;
        if (tasks.Day == today)
            return any;
        turn.Player.Tasks = new DailyTasks { Day = today, SignIn = tasks.SignIn, Running = tasks.Running.Where(task => task.Value.Reached).ToDictionary() };
        return true;
    }

    private static DailyEventMetaFormatData GoalOf(DailyEventMetaData task) =>
        task.stop_requirements.counters.id_list.Length > 0 ? task.stop_requirements.counters : task.stop_requirements.items;

    /// <summary>Places in a task's list of goals that this player can reach.</summary>
    private static IEnumerable<int> Goals(Turn turn, DailyEventMetaData task)
    {
        int[] goals = GoalOf(task).id_list;
        return Enumerable.Range(0, goals.Length).Where(place => goals[place] switch
        {
            CounterIds.SpellsCooked => turn.FinishedLevels(BuildingIds.SpellKitchen) > 0
                && BuildingRules.IsKitchenOpen(turn, Quests.IsCollected(turn, QuestIds.EmberGate)),
            // Only who has a ship gets to the market.
            CounterIds.Purchases or CounterIds.Sales => turn.Player.Ships.Count > 0,
            var fight when CountsFight(fight) => turn.Player.Fights.ContainsKey(fight + DailyChoice.TasksToFights),
            var counter => CounterIds.ProductOf(counter) is not { } product || Production.CanMake(turn, product),
        });
    }

    private static Item? Draw(Turn turn, DailyEventMetaFormatData format) =>
        format.id_list.Length == 0 ? null : Entry(turn, format, turn.Luck.Next(format.id_list.Length));

    private static Item Entry(Turn turn, DailyEventMetaFormatData format, int place) =>
        new() { id = format.id_list[place], amount = Grown(turn, format, place) };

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
