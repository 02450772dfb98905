using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Raises a building, the highest of its kind; what has to grow before it comes first.</summary>
internal sealed class UpgradeRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        List<int> goals = [];
        var building = Highest(Quest.Subject);
        while (building is not null && !goals.Contains(building.Id) && FirstToGrow(building) is { } needed)
        {
            goals.Insert(0, building.Id);
            building = needed;
        }
        if (building is null)
            yield break;
        var price = new UpgradeRequirements(building).Price;
        foreach (var step in Supply(price))
            yield return step;
        if (ToMake(price) is not null)
            yield break;
        Explain(building.Id, goals);
        yield return Open(building);
        yield return TurnTo(nameof(UpgradePage));
        // What comes by itself is still on its way, and the page says how much of it is missing.
        if (price.Any(static cost => !cost.IsMet && cost.Id != EntityIds.Gold))
            yield break;
        yield return Press("Upgrade");
    }

    /// <summary>Of several equally high ones the last.</summary>
    private static Building? Highest(int id) =>
        BuildingsController.spawnedBuildings.Where(building => building.Id == id).OrderBy(static building => building.CurrentLvl).LastOrDefault();

    private static Building? FirstToGrow(Building building) =>
        new UpgradeRequirements(building).Needs.Where(static need => !need.IsMet)
            .Select(static need => Highest(need.Id)).FirstOrDefault(static needed => needed is not null);
}
