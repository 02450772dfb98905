using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has something made: takes what is ready, and follows what is missing to where that is made.</summary>
internal class MakeRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps() => Make(Quest.Subject);

    /// <param name="button">Pays for the order.</param>
    protected IEnumerable<GuideStep> Make(int product, string button = "Produce")
    {
        if (MakerOf(product) is not { } maker)
        {
            Refuse(new("error_missing_building", RecepiesDataHelper.GetBuildingIDByProductID(product)));
            yield break;
        }
        if (maker.QueueBalance > 0)
        {
            yield return IslandTargets.Ready(maker);
            if (maker.currentProductID == product)
                yield break;
        }
        if (maker.Work is { } work)
        {
            Refuse(RunningWork.Blocks(work.Kind, "missingProduce_4"));
            yield break;
        }
        foreach (var store in StoresOfIngredients(product))
            yield return IslandTargets.Ready(store);
        yield return Open(maker);
        yield return Press($"Recipe {product}", brings: $"Order {product}");
        if (MissingFor(product) is { } missing && Ways.Knows(missing))
        {
            yield return Press($"Need {missing}");
            foreach (var step in Make(missing))
                yield return step;
            yield break;
        }
        yield return Press(button);
    }

    /// <summary>One that is free, or else one that will be; nothing while it is being built.</summary>
    private static Building? MakerOf(int product) => BuildingsController.spawnedBuildings
        .Where(building => building.FinishedLevels > 0 && building.Recepies.Any(recipe => RecepiesDataHelper.GetIDProductByRecipeID(recipe) == product))
        .OrderBy(static building => building.Work is not null).FirstOrDefault();

    /// <summary>Gold stands on the button, which says itself what to do about it.</summary>
    private static int? MissingFor(int product) => Ingredients(product).FirstOrDefault(static cost => !cost.IsMet && cost.Id != EntityIds.Gold)?.Id;

    private static IEnumerable<Building> StoresOfIngredients(int product) =>
        Ingredients(product).Where(static cost => !cost.IsMet).Select(static cost => MakerOf(cost.Id)).OfType<Building>()
            .Where(static maker => maker.QueueBalance > 0).Distinct().ToArray();

    private static Cost[] Ingredients(int product) =>
        RecepiesDataHelper.GetRecipeByID(RecepiesDataHelper.GetRecipeIDByProductID(product)) is { } recipe ? Cost.Of(recipe.ingredients.items) : [];
}
