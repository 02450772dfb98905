using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.World;

namespace Velmor.Quests;

/// <summary>Whether a running quest makes sense at this moment; one that does not is neither shown nor begun by itself.</summary>
public static class QuestConditions
{
    private const int FirstUnnamed = 10451, LastUnnamed = 10467;

    /// <summary>Seconds in which nobody gets to a merchant who is about to leave.</summary>
    private const int ShortVisit = 9;

    /// <summary>What single quests wait for, beside the quests that block them.</summary>
    private static readonly Dictionary<int, Func<bool>> s_waits = new()
    {
        [QuestIds.FirstRecruits] = static () => PlayerQuests.StatusOf(10152) >= QuestStatusE.done,
        [10008] = static () => RewardController.instance is { IsBalloonHere: true },
        [10017] = static () => PlayerQuests.StatusOf(QuestIds.LicoriceGrove) == QuestStatusE.collected,
        [QuestIds.questForAiTraderMike] = static () => SceneManager.FindByTag(GuideNames.Mike).Any(),
        [QuestIds.questForAiTraderKarlos] = static () => new TradeShipTwo(TraderType.army) is { IsHere: true, SecondsLeft: > ShortVisit },
        [QuestIds.WorldMap] = HasSoup,
        [10088] = HasSoup,
        [10090] = HasSoup,
        [QuestIds.questRobTheShip] = HasSoup,
        [QuestIds.HurryTroops] = static () =>
            BuildingsController.spawnedBuildings.Any(static building =>
                building.Work is { Kind: WorkKind.Production } work && EntityKinds.Of(work.Subject) == ItemTypeE.UNIT),
        [QuestIds.HurryResearch] = static () => BuildingsController.thereIsResearching,
    };

    public static bool Hold(LiveQuest quest) =>
        quest.Id is not (>= FirstUnnamed and <= LastUnnamed)
        && quest.Definition.hq_requirement <= PlayerData.GetValueForID(BuildingIds.Headquarters)
        && quest.Definition.blocking_quests.All(static id => !Vars.MetaQuestD.ContainsKey(id) || PlayerQuests.StatusOf(id) == QuestStatusE.collected)
        && (quest.Definition.type != nameof(QuestTypeE.research) || !BuildingsController.thereIsResearching || QuestControllerNew.IsInWork(quest))
        && (!s_waits.TryGetValue(quest.Id, out var isTime) || isTime());

    /// <summary>The text of a key, or its form that names the player's level or the town hall for which the quest, or one before it, still waits.</summary>
    public static string Delay(QuestMetaNew? quest, string key)
    {
        var (level, hall) = Awaited(quest);
        return level > 0 ? string.Format(Vars.read_lok($"{key}_level"), level)
            : hall > 0 ? string.Format(Vars.read_lok($"{key}_hall"), hall)
            : Vars.read_lok(key);
    }

    /// <summary>The player's level and the town hall for which the quest, or one before it, still waits; 0 for what the player has.</summary>
    public static (int Level, int Hall) Awaited(QuestMetaNew? quest)
    {
        var (level, hall) = (0, 0);
        List<QuestMetaNew> ahead = quest is null ? [] : [quest];
        for (int i = 0; i < ahead.Count; i++)
        {
            (level, hall) = (Math.Max(level, ahead[i].start_requirements.user_level), Math.Max(hall, ahead[i].hq_requirement));
            foreach (var before in ahead[i].start_requirements.quests)
            {
                if (Vars.MetaQuestD.TryGetValue(before.id, out var due) && PlayerQuests.StatusOf(due.id) != QuestStatusE.collected && !ahead.Contains(due))
                    ahead.Add(due);
            }
        }
        return (level > PlayerData.PlayerLevel ? level : 0, hall > PlayerData.GetValueForID(BuildingIds.Headquarters) ? hall : 0);
    }

    /// <summary>Whether the way to a quest leads over the sea, which takes King Soup.</summary>
    public static bool TakesSoup(int quest) => s_waits.GetValueOrDefault(quest) == HasSoup;

    private static bool HasSoup() => PlayerData.GetValueForID(KingSoup.Id) > 0;
}
