using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Reminds a newcomer who has not pressed anything for a while of the button that shows what to do next.</summary>
internal sealed class GoHint : Component
{
    private const int LastReminder = 10150;
    private const double Idle = 8, IdleWithReward = 2;

    private readonly WidgetTarget _button = new(GuideNames.Go);
    private Finger? _finger;
    private double _pressedAt;

    /// <summary>After the guide, which has precedence.</summary>
    public override int Order => 35;

    protected override void OnShown()
    {
        _pressedAt = Time.RealNow;
        UiRoot.WidgetPressed += Rest;
    }

    protected override void OnHidden() => UiRoot.WidgetPressed -= Rest;

    protected override void OnLateFrame()
    {
        bool isIdle = Guide.Current is { IsGuiding: false } && UIController.uic is { panelIsOnScreen: false, IsSpeaking: false };
        if (!isIdle)
            _pressedAt = Time.RealNow;
        bool isWanted = isIdle && Time.RealNow - _pressedAt > Patience && _button.IsInReach && QuestControllerNew.GetQuestStatus(LastReminder) != QuestStatusE.collected;
        if (isWanted && !_finger.Exists())
            _finger = Finger.On(_button);
        if (_finger.Exists())
            _finger.Target = isWanted ? _button : null;
    }

    /// <summary>A reward that waits is soon pointed at, something to begin later, and what only takes time not at all.</summary>
    private static double Patience =>
        PlayerQuests.All.Any(static quest => quest.IsDone) ? IdleWithReward
        : PlayerQuests.All.Any(static quest => quest.Status == QuestStatusE.active) ? Idle
        : double.PositiveInfinity;

    private void Rest(Widget pressed) => _pressedAt = Time.RealNow;
}
