using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>What others have bought at the player's stall, and the gold for it.</summary>
internal sealed class SoldPanel : Panel
{
    private readonly Column _sold = new() { Gap = 7 };
    private readonly Button _collect;
    private int _gold = -1;
    private bool _isCollecting;

    public SoldPanel() : base(Vars.read_lok("market_sold"))
    {
        (Width, MaxHeight) = (520, 560);
        _collect = new Button(Vars.read_lok("market_collect"))
        {
            Name = "Collect",
            PriceIcon = $"{EntityIds.Gold}",
            MinWidth = 240,
            MinHeight = 64,
            FontSize = 21,
            AlignX = Align.Center,
            Sound = null,
            Clicked = () => Collect().LogFailure(),
        };
        Confirm = _collect;
        Add(new ScrollView { Children = { _sold } });
        Add(_collect);
        Add(new Ticker(Refresh));
        Refresh();
    }

    /// <summary>What is bought while the window lies open is collected with the rest, and shows among it.</summary>
    private void Refresh()
    {
        int gold = MarketNew.Stall?.gold ?? 0;
        if (gold == _gold || _isCollecting)
            return;
        _gold = gold;
        (_collect.Price, _collect.Enabled) = (gold, gold > 0);
        _sold.DestroyChildren();
        foreach (var sold in SoldGoods.All.GroupBy(static sold => (sold.id, sold.price)))
            _sold.Add(RowOf(sold.Key.id, sold.Sum(static part => part.amount), sold.Key.price));
        if (SoldGoods.All.Count == 0)
            _sold.Add(new Label(Vars.read_lok("market_sold_before"), Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center });
    }

    private static Box RowOf(int id, int amount, int price) => new()
    {
        Padding = (10, 4),
        Children =
        {
            new Row
            {
                Gap = 10,
                Children =
                {
                    Tiles.Explained(id, 52, $"x{amount.Grouped()}"),
                    new Label(EntityNames.Of(id), Theme.Heading) { Grow = 1, Wraps = true, MaxLines = 2 },
                    new Icon($"{EntityIds.Gold}", 30),
                    new Label($"+{((long)amount * price).Grouped()}", Theme.Heading with { Size = 20 }) { AlignY = Align.Center },
                },
            },
        },
    };

    private async Task Collect()
    {
        _collect.Enabled = false;
        _isCollecting = true;
        if (await MarketNew.GetMarketGold() && UIController.uic is { } hub)
        {
            UiRoot.Sound?.Invoke("TraderSell");
            Notices.Fly($"{EntityIds.Gold}", new(_collect.ScreenBounds.MidX, _collect.ScreenBounds.MidY),
                hub.Screen.Header.Gold.Target, count: Math.Clamp(_gold / 50, 3, 12));
        }
        if (this.Exists())
            Close();
    }
}
