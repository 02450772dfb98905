/*
 * Names the guide's cues and holds no logic. Because definitions refer to a cue by name, the
 * spelling of each member, uneven capitals included, is part of the data format.
 */
namespace Velmor.Rules.Quests;

/// <summary>What a quest makes the guide do; definitions name it.</summary>
public enum QuestTypeE
{
    /// <summary>
    /// Members without a value count up from none = 0, so produce is 1 and fightBoss 2; a name put
    /// in between shifts the later numbers.
    /// </summary>
    none, produce, fightBoss, upgrade, build, research, tradeGlobalMarketSell, tradeGlobalMarketBuy, tradeWithSamuel, tradeWithKarlos,
    tradeWithMikeBuy, special, popupCollect, spellProduce, fightUnder1, fightUnder2, fightArena, tradeWithMikeSell, setDefenceVillage,
    unlockIsland, smartNavProduce, SmartNavTrader, baloon, skillTree, worldMap, fightworldisland, fightmonster, fightship, buyship,
    fbinvite, produceInstant, OpenRewardWheel, ShowUnitInfo, ShowSpeedUp, ShowOrder, ShowStarterPack, ShowItems, ShowDailyTask,
    ShowItemsShards, ShowSuperTroopers, ShowReview, ShowItemsSecretShards, ShowNotification, EnterPvPArena, MakeSuperTrooper,
    BeatMonsterPancake, BeatMonster1, BeatMonster2, BeatMonster3, BeatMonster4, BeatMonster5, BuildCollect, BeatIsland, BeatShip,
    ProduceQuestSmart, goButton, UpgradeUnit, FightPirate, showisland, IntroductionToIsland, IntroductionToIsland2, buildSecond,
}
