using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Rules.Content;

public partial class ContentCheck
{
    /// <summary>
    /// Whoever pays with rubies gives no materials. So "At once" costs what these are worth in the shop by then, or rubies would
    /// buy the village and leave nothing to play for.
    /// </summary>
    private void RubyPrices()
    {
        ShopOffer[] offers = [.. _content.ShopOffers.Values.Where(offer => offer is { rubies: > 0, items: [{ id: EntityIds.Gold }] })];
        foreach (var building in _content.Buildings.Values)
        {
            for (int level = 0; level < Math.Min(building.level_price.Count, building.level_price_r.Length); level++)
            {
                int rubies = building.level_price_r[level];
                Compare("buildings", building.id, $"level_price_r {rubies}", rubies, building.level_price[level].items, HallFor(building, level));
            }
        }
        foreach (var recipe in _content.Recipes.Values)
        {
            // Super troops are not sold for rubies.
            if (_content.Items.TryGetValue(recipe.product.id, out var item) && _content.Units.GetValueOrDefault(item.id) is not { super: true })
                Compare("items", item.id, $"price_r {item.price_r}", item.price_r, recipe.ingredients.items, hall: 1);
        }

        static int HallFor(Building_Config building, int level) => building.id == BuildingIds.Headquarters ? level
            : Requirement.Of(building, level).FirstOrDefault(static need => need.Id == BuildingIds.Headquarters)?.Level ?? 1;

        void Compare(string file, int id, string price, int rubies, IEnumerable<Item> materials, int hall)
        {
            double goldARuby = offers.Select(offer => offer.At(hall).items[0].amount / (double)offer.rubies).DefaultIfEmpty(double.PositiveInfinity).Max();
            double worth = materials.Sum(need => (_content.Items.GetValueOrDefault(need.id)?.price ?? 0) * (double)need.amount) / goldARuby;
            new Entry(this, file, id).Require(rubies >= worth, $"has the {price}, but its materials are worth {Math.Ceiling(worth)} rubies");
        }
    }

    /// <summary>The piggy bank gives nothing beyond what it holds, so the town hall asks for one that holds its price.</summary>
    private void GoldToSave()
    {
        if (!_content.Buildings.TryGetValue(BuildingIds.Headquarters, out var hall) || !_content.Buildings.TryGetValue(BuildingIds.Bank, out var bank))
            return;
        int asked = 0;
        for (int level = 0; level < Math.Min(hall.level_price.Count, hall.level_requirements.Count); level++)
        {
            asked = Math.Max(asked, hall.level_requirements[level].buildings.Where(static need => need.id == BuildingIds.Bank).Sum(static need => need.level));
            int gold = hall.level_price[level].items.Where(static item => item.id == EntityIds.Gold).Sum(static item => item.amount);
            int held = bank.level_capacity.ElementAtOrDefault(asked);
            new Entry(this, "buildings", hall.id).Require(gold <= held,
                $"costs {gold} gold at level {level}, but the piggy bank that it asks for holds {held}");
        }
    }
}
