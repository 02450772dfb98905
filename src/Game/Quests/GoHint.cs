using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>
/// Reminds a newcomer who has not pressed anything for a while of the button that shows what to do next; in a window, of
/// goods that are ready, of the wheel's spin, and of the way out.
/// </summary>
internal sealed class GoHint : Component
{
    private const int LastReminder = 10150;
    private const double Idle = 8, IdleWithReward = 2, Reading = 10, Thinking = 30;

    /// <summary>Goods whose first batch is pointed at, and the quest after which the player knows.</summary>
    private static readonly Dictionary<int, int> s_firstProducts = new() { [EntityIds.Gold] = 10002, [EntityIds.Wheat] = 10153, [6101] = 10007 };

    private readonly WidgetTarget _button = new(GuideNames.Go), _collect = new("Collect"), _spin = new("Spin");
    private Finger? _finger;
    private Widget? _window;
    private double _pressedAt;
    private string _written = "";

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
        // A press on a building opens a window, too, though it is none on a button.
        bool isNew = Modals.Top != _window;
        _window = Modals.Top;
        if (isNew || IsLed || UIController.uic is not { IsSpeaking: false } hub || hub.panelIsOnScreen && Modals.Top is not Panel)
            _pressedAt = Time.RealNow;
        var target = IsNeeded ? Overlooked(Time.RealNow - _pressedAt) : null;
        if (target is not null && !_finger.Exists())
            _finger = Finger.On(target);
        if (_finger.Exists())
            _finger.Target = target;
    }

    /// <summary>The guide shows the way, unless a window that the player has opened himself lies over it.</summary>
    private static bool IsLed => Guide.Current is not { } guide || guide.IsGuiding && !(Modals.Top is Panel && guide.Target is { IsCovered: true });

    private static bool IsNeeded => QuestControllerNew.GetQuestStatus(LastReminder) != QuestStatusE.collected;

    private static LiveQuest? Shown => QuestControllerNew.NextTask;

    /// <summary>The player has a reward to collect on the home screen: that comes before any other way.</summary>
    public static bool IsRewardFirst => Shown is { IsDone: true };

    /// <summary>Whether the button would lead to something now.</summary>
    private static bool CanBegin => Shown is { Status: QuestStatusE.active } shown && !QuestControllerNew.IsWaiting(shown);

    private void Rest(Widget pressed) => _pressedAt = Time.RealNow;

    /// <summary>A reward that waits is soon pointed at, something to begin later, and what only takes time not at all.</summary>
    private WidgetTarget? Overlooked(double idle)
    {
        if (idle < IdleWithReward)
            return null;
        bool hasReward = PlayerQuests.All.Any(static quest => quest.IsDone);
        if (Modals.Top is not Panel window)
            return (hasReward ? null : FirstProduct()) ?? ((hasReward || idle > Idle && CanBegin) && _button.IsInReach ? _button : null);
        // Nor is whoever is still writing.
        if (window.TakesTime || IsWriting(window))
            return null;
        // In the lessons nothing else is of interest by then.
        if (idle < Reading && !(hasReward && Vars.tutorialMode))
            return null;
        // Some windows have a name of their own for the way out.
        var close = new WidgetTarget(window.CloseName);
        return _collect.IsInReach && !IsStoreFull(window) ? _collect
            : _spin is { IsInReach: true, Touch: Button { Enabled: true } } ? _spin
            : (hasReward || QuestControllerNew.controller?.NextToShow is not null) && close.IsInReach ? close : null;
    }

    /// <summary>The sign of a first batch of its kind that waits to be collected.</summary>
    private static WidgetTarget? FirstProduct() => BuildingsController.spawnedBuildings
        .Where(static building => building.QueueBalance > 0 && s_firstProducts.TryGetValue(building.currentProductID, out int quest)
            && QuestControllerNew.GetQuestStatus(quest) is >= QuestStatusE.active and not QuestStatusE.collected)
        .Select(static building => new WidgetTarget(IslandTargets.SignOf(building))).LastOrDefault(static sign => sign.IsInReach);

    private static bool IsStoreFull(Panel window) => window is BuildingPanel { Building: { } maker } && maker.QueueBalance > Store.FreeRoom(maker);

    /// <summary>Whoever has written nothing for long may have come here by mistake.</summary>
    private bool IsWriting(Panel window)
    {
        var fields = window.SelfAndDescendants(false).OfType<TextInput>().ToArray();
        if (fields.Length == 0)
            return false;
        string written = string.Join('\n', fields.Select(static field => field.Text));
        if (written != _written)
            (_written, _pressedAt) = (written, Time.RealNow);
        return Time.RealNow - _pressedAt < Thinking;
    }
}
