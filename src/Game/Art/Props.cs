/*
 * Adds small set pieces such as barrels, fences and stalls to a MeshBuilder, each put together
 * from a few basic solids in fixed proportions. Methods that take x, y and z stand their piece
 * there, by a scope from At or by adding the offsets themselves; Fence runs between two points,
 * and the others build from the origin for the caller to place. Glow and ColourSpread stay on the
 * builder until changed, so a method that sets them puts them back to 0 before it ends.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Things that stand about.</summary>
public static class Props
{
    public static void Barrel(this MeshBuilder m, float x, float y, float z, float scale = 1)
    {
        using var _place = m.At(x, y, z, 0, scale);
        // Pairs are radius and height, from the foot up the outside, over the rim at 0.54 and down
        // to a lid sunk to 0.50. The hoops below have radius 0.253, just more than the belly's
        // 0.25, or the wood would hide them.
        m.Lathe(0, 0, 0, [(0.19f, 0), (0.25f, 0.16f), (0.25f, 0.38f), (0.19f, 0.54f), (0.16f, 0.54f), (0.16f, 0.50f), (0, 0.50f)], 10, Wood);
        m.Cylinder(0, 0.1f, 0, 0.253f, 0.253f, 0.06f, 10, DarkIron);
        m.Cylinder(0, 0.38f, 0, 0.253f, 0.253f, 0.06f, 10, DarkIron);
    }

    public static void Crate(this MeshBuilder m, float x, float y, float z, float size = 0.5f, float turn = 0, Rgb? colour = null)
    {
        using var _place = m.At(x, y, z, turn, size);
        m.Box(0, 0.04f, 0, 0.9f, 0.9f, 0.9f, colour ?? LightWood);
        // Only three corners get a post, and the low rails run along +z and +x alone, so turn the
        // crate with those two sides to the viewer.
        foreach (var (side, front) in new[] { (-1, 1), (1, 1), (1, -1) })
            m.Box(side * 0.45f, 0, front * 0.45f, 0.16f, 1, 0.16f, Wood);
        foreach (float height in new[] { 0, 0.86f })
        {
            m.Box(0, height, 0.45f, 1, 0.14f, 0.14f, Wood);
            m.Box(0.45f, height, 0, 0.14f, 0.14f, 1, Wood);
        }
        m.Box(0, 0.86f, -0.45f, 1, 0.14f, 0.14f, Wood);
        m.Box(-0.45f, 0.86f, 0, 0.14f, 0.14f, 1, Wood);
    }

    public static void Lamp(this MeshBuilder m, float x, float y, float z)
    {
        m.Cylinder(x, y, z, 0.09f, 0.07f, 0.12f, 6, DarkIron);
        m.Cylinder(x, y, z, 0.04f, 0.035f, 1.15f, 6, DarkIron);
        // Only the ball glows, so Glow is reset before the cap. The ball reaches down to 1.27 -
        // 0.15 = 1.12, below the pole's top at 1.15, which leaves no gap.
        m.Glow = 1.1f;
        m.Ball(x, y + 1.27f, z, 0.13f, 0.15f, 0.13f, 0xFFD98A, 1);
        m.Glow = 0;
        m.Cylinder(x, y + 1.38f, z, 0.17f, 0.02f, 0.14f, 6, DarkIron);
    }

    public static void Fence(this MeshBuilder m, Vector3 from, Vector3 to, Rgb? colour = null)
    {
        var wood = colour ?? LightWood;
        // Z is subtracted the other way round because a positive turn swings +x towards -z: a
        // fence along +z gets -90 degrees.
        float length = (to - from).Length(), turn = MathF.Atan2(from.Z - to.Z, to.X - from.X) * 180 / MathF.PI;
        // At least one gap, or two equal ends would divide by zero below. A length of 3 gives
        // 4.84, so 5 gaps and 6 posts, 0.6 apart.
        int gaps = Math.Max(1, (int)MathF.Round(length / 0.62f));
        for (int i = 0; i <= gaps; i++)
        {
            var post = Vector3.Lerp(from, to, i / (float)gaps);
            m.Box(post.X, post.Y, post.Z, 0.11f, 0.52f, 0.11f, wood, 0.025f, turn);
        }
        var middle = (from + to) / 2;
        // Each rail is one level box around the midpoint, so it fits ends of equal height.
        m.Box(middle.X, middle.Y + 0.18f, middle.Z, length, 0.07f, 0.05f, wood, 0, turn);
        m.Box(middle.X, middle.Y + 0.36f, middle.Z, length, 0.07f, 0.05f, wood, 0, turn);
    }

    /// <summary>Crossed stakes with flags, to shut a way that runs along z.</summary>
    public static void Barricade(this MeshBuilder m, Rgb flags)
    {
        for (int i = -2; i <= 2; i++)
        {
            // The two stakes of a pair lean opposite ways and cross halfway up, at about 0.62,
            // where the long beam runs through all the crossings.
            m.Tube(new(i * 0.36f - 0.22f, 0, 0.35f), new(i * 0.36f + 0.22f, 1.25f, -0.35f), 0.08f, 0.02f, 6, LightWood);
            m.Tube(new(i * 0.36f + 0.22f, 0, -0.35f), new(i * 0.36f - 0.22f, 1.25f, 0.35f), 0.08f, 0.02f, 6, Wood);
        }
        m.Tube(new(-1, 0.62f, 0), new(1, 0.62f, 0), 0.07f, 0.07f, 6, DarkWood);
        foreach (int side in Fittings.Sides)
            m.Flag(side * 0.95f, 0, 0, 1.9f, flags, 0.8f);
    }

    public static void HayBale(this MeshBuilder m, float x, float y, float z, float turn = 0)
    {
        using var _place = m.At(x, y, z, turn);
        // Tips the lathe's upright axis over to lie along z. The lift of 0.3 equals the radius, so
        // the bale rests on the ground, and -0.28 is half its length, which centres it. The six
        // profile points make five bands, one for each colour in the list.
        using var _lying = m.Turned(0, 0.3f, -0.28f, 90, 0, 0);
        m.Lathe(0, 0, 0, [(0, 0), (0.27f, 0), (0.30f, 0.04f), (0.30f, 0.52f), (0.27f, 0.56f), (0, 0.56f)],
            12, Straw, false, [0xE0AE48, Straw, 0xF4CD68, Straw, 0xE8B850]);
    }

    public static void Sack(this MeshBuilder m, float x, float y, float z) =>
        m.Lathe(x, y, z, [(0.18f, 0), (0.25f, 0.12f), (0.22f, 0.34f), (0.1f, 0.42f), (0.14f, 0.5f)], 8, 0xE9D6AE, true);

    public static void CoinPile(this MeshBuilder m, float x, float y, float z)
    {
        // Four stacks in a square of two by two, the first at x, z. The term i * 3 % 4 gives 0, 3,
        // 2, 1, so the heights are 0.10, 0.31, 0.24 and 0.17.
        for (int i = 0; i < 4; i++)
            m.Cylinder(x + i % 2 * 0.2f, y, z + i / 2 * 0.2f, 0.13f, 0.13f, 0.1f + 0.07f * (i * 3 % 4), 7, Gold);
    }

    public static void FlowerBed(this MeshBuilder m, float x, float y, float z, float width, float depth, Rgb[] colours, float turn = 0)
    {
        using var _place = m.At(x, y, z, turn);
        // Seeding from the position gives a bed the same flowers at each build, while beds
        // elsewhere usually differ. At x = 1, z = 2 the seed is 222.
        m.Seed((int)(x * 31 + z * 57 + 77));
        m.Box(0, 0, 0, width, 0.16f, depth, 0xD8C7AE, 0.04f);
        m.Box(0, 0.04f, 0, width - 0.16f, 0.15f, depth - 0.16f, Soil);
        // At least two each way, since the spacing divides by the count less one. A width of 1
        // gives 4 columns from -0.34 to 0.34.
        int columns = Math.Max(2, (int)(width / 0.21f)), rows = Math.Max(2, (int)(depth / 0.21f));
        for (int i = 0; i < columns; i++)
        {
            for (int j = 0; j < rows; j++)
            {
                float px = -width / 2 + 0.16f + i * (width - 0.32f) / (columns - 1), pz = -depth / 2 + 0.16f + j * (depth - 0.32f) / (rows - 1);
                m.Ball(px, 0.22f, pz, 0.1f, 0.09f, 0.1f, 0x5DA83A, 0);
                // Only the blossom is jittered; its leaves keep to the grid. The colours must not
                // be empty, as the remainder would divide by zero.
                m.Ball(px + m.Random(-0.03f, 0.03f), 0.31f + m.Random(0, 0.04f), pz, 0.075f, 0.06f, 0.075f, colours[(i + j * 2) % colours.Length]);
            }
        }
    }

    public static void Fountain(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(1.0f, 0), (1.0f, 0.32f), (0.86f, 0.32f), (0.86f, 0.18f)], 16, Step);
        // The water is wider than the basin's inner radius of 0.86, so its edge is hidden in the
        // wall. The glowing disc comes 0.01 higher, or the two tops would fight for the same
        // place.
        m.Cylinder(0, 0, 0, 0.88f, 0.88f, 0.24f, 16, Water);
        m.Glow = 0.2f;
        m.Cylinder(0, 0.05f, 0, 0.8f, 0.8f, 0.2f, 16, 0x8FE6F0);
        m.Glow = 0;
        m.Lathe(0, 0.2f, 0, [(0.18f, 0), (0.12f, 0.5f), (0.5f, 0.62f), (0.5f, 0.7f), (0.1f, 0.66f), (0.08f, 1.0f), (0, 1.02f)], 12, Step);
        m.Knob(0, 1.1f, 0, 0.14f);
        m.Glow = 0.3f;
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // A jet leaves just above the bowl's rim, at 0.92, and widens on its way down to end
            // just above the water's top at 0.25.
            m.Tube(new(cos * 0.48f, 0.92f, sin * 0.48f), new(cos * 0.66f, 0.28f, sin * 0.66f), 0.035f, 0.055f, 5, 0xD8F8FF);
        }
        m.Glow = 0;
    }

    /// <summary>A pier that starts at the origin and runs along +z.</summary>
    public static void Dock(this MeshBuilder m, float width, float length, int seed = 1)
    {
        m.Seed(seed);
        m.ColourSpread = 0.09f;
        // Rounding down makes each board at least 0.34 deep, gap included: a length of 4 gives 11
        // boards, 0.364 apart. Below 0.34 there are none, and the loop never divides by that zero.
        int boards = (int)(length / 0.34f);
        for (int i = 0; i < boards; i++)
            m.Box(m.Random(-0.03f, 0.03f), 0.34f, (i + 0.5f) * length / boards, width, 0.1f, length / boards - 0.035f, 0xC99A63, 0.02f);
        m.ColourSpread = 0;
        foreach (int side in Sides)
        {
            m.Box(side * (width / 2 - 0.1f), 0.24f, length / 2, 0.14f, 0.1f, length, DarkWood);
            for (float z = 0.3f; z < length; z += 1.35f)
            {
                // Piles start well below the water and end at 0.75, so the white cap at 0.74
                // covers their tops.
                m.Cylinder(side * (width / 2 + 0.02f), -1.2f, z, 0.12f, 0.11f, 1.95f, 7, Wood);
                m.Cylinder(side * (width / 2 + 0.02f), 0.74f, z, 0.13f, 0.11f, 0.05f, 7, White);
            }
        }
    }

    public static void Crane(this MeshBuilder m)
    {
        m.Box(0, 0, 0, 0.3f, 1.5f, 0.3f, Wood, 0.04f);
        m.Tube(new(0, 1.4f, 0), new(-0.9f, 2.3f, 0.9f), 0.09f, 0.07f, 6, LightWood);
        m.Tube(new(-0.9f, 2.3f, 0.9f), new(-0.9f, 1.3f, 0.9f), 0.02f, 0.02f, 4, Dark);
        // The crate's top is at 0.9 + 0.42 = 1.32, so the rope, which ends at 1.3, reaches into
        // it. Move both together.
        m.Crate(-0.9f, 0.9f, 0.9f, 0.42f, 15);
    }

    /// <summary>A stall with a striped awning.</summary>
    public static void MarketStall(this MeshBuilder m, Rgb colour)
    {
        m.Box(0, 0, 0.25f, 1.5f, 0.62f, 0.55f, LightWood, 0.03f);
        m.Box(0, 0.6f, 0.25f, 1.62f, 0.07f, 0.66f, Wood, 0.02f);
        foreach (int side in Sides)
        {
            // Posts stop just under the sloping cloth, which is at 1.68 above the back ones and at
            // 1.33 above the front ones.
            m.Box(side * 0.74f, 0, -0.45f, 0.09f, 1.65f, 0.09f, DarkWood);
            m.Box(side * 0.74f, 0, 0.5f, 0.09f, 1.3f, 0.09f, DarkWood);
        }
        for (int stripe = 0; stripe < 6; stripe++)
        {
            var cloth = stripe % 2 == 0 ? colour : White;
            float left = -0.87f + stripe * 0.29f, right = left + 0.29f;
            // The point before the colour lies behind the face, which looks away from it: up and
            // out for the roof, forwards for the flap that hangs from its front edge.
            m.Quad(new(left, 1.25f, 0.72f), new(right, 1.25f, 0.72f), new(right, 1.72f, -0.55f), new(left, 1.72f, -0.55f), new(0, 0, 0), cloth);
            m.Quad(new(left, 1.25f, 0.72f), new(right, 1.25f, 0.72f), new(right, 1.1f, 0.72f), new(left, 1.1f, 0.72f), new(0, 1, 0), cloth * 0.92f);
        }
        Rgb[] fruit = [Orange, Red, 0x9CCB3C];
        // Three heaps of three: i / 3 picks heap and colour, so the loop's end must match the
        // three fruits. For i = 4 that is a red one at x = 0.
        for (int i = 0; i < 9; i++)
            m.Ball(-0.56f + i % 3 * 0.1f + i / 3 * 0.46f, 0.74f, 0.18f + i % 2 * 0.14f, 0.09f, 0.09f, 0.09f, fruit[i / 3]);
    }

    public static void Pickle(this MeshBuilder m)
    {
        m.Egg(0.6f, new(0.34f, 0.6f, 0.34f), 0x7AA83C);
        for (int i = 0; i < 9; i++)
        {
            // Steps of 2.4 radians, about 137.5 degrees, keep the bumps from lining up in columns.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            m.Ball(sin * 0.32f, 0.3f + i % 4 * 0.2f, cos * 0.32f, 0.05f, 0.05f, 0.05f, 0xA0CC58, 0);
        }
    }

    public static void Crystals(this MeshBuilder m)
    {
        m.Glow = 0.45f;
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.3f);
            // The scope closes after each crystal, or the next would stand in its frame. Distance
            // grows by 0.08 a step, and the two angles tip each one 20 degrees outwards.
            using (m.Turned(cos * 0.16f * i / 2, 0, sin * 0.16f * i / 2, sin * 20, 0, -cos * 20))
                m.Lathe(0, -0.05f, 0, [(0.14f, 0), (0.18f, 0.7f - i * 0.08f), (0, 1.1f - i * 0.12f)], 5, i % 2 == 0 ? 0x7AE0FF : 0xC08CFF);
        }
        m.Glow = 0;
    }
}
