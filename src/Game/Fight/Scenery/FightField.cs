using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using static Velmor.Art.GroundPainter;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>A fight field with a gate on each side and a river between them that two bridges cross.</summary>
public static class FightField
{
    public const float GroundHeight = 0.9f;
    private const float Size = 36, BridgeLength = 3.6f;

    public static readonly float[] BridgeLanes = [-3.4f, 3.2f];

    private static readonly LandShape[] banks = [Bank(-9.15f, 4), Bank(9.15f, 7)];

    /// <summary>The height that a unit stands at.</summary>
    public static float HeightAt(Vector2 place) =>
        MathF.Abs(place.X) < BridgeLength / 2 ? GroundHeight + 0.06f + Fortress.BridgeRise(place.X / BridgeLength + 0.5f) : GroundHeight;

    public static Node Create()
    {
        var painting = Task.Run(Paint);
        var props = new SceneryBuilder();
        props.Add(-12.1f, GroundHeight, -0.3f, -34, m => m.Gate(Blue));
        props.Add(12.1f, GroundHeight, -0.3f, 180 + 34, m => m.Gate(Red));
        foreach (float lane in BridgeLanes)
            props.Add(0, GroundHeight, lane, 0, m => m.Bridge(BridgeLength));
        AddPlants(props);

        var land = new Node("Banks");
        foreach (var bank in banks)
        {
            land.AddChild(Prefab.From(m => bank.Build(m, 120, new(0, GroundHeight), new(0.09f, 0.85f, 0x9AD052, 0.02f), new(0.12f, 0.68f, 0x72B03C, 0.05f),
                new(0, 0.65f, 0x8A6A48, 0.02f), new(0.10f, 0.4f, 0xC69C6C, 0.09f), new(0.34f, -0.2f, 0xB88A5C, 0.12f))).CreateNode("Bank", ModelRole.Land));
        }
        return new Node("Field")
        {
            Children = { land, props.Build("Props") },
            Components = { new Sun(), new Sea { Foam = 0.22f }, new Ground { Size = Size, Painting = painting.Result } },
        };
    }

    private static LandShape Bank(float x, int seed) =>
        new(new(x, 0.2f), new(7.7f, 7.9f), GroundHeight, seed) { Squareness = 8, Waves = [0.006f, 0.006f, 0.005f] };

    private static void AddPlants(SceneryBuilder props)
    {
        var random = new Random(5);
        float Between(float from, float to) => from + random.NextSingle() * (to - from);
        var taken = new List<Vector2>();
        for (int tries = 0; tries < 2400; tries++)
        {
            // Trees behind, bushes in front; the middle belongs to the fight and the corners behind to the gates.
            var place = new Vector2(Between(-15.8f, 15.8f), Between(-7.5f, 7.8f));
            bool behind = place.Y < -6.1f, inFront = place.Y > 6.6f, behindGate = MathF.Abs(place.X) > 9.2f && place.Y is > -6.9f and < -4;
            if (!behind && !inFront || behindGate || MathF.Abs(place.X) < 2.2f || !banks.Any(bank => bank.Contains(place, 0.45f))
                || taken.Exists(other => Vector2.Distance(other, place) < (behind ? 1 : 0.8f)))
                continue;
            taken.Add(place);
            float kind = random.NextSingle(), scale = Between(0.8f, 1.05f);
            props.Add(place.X, place.Y, m =>
            {
                if (behind)
                    m.Tree(place.X, GroundHeight, place.Y, scale, kind < 0.45f ? Nature.TreeKind.Round : kind < 0.8f ? Nature.TreeKind.Fir : Nature.TreeKind.Blossom);
                else if (kind < 0.75f)
                    m.Bush(place.X, GroundHeight, place.Y, scale, kind < 0.4f ? Leaf : DarkLeaf, kind < 0.25f ? Blossom : kind < 0.5f ? Cream : null);
                else
                    m.Boulder(place.X, GroundHeight, place.Y, scale * 0.8f);
            });
        }
        props.Add(-6, 0, m => m.Tree(-5.9f, GroundHeight, -0.45f, 0.9f));
        props.Add(7, 0, m => m.Tree(7.1f, GroundHeight, -0.3f, 0.9f, Nature.TreeKind.Autumn));
        foreach (var (x, z, scale) in new[] { (-6.6f, -0.1f, 1.5f), (6.4f, 0.2f, 1.5f), (-2.3f, -0.2f, 0.9f), (2.4f, 0.1f, 0.9f) })
        {
            props.Add(x, z, m =>
            {
                m.Boulder(x, GroundHeight, z, scale);
                m.Bush(x + 0.75f * scale, GroundHeight, z + 0.3f, 0.8f, Leaf, Cream);
                m.Bush(x - 0.7f * scale, GroundHeight, z + 0.2f, 0.7f, DarkLeaf);
            });
        }
        foreach (float lane in BridgeLanes)
        {
            foreach (int side in Fittings.Sides)
            {
                props.Add(side * 2.35f, lane, m =>
                {
                    m.Lamp(side * 2.35f, GroundHeight, lane - 1.45f);
                    m.Lamp(side * 2.35f, GroundHeight, lane + 1.45f);
                });
            }
        }
        for (int i = 0; i < 24; i++)
        {
            var place = banks[i % 2].Edge(Between(0, MathF.Tau), 0.35f);
            float scale = Between(0.6f, 1.2f);
            if (MathF.Abs(place.X) > 1.4f)
                props.Add(place.X, place.Y, m => m.Boulder(place.X, -0.15f, place.Y, scale));
        }
    }

