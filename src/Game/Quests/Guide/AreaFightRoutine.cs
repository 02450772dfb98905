using Velmor.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Fights for an area under clouds.</summary>
internal sealed class AreaFightRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (UnlockIsland.AreaOf(Quest.Subject) is not { } area)
            yield break;
        yield return IslandTargets.Place(area.Node);
        if (!area.HasKey)
            yield return Press("Buy key");
        yield return Press("Attack");
        yield return Press("Fight");
    }
}
