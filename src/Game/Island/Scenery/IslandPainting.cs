using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using static Velmor.Art.GroundPainter;

namespace Velmor.Island.Scenery;

/// <summary>The painting that lies on the island: sand, meadow, roads, yards and the paved square.</summary>
internal static class IslandPainting
{
    public static SKImage Create()
    {
        using var painter = new GroundPainter(IslandMap.Size, 0xF3DCA4, seed: 3);
        PaintSand(painter);
        using (var meadow = IslandMap.Meadow.Outline(0.14f))
            painter.Within(meadow, () => PaintMeadow(painter, meadow));
        using (var terrace = IslandMap.Terrace.Outline(0.14f))
            painter.Within(terrace, () => PaintTerrace(painter, terrace));
        foreach (var islet in IslandMap.Islets)
        {
            using SKPath outline = islet.Outline(0.2f);
            using SKPaint green = Fill(0x7FB84A);
            painter.Canvas.DrawPath(outline, green);
        }
        return painter.Finish();
    }

    private static void PaintSand(GroundPainter painter)
    {
        painter.Patches(new(-18, -13, 18, 13), 0xE6C788, 0xFFEDBE, 160, 0.6f, 0.35f);
        using (var grain = Fill(0xC9A468, 150))
        {
            for (int i = 0; i < 1500; i++)
                painter.Canvas.DrawCircle(painter.Random(-18, 18), painter.Random(-14, 14), painter.Random(0.02f, 0.05f), grain);
        }
        using (SKPath wetEdge = IslandMap.Beach.Outline(1.05f))
        using (SKPaint wet = Soft(Line(0xC79A5C, 0.7f, 150), 0.22f))
            painter.Canvas.DrawPath(wetEdge, wet);
        using SKPath foot = IslandMap.Meadow.Outline(0.35f);
        using SKPaint shade = Soft(Fill(0xA8834E, 150), 0.25f);
        painter.Canvas.DrawPath(foot, shade);
    }

    private static void PaintMeadow(GroundPainter painter, SKPath outline)
    {
        painter.Canvas.DrawColor(Colour(0x7DBA42));
        painter.Grass(new(-14.5f, -10.5f, 14.5f, 9.5f), 0x63A334, 0x9BCF52, 110, 3600);
        painter.Rim(outline, 0xAAD85C, 0.55f);
        PaintRoads(painter);
        foreach (var building in IslandMap.Town)
            PaintYard(painter, building);
        PaintSquare(painter);
    }

    private static void PaintRoads(GroundPainter painter)
    {
        using var ways = new SKPath();
        foreach (var (from, to) in IslandMap.Roads)
        {
            var bend = (from + to) / 2 + new Vector2(from.Y - to.Y, to.X - from.X) * 0.08f;
            ways.MoveTo(from.X, from.Y);
            ways.QuadTo(bend.X, bend.Y, to.X, to.Y);
        }
        using var outline = painter.Road(ways, 1.3f);
        painter.Paving(outline, 0xF0DAB2, 0.5f);
    }

    private static void PaintYard(GroundPainter painter, BuildingPlace building)
    {
        var canvas = painter.Canvas;
        canvas.Save();
        canvas.Translate(building.Place.X, building.Place.Y);
        canvas.RotateDegrees(-building.Turn);
        var yard = new SKRect(-building.Size.X / 2 - 0.1f, -building.Size.Y / 2 - 0.1f, building.Size.X / 2 + 0.1f, building.Size.Y / 2 + 0.2f);
        using (var shade = Soft(Fill(0x5F8F38, 120), 0.14f))
            canvas.DrawRoundRect(yard, 0.5f, 0.5f, shade);
        yard.Inflate(-0.12f, -0.12f);
        using (var earth = Fill(0xD9B681))
            canvas.DrawRoundRect(yard, 0.4f, 0.4f, earth);
        yard.Inflate(-0.08f, -0.08f);
        using var stones = new SKPath();
        stones.AddRoundRect(yard, 0.35f, 0.35f);
        painter.Paving(stones, 0xE8CFA2, 0.42f);
        canvas.Restore();
    }

    /// <summary>Rings of stones around the fountain.</summary>
    private static void PaintSquare(GroundPainter painter)
    {
        var (x, y) = (IslandMap.Square.X, IslandMap.Square.Y);
        using (var shade = Soft(Fill(0x4F7F30, 130), 0.14f))
            painter.Canvas.DrawOval(x, y, 3.35f, 2.95f, shade);
        using (var mortar = Fill(0xBFA07A))
            painter.Canvas.DrawOval(x, y, 3.2f, 2.8f, mortar);
        for (int ring = 0; ring < 6; ring++)
        {
            float radius = 1.0f + ring * 0.36f;
            int count = (int)(radius * 13);
            Rgb colour = ring is 2 or 5 ? 0xE8A87C : 0xF4E2C2;
            for (int i = 0; i < count; i++)
            {
                float from = (i + ring % 2 * 0.5f) * MathF.Tau / count, to = from + MathF.Tau / count * 0.9f;
                SKPoint On(float angle, float distance) => new(x + MathF.Cos(angle) * distance * 1.03f, y + MathF.Sin(angle) * distance * 0.9f);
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
        painter.Grass(new(-6, -9.5f, 6, -1.5f), 0x6BAA38, 0xA4D458, 22, 500);
        painter.Rim(outline, 0xB2DC64, 0.5f);
        using var yard = new SKPath();
        yard.AddOval(new(-3.6f, -8.8f, 3.0f, -2.9f));
        yard.AddPoly([new(-0.3f, -4), new(1.7f, -4), new(1.8f, -2), new(-0.2f, -2)]);
        using (var mortar = Fill(0xBFA07A))
            painter.Canvas.DrawPath(yard, mortar);
        painter.Paving(yard, 0xF4E2C2, 0.44f);
    }
}
