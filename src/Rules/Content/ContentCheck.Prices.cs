using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Rules.Content;

public partial class ContentCheck
{
    /// <summary>
    /// Whoever pays with rubies gives no materials. So "At once" costs what these are worth in the shop, or rubies would buy the
    /// village and leave nothing to play for.
    /// </summary>
    private void RubyPrices()
    {
        double goldARuby = _content.ShopOffers.Values.Where(offer => offer is { rubies: > 0, items: [{ id: EntityIds.Gold }] })
            .Select(offer => offer.items[0].amount / (double)offer.rubies).DefaultIfEmpty(double.PositiveInfinity).Max();
        foreach (var building in _content.Buildings.Values)
        {
            for (int level = 0; level < Math.Min(building.level_price.Count, building.level_price_r.Length); level++)
                Compare("buildings", building.id, $"level_price_r {building.level_price_r[level]}", building.level_price_r[level], building.level_price[level].items);
        }
        foreach (var recipe in _content.Recipes.Values)
        {
            // Super troops are not sold for rubies.
            if (_content.Items.TryGetValue(recipe.product.id, out var item) && _content.Units.GetValueOrDefault(item.id) is not { super: true })
                Compare("items", item.id, $"price_r {item.price_r}", item.price_r, recipe.ingredients.items);
        }

        void Compare(string file, int id, string price, int rubies, IEnumerable<Item> materials)
        {
            double worth = materials.Sum(need => (_content.Items.GetValueOrDefault(need.id)?.price ?? 0) * (double)need.amount) / goldARuby;
            new Entry(this, file, id).Require(rubies >= worth, $"has the {price}, but its materials are worth {Math.Ceiling(worth)} rubies");
        }
    }
}
