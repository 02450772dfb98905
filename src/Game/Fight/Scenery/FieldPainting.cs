/*
 * Paints the ground of a fight field as one image, in layers whose order matters: floor, roads,
 * lights, shade under obstacles and last the rim of the land. Create runs the layers on one
 * GroundPainter, whose random numbers they share, so an extra draw in one layer shifts those after
 * it. Arena places have y running away from the viewer, so it is negated wherever they are put on
 * the canvas. FightField.Create hands Create to a GroundPainting as a callback.
 */
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Rules.Fight.Arenas;
using static Velmor.Art.GroundPainter;

namespace Velmor.Fight.Scenery;

/// <summary>The painting on a fight field: floor, roads and worn places.</summary>
internal static class FieldPainting
{
    /// <summary>
    /// FightField gives the same number to the Ground component, so that painting and ground keep
    /// one scale. It must stay above the 41 units that the floor layers span.
    /// </summary>
    public const float Size = 42;

    public static SKImage Create(Arena arena, FieldTheme theme, FieldLand land)
    {
        // The seed is fixed, so the same arena and theme give the same painting each time.
        using var painter = new GroundPainter(Size, theme.Ground, seed: 9);
        var all = new SKRect(-20.5f, -10.5f, 20.5f, 10.5f);
        switch (theme.Floor)
        {
            case Floor.Grass:
                Chequer(painter, theme);
                painter.Grass(all, theme.Dark, theme.Light, 90, 2200);
                break;
            case Floor.Planks:
                Planks(painter, theme);
                break;
            // Sand and rock share this branch; Specks tells them apart.
            default:
                painter.Patches(all, theme.Dark, theme.Light, 240, 0.7f, 0.4f);
                Specks(painter, theme);
                break;
        }
        // Only roads of equal kind and width can share one path. Other groups are painted one over
        // another, in the order in which they first appear in the arena.
        foreach (var roads in arena.Roads.GroupBy(road => (road.Kind, road.Width)))
            Road(painter, roads.Key.Kind, roads.Key.Width, roads);
        // Comes after the roads, so that the light falls on them too.
        if (theme.IsDark)
            Lights(painter, arena);
        foreach (var obstacle in arena.Obstacles)
        {
            using var foot = new SKPath();
            foot.AddPoly([.. obstacle.Outline.Select(point => new SKPoint(point.X, -point.Y))]);
            using var shade = Soft(Line(theme.Dark * 0.7f, 0.5f, 110), 0.2f);
            painter.Canvas.DrawPath(foot, shade);
        }
        // Comes last, so that neither roads nor shade cover the rim.
        foreach (var piece in land.Pieces)
        {
            using var outline = FieldLand.PathOf(piece);
            painter.Rim(outline, theme.Rim, 0.45f);
        }
        return painter.Finish();
    }

    /// <summary>In the dark, fires and crystals light up the ground around them.</summary>
    private static void Lights(GroundPainter painter, Arena arena)
    {
        foreach (var source in arena.Decorations)
        {
            // Kinds that are not named here give null and cast no light. A new kind of lamp needs
            // an entry here as well as in FieldProps.Decorate.
            Rgb? colour = source.Kind switch { "lantern" or "torch" or "brazier" => 0xFFB050, "crystal" => 0x70E8F0, _ => null };
            if (colour is null)
                continue;
            var middle = new SKPoint(source.At.X, -source.At.Y);
            float reach = 2.3f * source.Size;
            using var light = Fill(colour.Value);
            // Plus adds the colour to what is already painted, so overlapping lights grow
            // brighter. The alpha falls from 150 to 0 at the reach, which leaves the circle
            // without a visible edge.
            light.BlendMode = SKBlendMode.Plus;
            light.Shader = SKShader.CreateRadialGradient(middle, reach, [light.Color.WithAlpha(150), light.Color.WithAlpha(0)], SKShaderTileMode.Clamp);
            painter.Canvas.DrawCircle(middle, reach, light);
        }
    }

    /// <summary>A faint chequer helps to judge distances.</summary>
    private static void Chequer(GroundPainter painter, FieldTheme theme)
    {
        using var light = Fill(theme.Ground.Mix(theme.Light, 0.45f), 165);
        // The 22 columns of 1.9 span -20.9 to 20.9, and the 12 rows of 1.7 span -10.2 to 10.2.
        for (int column = -11; column < 11; column++)
        {
            for (int row = -6; row < 6; row++)
            {
                // The lowest bit tells odd from even for negative sums too. The 0.03 left free on
                // each side keeps the squares from touching at their corners.
                if (((column + row) & 1) == 0)
                    painter.Canvas.DrawRoundRect(new SKRect(column * 1.9f + 0.03f, row * 1.7f + 0.03f, column * 1.9f + 1.87f, row * 1.7f + 1.67f),
                        0.18f, 0.18f, light);
            }
        }
    }

