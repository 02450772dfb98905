using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Where the world ends: the corner of a checked table cloth, with a fork that nobody could lift.</summary>
public static class TableEdge
{
    private const int Checks = 13;

    /// <summary>Checks beyond the corner of the map, or the cloth's own edge would show there.</summary>
    private const int Beyond = 6;
    private const float Check = 1.5f;

    /// <summary>The map's corner lies in the middle. From there the cloth reaches to -x and +z, down into the sea.</summary>
    public static void ClothCorner(this MeshBuilder m)
    {
        for (int x = -Beyond; x < Checks; x++)
        {
            for (int z = -Beyond; x + z < Checks; z++)
            {
                Rgb colour = (x + z) % 2 != 0 ? 0xF08A80 : x % 2 == 0 ? 0xD8453C : 0xFFF8EC;
                m.Quad(On(x, z), On(x + 1, z), On(x + 1, z + 1), On(x, z + 1), new(0, -9, 0), colour);
            }
        }
    }

    public static void GiantFork(this MeshBuilder m)
    {
        m.Tube(new(0, 0.3f, 0), new(0, 0.4f, 6.4f), 0.2f, 0.34f, 10, Steel);
        m.Ball(0, 0.4f, 6.4f, 0.42f, 0.28f, 0.6f, Steel, 2);
        m.Ball(0, 0.34f, -0.5f, 0.85f, 0.2f, 0.9f, Steel, 2);
        for (int tine = 0; tine < 4; tine++)
        {
            float x = (tine - 1.5f) * 0.46f;
            m.Tube(new(x, 0.34f, -0.8f), new(x, 0.5f, -3), 0.13f, 0.06f, 8, Steel);
        }
    }

    private static Vector3 On(int x, int z)
    {
        float away = Math.Max(0, x + z) / (float)Checks;
        return new(-x * Check, 0.55f - away * away * 0.75f + MathF.Sin(x * 1.3f - z * 0.9f) * 0.09f, z * Check);
    }
}
