/*
 * Paints the hole that a pulled slice leaves, and the cheese that stretches across it. Pizza gives
 * it the slice's turn and raises Length while the slice moves out; at zero nothing is painted. As
 * both share tip and turn, straight up in here is the way that the slice goes.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using static Velmor.Engine.Ui.Art;

namespace Velmor.Events;

/// <summary>What hangs between a pizza and the slice that is pulled out of it. It lies exactly below the slice.</summary>
internal sealed class CheeseStrings : Widget
{
    private const int Strings = 5;

    private float _length;

    public CheeseStrings(float radius)
    {
        Width = Height = radius;
        Pivot = new(0.5f, 1);
    }

    /// <summary>How far the slice has come.</summary>
    public float Length { get => _length; set => Set(ref _length, value); }

    protected override bool IsPainted => _length > 0;

    protected override void Paint(SKCanvas canvas)
    {
        using var hole = new SKPaint { Color = Theme.Rgb(0x7A4420), IsAntialias = true };
        using var empty = new SKPath();
        var tip = new SKPoint(Size.Width / 2, Size.Height);
        empty.MoveTo(tip);
        // From -120 to -60 degrees round the tip, which is 30 to either side of straight up.
        empty.ArcTo(new SKRect(tip.X - Size.Height, tip.Y - Size.Height, tip.X + Size.Height, tip.Y + Size.Height), -120, 60, false);
        empty.Close();
        canvas.DrawPath(empty, hole);
        // The strands thin as they stretch: at a length of 34 the pens are down from 9 and 6 to
        // about 7 and 4.3.
        using var dark = Pen(Theme.Rgb(0xD99A2E), 9 - _length * 0.06f);
        using var light = Pen(Theme.Rgb(0xFFE08A), 6 - _length * 0.05f);
        foreach (int side in new[] { -1, 1 })
        {
            for (int i = 0; i < Strings; i++)
            {
                float away = Size.Height * (0.14f + 0.15f * i);
                // 0.5 and 0.866 are the sine and cosine of 30 degrees, so the strands start on the
                // two cuts, from 14 to 74 percent of the way out.
                var from = new SKPoint(tip.X + side * away * 0.5f, tip.Y - away * 0.866f);
                using var strand = new SKPath();
                strand.MoveTo(from);
                // It sags towards the middle.
                strand.QuadTo(from.X - side * _length * 0.3f, from.Y - _length * 0.2f, from.X - side * 3, from.Y - _length - 4);
                canvas.DrawPath(strand, dark);
                canvas.DrawPath(strand, light);
            }
        }
    }
}
