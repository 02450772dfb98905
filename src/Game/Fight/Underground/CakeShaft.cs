/*
 * Draws the page on which the player picks an underground fight: a tall cut through layered cake,
 * with a widget for each fight of the series strung along winding rails. PlaceOf fixes every stop,
 * and the fights, candles, cart, lights and rails derive their positions from it, so they stay
 * together when it changes. The constructor builds the cart and the fights, then Refresh brings
 * them in line with the player's progress and adds candles. Progress itself is not stored here but
 * asked of the UnderFight widgets, also while painting. Call Refresh after progress has changed,
 * and Celebrate only after that.
 */
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Rules.Underground;

namespace Velmor.Fight;

/// <summary>
/// A cut through the cake below the island, with rails from one opponent to the next. It is dark down there but for the
/// candles of those who were beaten.
/// </summary>
internal sealed class CakeShaft : Widget
{
    public const float PageWidth = 640;

    /// <summary>
    /// Top is the height of the first stop, Step the drop from one stop to the next, Swing the
    /// farthest that a stop lies from the middle, and Light the radius around a beaten opponent.
    /// With a Swing of 178, stops keep between 142 and 498 of the 640 across, which leaves room for
    /// the widest fight and a candle.
    /// </summary>
    private const float Top = 150, Step = 140, Swing = 178, Light = 190;

    private static readonly SKColor s_dark = Theme.Rgb(0x24102E);

    private readonly UndergroundSeries _series;
    private readonly UnderFight[] _fights;
    /// <summary>
    /// Keyed by the fight's widget, so that Refresh can tell which fights have their candle already
    /// and Celebrate can find it again.
    /// </summary>
    private readonly Dictionary<UnderFight, Candle> _candles = [];
    private readonly MineCart _cart;

    /// <param name="troop">Who rides in the cart.</param>
    public CakeShaft(UndergroundSeries series, int troop, Action<UnderFight> chosen)
    {
        // The last stop lies at Top + Step * (Length - 1), so the height leaves 150 - 30 = 120
        // below it.
        _series = series;
        (Width, Height) = (PageWidth, Top * 2 + Step * (UndergroundSeries.Length - 1) - 30);
        // Behind the fights: on steep rails it stands where the last one has its stars.
        _cart = new MineCart(troop);
        Add(_cart);
        _fights = [.. series.Fights.Select(id => new UnderFight(series, id))];
        for (int i = 0; i < _fights.Length; i++)
        {
            var fight = _fights[i];
            // The variable belongs to one pass of the loop, so each handler hands over its own
            // fight.
            fight.Clicked = () => chosen(fight);
            fight.Pin = PlaceOf(i);
            Add(fight);
        }
        Refresh();
    }

    public IReadOnlyList<UnderFight> Fights => _fights;

    /// <summary>The next opponent, or the last one when all are beaten.</summary>
    public UnderFight Next => _fights.FirstOrDefault(static fight => fight.lastAvailable) ?? _fights[^1];

    /// <summary>
    /// Can be called repeatedly: a candle is added once, when its fight first has stars, and is not
    /// taken away again. The final Invalidate is needed because the lights in the dark depend on
    /// progress too.
    /// </summary>
    public void Refresh()
    {
        for (int i = 0; i < _fights.Length; i++)
        {
            var fight = _fights[i];
            fight.Refresh();
            if (fight.Stars == 0 || _candles.ContainsKey(fight))
                continue;
            Add(_candles[fight] = new Candle(i) { Pin = BesideOf(i, fight, 10) });
        }
        // For the first fight this is 0, and WayTo then starts from stop -1, which PlaceOf puts at
        // a height of 10, above the first opponent. Once all are beaten, Next falls back to the
        // last fight, which is no longer available, and the cart is hidden.
        int next = Array.IndexOf(_fights, Next);
        _cart.Active = Next.lastAvailable;
        _cart.Pin = WayTo(next, 0.56f);
        Invalidate();
    }

    /// <summary>Lights the candle of a fight that was won a moment ago.</summary>
    public void Celebrate(int fight)
    {
        // An unknown fight is passed over, and so is one without a candle. Since only Refresh
        // creates candles, it has to run between the victory and this call.
        if (_fights.FirstOrDefault(node => node.id == fight) is not { } won || !_candles.TryGetValue(won, out var candle))
            return;
        candle.PopIn(0.5f);
        won.Bounce(0.25f);
        _cart.PopIn(0.9f);
    }

    protected override bool IsPainted => true;

    /// <summary>
    /// The order matters: the dark has to cover cake and lava, while the rails come last so that
    /// they stay visible where no light falls.
    /// </summary>
    protected override void Paint(SKCanvas canvas)
    {
        PaintCake(canvas);
        PaintLava(canvas);
        PaintDark(canvas);
        PaintRails(canvas);
    }

