using Velmor.Analytics;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>One offer of the shop: what is in it, and the button that brings it.</summary>
public sealed class ShopCard : Box
{
    private readonly ShopOfferState _state;
    private readonly Button _take;
    private bool _isTaking;

    /// <param name="place">Among its like; more of the same shows larger.</param>
    public ShopCard(ShopOfferState state, int place = 0)
    {
        _state = state;
        var offer = state.offer;
        Name = $"Offer {offer.id}";
        (Width, Padding, Gap) = (248, 14, 9);
        bool isPack = EntityKinds.Of(offer.id) == ItemTypeE.TOKEN;
        var main = offer.items[0];
        Add(new ItemTile($"{(isPack ? offer.id : main.id)}", Tiles.ColorOf(isPack ? offer.id : main.id), isPack ? 128 : 148 + 28 * place) { AlignX = Align.Center, Count = isPack ? "" : $"+{main.amount.Grouped()}" });
        Add(new Label(Vars.read_lok($"shop_offer_{offer.id}"), Theme.Heading with { Size = 19 }) { TextAlign = Align.Center, Wraps = true, MaxLines = 2 });
        if (isPack)
        {
            var goods = new Grid(2) { Gap = 10, CellWidth = 104 };
            foreach (var item in offer.items)
                goods.Add(new Row { Gap = 5, Children = { Tiles.Explained(item.id, 50), new Label($"x{item.amount.Grouped()}", Theme.Heading with { Size = 15 }) { AlignY = Align.Center } } });
            Add(goods);
        }
        Add(new Spacer());
        _take = offer.rubies > 0
            ? new RubyButton(Vars.read_lok("txtBuy"), offer.rubies)
            : new Button(Vars.read_lok("shop_watch")) { Icon = "play" };
        (_take.Name, _take.Buys, _take.MinHeight, _take.FontSize) = ($"Take {offer.id}", offer.name, 56, 19);
        _take.Clicked = () => Take().LogFailure();
        Add(_take);
        Add(new Ticker(Refresh));
        Refresh();
    }

    /// <summary>The player has it now.</summary>
    public Action? Taken { get; init; }

    private void Refresh()
    {
        int wait = _state.ready - GameTime.GetEpochSeconds();
        if (_state.sold)
        {
            _take.Enabled = false;
            _take.Price = null;
            _take.Text = Vars.read_lok("shop_sold");
        }
        else if (_take is RubyButton price)
        {
            price.Rubies = _state.offer.rubies;
        }
        else
        {
            var adverts = GameAdverts.Service;
            _take.Enabled = wait <= 0 && adverts.IsAvailable;
            _take.Text = adverts.Showing == _state.offer.film ? $"{(int)(adverts.Progress * 100)} %" : wait > 0 ? Countdown.Long(wait) : Vars.read_lok("shop_watch");
        }
    }

    private async Task Take()
    {
        var offer = _state.offer;
        if (_isTaking)
            return;
        if (Refusal.UnlessRubies(offer.rubies) is { } refusal)
        {
            Refusal.Raise(refusal);
            return;
        }
        _isTaking = true;
        try
        {
            if (offer.film.Length > 0 && !await GameAdverts.Watch(offer.film))
                return;
            if ((await HttpClient.TakeShopOffer(offer.id)).IsRefusal())
            {
                Refusal.Raise(Refusal.Server);
                return;
            }
        }
        finally
        {
            _isTaking = false;
        }
        (_state.sold, _state.ready) = (EntityKinds.Of(offer.id) == ItemTypeE.TOKEN, GameTime.GetEpochSeconds() + offer.pause);
        UiRoot.Sound?.Invoke("InstaComplete");
        UIController.uic?.SetNewCards(Vars.read_lok($"shop_offer_{offer.id}"), offer.items.Select(static item => new GameEntity(item.id, item.amount)), pWait: false);
        Taken?.Invoke();
        await PlayerData.SyncEntitesWithServerData("shop");
    }
}
