using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>The chosen recipe: what it is, what it takes, and the order for it.</summary>
internal sealed class OrderBox : Box
{
    /// <param name="changed">Asks to have the box written anew.</param>
    public OrderBox(ProductionOrder order, Action changed) : base(BoxLook.Inset)
    {
        Padding = 12;
        Gap = 8;
        var recipe = order.Selected!;
        Name = $"Order {recipe.Product}";
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                Tiles.Explained(recipe.Product, 100),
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
            needs.Add(new NeedRow(cost, $"x {cost.Amount.Grouped()} ({cost.Held.Grouped()})"));
        Add(new ScrollView { Padding = (0, 0, 12, 0), Children = { needs } });
        Add(new OrderControls(order, changed));
    }
}
