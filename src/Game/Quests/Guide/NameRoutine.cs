using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Asks for the player's name.</summary>
internal sealed class NameRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        UIController.openChooseName = true;
        yield return new() { Until = static () => !UIController.openChooseName };
    }
}
