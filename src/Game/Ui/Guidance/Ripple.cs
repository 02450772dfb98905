/*
 * Paints two gold rings once and animates them by Zoom and Opacity alone, invisible until Play
 * runs.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Two rings that spread from where the finger touches.</summary>
internal sealed class Ripple : Widget
{
    public Ripple()
    {
        Width = Height = 150;
        Opacity = 0;
    }

    protected override bool IsPainted => true;

    public void Play() => Motion.Run(this, 0.9f, t =>
    {
        Zoom = 0.15f + 0.85f * t;
        // Full until t is 0.6, then fading: 0.5 at 0.8 and 0 at the end.
        Opacity = MathF.Min(1, (1 - t) * 2.5f);
    }, name: "ripple");

    protected override void Paint(SKCanvas canvas)
    {
        foreach (var (radius, width) in (ReadOnlySpan<(float, float)>)[(70, 8), (46, 5)])
        {
            using var edge = Engine.Ui.Art.Pen(Theme.Ink.WithAlpha(150), width + 4);
            using var ring = Engine.Ui.Art.Pen(Theme.Gold.Lighter(0.3f), width);
            // Four units wider than the ring drawn over it, so 2 show on either side.
            canvas.DrawCircle(75, 75, radius - 4, edge);
            canvas.DrawCircle(75, 75, radius - 4, ring);
        }
    }
}
