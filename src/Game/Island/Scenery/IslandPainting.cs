/*
 * Draws the ground picture of the whole map, in map units, with later layers covering earlier
 * ones. Create owns the painter and sets the order: sand, home meadow, terrace, islets, roads,
 * square and last the plots. Each piece of land is painted inside its own outline, while roads and
 * plots go over all of them. Places and shapes come from IslandMap and SlotPlaces, so the picture
 * follows when those change.
 */
using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using static Velmor.Art.GroundPainter;

namespace Velmor.Island.Scenery;

/// <summary>The painting that lies on the island: sand, meadows, roads, plots and the paved square.</summary>
internal static class IslandPainting
{
    public static SKImage Create()
    {
        using var painter = new GroundPainter(IslandMap.Size, 0xF3DCA4, seed: 3);
        // Brings the map's Middle, (0, -2), to the painter's origin. All drawing below relies on
        // this shift and uses map coordinates.
        painter.Canvas.Translate(-IslandMap.Middle.X, -IslandMap.Middle.Y);
        PaintSand(painter);
        using (var meadow = IslandMap.Meadow.Outline(0.14f))
            painter.Within(meadow, () => PaintMeadow(painter, meadow, 0x7DBA42, 130, 3600));
        // The terrace lies within the meadow, so it has to be painted after it.
        using (var terrace = IslandMap.Terrace.Outline(0.14f))
            painter.Within(terrace, () => PaintTerrace(painter, terrace));
        foreach (var area in IslandMap.Areas)
        {
            using var outline = area.Land.Outline(0.2f);
            painter.Within(outline, () => PaintMeadow(painter, outline, area.Grass, 30, 900));
        }
        PaintRoads(painter);
        PaintSquare(painter);
        // Plots come after the roads, because each lane ends inside a yard and the lawn has to
        // cover that end.
        foreach (var place in SlotPlaces.All.Values)
            PaintPlot(painter, place);
        return painter.Finish();
    }

    private static void PaintSand(GroundPainter painter)
    {
        painter.Patches(new(-20, -14, 20, 15), 0xE6C788, 0xFFEDBE, 160, 0.6f, 0.35f);
        using (var grain = Fill(0xC9A468, 150))
        {
            for (int i = 0; i < 1500; i++)
                painter.Canvas.DrawCircle(painter.Random(-20, 20), painter.Random(-14, 15), painter.Random(0.02f, 0.05f), grain);
        }
        using (SKPath wetEdge = IslandMap.Beach.Outline(1.05f))
        using (SKPaint wet = Soft(Line(0xC79A5C, 0.7f, 150), 0.22f))
            painter.Canvas.DrawPath(wetEdge, wet);
        using SKPath foot = IslandMap.Meadow.Outline(0.35f);
        using SKPaint shade = Soft(Fill(0xA8834E, 150), 0.25f);
        painter.Canvas.DrawPath(foot, shade);
    }

    private static void PaintMeadow(GroundPainter painter, SKPath outline, Rgb grass, int patches, int tufts)
    {
        // DrawColor fills everything inside the current clip, so this method must run within the
        // outline or it would paint over the sand and other land.
        painter.Canvas.DrawColor(Colour(grass));
        painter.Grass(outline.Bounds, grass * 0.84f, grass.Mix(0xE6F07A, 0.33f), patches, tufts);
        painter.Rim(outline, grass.Mix(0xE6F07A, 0.5f), 0.55f);
    }

    private static void PaintRoads(GroundPainter painter)
    {
        // All ways share one path, so that they get a single outline and crossings are paved as
        // one surface.
        using var ways = new SKPath();
        foreach (var (from, to) in IslandMap.Roads)
        {
            // The control point sits 6% of the length to the side, which moves the curve itself by
            // half of that: a road 10 long bows by 0.3. IsFree measures to the straight line, so a
            // much stronger bend would run into plants.
            var bend = (from + to) / 2 + new Vector2(from.Y - to.Y, to.X - from.X) * 0.06f;
            ways.MoveTo(from.X, from.Y);
            ways.QuadTo(bend.X, bend.Y, to.X, to.Y);
        }
        using var outline = painter.Road(ways, 1.05f);
        painter.Paving(outline, 0xF0DAB2, 0.42f);
    }

