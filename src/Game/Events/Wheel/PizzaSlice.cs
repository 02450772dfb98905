/*
 * Paints one slice with its tip at the bottom middle, and lays icons of what it may bring on a
 * plate. The constructor settles the plate's colour and the icons: a single kind gets a large
 * picture with its amounts, several share the plate as smaller ones. Paint works from the back to
 * the front, from crust to olives, and places things by angle and distance from the tip. Pizza
 * turns the finished slice into its place on the wheel.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using static Velmor.Engine.Ui.Art;

namespace Velmor.Events;

/// <summary>A sixth of the pizza, with the kind of things that it brings. Its tip is its pivot.</summary>
internal sealed class PizzaSlice : Widget
{
    private const float Crust = 34, Plate = 54;

    /// <summary>Where the pictures of several kinds lie on the plate.</summary>
    private static readonly SKPoint[] s_places = [new(-27, -23), new(27, -23), new(-27, 25), new(27, 25), new(0, 1)];

    private static readonly SKColor s_crust = Theme.Rgb(0xD9883A), s_sauce = Theme.Rgb(0xD24A2C), s_cheese = Theme.Rgb(0xFFCB52);

    private readonly int _number;
    private readonly float _plate;
    private readonly SKColor _color;

    public PizzaSlice(int number, float radius, Item[] things)
    {
        _number = number;
        // Measured from the top: for a radius of 234 the plate's middle lies about 87 down, and so
        // about 147 from the tip.
        _plate = radius * 0.37f;
        // The first thing gives the plate its colour, so the slice needs at least one.
        _color = Tiles.ColorOf(things[0].id);
        IsFlat = true;
        // A sixth of a circle is as wide as it is long.
        Width = Height = radius;
        Pivot = new(0.5f, 1);
        int[] kinds = [.. things.Select(static thing => thing.id).Distinct()];
        if (kinds is [var only])
        {
            // The same kind may come in different amounts: 100 and 250 are shown as a range, equal
            // ones as a single number.
            var (least, most) = (things.Min(static thing => thing.amount), things.Max(static thing => thing.amount));
            Add(new Icon($"{only}", 100) { Pin = new(radius / 2, _plate - 4), Pivot = new(0.5f, 0.5f) });
            Add(new Label(least == most ? least.Grouped() : $"{least.Grouped()}–{most.Grouped()}", Theme.Bright with { Size = 24 })
            {
                Pin = new(radius / 2, _plate + 45),
                Pivot = new(0.5f, 0.5f),
            });
            return;
        }
        // Whatever it may bring is there to see; one hourglass stands for all of them.
        kinds = [.. kinds.DistinctBy(static kind => EntityKinds.Of(kind) == ItemTypeE.SPEEDUP ? EntityIds.Hourglass : kind)];
        // Zip ends with the shorter list, so a sixth kind would get no picture. The fifth place is
        // the middle, and from five on the icons shrink to 50.
        foreach (var (kind, place) in kinds.Zip(s_places))
            Add(new Icon($"{kind}", kinds.Length < s_places.Length ? 58 : 50)
            {
                Pin = new(radius / 2 + place.X, _plate + place.Y),
                Pivot = new(0.5f, 0.5f),
            });
    }

    protected override bool IsPainted => true;

    /// <summary>
    /// The olives on the cuts stick out: with a radius of 234 the left one is centred at 7 and 8.5
    /// in radius, so it reaches 1.5 past the edge.
    /// </summary>
    protected override float Bleed => 8;

    protected override void Paint(SKCanvas canvas)
    {
        float radius = Size.Height;
        var tip = new SKPoint(Size.Width / 2, Size.Height);
        // Each wedge covers the middle of the one before. With a radius of 234 they measure 234,
        // 229, 208 and 200, which leaves 26 of crust and 8 of sauce in sight.
        Wedge(canvas, tip, radius, s_crust.Darker(0.72f), s_crust);
        Wedge(canvas, tip, radius - 5, s_crust.Lighter(0.12f), s_crust.Lighter(0.5f));
        Wedge(canvas, tip, radius - Crust + 8, s_sauce.Darker(0.85f), s_sauce);
        Wedge(canvas, tip, radius - Crust, s_cheese, s_cheese.Lighter(0.45f));

        // Each slice was baked a little differently.
        var luck = new Random(_number * 11 + 3);
        // Distance is a share of the radius, and the second number runs from -1 to 1 between the
        // cuts, 30 degrees to either side.
        foreach (var (along, across) in new[] { (0.3f, -0.35f), (0.24f, 0.3f), (0.42f, 0.7f), (0.45f, -0.75f), (0.7f, 0.86f), (0.66f, -0.9f), (0.8f, 0f) })
        {
            // The seed is fixed by the slice's number, so each repaint finds the same spots; they
            // stray by up to 3 degrees and measure 7 to 15.
            var at = On(across * 30 + luck.Next(-3, 4), radius * along);
            Dot(canvas, at.X, at.Y, 7 + luck.Next(9), s_cheese.Darker(0.86f).WithAlpha(120));
        }
        // The kinds move on by one with the number: slice 0 has 0, 1 and 2 at left, right and tip,
        // slice 1 has 1, 2 and 0.
        foreach (var (along, across, kind) in new[] { (0.78f, -0.76f, _number % 3), (0.78f, 0.76f, (_number + 1) % 3), (0.22f, 0, (_number + 2) % 3) })
        {
            var at = On(across * 30, radius * along);
            Topping(canvas, at.X, at.Y, kind);
        }
        Dot(canvas, tip.X, _plate + 3, Plate + 2, Theme.Rgb(0x8E3A1C).WithAlpha(110));
        Dot(canvas, tip.X, _plate, Plate, Theme.Cream);
        // Smaller than the cream below it by 5, which stays as a ring.
        canvas.FillRound(SKRect.Create(tip.X - Plate + 5, _plate - Plate + 5, Plate * 2 - 10, Plate * 2 - 10), Plate, _color.Lighter(0.75f), _color);

        // The olives on the rim are what the fork ticks over.
        foreach (float degrees in new[] { -30f, -10, 10, 30 })
        {
            // Steps of 20 degrees, as Pizza counts them; a change here needs one there, or the
            // fork ticks beside the olives.
            var at = On(degrees, radius - 14);
            Olive(canvas, at.X, at.Y, 8.5f);
        }

        // Zero degrees points straight up from the tip, and positive ones lean to the right.
        SKPoint On(float degrees, float away)
        {
            var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
            return new(tip.X + sin * away, tip.Y - cos * away);
        }
    }

    private static void Wedge(SKCanvas canvas, SKPoint tip, float radius, SKColor rim, SKColor middle)
    {
        using var shape = new SKPath();
        shape.MoveTo(tip);
        // Without a forced move the arc is joined to the tip by a line, which makes the first cut;
        // Close makes the second.
        shape.ArcTo(new SKRect(tip.X - radius, tip.Y - radius, tip.X + radius, tip.Y + radius), -120, 60, false);
        shape.Close();
        // The middle colour holds for 55 percent of the radius and then fades to the rim.
        using var shader = SKShader.CreateRadialGradient(tip, radius, [middle, rim], [0.55f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsAntialias = true };
        canvas.DrawPath(shape, paint);
        using var cut = Pen(Theme.Rgb(0x9A4A1C).WithAlpha(130), 2);
        canvas.DrawPath(shape, cut);
    }

    private static void Topping(SKCanvas canvas, float x, float y, int kind)
    {
        switch (kind)
        {
            case 0:
                Dot(canvas, x, y, 15, Theme.Rgb(0xA83222));
                Dot(canvas, x, y, 12.5f, Theme.Rgb(0xDB5A3A));
                Dot(canvas, x - 4, y - 3, 2.2f, Theme.Rgb(0xF7B79A));
                Dot(canvas, x + 4, y + 3, 2, Theme.Rgb(0xF7B79A));
                break;
            case 1:
                using (var leaf = new SKPaint { Color = Theme.Rgb(0x3E8E34), IsAntialias = true })
                using (var vein = Pen(Theme.Rgb(0x8FCB62), 1.5f))
                {
                    canvas.Save();
                    // The angle comes from the place, so a leaf lies the same way at each repaint:
                    // x = 117 gives 819, which is 99 degrees. Restore keeps the turn from what is
                    // painted next.
                    canvas.RotateDegrees(x * 7 % 360, x, y);
                    canvas.DrawOval(x, y, 14, 7, leaf);
                    canvas.DrawLine(x - 10, y, x + 10, y, vein);
                    canvas.Restore();
                }
                break;
            default:
                Olive(canvas, x, y, 9);
                break;
        }
    }

    private static void Olive(SKCanvas canvas, float x, float y, float radius)
    {
        Dot(canvas, x, y, radius, Theme.Rgb(0x2E2A3A));
        Dot(canvas, x, y, radius * 0.42f, Theme.Rgb(0xC8452E));
        Dot(canvas, x - radius * 0.4f, y - radius * 0.5f, radius * 0.2f, Theme.White.WithAlpha(190));
    }

    private static void Dot(SKCanvas canvas, float x, float y, float radius, SKColor color)
    {
        using var paint = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawCircle(x, y, radius, paint);
    }
}
