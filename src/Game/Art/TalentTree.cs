using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>The tree of the recipe book, as it grows beside the town hall: a fruit for each learned talent.</summary>
public static class TalentTree
{
    private static readonly (Vector3 Place, float Size, Rgb Fruit)[] s_crowns =
        [(new(-0.72f, 1.25f, 0.05f), 0.62f, 0x8ED04A), (new(0, 1.75f, -0.1f), 0.68f, 0xF0852C), (new(0.72f, 1.25f, 0.05f), 0.62f, 0x35B098)];

    /// <param name="fruits">On each of the three crowns.</param>
    public static void Grow(this MeshBuilder m, ReadOnlySpan<int> fruits)
    {
        m.Seed(4434);
        m.Lathe(0, -0.05f, 0, [(0, 0), (0.9f, 0), (0.8f, 0.1f), (0, 0.12f)], 14, 0x9A6A44);
        m.Tube(new(0, 0, 0), new(0, 0.8f, 0), 0.2f, 0.14f, 8, 0x8F5E3A);
        using var _wind = m.Swaying(0.35f, 0.6f);
        for (int crown = 0; crown < s_crowns.Length; crown++)
        {
            var (place, size, colour) = s_crowns[crown];
            m.Tube(new(0, 0.7f, 0), place, 0.12f, 0.07f, 7, 0x8F5E3A);
            m.Ball(place.X, place.Y, place.Z, size, size * 0.86f, size, 0x6CB33A, 2, true, 0.05f, 0.4f);
            for (int i = 0; i < fruits[crown]; i++)
            {
                // In two rows, on the side that the camera sees.
                var (side, front) = MathF.SinCos((i / 2 - 1) * 0.85f + i % 2 * 0.4f);
                var (up, outwards) = MathF.SinCos(i % 2 == 0 ? 0.15f : 0.85f);
                m.Ball(place.X + side * outwards * size, place.Y + up * size * 0.86f, place.Z + front * outwards * size, 0.15f, 0.15f, 0.15f, colour, 1);
            }
        }
    }
}
