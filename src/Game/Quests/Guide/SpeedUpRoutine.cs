using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Shows how work is hurried: of troops in training, or of a lab.</summary>
internal sealed class SpeedUpRoutine : SupplyRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        bool isResearch = Quest.Id != QuestIds.HurryTroops;
        if (Busy(isResearch) is null && !isResearch)
        {
            // Nobody is in training whom the player could hurry.
            foreach (var step in Make((int)CardTypeE.CookieSquadBody, 1))
                yield return step;
        }
        if (Busy(isResearch) is not { } busy)
            yield break;
        yield return Open(busy);
        yield return Press("Speed up");
    }

    private static Building? Busy(bool isResearch) => BuildingsController.spawnedBuildings.FirstOrDefault(building =>
        building.Work is { } work && (isResearch
            ? work.Kind == WorkKind.Research
            : work.Kind == WorkKind.Production && EntityKinds.Of(work.Subject) == ItemTypeE.UNIT));
}
