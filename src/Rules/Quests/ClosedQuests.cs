using Velmor.Rules.Definitions;

namespace Velmor.Rules.Quests;

/// <summary>Leads the chain of quests past those whose place is not built yet.</summary>
public static class ClosedQuests
{
    public static void Open(IEnumerable<QuestMetaNew> quests)
    {
        foreach (var quest in quests)
            quest.closed = false;
    }

    public static void PassOver(IReadOnlyDictionary<int, QuestMetaNew> quests)
    {
        foreach (var quest in quests.Values.Where(quest => !quest.closed))
        {
            var before = quest.start_requirements.quests;
            if (before.Any(need => IsClosed(quests, need.id)))
                quest.start_requirements.quests = [.. before.SelectMany(need => OpenBefore(quests, need)).DistinctBy(need => need.id)];
            quest.blocking_quests = [.. quest.blocking_quests.Where(id => !IsClosed(quests, id))];
        }
        // Nobody shows a silent quest, not even as the next one to come.
        foreach (var closed in quests.Values.Where(quest => quest.closed))
            closed.silent = true;
    }

    /// <summary>What has to be collected where a quest should be: the quest itself or, while it is closed, those before it.</summary>
    /// <returns>Nothing if there is no such quest.</returns>
    public static List<QuestNeed> StandIns(IReadOnlyDictionary<int, QuestMetaNew> quests, int quest) => !quests.ContainsKey(quest) ? []
        : [.. OpenBefore(quests, new() { id = quest }).DistinctBy(need => need.id).Select(need => new QuestNeed(need.id, QuestRecords.CollectedAmount))];

    private static bool IsClosed(IReadOnlyDictionary<int, QuestMetaNew> quests, int id) => quests.GetValueOrDefault(id) is { closed: true };

    private static IEnumerable<GeneralMeta.Quests> OpenBefore(IReadOnlyDictionary<int, QuestMetaNew> quests, GeneralMeta.Quests need) =>
        IsClosed(quests, need.id) ? quests[need.id].start_requirements.quests.SelectMany(before => OpenBefore(quests, before)) : [need];
}
