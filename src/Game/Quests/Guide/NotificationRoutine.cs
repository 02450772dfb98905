using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Has the player choose whether to be told of finished work while looking elsewhere.</summary>
internal sealed class NotificationRoutine : GuideRoutine
{
    public override IEnumerable<GuideStep> Steps()
    {
        UIController.uic?.ShowNotificationsQuestionare();
        yield break;
    }
}
