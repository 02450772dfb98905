/*
 * Builds the six places where harvest is ground or cooked: farm, mill, mixer, cookhouse, cheesery
 * and spell kitchen. Each lays a plinth and a yard, opens a scope that lifts the origin onto the
 * plinth, and adds shapes whose size or number follows the level. The wings, whisk and spoon are
 * not drawn into the building itself: they are separate meshes, made once on first use with a
 * builder of their own and attached as a TurningPart. Glow stays on the builder for later shapes,
 * so it goes back to 0 after the parts that shine.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Where harvest becomes food.</summary>
public static class KitchenBuildings
{
    private static readonly Rgb s_honey = 0xF0B24A;

    public static void Farm(this MeshBuilder m, int level)
    {
        m.Plinth(2.8f, 2.3f, 0.18f);
        m.Yard(level, 2.6f, 1.25f, Barn);
        using (m.At(-0.2f, 0.18f, -0.1f))
        {
            // The wall grows from 1.2 at level 1 to 1.65 at level 10; roof, upper window and crest
            // add to it, so they keep their place on the barn.
            float wall = 1.15f + 0.05f * level;
            m.Box(0, 0, 0, 2.3f, wall, 1.9f, Barn, 0.04f);
            m.TimberFrame(2.3f, wall, 1.9f, White, 0.13f);
            using (m.At(0, wall, 0, 90))
                m.GableRoof(1.9f, 2.3f, 1.2f, s_honey, Barn, White, 0.24f);
            m.Box(0, 0, 0.97f, 1.05f, 1.0f, 0.08f, White);
            m.Box(0, 0, 1.0f, 0.9f, 0.9f, 0.08f, 0xC24430);
            foreach (int side in Sides)
            {
                // The plank is 1.12 long and starts at -0.56, so it turns about its own middle,
                // 0.45 up, which is the centre of the 0.9 door. The two turns make a cross.
                using (m.Turned(0, 0.45f, 1.05f, 0, 0, side * 45))
                    m.Box(0, -0.56f, 0, 0.08f, 1.12f, 0.03f, White);
            }
            m.Window(1.15f, 0.45f, 0, 0.4f, 0.45f, 90);
            m.Window(0, wall + 0.2f, 0.97f, 0.34f, 0.38f);
            m.Crest(level, 0, wall + 1.3f, 0.6f, Orange);
        }
        if (level >= 3)
            m.Silo(1.55f, -0.7f, level >= 8 ? 2.7f : 1.9f);
        if (level >= 7)
            m.Silo(1.7f, 0.35f, 1.7f);
        // One bale up to level 2, two up to level 5, then three. For the third, i / 2 is 1 and i %
        // 2 is 0, which puts it 0.5 up on top of the first.
        for (int i = 0; i < Math.Min(3, 1 + level / 3); i++)
            m.HayBale(-1.7f, i / 2 * 0.5f, 1.0f - i % 2 * 0.62f, i * 20);
        // The field in front ripens with the level.
        m.Box(0.9f, -0.05f, 1.5f, 1.5f, 0.14f, 0.7f, Soil);
        for (int i = 0; i < 8; i++)
        {
            float height = 0.2f + 0.03f * level;
            m.TaperedBox(0.3f + i % 4 * 0.4f, 0.08f, 1.35f + i / 4 * 0.32f, 0.1f, 0.1f, 0.17f, 0.14f, height, i % 2 == 0 ? 0xF2C148 : 0xE8AE38);
        }
    }

    private static void Silo(this MeshBuilder m, float x, float z, float height)
    {
        m.Cylinder(x, 0, z, 0.46f, 0.44f, height, 10, 0xD9DEE6);
        for (float ring = 0.45f; ring < height; ring += 0.6f)
            m.Cylinder(x, ring, z, 0.48f, 0.48f, 0.06f, 10, DarkIron);
        m.Lathe(x, height, z, [(0.53f, 0), (0.42f, 0.25f), (0.18f, 0.42f), (0, 0.46f)], 10, Barn, true);
    }

    public static void Mill(this MeshBuilder m, int level)
    {
        float high = 1.9f + 0.09f * level;
        m.Plinth(2.5f, 2.4f, 0.26f);
        m.Yard(level, 2.7f, 1.35f, Orange);
        using (m.At(0, 0.25f, 0))
        {
            m.Lathe(0, 0, 0, [(1.08f, 0), (1.0f, 0.5f), (0.78f, high)], 11, Wall);
            m.Cylinder(0, 0, 0, 1.14f, 1.1f, 0.42f, 11, Stone);
            if (level >= 4)
            {
                m.Cylinder(0, 1.2f, 0, 1.2f, 1.2f, 0.1f, 12, Wood);
                m.Lathe(0, 1.56f, 0, [(1.2f, 0), (1.2f, 0.06f), (1.14f, 0.06f)], 12, LightWood);
                for (int i = 0; i < 9; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 9);
                    // The posts run from 1.28 to 1.58, so they sink 0.02 into the deck, which ends
                    // at 1.3, and into the rail, which starts at 1.56.
                    m.Cylinder(cos * 1.16f, 1.28f, sin * 1.16f, 0.03f, 0.03f, 0.3f, 4, DarkWood);
                }
            }
            m.Cylinder(0, high - 0.04f, 0, 0.9f, 0.9f, 0.13f, 11, level >= 8 ? Gold : DarkWood);
            m.ConeRoof(0, high + 0.08f, 0, 1.08f, 1.25f, 9, 0xE88A32);
            m.Crest(level, 0, high + 1.3f, 0, Orange);
            m.Door(0, 0, 1.0f, 0.58f, 0.88f);
            m.Window(0, high - 0.7f, 0.82f, 0.28f, 0.32f);
            m.Window(0.92f, 0.7f, 0.32f, 0.28f, 0.36f, 70);
            m.Tube(new(0, high + 0.12f, 0.6f), new(0, high + 0.12f, 1.3f), 0.1f, 0.1f, 6, DarkWood);
            // The axle ends at z = 1.3 and the hub sits just past it. Only the wings for this
            // level are read, so the red mesh is not built before a mill reaches level 6.
            m.Attach(0, high + 0.12f, 1.32f, new TurningPart(level >= 6 ? s_redWings.Value : s_whiteWings.Value, -Vector3.UnitZ, 40));
        }
        for (int i = 0; i < 1 + level / 3; i++)
            m.Sack(-1.45f + i * 0.28f, 0, 0.85f + i % 2 * 0.4f);
    }

    /// <summary>
    /// Lazy runs each factory once and then hands back the same mesh, so mills with the same cloth
    /// colour share it. A change made to that mesh would show on each of them.
    /// </summary>
    private static readonly Lazy<Mesh> s_whiteWings = new(() => Wings(0xFFF4DC)), s_redWings = new(() => Wings(0xFF8A6A));

    /// <summary>
    /// The hub lies at the origin and faces along z, because the mill turns the part about that
    /// axis. A new builder is used, so the scope and glow of the caller's builder play no part.
    /// </summary>
    private static Mesh Wings(Rgb cloth)
    {
        var m = new MeshBuilder();
        using (m.Turned(0, 0, 0, 90, 0, 0))
            m.Cylinder(0, -0.05f, 0, 0.16f, 0.12f, 0.2f, 8, Gold);
        for (int wing = 0; wing < 4; wing++)
        {
            // The scope ends with each pass, so the turns do not add up: 0, 90, 180 and 270
            // degrees.
            using var _turned = m.Turned(0, 0, 0.05f, 0, 0, wing * 90);
            m.Box(0, 0, 0, 0.08f, 1.85f, 0.07f, Wood);
            m.Box(0.24f, 0.4f, -0.01f, 0.42f, 1.4f, 0.03f, cloth);
            m.Box(0.46f, 0.4f, 0.02f, 0.05f, 1.4f, 0.05f, Wood);
            for (int lath = 0; lath < 4; lath++)
                m.Box(0.24f, 0.4f + lath * 0.44f, 0.02f, 0.46f, 0.05f, 0.05f, Wood);
        }
        return m.Build();
    }

    /// <summary>A kitchen mixer as large as a house.</summary>
    public static void Mixer(this MeshBuilder m, int level)
    {
        Rgb mint = 0x58C8A8, deep = 0x3A9E88;
        m.Plinth(3.0f, 2.7f, 0.24f);
        m.Yard(level, 3.0f, 1.5f, mint);
        // Lasts to the end of the method, so the later shapes, crest included, are scaled with the
        // level; the plinth and yard above are not.
        using var _floor = m.At(0, 0.22f, 0, 0, Growth.Size(level));
        m.Box(0, 0, 0, 2.7f, 0.5f, 2.2f, mint, 0.12f);
        m.Box(-0.85f, 0.4f, -0.3f, 0.95f, 2.0f, 1.4f, mint, 0.14f);
        m.Door(-0.85f, 0.1f, 0.42f, 0.5f, 0.85f, 0, Cream, White);
        m.Window(-0.85f, 1.35f, 0.4f, 0.34f, 0.34f, 0, White);
        m.Box(0.1f, 2.25f, -0.3f, 2.7f, 0.85f, 1.1f, mint, 0.2f);
        m.Box(0.1f, 2.56f, -0.3f, 2.76f, 0.2f, 1.16f, level >= 7 ? Gold : White);
        m.Ball(1.46f, 2.66f, -0.3f, 0.24f, 0.26f, 0.26f, Red);
        // The profile climbs the bowl, goes over the rim at 1.0 and comes back in to the axis at
        // 0.8, so its last stretch and last colour are the filling.
        m.Lathe(0.6f, 0.5f, 0, [(0.45f, 0), (0.78f, 0.3f), (0.92f, 0.95f), (0.98f, 1.0f), (0.84f, 0.95f), (0, 0.8f)],
            14, Steel, false, [Iron, Steel, White, Iron, 0xFFE6B0]);
        // The whisk spans -0.1 to 0.75 in its own space, here 1.2 to 2.05: its tip dips below the
        // filling, which is at 1.3 in the middle, and its top meets the shaft on the next line.
        m.Attach(0.6f, 1.3f, 0, new TurningPart(s_whisk.Value, Vector3.UnitY, 200));
        m.Cylinder(0.6f, 2.05f, 0, 0.14f, 0.14f, 0.3f, 8, Iron);
        if (level >= 4)
        {
            m.Box(1.15f, 0.1f, 1.12f, 0.55f, 0.3f, 0.06f, Dark);
            m.Glow = 0.8f;
            for (int i = 0; i < 3; i++)
                m.Box(1.0f + i * 0.15f, 0.19f, 1.16f, 0.08f, 0.1f, 0.03f, i == 0 ? 0xFF6A4A : i == 1 ? 0xFFD23F : 0x6ADB5A);
            m.Glow = 0;
        }
        if (level >= 6)
        {
            m.Lathe(-1.2f, 0.5f, 0.85f, [(0.14f, 0), (0.28f, 0.3f), (0.24f, 0.28f), (0, 0.24f)], 9, deep, false, [deep, White, 0xFFE6B0]);
        }
        m.Crest(level, -0.7f, 3.1f, -0.3f, Teal);
    }

    /// <summary>
    /// Six wires of two tubes each, set evenly round the y axis, since that is the axis the mixer
    /// turns them about.
    /// </summary>
    private static readonly Lazy<Mesh> s_whisk = new(() =>
    {
        var m = new MeshBuilder();
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            m.Tube(new(0, 0.75f, 0), new(cos * 0.32f, 0.25f, sin * 0.32f), 0.03f, 0.03f, 4, White);
            m.Tube(new(cos * 0.32f, 0.25f, sin * 0.32f), new(0, -0.1f, 0), 0.03f, 0.03f, 4, White);
        }
        return m.Build();
    });

    /// <summary>A soup pot that one walks into.</summary>
    public static void Cookhouse(this MeshBuilder m, int level)
    {
        Rgb copper = level >= 8 ? 0xFFC040 : 0xE0804A, band = copper * 0.75f;
        m.Plinth(3.1f, 2.8f, 0.24f);
        m.Yard(level, 3.1f, 1.5f, Orange);
        using (m.At(0, 0.22f, 0, 0, Growth.Size(level)))
        {
            m.Lathe(0, 0, 0, [(1.4f, 0), (1.34f, 0.6f), (1.16f, 0.66f)], 12, 0xB87058);
            m.Glow = 1;
            foreach (int angle in new[] { 48, 100 })
            {
                // The angle is in degrees from the front towards +x. SinCos wants radians, while
                // Box takes the degrees as they are, so each glowing opening faces outward.
                var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
                m.Box(sin * 1.32f, 0.1f, cos * 1.32f, 0.5f, 0.34f, 0.12f, 0xFF8A24, 0, angle);
            }
            m.Glow = 0;
            m.Lathe(0, 0.62f, 0, [(1.0f, 0), (1.28f, 0.3f), (1.28f, 1.25f), (1.38f, 1.3f), (1.38f, 1.42f)], 15, copper, false, [band, copper, White, band]);
            m.Lathe(0, 2.04f, 0, [(1.34f, 0), (1.2f, 0.2f), (0.6f, 0.46f), (0, 0.54f)], 15, copper * 1.08f, true);
            m.Ball(0, 2.7f, 0, 0.2f, 0.2f, 0.2f, DarkWood);
            foreach (int side in Sides)
            {
                m.Tube(new(side * 1.25f, 1.5f, 0.28f), new(side * 1.6f, 1.5f, 0.22f), 0.08f, 0.08f, 5, band);
                m.Tube(new(side * 1.25f, 1.5f, -0.28f), new(side * 1.6f, 1.5f, -0.22f), 0.08f, 0.08f, 5, band);
                m.Tube(new(side * 1.6f, 1.5f, -0.26f), new(side * 1.6f, 1.5f, 0.26f), 0.09f, 0.09f, 5, band);
            }
            m.Door(0, 0, 1.26f, 0.62f, 1.15f, 0, 0xA5502E, White);
            m.Window(-0.8f, 1.25f, 1.0f, 0.3f, 0.32f, -38);
            m.Window(0.8f, 1.25f, 1.0f, 0.3f, 0.32f, 38);
            m.Attach(0.5f, 2.5f, 0.2f, new SmokePart(0xFFFFFF, 1.5f));
            m.Crest(level, -0.75f, 2.35f, 0, Orange);
        }
        // Stands outside the scaled block, as does the barrel, so neither grows with the level.
        if (level >= 3)
            m.Tube(new(1.7f, 0, 0.8f), new(1.25f, 2.3f, 0.5f), 0.07f, 0.07f, 6, LightWood);
        if (level >= 5)
            m.Barrel(-1.55f, 0, 1.2f);
    }

    /// <summary>A house cut out of a cheese; a wheel more every few levels.</summary>
    public static void Cheesery(this MeshBuilder m, int level)
    {
        Rgb rind = 0xF2A93A, paste = 0xFFDC6A, hole = 0xD99A2C;
        m.Plinth(3.1f, 2.8f, 0.22f);
        m.Yard(level, 3.1f, 1.5f, Gold);
        using var _floor = m.At(0, 0.2f, 0, 0, Growth.Size(level));
        int wheels = 1 + (level >= 4 ? 1 : 0) + (level >= 8 ? 1 : 0);
        // Running height at which the next wheel starts. With heights 1.25, 1.03 and 0.81 it ends
        // at 1.25, 2.28 or 3.09, the top from which chimney, crest and upper holes are then
        // placed.
        float foot = 0;
        for (int wheel = 0; wheel < wheels; wheel++)
        {
            float radius = 1.45f - wheel * 0.36f, height = 1.25f - wheel * 0.22f;
            m.Lathe(0, foot, 0, [(radius * 0.96f, 0), (radius, 0.12f), (radius, height - 0.12f), (radius * 0.95f, height), (0, height)],
                16, rind, false, [rind * 0.9f, wheel == 1 ? Red : rind, rind, paste]);
            for (int i = 0; i < 7; i++)
            {
                float angle = i * 0.62f - 1.1f + wheel * 0.3f, y = foot + height * (0.3f + i % 3 * 0.22f), size = 0.12f + i % 2 * 0.07f;
                // Leaves room for the door on the lowest wheel: i = 2 gives 1.24 - 1.1 = 0.14 and
                // is skipped, so that wheel has six holes.
                if (wheel == 0 && MathF.Abs(angle) < 0.3f)
                    continue;
                var (sin, cos) = MathF.SinCos(angle);
                m.Ball(sin * radius * 0.98f, y, cos * radius * 0.98f, size, size, size, hole, 0);
            }
            foot += height;
        }
        m.Door(0, 0, 1.42f, 0.6f, 0.9f, 0, Wood, White);
        foreach (var (x, z, size) in new[] { (0.35f, 0.3f, 0.18f), (-0.4f, 0.1f, 0.13f), (0.05f, -0.45f, 0.16f) })
            m.Cylinder(x * (1.6f - wheels * 0.3f), foot - 0.01f, z * (1.6f - wheels * 0.3f), size, size, 0.03f, 8, hole);
        m.Chimney(-0.35f, foot - 0.1f, -0.35f, 0.6f);
        m.Crest(level, 0.2f, foot, -0.2f, Orange);
        using (m.At(1.45f, 0, 1.0f, 30))
            m.Wedge(paste, rind);
        if (level >= 6)
        {
            using (m.At(-1.5f, 0, 0.9f, -50))
                m.Wedge(paste, Red);
        }
    }

    /// <summary>
    /// Drawn as an upright triangle and laid down by a quarter turn. The lift of 0.17 is half the
    /// thickness of 0.34, so change both together.
    /// </summary>
    private static void Wedge(this MeshBuilder m, Rgb paste, Rgb rind)
    {
        using var _lying = m.Turned(0, 0.17f, 0, 90, 0, 0);
        m.Extrude([new(-0.35f, -0.2f), new(0.35f, -0.2f), new(0, 0.5f)], 0.34f, paste, rind);
    }

    /// <summary>A crooked hut behind a cauldron that nobody empties.</summary>
    public static void SpellKitchen(this MeshBuilder m, int level)
    {
        Rgb brew = 0x6AE07A;
        m.Plinth(3.1f, 2.8f, 0.22f);
        m.Yard(level, 3.1f, 1.5f, Purple);
        using (m.At(-0.35f, 0.2f, -0.4f, 0, Growth.Size(level)))
        {
            m.TaperedBox(0, 0, 0, 1.9f, 1.6f, 2.1f, 1.8f, 1.4f, 0xE6D8EC, 0.05f);
            m.TimberFrame(2.0f, 1.4f, 1.7f, 0x5E3E7A, 0.14f);
            m.Door(-0.3f, 0, 0.86f, 0.56f, 0.95f, 0, 0x7A4AA8, 0x4A3060);
            m.Window(0.55f, 0.5f, 0.88f, 0.34f, 0.4f, 0, Gold);
            m.Window(1.0f, 0.5f, 0, 0.34f, 0.4f, 90, Gold);
            using (m.At(0, 1.4f, 0))
                m.HipRoof(2.1f, 1.8f, 1.2f, Purple, 0.3f, 0, 0x5E3E7A);
            // The tip leans, as on a hat.
            m.Lathe(0, 2.3f, 0, [(0.42f, 0), (0.2f, 0.5f)], 8, Purple);
            // Starts at 2.78 with radius 0.2, just inside the cone, which ends at 2.8 with the
            // same radius, so the bend shows no gap.
            m.Tube(new(0, 2.78f, 0), new(0.32f, 3.3f, 0), 0.2f, 0.02f, 8, Purple);
            if (level >= 5)
            {
                m.Cylinder(-1.05f, 0.4f, -0.2f, 0.34f, 0.38f, 1.7f, 9, 0xE6D8EC);
                m.Lathe(-1.05f, 2.1f, -0.2f, [(0.52f, 0), (0.2f, 0.5f), (0, 1.0f)], 9, 0xB05AD0);
            }
            m.Crest(level, 0, 2.75f, -0.3f, Purple);
        }
        using (m.At(0.9f, 0, 0.9f, 0, 0.85f + 0.03f * level))
        {
            m.Glow = 0.9f;
            for (int i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                m.TaperedBox(sin * 0.36f, 0.05f, cos * 0.36f, 0.18f, 0.18f, 0.02f, 0.02f, 0.34f, 0xFF9A2A);
            }
            m.Glow = 0;
            m.Lathe(0, 0.18f, 0, [(0.3f, 0), (0.62f, 0.22f), (0.66f, 0.5f), (0.54f, 0.74f), (0.62f, 0.8f), (0.5f, 0.78f)], 12, 0x4A4656, true);
            m.Glow = 0.7f;
            m.Cylinder(0, 0.86f, 0, 0.52f, 0.5f, 0.04f, 12, brew);
            m.Ball(0.2f, 0.94f, 0.1f, 0.12f, 0.1f, 0.12f, brew.Mix(White, 0.4f), 0);
            m.Ball(-0.18f, 0.92f, 0.2f, 0.09f, 0.08f, 0.09f, brew.Mix(White, 0.3f), 0);
            m.Glow = 0;
            m.Attach(0, 1.05f, 0, new SmokePart(0xA8F0A8, 1.2f));
            // The spoon's mesh lies off the axis, so turning it makes it circle in the pot. Its
            // lower end is at 0.9 - 0.2 = 0.7, under the brew's surface at 0.9.
            m.Attach(0, 0.9f, 0, new TurningPart(s_spoon.Value, Vector3.UnitY, 50));
        }
        if (level >= 3)
            m.Bottles(-1.5f, 1.2f, level);
    }

    private static readonly Lazy<Mesh> s_spoon = new(() =>
    {
        var m = new MeshBuilder();
        m.Tube(new(0.1f, -0.2f, 0.1f), new(0.42f, 1.0f, 0.2f), 0.045f, 0.045f, 5, LightWood);
        return m.Build();
    });

    /// <summary>
    /// A bottle is added every second level up to four, in rows of two. The cap matches the four
    /// colours, which are read without wrapping, so a higher cap needs more of them. Glow is 0 on
    /// return, whatever it was before.
    /// </summary>
    internal static void Bottles(this MeshBuilder m, float x, float z, int level)
    {
        Rgb[] colours = [0xFF6AA0, 0x5CCBE0, 0xFFD23F, 0x9A5CFF];
        m.Glow = 0.3f;
        for (int i = 0; i < Math.Min(4, 1 + level / 2); i++)
            m.Lathe(x + i % 2 * 0.3f, 0, z - i / 2 * 0.3f, [(0.1f, 0), (0.14f, 0.16f), (0.05f, 0.3f), (0.05f, 0.42f), (0, 0.42f)], 7, colours[i], true);
        m.Glow = 0;
    }
}
