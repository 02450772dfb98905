/*
 * Scatters a ring of gold and cream dots that grows, turns and fades within 0.45 seconds. The
 * whole ring is one widget: Paint draws it at a fixed size, and the motion from Burst changes only
 * zoom, opacity and turn, then destroys it.
 */
using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>What flies off the corner of a window that is shut.</summary>
internal sealed class Crumbs : Widget
{
    private const float Extent = 130;
    private const int Pieces = 11;

    private Crumbs() => Width = Height = Extent;

    protected override bool IsPainted => true;

    /// <param name="at">In the units of the parent.</param>
    public static void Burst(Widget parent, SKPoint at)
    {
        var crumbs = new Crumbs { Pin = at, Floats = true, Zoom = 0.2f };
        parent.Add(crumbs);
        Motion.Run(crumbs, 0.45f, t =>
        {
            crumbs.Zoom = 0.2f + 0.8f * t;
            // Solid until t = 0.6, then fading out.
            crumbs.Opacity = MathF.Min(1, (1 - t) * 2.5f);
            crumbs.Turn = 25 * t;
        }, crumbs.Destroy);
    }

    protected override void Paint(SKCanvas canvas)
    {
        for (int i = 0; i < Pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Pieces);
            // The remainders make the ring uneven: distances run from 39 to 56.55 and sizes from 5
            // to 9. With its edge of 2 the farthest dot ends 63.05 from the middle, within half of
            // Extent.
            float way = Extent * (0.3f + i * 5 % 4 * 0.045f), size = 5 + i * 3 % 5;
            var place = SKRect.Create(Extent / 2 + cos * way - size / 2, Extent / 2 + sin * way - size / 2, size, size);
            canvas.Fill(place.Grow(2), size, Theme.Ink);
            canvas.Fill(place, size / 2, i % 3 == 0 ? Theme.Cream : Theme.Gold);
        }
    }
}
