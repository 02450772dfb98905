using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Buys the key to an area under clouds.</summary>
internal sealed class KeyRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (IslandTargets.Area(Quest.Subject) is not { } area)
            yield break;
        yield return area;
        yield return Press("Buy key");
    }
}
