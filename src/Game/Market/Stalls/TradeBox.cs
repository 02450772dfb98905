using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Zurazar;

namespace Velmor.Market;

/// <summary>What can be done with one good. A second press waits for the server's word on the first.</summary>
internal abstract class TradeBox : Box
{
    protected TradeBox(string name, int good) : base(BoxLook.Inset)
    {
        (Name, Padding, Gap) = (name, 12, 6);
        Add(new GoodHead(good));
    }

    protected bool IsBusy => Work.IsBusy;

    /// <summary>News of the market write a box anew while its trade is still under way.</summary>
    private OneAtATime Work => OneAtATime.Of(Name);

    /// <summary>Where a ship is that lies at no dock.</summary>
    private static string UnderWay(MarketShip? ship) => ship is null
        ? Vars.read_lok("market_no_ship")
        : string.Format(Vars.read_lok(ship.Status == ShipStatus.travelingToMakret ? "market_arrives" : "market_homebound"), Countdown.Text(ship.SecondsLeft));

    /// <summary>Stands where the trade would be while no ship is there for it: whoever has none is offered one.</summary>
    protected static void ShowUnderWay(Button button, MarketShip? ship) =>
        (button.Text, button.Enabled, button.Clicked) = (UnderWay(ship), ship is null, BuyShipPanel.Offer);

    protected void Do(Func<Task<bool>> work) => Work.Do(work).LogFailure();
}
