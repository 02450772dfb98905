using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Asks whether the island may call the player. Either answer will do, so the finger is in no hurry.</summary>
internal sealed class NotificationRoutine : GuideRoutine
{
    private const double TimeToThink = 6;

    public override IEnumerable<GuideStep> Steps()
    {
        UIController.uic?.ShowNotificationsQuestionare();
        yield return new() { Target = new WidgetTarget("btnYes"), FingerAfter = TimeToThink };
    }
}
