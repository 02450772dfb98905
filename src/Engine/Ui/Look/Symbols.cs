using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>Signs of the interface itself, drawn from lines: white with a dark edge, to sit on coloured buttons.</summary>
public static class Symbols
{
    private static readonly Dictionary<string, Action<Pencil>> s_signs = new(StringComparer.OrdinalIgnoreCase)
    {
        ["close"] = p => p.Line((-5, -5), (5, 5)).Line((5, -5), (-5, 5)),
        ["plus"] = p => p.Line((-6, 0), (6, 0)).Line((0, -6), (0, 6)),
        ["minus"] = p => p.Line((-6, 0), (6, 0)),
        ["check"] = p => p.Line((-6, 0.5f), (-2, 5), (6.5f, -5)),
        ["back"] = p => p.Line((3.5f, -6.5f), (-3.5f, 0), (3.5f, 6.5f)),
        ["forward"] = p => p.Line((-3.5f, -6.5f), (3.5f, 0), (-3.5f, 6.5f)),
        ["up"] = p => p.Line((-6.5f, 3.5f), (0, -3.5f), (6.5f, 3.5f)),
        ["down"] = p => p.Line((-6.5f, -3.5f), (0, 3.5f), (6.5f, -3.5f)),
        ["info"] = p => p.Dot(0, -6.5f).Line((0, -1.5f), (0, 6.5f)),
        ["question"] = p => p.Line((-4, -4), (-2.5f, -7), (2, -7.3f), (4, -4.5f), (2.8f, -2), (0, 0), (0, 1.5f)).Dot(0, 6.5f),
        ["menu"] = p => p.Line((-6.5f, -5), (6.5f, -5)).Line((-6.5f, 0), (6.5f, 0)).Line((-6.5f, 5), (6.5f, 5)),
        ["search"] = p => p.Ring(-1.5f, -1.5f, 5).Line((2.5f, 2.5f), (7, 7)),
        ["refresh"] = p => p.Arc(0, 0, 6, -20, 290).Line((6.5f, -6.5f), (5.8f, -1.6f), (1.2f, -2.6f)),
        ["play"] = p => p.Area((-4, -6.5f), (7, 0), (-4, 6.5f)),
        ["pause"] = p => p.Line((-3.5f, -5.5f), (-3.5f, 5.5f)).Line((3.5f, -5.5f), (3.5f, 5.5f)),
        ["sound"] = p => p.Area((-7, -2.5f), (-4, -2.5f), (0, -6), (0, 6), (-4, 2.5f), (-7, 2.5f)).Arc(1, 0, 3.4f, -50, 100).Arc(1, 0, 7, -50, 100),
        ["friends"] = p => p.Ring(-2.8f, -3.4f, 2.2f).Arc(-2.8f, 6.4f, 4.5f, 190, 160).Arc(3.2f, -3.4f, 2.1f, -110, 220).Arc(2.9f, 6.4f, 4.3f, 275, 75),
        ["mail"] = p => p.Line((-7.5f, -5), (7.5f, -5), (7.5f, 5.5f), (-7.5f, 5.5f), (-7.5f, -5), (0, 1.5f), (7.5f, -5)),
    };

    public static bool Has(string name) => s_signs.ContainsKey(name);

    /// <summary>Draws the sign into a square around a point; it is about as large as a letter of that size.</summary>
    public static void Symbol(this SKCanvas canvas, string name, float x, float y, float size, SKColor color, SKColor edge)
    {
        if (!s_signs.TryGetValue(name, out var draw))
            return;
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / 20);
        foreach (var (tint, extra, drop) in (ReadOnlySpan<(SKColor, float, float)>)[(edge, 3.4f, 0.9f), (color, 0, 0)])
        {
            if (tint.Alpha == 0)
                continue;
            using var line = Art.Pen(tint, 3.3f + extra);
            using var area = Art.Pen(tint, 1.6f + extra);
            area.Style = SKPaintStyle.StrokeAndFill;
            canvas.Translate(0, drop);
            draw(new Pencil(canvas, line, area));
            canvas.Translate(0, -drop);
        }
        canvas.Restore();
    }

    private readonly record struct Pencil(SKCanvas Canvas, SKPaint Stroke, SKPaint Fill)
    {
        public Pencil Line(params ReadOnlySpan<(float X, float Y)> points)
        {
            using var path = new SKPath();
            path.MoveTo(points[0].X, points[0].Y);
            foreach (var (x, y) in points[1..])
                path.LineTo(x, y);
            Canvas.DrawPath(path, Stroke);
            return this;
        }

        public Pencil Area(params ReadOnlySpan<(float X, float Y)> points)
        {
            using var path = Art.Shape(points);
            Canvas.DrawPath(path, Fill);
            return this;
        }

        public Pencil Ring(float x, float y, float radius)
        {
            Canvas.DrawCircle(x, y, radius, Stroke);
            return this;
        }

        public Pencil Arc(float x, float y, float radius, float from, float sweep)
        {
            Canvas.DrawArc(new SKRect(x - radius, y - radius, x + radius, y + radius), from, sweep, false, Stroke);
            return this;
        }

        public Pencil Dot(float x, float y)
        {
            Canvas.DrawPoint(x, y, Stroke);
            return this;
        }
    }
}
