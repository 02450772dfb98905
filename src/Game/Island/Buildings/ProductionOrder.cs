using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>An order as the player puts it together in a building's panel: a recipe and how many pieces of it.</summary>
public sealed class ProductionOrder
{
    private readonly Building _building;

    public ProductionOrder(Building building)
    {
        _building = building;
        Learn();
    }

    /// <summary>The recipes that the player knows; of spells all, as any two spices may be tried.</summary>
    public RecipeOffer[] Recipes { get; private set; } = [];
    public RecipeOffer? Selected { get; private set; }

    /// <summary>At least 1 once a recipe is chosen.</summary>
    public int Quantity { get; private set; }
    public int QueueCapacity => _building.QueueCapacity;

    /// <summary>As many as the queue takes and the ingredients last for; at least 1.</summary>
    public int Most => Enumerable.Range(1, QueueCapacity)
        .LastOrDefault(pieces => Selected is { } recipe && Cost.Of(recipe.Ingredients, pieces).All(static cost => cost.IsMet), 1);

    /// <summary>What the whole order takes, gold included.</summary>
    public Cost[] Ingredients => Selected is { } recipe ? Cost.Of(recipe.Ingredients, Quantity) : [];
    public int GoldPrice => (Selected?.GoldPrice ?? 0) * Quantity;
    public int RubyPrice => (Selected?.RubyPrice ?? 0) * Quantity;
    public int Seconds => Selected is { } recipe ? _building.ProductionTime(recipe.Product, Quantity) : 0;

    /// <summary>Takes in what a lab has found since the last look; true when there is anything new.</summary>
    public bool Learn()
    {
        Recipe[] known =
        [
            .. _building.Recepies.Select(RecepiesDataHelper.GetRecipeByID).OfType<Recipe>()
                .Where(recipe => BuildingRules.IsKnown(PlayerHoldings.Now, _building.Id, recipe.id, isSuper: false))
                .Where(recipe => UnitHelper.GetUnitById(recipe.product.id) is not { super: true }) // Those are crafted.
                .OrderBy(recipe => recipe.price_r),
        ];
        if (known.Length == Recipes.Length)
            return false;
        Recipes = [.. known.Select(recipe => Recipes.FirstOrDefault(offer => offer.Id == recipe.id) ?? new RecipeOffer(recipe))];
        return true;
    }

    /// <summary>Chooses a recipe, one piece of it; false when it cannot be made yet.</summary>
    public bool SelectProduct(RecipeOffer recipe)
    {
        if (recipe.MissingBuilding is { } missing)
            return Refusal.Raise(missing.Refuse("missingProduce_5"));
        Selected = recipe;
        Quantity = 1;
        return true;
    }

    public void Unselect() => (Selected, Quantity) = (null, 0);

    /// <summary>One more; false when the queue takes no more.</summary>
    public bool PlusClick()
    {
        if (Selected is null || Quantity >= QueueCapacity)
            return false;
        Quantity++;
        return true;
    }

    /// <summary>One less, down to 1.</summary>
    public bool MinusClick()
    {
        if (Quantity <= 1)
            return false;
        Quantity--;
        return true;
    }

    /// <summary>Up or down to the most; false when the order is that large already.</summary>
    public bool MostClick()
    {
        if (Selected is null || Quantity == Most)
            return false;
        Quantity = Most;
        return true;
    }

    /// <summary>Why the order cannot be given now, or nothing.</summary>
    /// <param name="rubies">Pay with rubies in place of the ingredients.</param>
    public Refusal? RefusalFor(bool rubies)
    {
        var poor = Selected?.RefusalOfPrice(Quantity, rubies);
        return rubies && poor is not null || _building.state == Building.State.Idle ? poor : new("missingProduce_4");
    }

    public Task<bool> Produce() => Order(rubies: false);

    public Task<bool> InstaProduce() => Order(rubies: true);

    private Task<bool> Order(bool rubies)
    {
        if (Selected is not { } recipe)
            return Task.FromResult(false);
        return RefusalFor(rubies) is { } refusal
            ? Task.FromResult(Refusal.Raise(refusal))
            : _building.ProductionFromResourcesClick(Quantity, recipe.Id, rubies);
    }
}
