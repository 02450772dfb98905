using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows where the player chooses what to be told of while looking elsewhere.</summary>
internal sealed class NotificationRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == EntityIds.Headquarters) is not { } hall)
            yield break;
        yield return Open(hall);
        yield return Press(GuideNames.Notifications);
    }
}
