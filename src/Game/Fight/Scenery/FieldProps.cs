using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Rules.Fight.Arenas;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>What stands on fight fields, by the names that arenas use.</summary>
internal static class FieldProps
{
    /// <summary>Something in the way; it fills the outline that units walk around.</summary>
    public static void Add(SceneryBuilder props, Obstacle obstacle)
    {
        var (least, most) = (obstacle.Outline[0], obstacle.Outline[0]);
        foreach (var point in obstacle.Outline)
            (least, most) = (Vector2.Min(least, point), Vector2.Max(most, point));
        var (middle, size) = ((least + most) / 2, most - least);
        props.Add(middle.X, FightField.GroundHeight, -middle.Y, 0, m => Block(m, obstacle.Kind, size.X, size.Y));
    }

    /// <summary>Fills the strips behind and before the fight, where nobody walks.</summary>
    public static void AddEdges(SceneryBuilder props, FieldTheme theme, FieldLand land)
    {
        var random = new Random(5);
        for (float x = -18.6f; x < 18.6f; x += 1.15f)
        {
            foreach (int side in Sides)
            {
                float px = x + random.NextSingle() * 0.7f, pz = side * (9.2f + random.NextSingle() * 0.5f), size = 0.6f + random.NextSingle() * 0.4f;
                string[] kinds = side < 0 ? theme.Behind : theme.Before;
                string kind = kinds[random.Next(kinds.Length)];
                if (!land.IsInRiver(px, pz))
                    props.Add(px, FightField.GroundHeight, pz, 0, m => Decorate(m, kind, size));
            }
        }
    }

    /// <summary>The low wall along a ship's deck.</summary>
    public static void AddRails(SceneryBuilder props)
    {
        foreach (int side in Sides)
        {
            for (float x = -19; x < 19; x += 2)
            {
                if (MathF.Abs(x + 1) < 2.4f)
                    continue;
                float left = x;
                props.Add(left, side * 9.6f, m =>
                {
                    m.Box(left + 1, 0.85f, side * 9.65f, 2, 0.6f, 0.16f, 0xB4743F);
                    m.Box(left + 1, 1.45f, side * 9.65f, 2.02f, 0.12f, 0.3f, LightWood);
                    m.Box(left, 0.8f, side * 9.6f, 0.2f, 0.85f, 0.3f, DarkWood);
                });
            }
        }
    }

    public static void Decorate(MeshBuilder m, string kind, float size)
    {
        using var _size = m.At(0, 0, 0, 0, size);
        switch (kind)
        {
            case "tree": m.Tree(0, 0, 0); break;
            case "pine": m.Tree(0, 0, 0, 1, Nature.TreeKind.Fir); break;
            case "blossom": m.Tree(0, 0, 0, 1, Nature.TreeKind.Blossom); break;
            case "palm": m.Palm(0, 0, 0); break;
            case "bush": m.Bush(0, 0, 0, 1, Palette.Leaf, Cream); break;
            case "fern": Fern(m); break;
            case "flowers": Flowers(m); break;
            case "mushroom": Mushrooms(m); break;
            case "rock": m.Boulder(0, 0, 0); break;
            case "basalt": Columns(m, 0x5C4A52, 0.8f); break;
            case "stalagmite": Spikes(m, 0x8C84A4, 0.9f); break;
            case "crystal": m.Crystals(); break;
            case "ember": Ember(m); break;
            case "vent": Vent(m); break;
            case "bones": Bones(m); break;
            case "lamp": m.Lamp(0, 0, 0); break;
            case "lantern" or "torch" or "brazier": Fire(m, kind == "brazier"); break;
            case "barrel": m.Barrel(0, 0, 0); break;
            case "crate": m.Crate(0, 0, 0, 0.6f); break;
            case "chest": m.Chest(); break;
            case "cart": Cart(m); break;
            case "cannon": Cannon(m); break;
            case "anchor": Anchor(m); break;
            case "rope": Rope(m); break;
            case "flag": m.Flag(0, 0, 0, 2.2f, Gold); break;
            case "fence": m.Fence(new(-0.9f, 0, 0), new(0.9f, 0, 0)); break;
            case "haystack": m.HayBale(0, 0, 0); break;
            case "signpost": Signpost(m); break;
            case "shell": Shell(m); break;
            case "umbrella": Umbrella(m); break;
            case "totem": Totem(m); break;
            case "cottage": m.House(0xD8693E); break;
            default: m.Boulder(0, 0, 0); break;
        }
    }

