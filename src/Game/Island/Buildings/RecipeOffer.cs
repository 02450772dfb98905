using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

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
}
