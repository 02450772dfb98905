using Velmor.Engine;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>How far each quest is, from its definition, the server's record and what the player holds now. Any scene may ask.</summary>
public static class PlayerQuests
{
    public static QuestStatusE StatusOf(int id)
    {
        if (!Vars.MetaQuestD.TryGetValue(id, out var quest))
        {
            Log.Error($"NO QUEST IN THE DICTIONARY: {id}");
            return QuestStatusE.none;
        }
        return HeldNow(id) switch
        {
            QuestRecords.CollectedAmount => QuestStatusE.collected,
            QuestRecords.StartedAmount when QuestGoals.AreMet(GoalOf(quest), HeldNow) => QuestStatusE.done,
            QuestRecords.StartedAmount => RecordOf(id)?.progress >= 1 ? QuestStatusE.inprogres : QuestStatusE.active,
            _ => HasHeadquartersFor(quest) ? QuestStatusE.available : QuestStatusE.none,
        };
    }

    /// <summary>What has to be held for the quest to be done.</summary>
    public static List<QuestNeed> GoalOf(QuestMetaNew quest) => QuestGoals.ToFinish(quest, RecordOf(quest.id)?.start_state, HeldNow);

    /// <summary>Nothing for what the player doesn't own at all.</summary>
    public static int? HeldNow(int id) => id == EntityIds.PlayerLevel ? PlayerData.ShownLevel : GameEntityStorage.Instance.Get(id)?.Amount;

    private static bool HasHeadquartersFor(QuestMetaNew quest) =>
        QuestGoals.AreMet(QuestGoals.ToStart(quest).Where(need => need.Id == EntityIds.Headquarters).Take(1), HeldNow);

    private static BulkUserQuests? RecordOf(int id) =>
        LoadBulkUserDataNew.bulkData?.user.quest.Values.FirstOrDefault(record => record.id == id);
}
