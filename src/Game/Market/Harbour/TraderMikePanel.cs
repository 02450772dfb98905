using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Mike's table: what he sells, and what he takes off the player's hands.</summary>
internal sealed class TraderMikePanel : Panel
{
    private readonly TraderMike _mike;
    private readonly MerchantHead _head;
    private readonly CounterPill _purse;
    private readonly WaresPage _buy, _sell;
    private readonly RecordWatch _records = new();
    private readonly OneAtATime _trade = OneAtATime.Of("Mike");

    /// <param name="greeting">What he says instead of one of his usual remarks.</param>
    public TraderMikePanel(TraderMike mike, string? greeting) : base(mike.Name)
    {
        _mike = mike;
        (Width, Height) = (880, 590);
        _head = new(mike, greeting);
        _purse = new CounterPill($"{EntityIds.Gold}", mike.Visit!.gold);
        _buy = new("harbour_sold_out", DescribeOffer) { Name = "Buy" };
        _sell = new("harbour_nothing_to_sell", DescribeSale) { Name = "Sell" };
        Add(_head);
        _head.Facts.Add(new Row
        {
            Gap = 8,
            Pack = Align.End,
            Children =
            {
                new Label(string.Format(Vars.read_lok("harbour_gold_of"), mike.Name), Theme.Body with { Size = 15 }) { AlignY = Align.Center },
                _purse,
            },
        });
        Add(new Tabs { { Vars.read_lok("txtBuy"), "Chest", _buy }, { Vars.read_lok("txtSell"), $"{EntityIds.Gold}", _sell } });
        Add(new Ticker(Refresh));
        Fill();
    }

    private void Refresh()
    {
        if (_trade.IsBusy)
            return;
        if (!_mike.IsHere)
        {
            Close();
            return;
        }
        _head.Refresh();
        if (!_records.HasNews)
            return;
        _records.HasNews = false;
        Fill();
    }

    private void Fill()
    {
        _purse.Amount = _mike.Visit!.gold;
        _buy.Fill(_mike.Visit.data.Where(static ware => ware.amount > 0).Select(static ware => (ware.id, ware.amount, ware.price)));
        _sell.Fill(GameEntityStorage.Instance.Get()
            .Where(held => held.Amount > 0 && StoreRules.IsStored(held.ID) && _mike.PriceOf(held.ID) > 0)
            .Select(held => (held.ID, held.Amount, _mike.PriceOf(held.ID))));
    }

    private TradeBar DescribeOffer(int id, int stock, int price) => new(id, Math.Min(stock, PlayerData.PlayerGolds / Math.Max(1, price)),
        pieces => string.Format(Vars.read_lok("harbour_gold_left"), Math.Max(0, PlayerData.PlayerGolds - (long)price * pieces).Grouped()),
        new Button(Vars.read_lok("txtBuy"), ButtonKind.Trade) { Name = GuideNames.Trade, PriceIcon = $"{EntityIds.Gold}" },
        amount => Trade($"buy {id}", () => _mike.BuyItem(id, price, amount), AudioContorller.PlayTraderBuySound), price);

    private TradeBar DescribeSale(int id, int held, int price) => new(id, Math.Min(held, _mike.Visit!.gold / Math.Max(1, price)),
        pieces => string.Format(Vars.read_lok("harbour_you_keep"), (held - pieces).Grouped()),
        new Button(Vars.read_lok("txtSell"), ButtonKind.Trade) { Name = GuideNames.Sell, PriceIcon = $"{EntityIds.Gold}" },
        amount => Trade($"sell {id}", () => _mike.SellItem(id, amount), AudioContorller.PlayTraderSellSound), price);

    private void Trade(string what, Func<Task<bool>> trade, Action sound) => _trade.Do(async () =>
    {
        if (!await trade())
        {
            GameAudio.Play("trade_refused");
            return;
        }
        sound();
        if (this.Exists())
            _head.Thank();
    }, what).LogFailure();
}
