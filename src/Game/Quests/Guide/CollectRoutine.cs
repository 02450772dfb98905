using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Takes what a building has made by itself.</summary>
internal sealed class CollectRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int product = Quest.Subject;
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.currentProductID == product) is not { } maker)
            yield break;
        yield return new() { Until = () => maker.QueueBalance > 0 };
        yield return IslandTargets.Ready(maker);
    }
}
