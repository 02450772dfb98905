using Velmor.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Buys the key to an area under clouds.</summary>
internal sealed class KeyRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (UnlockIsland.WithKey(Quest.Subject) is not { } area)
            yield break;
        yield return IslandTargets.Place(area.Node);
        yield return Press("Buy key");
    }
}
