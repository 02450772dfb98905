using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>One offer of the shop: what is in it, and the button that brings it.</summary>
public sealed class ShopCard : Box
{
    private readonly ShopOfferState _state;
    private readonly Button _take;

    /// <param name="place">Among its like; more of the same shows larger.</param>
    /// <param name="largest">The last of these places.</param>
    public ShopCard(ShopOfferState state, int place = 0, int largest = 0)
    {
        _state = state;
        var offer = state.offer;
        Name = $"Offer {offer.id}";
        (Width, Padding, Gap) = (248, 14, 9);
        bool isPack = EntityKinds.Of(offer.id) == ItemTypeE.TOKEN;
        var main = offer.items[0];
        // A single thing hangs in the middle, a pack needs its room below.
        if (!isPack)
            Add(new Spacer());
        int picture = isPack ? offer.id : main.id;
        var tile = new ItemTile($"{picture}", Tiles.ColorOf(picture), SizeAt(place))
        {
            AlignX = Align.Center,
            AlignY = Align.End,
            Count = isPack ? "" : $"+{main.amount.Grouped()}",
        };
        // However large the picture, its name stands beside the others'.
        Add(new Overlay { Height = SizeAt(largest), Children = { tile } });
        Add(new Label(Vars.read_lok($"shop_offer_{offer.id}"), Theme.Heading with { Size = 19 }) { TextAlign = Align.Center, Wraps = true, MaxLines = 2 });
        if (isPack)
        {
            var goods = new Grid(2) { Gap = 4, CellWidth = 108 };
            foreach (var item in offer.items)
                goods.Add(new Row
                {
                    Gap = 5,
                    Children =
                    {
                        Tiles.Explained(item.id, 46),
                        Amount(item),
                    },
                });
            Add(goods);
        }
        Add(new Spacer());
        _take = offer.rubies > 0
            ? new RubyButton(Vars.read_lok("txtBuy"), offer.rubies) { Spends = _ => Till.Take(state, Show).LogFailure() }
            : new RewardedAdsButtonNew(state, Vars.read_lok("shop_watch"), Show);
        (_take.Name, _take.Buys, _take.MinHeight, _take.FontSize) = ($"Take {offer.id}", offer.name, 56, 19);
        Add(_take);
        Add(new Ticker(Refresh));
        Refresh();
    }

    /// <summary>Five hourglasses tell little: how long each of them runs stands below.</summary>
    private static Column Amount(Item item)
    {
        var amount = new Column { Gap = -2, AlignY = Align.Center, Children = { new Label($"x{item.amount.Grouped()}", Theme.Heading with { Size = 15 }) } };
        if (SpeedUps.MinutesOf(item.id) is > 0 and var minutes)
            amount.Add(new Label(Countdown.Minutes(minutes), Theme.Small));
        return amount;
    }

    private float SizeAt(int place) => EntityKinds.Of(_state.offer.id) == ItemTypeE.TOKEN ? 128 : 164 + 26 * place;

    /// <summary>The player has it now.</summary>
    public Action? Taken { get; init; }

    private void Refresh()
    {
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
    }

    private void Show()
    {
        var offer = _state.offer;
        UIController.AtHome(home => home.SetNewCards(Vars.read_lok($"shop_offer_{offer.id}"),
            offer.items.Select(static item => new GameEntity(item.id, item.amount)), pWait: false));
        Taken?.Invoke();
    }
}
