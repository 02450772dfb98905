/*
 * Opens the first garrison found, then the troop information, and ends with the press that closes
 * it again; without a garrison it yields no steps.
 */
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows what there is to know of a troop.</summary>
internal sealed class UnitInfoRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Garrison) is not { } garrison)
            yield break;
        yield return Open(garrison);
        yield return Press(GuideNames.UnitInfo);
        yield return Press(GuideNames.CloseUnitInfo);
    }
}
