using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows the board of orders in the town hall.</summary>
internal sealed class OrdersRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Headquarters) is not { } hall)
            yield break;
        yield return Open(hall);
        yield return Press(GuideNames.OrderBoard);
    }
}
