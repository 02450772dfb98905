using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>
/// A hand that shows again and again what to drag where, or, without an end, what to look at. It steps back while the
/// player does it, and moves in real time, so also while the fight stands still.
/// </summary>
internal sealed class Ph_TutorialFingerPointer : Overlay
{
    private const int LayerOrder = 320;
    private const float Press = 0.35f, Stroke = 1, Rest = 0.55f, Tap = 1.1f;

    /// <summary>The hand reaches up from below, or, at the lower edge, in from the side.</summary>
    private const float FromBelow = -28, FromSide = -120;

    private readonly Hand _hand = new() { Turn = FromBelow };
    private readonly Ripple _ripple = new();
    private readonly Icon? _carried;
    private readonly Func<SKPoint?> _begin;
    private readonly Func<SKPoint?>? _end;
    private readonly Func<bool> _isBusy;
    private float _time;
    private bool _hasTouched;

    private Ph_TutorialFingerPointer(Func<SKPoint?> begin, Func<SKPoint?>? end, string? carried, Func<bool> isBusy)
    {
        (_begin, _end, _isBusy) = (begin, end, isBusy);
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        if (carried is not null)
            Add(_carried = new Icon(carried, 66) { Opacity = 0 });
        Add(_ripple);
        Add(_hand);
        Opacity = 0;
        Motion.Run(this, seconds =>
        {
            Step(seconds);
            return true;
        });
    }

    /// <param name="begin">Asked each frame: parts of the interface move. Null hides the hand.</param>
    /// <param name="end">Null only taps at the beginning.</param>
    /// <param name="carried">Key of the picture that goes along.</param>
    /// <param name="isBusy">The player needs no hand now.</param>
    public static Ph_TutorialFingerPointer Show(Func<SKPoint?> begin, Func<SKPoint?>? end, string? carried, Func<bool> isBusy)
    {
        var finger = new Ph_TutorialFingerPointer(begin, end, carried, isBusy);
        UiRoot.OfOrder(LayerOrder).Add(finger);
        return finger;
    }

    private void Step(float seconds)
    {
        if (_isBusy() || _begin() is not { } begin || (_end is null ? begin : _end()) is not { } end)
        {
            (Opacity, _time) = (0, 0);
            return;
        }
        Opacity = MathF.Min(1, Opacity + seconds * 5);
        _time += seconds;
        float length = _end is null ? Tap : Press + Stroke + Rest;
        if (_time >= length)
            (_time, _hasTouched) = (0, false);
        if (!_hasTouched && _time >= (_end is null ? Tap / 2 : Press))
        {
            _hasTouched = true;
            _ripple.Play();
        }
        float way = _end is null ? 0 : Math.Clamp((_time - Press) / Stroke, 0, 1);
        way = way * way * (3 - 2 * way);
        var place = new SKPoint(begin.X + (end.X - begin.X) * way, begin.Y + (end.Y - begin.Y) * way);
        _hand.Pin = place;
        _ripple.Pin = begin;
        _hand.Turn = _end is null && place.Y > UiRoot.ScreenSize.Height - Hand.Length / 2 ? FromSide : FromBelow;
        _hand.Tap(_end is null ? _time / Tap : MathF.Min(0.5f, _time / Press / 2));
        if (_carried is null)
            return;
        _carried.Pin = place;
        _carried.Opacity = way <= 0 ? 0 : MathF.Min(1, (length - _time) * 4) * 0.9f;
    }
}
