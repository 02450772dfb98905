using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Raises the level of a troop in the garrison.</summary>
internal sealed class UnitLevelRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (BuildingsController.spawnedBuildings.FirstOrDefault(static building => building.Id == BuildingIds.Garrison) is not { } garrison)
            yield break;
        yield return Open(garrison);
        // Else the green button raises whoever stands first, and his cards are gone.
        (Modals.Top as BuildingPanel)?.Choose(Quest.Subject);
        yield return Press($"Troop {Quest.Subject}", brings: $"About {Quest.Subject}");
        int level = Quest.Definition.stop_requirements.state?.tech.FirstOrDefault()?.level ?? new UpgradeUnit(Quest.Subject).Level + 1;
        yield return Press("Raise", unless: new UpgradeUnit(Quest.Subject).Refusal);
        yield return Press("Raise", until: () => new UpgradeUnit(Quest.Subject) is var troop && (troop.Level >= level || troop.Refusal is not null));
    }
}
