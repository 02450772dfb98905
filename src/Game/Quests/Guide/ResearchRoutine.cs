using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Sends a lab to work.</summary>
internal sealed class ResearchRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int tech = Quest.Subject;
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.FinishedLevels > 0 && building.Techs.Contains(tech)) is not { } lab)
            yield break;
        yield return Open(lab);
        yield return Press($"Research {tech}");
    }
}
