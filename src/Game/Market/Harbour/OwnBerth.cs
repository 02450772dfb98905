using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Where the player's own ship moors, or the one that he could buy.</summary>
internal sealed class OwnBerth(UIController hub, Berth berth, Widget layer) : Component
{
    private const string Notice = "own ship", Docked = "docked", Travelling = "traveling";
    private static readonly string s_picture = $"{TokenIds.TokenBuyShip}";

    private BerthSign? _sign;
    private ShipStatus? _seen;

    /// <summary>The quay leads to the market, whether or not there is a ship.</summary>
    public void EnterMarket()
    {
        AudioContorller.PlayClickShipSound();
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Dock");
        hub.Show(static () => new MarketPanel { IsAtStall = true });
    }

    /// <summary>The player has touched ship, buoy or sign.</summary>
    public void Press()
    {
        // The sign stands for the ship, to which the guide leads.
        Guide.Current?.Pressed(berth.Ship);
        AudioContorller.PlayClickShipSound();
        if (ShipHandler.Own is null)
        {
            BuyShipPanel.Offer();
            return;
        }
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Global Trade Ship");
        hub.Show(() => new ShipPanel(hub));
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
        if (_seen is null && ship is not null)
            CallHome(ship);
        berth.IsGhost = ship is null;
        berth.ShipTag = ship is null ? GuideNames.BuyShipSign : GuideNames.OwnShip;
        berth.Show(ship is null or { Status: ShipStatus.dockedAtVillage });
        if (ship is null)
        {
            _sign!.Call($"{PlayerData.rubinID}", ShipRules.Price.Grouped());
            return;
        }
        if (ship.IsTravelling)
            _sign!.Wait(s_picture, Countdown.Text(ship.SecondsLeft));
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
            LocalNotifications.Plan(Notice, Vars.read_lok("txtShipName"), Vars.read_lok("txtShipArrived"), GameTime.OnThisClock(ship.Arrival));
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
        if (_seen != ship.Status)
            StoredSettings.Set(Vars.ShipStatus, ship.IsTravelling ? Travelling : Docked);
        _seen = ship.Status;
    }

    /// <summary>
    /// Whoever comes home and has left his ship at the market finds it on its way back. One that has arrived there unseen
    /// waits for him.
    /// </summary>
    private static void CallHome(MarketShip ship)
    {
        if (ship.Status == ShipStatus.dockedAtMarket && StoredSettings.GetText(Vars.ShipStatus) != Travelling)
            ShipHandler.SendShip().LogFailure();
    }
}
