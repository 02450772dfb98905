using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>
/// Plays the island by the server's own rules as a person would who follows the quests, keeps the buildings busy and
/// does one thing at a time. A fight is won once the deck is there for which it was tuned; a look at something takes a
/// few seconds.
/// </summary>
internal sealed partial class SensiblePlayer
{
    /// <summary>When the player begins, in epoch seconds.</summary>
    public const int Birth = 1_000_000;

    private const int Day = 86400;
    private const int SecondsAnAction = 3;
    private const int SecondsALook = 10;
    private const int SecondsAFight = 150;

    private readonly GameContent _content;

    /// <param name="luck">What chests, tasks and the wheel bring follows from it.</param>
    public SensiblePlayer(GameContent content, int luck = 5)
    {
        _content = content;
        _luck = new Random(luck);
        NewGame.FoundVillage(Turn, content.ReadStart<StartVillage>("new"));
    }

    /// <summary>Spends every ruby on having the next building at once or sooner, the town hall first.</summary>
    public bool IsImpatient { get; init; }

    /// <summary>Seconds from one deed to the next. People think, look around and read.</summary>
    public int Pace { get; init; } = SecondsAnAction;

    /// <summary>A quest has begun.</summary>
    public event Action<int>? Began;

    public PlayerState State { get; } = new() { Id = 1 };
    public int Second { get; private set; }

    /// <summary>When each quest was collected.</summary>
    public Dictionary<int, int> Collected { get; } = [];

    /// <summary>When something new came: a quest or its reward, or something to make.</summary>
    public List<int> News { get; } = [];

    /// <summary>The longest time in seconds with nothing to do but wait.</summary>
    public int LongestWait { get; private set; }

    /// <summary>When there was no quest to follow.</summary>
    public List<int> Aimless { get; } = [];

    /// <summary>Seconds with fewer than two quests to choose from, day by day. The first lessons lead from one to the next.</summary>
    public Dictionary<int, int> Thin { get; } = [];

    /// <summary>What came in and what went out, day by day.</summary>
    public Ledger Ledger { get; } = new();

    public Turn Turn => new(State, _content, DateTimeOffset.FromUnixTimeSeconds(Birth + Second)) { Luck = _luck };

    public IEnumerable<QuestMetaNew> OpenQuests => State.Quests.Where(quest => !quest.Value.Collected)
        .Select(quest => _content.Quests[quest.Key]).OrderBy(quest => quest.order_index);

    /// <summary>The average level of the best cards.</summary>
    public double Deck
    {
        get
        {
            int[] levels = [.. State.Items.Keys.Where(id => EntityKinds.Of(id) == ItemTypeE.UNIT && State.Items[id] > 0)
                .Select(id => Turn.Amount(id + EntityIds.UnitToTech)).OrderDescending().Take(DeckSize)];
            return levels.Sum() / (double)DeckSize;
        }
    }

    /// <param name="seconds">How long the visit lasts.</param>
    /// <param name="patience">After how many seconds somebody with nothing to do looks again.</param>
    public void Play(int seconds, int patience = SecondsAnAction)
    {
        int lastDeed = Second;
        for (int end = Second + seconds; Second < end;)
        {
            int before = Second;
            int recipes = State.Recipes.Count;
            Settlement.Settle(Turn);
            if (State.Recipes.Count > recipes)
                News.Add(Second);
            StartQuests();
            if (!OpenQuests.Any())
                Aimless.Add(Second);
            bool isThin = Collected.ContainsKey(VictoryFeast) && OpenQuests.Count(static quest => !quest.is_order && !quest.silent) < 2;
            if (Do(FinishQuest) || Do(() => Collect()) || Do(Look) || Do(Improve) || Do(Fight) || Do(Enjoy)
                || Do(Order) || Do(() => Collect(bored: true)) || Do(MakeRoom))
                lastDeed = Second;
            LongestWait = Math.Max(LongestWait, Second - lastDeed);
            Second += lastDeed == Second ? Pace : patience;
            if (isThin)
                Thin[before / Day] = Thin.GetValueOrDefault(before / Day) + Second - before;
        }
    }

    public void Sleep(int seconds) => Second += seconds;

    private bool Do(Func<bool> deed)
    {
        Ledger.Open(Turn);
        bool done = deed();
        if (done)
            Ledger.Close(Turn, Second / Day);
        return done;
    }

    private void StartQuests()
    {
        var turn = Turn;
        foreach (var quest in _content.Quests.Values)
        {
            if (State.Quests.ContainsKey(quest.id) || !QuestGoals.AreMet(QuestGoals.ToStart(quest), turn.Held))
                continue;
            Domain.Quests.Start(turn, quest.id);
            Began?.Invoke(quest.id);
            News.Add(Second);
        }
    }

    private bool FinishQuest()
    {
        if (OpenQuests.FirstOrDefault(quest => Domain.Quests.IsDone(Turn, quest.id)) is not { } done)
            return false;
        Domain.Quests.End(Turn, done.id);
        Collected.Add(done.id, Second);
        News.Add(Second);
        return true;
    }

    private bool Try(Action action)
    {
        var items = new Dictionary<int, int>(State.Items);
        var work = State.Buildings.Values.Select(building => (building, building.Status, building.Time)).ToArray();
        try
        {
            action();
            return true;
        }
        catch (Refusal)
        {
            // A refused action may have gone half way; the server throws such a state away.
            State.Items = items;
            foreach (var (building, status, time) in work)
                (building.Status, building.Time) = (status, time);
            return false;
        }
    }
}
