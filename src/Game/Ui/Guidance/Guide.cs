using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Zurazar;

namespace Velmor.Ui;

/// <summary>
/// Leads the player through steps, one press after the other. A guide that insists locks everything but its target;
/// any other one ends as soon as the player does something else. Neither can shut the player in: what cannot be pressed
/// is not insisted on, and what does not come is not waited for. The view is the player's: it goes to the next place only
/// in answer to a press, and otherwise an arrow at the edge leads there.
/// </summary>
public sealed class Guide : Component
{
    /// <summary>Seconds that a target may take to appear, while nothing else is going on.</summary>
    private const float Patience = 3;

    /// <summary>Seconds that a target may be out of sight, such as while the camera is on its way, until an arrow leads there.</summary>
    private const float Hiding = 0.8f;

    /// <summary>Seconds after a press in which the view may still answer it, if the player does nothing else: the server may take a while.</summary>
    private const double Answering = 10;

    private const string ArrowName = "Way";

    private static readonly WidgetTarget s_arrow = new(ArrowName);

    private Finger? _finger;
    private WayArrow? _arrow;
    private GuideStep? _step;
    private Widget? _locked;
    private bool _isForced, _isPressed, _hasStrayed, _hasAppeared;
    private float _missing, _hidden;
    private double _enteredAt, _answeredAt;
    private int _answeredAct;
    private Action? _insists;

    static Guide() => GameLoop.OnReset(() => Current = null);

    /// <summary>The guide of the present scene.</summary>
    public static Guide? Current { get => field.IfExists(); private set; }

    public bool IsGuiding { get; private set; }

    /// <summary>The last way ended without anything to press: there was no step, or what it led to never appeared.</summary>
    public bool CameToNothing { get; private set; }

    /// <summary>What the player should press now.</summary>
    public GuideTarget? Target => _step?.Target;

    /// <summary>After the camera, which the finger follows.</summary>
    public override int Order => 30;

    /// <summary>Begins a way; one that is under way ends.</summary>
    /// <param name="steps">Each is asked for when the one before is done.</param>
    /// <param name="isForced">Nothing but the target reacts.</param>
    /// <param name="ended">Told whether the player went all the way.</param>
    /// <param name="insists">Says what comes first, to whoever presses something that is locked.</param>
    /// <param name="isReminder">The player has been shown this way before and has not asked for it: the view stays where he has put it.</param>
    public void Lead(IEnumerable<GuideStep> steps, bool isForced = false, Action<bool>? ended = null, Action? insists = null, bool isReminder = false)
    {
        Stop();
        (_isForced, _insists) = (isForced, insists);
        if (!isReminder)
            Answer();
        Run(nameof(Walk), Walk(steps, ended));
    }

    /// <summary>Answers whoever asks for the way while the finger points there: without it nothing on the screen would move.</summary>
    public void PointAgain()
    {
        if (_finger.Exists())
            _finger.ComeAgain();
    }

    public void Stop()
    {
        StopRoutine(nameof(Walk));
        IsGuiding = false;
        Leave();
    }

    /// <summary>Something in the world was pressed.</summary>
    public void Pressed(Node place) => Judge(Target?.IsPressedBy(place) == true);

    protected override void OnCreated() => Current = this;

    protected override void OnShown()
    {
        Current = this;
        UiRoot.WidgetPressed += Pressed;
        UiRoot.LockPressed += Insist;
    }

    protected override void OnHidden()
    {
        UiRoot.WidgetPressed -= Pressed;
        UiRoot.LockPressed -= Insist;
        Stop();
    }

    protected override void OnLateFrame()
    {
        if (_step is null)
            return;
        // What the server is still asked for may yet come.
        bool isMissing = _step.Target is { Area: null } && HttpClient.CallsCounter == 0 && UIController.uic?.GlobalLoadingScreen is not { Active: true };
        _missing = isMissing ? _missing + Time.UnscaledDelta : 0;
        _hasAppeared |= _step.Target is { Area: not null };
        ShowWay();
        Point();
        Lock(_isForced && _step.Target is { IsInReach: true } target ? target.Touch : null);
    }

