/*
 * Paints ground on a square Skia surface whose canvas is scaled and shifted once, in the
 * constructor, so that the rest can work in world units. Callers draw through Canvas or the
 * layered helpers, where later paint covers earlier, then take the picture with Finish and dispose
 * the painter. Chance comes from one seeded generator, so adding, dropping or reordering draws
 * changes what is painted after them.
 */
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Ui;

namespace Velmor.Art;

/// <summary>Paints a square piece of ground as seen from above; one unit of the canvas is one of the world, its middle at 0.</summary>
public sealed class GroundPainter : IDisposable
{
    /// <summary>
    /// The side of the picture whatever the size of the ground: 32 units get 64 pixels each, 64
    /// units get 32.
    /// </summary>
    private const int Pixels = 2048;

    private readonly SKSurface _surface = PaintSurface.Create(Pixels, Pixels);
    private readonly Random _random;

    public GroundPainter(float size, Rgb ground, int seed)
    {
        _random = new Random(seed);
        Canvas.Clear(Colour(ground));
        // The scale must come before the shift, so that the shift counts in world units. With size
        // 32, x = -16 lands on pixel 0 and x = 16 on 2048.
        Canvas.Scale(Pixels / size);
        Canvas.Translate(size / 2, size / 2);
    }

    public SKCanvas Canvas => _surface.Canvas;

    /// <summary>
    /// A six-digit colour has 0 in the byte that Skia reads as alpha, so without WithAlpha it would
    /// be invisible.
    /// </summary>
    public static SKColor Colour(Rgb colour, byte alpha = 255) => new SKColor((uint)colour.Hex).WithAlpha(alpha);

    /// <summary>
    /// Makes a new paint on each call, which the caller must dispose; the same goes for Line.
    /// </summary>
    public static SKPaint Fill(Rgb colour, byte alpha = 255) => new() { Color = Colour(colour, alpha), IsAntialias = true };

