using Velmor.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Enters an underground and chooses the fight that is asked for.</summary>
internal sealed class UndergroundRoutine(string entrance) : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (UndergroundEntries.ShutFor(entrance) is { } shut)
        {
            Refuse(shut);
            yield break;
        }
        foreach (var step in Tap(entrance))
            yield return step;
        string attack = GuideNames.Attack(Quest.Subject);
        yield return Press(GuideNames.Fight(Quest.Subject), brings: attack);
        yield return Press(attack);
        yield return Press("Fight");
    }
}
