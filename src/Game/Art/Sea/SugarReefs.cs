/*
 * Piles six tilted sugar cubes in a spiral, shrinking outwards, with the kind choosing colour,
 * seed and starting angle.
 */
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>Sugar that was dropped into the sea and has not dissolved yet.</summary>
public static class SugarReefs
{
    private static readonly Rgb[] s_sugars = [0xFFFDF6, 0xE8C48E, 0xFFD9E4];

    public static void SugarReef(this MeshBuilder m, int kind)
    {
        m.Seed(kind * 17 + 3);
        var sugar = s_sugars[Math.Abs(kind) % s_sugars.Length];
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f + kind);
            float away = i * 0.2f, size = 0.72f - i * 0.07f;
            // Sunk by 0.16 to hide the tilted undersides. A quarter turn covers all headings of a
            // cube.
            using (m.Turned(cos * away, -0.16f, sin * away, m.Random(-14, 14), m.Random(0, 90), m.Random(-14, 14)))
                m.Box(0, 0, 0, size, size, size, sugar * m.Random(0.94f, 1.02f), 0.06f);
        }
    }
}
