using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>The routine of each kind of quest. Kinds that are missing here lead nowhere: their texts say what to do.</summary>
internal static class GuideRoutines
{
    private static readonly Dictionary<string, Func<LiveQuest, GuideRoutine>> s_all = new()
    {
        [nameof(QuestTypeE.produce)] = static quest => new MakeRoutine { Quest = quest },
        [nameof(QuestTypeE.ProduceQuestSmart)] = static quest => new MakeRoutine { Quest = quest },
        [nameof(QuestTypeE.smartNavProduce)] = static quest => new MakeRoutine { Quest = quest },
        [nameof(QuestTypeE.produceInstant)] = static quest => new MakeAtOnceRoutine { Quest = quest },
        [nameof(QuestTypeE.spellProduce)] = static quest => new SpellRoutine { Quest = quest },
        [nameof(QuestTypeE.popupCollect)] = static quest => new CollectRoutine { Quest = quest },
        [nameof(QuestTypeE.build)] = static quest => new BuildRoutine { Quest = quest },
        [nameof(QuestTypeE.buildSecond)] = static quest => new BuildRoutine { Quest = quest },
        [nameof(QuestTypeE.BuildCollect)] = static quest => new BuildAndCollectRoutine { Quest = quest },
        [nameof(QuestTypeE.upgrade)] = static quest => new UpgradeRoutine { Quest = quest },
        [nameof(QuestTypeE.research)] = static quest => new ResearchRoutine { Quest = quest },
        [nameof(QuestTypeE.UpgradeUnit)] = static quest => new UnitLevelRoutine { Quest = quest },
        [nameof(QuestTypeE.ShowUnitInfo)] = static quest => new UnitInfoRoutine { Quest = quest },
        [nameof(QuestTypeE.ShowSpeedUp)] = static quest => new SpeedUpRoutine { Quest = quest },
        [nameof(QuestTypeE.ShowSuperTroopers)] = static quest => new SuperTrooperRoutine { Quest = quest },
        [nameof(QuestTypeE.MakeSuperTrooper)] = static quest => new SuperTrooperRoutine { Quest = quest },
        [nameof(QuestTypeE.ShowNotification)] = static quest => new NotificationRoutine { Quest = quest },

        [nameof(QuestTypeE.unlockIsland)] = static quest => new KeyRoutine { Quest = quest },
        [nameof(QuestTypeE.fightBoss)] = static quest => new AreaFightRoutine { Quest = quest },
        [nameof(QuestTypeE.fightArena)] = static quest => new ArenaRoutine { Quest = quest },
        [nameof(QuestTypeE.EnterPvPArena)] = static quest => new ArenaRoutine { Quest = quest },
        [nameof(QuestTypeE.fightUnder1)] = static quest => new UndergroundRoutine(GuideNames.Underground) { Quest = quest },
        [nameof(QuestTypeE.fightUnder2)] = static quest => new UndergroundRoutine(GuideNames.DeepUnderground) { Quest = quest },
        [nameof(QuestTypeE.FightPirate)] = To(GuideNames.PirateShip, "Fight"),
        [nameof(QuestTypeE.worldMap)] = To(GuideNames.WorldMap),
        [nameof(QuestTypeE.setDefenceVillage)] = To(GuideNames.Defence, GuideNames.DefenceSlot, GuideNames.FirstDefender, GuideNames.DefenceReady),

        [nameof(QuestTypeE.tradeWithSamuel)] = To(GuideNames.Samuel, GuideNames.FirstOffer, GuideNames.Trade),
        [nameof(QuestTypeE.SmartNavTrader)] = To(GuideNames.Samuel, GuideNames.FirstOffer, GuideNames.Trade),
        [nameof(QuestTypeE.tradeWithKarlos)] = To(GuideNames.Karlos, GuideNames.FirstOffer),
        [nameof(QuestTypeE.tradeWithMikeBuy)] = To(GuideNames.Mike, GuideNames.FirstOffer, GuideNames.Trade),
        [nameof(QuestTypeE.tradeWithMikeSell)] = To(GuideNames.Mike, GuideNames.SellPage, GuideNames.FirstOffer, GuideNames.Trade),
        [nameof(QuestTypeE.buyship)] = To(GuideNames.Port, GuideNames.BuyShip),
        [nameof(QuestTypeE.tradeGlobalMarketBuy)] = To(GuideNames.Port, GuideNames.EnterMarket),
        [nameof(QuestTypeE.tradeGlobalMarketSell)] = To(GuideNames.Port, GuideNames.EnterMarket, GuideNames.FirstGoods, GuideNames.PlaceOnMarket),

        [nameof(QuestTypeE.baloon)] = To(GuideNames.Balloon),
        [nameof(QuestTypeE.OpenRewardWheel)] = To(null, GuideNames.Wheel),
        [nameof(QuestTypeE.fbinvite)] = To(null, GuideNames.Invite),
        [nameof(QuestTypeE.ShowOrder)] = To(null, GuideNames.Orders),
        [nameof(QuestTypeE.ShowItems)] = To(null, GuideNames.Items, GuideNames.ItemInfo),
        [nameof(QuestTypeE.ShowItemsShards)] = To(null, GuideNames.Items, GuideNames.Shards),
        [nameof(QuestTypeE.ShowItemsSecretShards)] = To(null, GuideNames.Items, GuideNames.SecretShards),
        [nameof(QuestTypeE.skillTree)] = To(null, GuideNames.Profile, GuideNames.Talents, GuideNames.FirstTalent, GuideNames.LearnTalent),
    };

    public static IEnumerable<GuideStep>? For(LiveQuest quest) => s_all.TryGetValue(quest.Definition.type, out var create) ? create(quest).Steps() : null;

    private static Func<LiveQuest, GuideRoutine> To(string? place, params string[] presses) => quest => new PlaceRoutine(place, presses) { Quest = quest };
}