    private static void Block(MeshBuilder m, string kind, float width, float depth)
    {
        float half = MathF.Min(width, depth) / 2;
        m.Seed((int)(width * 100));
        switch (kind)
        {
            case "pond" or "pool":
                Pond(m, width / 2, depth / 2);
                break;
            case "house":
                // Low, so that whoever fights behind it is seen.
                using (m.Scaled(1, 0.68f, 1))
                    m.House(0xE4703E);
                break;
            case "hedge":
                m.Box(0, -0.05f, 0, width, 0.75f, depth, 0x5FA53C, 0.12f);
                for (int i = 0; i < 6; i++)
                    m.Ball(m.Random(-0.4f, 0.4f) * width, 0.72f, (i / 5f - 0.5f) * depth * 0.9f, 0.09f, 0.07f, 0.09f, i % 2 == 0 ? Blossom : White, 0);
                break;
            case "well":
                m.Lathe(0, 0, 0, [(half, 0), (half, 0.55f), (half * 0.76f, 0.55f), (half * 0.76f, 0.2f), (0, 0.2f)], 12, Stone, false, [Stone, Step, DarkStone, 0x3A8CB0]);
                foreach (int side in Sides)
                    m.Box(side * half * 0.88f, 0, 0, 0.13f, 1.2f, 0.13f, Wood);
                using (m.At(0, 1.15f, 0))
                    m.GableRoof(half * 2, 0.8f, 0.4f, Red, Board, DarkWood, 0.15f, 0.08f);
                break;
            case "mast":
                m.Cylinder(0, -0.1f, 0, 0.36f, 0.26f, 5.2f, 9, Wood);
                m.Cylinder(0, 0, 0, half, half * 0.9f, 0.3f, 10, DarkWood);
                m.Cylinder(0, 1.2f, 0, 0.37f, 0.36f, 0.14f, 9, Gold);
                break;
            case "hatch":
                m.Box(0, -0.05f, 0, width, 0.3f, depth, DarkWood, 0.05f);
                m.Box(0, 0.18f, 0, width - 0.3f, 0.1f, depth - 0.3f, 0x2E2028);
                for (int i = 1; i < 5; i++)
                {
                    m.Box((i / 5f - 0.5f) * (width - 0.3f), 0.24f, 0, 0.09f, 0.08f, depth - 0.3f, LightWood);
                    m.Box(0, 0.24f, (i / 5f - 0.5f) * (depth - 0.3f), width - 0.3f, 0.08f, 0.09f, LightWood);
                }
                break;
            case "wreck":
                Wreck(m, width, depth);
                break;
            case "stalagmite":
                Spikes(m, 0x8C84A4, half);
                break;
            case "basalt":
                Columns(m, 0x5C4A52, half);
                break;
            default:
                m.Ball(0, 0.15f, 0, width * 0.46f, half * 0.95f, depth * 0.46f, Rock, 2, false, 0.10f, 0.45f);
                m.Ball(width * 0.3f, 0.05f, depth * 0.3f, half * 0.5f, half * 0.4f, half * 0.5f, Rock * 0.94f, 1, false, 0.14f, 0.4f);
                m.Bush(-width * 0.38f, 0, depth * 0.38f, 0.7f);
                break;
        }
    }

