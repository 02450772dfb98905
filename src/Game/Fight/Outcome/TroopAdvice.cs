using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>What makes somebody's troops stronger at this moment, the quickest way first. Nothing is named that cannot be done yet.</summary>
internal static class TroopAdvice
{
    /// <summary>So many levels more make whoever sits at home the better card, whatever it is.</summary>
    private const int ClearlyBetter = 2;

    private static bool CanGarrisonGrow => Find(BuildingIds.Garrison) is { } garrison
        && new UpgradeRequirements(garrison) is { IsMaxLevel: false } next && Array.TrueForAll(next.Needs, static need => need.IsMet);

    /// <param name="deck">The units that the player had with him.</param>
    public static IEnumerable<string> For(IReadOnlyCollection<int> deck)
    {
        UpgradeUnit[] next = [.. deck.Select(static unit => new UpgradeUnit(unit)).Where(static unit => !unit.IsMaxLevel).OrderBy(static unit => unit.Level)];
        if (next.FirstOrDefault(static unit => unit.Refusal is null) is { } ready)
            yield return Say("fight_advice_train", ready, Shown(ready.Level + 1));
        if (Garrison.CanChoose && Reserve(deck) is var (better, weakest))
            yield return Say("fight_advice_swap", better, Shown(better.Level), EntityNames.Of(weakest.Unit), Shown(weakest.Level));
        if (deck.Count < DeckRules.MostUnits && !Garrison.GarrisonAvailableUnitIds.Except(deck).Any() && Newcomer() is var (recruit, lab))
            yield return string.Format(Vars.read_lok("fight_advice_research"), EntityNames.Of(recruit), EntityNames.Of(lab));
        UpgradeUnit[] allowed = [.. next.Where(static unit => Array.TrueForAll(unit.Needs, static need => need.IsMet))];
        if (allowed.Where(static unit => MissingCards(unit) == 0 && MissingGold(unit) > 0).MinBy(MissingGold) is { } poor)
            yield return Say("fight_advice_gold", poor, Shown(poor.Level + 1), MissingGold(poor).Grouped());
        if (CardAdvice(allowed) is { } cards)
            yield return cards;
        if (next.Length > 0 && allowed.Length == 0 && CanGarrisonGrow)
            yield return Vars.read_lok("fight_advice_garrison");
    }

    /// <summary>A unit that a lab can find now, for a place that stays empty.</summary>
    private static (int Unit, int Lab)? Newcomer()
    {
        foreach (var lab in BuildingsController.spawnedBuildings)
        {
            int unit = ResearchOffer.For(lab).Where(static offer => offer.Refusal is null).SelectMany(static offer => offer.Recipes)
                .Select(RecepiesDataHelper.GetIDProductByRecipeID).FirstOrDefault(static product => EntityKinds.Of(product) == ItemTypeE.UNIT);
            if (unit != 0)
                return (unit, lab.Id);
        }
        return null;
    }

    private static (UpgradeUnit Better, UpgradeUnit Weakest)? Reserve(IReadOnlyCollection<int> deck)
    {
        // A cape is worth many levels.
        var weakest = deck.Where(static unit => UnitHelper.GetUnitById(unit) is { super: false })
            .Select(static unit => new UpgradeUnit(unit)).MinBy(static unit => unit.Level);
        var better = Garrison.GarrisonAvailableUnitIds.Except(deck).Select(static unit => new UpgradeUnit(unit)).MaxBy(static unit => unit.Level);
        return weakest is not null && better is not null && better.Level >= weakest.Level + ClearlyBetter ? (better, weakest) : null;
    }

    /// <summary>The unit that misses fewest of its kind, among those whom the barracks train.</summary>
    private static string? CardAdvice(IEnumerable<UpgradeUnit> units)
    {
        if (Find(BuildingIds.Barracks) is not { } barracks)
            return null;
        int[] trained = [.. new ProductionOrder(barracks).Recipes.Where(static recipe => recipe.MissingBuilding is null)
            .Select(static recipe => recipe.Product)];
        if (units.Where(unit => MissingCards(unit) > 0 && trained.Contains(unit.Unit)).MinBy(MissingCards) is not { } nearest)
            return null;
        int missing = MissingCards(nearest);
        string text = Store.FreeRoom(barracks) < missing ? "fight_advice_room"
            : barracks.currentProductID == nearest.Unit && barracks.QueueBalance >= missing ? "fight_advice_collect"
            : "fight_advice_cards";
        return Say(text, nearest, missing, Shown(nearest.Level + 1));
    }

    private static Building? Find(int id) => BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Id == id);

    private static int MissingCards(UpgradeUnit unit) => Missing(unit, unit.Unit);

    private static int MissingGold(UpgradeUnit unit) => Missing(unit, EntityIds.Gold);

    private static int Missing(UpgradeUnit unit, int item) => unit.Price.FirstOrDefault(cost => cost.Id == item)?.Missing ?? 0;

    private static int Shown(int level) => level + 1;

    private static string Say(string key, UpgradeUnit unit, params object[] more) =>
        string.Format(Vars.read_lok(key), [EntityNames.Of(unit.Unit), .. more]);
}
