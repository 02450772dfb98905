/*
 * Builds one SkillTreeElement for each place in Bough.All and paints the wires, wood, earth and
 * leaves around them. The fruits are child widgets that ArrangeContent pins to their places, while
 * Paint draws the rest in page coordinates. A mirrored layout is therefore handled twice: Mirrored
 * moves the pins, and a flipped canvas moves the painting. Each Talent reads the player's present
 * state, so after a change Refresh has to be called before fruits and boughs show it. A click on a
 * fruit goes to the callback given to the constructor.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>The talent tree on the left page of an old recipe book, trained along wires. Gold runs to what is learned.</summary>
internal sealed class Espalier : Widget
{
    private const int Petals = 5;

    private static readonly SKColor s_bark = Theme.Rgb(0x6E4328);

    private readonly Dictionary<int, SkillTreeElement> _fruits = [];

    /// <param name="chosen">The player looks at a fruit.</param>
    public Espalier(Action<SkillTreeElement> chosen)
    {
        (Width, Height) = (Bough.Page.Width, Bough.Page.Height);
        // The root's bough comes first in Bough.All, and Next counts on that: its fallback is the
        // first fruit put in here.
        foreach (var bough in Bough.All)
        {
            foreach (int id in bough.Fruits.Keys)
            {
                var fruit = new SkillTreeElement(new Talent(Vars.MetaSkillD[id]), bough.Color);
                fruit.Clicked = () => chosen(fruit);
                _fruits[id] = fruit;
                Add(fruit);
            }
        }
    }

    /// <summary>
    /// Throws for an id that has no place in Bough.All.
    /// </summary>
    public SkillTreeElement this[int talent] => _fruits[talent];

    /// <summary>What the player can do something about, or else the root.</summary>
    public SkillTreeElement Next => _fruits.Values.FirstOrDefault(static fruit => fruit.Talent is { IsOpen: true, IsLearned: false }) ?? _fruits.Values.First();

    public bool IsInBlossom(int talent) => IsInBlossom(Bough.Of(talent));

    /// <summary>
    /// The fruits copy their stage from the talent, but leaves and sap are read from it while
    /// painting, so this widget must be painted anew as well.
    /// </summary>
    public void Refresh()
    {
        foreach (var fruit in _fruits.Values)
            fruit.Refresh();
        Invalidate();
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 6;

    protected override void ArrangeContent(SKRect area)
    {
        // A place marks the middle of a fruit, the pin its pivot near the stem. With a height of
        // 78 and a pivot at 0.06, the pin goes 78 × 0.44, about 34, above the place.
        foreach (var (id, fruit) in _fruits)
            fruit.Pin = Mirrored(Bough.PlaceOf(id)) - new SKSize(0, fruit.Height * (0.5f - fruit.Pivot.Y));
    }

    protected override void Paint(SKCanvas canvas)
    {
        canvas.Sheet(SKRect.Create(Size), 10);
        // Flips about the middle, so that x becomes 690 - x, the same sum as in Mirrored. What is
        // painted from here on can keep its unmirrored places.
        if (IsMirrored)
            canvas.Scale(-1, 1, Size.Width / 2, 0);
        // Back to front: the earth has to follow the wood to cover the foot of the trunk, and the
        // leaves lie on top of the boughs.
        PaintWires(canvas);
        PaintWood(canvas);
        PaintEarth(canvas);
        foreach (var bough in Bough.All)
            PaintLeaves(canvas, bough);
    }

    /// <summary>
    /// The root's bough has a single fruit and blossoms as soon as that is learned; the others wait
    /// for their last one.
    /// </summary>
    private bool IsInBlossom(Bough bough) => bough.Fruits.Keys.All(id => _fruits[id].Talent.IsLearned);

    private SKPoint Mirrored(SKPoint place) => IsMirrored ? new(Bough.Page.Width - place.X, place.Y) : place;

    private static void PaintWires(SKCanvas canvas)
    {
        using var wire = Engine.Ui.Art.Pen(Theme.Rgb(0xE5CFA2), 2);
        // Seven wires, from 70 in steps of 74 to 514.
        for (int y = 70; y < 520; y += 74)
            canvas.DrawLine(22, y, Bough.Page.Width - 22, y, wire);
        foreach (float x in (ReadOnlySpan<float>)[22, Bough.Page.Width - 22])
            canvas.DrawLine(x, 40, x, 540, wire);
    }

    private static void PaintEarth(SKCanvas canvas)
    {
        canvas.Save();
        // The mound is 80 high but begins only 30 above the lower edge. The clip ends 4 before
        // that edge, which leaves 26 of it to be seen.
        canvas.ClipRect(SKRect.Create(Bough.Page.Width, Bough.Page.Height - 4));
        var mound = SKRect.Create(Bough.Page.Width / 2 - 120, Bough.Page.Height - 30, 240, 80);
        canvas.Fill(mound.Grow(2.5f), 42, Theme.Ink);
        canvas.Fill(mound, 40, Theme.Rgb(0x8CC64E), Theme.Rgb(0x5FA838), Theme.Rgb(0x8F5E3A));
        canvas.Restore();
    }

    /// <summary>All edges first: boughs then grow out of each other instead of lying on one another.</summary>
    private void PaintWood(SKCanvas canvas)
    {
        // Plain lists: what builds pairs of values would take longer to start, the first time, than all the painting.
        List<SKPath> boughs = [], grown = [];
        foreach (var fruit in _fruits.Values)
        {
            foreach (int before in fruit.Talent.Before)
            {
                // Both ends need a place in Bough.All, because Way looks them up and Bough.Of
                // throws for a talent that it does not find.
                var way = Way(before, fruit.Talent.Id);
                boughs.Add(way);
                // The same path stands in both lists, so it is disposed of through boughs alone.
                if (fruit.Talent.IsLearned)
                    grown.Add(way);
            }
        }
        PaintWood(canvas, boughs, Theme.Ink, 15);
        PaintWood(canvas, boughs, s_bark, 10);
        using var sap = Engine.Ui.Art.Pen(Theme.Rgb(0xFFD25A), 4);
        foreach (var way in grown)
            canvas.DrawPath(way, sap);
        foreach (var way in boughs)
            way.Dispose();
    }

    private static void PaintWood(SKCanvas canvas, List<SKPath> boughs, SKColor color, float width)
    {
        using var trunk = new SKPath();
        // The foot is at 548, 6 below the top of the mound, which hides it. The trunk is 16 wider
        // than a bough: 31 in ink, 26 in bark.
        trunk.MoveTo(Bough.Page.Width / 2, Bough.Page.Height - 24);
        trunk.LineTo(Bough.PlaceOf(Rules.Village.SkillTree.Root));
        using var pen = Engine.Ui.Art.Pen(color, width);
        using var thick = Engine.Ui.Art.Pen(color, width + 16);
        canvas.DrawPath(trunk, thick);
        foreach (var way in boughs)
            canvas.DrawPath(way, pen);
    }

    /// <summary>Out to the side first, then up, as a gardener ties it.</summary>
    private static SKPath Way(int from, int to)
    {
        var (a, b) = (Bough.PlaceOf(from), Bough.PlaceOf(to));
        var way = new SKPath();
        way.MoveTo(a);
        // From (345, 482) to (218, 432) the handles are about (275, 476) and (218, 469.5). The
        // second shares its x with the end, so the bough arrives upright.
        way.CubicTo(a.X + (b.X - a.X) * 0.55f, a.Y - 6, b.X, b.Y + (a.Y - b.Y) * 0.75f, b.X, b.Y);
        return way;
    }

    private void PaintLeaves(SKCanvas canvas, Bough bough)
    {
        bool blossoms = IsInBlossom(bough);
        foreach (int id in bough.Fruits.Keys)
        {
            foreach (int before in _fruits[id].Talent.Before)
            {
                using var way = Way(before, id);
                using var measure = new SKPathMeasure(way);
                int side = 1;
                // Both ends stay bare for the fruits. A way of 130 gets leaves at 34, 51, 68 and
                // 85 on alternate sides; one of 64 or less gets none.
                for (float at = 34; at < measure.Length - 30; at += 17, side = -side)
                {
                    measure.GetPositionAndTangent(at, out var place, out var along);
                    canvas.Save();
                    canvas.Translate(place);
                    // Along the bough first, then 0.9 radians, about 52 degrees, off to one side.
                    canvas.RotateRadians(MathF.Atan2(along.Y, along.X) + side * 0.9f);
                    if (blossoms && side > 0)
                        PaintBlossom(canvas);
                    else
                        PaintLeaf(canvas, _fruits[id].Talent.IsOpen ? bough.Color.Mix(Theme.Rgb(0x6CB33A), 0.65f) : Theme.Rgb(0xC6CFA4));
                    canvas.Restore();
                }
            }
        }
    }

    private static void PaintLeaf(SKCanvas canvas, SKColor color)
    {
        using var leaf = new SKPath();
        leaf.MoveTo(4, 0);
        leaf.CubicTo(9, -8, 19, -7, 24, 0);
        leaf.CubicTo(18, 6, 9, 6, 4, 0);
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 2.6f);
        using var fill = new SKPaint { Color = color, IsAntialias = true };
        canvas.DrawPath(leaf, edge);
        canvas.DrawPath(leaf, fill);
    }

    private static void PaintBlossom(SKCanvas canvas)
    {
        // This shift is not undone here: PaintLeaves saves and restores the canvas around each
        // blossom.
        canvas.Translate(15, 0);
        using var edge = Engine.Ui.Art.Pen(Theme.Rgb(0xC2557A), 2.4f);
        using var petal = new SKPaint { Color = Theme.Rgb(0xFFD3E2), IsAntialias = true };
        // All rims come before all petals, so that no rim cuts across a neighbouring petal.
        foreach (var paint in (ReadOnlySpan<SKPaint>)[edge, petal])
        {
            for (int i = 0; i < Petals; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Petals);
                canvas.DrawCircle(cos * 6, sin * 6, 5, paint);
            }
        }
        canvas.Fill(SKRect.Create(-3, -3, 6, 6), 3, Theme.Gold);
    }
}