    /// <summary>
    /// Stops go down evenly and swing along a sine. Step 0 gives about (219, 150) and step 1 about
    /// (397, 290). Step -1 is allowed too and gives the upper end of the rails.
    /// </summary>
    private static SKPoint PlaceOf(int step) => new(PageWidth / 2 + Swing * MathF.Sin(step * 1.05f - 0.6f), Top + step * Step);

    /// <summary>A point of the rails between two opponents.</summary>
    private static SKPoint WayTo(int step, float share)
    {
        var (from, to) = (PlaceOf(step - 1), PlaceOf(step));
        // This is the cubic curve of PaintRails worked out by hand, with control points half a
        // Step below the start and above the end. The weights start and end add up to 1, and bend
        // is what the control points add to the height. At a share of 0.56 they are about 0.41 and
        // 0.59, with a bend of -6. Change the curve in both places, or the cart leaves the rails.
        float rest = 1 - share, start = rest * rest * (rest + 3 * share), end = share * share * (share + 3 * rest);
        float bend = 1.5f * Step * rest * share * (rest - share);
        return new(from.X * start + to.X * end, from.Y * start + to.Y * end + bend);
    }

    /// <summary>On the side towards the middle, where there is room.</summary>
    private static SKPoint BesideOf(int step, UnderFight fight, float away)
    {
        var place = PlaceOf(step);
        // A stop right of the middle gets its candle on the left, others on the right. For a fight
        // 74 wide and 10 away, that is 47 from its centre.
        return new(place.X + (place.X > PageWidth / 2 ? -1 : 1) * (fight.Width / 2 + away), place.Y + 24);
    }

    private void PaintCake(SKCanvas canvas)
    {
        // Sponge, jam, cream and chocolate; the caves are burnt bread all through.
        (uint Color, float Height)[] layers = _series == UndergroundSeries.One
            ? [(0xCB9358, 236), (0xFFE9C4, 30), (0x9A2E26, 66), (0xCB9358, 190), (0x5A2E1C, 150), (0xFFE9C4, 26)]
            : [(0x8E7668, 220), (0x5C4648, 44), (0x7A6468, 210), (0xB08A5C, 34), (0x6A5458, 170), (0x463638, 40)];
        // The fixed seed gives the same crumbs and drips at each repaint; otherwise they would
        // jump about. They share one sequence, so an extra draw shifts all that follow.
        var random = new Random(_series.FirstFight);
        var soft = new List<(SKColor Color, float End)>();
        float top = -20;
        // Each layer is filled from its wavy upper edge down to the bottom, and the next one
        // paints over the rest. The layers repeat until the page is covered.
        for (int i = 0; top < Size.Height; i++)
        {
            var (color, height) = layers[i % layers.Length];
            using var layer = new SKPath();
            layer.MoveTo(0, Size.Height);
            for (float x = 0; x <= PageWidth + 8; x += 8)
                layer.LineTo(x, top + 7 * MathF.Sin(x * 0.019f + i * 2.1f) + 4 * MathF.Sin(x * 0.047f + i));
            layer.LineTo(PageWidth + 8, Size.Height);
            using var edge = Engine.Ui.Art.Pen(Theme.Rgb(color).Darker(0.72f), 5);
            using var fill = new SKPaint { Color = Theme.Rgb(color), IsAntialias = true };
            canvas.DrawPath(layer, edge);
            canvas.DrawPath(layer, fill);
            // Thick layers get crumbs at once. Thin ones are soft, and their drips wait until all
            // layers are painted, as the next layer would cover them.
            if (height > 100)
                PaintCrumbs(canvas, random, Theme.Rgb(color), top + 16, height - 26);
            else
                soft.Add((Theme.Rgb(color), top + height - 6));
            top += height;
        }
        foreach (var (color, end) in soft)
            PaintDrips(canvas, random, color, end);
    }

    private static void PaintCrumbs(SKCanvas canvas, Random random, SKColor color, float top, float height)
    {
        using var hole = new SKPaint { Color = color.Darker(0.82f), IsAntialias = true };
        using var rim = new SKPaint { Color = color.Lighter(0.2f), IsAntialias = true };
        // The count follows the height: a layer of 236 arrives as 210 and gets 88 crumbs. The
        // lighter oval lies 1.5 lower and is drawn first, so only its lower rim shows.
        for (int i = 0; i < height / 2.4f; i++)
        {
            float x = random.NextSingle() * PageWidth, y = top + random.NextSingle() * height, size = 2 + random.NextSingle() * 6;
            canvas.DrawOval(x, y + 1.5f, size * 1.35f, size, rim);
            canvas.DrawOval(x, y, size * 1.35f, size, hole);
        }
    }

