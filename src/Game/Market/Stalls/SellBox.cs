using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>A good from home: how many pieces to offer, and for how much.</summary>
internal sealed class SellBox : TradeBox
{
    private readonly MarketItemParse _good;
    private readonly AmountPicker _amount;
    private readonly PriceAdvice _price;
    private readonly Label _total = new("", Theme.Small with { Size = 14.5f }) { TextAlign = Align.Center };

    private readonly Button _offer = new(Vars.read_lok("marketPicker_4"), ButtonKind.Trade)
    {
        Name = GuideNames.PlaceOnMarket,
        MinHeight = 58,
        FontSize = 20,
        Sound = null,
    };
    private readonly Button _sea = new("") { Name = "At sea", MinHeight = 58, FontSize = 18 };
    private bool _isOffered;
    private int _room = MarketNew.Room;

    /// <param name="last">What was set before the market was read anew; nothing of it is lost until it is offered.</param>
    public SellBox(MarketItemParse good, SellBox? last = null) : base($"Selling {good.id}", good.id)
    {
        _good = good;
        _offer.Buys = $"a listing of {good.id}";
        if (last?._good.id != good.id || last._isOffered)
            last = null;
        _amount = new AmountPicker(1, Math.Min(AtHome, MarketNew.Room), last?._amount.Value ?? 1) { Confirm = _offer };
        _price = new PriceAdvice(good, _amount.Value, last?._price.Price ?? 0) { Changed = ShowTotal, Confirm = _offer };
        _amount.Changed = amount =>
        {
            _price.Amount = amount;
            ShowTotal();
        };
        Add(_amount);
        Add(_price);
        Add(new Spacer());
        Add(_total);
        _offer.Clicked = Offer;
        _offer.Grey = MarketNew.Room == 0;
        Add(_offer);
        Add(_sea);
        Add(new Ticker(ShowShip));
        ShowShip();
        ShowTotal();
    }

    private int AtHome => MarketNew.StockOf(_good.id);

    /// <summary>Nobody trades while the ship sails.</summary>
    private void ShowShip()
    {
        _sea.Active = ShipHandler.Own is null or { IsTravelling: true };
        _offer.Active = !_sea.Active;
        ShowUnderWay(_sea, ShipHandler.Own);
        if (_room == MarketNew.Room)
            return;
        // Somebody has bought at the stall.
        _room = MarketNew.Room;
        _amount.SetLimits(1, Math.Min(AtHome, _room));
        _offer.Grey = _room == 0;
    }

    private void ShowTotal() =>
        _total.Text = string.Format(Vars.read_lok("market_total"), ((long)_amount.Value * _price.Price).Grouped(), (AtHome - _amount.Value).Grouped());

    private void Offer()
    {
        int amount = _amount.Value;
        if (IsBusy)
            return;
        if (MarketNew.Room == 0)
            Refusal.Raise(new("ship_picker_1"));
        else
            GuardQuestion.Ask([(_good.id, amount)], () => Do(() => Place(amount))).LogFailure();
    }

    private async Task<bool> Place(int amount)
    {
        _isOffered = await MarketNew.Sell(_good.id, amount, _price.Price);
        if (_isOffered)
            GameAudio.Play("trade_offer");
        return _isOffered;
    }
}
