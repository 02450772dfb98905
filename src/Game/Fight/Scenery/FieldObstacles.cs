/*
 * Builds the mesh of one obstacle from its kind and the width and depth of its ground.
 * FieldProps.Add measures the outline and calls Block, which works around the origin because the
 * caller has already chosen the spot. Block seeds the builder before anything draws a random
 * number, then picks the shape. The pond and the wreck have methods of their own that rely on that
 * seed and must run after it.
 */
using Velmor.Art;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Fight.Scenery;

/// <summary>What units walk around: each fills the ground that it is given.</summary>
internal static class FieldObstacles
{
    public static void Block(this MeshBuilder m, string kind, float width, float depth)
    {
        // Round shapes take half the shorter side as radius, so that they stay inside an oblong
        // outline: 3 by 2 gives 1.
        float half = MathF.Min(width, depth) / 2;
        // Seeding by width repeats a shape on each build: 2.5 gives 250. Obstacles of equal width
        // get the same seed, whatever their depth.
        m.Seed((int)(width * 100));
        switch (kind)
        {
            case "pond" or "pool":
                m.Pond(width / 2, depth / 2);
                break;
            case "house":
                // Low, so that whoever fights behind it is seen.
                using (m.Scaled(1, 0.68f, 1))
                    m.House(0xE4703E);
                break;
            case "hedge":
                m.Box(0, -0.05f, 0, width, 0.75f, depth, 0x5FA53C, 0.12f);
                // The factor i / 5 - 0.5 runs from -0.5 to 0.5, so at depth 2 the balls spread
                // evenly from z -0.9 to 0.9.
                for (int i = 0; i < 6; i++)
                    m.Ball(m.Random(-0.4f, 0.4f) * width, 0.72f, (i / 5f - 0.5f) * depth * 0.9f, 0.09f, 0.07f, 0.09f, i % 2 == 0 ? Blossom : White, 0);
                break;
            case "well":
                // The profile climbs the outside, crosses the rim, drops inside to 0.2 and closes
                // at the centre. Its five points make four stretches, one for each colour.
                m.Lathe(0, 0, 0, [(half, 0), (half, 0.55f), (half * 0.76f, 0.55f), (half * 0.76f, 0.2f), (0, 0.2f)],
                    12, Stone, false, [Stone, Step, DarkStone, 0x3A8CB0]);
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
                // Starting at 1 and stopping before 5 puts bars at -0.3, -0.1, 0.1 and 0.3 of the
                // inner size, none on the border. The inner size is 0.3 less than the outline,
                // which must therefore be larger than that.
                for (int i = 1; i < 5; i++)
                {
                    m.Box((i / 5f - 0.5f) * (width - 0.3f), 0.24f, 0, 0.09f, 0.08f, depth - 0.3f, LightWood);
                    m.Box(0, 0.24f, (i / 5f - 0.5f) * (depth - 0.3f), width - 0.3f, 0.08f, 0.09f, LightWood);
                }
                break;
            case "wreck":
                m.Wreck(width, depth);
                break;
            case "stalagmite":
                m.Spikes(0x8C84A4, half);
                break;
            case "basalt":
                m.Columns(0x5C4A52, half);
                break;
            // An unknown kind ends here as a rock with a bush, without an error.
            default:
                m.Ball(0, 0.15f, 0, width * 0.46f, half * 0.95f, depth * 0.46f, Rock, 2, false, 0.10f, 0.45f);
                m.Ball(width * 0.3f, 0.05f, depth * 0.3f, half * 0.5f, half * 0.4f, half * 0.5f, Rock * 0.94f, 1, false, 0.14f, 0.4f);
                m.Bush(-width * 0.38f, 0, depth * 0.38f, 0.7f);
                break;
        }
    }

    private static void Pond(this MeshBuilder m, float halfWidth, float halfDepth)
    {
        // A circle of radius 1 is stretched into an ellipse while heights keep their scale. What
        // follows the block is placed outside the scaling, or it would be stretched too.
        using (m.Scaled(halfWidth, 1, halfDepth))
        {
            m.Lathe(0, 0, 0, [(1, 0), (0.98f, 0.08f), (0.86f, 0.07f), (0.82f, 0.03f), (0, 0.03f)], 18, Water, false, [0xC4AC84, 0xD8C09A, 0xA08C68, Water]);
            m.Glow = 0.15f;
            m.Lathe(0.05f, 0.035f, 0.05f, [(0.6f, 0), (0, 0.004f)], 14, 0x8FE6F0);
            // Glow stays on the builder until it is changed, so without this reset the later parts
            // would glow as well.
            m.Glow = 0;
        }
        for (int i = 0; i < 3; i++)
            m.Cylinder(m.Random(-0.5f, 0.5f) * halfWidth, 0.05f, m.Random(-0.5f, 0.5f) * halfDepth, 0.2f, 0.2f, 0.03f, 8, 0x5FB03A);
        for (int i = 0; i < 5; i++)
        {
            // The last angle is 4 * 1.3 + 0.4 = 5.6, short of a full turn of 6.28, so the five
            // boulders go round once without meeting.
            var (sin, cos) = MathF.SinCos(i * 1.3f + 0.4f);
            m.Boulder(sin * halfWidth, -0.05f, cos * halfDepth, 0.45f);
        }
    }

    private static void Wreck(this MeshBuilder m, float width, float depth)
    {
        m.Box(0, -0.1f, 0, width * 0.8f, 0.3f, depth * 0.5f, 0x7A5236, 0.1f, 14);
        for (int i = 0; i < 7; i++)
        {
            // The ribs are highest amidships, 1.5 at i = 3, and sink to 0.78 at both ends.
            float x = (i / 6f - 0.5f) * width * 0.82f, rise = 1.5f - MathF.Abs(i - 3) * 0.24f;
            foreach (int side in Sides)
            {
                m.Tube(new(x, 0, side * depth * 0.2f), new(x, rise * 0.6f, side * depth * 0.42f), 0.1f, 0.09f, 5, 0x8A5C3A);
                // Ribs 1 and 4 lack their upper half on the positive side, which makes the hull
                // look broken. An upper half starts exactly where the lower one ends.
                if (side < 0 || i % 3 != 1)
                    m.Tube(new(x, rise * 0.6f, side * depth * 0.42f), new(x, rise, side * depth * 0.36f), 0.09f, 0.05f, 5, 0x9A6C46);
            }
        }
        foreach (float y in new[] { 0.35f, 0.65f })
            m.Box(0, y, -depth * 0.42f, width * 0.8f, 0.22f, 0.08f, 0xA87A50);
        m.Tube(new(0.2f, 0.1f, 0), new(0.9f, 2.6f, -0.3f), 0.13f, 0.08f, 6, Wood);
        m.Box(0.72f, 1.9f, -0.2f, 1.5f, 0.08f, 0.08f, DarkWood, 0, 20);
    }
}
