using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Market;

/// <summary>One of the player's own listings: a new price, or back home with it.</summary>
internal sealed class ListingBox : TradeBox
{
    private readonly Label _pieces = new("", Theme.Heading with { Size = 17 }) { TextAlign = Align.Center, Wraps = true };
    private readonly Column _advice = new();
    private readonly Label _total = new("", Theme.Small with { Size = 14.5f }) { TextAlign = Align.Center };
    private readonly Button _change = new(Vars.read_lok("marketPicker_6"), ButtonKind.Trade) { Name = "Change price", MinHeight = 54, FontSize = 18 };
    private PriceAdvice? _price;

    /// <summary>The highest number in the stall when this listing was last seen there.</summary>
    private int _newest;

    /// <summary>The price that was asked for here and has not shown yet.</summary>
    private int _asked;

    public ListingBox(MarketItems listing) : base($"Listing {listing.id}", listing.item.id)
    {
        Listing = listing;
        _change.Clicked = () => Do(ChangePrice);
        Add(_pieces);
        Add(_advice);
        Add(new Spacer());
        Add(_total);
        // Above the other: whoever presses it again once all is home must not meet the button that offers it anew.
        Add(new Button(Vars.read_lok("market_withdraw"), ButtonKind.Quiet) { Name = "Take back", MinHeight = 50, Clicked = () => Do(Withdraw) });
        Add(_change);
        Follow(MarketNew.Stall!.items);
    }

    public MarketItems Listing { get; private set; }

    /// <summary>The good lies at home again, for whoever still looks at it.</summary>
    public Action<int>? TakenHome { get; init; }

    /// <summary>
    /// Shows what others have left of it, and disturbs no price that is being set. Also with nothing left, no other box comes under
    /// the pointer.
    /// </summary>
    public void Follow(MarketItems[] stall)
    {
        Show(stall.FirstOrDefault(listing => listing.id == Listing.id)
            // With a new price, also from the player's other computer, it gets a new number, the highest yet.
            ?? stall.LastOrDefault(listing => listing.id > _newest && listing.item.id == Listing.item.id));
        if (Enabled)
            _newest = stall.Max(static listing => listing.id);
    }

    private void Show(MarketItems? left)
    {
        Enabled = left is not null;
        // Another computer has set it, and nobody has chosen one here.
        if (left is not null && left.item.price != _asked && _price?.Price == Listing.item.price)
            _price.Price = left.item.price;
        if (left?.item.price == _asked)
            _asked = 0;
        Listing = left ?? new() { id = Listing.id, item = new() { id = Listing.item.id, price = Listing.item.price } };
        Name = $"Listing {Listing.id}";
        var (amount, price) = (Listing.item.amount, Listing.item.price);
        _pieces.Text = string.Format(Vars.read_lok("market_listing"), amount.Grouped(), price.Grouped());
        if (_price is not null)
            (_price.Listing, _price.Amount) = (Listing.id, amount);
        // The stall may be read before the goods of others.
        else if (MarketNew.Find(Listing.item.id) is { } good)
            _advice.Add(_price = new PriceAdvice(good, amount, price, Listing.id) { Changed = ShowTotal, Confirm = _change });
        ShowTotal();
    }

    private Task<bool> ChangePrice()
    {
        _asked = _price!.Price;
        return MarketNew.UpdatePrice(Listing, _asked);
    }

    private async Task<bool> Withdraw()
    {
        if (!await MarketNew.Withdraw(Listing))
            return false;
        GameAudio.Play("trade_refused");
        if (this.Exists())
            TakenHome?.Invoke(Listing.item.id);
        return true;
    }

    private void ShowTotal()
    {
        _change.Active = _price is not null;
        if (_price is null)
            return;
        _change.Enabled = _price.Price != Listing.item.price;
        _total.Text = string.Format(Vars.read_lok("market_worth"), ((long)Listing.item.amount * _price.Price).Grouped());
    }
}
