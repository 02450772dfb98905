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
        bool hasKey = PlayerData.GetValueForID(key) > 0;
        if (!hasKey && KeyRoutine.Poverty(key) is { } poor)
            yield return poor;
        yield return area;
        if (!hasKey)
            yield return Press("Buy key");
        yield return Press("Attack");
        foreach (var step in ToBattle())
            yield return step;
    }
}
