using Velmor.Art;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>What grows on fight fields, or has always lain there.</summary>
internal static class FieldGrowth
{
    public static void Spikes(this MeshBuilder m, Rgb stone, float reach)
    {
        foreach (var (x, z, share) in new[] { (0f, -0.1f, 1f), (0.55f, 0.25f, 0.6f), (-0.5f, 0.3f, 0.7f), (0.1f, 0.6f, 0.4f) })
            m.Lathe(x * reach, -0.05f, z * reach,
                [(reach * 0.52f * share, 0), (reach * 0.3f * share, reach * share), (0, reach * 2.5f * share)],
                7, stone * (0.9f + share * 0.15f));
    }

    public static void Columns(this MeshBuilder m, Rgb stone, float reach)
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

    public static void Fern(this MeshBuilder m)
    {
        for (int i = 0; i < 8; i++)
            m.Leaf(new(0, 0.05f, 0), 0.75f, i * 45, 40 - i % 2 * 18, i % 2 == 0 ? 0x4FA53B : 0x7CC24A);
    }

    public static void Flowers(this MeshBuilder m)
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

    public static void Mushrooms(this MeshBuilder m)
    {
        foreach (var (x, z, size, cap) in new[] { (0f, 0f, 1f, 0xE4553B), (0.32f, 0.16f, 0.6f, 0xF2913D), (-0.26f, 0.2f, 0.7f, 0xB87AF0) })
        {
            m.Cylinder(x, 0, z, 0.1f * size, 0.07f * size, 0.36f * size, 6, Cloth);
            m.Lathe(x, 0.3f * size, z, [(0.28f * size, 0), (0.24f * size, 0.12f * size), (0, 0.24f * size)], 9, cap, true);
            m.Ball(x + 0.1f * size, 0.47f * size, z + 0.1f * size, 0.05f, 0.03f, 0.05f, White, 0);
        }
    }

    public static void Ember(this MeshBuilder m)
    {
        m.Boulder(0, 0, 0, 0.8f, 0x55444A);
        m.Glow = 1.1f;
        m.Ball(0.12f, 0.2f, 0.14f, 0.2f, 0.12f, 0.2f, 0xFF7A1E, 0);
        m.Glow = 0;
    }

    public static void Vent(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.7f, 0), (0.4f, 0.42f), (0.28f, 0.4f), (0.22f, 0.2f), (0, 0.2f)], 9, 0x5C4A52, false, [0x5C4A52, 0x76605F, 0xB04A20, 0xFF9030]);
        m.Attach(0, 0.45f, 0, new SmokePart(0x9A8C90, 1.6f));
    }

    public static void Bones(this MeshBuilder m)
    {
        for (int i = 0; i < 4; i++)
            m.Tube(new(-0.3f, 0, -0.3f + i * 0.22f), new(-0.05f, 0.5f, -0.3f + i * 0.22f), 0.05f, 0.03f, 5, 0xF2E8D4);
        m.Tube(new(-0.3f, 0.06f, -0.45f), new(-0.3f, 0.06f, 0.55f), 0.06f, 0.05f, 5, 0xE8DCC4);
        m.Ball(0.35f, 0.2f, 0.3f, 0.24f, 0.22f, 0.24f, 0xF8F0E0);
        foreach (int side in Sides)
            m.Ball(0.35f + side * 0.1f, 0.22f, 0.5f, 0.06f, 0.07f, 0.05f, Dark, 0);
    }
}
