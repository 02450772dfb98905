/*
 * Shows a troop's picture riding in a tub, the whole rocking gently about the middle of its lower
 * edge. That point is also the pivot, so whoever pins the cart gives the spot where its wheels
 * stand.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>The player's troops on their way down.</summary>
internal sealed class MineCart : Widget
{
    public MineCart(int troop)
    {
        (Width, Height, Pivot) = (72, 78, new(0.5f, 1));
        Add(new Icon($"{troop}", 54) { Pin = new(36, 27) });
        // Added after the icon, so that the tub hides the troop's lower part.
        Add(new Tub { Pin = new(36, 78), Pivot = new(0.5f, 1) });
        float time = 0;
        Motion.Run(this, seconds =>
        {
            time += seconds;
            // It leans up to 2.5 to either side, and one full swing takes about 2.1 seconds.
            Turn = 2.5f * MathF.Sin(time * 3);
            return true;
        }, "rock");
    }

    private sealed class Tub : Widget
    {
        public Tub() => (Width, Height) = (72, 40);

        protected override bool IsPainted => true;

        protected override float Bleed => 5;

        protected override void Paint(SKCanvas canvas)
        {
            using var tub = Engine.Ui.Art.Shape((5, 4), (67, 4), (59, 30), (13, 30));
            using var line = Engine.Ui.Art.Pen(Theme.Ink, 6);
            using var iron = new SKPaint { Color = Theme.Rgb(0x8C7A9A), IsAntialias = true };
            // The outline is drawn first and the iron over it, so only the outer half of the line
            // remains.
            canvas.DrawPath(tub, line);
            canvas.DrawPath(tub, iron);
            canvas.Fill(SKRect.Create(3, 1, 66, 8), 4, Theme.Rgb(0xC9B8D6), Theme.Rgb(0x9A88A8));
            foreach (float x in (ReadOnlySpan<float>)[22, 50])
            {
                // With its outline of 2, the wheel ends at 40, exactly at the tub's lower edge.
                var wheel = SKRect.Create(x - 8, 22, 16, 16);
                canvas.Fill(wheel.Grow(2), 10, Theme.Ink);
                canvas.Fill(wheel, 8, Theme.Rgb(0xF2B04A), Theme.Rgb(0xB8702A));
                canvas.Fill(wheel.Grow(-5), 3, Theme.Ink);
            }
        }
    }
}
