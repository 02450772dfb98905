using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Fights for an area under clouds.</summary>
internal sealed class AreaFightRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        int key = Vars.MetaFightD.GetValueOrDefault(Quest.Subject)?.fight_requirements.island_key ?? 0;
        if (IslandTargets.Area(key) is not { } area)
            yield break;
        yield return area;
        if (PlayerData.GetValueForID(key) < 1)
            yield return Press("Buy key");
        yield return Press("Attack");
        yield return Press("Fight");
    }
}