    private static void Pond(MeshBuilder m, float halfWidth, float halfDepth)
    {
        using (m.Scaled(halfWidth, 1, halfDepth))
        {
            m.Lathe(0, 0, 0, [(1, 0), (0.98f, 0.08f), (0.86f, 0.07f), (0.82f, 0.03f), (0, 0.03f)], 18, Water, false, [0xC4AC84, 0xD8C09A, 0xA08C68, Water]);
            m.Glow = 0.15f;
            m.Lathe(0.05f, 0.035f, 0.05f, [(0.6f, 0), (0, 0.004f)], 14, 0x8FE6F0);
            m.Glow = 0;
        }
        for (int i = 0; i < 3; i++)
            m.Cylinder(m.Random(-0.5f, 0.5f) * halfWidth, 0.05f, m.Random(-0.5f, 0.5f) * halfDepth, 0.2f, 0.2f, 0.03f, 8, 0x5FB03A);
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.3f + 0.4f);
            m.Boulder(sin * halfWidth, -0.05f, cos * halfDepth, 0.45f);
        }
    }

    private static void Wreck(MeshBuilder m, float width, float depth)
    {
        m.Box(0, -0.1f, 0, width * 0.8f, 0.3f, depth * 0.5f, 0x7A5236, 0.1f, 14);
        for (int i = 0; i < 7; i++)
        {
            float x = (i / 6f - 0.5f) * width * 0.82f, rise = 1.5f - MathF.Abs(i - 3) * 0.24f;
            foreach (int side in Sides)
            {
                m.Tube(new(x, 0, side * depth * 0.2f), new(x, rise * 0.6f, side * depth * 0.42f), 0.1f, 0.09f, 5, 0x8A5C3A);
                if (side < 0 || i % 3 != 1)
                    m.Tube(new(x, rise * 0.6f, side * depth * 0.42f), new(x, rise, side * depth * 0.36f), 0.09f, 0.05f, 5, 0x9A6C46);
            }
        }
        foreach (float y in new[] { 0.35f, 0.65f })
            m.Box(0, y, -depth * 0.42f, width * 0.8f, 0.22f, 0.08f, 0xA87A50);
        m.Tube(new(0.2f, 0.1f, 0), new(0.9f, 2.6f, -0.3f), 0.13f, 0.08f, 6, Wood);
        m.Box(0.72f, 1.9f, -0.2f, 1.5f, 0.08f, 0.08f, DarkWood, 0, 20);
    }

    private static void Spikes(MeshBuilder m, Rgb stone, float reach)
    {
        foreach (var (x, z, share) in new[] { (0f, -0.1f, 1f), (0.55f, 0.25f, 0.6f), (-0.5f, 0.3f, 0.7f), (0.1f, 0.6f, 0.4f) })
            m.Lathe(x * reach, -0.05f, z * reach, [(reach * 0.52f * share, 0), (reach * 0.3f * share, reach * share), (0, reach * 2.5f * share)], 7, stone * (0.9f + share * 0.15f));
    }

    private static void Columns(MeshBuilder m, Rgb stone, float reach)
    {
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = MathF.Sqrt(i / 9f) * reach * 0.85f;
            m.Cylinder(cos * away, -0.1f, sin * away, reach * 0.3f, reach * 0.3f, reach * (2.1f - i * 0.17f), 6, stone * m.Random(0.9f, 1.15f));
        }
        m.Glow = 0.9f;
        m.Box(reach * 0.2f, 0, reach * 0.9f, reach * 0.7f, 0.05f, 0.1f, 0xFF7A20);
        m.Glow = 0;
    }

    private static void Fern(MeshBuilder m)
    {
        for (int i = 0; i < 8; i++)
            m.Leaf(new(0, 0.05f, 0), 0.75f, i * 45, 40 - i % 2 * 18, i % 2 == 0 ? 0x4FA53B : 0x7CC24A);
    }

    private static void Flowers(MeshBuilder m)
    {
        Rgb[] petals = [Blossom, Cream, 0xB87AF0, White];
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = 0.16f * MathF.Sqrt(i);
            m.Box(cos * away, 0, sin * away, 0.03f, 0.2f, 0.03f, DarkLeaf);
            m.Ball(cos * away, 0.24f, sin * away, 0.08f, 0.06f, 0.08f, petals[i % 4], 0);
        }
    }

    private static void Mushrooms(MeshBuilder m)
    {
        foreach (var (x, z, size, cap) in new[] { (0f, 0f, 1f, 0xE4553B), (0.32f, 0.16f, 0.6f, 0xF2913D), (-0.26f, 0.2f, 0.7f, 0xB87AF0) })
        {
            m.Cylinder(x, 0, z, 0.1f * size, 0.07f * size, 0.36f * size, 6, Cloth);
            m.Lathe(x, 0.3f * size, z, [(0.28f * size, 0), (0.24f * size, 0.12f * size), (0, 0.24f * size)], 9, cap, true);
            m.Ball(x + 0.1f * size, 0.47f * size, z + 0.1f * size, 0.05f, 0.03f, 0.05f, White, 0);
        }
    }

    private static void Ember(MeshBuilder m)
    {
        m.Boulder(0, 0, 0, 0.8f, 0x55444A);
        m.Glow = 1.1f;
        m.Ball(0.12f, 0.2f, 0.14f, 0.2f, 0.12f, 0.2f, 0xFF7A1E, 0);
        m.Glow = 0;
    }

    private static void Vent(MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.7f, 0), (0.4f, 0.42f), (0.28f, 0.4f), (0.22f, 0.2f), (0, 0.2f)], 9, 0x5C4A52, false, [0x5C4A52, 0x76605F, 0xB04A20, 0xFF9030]);
        m.Attach(0, 0.45f, 0, new SmokePart(0x9A8C90, 1.6f));
    }

    private static void Bones(MeshBuilder m)
    {
        for (int i = 0; i < 4; i++)
            m.Tube(new(-0.3f, 0, -0.3f + i * 0.22f), new(-0.05f, 0.5f, -0.3f + i * 0.22f), 0.05f, 0.03f, 5, 0xF2E8D4);
        m.Tube(new(-0.3f, 0.06f, -0.45f), new(-0.3f, 0.06f, 0.55f), 0.06f, 0.05f, 5, 0xE8DCC4);
        m.Ball(0.35f, 0.2f, 0.3f, 0.24f, 0.22f, 0.24f, 0xF8F0E0);
        foreach (int side in Sides)
            m.Ball(0.35f + side * 0.1f, 0.22f, 0.5f, 0.06f, 0.07f, 0.05f, Dark, 0);
    }

    private static void Fire(MeshBuilder m, bool bowl)
    {
        m.Cylinder(0, 0, 0, bowl ? 0.2f : 0.07f, 0.06f, 1.0f, 6, bowl ? DarkIron : DarkWood);
        m.Lathe(0, 0.95f, 0, [(0.08f, 0), (bowl ? 0.34f : 0.16f, 0.18f), (0.05f, 0.16f)], 8, DarkIron);
        m.Glow = 1.1f;
        m.Lathe(0, 1.08f, 0, [(bowl ? 0.26f : 0.14f, 0), (bowl ? 0.22f : 0.13f, 0.16f), (0, bowl ? 0.62f : 0.42f)], 6, 0xFF9A2A);
        m.Lathe(0.02f, 1.1f, 0.08f, [(0.1f, 0), (0, 0.3f)], 5, 0xFFE27A);
        m.Glow = 0;
    }

    private static void Cart(MeshBuilder m)
    {
        m.TaperedBox(0, 0.25f, 0, 1.1f, 0.7f, 1.3f, 0.85f, 0.45f, Wood, 0.04f);
        m.Ball(0, 0.68f, 0, 0.5f, 0.22f, 0.34f, Orange, 1, false, 0.12f);
        foreach (int side in Sides)
        {
            foreach (int end in Sides)
            {
                using (m.Turned(end * 0.36f, 0.2f, side * 0.42f, side * 90, 0, 0))
                    m.Cylinder(0, -0.04f, 0, 0.2f, 0.2f, 0.1f, 9, DarkWood);
            }
        }
    }

    private static void Cannon(MeshBuilder m)
    {
        m.Box(0, 0.12f, -0.1f, 0.5f, 0.28f, 0.8f, Wood, 0.04f);
        m.Tube(new(0, 0.5f, -0.45f), new(0, 0.6f, 0.62f), 0.2f, 0.15f, 9, 0x4C4A5C);
        m.Tube(new(0, 0.59f, 0.55f), new(0, 0.605f, 0.72f), 0.2f, 0.2f, 9, DarkIron);
        foreach (int side in Sides)
        {
            using (m.Turned(side * 0.27f, 0.16f, 0.12f, 0, 0, -90 * side))
                m.Cylinder(0, 0, 0, 0.17f, 0.17f, 0.09f, 8, DarkWood);
        }
    }

    private static void Anchor(MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0.1f, 0, -28, 0, 14);
        m.Box(0, 0, 0, 0.14f, 1.3f, 0.14f, DarkIron, 0.03f);
        m.Box(0, 1.05f, 0, 0.75f, 0.12f, 0.12f, DarkIron, 0.03f);
        foreach (int side in Sides)
        {
            m.Tube(new(0, 0.04f, 0), new(side * 0.42f, 0.2f, 0), 0.08f, 0.07f, 6, DarkIron);
            m.Tube(new(side * 0.42f, 0.2f, 0), new(side * 0.5f, 0.5f, 0), 0.1f, 0.01f, 6, DarkIron);
        }
    }

    private static void Rope(MeshBuilder m)
    {
        for (int i = 0; i < 3; i++)
            m.Lathe(0, i * 0.1f, 0, [(0.36f - i * 0.03f, 0), (0.4f - i * 0.03f, 0.05f), (0.36f - i * 0.03f, 0.1f), (0.2f, 0.1f)], 11, i % 2 == 0 ? 0xE0C48C : 0xCDAF76);
    }

    private static void Signpost(MeshBuilder m)
    {
        m.Box(0, 0, 0, 0.13f, 1.4f, 0.13f, Wood, 0.02f);
        using (m.At(0.2f, 1.05f, 0.08f))
            m.Extrude([new(-0.5f, -0.14f), new(0.35f, -0.14f), new(0.55f, 0), new(0.35f, 0.14f), new(-0.5f, 0.14f)], 0.08f, LightWood);
        using (m.At(-0.15f, 0.68f, 0.08f))
            m.Extrude([new(-0.5f, 0), new(-0.32f, -0.12f), new(0.45f, -0.12f), new(0.45f, 0.12f), new(-0.32f, 0.12f)], 0.08f, 0xE0B074);
    }

    private static void Shell(MeshBuilder m)
    {
        for (int i = 0; i < 5; i++)
        {
            using (m.Turned(0, 0.04f, 0, -20, 0, (i - 2) * 26))
                m.TaperedBox(0, 0, 0, 0.05f, 0.08f, 0.2f, 0.05f, 0.42f, i % 2 == 0 ? 0xFFB8A8 : 0xFFD8C8, 0.02f);
        }
    }

    private static void Umbrella(MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0, 0, 8, 0, -10);
        m.Cylinder(0, 0, 0, 0.05f, 0.05f, 1.7f, 5, White);
        const int Panels = 10;
        for (int i = 0; i < Panels; i++)
        {
            Vector3 On(int panel)
            {
                var (sin, cos) = MathF.SinCos(panel * MathF.Tau / Panels);
                return new(cos * 1.1f, 1.35f, sin * 1.1f);
            }
            m.Triangle(On(i), On(i + 1), new(0, 1.85f, 0), Vector3.Zero, i % 2 == 0 ? Red : White);
        }
        m.Ball(0, 1.88f, 0, 0.07f, 0.07f, 0.07f, Gold, 0);
    }

    private static void Totem(MeshBuilder m)
    {
        Rgb[] colours = [Wood, Teal, Orange];
        for (int i = 0; i < 3; i++)
        {
            m.Cylinder(0, i * 0.55f, 0, 0.3f, 0.28f, 0.52f, 8, colours[i]);
            m.Eye(-0.1f, i * 0.55f + 0.32f, 0.27f, 0.08f);
            m.Eye(0.1f, i * 0.55f + 0.32f, 0.27f, 0.08f);
            m.Box(0, i * 0.55f + 0.08f, 0.27f, 0.26f, 0.08f, 0.05f, Cloth);
        }
    }
}
