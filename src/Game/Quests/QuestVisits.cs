using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Ends the quests that only want the player to have had a look at something.</summary>
internal sealed class QuestVisits : Component
{
    private const int SuperTroopers = 10407, HurryTroops = 10161, HurryResearch = 10162, Notices = 10418,
        TroopCard = 10149, Packs = 10199, Shards = 10406, Cutlery = 10404, Statues = 10412, MarketDay = 10105;

    protected override void OnShown()
    {
        CraftController.Opened += SeeSuperTroopers;
        SpeedUpPanel.Opened += SeeHourglasses;
        NotificationPanel.Answered += SeeNotices;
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
        ShardsShop.Opened -= SeeShards;
        ThingPanel.TroopRead -= SeeTroopCard;
        ShopPanel.PacksShown -= SeePacks;
        MarketPanel.Opened -= SeeMarket;
        FindsPage.PlacesShown -= SeePlaces;
        StatuesPage.Opened -= SeeStatues;
    }

    private static void SeeSuperTroopers() => See(SuperTroopers, TokenIds.TokenShowSupperTroopers);

    private static void SeeNotices() => See(Notices, TokenIds.TokenShowNotification);

    private static void SeeTroopCard() => See(TroopCard, TokenIds.TokenShowUnitInfo);

    private static void SeePacks() => See(Packs, TokenIds.TokenShowStarterPack);

    private static void SeePlaces() => See(Cutlery, TokenIds.TokenShowItems);

    private static void SeeStatues() => See(Statues, TokenIds.TokenShowItemsSecretShards);

    private static void SeeMarket() => See(MarketDay, TokenIds.TokenTradeBuy);

    private static void SeeHourglasses()
    {
        See(HurryTroops, TokenIds.TokenShowSpeedup1);
        See(HurryResearch, TokenIds.TokenShowSpeedup2);
    }

    private static void SeeShards() => See(Shards, TokenIds.TokenShowItemsShards);

    private static void See(int quest, int token)
    {
        if (PlayerQuests.StatusOf(quest) is QuestStatusE.active or QuestStatusE.inprogres)
            QuestControllerNew.BuyToken(token).LogFailure();
    }
}
