using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Zurazar;

namespace Velmor.Market;

/// <summary>What can be done with one good. A second press waits for the server's word on the first.</summary>
internal abstract class TradeBox : Box
{
    private readonly OneAtATime _work;

    protected TradeBox(string name, int good) : base(BoxLook.Inset)
    {
        (Name, Padding, Gap) = (name, 12, 6);
        _work = OneAtATime.Of(name);
        Add(new GoodHead(good));
    }

    protected bool IsBusy => _work.IsBusy;

    /// <summary>Where a ship is that lies at no dock.</summary>
    private static string UnderWay(MarketShip? ship) => ship is null
        ? Vars.read_lok("market_no_ship")
        : string.Format(Vars.read_lok(ship.Status == ShipStatus.travelingToMakret ? "market_arrives" : "market_homebound"), Countdown.Text(ship.SecondsLeft));

    /// <summary>Stands where the trade would be while no ship is there for it: whoever has none is offered one.</summary>
    protected static void ShowUnderWay(Button button, MarketShip? ship) =>
        (button.Text, button.Enabled, button.Clicked) = (UnderWay(ship), ship is null, BuyShipPanel.Offer);

    protected void Do(Func<Task<bool>> work) => _work.Do(work).LogFailure();
}