    private static void Planks(GroundPainter painter, FieldTheme theme)
    {
        using var seam = Line(theme.Dark, 0.05f, 200);
        using var nail = Fill(theme.Dark * 0.7f);
        for (float z = -10.5f; z < 10.5f; z += 0.62f)
        {
            // Each row starts at its own place between -21 and -18, so that the joints do not line
            // up. The loop moves on by the board's length, which is at least 2.8, so it ends.
            for (float x = -21 + painter.Random(0, 3); x < 21;)
            {
                float length = painter.Random(2.8f, 5);
                using var board = Fill(theme.Ground.Mix(theme.Light, painter.Random(0, 0.8f)) * painter.Random(0.94f, 1.04f));
                painter.Canvas.DrawRect(x, z, length, 0.62f, board);
                painter.Canvas.DrawLine(x, z, x, z + 0.62f, seam);
                painter.Canvas.DrawCircle(x + 0.15f, z + 0.31f, 0.045f, nail);
                x += length;
            }
            // Drawn after the row's own boards, which would cover half of it. The seam on the
            // row's other side comes with the next row.
            painter.Canvas.DrawLine(-21, z, 21, z, seam);
        }
    }

    private static void Specks(GroundPainter painter, FieldTheme theme)
    {
        using SKPaint dark = Fill(theme.Dark * 0.88f, 170), light = Fill(theme.Light * 1.08f, 170), crack = Line(theme.Dark * 0.8f, 0.04f, 130);
        for (int i = 0; i < 1300; i++)
            painter.Canvas.DrawOval(painter.Random(-20, 20), painter.Random(-10, 10),
                painter.Random(0.02f, 0.1f), painter.Random(0.02f, 0.07f), i % 2 == 0 ? dark : light);
        // Sand is finished here; only rock gets cracks.
        if (theme.Floor is not Floor.Rock)
            return;
        for (int i = 0; i < 70; i++)
        {
            float x = painter.Random(-20, 20), y = painter.Random(-10, 10);
            // Each of the four pieces begins where the last one ended. The step in x lies between
            // -0.1 and 0.7, so a crack wanders mostly to the right.
            for (int piece = 0; piece < 4; piece++)
            {
                float nextX = x + painter.Random(-0.1f, 0.7f), nextY = y + painter.Random(-0.4f, 0.4f);
                painter.Canvas.DrawLine(x, y, nextX, nextY, crack);
                (x, y) = (nextX, nextY);
            }
        }
    }

    /// <summary>Roads that meet are drawn as one: no edge runs across where they join.</summary>
    private static void Road(GroundPainter painter, string kind, float width, IEnumerable<Road> roads)
    {
        (Rgb surface, Rgb edge) = kind switch
        {
            "earth" => (0xC99A68, 0x9A7048),
            "cobble" => (0xD9CBB4, 0xA89A84),
            "planks" => (0xC99A63, 0x8A5C34),
            "gravel" => (0xB4ACBE, 0x7C7690),
            "ash" => (0xA08A88, 0x5C484C),
            _ => ((Rgb)0xE3C28C, (Rgb)0xC9A06A),
        };
        using var way = new SKPath();
        // Corners are rounded by curving towards each inner point and ending halfway to the next.
        // For (0,0), (4,0), (4,4) the curve bends at (4,0), ends at (4,2), and a straight line
        // leads on to (4,4). Two points give just the line; an empty list fails at points[0].
        foreach (var points in roads.Select(road => road.Points))
        {
            way.MoveTo(points[0].X, -points[0].Y);
            for (int i = 1; i < points.Count - 1; i++)
            {
                var middle = (points[i] + points[i + 1]) / 2;
                way.QuadTo(points[i].X, -points[i].Y, middle.X, -middle.Y);
            }
            way.LineTo(points[^1].X, -points[^1].Y);
        }
        using var outline = painter.Road(way, width * 0.86f, surface, edge);
        // Paved kinds get stones or boards and stop here; the others go on to the flecks.
        if (kind is "cobble" or "planks")
        {
            painter.Paving(outline, surface * 1.06f, kind == "cobble" ? 0.46f : 0.8f);
            return;
        }
        painter.Within(outline, () =>
        {
            using SKPaint light = Fill(surface * 1.1f, 190), dark = Fill(surface * 0.88f, 190);
            // The flecks are strewn over the middle 30 by 14 units, not along the road, and Within
            // keeps them to the outline. Wide and narrow roads are thus equally dense.
            for (int i = 0; i < 900; i++)
                painter.Canvas.DrawOval(painter.Random(-15, 15), painter.Random(-7, 7),
                    painter.Random(0.05f, 0.18f), painter.Random(0.04f, 0.12f), i % 2 == 0 ? light : dark);
        });
    }
}
