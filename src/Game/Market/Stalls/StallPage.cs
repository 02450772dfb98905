using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Market;

/// <summary>The player's own stall: goods from home above, the bays of his ship with what is offered below.</summary>
internal sealed class StallPage : Row, IMarketPage
{
    /// <summary>The order in which goods lie; of each kind, the largest heap first.</summary>
    private static readonly ItemTypeE[] s_shelves = [ItemTypeE.RESOURCE, ItemTypeE.PRODUCT, ItemTypeE.UNIT, ItemTypeE.SPELL];

    private readonly GoodsShelf _stores;
    private readonly Label _counts = new("", Theme.Heading with { Size = 16 });
    private readonly Row _stored = new() { Gap = 5 };
    private readonly Button _collect = new(Vars.read_lok("market_collect"), ButtonKind.Act)
    {
        Name = "Collect gold",
        Icon = "Chest",
        PriceIcon = $"{EntityIds.Gold}",
        MinHeight = 50,
        Clicked = static () => new SoldPanel().Open(),
    };
    private readonly StallHull _hull;
    private readonly Column _side = new() { Width = 316, AlignY = Align.Stretch };
    private IReadOnlyList<MarketItemParse>? _seen;
    private int _good;
    private ListingBox? _listing;

    public StallPage()
    {
        Gap = 12;
        _stores = new(columns: 8, tileSize: 60) { Pressed = ChooseGood };
        _hull = new() { Pressed = ChooseListing };
        var counts = new Column { Grow = 1, AlignY = Align.Center, Gap = 1, Children = { _stored, _counts } };
        Add(new Column { Grow = 1, AlignY = Align.Stretch, Gap = 6, Children = { _stores, new Row { Height = 50, Children = { counts, _collect } }, _hull } });
        Add(_side);
    }

    public void Refresh()
    {
        var stall = MarketNew.Stall!;
        int[] goods = [.. MarketNew.Goods.Select(static good => good.id)
            .Where(static id => MarketNew.StockOf(id) > 0 && ItemHelper.GetItemById(id) is { } item && MarketRules.IsOffered(item))
            .OrderBy(static id => Array.IndexOf(s_shelves, EntityKinds.Of(id))).ThenByDescending(MarketNew.StockOf)];
        _stores.Fill(goods.Select(static id => (id, MarketNew.StockOf(id), 0)));
        // The former tiles are still about until the frame ends.
        if (_stores.SelfAndDescendants().OfType<ItemTile>().LastOrDefault(tile => goods is [var first, ..] && tile.Icon == $"{first}") is { } likeliest)
            likeliest.Name = GuideNames.FirstGoods;
        _counts.Text = string.Format(Vars.read_lok("market_counts"), stall.listings, stall.listing_limit, stall.sum.Grouped(), stall.capacity.Grouped());
        _stored.DestroyChildren();
        foreach (int store in (int[])[BuildingIds.MainStorage, BuildingIds.Garrison])
        {
            string fill = $"{Store.Held(store).Grouped()} / {Store.Capacity(store).Grouped()}";
            _stored.Add(new Icon($"{store}", 24) { Margin = (0, -2) });
            _stored.Add(new Label(fill, Theme.Small with { Size = 14.5f }) { Tip = EntityNames.Of(store), Margin = (0, 0, 12, 0) });
        }
        _collect.Active = stall.gold > 0;
        _collect.Price = stall.gold;
        _hull.Show(stall);
        _listing?.Follow(stall.items);
        (_hull.Chosen, bool isNews) = (_listing?.Listing.id ?? 0, _seen != MarketNew.Goods);
        _seen = MarketNew.Goods;
        if (_listing is not null || !isNews && _good != 0)
            return;
        if (goods is [var first, ..])
            ChooseGood(goods.Contains(_good) ? _good : first);
        else
            Choose(0, null, new Label(Vars.read_lok("market_nothing"), Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center });
    }

    private void ChooseGood(int good)
    {
        if (MarketNew.Find(good) is { } found)
            Choose(good, null, new SellBox(found, _side.Children.OfType<SellBox>().FirstOrDefault()) { Grow = 1 });
    }

    private void ChooseListing(int id)
    {
        var box = new ListingBox(MarketNew.Stall!.items.First(listing => listing.id == id)) { Grow = 1, TakenHome = ChooseGood };
        Choose(0, box, box);
    }

    private void Choose(int good, ListingBox? listing, Widget box)
    {
        (_good, _listing, _stores.Chosen, _hull.Chosen) = (good, listing, good, listing?.Listing.id ?? 0);
        _side.DestroyChildren();
        _side.Add(box);
    }
}
