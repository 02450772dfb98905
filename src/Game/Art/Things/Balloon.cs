/*
 * Builds a hot-air balloon standing on its basket's floor. HotAirBalloon draws the striped
 * envelope, covers its open top with icing and a cherry, and adds the basket last; the envelope
 * and icing are placed from Middle, the basket from the ground, so a change of Middle also affects
 * how the ropes meet the envelope.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>A cream puff that carries a picnic basket. The basket's floor is at y = 0.</summary>
public static class Balloon
{
    /// <summary>
    /// Gores must stay even: the two colours alternate, and the last gore borders on the first.
    /// </summary>
    private const int Gores = 14, Rings = 10;
    private const float Radius = 1.5f, Middle = 3.3f;

    public static void HotAirBalloon(this MeshBuilder m)
    {
        Envelope(m);
        // Icing runs down from the top, with the cherry that holds it together.
        m.Lathe(0, Middle + 0.86f, 0, [(1.28f, 0), (1.2f, 0.2f), (0.85f, 0.5f), (0.4f, 0.68f), (0, 0.74f)], 20, White, true);
        // The remainder by 3 makes the drips uneven: their lower ends lie 0.48, 0.30 and 0.12
        // above Middle in turn.
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 7 + 0.3f);
            m.Ball(sin * 1.3f, Middle + 0.78f - i % 3 * 0.1f, cos * 1.3f, 0.2f, 0.3f + i % 3 * 0.08f, 0.14f, White, 2);
        }
        m.Ball(0, Middle + 1.72f, 0, 0.26f, 0.25f, 0.26f, Red, 2);
        m.Tube(new(0, Middle + 1.92f, 0), new(0.16f, Middle + 2.3f, 0), 0.03f, 0.025f, 6, DarkLeaf);
        Basket(m);
    }

    private static void Envelope(MeshBuilder m)
    {
        Rgb[] colours = [0xF7C66A, 0xE8603C];
        static Vector3 On(int ring, int gore)
        {
            float up = ring / (float)Rings;
            // Round above, drawn together below.
            float height = Middle - 1.9f + 3.3f * up;
            // The sine's argument runs from 0.1 to 0.96 of half a turn, so the sine stays
            // positive, as a power of 0.8 needs. The radius is about 0.59 at the bottom and 0.28
            // at the top, which the icing hides.
            float width = Radius * MathF.Pow(MathF.Sin(MathF.PI * (0.1f + 0.86f * up * (0.72f + 0.28f * up))), 0.8f);
            var (sin, cos) = MathF.SinCos(gore * MathF.Tau / Gores);
            return new(sin * width, height, cos * width);
        }
        for (int gore = 0; gore < Gores; gore++)
        {
            for (int ring = 0; ring < Rings; ring++)
            {
                var colour = colours[gore % 2] * (0.8f + 0.28f * ring / Rings);
                m.Quad(On(ring, gore), On(ring, gore + 1), On(ring + 1, gore + 1), On(ring + 1, gore), new(0, Middle, 0), colour);
            }
        }
    }

    private static void Basket(MeshBuilder m)
    {
        foreach (float x in new[] { -0.4f, 0.4f })
        {
            // The ropes end at 1.6, inside the envelope, which begins at 1.4.
            foreach (float z in new[] { -0.3f, 0.3f })
                m.Tube(new(x, 0.6f, z), new(x * 0.95f, 1.6f, z * 1.1f), 0.025f, 0.025f, 5, DarkWood);
        }
        m.TaperedBox(0, 0, 0, 0.86f, 0.66f, 1.02f, 0.8f, 0.6f, LightWood, 0.06f);
        for (int row = 0; row < 3; row++)
            m.Box(0, 0.1f + row * 0.17f, 0, 0.94f + row * 0.05f, 0.05f, 0.74f + row * 0.05f, Wood);
        // The present looks over the rim.
        m.Box(0, 0.5f, 0, 0.56f, 0.4f, 0.46f, 0x5CB0E8, 0.04f);
        // The ribbon is 0.02 higher and deeper than the present, so their faces don't coincide and
        // flicker.
        m.Box(0, 0.5f, 0, 0.13f, 0.42f, 0.48f, Red);
        foreach (int side in Fittings.Sides)
            m.Ball(side * 0.12f, 0.98f, 0, 0.12f, 0.08f, 0.07f, Red, 1);
        // A checked napkin hangs out in front.
        for (int i = 0; i < 9; i++)
            m.Box(-0.2f + i % 3 * 0.13f, 0.3f + i / 3 * 0.1f, 0.41f, 0.13f, 0.1f, 0.03f, i % 2 == 0 ? Red : White);
    }
}
