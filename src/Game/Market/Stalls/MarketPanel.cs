using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>The market of all players: what they offer, the player's own stall, and what is sold under the counter.</summary>
public sealed class MarketPanel : Panel
{
    /// <summary>Whoever stands at his stall sees what is bought there.</summary>
    private const double SecondsBetweenLooks = 5;

    private readonly Tabs _tabs;
    private readonly IMarketPage[] _pages;
    private bool _isStale = true, _hasBeenBuying;

    static MarketPanel() => GameLoop.OnReset(() => Opened = null);

    public MarketPanel() : base(Vars.read_lok("market_title"))
    {
        (Width, Height) = (1000, 640);
        var stall = new StallPage { Name = "Sell" };
        _pages = [new GoodsPage(isBlackMarket: false) { Name = "Buy" }, stall,
            MarketNew.IsBlackMarketOpen ? new GoodsPage(isBlackMarket: true) : new BlackMarketDoor()];
        _tabs = new Tabs
        {
            { Vars.read_lok("txtBuy"), "Chest", (Widget)_pages[0] },
            { Vars.read_lok("txtSell"), $"{EntityIds.Gold}", stall },
            { Vars.read_lok("market_black"), MarketNew.IsBlackMarketOpen ? "6101" : "Lock", (Widget)_pages[2], "Tab Black market" },
        };
        _tabs.Changed = _ => _isStale = true;
        Add(_tabs);
        Closed = SailHome;
        Add(new Listener(this));
        Add(new Ticker(Refresh, interval: 0));
    }

    /// <summary>Opens with the player's own stall in place of the goods of others.</summary>
    public bool IsAtStall
    {
        init => _tabs.Selected = value ? 1 : 0;
    }

    /// <summary>The player has entered the market.</summary>
    public static event Action? Opened;

    /// <summary>Whoever leaves the goods of others takes his ship along. It stays for who has only looked after his own stall.</summary>
    private void SailHome()
    {
        if (!_hasBeenBuying || ShipHandler.Own is not { Status: ShipStatus.dockedAtMarket } ship)
            return;
        ShipHandler.SendShip().LogFailure();
        Notices.Show(string.Format(Vars.read_lok("market_sails"), ship.Sum.Grouped()), $"{TokenIds.TokenBuyShip}");
    }

    private void Refresh()
    {
        _hasBeenBuying |= _pages[_tabs.Selected] is not StallPage;
        // A button under the player's finger must not vanish before it is released.
        if (!_isStale || MarketNew.Stall is null || HoldsPress)
            return;
        _isStale = false;
        _pages[_tabs.Selected].Refresh();
    }

    private sealed class Listener(MarketPanel market) : Component
    {
        private readonly OneAtATime _looking = new();

        protected override void OnShown()
        {
            MarketNew.Changed += Refresh;
            MarketNew.Refresh().LogFailure();
            StoredSettings.Set(Vars.GlobalMarketVisited, 1);
            UnifiedAnalyticsHelper.TrySendEvent("GlobalMarketVisited");
            Opened?.Invoke();
            InvokeLater("Look", Look, SecondsBetweenLooks, SecondsBetweenLooks);
        }

        protected override void OnHidden()
        {
            MarketNew.Changed -= Refresh;
            CancelInvoke();
        }

        private void Look()
        {
            if (market._pages[market._tabs.Selected] is StallPage)
                _looking.Do(MarketNew.ReadStall).LogFailure();
        }

        private void Refresh() => market._isStale = true;
    }
}
