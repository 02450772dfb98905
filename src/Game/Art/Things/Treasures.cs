/*
 * Builds small prop models by adding simple shapes to the MeshBuilder passed in, so the result is
 * the geometry left in that builder. Shapes are placed in local coordinates with y up, and At or
 * Turned scopes shift or tilt them for as long as the scope is open. Neighbouring pieces are often
 * sunk a little into each other or stand slightly proud, so a changed size can mean moving what
 * touches it. Where a rank is taken, it sets the number of ornaments, and zero draws none.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Money, prizes and what opens something, for pictures.</summary>
public static class Treasures
{
    /// <summary>An hourglass: the longer its time, the richer its frame and the more gold rings around it.</summary>
    public static void Hourglass(this MeshBuilder m, Rgb sand, int rank)
    {
        Rgb frame = rank < 2 ? Wood : rank < 5 ? Iron : Gold;
        foreach (float y in new[] { 0, 0.96f })
            m.Cylinder(0, y, 0, 0.4f, 0.4f, 0.12f, 14, frame, 0.03f);
        foreach (float x in new[] { -0.3f, 0.3f })
            m.Cylinder(x, 0.1f, 0.06f, 0.04f, 0.04f, 0.9f, 7, frame * 0.85f);
        // The four colours go to the four bands between the five profile points. The neck is at
        // 0.12 + 0.42 = 0.54, so the first two bands fill the lower bulb with sand and the last
        // tints the top of the upper one.
        m.Lathe(0, 0.12f, 0, [(0.28f, 0), (0.27f, 0.2f), (0.06f, 0.42f), (0.27f, 0.64f), (0.28f, 0.84f)],
            14, 0xD8F4FF, true, [sand, sand, 0xD8F4FF, sand.Mix(White, 0.2f)]);
        // Subtracting (rank - 1) / 2 centres the row: rank 3 puts beads at x = -0.12, 0 and 0.12,
        // in red, gold, red.
        for (int i = 0; i < rank; i++)
            m.Ball((i - (rank - 1) / 2f) * 0.12f, 1.1f, 0.22f, 0.055f, 0.055f, 0.055f, i % 2 == 0 ? Red : Gold, 1);
    }

    public static void Key(this MeshBuilder m, Rgb jewel, Rgb metal)
    {
        using var _leaning = m.Turned(-0.2f, 0.1f, 0, 0, 0, -32);
        m.Cylinder(0, 0, 0, 0.06f, 0.06f, 0.72f, 9, metal);
        m.Box(0.14f, 0.02f, 0, 0.2f, 0.1f, 0.08f, metal, 0.02f);
        m.Box(0.12f, 0.2f, 0, 0.16f, 0.1f, 0.08f, metal, 0.02f);
        m.Cylinder(0, 0.66f, 0, 0.1f, 0.1f, 0.08f, 9, metal * 0.85f);
        using (m.Turned(0, 0.98f, 0, 90, 0, 0))
        {
            // The profile ends on its starting point, which closes it into a ring with a hole for
            // the jewel. The 90 degree turn points the lathe's axis along z.
            m.Lathe(0, -0.06f, 0, [(0.2f, 0), (0.29f, 0), (0.31f, 0.06f), (0.29f, 0.12f), (0.2f, 0.12f), (0.2f, 0)], 16, metal);
            // Glow is state on the builder, so it is raised just for the jewel and put back to 0,
            // or shapes added later would glow too.
            m.Glow = 0.2f;
            m.Lathe(0, -0.04f, 0, [(0.2f, 0), (0.19f, 0.08f), (0, 0.16f)], 8, jewel);
            m.Glow = 0;
        }
    }

    public static void Shard(this MeshBuilder m, Rgb colour, Rgb icing, bool ring)
    {
        if (ring)
        {
            const int Pieces = 8;
            static Vector3 On(int i)
            {
                // Angles run from -0.2 to 8 * 0.42 - 0.2 = 3.16 radians, so the eight pieces form
                // an arch of a little over half a circle around (0, 0.3).
                var (sin, cos) = MathF.SinCos(i * 0.42f - 0.2f);
                return new(cos * 0.42f, 0.3f + sin * 0.42f, 0);
            }
            for (int i = 0; i < Pieces; i++)
            {
                m.Tube(On(i), On(i + 1), 0.2f, 0.2f, 12, colour);
                // The icing follows the same path 0.07 further forward with a thinner radius: it
                // reaches z = 0.24 against the base's 0.2, and so shows only in front.
                m.Tube(On(i) + new Vector3(0, 0, 0.07f), On(i + 1) + new Vector3(0, 0, 0.07f), 0.17f, 0.17f, 12, icing);
                m.Box(On(i).X, On(i).Y, 0.25f, 0.09f, 0.04f, 0.04f, i % 3 == 0 ? 0xFFE23A : i % 3 == 1 ? 0x5CCBE0 : White, 0, 0);
            }
            return;
        }
        using var _leaning = m.Turned(0, 0.08f, 0, -14, 0, 12);
        m.Extrude([new(-0.45f, 0), new(0.4f, 0.05f), new(0.45f, 0.62f), new(0.12f, 0.92f), (new(-0.12f, 0.7f)), new(-0.48f, 0.6f)],
            0.2f, colour, colour * 0.7f);
        foreach (var (x, y) in new[] { (-0.22f, 0.14f), (0.16f, 0.16f), (-0.22f, 0.44f), (0.16f, 0.46f) })
            m.Box(x, y, 0.1f, 0.3f, 0.24f, 0.1f, icing, 0.04f);
    }

    /// <summary>A box with a ribbon.</summary>
    public static void Gift(this MeshBuilder m, Rgb paper, Rgb ribbon, int rank)
    {
        using var _turned = m.At(0, 0, 0, -20);
        m.Box(0, 0, 0, 0.9f, 0.6f, 0.9f, paper, 0.05f);
        m.Box(0, 0.56f, 0, 1.0f, 0.2f, 1.0f, paper * 1.1f, 0.05f);
        // The ribbons are 0.78 high and 1.02 long, while the lid ends at 0.76 and is 1.0 wide, so
        // they stand out from it on top and at the sides.
        m.Box(0, 0, 0, 0.2f, 0.78f, 1.02f, ribbon);
        m.Box(0, 0, 0, 1.02f, 0.78f, 0.2f, ribbon);
        foreach (int side in Sides)
            m.Ball(side * 0.2f, 0.9f, 0, 0.2f, 0.13f, 0.1f, ribbon, 2);
        m.Ball(0, 0.88f, 0, 0.09f, 0.09f, 0.1f, ribbon * 0.85f, 1);
        for (int i = 0; i < rank; i++)
        {
            using (m.At((i - (rank - 1) / 2f) * 0.24f, 0.28f, 0.53f))
                m.Star(0.13f, 0.06f, 0.05f, Gold);
        }
    }

    public static void Wheel(this MeshBuilder m)
    {
        // Must hold eight entries, as the 24 slices are shared out three to a field by i / 3.
        // White comes twice, at places 3 and 7, and so never next to itself.
        Rgb[] fields = [Red, Gold, Blue, White, Purple, Orange, Teal, White];
        using (m.Turned(0, 0.56f, 0, 90, 0, 0))
            m.Lathe(0, -0.1f, 0, [(0.5f, 0), (0.56f, 0.04f), (0.56f, 0.16f), (0.48f, 0.18f)], 24, Gold);
        for (int i = 0; i < 24; i++)
        {
            Vector3 On(int n)
            {
                var (sin, cos) = MathF.SinCos(n * MathF.Tau / 24);
                return new(cos * 0.49f, 0.56f + sin * 0.49f, 0.07f);
            }
            m.Triangle(On(i), On(i + 1), new(0, 0.56f, 0.08f), new(0, 0.56f, -1), fields[i / 3]);
        }
        m.Ball(0, 0.56f, 0.1f, 0.1f, 0.1f, 0.06f, Gold, 2);
        using (m.At(0, 1.1f, 0.12f))
            m.Extrude([new(-0.1f, 0.1f), new(0.1f, 0.1f), new(0, -0.16f)], 0.08f, Red);
    }

    public static void Medal(this MeshBuilder m, Rgb ribbon, Rgb metal, Rgb grain)
    {
        foreach (int side in Sides)
        {
            using (m.Turned(side * 0.16f, 0.56f, 0, 0, 0, side * -16))
                m.Box(0, 0, 0, 0.24f, 0.58f, 0.06f, side > 0 ? ribbon : ribbon * 0.85f);
        }
        using (m.Turned(0, 0.38f, 0.05f, 90, 0, 0))
        {
            m.Lathe(0, -0.05f, 0, [(0.38f, 0), (0.4f, 0.05f), (0.36f, 0.12f), (0.3f, 0.08f), (0, 0.08f)],
                20, metal, false, [metal, metal, metal * 1.15f, metal * 0.85f]);
            m.Lathe(0, 0.02f, 0, [(0.2f, 0), (0.17f, 0.08f), (0, 0.1f)], 12, grain, true);
        }
    }

    /// <summary>A hamper, basket or cooler with its lid ajar on something good.</summary>
    public static void Basket(this MeshBuilder m, Rgb weave, Rgb cloth)
    {
        m.Lathe(0, 0, 0, [(0.4f, 0), (0.52f, 0.46f), (0.56f, 0.5f)], 14, weave);
        // The wall widens by 0.12 over 0.46 of height, about 0.036 per step of 0.14, so the hoops
        // grow at the same rate and stay about 0.01 outside it.
        for (int row = 0; row < 3; row++)
            m.Lathe(0, 0.08f + row * 0.14f, 0, [(0.43f + row * 0.036f, 0), (0.45f + row * 0.036f, 0.05f)], 14, weave * 0.82f);
        m.Ball(0, 0.46f, 0, 0.5f, 0.12f, 0.5f, cloth, 2);
        m.Ball(-0.2f, 0.62f, 0.12f, 0.17f, 0.16f, 0.17f, 0xEE3540, 2);
        m.Ball(0.18f, 0.62f, 0.14f, 0.17f, 0.16f, 0.17f, 0xFF9A2E, 2);
        m.Ball(0, 0.66f, -0.12f, 0.2f, 0.2f, 0.2f, 0x8CCB4A, 2);
        // Half an ellipse: i = 0 and 8 give the ends at x = 0.52 and -0.52, and i = 4 the top at
        // 0.46 + 0.62 = 1.08.
        Vector3 Grip(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 8);
            return new(cos * 0.52f, 0.46f + sin * 0.62f, 0);
        }
        for (int i = 0; i < 8; i++)
            m.Tube(Grip(i), Grip(i + 1), 0.05f, 0.05f, 7, weave * 0.9f);
    }

    /// <summary>A box with rounded edges, a handle and a badge.</summary>
    public static void Lunchbox(this MeshBuilder m, Rgb colour, Rgb trim)
    {
        using var _turned = m.At(0, 0, 0, -8);
        m.Box(0, 0, 0, 1.1f, 0.66f, 0.5f, colour, 0.12f);
        m.Box(0, 0.36f, 0, 1.14f, 0.08f, 0.54f, trim, 0.03f);
        m.Box(0, 0.28f, 0.26f, 0.2f, 0.22f, 0.08f, trim, 0.03f);
        foreach (int side in Sides)
            m.Tube(new(side * 0.24f, 0.6f, 0), new(side * 0.2f, 0.84f, 0), 0.05f, 0.05f, 7, trim * 0.85f);
        m.Tube(new(-0.22f, 0.84f, 0), new(0.22f, 0.84f, 0), 0.055f, 0.055f, 7, trim * 0.85f);
        foreach (int side in Sides)
        {
            using (m.At(side * 0.36f, 0.2f, 0.26f))
                m.Star(0.1f, 0.05f, 0.03f, trim);
        }
    }

    /// <summary>A small pedestal for a praline statue.</summary>
    public static void Pedestal(this MeshBuilder m, Rgb colour)
    {
        // Both steps lie below y = 0, and the upper one ends at -0.17 + 0.17 = 0, so a figure
        // built from the ground up can stand on it unmoved.
        m.Cylinder(0, -0.3f, 0, 0.6f, 0.56f, 0.14f, 14, colour * 0.8f, 0.02f);
        m.Cylinder(0, -0.17f, 0, 0.5f, 0.46f, 0.17f, 14, colour, 0.02f);
    }

    public static void Token(this MeshBuilder m)
    {
        using (m.Turned(0, 0.5f, 0, 90, 12, 0))
            m.Lathe(0, -0.07f, 0, [(0.46f, 0), (0.5f, 0.04f), (0.5f, 0.1f), (0.44f, 0.14f), (0.36f, 0.1f), (0, 0.1f)],
                22, 0x5CB0E8, false, [Blue, Blue, Blue, White, 0x7AC4F4]);
        // Turned by the same 12 degrees as the disc, so the star stays parallel to its face.
        using (m.Turned(0.02f, 0.5f, 0.05f, 0, 12, 0))
            m.Star(0.26f, 0.12f, 0.09f, Gold);
    }
}
