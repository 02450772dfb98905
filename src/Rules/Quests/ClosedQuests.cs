using Velmor.Rules.Definitions;

namespace Velmor.Rules.Quests;

/// <summary>Leads the chain of quests past those whose place is not built yet.</summary>
internal static class ClosedQuests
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
            if (before.Any(need => IsClosed(need.id)))
                quest.start_requirements.quests = [.. before.SelectMany(OpenBefore).DistinctBy(need => need.id)];
            quest.blocking_quests = [.. quest.blocking_quests.Where(id => !IsClosed(id))];
        }
        // Nobody shows a silent quest, not even as the next one to come.
        foreach (var closed in quests.Values.Where(quest => quest.closed))
            closed.silent = true;

        bool IsClosed(int id) => quests.GetValueOrDefault(id) is { closed: true };

        IEnumerable<GeneralMeta.Quests> OpenBefore(GeneralMeta.Quests need) =>
            IsClosed(need.id) ? quests[need.id].start_requirements.quests.SelectMany(OpenBefore) : [need];
    }
}