    public static SKPaint Line(Rgb colour, float width, byte alpha = 255) => new()
    {
        Color = Colour(colour, alpha),
        IsAntialias = true,
        IsStroke = true,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    /// <summary>
    /// Changes the paint it is given and returns that same one, so there is still one object to
    /// dispose. The blur is scaled with the canvas, so it is in world units.
    /// </summary>
    public static SKPaint Soft(SKPaint paint, float blur)
    {
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        return paint;
    }

    public float Random(float from, float to) => from + _random.NextSingle() * (to - from);

    /// <summary>Paints within a shape only.</summary>
    public void Within(SKPath shape, Action paint)
    {
        Canvas.Save();
        Canvas.ClipPath(shape);
        paint();
        Canvas.Restore();
    }

    /// <summary>Soft patches of two colours in turn. They are drawn small and enlarged, for blurring costs by the pixel.</summary>
    public void Patches(SKRect area, Rgb one, Rgb other, int count, float size, float blur)
    {
        const float PixelsAUnit = 6;
        // The extra pixel makes up for the fraction that the cast cuts off, and keeps an empty
        // area from asking for a surface of size 0.
        using var small = PaintSurface.Create((int)(area.Width * PixelsAUnit) + 1, (int)(area.Height * PixelsAUnit) + 1);
        small.Canvas.Scale(PixelsAUnit);
        small.Canvas.Translate(-area.Left, -area.Top);
        using SKPaint first = Soft(Fill(one), blur), second = Soft(Fill(other), blur);
        for (int i = 0; i < count; i++)
        {
            var paint = i % 2 == 0 ? first : second;
            // Two paints serve for all the ovals; setting the alpha anew before each draw varies
            // their strength.
            paint.Color = paint.Color.WithAlpha((byte)Random(40, 95));
            small.Canvas.DrawOval(Random(area.Left, area.Right), Random(area.Top, area.Bottom), Random(0.7f, 2.2f) * size, Random(0.5f, 1.4f) * size, paint);
        }
        using var image = small.Snapshot();
        // The target is measured from the image, not from the area, because the image was rounded
        // up: a width of 10.5 gives 64 pixels, which must cover 10.67 units to keep the scale.
        Canvas.DrawImage(image, SKRect.Create(area.Left, area.Top, image.Width / PixelsAUnit, image.Height / PixelsAUnit),
            new SKSamplingOptions(SKFilterMode.Linear));
    }

    /// <summary>A meadow: patches of light and dark, tufts and flowers.</summary>
    public void Grass(SKRect area, Rgb dark, Rgb light, int patches, int tufts)
    {
        Patches(area, dark, light, patches, 1, 0.5f);
        using SKPaint darkBlade = Line(dark, 0.045f, 150), lightBlade = Line(light, 0.045f, 190);
        for (int i = 0; i < tufts; i++)
        {
            float x = Random(area.Left, area.Right), y = Random(area.Top, area.Bottom);
            // Blades stand 0.05 apart at the foot and 0.1 at the tip, so they fan out; y grows
            // downward, hence the minus for up.
            for (int blade = -1; blade <= 1; blade++)
                Canvas.DrawLine(x + blade * 0.05f, y, x + blade * 0.1f, y - Random(0.10f, 0.17f), i % 2 == 0 ? darkBlade : lightBlade);
        }
        Rgb[] petals = [0xFFFFFF, 0xFFE46A, 0xFF9AB8, 0xFFFFFF];
        for (int i = 0; i < tufts / 8; i++)
        {
            float x = Random(area.Left, area.Right), y = Random(area.Top, area.Bottom);
            using var petal = Fill(petals[i % petals.Length], 235);
            // The cast gives 1 to 3 and the loop runs down to 0 inclusive, so a cluster has 2 to 4
            // flowers.
            for (int flowers = (int)Random(1, 4); flowers >= 0; flowers--)
                Canvas.DrawCircle(x + Random(-0.25f, 0.25f), y + Random(-0.2f, 0.2f), 0.045f, petal);
        }
    }

    /// <summary>Rows of round-edged stones.</summary>
    public void Paving(SKPath shape, Rgb stone, float size)
    {
        // Roads fill little of the square around them: a coarse copy of the shape tells which stones to leave out.
        const float Grain = 8;
        using var coarse = new SKPath(shape);
        coarse.Transform(SKMatrix.CreateScale(Grain, Grain));
        using SKRegion covered = new(), everything = new(SKRectI.Ceiling(coarse.Bounds));
        // A region holds whole numbers, so the path was enlarged first: each cell is an eighth of
        // a unit.
        covered.SetPath(coarse, everything);
        Within(shape, () =>
        {
            var area = shape.Bounds;
            using var shine = Line(0xFFFFFF, 0.025f, 50);
            int row = 0;
            for (float y = area.Top; y < area.Bottom; y += size * 0.72f, row++)
            {
                // Odd rows start half a stone farther left, which staggers the joints without
                // leaving a gap at the left edge.
                for (float x = area.Left - row % 2 * size / 2; x < area.Right; x += size)
                {
                    var rectangle = new SKRect(x + Random(0.02f, 0.05f), y + Random(0.02f, 0.05f), x + size - 0.04f, y + size * 0.72f - 0.04f);
                    // The tested box is widened by a cell on each side, so stones on the border
                    // are kept and the clip trims them. The corner draws above happen even for
                    // stones left out.
                    if (!covered.Intersects(SKRectI.Ceiling(new SKRect(x * Grain - 1, y * Grain - 1, (x + size) * Grain + 1, (y + size) * Grain + 1))))
                        continue;
                    using var face = Fill(stone * Random(0.92f, 1.07f), 230);
                    Canvas.DrawRoundRect(rectangle, 0.1f, 0.1f, face);
                    Canvas.DrawLine(rectangle.Left + 0.08f, rectangle.Top + 0.03f, rectangle.Right - 0.08f, rectangle.Top + 0.03f, shine);
                }
            }
        });
    }

    /// <summary>A trodden way with darker edges; answers its outline, for what lies on it.</summary>
    public SKPath Road(SKPath way, float width, Rgb? colour = null, Rgb? edgeColour = null)
    {
        var rim = edgeColour ?? 0xC9A06A;
        // Three strokes go from widest to narrowest, each leaving a border of the last: a width of
        // 2 is drawn at 2.45, 2.2 and 2.
        using (var worn = Soft(Line(rim * 0.5f, width + 0.45f, 110), 0.12f))
            Canvas.DrawPath(way, worn);
        using (var edge = Line(rim, width + 0.2f))
            Canvas.DrawPath(way, edge);
        using var surface = Line(colour ?? 0xE3C28C, width);
        Canvas.DrawPath(way, surface);
        // This paint draws nothing; it turns the stroke into an outline 0.05 inside each edge of
        // the road. The caller owns the returned path.
        using var inner = Line(0, width - 0.1f);
        return inner.GetFillPath(way);
    }

    /// <summary>Brightens a seam inside an outline, as where grass meets a cliff.</summary>
    public void Rim(SKPath outline, Rgb colour, float width)
    {
        // The stroke is centred on the outline, so half of it falls outside unless the caller
        // clips with Within.
        using var paint = Soft(Line(colour, width, 190), 0.25f);
        Canvas.DrawPath(outline, paint);
    }

    public SKImage Finish() => _surface.Snapshot();

    public void Dispose() => _surface.Dispose();
}
