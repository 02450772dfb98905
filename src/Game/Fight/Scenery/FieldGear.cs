using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>What somebody has left on fight fields.</summary>
internal static class FieldGear
{
    public static void Fire(this MeshBuilder m, bool bowl)
    {
        m.Cylinder(0, 0, 0, bowl ? 0.2f : 0.07f, 0.06f, 1.0f, 6, bowl ? DarkIron : DarkWood);
        m.Lathe(0, 0.95f, 0, [(0.08f, 0), (bowl ? 0.34f : 0.16f, 0.18f), (0.05f, 0.16f)], 8, DarkIron);
        m.Glow = 1.1f;
        m.Lathe(0, 1.08f, 0, [(bowl ? 0.26f : 0.14f, 0), (bowl ? 0.22f : 0.13f, 0.16f), (0, bowl ? 0.62f : 0.42f)], 6, 0xFF9A2A);
        m.Lathe(0.02f, 1.1f, 0.08f, [(0.1f, 0), (0, 0.3f)], 5, 0xFFE27A);
        m.Glow = 0;
    }

    public static void Cart(this MeshBuilder m)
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

    public static void Cannon(this MeshBuilder m)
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

    public static void Anchor(this MeshBuilder m)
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

    public static void Rope(this MeshBuilder m)
    {
        for (int i = 0; i < 3; i++)
            m.Lathe(0, i * 0.1f, 0, [(0.36f - i * 0.03f, 0), (0.4f - i * 0.03f, 0.05f), (0.36f - i * 0.03f, 0.1f), (0.2f, 0.1f)],
                11, i % 2 == 0 ? 0xE0C48C : 0xCDAF76);
    }

    public static void Signpost(this MeshBuilder m)
    {
        m.Box(0, 0, 0, 0.13f, 1.4f, 0.13f, Wood, 0.02f);
        using (m.At(0.2f, 1.05f, 0.08f))
            m.Extrude([new(-0.5f, -0.14f), new(0.35f, -0.14f), new(0.55f, 0), new(0.35f, 0.14f), new(-0.5f, 0.14f)], 0.08f, LightWood);
        using (m.At(-0.15f, 0.68f, 0.08f))
            m.Extrude([new(-0.5f, 0), new(-0.32f, -0.12f), new(0.45f, -0.12f), new(0.45f, 0.12f), new(-0.32f, 0.12f)], 0.08f, 0xE0B074);
    }

    public static void Shell(this MeshBuilder m)
    {
        for (int i = 0; i < 5; i++)
        {
            using (m.Turned(0, 0.04f, 0, -20, 0, (i - 2) * 26))
                m.TaperedBox(0, 0, 0, 0.05f, 0.08f, 0.2f, 0.05f, 0.42f, i % 2 == 0 ? 0xFFB8A8 : 0xFFD8C8, 0.02f);
        }
    }

    public static void Umbrella(this MeshBuilder m)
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

    public static void Totem(this MeshBuilder m)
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
