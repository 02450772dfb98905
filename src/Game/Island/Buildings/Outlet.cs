using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Island;

/// <summary>An order that uses up what lies in a full storehouse.</summary>
/// <param name="Pieces">As many as the goods last for.</param>
internal sealed record Outlet(Building Maker, int Product, int Pieces)
{
    /// <summary>
    /// The order that makes most room for what a building has ready. Nothing while there is room, or the storehouse can
    /// grow: that is the better way. Where its next level wants the very goods that don't fit in, it is no way at all.
    /// </summary>
    public static Outlet? For(Building producer)
    {
        if (Store.For(producer) != BuildingIds.MainStorage || producer.QueueBalance <= Store.FreeRoom(producer)
            || BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.MainStorage) is not { } storehouse)
        {
            return null;
        }
        var next = new UpgradeRequirements(storehouse);
        if (!next.IsMaxLevel && next.RefusalFor(rubies: false) is null)
            return null;
        int[] saved = [.. next.Price.Select(static cost => cost.Id)];
        return BuildingsController.spawnedBuildings
            .Where(static building =>
                building is { state: Building.State.Idle, TypeId: BuildingTypeE.ActiveProductionBuilding } && building.Id != BuildingIds.SpellKitchen)
            .SelectMany(maker => new ProductionOrder(maker).Recipes
                .Where(static recipe => recipe.MissingBuilding is null).Select(recipe => (Maker: maker, Recipe: recipe)))
            .Where(order => order.Recipe.Ingredients.All(item => item.id == EntityIds.Gold || !saved.Contains(item.id)))
            .Select(static order => (order.Maker, order.Recipe, Pieces: PiecesOf(order.Recipe, order.Maker.QueueCapacity)))
            .Where(static order => order.Pieces * RoomOf(order.Recipe) > 0)
            .OrderByDescending(static order => order.Pieces * RoomOf(order.Recipe))
            .Select(static order => new Outlet(order.Maker, order.Recipe.Product, order.Pieces)).FirstOrDefault();
    }

    private static int PiecesOf(RecipeOffer recipe, int most) =>
        recipe.Ingredients.Where(static item => item.amount > 0).Select(static item => PlayerData.GetValueForID(item.id) / item.amount).Append(most).Min();

    /// <summary>Room that one piece makes, which may come back to the storehouse itself.</summary>
    private static int RoomOf(RecipeOffer recipe) =>
        recipe.Ingredients.Where(static item => StoreRules.IsStored(item.id)).Sum(static item => item.amount) - (StoreRules.IsStored(recipe.Product) ? 1 : 0);
}
