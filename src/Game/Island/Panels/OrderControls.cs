using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>How many pieces are ordered, and the two ways to pay for them.</summary>
internal sealed class OrderControls : Column
{
    private readonly ProductionOrder _order;
    private readonly Action _changed;

    /// <param name="changed">Asks to have the order written anew.</param>
    public OrderControls(ProductionOrder order, Action changed)
    {
        (_order, _changed) = (order, changed);
        Gap = 8;
        Add(QuantityRow());
        Add(PayRow());
    }

    private Row QuantityRow() => new()
    {
        Pack = Align.Center,
        Gap = 12,
        Children =
        {
            new IconButton("minus", 44, ButtonKind.Quiet)
            {
                Name = "Minus", Sound = null, Grey = _order.Quantity <= 1, Clicked = () => Change(_order.MinusClick, AudioContorller.PlayMinusClickSound),
            },
            new Label($"{_order.Quantity} / {_order.QueueCapacity}", Theme.Heading with { Size = 23 })
            {
                Name = $"Quantity {_order.Quantity}",
                Width = 84,
                TextAlign = Align.Center,
            },
            new IconButton("plus", 44, ButtonKind.Act)
            {
                Name = "Plus",
                Sound = null,
                Grey = _order.Quantity >= _order.QueueCapacity,
                Clicked = () => Change(_order.PlusClick, AudioContorller.PlayPlusClickSound),
            },
            new Button(Vars.read_lok("btnMost"))
            {
                Name = "Most",
                Sound = null,
                FontSize = 14,
                Grey = _order.Quantity == _order.Most,
                Clicked = () => Change(_order.MostClick, AudioContorller.PlayPlusClickSound),
            },
        },
    };

    private Row PayRow()
    {
        bool isReady = _order.RefusalFor(rubies: false) is null;
        return new Row
        {
            Gap = 8,
            Children =
            {
                new Button(Vars.read_lok(EntityKinds.Of(_order.Selected!.Product) switch
                {
                    ItemTypeE.UNIT => "btnTrain",
                    ItemTypeE.SPELL => "btnCook",
                    _ => "btnMake",
                }))
                {
                    Name = "Produce",
                    Price = _order.GoldPrice > 0 ? _order.GoldPrice : null,
                    PriceIcon = $"{EntityIds.Gold}",
                    Grow = 1,
                    MinHeight = 56,
                    FontSize = 19,
                    IsAffordable = PlayerData.PlayerGolds >= _order.GoldPrice,
                    Grey = !isReady,
                    Clicked = () => _order.Produce().LogFailure(),
                },
                new RubyButton(Vars.read_lok("btnAtOnce"), _order.RubyPrice)
                {
                    Name = "Produce at once",
                    Width = 112,
                    MinHeight = 56,
                    Spends = _ => _order.InstaProduce().LogFailure(),
                },
            },
        };
    }

    private void Change(Func<bool> change, Action sound)
    {
        // At its bounds the order stays as it is, without a sound.
        if (!change())
            return;
        sound();
        _changed();
    }
}
