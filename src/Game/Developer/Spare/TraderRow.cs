using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>A good, of which pieces are marked one by one or, while a button is held, ever more at a time.</summary>
internal sealed class TraderRow : Box
{
    private const int MostAtOnce = 5;
    private const float FirstRepeat = 0.3f, Hurry = 0.8f;

    private readonly Label _amount = new("", Theme.Body) { Width = 70 },
        _quantity = new("0", Theme.Heading) { Width = 50, TextAlign = Align.Center },
        _cost = new("0") { Width = 80, TextAlign = Align.End };
    private readonly IconButton _plus, _minus;
    private readonly TradeItem _item;
    private readonly Action _changed;
    private int _atOnce = 1;
    private long _gold;

    /// <param name="changed">Pieces were marked.</param>
    public TraderRow(TradeItem item, Action changed) : base(BoxLook.Inset)
    {
        (_item, _changed, Padding) = (item, changed, (8, 2));
        _minus = Step("minus", -1);
        _plus = Step("plus", 1);
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                Tiles.Of(item.id, 44), new Label(EntityNames.Of(item.id), Theme.Heading) { Grow = 1 },
                new Label($"{item.price}"), _amount, _minus, _quantity, _plus, _cost,
            },
        });
        Add(new Ticker(Release, interval: 0));
        Show();
    }

    public int Id => _item.id;

    public int Price => _item.price;

    public int Quantity { get; private set; }

    public long Cost => (long)Price * Quantity;

    /// <param name="gold">What the paying side has left.</param>
    public void Limit(long gold)
    {
        _gold = gold;
        _plus.Enabled = Quantity < _item.amount && Price <= gold;
        _minus.Enabled = Quantity > 0;
    }

    private IconButton Step(string icon, int direction) => new(icon, 36)
    {
        Name = $"{icon} {_item.id}",
        Sound = direction > 0 ? "PlusAudio" : "MinusAudio",
        HoldRepeat = FirstRepeat,
        Clicked = () => Mark(direction),
        Held = () =>
        {
            var button = direction > 0 ? _plus! : _minus!;
            if (!button.Enabled)
                return;
            // The last gold is spent piece by piece.
            if (direction > 0 && (long)Price * _atOnce > _gold)
                _atOnce = 1;
            Mark(direction * _atOnce);
            _atOnce = Math.Min(_atOnce + 1, MostAtOnce);
            button.HoldRepeat *= Hurry;
        },
    };

    /// <summary>Whoever lets go begins slowly again.</summary>
    private void Release()
    {
        if (!_plus.IsPressed && !_minus.IsPressed)
            (_atOnce, _plus.HoldRepeat, _minus.HoldRepeat) = (1, FirstRepeat, FirstRepeat);
    }

    private void Mark(int pieces)
    {
        Quantity = Math.Clamp(Quantity + pieces, 0, _item.amount);
        Show();
        _changed();
    }

    private void Show() => (_amount.Text, _quantity.Text, _cost.Text) = ($"{_item.amount - Quantity}", $"{Quantity}", $"{Cost}");
}