    /// <summary>A tidy lawn inside a row of stones: it looks finished before anything stands on it, and like a yard afterwards.</summary>
    private static void PaintPlot(GroundPainter painter, Vector2 place)
    {
        var canvas = painter.Canvas;
        // Plots on no islet belong to the home island and take the green that Create gives its
        // meadow; change both together.
        Rgb grass = IslandMap.Areas.FirstOrDefault(area => area.Land.Contains(place))?.Grass ?? 0x7DBA42;
        canvas.Save();
        canvas.Translate(place.X, place.Y);
        // Negated, because a positive canvas turn is clockwise seen from above, while a positive
        // turn around the upward axis goes the other way.
        canvas.RotateDegrees(-IslandMap.TownTurn);
        var yard = new SKRect(-2.0f, -1.75f, 2.0f, 1.95f);
        using (var shade = Soft(Fill(0x4F7F30, 110), 0.14f))
            canvas.DrawRoundRect(yard, 0.6f, 0.6f, shade);
        // The same rectangle shrinks step by step: the kerb lies 0.1 inside the shade, the lawn
        // 0.13 inside the kerb, which leaves a ring of stone that wide.
        yard.Inflate(-0.1f, -0.1f);
        using (var kerb = Fill(0xE9DCC4))
            canvas.DrawRoundRect(yard, 0.5f, 0.5f, kerb);
        yard.Inflate(-0.13f, -0.13f);
        using var lawn = new SKPath();
        lawn.AddRoundRect(yard, 0.4f, 0.4f);
        painter.Within(lawn, () =>
        {
            for (int stripe = 0; stripe < 8; stripe++)
            {
                using var mown = Fill(grass.Mix(0xD8F07A, stripe % 2 == 0 ? 0.3f : 0.12f));
                // The lawn is 3.54 wide, so a stripe measures about 0.44; the extra 0.02 overlaps
                // the next one and hides the seam.
                canvas.DrawRect(yard.Left + stripe * yard.Width / 8, yard.Top, yard.Width / 8 + 0.02f, yard.Height, mown);
            }
        });
        canvas.Restore();
    }

    /// <summary>Rings of stones around the fountain.</summary>
    private static void PaintSquare(GroundPainter painter)
    {
        var (x, y) = (IslandMap.Square.X, IslandMap.Square.Y);
        using (var shade = Soft(Fill(0x4F7F30, 130), 0.14f))
            painter.Canvas.DrawOval(x, y, 2.95f, 2.65f, shade);
        using (var mortar = Fill(0xBFA07A))
            painter.Canvas.DrawOval(x, y, 2.8f, 2.5f, mortar);
        for (int ring = 0; ring < 5; ring++)
        {
            // Stones are 0.31 deep and rings 0.36 apart, so 0.05 of mortar shows between them. The
            // last ring ends at 2.65, or 2.73 by 2.44 once flattened, just inside the mortar's 2.8
            // by 2.5.
            float radius = 0.9f + ring * 0.36f;
            // The count grows with the radius, so stones stay about equally long: 11 in the first
            // ring, 30 in the last.
            int count = (int)(radius * 13);
            Rgb colour = ring is 2 or 4 ? 0xE8A87C : 0xF4E2C2;
            for (int i = 0; i < count; i++)
            {
                // Odd rings start half a stone later, so joints do not line up; a tenth of each
                // share stays open as a gap.
                float from = (i + ring % 2 * 0.5f) * MathF.Tau / count, to = from + MathF.Tau / count * 0.9f;
                SKPoint On(float angle, float distance) => new(x + MathF.Cos(angle) * distance * 1.03f, y + MathF.Sin(angle) * distance * 0.92f);
                using var stone = new SKPath();
                stone.AddPoly([On(from, radius), On(to, radius), On(to, radius + 0.31f), On(from, radius + 0.31f)]);
                using var paint = Fill(colour * painter.Random(0.94f, 1.05f));
                painter.Canvas.DrawPath(stone, paint);
            }
        }
    }

    private static void PaintTerrace(GroundPainter painter, SKPath outline)
    {
        painter.Canvas.DrawColor(Colour(0x86C148));
        painter.Grass(outline.Bounds, 0x6BAA38, 0xA4D458, 22, 400);
        painter.Rim(outline, 0xB2DC64, 0.5f);
        using var yard = new SKPath();
        yard.AddOval(new(-3.1f, -8.2f, 3.1f, -3.1f));
        // The strip overlaps the oval and leads forward to where the stairs arrive.
        yard.AddRect(new(-1, -5, 1, -2.3f));
        using (var mortar = Fill(0xBFA07A))
            painter.Canvas.DrawPath(yard, mortar);
        painter.Paving(yard, 0xF4E2C2, 0.44f);
    }
}
