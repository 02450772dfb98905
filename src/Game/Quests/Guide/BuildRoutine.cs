using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Builds on a free plot.</summary>
internal sealed class BuildRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int building = Quest.Subject;
        if (BuildingsController.bcc?.slots.FirstOrDefault(slot => slot is { IsUnlocked: true, hasBuilding: false } && BuildMenu.Offers(slot, building)) is not { } slot)
        {
            Refuse(new("missingUpgrade_6"));
            yield break;
        }
        yield return IslandTargets.Slot(slot);
        yield return Press($"Build {building}");
    }
}
