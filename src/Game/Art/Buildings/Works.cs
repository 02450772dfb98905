using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What stands where something is being built.</summary>
public static class Works
{
    /// <summary>Half-built walls inside a scaffold.</summary>
    public static void BuildingSite(this MeshBuilder m)
    {
        m.Plinth(3.0f, 2.6f, 0.2f);
        m.Seed(4);
        m.ColourSpread = 0.08f;
        for (int row = 0; row < 3; row++)
        {
            for (int i = 0; i < 6 - row; i++)
            {
                m.Box(-1.1f + i * 0.42f, 0.2f + row * 0.27f, -0.85f, 0.4f, 0.25f, 0.3f, 0xD98A5C);
                if (i < 4 - row)
                    m.Box(1.1f, 0.2f + row * 0.27f, -0.6f + i * 0.42f, 0.3f, 0.25f, 0.4f, 0xD98A5C);
            }
        }
        m.ColourSpread = 0;
        m.Scaffold(new(3.0f, 1.9f, 2.6f));
        for (int i = 0; i < 5; i++)
            m.Box(-0.7f, 0.2f + i / 2 * 0.13f, 0.75f + i % 2 * 0.2f, 1.1f, 0.12f, 0.17f, i % 2 == 0 ? LightWood : Wood, 0, 8);
        m.Barrel(0.5f, 0.2f, 0.7f, 0.8f);
        m.Sack(0.95f, 0.2f, 0.8f);
    }

    /// <summary>Poles and boards along the front and the right side of something this large.</summary>
    public static void Scaffold(this MeshBuilder m, Vector3 size)
    {
        float x = size.X / 2 + 0.12f, z = size.Z / 2 + 0.12f, high = MathF.Max(1.6f, size.Y * 0.85f);
        foreach (var (px, pz) in new[] { (-x, z), (0, z), (x, z), (x, 0), (x, -z) })
            m.Cylinder(px, -0.05f, pz, 0.06f, 0.05f, high + 0.3f, 5, LightWood);
        for (float y = 0.85f; y < high; y += 0.95f)
        {
            m.Box(0, y, z, size.X + 0.5f, 0.07f, 0.36f, Board);
            m.Box(x, y, 0, 0.36f, 0.07f, size.Z + 0.5f, Board);
            m.Box(0, y + 0.38f, z + 0.14f, size.X + 0.3f, 0.05f, 0.04f, LightWood);
        }
        foreach (int side in Sides)
            m.Tube(new(-x * 0.5f + side * 0.14f, 0, z + 0.6f), new(-x * 0.5f + side * 0.14f, high * 0.7f, z + 0.15f), 0.035f, 0.035f, 4, DarkWood);
        for (int rung = 1; rung < 6; rung++)
            m.Box(-x * 0.5f, high * 0.7f * rung / 6, z + 0.6f - 0.45f * rung / 6, 0.3f, 0.04f, 0.05f, DarkWood);
    }
}