    private static SKImage Paint()
    {
        using var painter = new GroundPainter(Size, 0x70AB3E, seed: 9);
        var canvas = painter.Canvas;
        using (var light = Fill(0x86BE4A, 165))
        {
            // A faint chequer helps to judge distances.
            for (int column = -9; column < 9; column++)
            {
                for (int row = -5; row < 5; row++)
                {
                    if (((column + row) & 1) == 0)
                        canvas.DrawRoundRect(new SKRect(column * 1.9f + 0.03f, row * 1.7f + 0.03f, column * 1.9f + 1.87f, row * 1.7f + 1.67f), 0.18f, 0.18f, light);
                }
            }
        }
        painter.Grass(new(-17, -8, 17, 8.4f), 0x5F9A36, 0x98CC52, 60, 1900);

        using var ways = new SKPath();
        foreach (int side in Fittings.Sides)
        {
            foreach (float lane in BridgeLanes)
            {
                ways.MoveTo(side * 11.6f, 0.5f);
                ways.CubicTo(side * 9.6f, 0.9f, side * 8.6f, lane, side * 6.0f, lane);
                ways.LineTo(side * 1.2f, lane);
            }
        }
        using (var road = painter.Road(ways, 1.62f))
        {
            painter.Within(road, () =>
            {
                Rgb[] pebbles = [0xF4DEB4, 0xD2AC78, 0xEBD0A0];
                for (int i = 0; i < 900; i++)
                {
                    using var pebble = Fill(pebbles[i % 3], 200);
                    canvas.DrawOval(painter.Random(-14, 14), painter.Random(-5, 5), painter.Random(0.06f, 0.2f), painter.Random(0.05f, 0.13f), pebble);
                }
            });
        }
        foreach (int side in Fittings.Sides)
        {
            using (var mortar = Fill(0xC0A582))
                canvas.DrawOval(side * 11.3f, 0.1f, 1.9f, 2.6f, mortar);
            using var yard = new SKPath();
            yard.AddOval(new(side * 11.3f - 1.75f, -2.35f, side * 11.3f + 1.75f, 2.55f));
            painter.Paving(yard, 0xF0DEBE, 0.44f);
        }
        foreach (var bank in banks)
        {
            using var outline = bank.Outline(0.05f);
            painter.Rim(outline, 0xACDC60, 0.45f);
        }
        return painter.Finish();
    }
}
