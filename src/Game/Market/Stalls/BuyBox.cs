using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>The chosen good with the offers of it; the player buys from one of them.</summary>
internal sealed class BuyBox : TradeBox
{
    private readonly MarketItemParse _good;
    private readonly Column _offers = new() { Gap = 3 };
    private readonly AmountPicker _amount = new();
    private readonly Label _left = new("", Theme.Small with { Size = 14 }) { TextAlign = Align.Center, Wraps = true, MinHeight = 36 };
    private readonly Button _buy = new(Vars.read_lok("marketPicker_5"), ButtonKind.Trade)
    {
        Name = "Buy",
        PriceIcon = $"{EntityIds.Gold}",
        MinHeight = 60,
        FontSize = 20,
        Sound = null,
        // Before the offers are read, nobody knows that there are none.
        Enabled = false,
    };
    private readonly Button _sail = new("") { Name = "Sail", MinHeight = 60, FontSize = 18, Active = false };
    private MarketItems? _chosen;
    private int _room;

    public BuyBox(MarketItemParse good) : base($"Buying {good.id}", good.id)
    {
        _good = good;
        _amount.Changed = _ => ShowTotal();
        _amount.Confirm = _buy;
        _buy.Clicked = () => Do(Buy);
        Add(new PriceChart(good, isToBuy: true));
        Add(new ScrollView { Padding = (2, 2, 14, 2), Children = { _offers } });
        Add(_amount);
        Add(_left);
        Add(_buy);
        Add(_sail);
        Add(new Ticker(ShowShip));
        ShowShip();
        Read().LogFailure();
    }

    /// <summary>The offers are no longer those that the catalogue has counted.</summary>
    public Action? Outdated { get; init; }

    private static int Room => ShipHandler.Own?.Room ?? 0;

    private static bool IsShipThere => ShipHandler.Own is { Status: ShipStatus.dockedAtMarket };

    private long Price => (long)(_chosen?.item.price ?? 0) * _amount.Value;

    private Refusal? WhyNot =>
        _chosen is null ? new("market_empty")
        : Room == 0 ? new("ship_picker_2")
        : Refusal.UnlessGold(Price);

    private async Task Read()
    {
        var offers = await MarketNew.Search(_good.id);
        if (!this.Exists())
            return;
        _buy.Enabled = true;
        _offers.DestroyChildren();
        foreach (var offer in offers)
            _offers.Add(new OfferRow(offer) { Clicked = () => Choose(offer) });
        if (offers.Length == 0)
            _offers.Add(new Label(Vars.read_lok("market_empty"), Theme.Body with { Size = 15 }) { Wraps = true, TextAlign = Align.Center });
        Choose(offers.FirstOrDefault());
        if (offers.Sum(static offer => offer.item.amount) != _good.amount || (_chosen?.item.price ?? 0) != _good.price)
            Outdated?.Invoke();
    }

    private void Choose(MarketItems? offer)
    {
        (_chosen, _room) = (offer, Room);
        _amount.SetLimits(1, Math.Min(offer?.item.amount ?? 0, _room));
        ShowTotal();
    }

    private void ShowTotal()
    {
        foreach (var row in _offers.Children.OfType<OfferRow>())
            row.Taken = row.Offer == _chosen ? _amount.Value : 0;
        _amount.Active = _chosen is not null;
        _buy.Price = Price;
        _buy.IsAffordable = Price <= PlayerData.PlayerGolds;
        _buy.Grey = WhyNot is not null;
        // What cannot be bought takes neither gold nor room.
        var (gold, pieces) = _buy.Grey ? (0, 0) : (Price, _amount.Value);
        _left.Text = string.Format(Vars.read_lok("market_left"), (PlayerData.PlayerGolds - gold).Grouped(), (Room - pieces).Grouped());
    }

    /// <summary>Goods come aboard where the ship lies; elsewhere the button calls it.</summary>
    private void ShowShip()
    {
        // The ship may have been bought or unloaded since.
        if (_room != Room)
            Choose(_chosen);
        (_buy.Active, _sail.Active) = (IsShipThere, !IsShipThere);
        if (ShipHandler.Own is { IsTravelling: false })
            (_sail.Text, _sail.Enabled, _sail.Clicked) = (Vars.read_lok("market_sail"), !IsBusy, () => Do(ShipHandler.SendShip));
        else
            ShowUnderWay(_sail, ShipHandler.Own);
    }

    private async Task<bool> Buy()
    {
        if (!IsShipThere)
            return false;
        if (WhyNot is { } refusal)
            return Refusal.Raise(refusal);
        int amount = _amount.Value;
        if (!await MarketNew.Buy(_chosen!, amount))
            return false;
        AudioContorller.PlayTraderBuySound();
        if (this.Exists())
            Notices.Rise($"+{amount.Grouped()}", $"{_good.id}", new(_buy.ScreenBounds.MidX, _buy.ScreenBounds.Top));
        return true;
    }
}
