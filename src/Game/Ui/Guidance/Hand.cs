/*
 * Draws a gloved hand from vector paths and moves it through a tap. Outline joins fingers and
 * thumb into one shape, which Paint shadows, inks and fills in that order. Tap changes only Offset
 * and Zoom.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>A glove with its forefinger stretched out, upright; its pin is the tip of that finger.</summary>
internal sealed class Hand : Widget
{
    public const float Length = 112;

    /// <summary>
    /// Middle of the forefinger, which Outline draws from 28 to 48; the pivot must move with it.
    /// </summary>
    private const float TipX = 38;

    public Hand()
    {
        (Width, Height) = (92, Length);
        Pivot = new(TipX / Width, 0.02f);
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 12;

    /// <param name="phase">From 0 to 1 a tap: it draws back, touches, and rests.</param>
    public void Tap(float phase)
    {
        // One swing out and back: 1 at phase 0.25, and 0 from 0.5 on, while the hand rests.
        float back = phase < 0.5f ? MathF.Sin(phase * 2 * MathF.PI) : 0;
        var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
        // Away from the tip along the turned hand: at Turn 0 up to 13 units down, at Turn 90 to
        // the left.
        Offset = new(-sin * back * 13, cos * back * 13);
        Zoom = 1 + back * 0.06f;
    }

    protected override void Paint(SKCanvas canvas)
    {
        using var glove = Outline();
        using var cuff = new SKPath();
        cuff.AddRoundRect(new SKRoundRect(new SKRect(24, 90, 80, 111), 8));
        using var shadow = new SKPaint { Color = Theme.Night.WithAlpha(110), IsAntialias = true, MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4) };
        canvas.Save();
        canvas.Translate(3, 6);
        canvas.DrawPath(glove, shadow);
        canvas.Restore();
        using var ink = Engine.Ui.Art.Pen(Theme.Ink, 7);
        // Ink goes before the fills, which are clipped to the same paths and cover its inner half,
        // so about 3.5 units stay visible.
        canvas.DrawPath(glove, ink);
        canvas.DrawPath(cuff, ink);
        canvas.Save();
        canvas.ClipPath(glove, SKClipOperation.Intersect, true);
        canvas.Fill(SKRect.Create(Size), 0, Theme.White, Theme.White, Theme.Rgb(0xFFF0DC), Theme.Rgb(0xE9CDB4));
        canvas.Restore();
        using var fold = Engine.Ui.Art.Pen(Theme.Ink.WithAlpha(190), 3);
        foreach (float x in (ReadOnlySpan<float>)[50, 65])
            canvas.DrawLine(x, 51, x, 64, fold);
        canvas.Save();
        canvas.ClipPath(cuff, SKClipOperation.Intersect, true);
        canvas.Fill(new SKRect(20, 88, 84, 114), 0, Theme.Red.Lighter(0.25f), Theme.Red, Theme.Red.Darker(0.75f));
        canvas.Restore();
        canvas.Stud(52, 100, 4.5f);
    }

    /// <summary>Forefinger, three curled fingers, and the thumb across.</summary>
    private static SKPath Outline()
    {
        var hand = new SKPath();
        hand.AddRoundRect(new SKRoundRect(new SKRect(28, 2, 48, 70), 10));
        foreach (var part in (SKRect[])[new(46, 40, 66, 78), new(62, 44, 80, 80), new(28, 50, 80, 94)])
        {
            using var finger = new SKPath();
            finger.AddRoundRect(new SKRoundRect(part, part.Width > 30 ? 15 : 9));
            // Merged into one contour, so that the ink does not run through the overlaps.
            hand.Op(finger, SKPathOp.Union, hand);
        }
        using var thumb = new SKPath();
        thumb.AddRoundRect(new SKRoundRect(new SKRect(-9, -20, 9, 20), 9));
        // Turned about the origin, where the thumb is centred, and only then moved into place.
        thumb.Transform(SKMatrix.CreateRotationDegrees(-38).PostConcat(SKMatrix.CreateTranslation(22, 64)));
        hand.Op(thumb, SKPathOp.Union, hand);
        return hand;
    }
}
