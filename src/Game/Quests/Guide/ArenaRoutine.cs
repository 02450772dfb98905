using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Enters the arena: against the computer, or the next general.</summary>
internal sealed class ArenaRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        bool isGeneral = FightIds.IsGeneral(Quest.Subject);
        yield return Press("Swords");
        yield return Press(isGeneral ? "Enter 1" : "Enter 0");
        if (!isGeneral && PlayerData.GetSignedIn() < 1)
        {
            yield return Press("Connect");
            // Another island follows, on which the arena opens by itself.
            yield break;
        }
        foreach (var step in ToBattle())
            yield return step;
    }
}
