using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Market;

/// <summary>Sets the price of a piece and says how long it takes merchants to buy all of them.</summary>
internal sealed class PriceAdvice : Column
{
    /// <summary>Days within which merchants buy "at once": an hour.</summary>
    private const double AtOnce = 1.01 / 24;

    private readonly MarketItemParse _good;
    private readonly ItemObject _item;
    private readonly PriceChart _chart;
    private readonly AmountPicker _price;
    private readonly Label _patience = new("", Theme.Heading with { Size = 14.5f }) { TextAlign = Align.Center, Wraps = true, MinHeight = 20 };
    private int _amount;

    /// <param name="price">To begin with; 0 for the lowest.</param>
    /// <param name="listing">See <see cref="Listing"/>.</param>
    public PriceAdvice(MarketItemParse good, int amount, int price = 0, int listing = 0)
    {
        (_good, _amount, Listing) = (good, amount, listing);
        _chart = new PriceChart(good);
        _item = ItemHelper.GetItemById(good.id) ?? new() { price = 1 };
        _price = new AmountPicker(MarketRules.LowestPrice(_item), MarketRules.HighestPrice(_item), price)
        {
            Name = "Price",
            Icon = $"{PlayerData.goldID}",
        };
        _price.Changed = _ => Show();
        Gap = 5;
        Add(_chart);
        Add(_price);
        Add(_patience);
        Show();
    }

    public Action? Changed { get; set; }

    /// <summary>What Enter presses after the price.</summary>
    public Button Confirm { init => _price.Confirm = value; }

    public int Price
    {
        get => _price.Value;
        set => _price.Value = value;
    }

    /// <summary>The one whose price changes; 0 for a new one.</summary>
    public int Listing { get; set; }

    /// <summary>Pieces that are to be sold.</summary>
    public int Amount
    {
        set
        {
            _amount = value;
            Advise();
        }
    }

    private int Today => TodayOf(_good);

    private static int TodayOf(MarketItemParse? good) => good?.days is [.., var today] ? today : 1;

    private void Show()
    {
        _chart.Asked = Price;
        Advise();
        Changed?.Invoke();
    }

    /// <summary>By the rules by which merchants haggle: what they would not pay today may do in the best week.</summary>
    private void Advise()
    {
        var stall = MarketNew.Stall!;
        MerchantRules.Offered[] others =
        [
            .. from listing in stall.items
               where listing.id != Listing
               let item = ItemHelper.GetItemById(listing.item.id)
               where item is not null
               select new MerchantRules.Offered(item, listing.item.amount, listing.item.price, TodayOf(MarketNew.Find(listing.item.id))),
        ];
        double days = MerchantRules.DaysToSell(others.Length, [.. others, new(_item, _amount, Price, Today)], stall.purse, PlayerData.PlayerLevel);
        var (text, color) = days switch
        {
            _ when _amount == 0 => ("market_none", Theme.Noted),
            <= AtOnce => ("market_at_once", Theme.Gained),
            <= 1 => ("market_today", Theme.Gained),
            <= MerchantRules.MostDays => ("market_days", Theme.Noted),
            _ when Price < Today * (MerchantRules.WorstMood + MerchantRules.MoodRange) => ("market_too_many", Theme.Missing),
            _ when Price <= _good.days.Max() * 1.05f || Price <= _item.price * (1 + MarketRules.Swing) => ("market_patience", Theme.Noted),
            _ => ("market_never", Theme.Missing),
        };
        (_patience.Text, _patience.Color) = (string.Format(Vars.read_lok(text), double.IsFinite(days) ? Math.Ceiling(days) : 0), color);
    }
}
