using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Market;

/// <summary>One of the player's own listings: a new price, or back home with it.</summary>
internal sealed class ListingBox : TradeBox
{
    private readonly MarketItems _listing;
    private readonly PriceAdvice? _price;
    private readonly Label _total = new("", Theme.Small with { Size = 14.5f }) { TextAlign = Align.Center };
    private readonly Button _change = new(Vars.read_lok("marketPicker_6"), ButtonKind.Trade) { Name = "Change price", MinHeight = 54, FontSize = 18 };

    public ListingBox(MarketItems listing) : base($"Listing {listing.id}", listing.item.id)
    {
        _listing = listing;
        _change.Clicked = () => Do(() => MarketNew.UpdatePrice(_listing, _price!.Price));
        Add(new Label(string.Format(Vars.read_lok("market_listing"), listing.item.amount.Grouped(), listing.item.price.Grouped()),
            Theme.Heading with { Size = 17 })
        {
            TextAlign = Align.Center,
            Wraps = true,
        });
        if (MarketNew.Find(listing.item.id) is { } good)
            Add(_price = new PriceAdvice(good, listing.item.amount, listing.item.price, listing.id) { Changed = ShowTotal, Confirm = _change });
        Add(new Spacer());
        Add(_total);
        Add(_change);
        Add(new Button(Vars.read_lok("market_withdraw"), ButtonKind.Quiet) { Name = "Take back", MinHeight = 50, Clicked = () => Do(Withdraw) });
        ShowTotal();
    }

    private async Task<bool> Withdraw()
    {
        if (!await MarketNew.Withdraw(_listing))
            return false;
        GameAudio.Play("trade_refused");
        return true;
    }

    private void ShowTotal()
    {
        _change.Active = _price is not null;
        if (_price is null)
            return;
        _change.Enabled = _price.Price != _listing.item.price;
        _total.Text = string.Format(Vars.read_lok("market_worth"), ((long)_listing.item.amount * _price.Price).Grouped());
    }
}
