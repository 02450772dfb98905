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

    public ListingBox(MarketItems listing) : base($"Listing {listing.id}", listing.item.id)
    {
        Listing = listing;
        _change.Clicked = () => Do(() => Ask(_price!.Price, price => MarketNew.UpdatePrice(Listing, price)));
        Add(_pieces);
        Add(_advice);
        Add(new Spacer());
        Add(_total);
        Add(_change);
        Add(new Button(Vars.read_lok("market_withdraw"), ButtonKind.Quiet) { Name = "Take back", MinHeight = 50, Clicked = () => Do(Withdraw) });
        Show(listing);
    }

    public MarketItems Listing { get; private set; }

    /// <summary>The price that the player has asked for, or 0 to have it all home; nothing as long as he only looks.</summary>
    public int? Asked { get; private set; }

    /// <summary>Shows what others have left of it, and disturbs no price that is being set. Also with nothing left, no other box comes under the pointer.</summary>
    public void Show(MarketItems? left)
    {
        Enabled = left is not null;
        Listing = left ?? new() { id = Listing.id, item = new() { id = Listing.item.id, price = Listing.item.price } };
        var (amount, price) = (Listing.item.amount, Listing.item.price);
        _pieces.Text = string.Format(Vars.read_lok("market_listing"), amount.Grouped(), price.Grouped());
        if (_price is not null)
            _price.Amount = amount;
        // The stall may be read before the goods of others.
        else if (MarketNew.Find(Listing.item.id) is { } good)
            _advice.Add(_price = new PriceAdvice(good, amount, price, Listing.id) { Changed = ShowTotal, Confirm = _change });
        ShowTotal();
    }

    private async Task<bool> Withdraw()
    {
        if (!await Ask(0, _ => MarketNew.Withdraw(Listing)))
            return false;
        GameAudio.Play("trade_refused");
        return true;
    }

    private async Task<bool> Ask(int price, Func<int, Task<bool>> request)
    {
        Asked = price;
        bool isDone = await request(price);
        if (!isDone)
            Asked = null;
        return isDone;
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
