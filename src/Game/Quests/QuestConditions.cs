using Velmor.Engine.Scenes;
using Velmor.Events;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;

namespace Velmor.Quests;

/// <summary>Whether a running quest makes sense at this moment; one that does not is neither shown nor begun by itself.</summary>
public static class QuestConditions
{
    private const int FirstUnnamed = 10451, LastUnnamed = 10467, KingSoup = 243;

    /// <summary>Seconds in which nobody gets to a merchant who is about to leave.</summary>
    private const int ShortVisit = 9;

    /// <summary>What single quests wait for, beside the quests that block them.</summary>
    private static readonly Dictionary<int, Func<bool>> s_waits = new()
    {
        [10007] = static () => PlayerQuests.StatusOf(10152) >= QuestStatusE.done,
        [10008] = static () => RewardController.instance is { IsBalloonHere: true },
        [10017] = static () => PlayerQuests.StatusOf(10013) == QuestStatusE.collected,
        [10044] = static () => SceneManager.FindByTag(GuideNames.Mike).Any(),
        [10060] = static () => new TradeShipTwo(TraderType.army) is { IsHere: true, SecondsLeft: > ShortVisit },
        [10079] = HasSoup,
        [10088] = HasSoup,
        [10090] = HasSoup,
        [10106] = HasSoup,
        [10161] = static () =>
            BuildingsController.spawnedBuildings.Any(static building =>
                building.Work is { Kind: WorkKind.Production } work && EntityKinds.Of(work.Subject) == ItemTypeE.UNIT),
        [10162] = static () => BuildingsController.thereIsResearching,
    };

    public static bool Hold(LiveQuest quest) =>
        quest.Id is not (>= FirstUnnamed and <= LastUnnamed)
        && quest.Definition.hq_requirement <= PlayerData.GetValueForID(BuildingIds.Headquarters)
        && quest.Definition.blocking_quests.All(static id => !Vars.MetaQuestD.ContainsKey(id) || PlayerQuests.StatusOf(id) == QuestStatusE.collected)
        && (quest.Definition.type != nameof(QuestTypeE.research) || !BuildingsController.thereIsResearching)
        && (!s_waits.TryGetValue(quest.Id, out var isTime) || isTime());

    private static bool HasSoup() => PlayerData.GetValueForID(KingSoup) > 0;
}
