using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Builds, waits for the builders, and takes the first fruit.</summary>
internal sealed class BuildAndCollectRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        foreach (var step in new BuildRoutine { Quest = Quest, IsAsked = IsAsked }.Steps())
            yield return step;
        foreach (var step in new CollectRoutine { Quest = Quest, IsAsked = IsAsked }.Steps())
            yield return step;
    }
}
