/*
 * Opens the first barracks found and the super troopers in it, and goes on to the craft button of
 * the quest's subject only for a MakeSuperTrooper quest; without barracks it yields no steps at
 * all.
 */
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows where super troopers are made, and the one that is asked for.</summary>
internal sealed class SuperTrooperRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Barracks) is not { } barracks)
            yield break;
        yield return Open(barracks);
        yield return Press(GuideNames.SuperTroopers);
        if (Quest.Definition.type == nameof(QuestTypeE.MakeSuperTrooper))
            yield return Press(GuideNames.Craft(Quest.Subject));
    }
}
