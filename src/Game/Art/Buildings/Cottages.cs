/*
 * Shapes three things out of simple solids: a lighthouse, a house with a choice of roof direction
 * and a staked-out empty plot. Each method extends MeshBuilder, adds its parts to the builder it
 * is given and returns nothing. They do not call one another, and their coordinates are written
 * around the builder's current origin.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What belongs to the island and not to the player.</summary>
public static class Cottages
{
    public static void Lighthouse(this MeshBuilder m)
    {
        m.Cylinder(0, -0.2f, 0, 1.15f, 1.0f, 0.5f, 10, Stone, 0.06f);
        // Six radii serve five sections, since section i narrows from radii[i] to radii[i + 1] and
        // must meet the next without a step. The sections end at 0.3 + 5 * 0.62 = 3.4, where the
        // slab above them begins.
        float[] radii = [0.82f, 0.76f, 0.70f, 0.64f, 0.58f, 0.53f];
        for (int i = 0; i < 5; i++)
            m.Cylinder(0, 0.3f + i * 0.62f, 0, radii[i], radii[i + 1], 0.62f, 14, i % 2 == 0 ? White : Red);
        m.Cylinder(0, 3.4f, 0, 0.8f, 0.8f, 0.12f, 14, Stone, 0.03f);
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            m.Cylinder(cos * 0.74f, 3.5f, sin * 0.74f, 0.02f, 0.02f, 0.3f, 4, DarkIron);
            if (i % 2 == 0)
                m.Cylinder(cos * 0.42f, 3.5f, sin * 0.42f, 0.03f, 0.03f, 0.58f, 4, DarkIron);
        }
        m.Glow = 1.2f;
        m.Cylinder(0, 3.5f, 0, 0.38f, 0.38f, 0.55f, 10, 0xFFE9A0);
        m.Glow = 0;
        m.ConeRoof(0, 4.05f, 0, 0.62f, 0.7f, 10, Red);
        m.Knob(0, 4.8f, 0, 0.08f);
        m.Door(0, 0.3f, 0.78f, 0.5f, 0.85f);
    }

    public static void House(this MeshBuilder m, Rgb roof, bool gableInFront = false)
    {
        m.Plinth(2.2f, 1.9f, 0.16f);
        using var _floor = m.At(0, 0.16f, 0);
        m.Box(0, 0, 0, 1.85f, 1.15f, 1.55f, Wall, 0.03f);
        m.TimberFrame(1.85f, 1.15f, 1.55f, Wood, 0.12f);
        // With the gable in front the roof is turned by 90 degrees, so width and depth swap: 1.55
        // by 1.85 still covers walls of 1.85 by 1.55. It starts 0.02 below the wall tops, leaving
        // no slit.
        using (m.At(0, 1.13f, 0, gableInFront ? 90 : 0))
            m.GableRoof(gableInFront ? 1.55f : 1.85f, gableInFront ? 1.85f : 1.55f, 0.95f, roof, Wall, DarkWood, 0.24f, 0.1f);
        m.Door(-0.4f, 0, 0.78f, 0.42f, 0.8f);
        m.Window(0.42f, 0.4f, 0.78f, 0.34f, 0.38f, 0, White, 0x3E9C8C);
        m.Window(0.93f, 0.4f, 0, 0.34f, 0.38f, 90, White, 0x3E9C8C);
        m.Chimney(0.5f, 1.4f, -0.35f);
    }

    /// <summary>A staked-out place where something can be built.</summary>
    public static void BuildingPlot(this MeshBuilder m)
    {
        m.Box(0, -0.1f, 0, 2.9f, 0.18f, 2.5f, 0xB98B5C, 0.05f);
        m.Box(0, -0.05f, 0, 2.6f, 0.17f, 2.2f, 0xCFA574, 0.03f);
        foreach (int side in Sides)
        {
            foreach (int front in Sides)
            {
                m.Box(side * 1.35f, 0, front * 1.15f, 0.14f, 0.55f, 0.14f, LightWood);
                m.Ball(side * 1.35f, 0.6f, front * 1.15f, 0.09f, 0.09f, 0.09f, Red, 0);
            }
            m.Box(0, 0.38f, side * 1.15f, 2.7f, 0.035f, 0.035f, White);
            m.Box(side * 1.35f, 0.38f, 0, 0.035f, 0.035f, 2.3f, White);
        }
        m.Box(0, 0, 0.1f, 0.12f, 0.95f, 0.12f, Wood, 0.02f);
        m.Box(0, 0.55f, 0.18f, 1.05f, 0.62f, 0.1f, LightWood, 0.04f);
        // The two bars form a plus: 0.62 + 0.46 / 2 and 0.785 + 0.13 / 2 both give a centre at
        // 0.85.
        m.Box(0, 0.62f, 0.24f, 0.13f, 0.46f, 0.04f, 0x5DBB3A, 0.01f);
        m.Box(0, 0.785f, 0.24f, 0.46f, 0.13f, 0.04f, 0x5DBB3A, 0.01f);
        m.Crate(0.85f, 0.05f, -0.4f, 0.45f, 20);
        m.Box(-0.7f, 0.1f, -0.5f, 1.0f, 0.12f, 0.16f, LightWood, 0, 12);
        m.Box(-0.72f, 0.2f, -0.45f, 1.0f, 0.12f, 0.16f, Wood, 0, -6);
    }
}
