/*
 * Paints a striped candle whose flame is a child widget, so that it can turn and grow without the
 * wax. The constructor starts a motion that moves the flame by sines of a running time. The wax is
 * painted by the candle, the glow and the drop by the flame.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>A birthday candle. One burns beside every opponent who was beaten.</summary>
internal sealed class Candle : Widget
{
    /// <summary>
    /// The height at which the wax begins and the flame has its foot.
    /// </summary>
    private const float Wick = 20;

    public Candle(int number)
    {
        (Width, Height, Pivot) = (14, 44, new(0.5f, 1));
        var flame = new Flame { Pin = new(7, Wick), Pivot = new(0.5f, 1) };
        Add(flame);
        // Each number starts at another time, so candles side by side do not flicker in step:
        // number 2 begins at 3.4.
        float time = number * 1.7f;
        Motion.Run(this, seconds =>
        {
            time += seconds;
            // Two sines of different speed are multiplied, which makes the swaying uneven but
            // keeps it within 7 to either side.
            flame.Turn = 7 * MathF.Sin(time * 5.3f) * MathF.Sin(time * 1.9f);
            flame.Zoom = 1 + 0.09f * MathF.Sin(time * 9);
            return true;
        }, "flicker");
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 4;

    protected override void Paint(SKCanvas canvas)
    {
        var wax = SKRect.Create(2, Wick, 10, Size.Height - Wick);
        canvas.Fill(wax.Grow(2), 4, Theme.Ink);
        canvas.Fill(wax, 3, Theme.Rgb(0xFFF6E0));
        canvas.Save();
        // The slanting stripes run 2 past both sides of the wax and would otherwise cover its
        // outline.
        canvas.ClipRect(wax);
        using var stripe = Engine.Ui.Art.Pen(Theme.Rgb(0xF27A9A), 3.4f);
        for (float y = wax.Top; y < wax.Bottom + 10; y += 9)
            canvas.DrawLine(wax.Left - 2, y, wax.Right + 2, y - 6, stripe);
        canvas.Restore();
    }

    private sealed class Flame : Widget
    {
        public Flame() => (Width, Height) = (16, 22);

        protected override bool IsPainted => true;

        /// <summary>
        /// The glow reaches 26 from (8, 14), which is up to 18 outside this small widget.
        /// </summary>
        protected override float Bleed => 22;

        protected override void Paint(SKCanvas canvas)
        {
            canvas.FillRound(SKRect.Create(8, 14, 0, 0).Grow(26), 26, Theme.Rgb(0xFFC85A).WithAlpha(130), Theme.Rgb(0xFFB040).WithAlpha(0));
            // Both drops grow from the same foot at (8, 22). The outer tip lies at 1, the paler
            // inner one at about 9.8.
            foreach (var (size, color) in (ReadOnlySpan<(float, SKColor)>)[(1, Theme.Rgb(0xFF9A2E)), (0.58f, Theme.Rgb(0xFFF3A8))])
            {
                using var drop = new SKPath();
                drop.MoveTo(8, 22 - 21 * size);
                drop.CubicTo(8 + 9 * size, 22 - 9 * size, 8 + 6 * size, 22, 8, 22);
                drop.CubicTo(8 - 6 * size, 22, 8 - 9 * size, 22 - 9 * size, 8, 22 - 21 * size);
                using var paint = new SKPaint { Color = color, IsAntialias = true };
                canvas.DrawPath(drop, paint);
            }
        }
    }
}
