using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The chosen recipe: what it takes, how many of it, and the two ways to pay.</summary>
internal sealed class OrderBox : Box
{
    private readonly ProductionOrder _order;
    private readonly Action _changed;

    /// <param name="changed">Asks to have the box written anew.</param>
    public OrderBox(ProductionOrder order, Action changed) : base(BoxLook.Inset)
    {
        (_order, _changed) = (order, changed);
        Padding = 12;
        Gap = 8;
        var recipe = order.Selected!;
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                Tiles.Of(recipe.Product, 100),
                new Column
                {
                    Grow = 1,
                    Gap = 2,
                    Children =
                    {
                        new Label(recipe.Name, Theme.Heading with { Size = 21 }) { Wraps = true, MaxLines = 2 },
                        new TimeNeeded(order.Seconds, 16),
                    },
                },
            },
        });
        if (EntityKinds.Of(recipe.Product) == ItemTypeE.UNIT)
            Add(new Label(Vars.read_lok($"unit_desc_{recipe.Product}"), Theme.Small with { Size = 14 }) { Wraps = true });
        var needs = new Column { Gap = 0 };
        foreach (var cost in order.Ingredients.Where(cost => cost.Id != EntityIds.Gold))
            needs.Add(new NeedRow(cost));
        Add(new ScrollView { Padding = (0, 0, 12, 0), Children = { needs } });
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
            new Label($"{_order.Quantity} / {_order.QueueCapacity}", Theme.Heading with { Size = 23 }) { Width = 84, TextAlign = Align.Center },
            new IconButton("plus", 44, ButtonKind.Act)
            {
                Name = "Plus", Sound = null, Grey = _order.Quantity >= _order.QueueCapacity, Clicked = () => Change(_order.PlusClick, AudioContorller.PlayPlusClickSound),
            },
            new Button(Vars.read_lok("btnMost")) { FontSize = 14, Clicked = FillQueue },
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
                new Button(Vars.read_lok(EntityKinds.Of(_order.Selected!.Product) == ItemTypeE.UNIT ? "btnTrain" : "btnMake"))
                {
                    Name = "Produce", Price = _order.GoldPrice > 0 ? _order.GoldPrice : null, PriceIcon = "3001", Grow = 1, MinHeight = 56, FontSize = 19,
                    IsAffordable = PlayerData.PlayerGolds >= _order.GoldPrice, Grey = !isReady, Clicked = () => _order.Produce().LogFailure(),
                },
                new RubyButton(Vars.read_lok("btnAtOnce"), _order.RubyPrice) { Width = 112, MinHeight = 56, Clicked = () => _order.InstaProduce().LogFailure() },
            },
        };
    }

    private void Change(Func<bool> change, Action sound)
    {
        if (!change())
        {
            UiRoot.Sound?.Invoke("failclick");
            return;
        }
        sound();
        _changed();
    }

    /// <summary>As many as the queue takes and the ingredients last for.</summary>
    private void FillQueue()
    {
        while (_order.PlusClick())
        {
            if (_order.Ingredients.All(cost => cost.IsMet))
                continue;
            _order.MinusClick();
            break;
        }
        _changed();
    }
}
