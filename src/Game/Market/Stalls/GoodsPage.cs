using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Market;

/// <summary>The catalogue of what can be bought, and the chosen good beside it.</summary>
internal sealed class GoodsPage : Row, IMarketPage
{
    private readonly bool _isBlackMarket;
    private readonly TextInput _search = new(Vars.read_lok("market_search")) { Name = "Search", Grow = 1, MaxLength = 30 };
    private readonly Toggle _bargains = new(Vars.read_lok("market_bargains")) { Name = "Bargains", AlignY = Align.Center };
    private readonly ListView<MarketItemParse, GoodsCell> _goods;
    private readonly Label _none = new(Vars.read_lok("market_no_match"), Theme.Body) { Wraps = true, TextAlign = Align.Center, Margin = (20, 30) };
    private readonly Column _side = new() { Width = 316, AlignY = Align.Stretch };
    private IReadOnlyList<MarketItemParse>? _seen;
    private int _chosen;

    public GoodsPage(bool isBlackMarket)
    {
        _isBlackMarket = isBlackMarket;
        Gap = 12;
        _goods = new(GoodsCell.CellHeight, Show) { Columns = 5, Gap = 8, Padding = (7, 7, 16, 7), NameOf = GoodsCell.NameOf };
        _search.Changed = _ => Filter();
        _bargains.Changed = _ => Filter();
        Add(new Column { Grow = 1, AlignY = Align.Stretch, Children = { new Row { Gap = 14, Children = { _search, _bargains } }, _none, _goods } });
        Add(_side);
    }

    public void Refresh()
    {
        // News of the player's stall are none for whoever is buying; an amount that was set stays.
        if (_seen == MarketNew.Goods)
            return;
        _seen = MarketNew.Goods;
        Filter();
        if (MarketNew.Find(_chosen) is null && _goods.Items is [var first, ..])
            _chosen = first.id;
        Choose(_chosen);
    }

    private void Filter()
    {
        string wanted = Typography.Plain(_search.Text.Trim());
        _goods.Items =
        [
            .. MarketNew.Goods.Where(good => MarketRules.IsOnBlackMarket(good.id) == _isBlackMarket
                && (!_bargains.IsOn || good.amount > 0 && PriceChart.ChangeOf(good) < 0)
                && (wanted.Length == 0 || Typography.Plain(EntityNames.Of(good.id)).Contains(wanted, StringComparison.Ordinal))),
        ];
        // The player's stall may be read before the goods of others.
        _none.Active = _goods.Items.Count == 0 && MarketNew.Goods.Count > 0;
    }

    private void Show(GoodsCell cell, MarketItemParse good)
    {
        cell.Show(good, good.id == _chosen);
        cell.Clicked = () =>
        {
            UiRoot.Sound?.Invoke("defaultclick");
            // Others have traded since the catalogue was read.
            Choose(good.id, outdated: static () => MarketNew.Refresh().LogFailure());
        };
    }

    private void Choose(int good, Action? outdated = null)
    {
        _chosen = good;
        _goods.Refresh();
        _side.DestroyChildren();
        if (MarketNew.Find(good) is { } found)
            _side.Add(new BuyBox(found) { Grow = 1, Outdated = outdated });
    }
}
