using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Enters the arena: against another player, or the next general.</summary>
internal sealed class ArenaRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        yield return Press("Swords");
        yield return Press(FightIds.IsGeneral(Quest.Subject) ? "Enter 1" : "Enter 0");
        yield return Press("Fight");
    }
}
