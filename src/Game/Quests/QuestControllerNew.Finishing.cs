using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Collects what a quest brings.</summary>
public sealed partial class QuestControllerNew
{
    private static readonly HashSet<int> s_ending = [];

    /// <summary>Town halls still to be celebrated: the player may be off to a fight before their turn comes, and begin a new game there.</summary>
    private static readonly HashSet<(int Village, int Level)> s_halls = [];

    /// <summary>A quest was collected: its reward is the player's. Whatever else follows from a quest listens here.</summary>
    public static event Action<LiveQuest>? Finished;

    /// <summary>Has the server pay a quest that is done; false when it has not, and the quest stays as it was.</summary>
    public async Task<bool> FinishQuest(int pId)
    {
        var quest = PlayerQuests.Look(Vars.MetaQuestD[pId]);
        if (!quest.IsDone)
        {
            Log.Error($"Conditions not met to finish quest: {pId}");
            return false;
        }
        if (!s_ending.Add(pId))
            return false;
        try
        {
            Log.Info($"finishing quest id: {pId}");
            if ((await HttpClient.QuestEnd(pId)).IsRefusal())
            {
                Log.Error($"Can't finish quest: {pId}");
                AskAgain();
                return false;
            }
            GameEntityStorage.Instance.Add(new QuestItem(pId, QuestRecords.CollectedAmount));
            AnalyticsHelper.Helper.QuestStatus(pId, quest.Order, QuestStatusE.collected);
            if (!this.Exists())
                UIController.AtHome(hub => ShowReward(hub, quest, isPressed: false));
            else if (UIController.uic is { } hub)
                ShowReward(hub, quest, isPressed: !quest.Definition.is_order && !quest.Definition.auto_complete);
            await PlayerData.SyncEntitesWithServerData("QuestControllerQUestDone");
        }
        finally
        {
            s_ending.Remove(pId);
        }
        UnifiedAnalyticsHelper.TrySendEvent($"Finished Quest ID: {pId}");
        AppsFlyerCustomEvents.instance.FinishQuestEvent(quest.Order, $"{pId}_{quest.Definition.name}");
        if (!quest.Definition.is_order && PlayerQuests.GoalOf(quest.Definition).Find(static need => need.Id == BuildingIds.Headquarters) is { Id: > 0 } hall)
        {
            UnifiedAnalyticsHelper.TrySendEvent($"hedquarters_level_up_{hall.Amount}");
            s_halls.Add((PlayerData.PlayerBaseID, hall.Amount));
            CelebrateHalls();
        }
        Finished?.Invoke(quest);
        return true;
    }

    private static void CelebrateHalls()
    {
        foreach (var hall in s_halls)
            UIController.uic?.CelebrateWhenFree(() =>
                hall.Village == PlayerData.PlayerBaseID && s_halls.Remove(hall) ? TownHallCelebration.Of(hall.Level) : null);
    }

    /// <param name="isPressed">The place where the player collected it is still there.</param>
    private static void ShowReward(UIController hub, LiveQuest quest, bool isPressed)
    {
        var definition = quest.Definition;
        if (quest.Reward.Count > 0 && (definition.is_order || !definition.silent && !definition.hide_reward_panel))
        {
            // What comes by itself presents itself; what the player takes flies from where it was taken.
            if (isPressed)
                RewardsGoBtn.instance?.MakeRewards(quest.Reward, QuestChoice.IsList);
            else
                hub.SetNewCards(Vars.read_lok($"task_{quest.Id}_text_finish"), quest.Reward, order: definition.is_order);
        }
        if (definition.is_order && GetQuestStatus(QuestIds.WorldMap) == QuestStatusE.collected)
            hub.OrdersLvlUp(QuestScreens.OpenBoard);
    }
}