    /// <summary>The player has dragged the target out of the view, or was somewhere else when its turn came.</summary>
    private void ShowWay()
    {
        bool isHidden = _step!.Target is { MovesView: true, Area: not null, IsInReach: false }
            && Modals.Count == 0 && UIController.uic is not { IsSpeaking: true };
        _hidden = isHidden ? _hidden + Time.UnscaledDelta : 0;
        if (_hidden <= Hiding)
        {
            _arrow?.Hide();
            return;
        }
        _arrow ??= new(UiRoot.OfOrder(HomeScreen.LayerOrder - 1), ArrowName, () => _step?.Target?.BringIntoView());
        var area = _step.Target!.Area!.Value;
        _arrow.Show(new(area.MidX, area.MidY), _step.Target.Icon);
    }

    private void Insist()
    {
        if (_locked is null)
            return;
        if (_finger.Exists())
            _finger.Call();
        _insists?.Invoke();
    }

    private void Answer() => (_answeredAct, _answeredAt) = (Hands.Acts, Time.RealNow);

    private void Pressed(Widget widget)
    {
        if (_arrow?.Is(widget) == true)
            return;
        if (Target?.IsWithin(widget) != true || Target.IsPressedBy(widget))
            Judge(Target?.IsPressedBy(widget) == true);
    }

    private void Judge(bool isTarget)
    {
        // Whoever closes a window that covers the target, or has pushed it aside, is on the way to it.
        if (isTarget)
        {
            _isPressed = true;
            Answer();
        }
        else if (!_isForced && Target?.IsCovered != true && (Modals.Count == 0 || Target?.IsOnScreen == true))
            _hasStrayed = true;
    }

    private IEnumerator Walk(IEnumerable<GuideStep> steps, Action<bool>? ended)
    {
        IsGuiding = true;
        bool isLost = false;
        CameToNothing = true;
        foreach (var step in steps)
        {
            if (step.Until?.Invoke() == true)
                continue;
            Enter(step);
            CameToNothing &= step.IsPrelude;
            do
            {
                yield return null;
                isLost = IsLost();
            }
            while (!isLost && !IsOver(step));
            Leave();
            if (isLost)
                break;
        }
        IsGuiding = false;
        // Whoever has closed the window that he was led to has left the way himself.
        CameToNothing |= _missing > Patience && !_hasAppeared;
        ended?.Invoke(!isLost);
    }

    private bool IsOver(GuideStep step) => step.Until?.Invoke() ?? _isPressed;

    private bool IsLost()
    {
        // A press on the sign over a building is told twice: by the sign, and as one on the building.
        bool hasStrayed = _hasStrayed && !_isPressed;
        _hasStrayed = false;
        return hasStrayed || _missing > Patience;
    }

    private void Enter(GuideStep step)
    {
        _step = step;
        _isPressed = _hasStrayed = _hasAppeared = false;
        _missing = _hidden = 0;
        if (step.Target is not { } target)
            return;
        Log.Info($"The guide waits for {target}");
        // Whoever has done something else since the last press is not torn away from it.
        bool isAnswer = _answeredAct == Hands.Acts && Time.RealNow - _answeredAt < Answering && !Hands.AreBusy;
        if (isAnswer || !target.MovesView)
            target.BringIntoView();
        _enteredAt = Time.RealNow;
    }

    private void Point()
    {
        if (Time.RealNow - _enteredAt < _step!.FingerAfter || _step.Target is not { } target)
            return;
        if (!_finger.Exists())
            _finger = Finger.On(target);
        // What is out of sight is pointed at by the arrow, and the hand at the arrow.
        _finger.Target = _arrow is { IsShown: true } ? s_arrow : _hidden > 0 ? null : target;
    }

    private void Leave()
    {
        Lock(null);
        _step?.Target?.Release();
        _step = null;
        _arrow?.Hide();
        if (_finger.Exists())
            _finger.Target = null;
    }

    private void Lock(Widget? allBut)
    {
        if (_locked == allBut && (allBut is null || UiRoot.IsLocked))
            return;
        if (allBut is null)
            UiRoot.Unlock();
        else
            UiRoot.LockAllBut(allBut);
        _locked = allBut;
    }
}
