using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The market in one window: four pages to look through, a lamp for the ship, and the gold of what was sold.</summary>
internal sealed class MarketTrading : Panel
{
    private const double WarningSeconds = 3;
    private const int Columns = 10;
    private static readonly SKColor s_green = new(59, 174, 20), s_red = new(235, 8, 66);

    private readonly Label _ship = new("", Theme.Heading) { Grow = 1 }, _hold = new("", Theme.Heading),
        _tab = new("", Theme.Large), _figures = new("", Theme.Body) { Grow = 1, TextAlign = Align.End };
    private readonly Label _warning = new("", Theme.Heading) { Color = s_red, TextAlign = Align.Center, Wraps = true, Active = false };
    private readonly Column _page = new() { Gap = 6 };
    private readonly Button _send, _unload, _collect;
    private readonly OneAtATime _work = new();
    private PanelTypeE _activePanel;
    private double _warnedUntil;

    private MarketTrading() : base("Market")
    {
        (Width, Height) = (900, 620);
        _send = new Button("") { Name = "Send Ship", Clicked = () => Do(ShipHandler.SendShip) };
        _unload = new Button("Unload") { Name = "Unload Ship", Clicked = () => Do(Unload) };
        _collect = new Button("Collect gold", ButtonKind.Act)
        {
            Name = "Gold Collect",
            PriceIcon = $"{EntityIds.Gold}",
            Clicked = () => Do(MarketNew.GetMarketGold),
        };
        Add(new Row { Gap = 16, Children = { _ship, _hold } });
        Add(new Row
        {
            Gap = 8,
            Children =
            {
                _tab,
                _figures,
                PageButton("Village", PanelTypeE.village),
                PageButton("Sell", PanelTypeE.playerListing),
                PageButton("Buy", PanelTypeE.globalItemFilter),
            },
        });
        Add(_warning);
        Add(new Box(BoxLook.Inset) { Grow = 1, Padding = 8, Children = { new ScrollView { Children = { _page } } } });
        Add(new Row { Gap = 10, Pack = Align.Center, Children = { _unload, _send, _collect } });
        Add(new Ticker(ShowShip));
        OpenPanel(ShipHandler.Own is { Status: ShipStatus.dockedAtMarket } ? PanelTypeE.playerListing : PanelTypeE.village);
    }

    private enum PanelTypeE
    {
        village = 2,
        globalListing,
        playerListing,
        globalItemFilter,
    }

    public static async Task Enter()
    {
        await MarketNew.Refresh();
        if (ShipHandler.Own is null || MarketNew.Stall is null)
            Notices.Show("There is no ship that could go there");
        else
            new MarketTrading().Open();
    }

    private Button PageButton(string name, PanelTypeE page) => new(name, ButtonKind.Quiet) { Name = $"Page {name}", Clicked = () => OpenPanel(page) };

    private void OpenPanel(PanelTypeE page)
    {
        _activePanel = page;
        ShowShip();
        if (page is PanelTypeE.village or PanelTypeE.globalItemFilter && ShipHandler.Own is { IsTravelling: true } ship)
            PopUpWarning($"{_ship.Text}\nEstimated time: {Trader.Countdown(ship.SecondsLeft)}");
        _page.DestroyChildren();
        switch (page)
        {
            case PanelTypeE.village:
                _tab.Text = "Village";
                FillVillageItems();
                break;
            case PanelTypeE.playerListing:
                _tab.Text = "Sell";
                FillPlayerListing();
                FillVillageItems();
                break;
            case PanelTypeE.globalItemFilter:
                _tab.Text = "Buy";
                _page.Add(Goods(MarketNew.Goods.Where(static good => !MarketRules.IsLater(good.id))
                    .Select(static good => (good.id, good.amount)), id => Do(() => FillGlobalListing(id))));
                break;
        }
    }

