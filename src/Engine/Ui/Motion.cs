using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

public delegate float Ease(float t);

public static class Eases
{
    public static float Linear(float t) => t;

    public static float Out(float t) => 1 - MathF.Pow(1 - t, 3);

    public static float In(float t) => t * t * t;

    /// <summary>Overshoots a little and comes back.</summary>
    public static float Back(float t) => 1 + 2.4f * MathF.Pow(t - 1, 3) + 1.4f * MathF.Pow(t - 1, 2);
}

/// <summary>A change over real time: it goes on while the game's time stands still.</summary>
public sealed class Motion
{
    private static readonly List<Motion> s_all = [];

    private readonly Widget _widget;
    private readonly Func<float, bool> _step;
    private readonly string? _name;

    private Motion(Widget widget, string? name, Func<float, bool> step) => (_widget, _name, _step) = (widget, name, step);

    public bool IsDone { get; private set; }

    /// <summary>
    /// Calls with the seconds of each frame until the answer is false or the widget is gone. A name
    /// replaces the widget's running motion of that name.
    /// </summary>
    public static Motion Run(Widget widget, Func<float, bool> step, string? name = null)
    {
        if (name is not null)
            Stop(widget, name);
        var motion = new Motion(widget, name, step);
        s_all.Add(motion);
        return motion;
    }

    /// <summary>Calls with 0 to 1, now with 0, and then tells that it has ended; a hidden widget goes to the end at once.</summary>
    public static Motion Run(Widget widget, float seconds, Action<float> apply, Action? done = null, Ease? ease = null, float delay = 0, string? name = null)
    {
        ease ??= Eases.Out;
        var passed = -delay;
        apply(ease(0));
        return Run(widget, delta =>
        {
            passed += delta;
            var t = seconds <= 0 || !widget.ActiveInTree ? 1 : Math.Clamp(passed / seconds, 0, 1);
            apply(ease(t));
            if (t < 1)
                return true;
            done?.Invoke();
            return false;
        }, name);
    }

    public static void Stop(Widget widget, string name)
    {
        foreach (var motion in s_all)
        {
            if (motion._widget == widget && motion._name == name)
                motion.IsDone = true;
        }
    }

    internal static void StepAll(float seconds)
    {
        // What a motion starts takes its first step in the next frame.
        var count = s_all.Count;
        for (var i = 0; i < count; i++)
        {
            var motion = s_all[i];
            // A window may be gone before it was ever painted.
            motion.IsDone |= !motion._widget.Exists();
            if (motion.IsDone || motion._widget.AwaitsPaint)
                continue;
            try
            {
                motion.IsDone = !motion._step(seconds);
            }
            catch (Exception e)
            {
                motion.IsDone = true;
                Log.Error(e, motion._widget.ToString());
            }
        }
        s_all.RemoveAll(static m => m.IsDone);
    }

    internal static void Reset() => s_all.Clear();
}

/// <summary>Ways for a widget to come and go.</summary>
public static class Transitions
{
    private const string Name = "transition";

    public static Motion PopIn(this Widget widget, float delay = 0) => Motion.Run(widget, 0.28f, t =>
    {
        widget.FadesInParts = true;
        widget.Zoom = 0.7f + 0.3f * t;
        widget.Opacity = MathF.Min(1, t * 1.6f);
    }, ease: Eases.Back, delay: delay, name: Name);

    public static Motion PopOut(this Widget widget, Action? done = null) => Motion.Run(widget, 0.16f, t =>
    {
        widget.FadesInParts = true;
        widget.Zoom = 1 - 0.2f * t;
        widget.Opacity = 1 - t;
    }, done, Eases.In, name: Name);

    public static Motion FadeTo(this Widget widget, float opacity, float seconds = 0.25f, Action? done = null)
    {
        var from = widget.Opacity;
        widget.FadesInParts = false;
        return Motion.Run(widget, seconds, t => widget.Opacity = from + (opacity - from) * t, done, Eases.Linear, name: Name);
    }

    /// <summary>Comes in from beside its place.</summary>
    public static Motion SlideIn(this Widget widget, float fromX, float fromY, float seconds = 0.3f) => Motion.Run(widget, seconds, t =>
        widget.Offset = new SkiaSharp.SKPoint(fromX * (1 - t), fromY * (1 - t)), name: Name);

    public static Motion SlideOut(this Widget widget, float toX, float toY, Action? done = null, float seconds = 0.2f) => Motion.Run(widget, seconds, t =>
        widget.Offset = new SkiaSharp.SKPoint(toX * t, toY * t), done, Eases.In, name: Name);

    /// <summary>From wherever it is now to so far beside its place.</summary>
    public static Motion MoveTo(this Widget widget, SkiaSharp.SKPoint offset)
    {
        var from = widget.Offset;
        return Motion.Run(widget, 0.22f,
            t => widget.Offset = new SkiaSharp.SKPoint(from.X + (offset.X - from.X) * t, from.Y + (offset.Y - from.Y) * t), name: "aside");
    }

    /// <summary>A short jump that draws the eye, also of what is still on its way to its place.</summary>
    public static Motion Bounce(this Widget widget, float size = 0.18f) => Motion.Run(widget, 0.4f, t =>
        widget.Zoom = 1 + size * MathF.Sin(t * MathF.PI * 3) * (1 - t), ease: Eases.Linear, name: "bounce");
}
