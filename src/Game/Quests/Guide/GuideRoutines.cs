using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>The routine of each kind of quest. Kinds that are missing here lead nowhere: their texts say what to do.</summary>
internal static class GuideRoutines
{
    private static readonly Dictionary<string, Func<LiveQuest, bool, GuideRoutine>> s_all = new()
    {
        [nameof(QuestTypeE.produce)] = static (quest, isAsked) => new MakeRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ProduceQuestSmart)] = static (quest, isAsked) => new MakeRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.smartNavProduce)] = static (quest, isAsked) => new MakeRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.produceInstant)] = static (quest, isAsked) => new MakeAtOnceRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.spellProduce)] = static (quest, isAsked) => new SpellRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.popupCollect)] = static (quest, isAsked) => new CollectRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.build)] = static (quest, isAsked) => new BuildRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.buildSecond)] = static (quest, isAsked) => new BuildRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.BuildCollect)] = static (quest, isAsked) => new BuildAndCollectRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.upgrade)] = static (quest, isAsked) => new UpgradeRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.research)] = static (quest, isAsked) => new ResearchRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.UpgradeUnit)] = static (quest, isAsked) => new UnitLevelRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowUnitInfo)] = static (quest, isAsked) => new UnitInfoRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowSpeedUp)] = static (quest, isAsked) => new SpeedUpRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowSuperTroopers)] = static (quest, isAsked) => new SuperTrooperRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.MakeSuperTrooper)] = static (quest, isAsked) => new SuperTrooperRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowNotification)] = static (quest, isAsked) => new NotificationRoutine { Quest = quest, IsAsked = isAsked },

        [nameof(QuestTypeE.IntroductionToIsland)] = static (quest, isAsked) => new LessonRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.IntroductionToIsland2)] = static (quest, isAsked) => new LessonRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.showisland)] = static (quest, isAsked) => new LessonRoutine { Quest = quest, IsAsked = isAsked },

        [nameof(QuestTypeE.unlockIsland)] = static (quest, isAsked) => new KeyRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.fightBoss)] = static (quest, isAsked) => new AreaFightRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.fightArena)] = static (quest, isAsked) => new ArenaRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.EnterPvPArena)] = static (quest, isAsked) => new ArenaRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.fightUnder1)] = static (quest, isAsked) => new UndergroundRoutine(GuideNames.Underground) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.fightUnder2)] = static (quest, isAsked) => new UndergroundRoutine(GuideNames.DeepUnderground) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.FightPirate)] = To(GuideNames.PirateShip, GuideNames.Battle),
        [nameof(QuestTypeE.worldMap)] = To(GuideNames.WorldMap),
        [nameof(QuestTypeE.BeatMonsterPancake)] = Attack,
        [nameof(QuestTypeE.BeatMonster1)] = Attack,
        [nameof(QuestTypeE.BeatMonster2)] = Attack,
        [nameof(QuestTypeE.BeatMonster3)] = Attack,
        [nameof(QuestTypeE.BeatMonster4)] = Attack,
        [nameof(QuestTypeE.BeatMonster5)] = Attack,
        [nameof(QuestTypeE.BeatIsland)] = Attack,
        [nameof(QuestTypeE.BeatShip)] = Attack,
        [nameof(QuestTypeE.setDefenceVillage)] = static (quest, isAsked) => new DefenceRoutine { Quest = quest, IsAsked = isAsked },

        [nameof(QuestTypeE.tradeWithSamuel)] = static (quest, isAsked) => new RequestRoutine(TraderType.food) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.SmartNavTrader)] = static (quest, isAsked) => new RequestRoutine(TraderType.food) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.tradeWithKarlos)] = static (quest, isAsked) => new RequestRoutine(TraderType.army) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.tradeWithMikeBuy)] = Trader(GuideNames.Mike, GuideNames.Trade),
        [nameof(QuestTypeE.tradeWithMikeSell)] = Trader(GuideNames.Mike, GuideNames.SellPage, GuideNames.Sell),
        [nameof(QuestTypeE.buyship)] = To(GuideNames.BuyShipSign),
        [nameof(QuestTypeE.tradeGlobalMarketBuy)] = To(GuideNames.Port),
        [nameof(QuestTypeE.tradeGlobalMarketSell)] = static (quest, isAsked) => new SaleRoutine { Quest = quest, IsAsked = isAsked },

        [nameof(QuestTypeE.baloon)] = To(GuideNames.Balloon),
        [nameof(QuestTypeE.OpenRewardWheel)] = To(null, GuideNames.Wheel),
        [nameof(QuestTypeE.fbinvite)] = To(null, GuideNames.Invite),
        [nameof(QuestTypeE.ShowStarterPack)] = To(null, GuideNames.Shop),
        [nameof(QuestTypeE.special)] = static (quest, isAsked) => quest.Id == QuestIds.Naming
            ? new NameRoutine { Quest = quest, IsAsked = isAsked }
            : new PlaceRoutine(null, GuideNames.DailyMenu) { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowOrder)] = static (quest, isAsked) => new OrdersRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowItems)] = To(null, GuideNames.Items, GuideNames.ItemInfo),
        [nameof(QuestTypeE.ShowItemsShards)] = static (quest, isAsked) => new ShardsRoutine { Quest = quest, IsAsked = isAsked },
        [nameof(QuestTypeE.ShowItemsSecretShards)] = To(null, GuideNames.Items, GuideNames.SecretShards),
        [nameof(QuestTypeE.skillTree)] = static (quest, isAsked) => new TalentRoutine { Quest = quest, IsAsked = isAsked },
    };

    /// <param name="isAsked">The player has pressed a button for it.</param>
    public static IEnumerable<GuideStep> For(LiveQuest quest, bool isAsked)
    {
        // Not before the first step is due: much may have happened since.
        foreach (var step in s_all.TryGetValue(quest.Definition.type, out var create) ? create(quest, isAsked).Steps() : [])
        {
            if (step.Refusal is { } refusal)
            {
                if (isAsked)
                    Refusal.Raise(refusal);
                yield break;
            }
            yield return step;
        }
    }

    private static Func<LiveQuest, bool, GuideRoutine> To(string? place, params string[] presses) =>
        (quest, isAsked) => new PlaceRoutine(place, presses) { Quest = quest, IsAsked = isAsked };

    private static GuideRoutine Attack(LiveQuest quest, bool isAsked) => new AttackRoutine { Quest = quest, IsAsked = isAsked };

    private static Func<LiveQuest, bool, GuideRoutine> Trader(string trader, params string[] presses) =>
        (quest, isAsked) => new TraderRoutine(trader, presses) { Quest = quest, IsAsked = isAsked };
}
