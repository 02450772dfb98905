using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>A recipe that the player knows, as a building offers it.</summary>
public sealed class RecipeOffer(Recipe recipe)
{
    public int Id => recipe.id;
    public int Product => recipe.product.id;
    public string Name => EntityNames.Of(Product);

    /// <summary>For one piece, gold included.</summary>
    public Item[] Ingredients { get; } = [.. recipe.ingredients.items.Where(item => item.id != 0)];
    public int GoldPrice => Ingredients.LastOrDefault(item => item.id == EntityIds.Gold)?.amount ?? 0;
    public int RubyPrice => ItemHelper.GetItemById(Product)?.price_r ?? 0;
    public int Held => PlayerData.GetValueForID(Product);

    /// <summary>The building that must grow first, or nothing.</summary>
    public Requirement? MissingBuilding => Needs.FirstOrDefault(static need => !need.IsMet);

    /// <summary>The buildings that it takes, with their levels.</summary>
    public IEnumerable<Requirement> Needs => Requirement.Of(recipe);

    /// <summary>Why so many pieces cannot be paid, or nothing.</summary>
    /// <param name="rubies">Pay with rubies in place of the ingredients.</param>
    public Refusal? RefusalOfPrice(int pieces, bool rubies) =>
        rubies ? Refusal.UnlessRubies(RubyPrice * pieces)
        : Cost.Of(Ingredients, pieces).FirstOrDefault(static cost => !cost.IsMet) is { } missing
            ? missing.Refuse(missing.Id == PlayerData.goldID ? "missingProduce_1" : "missingProduce_2")
        : null;
}
