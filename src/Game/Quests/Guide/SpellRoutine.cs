/*
 * Leads the player to a spell kitchen that has a finished level and no work, empties it if
 * something lies ready, and has the spices of the quest's spell pressed before "Produce". Without
 * such a kitchen, or when the first spice's button can't be found, the steps of the base class
 * take over.
 */
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Cooks a spell of its two spices.</summary>
internal sealed class SpellRoutine : MakeRoutine
{
    private const int FirstSpice = 250, LastSpice = 299;

    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building =>
            building is { Id: BuildingIds.SpellKitchen, FinishedLevels: > 0, Work: null }) is not { } kitchen)
            return base.Steps();
        return Cook(kitchen);
    }

    private IEnumerable<GuideStep> Cook(Building kitchen)
    {
        if (kitchen.QueueBalance > 0)
        {
            // Read before the yield, since the kitchen may be emptied by the time the steps go on.
            int ready = kitchen.currentProductID;
            yield return IslandTargets.Ready(kitchen);
            if (ready == Quest.Subject)
                yield break;
        }
        yield return Open(kitchen);
        // Ingredients outside 250 to 299 drop out; without a recipe the list is empty and the
        // check below looks for spice 0.
        int[] spices = [.. (RecepiesDataHelper.GetIngredientsForRecipeID(RecepiesDataHelper.GetRecipeIDByProductID(Quest.Subject)) ?? [])
            .Where(static id => id is >= FirstSpice and <= LastSpice).Order()];
        if (UiRoot.Find(GuideNames.Spice(spices.FirstOrDefault())) is null)
        {
            foreach (var step in base.Steps())
                yield return step;
            yield break;
        }
        foreach (int spice in spices)
            yield return Press(GuideNames.Spice(spice));
        yield return Press("Produce");
    }
}
