using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows where donut shards buy secrets.</summary>
internal sealed class ShardsRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.FoodLab) is not { } lab)
            yield break;
        yield return Open(lab);
        yield return Press(GuideNames.Shards);
    }
}