    /// <summary>By kind, and of each kind most of all first. Troops and spells show to those who know the black market.</summary>
    private void FillVillageItems()
    {
        ItemTypeE[] kinds = MarketNew.IsBlackMarketOpen
            ? [ItemTypeE.RESOURCE, ItemTypeE.PRODUCT, ItemTypeE.UNIT, ItemTypeE.SPELL]
            : [ItemTypeE.RESOURCE, ItemTypeE.PRODUCT];
        _page.Add(Goods(GameEntityStorage.Instance.Get()
            .Where(held => held.Amount > 0 && kinds.Contains(EntityKinds.Of(held.ID)) && !MarketRules.IsLater(held.ID))
            .OrderBy(held => Array.IndexOf(kinds, EntityKinds.Of(held.ID))).ThenByDescending(static held => held.Amount)
            .Select(static held => (held.ID, held.Amount)), Tiles.Explain));
    }

    private void FillPlayerListing()
    {
        foreach (var sold in SoldGoods.All)
            _page.Add(RowOf(sold, $"sold for {(long)sold.price * sold.amount}"));
        foreach (var listing in MarketNew.Stall!.items)
            _page.Add(RowOf(listing.item, $"{listing.item.price} each"));
    }

    private async Task FillGlobalListing(int id)
    {
        var found = await MarketNew.Search(id);
        if (found.Length == 0)
        {
            PopUpWarning("No item on the market.");
            return;
        }
        OpenPanel(PanelTypeE.globalListing);
        _tab.Text = EntityNames.Of(id);
        foreach (var listing in found)
            _page.Add(RowOf(listing.item, $"{listing.item.price} each"));
    }

    private static Grid Goods(IEnumerable<(int Id, int Amount)> goods, Action<int> pressed)
    {
        var grid = new Grid(Columns) { Gap = 10 };
        foreach (var (id, amount) in goods)
        {
            var tile = Tiles.Of(id, 66);
            (tile.Name, tile.Count, tile.Tip, tile.Clicked) = ($"Item {id}", amount.Grouped(), EntityNames.Of(id), () => pressed(id));
            grid.Add(tile);
        }
        return grid;
    }

    private static Row RowOf(MarketItem item, string price) => new()
    {
        Gap = 12,
        Children =
        {
            Tiles.Explained(item.id, 46, $"x{item.amount.Grouped()}"),
            new Label(EntityNames.Of(item.id), Theme.Heading) { Grow = 1 },
            new Label(price),
        },
    };

    private static async Task Unload()
    {
        if (await ShipHandler.UnloadAll() && ShipHandler.Own is { Sum: > 0 })
            Refusal.Raise(new("ship_picker_3"));
    }

    private void ShowShip()
    {
        var ship = ShipHandler.Own!;
        bool isHome = ship.Status == ShipStatus.dockedAtVillage;
        string place = ship.Status is ShipStatus.dockedAtMarket or ShipStatus.travelingToMakret ? "market" : "village";
        _ship.Text = $"Ship is {(ship.IsTravelling ? "traveling" : "docked")} to the {place}";
        _ship.Color = ship.Status == ShipStatus.dockedAtMarket ? s_green : s_red;
        _hold.Text = $"Capacity: {ship.Sum}/{ship.Capacity}";
        var stall = MarketNew.Stall!;
        _figures.Text = $"{stall.listings}/{stall.listing_limit} listings, {stall.sum}/{stall.capacity} pieces";
        _send.Text = isHome ? "Send Ship" : "Send Ship for goods";
        (_send.Active, _unload.Active) = (!ship.IsTravelling, isHome && ship.Sum > 0);
        (_collect.Active, _collect.Price) = (_activePanel == PanelTypeE.playerListing && stall.gold > 0, stall.gold);
        _warning.Active = Time.RealNow < _warnedUntil;
    }

    private void PopUpWarning(string text) => (_warning.Text, _warning.Active, _warnedUntil) = (text, true, Time.RealNow + WarningSeconds);

    private void Do(Func<Task> work) => _work.Do(async () =>
    {
        var page = _activePanel;
        await work();
        // What was done shows; a search has opened a page of its own.
        if (this.Exists() && page == _activePanel && page != PanelTypeE.globalItemFilter)
            OpenPanel(page);
    }).LogFailure();
}
