using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Notes what the player has had a look at, for the quests that want no more than that.</summary>
internal sealed class QuestVisits : Component
{
    protected override void OnShown()
    {
        CraftController.Opened += SeeSuperTroopers;
        SpeedUpPanel.Opened += SeeHourglasses;
        NotificationPanel.Answered += SeeNotices;
        NotificationAction.Left += SeeNotices;
        ShardsShop.Opened += SeeShards;
        ThingPanel.TroopRead += SeeTroopCard;
        ShopPanel.PacksShown += SeePacks;
        MarketPanel.Opened += SeeMarket;
        FindsPage.PlacesShown += SeePlaces;
        StatuesPage.Opened += SeeStatues;
    }

    protected override void OnHidden()
    {
        CraftController.Opened -= SeeSuperTroopers;
        SpeedUpPanel.Opened -= SeeHourglasses;
        NotificationPanel.Answered -= SeeNotices;
        NotificationAction.Left -= SeeNotices;
        ShardsShop.Opened -= SeeShards;
        ThingPanel.TroopRead -= SeeTroopCard;
        ShopPanel.PacksShown -= SeePacks;
        MarketPanel.Opened -= SeeMarket;
        FindsPage.PlacesShown -= SeePlaces;
        StatuesPage.Opened -= SeeStatues;
    }

    private static void SeeSuperTroopers() => See(QuestIds.SuperTroopers, TokenIds.TokenShowSupperTroopers);

    private static void SeeNotices() => See(QuestIds.Notices, TokenIds.TokenShowNotification);

    private static void SeeTroopCard() => Remember(TokenIds.TokenShowUnitInfo);

    private static void SeePacks() => See(QuestIds.Packs, TokenIds.TokenShowStarterPack);

    private static void SeePlaces() => Remember(TokenIds.TokenShowItems);

    private static void SeeStatues() => See(QuestIds.Statues, TokenIds.TokenShowItemsSecretShards);

    private static void SeeMarket() => Remember(TokenIds.TokenTradeBuy);

    /// <summary>One look ends one quest, the earlier one first.</summary>
    private static void SeeHourglasses()
    {
        if (PlayerQuests.IsRunning(QuestIds.HurryTroops))
            See(QuestIds.HurryTroops, TokenIds.TokenShowSpeedup1);
        else
            See(QuestIds.HurryResearch, TokenIds.TokenShowSpeedup2);
    }

    private static void SeeShards() => See(QuestIds.Shards, TokenIds.TokenShowItemsShards);

    /// <summary>Whoever was there before a quest asked for it need not go again.</summary>
    internal static void Remember(int token)
    {
        if (PlayerData.GetValueForID(token) < 1)
            QuestControllerNew.BuyToken(token).LogFailure();
    }

    private static void See(int quest, int token)
    {
        if (PlayerQuests.IsRunning(quest))
            QuestControllerNew.BuyToken(token).LogFailure();
    }
}
