using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>The chosen good with all offers of it, and how many go aboard.</summary>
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
    };
    private readonly Button _sail = new("") { Name = "Sail", MinHeight = 60, FontSize = 18, Active = false };
    private OfferLadder _ladder = new([]);

    public BuyBox(MarketItemParse good) : base($"Buying {good.id}", good.id)
    {
        _good = good;
        _amount.Changed = _ => ShowTotal();
        _amount.Submitted = _buy.Click;
        _buy.Clicked = () => Do(Buy);
        _sail.Clicked = () => Do(ShipHandler.SendShip);
        Add(new PriceChart(good));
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

    /// <summary>What the hold and the purse take of what is there.</summary>
    private int Most => Math.Min(_ladder.Pieces, Math.Min(ShipHandler.Own?.Room ?? 0, _ladder.Affordable(PlayerData.PlayerGolds)));

    private async Task Read()
    {
        var offers = await MarketNew.Search(_good.id);
        if (!this.Exists())
            return;
        _ladder = new(offers);
        _amount.SetLimits(1, Math.Max(1, Most));
        _offers.DestroyChildren();
        foreach (var offer in offers)
            _offers.Add(new OfferRow(offer) { Clicked = () => _amount.Value = _ladder.Through(offer) });
        if (offers.Length == 0)
            _offers.Add(new Label(Vars.read_lok("market_empty"), Theme.Body with { Size = 15 }) { Wraps = true, TextAlign = Align.Center });
        ShowTotal();
        if (_ladder.Pieces != _good.amount || _ladder.PriceOf(1) != _good.price)
            Outdated?.Invoke();
    }

    private void ShowTotal()
    {
        var taken = _ladder.Take(_amount.Value).ToDictionary(static part => part.Offer, static part => part.Amount);
        foreach (var row in _offers.Children.OfType<OfferRow>())
            row.Taken = taken.GetValueOrDefault(row.Offer);
        long price = _ladder.PriceOf(_amount.Value);
        _amount.Active = _ladder.Pieces > 0;
        _buy.Price = price;
        _buy.IsAffordable = price <= PlayerData.PlayerGolds;
        _buy.Grey = WhyNot is not null;
        // What cannot be bought takes neither gold nor room.
        int pieces = _buy.Grey ? 0 : Math.Min(_amount.Value, _ladder.Pieces);
        _left.Text = string.Format(Vars.read_lok("market_left"), (PlayerData.PlayerGolds - _ladder.PriceOf(pieces)).Grouped(),
            Math.Max(0, (ShipHandler.Own?.Room ?? 0) - pieces).Grouped());
    }

    /// <summary>Goods come aboard where the ship lies; elsewhere the button calls it.</summary>
    private void ShowShip()
    {
        var ship = ShipHandler.Own;
        bool isThere = ship is { Status: ShipStatus.dockedAtMarket };
        (_buy.Active, _sail.Active, _sail.Enabled) = (isThere, !isThere, ship is { IsTravelling: false } && !IsBusy);
        _sail.Text = ship is null or { IsTravelling: true } ? UnderWay(ship) : Vars.read_lok("market_sail");
    }

    private Refusal? WhyNot =>
        _ladder.Pieces == 0 ? new("market_empty")
        : ShipHandler.Own is not { Room: > 0 } ? new("ship_picker_2")
        : _ladder.PriceOf(_amount.Value) > PlayerData.PlayerGolds ? Refusal.Gold
        : null;

    private async Task<bool> Buy()
    {
        if (WhyNot is { } refusal)
            return Refusal.Raise(refusal);
        int amount = _amount.Value;
        if (!await MarketNew.Buy(_ladder.Take(amount)))
            return false;
        AudioContorller.PlayTraderBuySound();
        if (this.Exists())
            Notices.Rise($"+{amount.Grouped()}", $"{_good.id}", new(_buy.ScreenBounds.MidX, _buy.ScreenBounds.Top));
        return true;
    }
}
