using Velmor.Island;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Shows how work is hurried: of troops in training, or of a lab.</summary>
internal sealed class SpeedUpRoutine : GuideRoutine
{
    private const int FirstLesson = 10161;

    public override IEnumerable<GuideStep> Steps()
    {
        bool isResearch = Quest.Id != FirstLesson;
        if (BuildingsController.spawnedBuildings.FirstOrDefault(building => building.Work is { } work && work.Kind == (isResearch ? WorkKind.Research : WorkKind.Production)) is not { } busy)
            yield break;
        yield return Open(busy);
        yield return Press("Speed up");
    }
}
