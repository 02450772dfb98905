using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Raises a building: the highest of its kind.</summary>
internal sealed class UpgradeRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.Where(building => building.Id == Quest.Subject).MaxBy(static building => building.CurrentLvl) is not { } building)
            yield break;
        yield return Open(building);
        yield return TurnTo(nameof(UpgradePage));
        yield return Press("Upgrade");
    }
}