    /// <summary>What is soft runs down into the layer below.</summary>
    private static void PaintDrips(SKCanvas canvas, Random random, SKColor color, float top)
    {
        using var fill = new SKPaint { Color = color, IsAntialias = true };
        using var shine = Engine.Ui.Art.Pen(color.Lighter(0.45f), 3);
        for (float x = 10; x < PageWidth; x += 22 + random.NextSingle() * 34)
        {
            float width = 10 + random.NextSingle() * 12, length = 18 + random.NextSingle() * 44;
            // The drip begins 22 above the edge, so that its round upper end does not show at the
            // seam.
            canvas.DrawRoundRect(x, top - 22, width, length + 22, width / 2, width / 2, fill);
            canvas.DrawLine(x + width * 0.3f, top, x + width * 0.3f, top + length - width * 0.7f, shine);
        }
    }

    /// <summary>Somebody has left the oven on at the bottom.</summary>
    private void PaintLava(SKCanvas canvas)
    {
        var depth = new SKRect(0, Size.Height * 0.74f, PageWidth, Size.Height);
        canvas.Fill(depth, 0, Theme.Rgb(0xFF7A1E).WithAlpha(0), Theme.Rgb(0xFF7A1E).WithAlpha(120), Theme.Rgb(0xFFB030).WithAlpha(220));
    }

    private void PaintDark(SKCanvas canvas)
    {
        // The dark gets a layer of its own because DstOut erases whatever lies beneath it. Without
        // the layer, the lights would cut holes into the cake as well.
        canvas.SaveLayer();
        canvas.Fill(SKRect.Create(Size), 0, s_dark.WithAlpha(60), s_dark.WithAlpha(200), s_dark.WithAlpha(205), s_dark.WithAlpha(205), s_dark.WithAlpha(120));
        for (int i = 0; i < _fights.Length; i++)
        {
            if (!_fights[i].IsOpen)
                continue;
            var place = PlaceOf(i);
            // An open fight that is not beaten yet gets a smaller light, 142.5 instead of 190. At
            // 0.45 of the reach, an alpha of 170 leaves a third of the dark.
            float reach = _fights[i].Stars > 0 ? Light : Light * 0.75f;
            using var shader = SKShader.CreateRadialGradient(place, reach,
                [SKColors.Black, SKColors.Black.WithAlpha(170), SKColors.Transparent], [0, 0.45f, 1], SKShaderTileMode.Clamp);
            using var light = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstOut };
            canvas.DrawCircle(place, reach, light);
        }
        canvas.Restore();
        for (int i = 0; i < _fights.Length; i++)
        {
            if (_fights[i].Stars == 0)
                continue;
            using var glow = SKShader.CreateRadialGradient(PlaceOf(i), Light * 0.8f,
                [Theme.Rgb(0xFFB45A).WithAlpha(120), Theme.Rgb(0xFF9A3E).WithAlpha(0)], SKShaderTileMode.Clamp);
            using var warmth = new SKPaint { Shader = glow };
            canvas.DrawCircle(PlaceOf(i), Light * 0.8f, warmth);
        }
    }

    private static void PaintRails(SKCanvas canvas)
    {
        using var way = new SKPath();
        var last = PlaceOf(-1);
        way.MoveTo(last);
        for (int i = 0; i < UndergroundSeries.Length; i++)
        {
            var place = PlaceOf(i);
            // The control points lie straight below the last stop and straight above the next, so
            // the rails pass each stop vertically and without a kink.
            way.CubicTo(last.X, last.Y + Step * 0.5f, place.X, place.Y - Step * 0.5f, place.X, place.Y);
            last = place;
        }
        using var measure = new SKPathMeasure(way);
        using var edge = Engine.Ui.Art.Pen(Theme.Ink, 10);
        using var wood = Engine.Ui.Art.Pen(Theme.Rgb(0xA8703E), 6);
        // All sleepers are drawn with the edge first and then all with the wood, so no outline
        // falls across a neighbour's wood.
        foreach (var pen in (ReadOnlySpan<SKPaint>)[edge, wood])
        {
            for (float at = 6; at < measure.Length; at += 17)
            {
                measure.GetPositionAndTangent(at, out var place, out var along);
                // The tangent has a length of 1. Turned by a right angle, it points across the
                // rails, and the sleeper reaches 17 to either side.
                var across = new SKPoint(-along.Y * 17, along.X * 17);
                canvas.DrawLine(place - across, place + across, pen);
            }
        }
        using var shadow = Engine.Ui.Art.Pen(Theme.Ink, 6);
        using var steel = Engine.Ui.Art.Pen(Theme.Rgb(0xD8CCE4), 2.6f);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            using var rail = new SKPath();
            // Each rail is traced in short pieces of 6, shifted 9 sideways from the middle line,
            // since the shifted curve is not a simple cubic itself.
            for (float at = 0; at <= measure.Length; at += 6)
            {
                measure.GetPositionAndTangent(at, out var place, out var along);
                var point = new SKPoint(place.X - along.Y * 9 * side, place.Y + along.X * 9 * side);
                if (at == 0)
                    rail.MoveTo(point);
                else
                    rail.LineTo(point);
            }
            canvas.DrawPath(rail, shadow);
            canvas.DrawPath(rail, steel);
        }
    }
}
