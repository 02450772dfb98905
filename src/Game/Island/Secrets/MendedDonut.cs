/*
 * Paints a ring-shaped donut up to a given share, clockwise from the top. Paint lays a pale full
 * ring first, then outline, dough and icing as arcs of the same angle, and last the cracks and
 * sprinkles that fit inside that angle. On turns an angle and a radius into a point, and Ring
 * strokes one layer.
 */
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>A donut that is glued together of its shards; the missing part is only sketched.</summary>
internal sealed class MendedDonut : Widget
{
    private const int Sprinkles = 22, Cracks = 9;

    private readonly float _share;

    /// <param name="share">How much of it is there, from 0 to 1.</param>
    public MendedDonut(float share, float size)
    {
        // Holding more shards than the price gives a share above 1, which is drawn as a whole
        // donut.
        _share = Math.Clamp(share, 0, 1);
        Width = Height = size;
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    protected override void Paint(SKCanvas canvas)
    {
        var middle = new SKPoint(Size.Width / 2, Size.Height / 2);
        // The stroke lies half to each side of the ring: 0.34 + 0.14 puts the outer edge at 0.48
        // of the width, just inside the widget.
        float ring = Size.Width * 0.34f, width = Size.Width * 0.28f;
        Ring(canvas, middle, ring, width, Theme.Sand.Darker(0.94f), 360);
        float turn = 360 * _share;
        if (turn <= 0)
            return;
        Ring(canvas, middle, ring, width + 7, Theme.Ink, turn);
        Ring(canvas, middle, ring, width, Theme.Rgb(0xE0A254), turn);
        Ring(canvas, middle, ring, width * 0.72f, Theme.Rgb(0xFF8AB0), turn);
        using var crack = Engine.Ui.Art.Pen(Theme.Rgb(0xB95A78), 2);
        // Cracks stand 40 degrees apart, and none is drawn at the top, where the arc begins. A
        // share of 0.5 turns 180 degrees and shows four, at 40, 80, 120 and 160.
        for (int i = 1; i < Cracks && i * 360 / Cracks < turn; i++)
            canvas.DrawLine(On(middle, ring - width * 0.36f, i * 360f / Cracks), On(middle, ring + width * 0.36f, i * 360f / Cracks + 9), crack);
        SKColor[] colors = [Theme.White, Theme.Gold, Theme.Teal, Theme.Purple];
        // The 0.7 lies past the sprinkle's own 0.5, so one too close to the broken edge is left
        // out. At 180 degrees 11 of the 22 are drawn. Sines of the index scatter them, so each
        // repaint gives the same pattern.
        for (int i = 0; i < Sprinkles && (i + 0.7f) * 360 / Sprinkles < turn; i++)
        {
            using var sprinkle = Engine.Ui.Art.Pen(colors[i % colors.Length], 4);
            float angle = (i + 0.5f) * 360 / Sprinkles, radius = ring + width * 0.2f * MathF.Sin(i * 2.3f);
            canvas.DrawLine(On(middle, radius, angle), On(middle, radius + 5 * MathF.Cos(i), angle + 4), sprinkle);
        }
    }

    /// <summary>From the top, clockwise.</summary>
    private static SKPoint On(SKPoint middle, float radius, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(middle.X + sin * radius, middle.Y - cos * radius);
    }

    private static void Ring(SKCanvas canvas, SKPoint middle, float radius, float width, SKColor color, float degrees)
    {
        using var pen = Engine.Ui.Art.Pen(color, width);
        // Flat ends stop exactly at the angle; round ones would reach past the broken edge.
        pen.StrokeCap = SKStrokeCap.Butt;
        using var path = new SKPath();
        if (degrees >= 360)
            path.AddCircle(middle.X, middle.Y, radius);
        else
            path.AddArc(SKRect.Create(middle.X - radius, middle.Y - radius, radius * 2, radius * 2), -90, degrees);
        canvas.DrawPath(path, pen);
    }
}
