using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Two spices fall into it, and something rises that may be known already.</summary>
internal sealed class Cauldron : Widget
{
    private static readonly SKColor s_iron = Theme.Rgb(0x4A4660);

    private readonly SKColor _soup;

    /// <param name="spices">0 for a place that is still free.</param>
    /// <param name="spell">0 as long as a spice is missing.</param>
    public Cauldron(IReadOnlyList<int> spices, int spell)
    {
        Height = 196;
        _soup = spell == 0 ? Theme.Rgb(0x9DB85A) : Theme.Rgb(0xC77BEF);
        for (int side = 0; side < 2; side++)
            Add(Slot(spices[side], side == 0 ? Align.Start : Align.End));
        if (spell == 0)
            return;
        var result = SpellBook.IsDiscovered(spell)
            ? new Icon($"{spell}", 96) { Tip = EntityNames.Of(spell), Clicked = () => Tiles.Explain(spell) }
            : new Icon("question", 84);
        (result.AlignX, result.AlignY, result.Margin) = (Align.Center, Align.Start, (0, 12, 0, 0));
        Add(result);
        float time = 0;
        Motion.Run(result, seconds =>
        {
            time += seconds;
            result.Offset = new SKPoint(0, 5 * MathF.Sin(time * 2.4f));
            return true;
        }, "hover");
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    protected override void Paint(SKCanvas canvas)
    {
        var (x, rim) = (Size.Width / 2, 108f);
        PaintFire(canvas, x);
        using var pot = new SKPath();
        pot.MoveTo(x - 78, rim);
        pot.CubicTo(x - 108, rim + 66, x - 50, rim + 66, x, rim + 66);
        pot.CubicTo(x + 50, rim + 66, x + 108, rim + 66, x + 78, rim);
        pot.Close();
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 5);
        using var light = SKShader.CreateRadialGradient(new SKPoint(x - 34, rim + 14), 130,
            [s_iron.Lighter(0.4f), s_iron, s_iron.Darker(0.6f)], SKShaderTileMode.Clamp);
        using var iron = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawPath(pot, edge);
        canvas.DrawPath(pot, iron);
        Oval(canvas, x, rim, 88, 19, Theme.Ink);
        Oval(canvas, x, rim, 85, 16.5f, s_iron.Lighter(0.25f));
        Oval(canvas, x, rim + 1, 75, 12, _soup.Darker(0.62f));
        Oval(canvas, x, rim + 3, 72, 10, _soup);
        foreach (var (dx, dy, radius) in (ReadOnlySpan<(float, float, float)>)[(-44, 0, 8), (-22, 5, 5), (30, 4, 7), (50, -1, 5), (8, -3, 4)])
        {
            Oval(canvas, x + dx, rim + dy, radius + 2, radius + 2, _soup.Darker(0.62f));
            Oval(canvas, x + dx, rim + dy, radius, radius, _soup.Lighter(0.3f));
            Oval(canvas, x + dx - radius * 0.3f, rim + dy - radius * 0.35f, radius * 0.3f, radius * 0.3f, Theme.White);
        }
    }

    private static ItemTile Slot(int spice, Align side)
    {
        var slot = spice == 0 ? new ItemTile("", Theme.Sand, 62) { Opacity = 0.8f } : Tiles.Of(spice, 62);
        (slot.AlignX, slot.AlignY, slot.Margin) = (side, Align.Start, (18, 20));
        return slot;
    }

    private static void PaintFire(SKCanvas canvas, float x)
    {
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 4);
        foreach (var (dx, height) in (ReadOnlySpan<(float, float)>)[(-62, 40), (-32, 30), (0, 30), (32, 30), (62, 38)])
        {
            using var flame = new SKPath();
            flame.MoveTo(x + dx - 18, 195);
            flame.QuadTo(x + dx - 15, 195 - height * 0.6f, x + dx, 195 - height);
            flame.QuadTo(x + dx + 15, 195 - height * 0.6f, x + dx + 18, 195);
            flame.Close();
            using var light = SKShader.CreateLinearGradient(new SKPoint(0, 195 - height),
                new SKPoint(0, 195), [Theme.Orange, Theme.Rgb(0xFFE36A)], SKShaderTileMode.Clamp);
            using var glow = new SKPaint { Shader = light, IsAntialias = true };
            canvas.DrawPath(flame, edge);
            canvas.DrawPath(flame, glow);
        }
    }

    private static void Oval(SKCanvas canvas, float x, float y, float radiusX, float radiusY, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawOval(x, y, radiusX, radiusY, paint);
    }
}
