using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Raises a building: the highest of its kind.</summary>
internal sealed class UpgradeRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.Where(building => building.Id == Quest.Subject).MaxBy(static building => building.CurrentLvl) is not { } building)
            yield break;
        var price = new UpgradeRequirements(building).Price;
        foreach (var step in Supply(price))
            yield return step;
        if (ToMake(price) is not null)
            yield break;
        yield return Open(building);
        yield return TurnTo(nameof(UpgradePage));
        yield return Press("Upgrade");
    }
}
