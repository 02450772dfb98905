using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>Lives through the day's tasks: most are done by the way, the others cost a detour.</summary>
internal partial class SensiblePlayer
{
    private const int SecondsATrade = 30, DetoursADay = 3;

    private int _detours;

    /// <summary>How many tasks of each kind were paid.</summary>
    public Dictionary<int, int> TasksDone { get; } = [];

    private IEnumerable<DailyTask> OpenTasks => State.Tasks.Running.Values.Where(task => !task.Reached);

    private bool IsAsked(int counter) => OpenTasks.Any(task => task.Goal == counter);

    /// <summary>What the tasks want to see made.</summary>
    private IEnumerable<(int Id, int Amount)> WantedToday =>
        from task in OpenTasks
        let product = task.Goal == CounterIds.SpellsCooked ? ChickenSoup : CounterIds.ProductOf(task.Goal)
        where product is not (null or EntityIds.Gold)
        select (product.Value, task.To - Turn.Amount(task.Goal));

    private bool SeeToTasks()
    {
        var (kind, done) = State.Tasks.Running.FirstOrDefault(task => task.Value.Reached);
        if (done is not null)
        {
            DailyTasks.End(Turn, done.Index);
            TasksDone[kind] = TasksDone.GetValueOrDefault(kind) + 1;
            return true;
        }
        foreach (var type in DailyChoice.Kinds.Where(type => !State.Tasks.Running.ContainsKey((int)type)
            && State.Tasks.Given.GetValueOrDefault((int)type) < DailyChoice.MostADay && DailyChoice.IsOpen(type, Turn.Held)))
        {
            int[] keys = DailyChoice.KeysOf(type, State.Level, _content.DailyEvents);
            if (keys.Length == 0 || (type == EventType.MARKET && State.Ships.Count == 0))
                continue;
            DailyTasks.Start(Turn, keys[_luck.Next(keys.Length)]);
            return true;
        }
        return _detours > 0 && (Trade() || FightAgain());
    }

    private bool Trade()
    {
        if (!IsAsked(CounterIds.Purchases) && !IsAsked(CounterIds.Sales))
            return false;
        _detours--;
        Second += SecondsATrade;
        (IsAsked(CounterIds.Purchases) ? Counting.Bought : (Action<Turn>)Counting.Sold)(Turn);
        return true;
    }

    private bool FightAgain()
    {
        if (OpenTasks.FirstOrDefault(task => DailyTasks.CountsFight(task.Goal)) is not { } task)
            return false;
        _detours--;
        Second += SecondsAFight;
        Shop.BuyToken(Turn, task.Goal, 1);
        return true;
    }
}
