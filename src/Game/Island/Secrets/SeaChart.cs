/*
 * Draws a sea with nine islands and marks those whose index was handed to Show. An island's index
 * in s_islands is also its number in Show's array and in the text key of its name, so the order of
 * the table must not change alone. Paint lays down the frame, the water and the waves, then each
 * island with its cross and name.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Island;

/// <summary>A hand-drawn chart of the islands, with a cross where something is found.</summary>
internal sealed class SeaChart : Widget
{
    /// <summary>Place as a share of the chart, size, and colour of each island; the first is our own sea.</summary>
    private static readonly (float X, float Y, float Size, uint Color)[] s_islands =
    [
        (0.5f, 0.47f, 30, 0x7CC242), (0.16f, 0.2f, 24, 0xE8B86A), (0.5f, 0.12f, 20, 0xF0C87C), (0.83f, 0.2f, 22, 0xB98252),
        (0.87f, 0.52f, 25, 0xC8503A), (0.8f, 0.82f, 21, 0xF3D78A), (0.48f, 0.82f, 24, 0xE87AA0), (0.17f, 0.8f, 20, 0x8A8478), (0.13f, 0.5f, 23, 0xF6E08C),
    ];

    private int[] _places = [];

    /// <summary>
    /// The array is kept, not copied, and replaces the earlier marks. An empty one shows the chart
    /// without crosses, and a number outside the table marks nothing.
    /// </summary>
    public void Show(int[] places)
    {
        _places = places;
        Invalidate();
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Fill(area.Grow(2.5f), 15, Theme.Rgb(0x8A5A34));
        canvas.FillRound(area, 13, Theme.Rgb(0xBDE7EC), Theme.Rgb(0x86CFDD));
        using var wave = Engine.Ui.Art.Pen(Theme.White.WithAlpha(110), 2);
        for (float y = 26; y < area.Bottom - 10; y += 34)
        {
            // The remainder of y shifts the rows against each other: y = 26, 60 and 94 start at x
            // = 36, 14 and 25, and then the pattern repeats.
            for (float x = 14 + y % 3 * 11; x < area.Right - 30; x += 62)
                canvas.DrawArc(SKRect.Create(x, y, 20, 10), 200, 140, false, wave);
        }
        for (int place = 0; place < s_islands.Length; place++)
        {
            var (shareX, shareY, size, color) = s_islands[place];
            // Mirroring flips the places and not the drawing, so 0.16 becomes 0.84 and names stay
            // readable. The 24 taken off the height leaves room for the names under the lowest
            // islands.
            var middle = new SKPoint((IsMirrored ? 1 - shareX : shareX) * area.Width, shareY * (area.Height - 24) + 4);
            bool isMarked = _places.Contains(place);
            Island(canvas, middle, size, Theme.Rgb(color).WithAlpha(isMarked ? (byte)255 : (byte)90));
            if (isMarked)
                Cross(canvas, middle);
            var look = Theme.Heading with
            {
                Size = isMarked ? 14.5f : 13,
                Color = isMarked ? Theme.Brown : Theme.Rgb(0x3E4E5E),
                Outline = isMarked ? Theme.Cream : default,
            };
            string name = Vars.read_lok($"place_name_{place}");
            // A long name moves away from the edge.
            float half = new TextLayout(name, look).Size.Width / 2 + 6;
            // With half = 46 on a chart 300 wide, an island at x = 39 has its name centred at 46.
            // The Max keeps the upper bound from falling below the lower one for a name wider than
            // the chart, where Clamp would throw.
            canvas.Text(name, Math.Clamp(middle.X, half, Math.Max(half, area.Width - half)), middle.Y + size + 9, look);
        }
    }

    private static void Island(SKCanvas canvas, SKPoint middle, float size, SKColor color)
    {
        using var land = new SKPaint { Color = color, IsAntialias = true };
        // The shore takes the land's alpha, so an unmarked island fades as a whole.
        using var shore = new SKPaint { Color = Theme.Cream.WithAlpha(color.Alpha), IsAntialias = true };
        canvas.DrawOval(middle, new(size * 1.3f, size * 0.82f), shore);
        canvas.DrawOval(middle, new(size * 1.12f, size * 0.66f), land);
        land.Color = color.Lighter(0.35f);
        canvas.DrawOval(new(middle.X - size * 0.2f, middle.Y - size * 0.2f), new(size * 0.6f, size * 0.28f), land);
    }

    private static void Cross(SKCanvas canvas, SKPoint middle)
    {
        // Both cream strokes come before the coloured ones; otherwise the cream edge of the second
        // stroke would cut through the first.
        foreach (var (color, width) in new[] { (Theme.Cream, 10f), (Theme.Missing, 5.5f) })
        {
            using var pen = Engine.Ui.Art.Pen(color, width);
            canvas.DrawLine(middle.X - 9, middle.Y - 8, middle.X + 9, middle.Y + 8, pen);
            canvas.DrawLine(middle.X + 9, middle.Y - 8, middle.X - 9, middle.Y + 8, pen);
        }
    }
}
