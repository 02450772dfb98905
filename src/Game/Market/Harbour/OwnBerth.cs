using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Where the player's own ship moors, or the one that he could buy.</summary>
internal sealed class OwnBerth(UIController hub, Berth berth, Widget layer) : Component
{
    private const string Notice = "own ship";
    private static readonly string s_picture = $"{TokenIds.TokenBuyShip}";

    private BerthSign? _sign;
    private ShipStatus? _seen;

    public void Press()
    {
        // Quay, ship, buoy and sign stand for one another: the guide leads to the quay, or to the ship that is for sale.
        foreach (var place in SceneManager.FindByTag(GuideNames.Port).Append(berth.Ship))
            Guide.Current?.Pressed(place);
        AudioContorller.PlayClickShipSound();
        UnifiedAnalyticsHelper.TrySendEvent(ShipHandler.Own is null ? "Click On The Dock" : "Click On The Global Trade Ship");
        if (ShipHandler.Own is not null)
            hub.Show(() => new ShipPanel(hub));
        else if (BuyShipPanel.IsAffordable)
            hub.Show(static () => new BuyShipPanel());
        else
            BuyShipPanel.Refuse();
    }

    protected override void OnStarted()
    {
        _sign = berth.Node.Add(new BerthSign(berth, layer, Press));
        InvokeLater("Look", Look, 0.3, repeatEvery: 0.5);
    }

    private void Look()
    {
        if (LoadBulkUserDataNew.bulkData is null || PlayerQuests.StatusOf(QuestIds.Harbour) != QuestStatusE.collected)
            return;
        var ship = ShipHandler.Own;
        berth.IsGhost = ship is null;
        berth.ShipTag = ship is null ? GuideNames.BuyShipSign : GuideNames.OwnShip;
        berth.Show(ship is null or { Status: ShipStatus.dockedAtVillage });
        if (ship is null)
        {
            _sign!.Call($"{PlayerData.rubinID}", ShipRules.Price.Grouped());
            return;
        }
        if (ship.IsTravelling)
            _sign!.Wait(s_picture, Countdown.Long(ship.SecondsLeft));
        else if (ship.Status == ShipStatus.dockedAtMarket)
            _sign!.Wait(s_picture, Vars.read_lok("harbour_market"));
        else if (ship.Items.MaxBy(static item => item.amount) is { } most)
            _sign!.Call($"{most.id}", ship.Sum.Grouped());
        else
            _sign!.Hide();
        Tell(ship);
    }

    /// <summary>Here, and outside the game if the player wants to be called.</summary>
    private void Tell(MarketShip ship)
    {
        if (ship.IsTravelling && UIController.IsWanted(Vars.prefTraderNotif))
            LocalNotifications.Plan(Notice, Vars.read_lok("txtShipName"), Vars.read_lok("txtShipArrived"), DateTimeOffset.FromUnixTimeSeconds(ship.Arrival));
        // At home the berth is heard.
        if (ship.IsTravelling && _seen == ShipStatus.dockedAtMarket)
            GameAudio.Play("ship_leaves");
        if (!ship.IsTravelling && _seen is ShipStatus.travelingToMakret or ShipStatus.travelingToVillage)
        {
            if (ship.Status == ShipStatus.dockedAtMarket)
                GameAudio.Play("ship_arrives");
            // Whoever looks at the ship or at what it may carry sees it; told after that window, the news would be old.
            if (Modals.Top is not (ShipPanel or MarketPanel))
                hub.InfofinishOn(Vars.read_lok("txtShipName"), Vars.read_lok("txtShipArrived"), TokenIds.TokenBuyShip, berth.Visit);
            UIController.SpendWish(Vars.prefTraderNotif);
        }
        _seen = ship.Status;
    }
}
