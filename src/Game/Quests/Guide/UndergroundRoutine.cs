using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Enters an underground and chooses the fight that is asked for.</summary>
internal sealed class UndergroundRoutine(string entrance) : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        if (ShutFor(entrance) is { } shut)
        {
            Refuse(shut);
            yield break;
        }
        foreach (var step in Tap(entrance))
            yield return step;
        string attack = GuideNames.Attack(Quest.Subject);
        yield return Press(GuideNames.Fight(Quest.Subject), brings: attack);
        yield return Press(attack);
        foreach (var step in ToBattle())
            yield return step;
    }

    /// <summary>Why an entrance does not open yet, with the way to the land above it; nothing once that is won.</summary>
    public static Refusal? ShutFor(string entrance) =>
        entrance == GuideNames.Underground && PlayerData.GetValueForID(FightIds.LastOfCoast) < 1 ? new("under_closed_1", AreaIds.CauldronCoast)
        : entrance == GuideNames.DeepUnderground && PlayerData.GetValueForID(FightIds.LastOfBuffet) < 1 ? new("under_closed_2", AreaIds.MidnightBuffet)
        : null;
}
