using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Market;

/// <summary>Sets the price of a piece and says how long merchants are going to think about it.</summary>
internal sealed class PriceAdvice : Column
{
    private readonly MarketItemParse _good;
    private readonly PriceChart _chart;
    private readonly AmountPicker _price;
    private readonly Label _patience = new("", Theme.Heading with { Size = 14.5f }) { TextAlign = Align.Center, Wraps = true, MinHeight = 20 };

    /// <param name="price">To begin with; 0 for what the day suggests.</param>
    public PriceAdvice(MarketItemParse good, int price = 0)
    {
        _good = good;
        _chart = new PriceChart(good);
        var item = ItemHelper.GetItemById(good.id) ?? new() { price = 1 };
        _price = new AmountPicker(MarketRules.LowestPrice(item), MarketRules.HighestPrice(item), price > 0 ? price : Today)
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

    public int Price => _price.Value;

    private int Today => _good.days is [.., var today] ? today : 1;

    private void Show()
    {
        _chart.Asked = Price;
        // The same thresholds by which merchants haggle: on a bad day, on a good one, and in the best week.
        var (text, color) = ((float)Price / Today) switch
        {
            <= (float)MarketRules.WorstMood => ("market_at_once", Theme.Green.Darker(0.75f)),
            <= 1.05f => ("market_today", Theme.Green.Darker(0.75f)),
            _ when Price <= _good.days.Max() * 1.05f || Price <= (ItemHelper.GetItemById(_good.id)?.price ?? 0) * (1 + MarketRules.Swing) =>
                ("market_patience", Theme.Orange.Darker(0.75f)),
            _ => ("market_never", Theme.Missing),
        };
        (_patience.Text, _patience.Color) = (Vars.read_lok(text), color);
        Changed?.Invoke();
    }
}
