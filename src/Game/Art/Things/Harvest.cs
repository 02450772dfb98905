/*
 * Builds crops and fruit from balls, tubes, lathed outlines and leaves added to a MeshBuilder.
 * Most are complete pictures in one call, while RoundFruit, LongFruit, Beans and Berries take
 * colours and sizes so that one shape can serve for several crops. Curved fruit is worked out by
 * small local functions that give a point for each step, with tubes joining one step to the next.
 * A Turned scope held by a using variable tilts what follows until its block ends, and Shine
 * changes the builder's Glow and leaves it at 0.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What grows in beds and on trees, for pictures: about 1 high, seen from the front.</summary>
public static class Harvest
{
    /// <summary>
    /// Shared by the stalks of Raspberry and Strawberry and by every other leaf of Carrot.
    /// </summary>
    private static readonly Rgb s_green = 0x5FB03A;

    public static void Wheat(this MeshBuilder m)
    {
        for (int ear = 0; ear < 7; ear++)
        {
            // Runs from -0.48 to 0.48 across the seven ears, in radians: the 57 below turns it
            // into degrees, about 27 for the outermost.
            float lean = (ear - 3) * 0.16f;
            int depth = ear % 3 - 1;
            // Disposed at the end of each pass, so tilts do not add up from ear to ear and the red
            // band after the loop stands straight.
            using var _stalk = m.Turned(lean * 0.35f, 0, depth * 0.06f, depth * 5, 0, -lean * 57);
            m.Cylinder(0, 0, 0, 0.026f, 0.02f, 0.75f, 5, 0xE0A83C);
            for (int row = 0; row < 5; row++)
            {
                foreach (int side in Sides)
                {
                    // The rows go from 0.62 to 1.02 and the stalk ends at 0.75, so the upper
                    // grains carry the ear on beyond it.
                    using (m.Turned(side * 0.055f, 0.62f + row * 0.1f, 0, 0, 0, -side * 28))
                        m.Ball(0, 0.03f, 0, 0.055f, 0.09f, 0.055f, row % 2 == 0 ? 0xFFCF50 : 0xF2B636);
                }
            }
        }
        m.Cylinder(0, 0.34f, 0, 0.17f, 0.17f, 0.12f, 10, Red, 0.02f);
    }

    public static void SugarCane(this MeshBuilder m)
    {
        foreach (var (x, lean, tall) in new[] { (-0.22f, -7, 4), (0, 2, 5), (0.24f, 10, 4) })
        {
            // A third of x is used as depth too, so the canes do not stand in one flat row.
            using var _cane = m.Turned(x, 0, x * 0.3f, 0, 0, -lean);
            for (int i = 0; i < tall; i++)
            {
                m.Cylinder(0, i * 0.23f, 0, 0.1f, 0.1f, 0.2f, 9, i % 2 == 0 ? 0xB8D860 : 0xD0E478);
                // The joint starts at 0.19 and is 0.04 high, so it ends at 0.23, just where the
                // next piece begins. The leaves use the same 0.23 to find the top, so change the
                // step everywhere.
                m.Cylinder(0, i * 0.23f + 0.19f, 0, 0.115f, 0.115f, 0.04f, 9, 0x8CA840);
            }
            m.Leaf(new(0, tall * 0.23f, 0), 0.5f, 60, 30);
            m.Leaf(new(0, tall * 0.23f, 0), 0.45f, -80, 20);
        }
    }

    /// <summary>A round fruit with a leaf or a green crown.</summary>
    public static void RoundFruit(this MeshBuilder m, Rgb colour, Vector3 radii, bool crown = false, Rgb? stalk = null)
    {
        // The centre is as high as the upright radius, so the fruit rests on y 0 whatever its
        // size.
        m.Ball(0, radii.Y, 0, radii.X, radii.Y, radii.Z, colour, 3, true, 0, 0.28f);
        // Scaled by the radii to stay on the upper left front. The three shares come to about 0.93
        // of the way to the surface, so the spot is half sunk.
        m.Shine(-radii.X * 0.42f, radii.Y * 1.42f, radii.Z * 0.72f, 0.09f);
        // Just below the top, so stalk and leaves start inside the fruit. For an upright radius of
        // 0.4 it is 0.77, and the stalk runs from 0.72 to 0.93.
        float top = radii.Y * 2 - 0.03f;
        m.Tube(new(0, top - 0.05f, 0), new(0.05f, top + 0.16f, 0), 0.04f, 0.035f, 6, stalk ?? 0x7A5230);
        if (crown)
        {
            for (int i = 0; i < 5; i++)
                m.Leaf(new(0, top, 0), 0.36f, i * 72 + 20, -12);
        }
        else
        {
            m.Leaf(new(0.03f, top + 0.06f, 0), 0.42f, 75, 15);
        }
    }

    /// <summary>
    /// Ends with Glow at 0 and not at its earlier value, so a caller that wants glow afterwards has
    /// to set it again.
    /// </summary>
    public static void Shine(this MeshBuilder m, float x, float y, float z, float size)
    {
        m.Glow = 0.5f;
        m.Ball(x, y, z, size, size * 0.7f, size * 0.5f, 0xFFFFFF);
        m.Glow = 0;
    }

    /// <summary>A long fruit from one end to the other, thick in the middle.</summary>
    public static void LongFruit(this MeshBuilder m, Rgb colour, float thickness, float curve, Rgb tip, float thinEnd = 0.3f)
    {
        const int Pieces = 9;
        // Goes from -1 to 1 as i goes from 0 to 9. The curve term lifts both ends by half of curve
        // and lowers the middle by the same, so 0 gives a straight fruit and a negative value
        // arches it.
        Vector3 On(int i)
        {
            float along = i / (float)Pieces * 2 - 1;
            return new(along * 0.52f, 0.5f + along * 0.32f + curve * (along * along - 0.5f), 0);
        }
        // The sine is taken from 0.06 to 0.94 of a half turn, so neither end shrinks to nothing.
        // The last factor thins the start only and reaches 1 at 0.625 of the length. With
        // thickness 0.2 and thinEnd 0.3 the start is about 0.026 and the far end 0.087.
        float Thick(int i)
        {
            float along = i / (float)Pieces;
            return thickness * MathF.Pow(MathF.Sin((0.06f + along * 0.88f) * MathF.PI), 0.5f) * (thinEnd + (1 - thinEnd) * MathF.Min(1, along * 1.6f));
        }
        // Each tube ends with the point and thickness that the next one starts with, so the skin
        // has no steps. The shade rises from 0.94 to about 1.04 along the fruit.
        for (int i = 0; i < Pieces; i++)
            m.Tube(On(i), On(i + 1), Thick(i), Thick(i + 1), 12, colour * (0.94f + 0.012f * i));
        m.Ball(On(0).X, On(0).Y, 0, Thick(0), Thick(0), Thick(0), colour * 0.94f, 1);
        // Begins a little back inside the fruit and 1.05 times as thick, which hides the open end
        // of the last tube.
        m.Tube(On(Pieces) - new Vector3(0.05f, 0.03f, 0), On(Pieces) + new Vector3(0.14f, 0.12f, 0), Thick(Pieces) * 1.05f, 0.04f, 8, tip);
        m.Shine(-0.02f, 0.58f + curve * -0.4f, thickness * 0.85f, 0.06f);
    }

    public static void PeaPod(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0.45f, 0, 0, 0, 24);
        m.Ball(0, -0.08f, -0.08f, 0.68f, 0.26f, 0.2f, 0x58A838, 3);
        // Five peas, largest in the middle: radius 0.17, then 0.15, then 0.13 at the ends. They
        // sit further forward than the pod, so they show in front of it.
        for (int i = -2; i <= 2; i++)
            m.Ball(i * 0.22f, 0, 0.08f, 0.17f - MathF.Abs(i) * 0.02f, 0.17f - MathF.Abs(i) * 0.02f, 0.17f, 0x9AE05A, 2);
        m.Tube(new(0.6f, 0, 0), new(0.8f, 0.1f, 0), 0.05f, 0.03f, 6, 0x4A8A30);
    }

    public static void Beans(this MeshBuilder m, Rgb colour, Rgb seam)
    {
        foreach (var (x, y, turn) in new[] { (-0.26f, 0.24f, 20f), (0.27f, 0.26f, -30f), (0.02f, 0.62f, 75f) })
        {
            using var _bean = m.Turned(x, y, 0, 0, 0, turn);
            m.Ball(0, 0, 0, 0.32f, 0.22f, 0.2f, colour, 3);
            m.Box(0, -0.02f, 0.17f, 0.46f, 0.035f, 0.05f, seam);
            // Placed within the bean's own turn, so the spot keeps its place on the bean and not
            // its place in the picture.
            m.Shine(-0.08f, 0.11f, 0.15f, 0.05f);
        }
    }

    public static void Watermelon(this MeshBuilder m)
    {
        // The angles are all 0, so this only lifts the slice by its outer radius of 0.62, which
        // puts the lowest point of the rind on y 0.
        using var _upright = m.Turned(0, 0.62f, 0, 0, 0, 0);
        for (int ring = 0; ring < 3; ring++)
        {
            float radius = 0.62f - ring * 0.07f;
            // Thirteen points at 15 degree steps from a half turn to a full one give the lower
            // half of a circle; the straight cut is the line from the last point back to the
            // first.
            var outline = Enumerable.Range(0, 13).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(MathF.PI + i * MathF.PI / 12);
                return new Vector2(cos * radius, sin * radius);
            }).ToArray();
            // Rind, pith and flesh are each 0.02 thicker than the one outside them, so their flat
            // faces do not share a plane and the smaller one shows.
            m.Extrude(outline, 0.26f + ring * 0.02f, ring switch { 0 => 0x3F9A48, 1 => 0xE8F8C8, _ => 0xF2424E });
        }
        foreach (var (x, y) in new[] { (-0.28f, -0.14f), (0.02f, -0.12f), (0.3f, -0.16f), (-0.13f, -0.3f), (0.16f, -0.31f) })
            m.Ball(x, y, 0.15f, 0.035f, 0.055f, 0.02f, 0x3A2028);
    }

    /// <summary>A heap of small berries.</summary>
    public static void Berries(this MeshBuilder m, Rgb colour, float size, int count, bool leaf = true)
    {
        // Seeded before the shades are drawn below, so a heap with the same count gets the same
        // shades again.
        m.Seed(count);
        for (int i = 0; i < count; i++)
        {
            // Steps of 2.4 radians with a square root for the distance spread the berries evenly
            // over the heap. Of 16 berries, number 4 lies at the root of 4/16, times 0.4, which is
            // 0.2 from the middle. A count of 0 skips the loop and leaves the leaves.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = MathF.Sqrt(i / (float)count) * 0.4f;
            // Depth falls from 0.1 in the middle as the distance grows, so the heap bulges towards
            // the viewer.
            m.Ball(cos * away, 0.28f + sin * away * 0.9f + 0.2f, 0.1f - away * 0.4f, size, size, size, colour * m.Random(0.9f, 1.1f), 2);
        }
        if (leaf)
        {
            m.Leaf(new(0, 0.86f, 0.05f), 0.4f, 70, 20);
            m.Leaf(new(0, 0.86f, 0.05f), 0.36f, -70, 20);
        }
    }

    public static void Raspberry(this MeshBuilder m)
    {
        for (int row = 0; row < 5; row++)
        {
            float radius = 0.12f + 0.3f * MathF.Sin((row + 0.8f) / 5.3f * MathF.PI * 0.72f);
            // Wider rows get more beads, to keep the spacing alike: radius 0.22 in the lowest row
            // gives 3 and 0.42 in the fourth gives 7. The cast drops the fraction.
            int count = Math.Max(3, (int)(radius * 17));
            for (int i = 0; i < count; i++)
            {
                // Half a step of turn for each row sets the beads off from those below.
                var (sin, cos) = MathF.SinCos((i + row * 0.5f) * MathF.Tau / count);
                m.Ball(cos * radius, 0.1f + row * 0.16f, sin * radius, 0.115f, 0.115f, 0.115f, 0xE83A6A, 1);
            }
        }
        for (int i = 0; i < 6; i++)
            m.Leaf(new(0, 0.88f, 0), 0.34f, i * 60, -5);
        m.Tube(new(0, 0.88f, 0), new(0.04f, 1.06f, 0), 0.035f, 0.03f, 5, s_green);
    }

    public static void Strawberry(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.14f, 0.05f), (0.32f, 0.36f), (0.42f, 0.64f), (0.36f, 0.82f), (0, 0.88f)], 18, 0xEE3540, true);
        for (int row = 0; row < 4; row++)
        {
            for (int i = 0; i < 7; i++)
            {
                var (sin, cos) = MathF.SinCos((i + row * 0.5f) * MathF.Tau / 7);
                float y = 0.2f + row * 0.16f, radius = 0.06f + y * 0.55f;
                m.Ball(cos * radius, y, sin * radius, 0.022f, 0.034f, 0.022f, 0xFFE27A, 0);
            }
        }
        for (int i = 0; i < 6; i++)
            m.Leaf(new(0, 0.86f, 0), 0.38f, i * 60 + 15, -6);
        m.Tube(new(0, 0.86f, 0), new(0.03f, 1.04f, 0), 0.035f, 0.03f, 5, s_green);
    }

    public static void Coconut(this MeshBuilder m)
    {
        m.Ball(-0.22f, 0.5f, -0.2f, 0.4f, 0.4f, 0.4f, 0x7A4E30, 2, true, 0.03f);
        using (m.Turned(0.22f, 0.36f, 0.2f, 62, 20, 0))
        {
            // The outline goes up the outside to the rim and back down the inside, so one lathe
            // gives both shell and hollow. Seven points need six colours, one for each band; the
            // white begins at the rim.
            m.Lathe(0, 0, 0, [(0, -0.36f), (0.28f, -0.28f), (0.4f, 0), (0.36f, 0.02f), (0.3f, 0), (0.2f, -0.14f), (0, -0.18f)],
                16, 0x6B4226, true, [0x6B4226, 0x7A4E30, 0xFFFFFF, 0xFFFDF4, 0xF4F0E4, 0xE8E4D8]);
        }
    }

    public static void Bananas(this MeshBuilder m)
    {
        foreach (var (turn, z) in new[] { (-26f, -0.12f), (0f, 0f), (26f, 0.12f) })
        {
            // The three share one pivot at the top and differ in turn and depth, so they fan out
            // from the stem that is added last.
            using var _banana = m.Turned(0.2f, 0.9f, z, 0, 0, turn);
            const int Pieces = 7;
            static Vector3 On(int i)
            {
                // An arc that starts at the pivot and goes down: seven steps of 0.2 radians end
                // near x -0.75, y -0.94.
                var (sin, cos) = MathF.SinCos(i * 0.2f);
                return new(-0.9f * (1 - cos) + 0.0f, -0.95f * sin, 0);
            }
            for (int i = 0; i < Pieces; i++)
                m.Tube(On(i), On(i + 1), 0.05f + 0.11f * MathF.Sin((i + 0.4f) / 7.4f * MathF.PI),
                    0.05f + 0.11f * MathF.Sin((i + 1.4f) / 8.2f * MathF.PI), 9, 0xFFD93E);
            m.Tube(On(Pieces), On(Pieces) + new Vector3(-0.06f, -0.05f, 0), 0.05f, 0.04f, 6, 0x7A5A2A);
        }
        m.Tube(new(0.2f, 0.86f, 0), new(0.24f, 1.08f, 0), 0.1f, 0.08f, 7, 0x9A8A3A);
    }

    public static void Carrot(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0.18f, 0.05f, 0, 0, 0, -24);
        m.Lathe(0, 0, 0, [(0, 0), (0.05f, 0.06f), (0.15f, 0.4f), (0.23f, 0.7f), (0.2f, 0.8f), (0, 0.83f)], 14, 0xFF8A2A, true);
        // The grooves lie further forward as the root widens: z 0.139 at height 0.3 and 0.181 at
        // 0.62.
        foreach (float y in new[] { 0.3f, 0.46f, 0.62f })
            m.Box(0.02f, y, 0.1f + y * 0.13f, 0.12f, 0.025f, 0.06f, 0xD86A18);
        for (int i = 0; i < 5; i++)
            m.Leaf(new(0, 0.78f, 0), 0.5f, i * 72 + 10, 62, i % 2 == 0 ? s_green : 0x7CC24A);
    }

    public static void PearFruit(this MeshBuilder m)
    {
        m.Egg(0.5f, new(0.42f, 0.5f, 0.42f), 0xB8D648, 0.5f, 20, 12);
        m.Shine(-0.18f, 0.5f, 0.36f, 0.07f);
        m.Tube(new(0, 0.96f, 0), new(0.05f, 1.14f, 0), 0.035f, 0.03f, 6, 0x7A5230);
        m.Leaf(new(0.03f, 1.04f, 0), 0.36f, 75, 15);
    }

    public static void Onion(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.26f, 0.08f), (0.45f, 0.36f), (0.34f, 0.64f), (0.1f, 0.8f), (0.07f, 1.02f), (0, 1.04f)], 16, 0xE0A060, true);
        // Stripes is given an ellipsoid near the lathed shape, so its numbers must be fitted again
        // if the outline changes.
        m.Stripes(0.36f, new(0.44f, 0.38f, 0.44f), 9, 0.04f, 0xB87838);
        for (int i = 0; i < 5; i++)
            m.Tube(new(0, 0.05f, 0), new(MathF.Cos(i * 1.3f) * 0.12f, -0.08f, MathF.Sin(i * 1.3f) * 0.12f), 0.015f, 0.01f, 4, 0xF4E4C0);
    }

    public static void Lemon(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0.42f, 0, 0, 0, 62);
        // Runs from -0.5 to 0.53 so that the tilt turns the lemon about its middle. The leaf at
        // 0.5 therefore sits at its end.
        m.Lathe(0, -0.5f, 0, [(0, 0), (0.07f, 0.03f), (0.14f, 0.12f), (0.34f, 0.3f), (0.38f, 0.52f),
            (0.3f, 0.78f), (0.12f, 0.94f), (0.06f, 1.02f), (0, 1.03f)], 16, 0xFFE23A, true);
        m.Shine(0.1f, 0.12f, 0.34f, 0.06f);
        m.Leaf(new(0, 0.5f, 0), 0.4f, 120, 20);
    }

    public static void Olives(this MeshBuilder m)
    {
        m.Tube(new(-0.4f, 0.2f, 0), new(0.4f, 0.95f, 0), 0.03f, 0.03f, 5, 0x7A6A3A);
        foreach (var (x, y, colour) in new[] { (-0.12f, 0.2f, 0x8CA03A), (0.32f, 0.42f, 0x6E8A30), (0.02f, 0.62f, 0x4A3A58) })
        {
            m.Ball(x, y, 0.12f, 0.17f, 0.22f, 0.17f, colour, 2);
            m.Shine(x - 0.05f, y + 0.08f, 0.27f, 0.035f);
        }
        // The leaves climb along the twig: each step of 0.18 across and 0.17 up keeps close to its
        // slope. The two angles are 180 degrees apart, so they point to opposite sides in turn.
        for (int i = 0; i < 5; i++)
            m.Leaf(new(-0.35f + i * 0.18f, 0.25f + i * 0.17f, 0), 0.42f, i % 2 == 0 ? -50 : 130, 30, 0x8AA860);
    }

    public static void Potato(this MeshBuilder m)
    {
        m.Seed(3);
        using (m.Turned(0, 0.42f, 0, 0, 0, 24))
        {
            m.Ball(0, 0, 0, 0.56f, 0.38f, 0.36f, 0xCFA062, 3, true, 0.015f);
            foreach (var (x, y) in new[] { (-0.3f, 0.08f), (0.12f, 0.16f), (0.3f, -0.1f), (-0.08f, -0.16f) })
                m.Ball(x, y, 0.32f - MathF.Abs(x) * 0.25f, 0.045f, 0.03f, 0.03f, 0x9A6E3A, 1);
        }
    }
}
