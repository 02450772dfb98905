using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>
/// A cook's hand in a white glove that taps on what the player should press. It glides after what moves, waits while
/// something covers its target or the camera is still on its way, and points the way from the edge when that is out of
/// sight: <c>Finger.On(target)</c>.
/// </summary>
public sealed class Finger : Overlay
{
    /// <summary>Above all windows, below what tells of a lost connection.</summary>
    private const int LayerOrder = Modals.LayerOrder + 50;

    private const float TapSeconds = 1.15f, RippleSeconds = 7, ArrivalSeconds = 0.3f, Glide = 10, Rim = 54, HeaderHeight = 60, Elsewhere = 24;

    /// <summary>Units a second from which a target flies past: only the camera is that fast, and a press below the hand would hit a neighbour.</summary>
    private const float TooFast = 240;

    private readonly Hand _hand = new();
    private readonly Ripple _ripple = new();
    private SKPoint _place, _seen, _posedAt;
    private HandPose _pose;
    private float _turn, _time, _nextRipple;
    private bool _isShown, _isAsked;

    private Finger()
    {
        // It only points; the press belongs to what lies below.
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Add(_ripple);
        Add(_hand);
        Add(new Follower(this));
        Opacity = 0;
    }

    /// <summary>Nothing takes the finger away, until there is something new to point at.</summary>
    public GuideTarget? Target { get; set; }

    /// <summary>Calls to its target once more, for whoever has pressed elsewhere.</summary>
    public void Call() => _nextRipple = 0;

    /// <summary>Comes to its target anew, for whoever has asked for the way that it shows already.</summary>
    public void ComeAgain() => (_isShown, _isAsked) = (false, true);

    /// <summary>Puts up a finger; destroy it when it is not needed any more.</summary>
    public static Finger On(GuideTarget target)
    {
        var finger = new Finger { Target = target };
        UiRoot.OfOrder(LayerOrder).Add(finger);
        return finger;
    }

    private void Follow(float seconds)
    {
        bool isWanted = Target is { } wanted && wanted.Area is { } area && !FliesPast(area, seconds)
            && !(wanted.IsOnScreen && wanted.IsCovered) && !LiesBehindWindow(wanted);
        Opacity = Math.Clamp(Opacity + (isWanted ? seconds : -seconds) * 6, 0, 1);
        if (!isWanted)
        {
            _isShown = false;
            return;
        }
        var (tip, turn) = Aim(Target!.Area!.Value);
        if (!_isShown)
        {
            // It comes from a little further away, which the eye catches at once.
            _isShown = true;
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            _place = new(tip.X - sin * 130, tip.Y + cos * 130);
            (_turn, _time, _nextRipple) = (turn, 0, _isAsked ? ArrivalSeconds : RippleSeconds);
            _isAsked = false;
        }
        float share = Math.Clamp(seconds * Glide, 0, 1);
        _place += new SKPoint((tip.X - _place.X) * share, (tip.Y - _place.Y) * share);
        _turn += (turn - _turn) * share;
        _time += seconds;
        _hand.Pin = _ripple.Pin = _place;
        _hand.Turn = _turn;
        _hand.Tap(_time / TapSeconds % 1);
        if (_time < _nextRipple)
            return;
        _nextRipple = _time + RippleSeconds;
        _ripple.Play();
    }

    /// <summary>
    /// Over a window, the way to something out on the island, or to a button that has made room for it, would seem to lead
    /// somewhere in the window.
    /// </summary>
    private static bool LiesBehindWindow(GuideTarget target) =>
        Modals.Top is { } top && (target.MovesView || !target.IsOnScreen && target.Touch?.IsWithin(top) != true);

    private bool FliesPast(SKRect area, float seconds)
    {
        var before = _seen;
        _seen = new(area.MidX, area.MidY);
        return SKPoint.Distance(before, _seen) > TooFast * seconds;
    }

    /// <summary>Where the tip goes and how far the hand is turned: so that all of it is on the screen, and covers nothing that one should read.</summary>
    private (SKPoint Tip, float Turn) Aim(SKRect area)
    {
        if (!SKRect.Create(UiRoot.ScreenSize).Contains(area.MidX, area.MidY))
        {
            var inside = SKRect.Create(UiRoot.ScreenSize);
            inside.Inflate(-Rim, -Rim);
            inside.Top += HeaderHeight;
            var held = new SKPoint(Math.Clamp(area.MidX, inside.Left, inside.Right), Math.Clamp(area.MidY, inside.Top, inside.Bottom));
            return (held, MathF.Atan2(area.MidX - held.X, held.Y - area.MidY) * 180 / MathF.PI);
        }
        // What moves with the view keeps its hand; what has come to another place is looked at anew.
        if (!_isShown || Math.Abs(area.MidX - _posedAt.X) + Math.Abs(area.MidY - _posedAt.Y) > Elsewhere)
            (_pose, _posedAt) = (HandPose.For(area, Target!.Touch), new(area.MidX, area.MidY));
        return (_pose.TipAt(area), _pose.Turn);
    }

    private sealed class Follower(Finger finger) : Component
    {
        /// <summary>After the camera and the guide.</summary>
        public override int Order => 40;

        protected override void OnLateFrame() => finger.Follow(Time.UnscaledDelta);
    }
}
