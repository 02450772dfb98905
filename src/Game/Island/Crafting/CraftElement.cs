using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A super unit with all that goes into it.</summary>
internal sealed class CraftElement : Box
{
    private readonly Building _barracks;
    private readonly RecipeOffer _recipe;
    private readonly Cost[] _price;

    public CraftElement(Building barracks, Recipe recipe)
    {
        (_barracks, _recipe, _price) = (barracks, new RecipeOffer(recipe), Cost.Of(recipe.ingredients.items));
        var card = TroopCards.OfOwn(_recipe.Product, 88);
        card.Clicked = () => Tiles.Explain(_recipe.Product);
        int held = _recipe.Held;
        if (held > 0)
            card.Add(new Badge(held));
        var costs = new Row { Gap = 8 };
        foreach (var cost in _price)
            costs.Add(new CraftCost(cost));
        var needs = new Column { Grow = 1, Gap = 4, AlignY = Align.Center, Children = { new Label(_recipe.Name, Theme.Heading), costs } };
        if (_recipe.MissingBuilding is { } missing)
            needs.Add(new NeedRow(missing));
        Padding = (12, 10);
        Add(new Row
        {
            Gap = 14,
            Children =
            {
                card,
                needs,
                new Button(Vars.read_lok("btnCraft"))
                {
                    Name = $"Craft {_recipe.Product}",
                    Buys = _recipe.Name,
                    Width = 150,
                    MinHeight = 58,
                    FontSize = 20,
                    AlignY = Align.Center,
                    Grey = Refusal is not null,
                    Clicked = Ask,
                },
            },
        });
    }

    public int Product => _recipe.Product;

    private Refusal? Refusal =>
        _barracks is { state: Building.State.ActiveProducing, QueueBalance: > 0 } ? new("txtCollectFirst", _barracks.currentProductID) { Way = _barracks.Id }
        : _barracks.state != Building.State.Idle ? new("missingProduce_4")
        : _recipe.MissingBuilding is { } missing ? missing.Refuse("missingProduce_5")
        : _price.FirstOrDefault(cost => !cost.IsMet) is { } cost ? cost.Refuse("missingProduce_2")
        : null;

    private void Ask()
    {
        if (Refusal is { } refusal)
        {
            Ui.Refusal.Raise(refusal);
            return;
        }
        string price = string.Join(", ", _price.Select(static cost => $"{cost.Amount.Grouped()} × {EntityNames.Of(cost.Id)}"));
        string question = string.Format(Vars.read_lok("txtCraftQuestion"), price, _recipe.Name);
        GuardQuestion.Ask(_price.Select(static cost => (cost.Id, cost.Amount)), () => ProduceSuperTruooper().LogFailure(), question).LogFailure();
    }

    /// <summary>Has the server take the price and give the unit, in one step: nothing can be lost between the two.</summary>
    private async Task ProduceSuperTruooper()
    {
        if (!await _barracks.ProductionFromResourcesClick(1, _recipe.Id, rubies: false))
            return;
        // A late answer may find the player elsewhere, with other windows.
        if (this.Exists())
            Modals.CloseAll();
        UIController.AtHome(home => home.SuperCraftOn(_recipe.Product));
    }
}
