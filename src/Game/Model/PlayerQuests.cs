using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>How far each quest is, from its definition, the server's record and what the player holds now. Any scene may ask.</summary>
public static class PlayerQuests
{
    /// <summary>Things that one has or has not: their levels and states are no amounts to count up to.</summary>
    private static readonly HashSet<ItemTypeE> s_uncounted =
    [
        ItemTypeE.BUILDING, ItemTypeE.FIGHT, ItemTypeE.SKILL, ItemTypeE.ISLANDKEY, ItemTypeE.ORDER,
        ItemTypeE.QUEST, ItemTypeE.RECIPE, ItemTypeE.SLOT, ItemTypeE.TECH, ItemTypeE.TOKEN,
    ];

    static PlayerQuests() => GameLoop.OnReset(() => (All, Changed) = ([], null));

    /// <summary>Every quest and order as it stood when <see cref="Refresh"/> last looked, in the game's order.</summary>
    public static IReadOnlyList<LiveQuest> All { get; private set; } = [];

    /// <summary>A quest has moved on, or come closer to its goal. Components listen from their creation to their destruction.</summary>
    public static event Action? Changed;

    /// <summary>Looks at all quests anew.</summary>
    public static void Refresh()
    {
        LiveQuest[] now = [.. Vars.MetaQuestD.Values.OrderBy(static quest => quest.order_index).Select(Look)];
        if (now.SequenceEqual(All))
            return;
        All = now;
        Changed?.Invoke();
    }

    /// <summary>The player has begun to do what a quest asks for; the record says so until the next one comes.</summary>
    /// <returns>What the server is to be told: one more than the player had at the start.</returns>
    public static int Begin(LiveQuest quest)
    {
        int progress = 1 + (GoalOf(quest.Definition) is [var first, ..] ? StartOf(quest.Id, first.Id) ?? 0 : 0);
        if (RecordOf(quest.Id) is { } record)
            record.progress = progress;
        return progress;
    }

    /// <summary>Whether a quest is open and still to be done.</summary>
    public static bool IsRunning(int id) => StatusOf(id) is QuestStatusE.active or QuestStatusE.inprogres;

    /// <summary>Whether the player has begun to do what a quest asks for, also once it is done.</summary>
    public static bool HasBegun(int id) => RecordOf(id)?.progress >= 1;

    /// <summary>A quest as it stands at this moment.</summary>
    public static LiveQuest Look(QuestMetaNew quest)
    {
        var goal = GoalOf(quest);
        var status = StatusOf(quest, goal);
        if (goal.Count == 0 || s_uncounted.Contains(EntityKinds.Of(goal[0].Id)))
            return new(quest, status, status >= QuestStatusE.done ? 1 : 0, 1);
        var first = goal[0];
        bool isGain = quest.stop_requirements.state is not { } state || QuestGoals.Read(state).Count == 0;
        int start = isGain ? StartOf(quest.id, first.Id) ?? HeldNow(first.Id) ?? 0 : 0;
        int needed = first.Amount - start;
        return new(quest, status, Math.Clamp((HeldNow(first.Id) ?? 0) - start, 0, needed), needed);
    }

    public static QuestStatusE StatusOf(int id)
    {
        if (!Vars.MetaQuestD.TryGetValue(id, out var quest))
        {
            Log.Error($"NO QUEST IN THE DICTIONARY: {id}");
            return QuestStatusE.none;
        }
        return StatusOf(quest, GoalOf(quest));
    }

    /// <summary>What has to be held for the quest to be done.</summary>
    public static List<QuestNeed> GoalOf(QuestMetaNew quest) => QuestGoals.ToFinish(quest, RecordOf(quest.id)?.start_state, HeldNow);

    /// <summary>Nothing for what the player doesn't own at all.</summary>
    public static int? HeldNow(int id) => id == EntityIds.PlayerLevel ? PlayerData.ShownLevel : GameEntityStorage.Instance.Get(id)?.Amount;

    private static QuestStatusE StatusOf(QuestMetaNew quest, List<QuestNeed> goal) => HeldNow(quest.id) switch
    {
        QuestRecords.CollectedAmount => QuestStatusE.collected,
        QuestRecords.StartedAmount when QuestGoals.AreMet(goal, HeldNow) => QuestStatusE.done,
        QuestRecords.StartedAmount => HasBegun(quest.id) ? QuestStatusE.inprogres : QuestStatusE.active,
        _ => HasHeadquartersFor(quest) ? QuestStatusE.available : QuestStatusE.none,
    };

    /// <summary>What the player had when a quest started; nothing if it has not.</summary>
    private static int? StartOf(int quest, int need) =>
        RecordOf(quest)?.start_state is { } before ? QuestGoals.Read(before).LastOrDefault(had => had.Id == need).Amount : null;

    private static bool HasHeadquartersFor(QuestMetaNew quest) =>
        QuestGoals.AreMet(QuestGoals.ToStart(quest).Where(need => need.Id == BuildingIds.Headquarters).Take(1), HeldNow);

    private static BulkUserQuests? RecordOf(int id) =>
        LoadBulkUserDataNew.bulkData?.user.quest.GetValueOrDefault(id);
}
