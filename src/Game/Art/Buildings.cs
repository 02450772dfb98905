/*
 * Builds the island's houses by adding simple solids, such as boxes, cylinders and turned
 * profiles, to the MeshBuilder that the caller passes in. A box or cylinder is placed by the
 * middle of its foot, so its y is where it starts. At and Turned open a frame that ends with its
 * using, and positions inside are measured from it, so moving a line in or out of a using moves
 * the part. Glow and ColourSpread stay set on the builder and are put back to 0 after use. The
 * mill's wings are a mesh of their own, attached as a turning part.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The island's buildings, front towards +z, ground at y = 0. One roof colour each makes the town readable.</summary>
public static class Buildings
{
    public static void TownHall(this MeshBuilder m)
    {
        m.Plinth(5.4f, 4.0f, 0.4f);
        // The steps sink as they come forward: all start at -0.1 and are 0.42, 0.29 and 0.16 high,
        // so their tops lie at 0.32, 0.19 and 0.06.
        for (int step = 0; step < 3; step++)
            m.Box(0, -0.1f, 2.15f + step * 0.26f, 2.2f - step * 0.05f, 0.42f - step * 0.13f, 0.34f, Step, 0.04f);
        // Lasts to the end of the method, so the portico and the tower are measured from the floor
        // as well; with its own 0.55 the tower's frame lies 0.93 above the ground.
        using var _floor = m.At(0, 0.38f, 0);
        m.Box(0, 0, 0, 4.7f, 2.1f, 3.2f, Wall, 0.05f);
        m.Box(0, 1.98f, 0, 5.0f, 0.18f, 3.5f, White, 0.05f);
        foreach (int side in Sides)
        {
            foreach (int front in Sides)
                m.Box(side * 2.35f, 0, front * 1.6f, 0.3f, 2.15f, 0.3f, CornerStone, 0.05f);
            for (int i = 0; i < 2; i++)
                m.Window(side * (1.25f + i * 0.72f), 0.65f, 1.6f, 0.38f, 0.75f);
            for (int i = -1; i <= 1; i++)
                m.Window(side * 2.35f, 0.65f, i * 0.85f, 0.38f, 0.75f, side * 90);
        }
        using (m.At(0, 2.14f, 0))
            m.HipRoof(4.7f, 3.2f, 2.0f, Blue, 0.28f, 2.0f, 0x2F6BC0);
        m.Chimney(-1.5f, 2.9f, -0.7f, 1.1f);
        m.Portico();
        using (m.At(0, 0.55f, 0))
            m.ClockTower();
    }

    private static void Portico(this MeshBuilder m)
    {
        m.Box(0, 0, 1.95f, 2.1f, 0.08f, 0.9f, Step, 0.03f);
        // The gaps are 0.43, 0.84 and 0.43, widest in front of the door. Foot, shaft, capital and
        // beam overlap a little in height, so that no slit shows between them.
        foreach (float x in new[] { -0.85f, -0.42f, 0.42f, 0.85f })
        {
            m.Cylinder(x, 0.08f, 2.2f, 0.11f, 0.09f, 1.5f, 9, White);
            m.Box(x, 0.06f, 2.2f, 0.28f, 0.1f, 0.28f, White, 0.03f);
            m.Box(x, 1.55f, 2.2f, 0.28f, 0.1f, 0.28f, White, 0.03f);
        }
        m.Box(0, 1.64f, 1.95f, 2.2f, 0.18f, 0.95f, White, 0.04f);
        // GableRoof runs its ridge along x. The quarter turn brings the gable to the front, and so
        // the first size, 0.85, becomes the depth and 2.1 the width.
        using (m.At(0, 1.82f, 1.95f, 90))
            m.GableRoof(0.85f, 2.1f, 0.62f, Blue, Wall, White, 0.1f, 0.08f);
        m.Badge(0, 2.08f, 2.42f, 0.17f);
        m.Door(0, 0.05f, 1.62f, 0.78f, 1.25f);
    }

    private static void ClockTower(this MeshBuilder m)
    {
        m.TaperedBox(0, 2.5f, 0, 1.75f, 1.75f, 1.55f, 1.55f, 2.3f, Wall, 0.06f);
        m.Box(0, 3.35f, 0, 1.8f, 0.12f, 1.8f, White, 0.03f);
        m.Box(0, 4.65f, 0, 1.9f, 0.2f, 1.9f, White, 0.05f);
        foreach (int side in Sides)
        {
            foreach (int front in Sides)
                m.Box(side * 0.78f, 3.4f, front * 0.78f, 0.2f, 1.3f, 0.2f, CornerStone, 0.03f);
        }
        for (int wall = 0; wall < 4; wall++)
        {
            // The turn to the wall must come before the step outwards, so that 0.80 is measured
            // along that wall's own front. The tapering tower is about 0.81 from its axis at this
            // height, so the back of the clock is just sunk in.
            using (m.At(0, 4.05f, 0, wall * 90))
            using (m.Turned(0, 0, 0.80f, 90, 0, 0))
                m.ClockFace();
        }
        using (m.At(0, 4.84f, 0))
            m.HipRoof(1.55f, 1.55f, 1.55f, Blue, 0.26f, 0, 0x2F6BC0);
        m.Knob(0, 6.45f, 0, 0.13f);
        m.Flag(0, 6.4f, 0, 1.15f, Red, 0.85f);
    }

    /// <summary>
    /// Modelled lying flat with its front up. The 90 degrees in ClockTower stand it upright, which
    /// makes -z the top of the dial, so the long hand points up and the short one towards +x: three
    /// o'clock.
    /// </summary>
    private static void ClockFace(this MeshBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.53f, 0.53f, 0.07f, 18, Gold, 0.02f);
        m.Glow = 0.15f;
        m.Cylinder(0, 0.03f, 0, 0.44f, 0.44f, 0.07f, 18, White);
        m.Glow = 0;
        m.Box(0, 0.10f, -0.14f, 0.06f, 0.03f, 0.32f, Dark);
        m.Box(0.1f, 0.10f, 0, 0.24f, 0.03f, 0.06f, Dark);
        for (int hour = 0; hour < 4; hour++)
        {
            using (m.At(0, 0, 0, hour * 90))
                m.Box(0, 0.1f, 0.36f, 0.05f, 0.02f, 0.08f, DarkWood);
        }
    }

    /// <summary>A round gold sign that faces the front.</summary>
    private static void Badge(this MeshBuilder m, float x, float y, float z, float radius)
    {
        using var _upright = m.Turned(x, y, z, 90, 0, 0);
        m.Glow = 0.28f;
        m.Cylinder(0, 0, 0, radius, radius, 0.08f, 14, Gold, 0.02f);
        m.Glow = 0;
    }

    public static void Bank(this MeshBuilder m)
    {
        m.Plinth(3.9f, 3.3f, 0.34f);
        m.Box(0, -0.1f, 1.78f, 2.4f, 0.32f, 0.4f, Step, 0.04f);
        m.Box(0, -0.1f, 2.0f, 2.2f, 0.18f, 0.4f, Step, 0.04f);
        foreach (int side in Sides)
            m.CoinPile(side * 1.5f, 0, 2.05f);
        using var _floor = m.At(0, 0.33f, 0);
        m.Box(0, 0, -0.25f, 3.2f, 1.9f, 2.4f, Marble, 0.05f);
        // Each pair of the profile is a radius and a height, from foot to top; it ends at 1.82,
        // where the beam begins.
        foreach (float x in new[] { -1.35f, -0.62f, 0.62f, 1.35f })
            m.Lathe(x, 0, 1.22f, [(0.2f, 0), (0.2f, 0.1f), (0.145f, 0.16f), (0.12f, 1.6f), (0.2f, 1.7f), (0.2f, 1.82f)], 10, White);
        m.Box(0, 1.82f, 0, 3.7f, 0.24f, 2.95f, White, 0.05f);
        m.Box(0, 1.99f, 0, 3.62f, 0.1f, 2.9f, 0x23A08E, 0.03f);
        using (m.At(0, 2.06f, 0.95f))
        {
            m.Extrude([new(-1.85f, 0), new(1.85f, 0), new(0, 0.8f)], 1.0f, 0xFBEFD8, 0x23A08E);
            m.Badge(0, 0.3f, 0.5f, 0.24f);
        }
        m.Cylinder(0, 2.06f, -0.35f, 1.12f, 1.06f, 0.5f, 16, Marble);
        m.Cylinder(0, 2.5f, -0.35f, 1.18f, 1.18f, 0.1f, 16, White);
        m.Lathe(0, 2.6f, -0.35f, [(1.08f, 0), (1.03f, 0.35f), (0.82f, 0.72f), (0.45f, 0.98f), (0, 1.06f)], 16, Gold, true);
        m.Cylinder(0, 3.62f, -0.35f, 0.16f, 0.12f, 0.25f, 8, White);
        m.Knob(0, 3.98f, -0.35f, 0.17f);
        m.Door(0, 0, 0.96f, 0.8f, 1.3f, 0, 0x2C8C86, Gold);
        foreach (int side in Sides)
        {
            m.Window(side * 1.05f, 0.6f, 0.96f, 0.34f, 0.7f);
            m.Window(side * 1.6f, 0.6f, -0.2f, 0.4f, 0.7f, side * 90);
        }
    }

    public static void Farm(this MeshBuilder m)
    {
        m.Plinth(3.2f, 2.7f, 0.2f);
        using (m.At(0, 0.2f, 0))
        {
            m.Box(0, 0, 0, 2.8f, 1.45f, 2.3f, Barn, 0.04f);
            m.TimberFrame(2.8f, 1.45f, 2.3f, White, 0.14f);
            using (m.At(0, 1.42f, 0, 90))
                m.GableRoof(2.3f, 2.8f, 1.35f, 0xF0B24A, Barn, White, 0.25f);
            m.Box(0, 0, 1.17f, 1.15f, 1.1f, 0.08f, White, 0.03f);
            m.Box(0, 0, 1.2f, 0.98f, 1.0f, 0.08f, 0xC24430, 0.02f);
            foreach (int side in Sides)
            {
                // A box grows upwards from its y, so starting at -0.62, half of its 1.24, makes
                // the brace turn about its middle. At 45 degrees it covers about 0.94 each way and
                // stays within the door of 0.98 by 1.0.
                using (m.Turned(0, 0.5f, 1.26f, 0, 0, side * 45))
                    m.Box(0, -0.62f, 0, 0.09f, 1.24f, 0.03f, White);
                m.Window(side * 1.4f, 0.45f, 0, 0.4f, 0.5f, side * 90);
            }
            m.Window(0, 1.75f, 1.17f, 0.36f, 0.42f);
        }
        m.Silo(1.95f, -0.55f);
        m.HayBale(-1.75f, 0, 1.1f, 20);
        m.HayBale(-1.85f, 0, 0.45f, -10);
        m.HayBale(-1.78f, 0.5f, 0.8f, 5);
    }

    private static void Silo(this MeshBuilder m, float x, float z)
    {
        m.Cylinder(x, 0, z, 0.55f, 0.53f, 2.3f, 12, 0xD9DEE6);
        for (int ring = 1; ring < 5; ring++)
            m.Cylinder(x, ring * 0.45f, z, 0.57f, 0.57f, 0.06f, 12, DarkIron);
        m.Lathe(x, 2.3f, z, [(0.62f, 0), (0.5f, 0.3f), (0.22f, 0.5f), (0, 0.55f)], 12, Barn, true);
    }

    public static void Mill(this MeshBuilder m)
    {
        m.Plinth(2.6f, 2.6f, 0.3f);
        using (m.At(0, 0.28f, 0))
        {
            m.Lathe(0, 0, 0, [(1.12f, 0), (1.05f, 0.5f), (0.80f, 2.6f)], 10, Wall);
            m.Cylinder(0, 0, 0, 1.18f, 1.14f, 0.45f, 10, Stone, 0.04f);
            m.Cylinder(0, 1.45f, 0, 1.22f, 1.22f, 0.12f, 12, Wood);
            m.Cylinder(0, 1.86f, 0, 1.21f, 1.21f, 0.05f, 12, Wood);
            for (int i = 0; i < 12; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
                m.Cylinder(cos * 1.17f, 1.5f, sin * 1.17f, 0.03f, 0.03f, 0.38f, 4, DarkWood);
            }
            m.Cylinder(0, 2.55f, 0, 0.92f, 0.92f, 0.14f, 12, DarkWood);
            m.ConeRoof(0, 2.66f, 0, 1.12f, 1.35f, 12, 0xE0913F);
            m.Knob(0, 4.02f, 0);
            m.Door(0, 0, 1.04f, 0.6f, 0.95f);
            m.Window(0, 1.95f, 0.84f, 0.3f, 0.36f);
            m.Window(0.92f, 0.8f, 0.35f, 0.3f, 0.4f, 70);
            m.Tube(new(0, 2.72f, 0.7f), new(0, 2.72f, 1.32f), 0.1f, 0.1f, 8, DarkWood);
            // The wings are attached and not added to the mesh, so that they can turn. They hang
            // at z 1.35, beyond the gallery's radius of 1.22, and at their lowest reach 0.67 above
            // the mill's floor, 2.72 less their 2.05.
            m.Attach(0, 2.72f, 1.35f, new TurningPart(millWings.Value, -Vector3.UnitZ, 40));
        }
        foreach (var (x, z) in new[] { (-1.45f, 0.9f), (-1.2f, 1.3f), (-1.65f, 1.35f) })
            m.Sack(x, 0, z);
    }

    /// <summary>
    /// Built on first use and then shared by all mills, so nothing that belongs to a single mill
    /// may go in here. The hub lies at the origin, since Mill places the part by that point.
    /// </summary>
    private static readonly Lazy<Mesh> millWings = new(() =>
    {
        var m = new MeshBuilder();
        using (m.Turned(0, 0, 0, 90, 0, 0))
            m.Cylinder(0, -0.05f, 0, 0.16f, 0.12f, 0.2f, 8, Gold);
        for (int wing = 0; wing < 4; wing++)
        {
            using var _turned = m.Turned(0, 0, 0.05f, 0, 0, wing * 90);
            m.Box(0, 0, 0, 0.08f, 2.05f, 0.07f, Wood);
            m.Box(0.26f, 0.45f, -0.01f, 0.46f, 1.55f, 0.03f, 0xFFF4DC);
            m.Box(0.5f, 0.45f, 0.02f, 0.05f, 1.55f, 0.05f, Wood);
            for (int lath = 0; lath < 5; lath++)
                m.Box(0.26f, 0.45f + lath * 0.37f, 0.02f, 0.5f, 0.05f, 0.05f, Wood);
        }
        return m.Build();
    });

    public static void Barracks(this MeshBuilder m)
    {
        m.Plinth(4.2f, 3.0f, 0.3f);
        using (m.At(0, 0.28f, 0))
        {
            m.Box(0, 0, 0, 3.6f, 0.8f, 2.4f, Stone, 0.05f);
            m.Seed(8);
            m.ColourSpread = 0.07f;
            // i % 3 picks one of three heights, 0.08, 0.30 or 0.52, so the stones climb in short
            // diagonals; i = 4 gives x 0 and y 0.30. The highest end at 0.72, below the wall's
            // 0.8.
            for (int i = 0; i < 9; i++)
            {
                foreach (int front in Sides)
                    m.Box(-1.6f + i * 0.4f, 0.08f + i % 3 * 0.22f, front * 1.2f, 0.34f, 0.2f, 0.06f, 0xB8AC9C, 0.03f);
            }
            m.Box(0, 0.8f, 0, 3.6f, 1.0f, 2.4f, 0xC98B56, 0.03f);
            // Logs of 0.22 every 0.25 leave seams of 0.03 that show the wall behind. They are 0.1
            // longer than the wall, so they stick out by 0.05 at each corner.
            for (int log = 0; log < 4; log++)
            {
                foreach (int side in Sides)
                {
                    m.Box(0, 0.8f + log * 0.25f, side * 1.2f, 3.7f, 0.22f, 0.1f, 0xB97A48, 0.04f);
                    m.Box(side * 1.8f, 0.8f + log * 0.25f, 0, 0.1f, 0.22f, 2.5f, 0xB97A48, 0.04f);
                }
            }
            m.ColourSpread = 0;
            using (m.At(0, 1.8f, 0))
                m.GableRoof(3.6f, 2.4f, 1.15f, Red, 0xC98B56, DarkWood, 0.34f);
            m.Door(0, 0, 1.25f, 0.95f, 1.3f, 0, DarkWood, Stone);
            foreach (int side in Sides)
            {
                m.Banner(side * 1.15f, 1.6f, 1.28f, Red);
                m.Window(side * 1.82f, 0.95f, 0, 0.5f, 0.4f, side * 90, DarkWood);
            }
        }
        foreach (int side in Sides)
            m.WatchTower(side * 2.1f, 1.1f, Red);
        m.PracticeFigure(1.2f, 2.35f);
    }

    private static void WatchTower(this MeshBuilder m, float x, float z, Rgb flag)
    {
        using var _place = m.At(x, 0, z);
        // The profile goes up the outside, over the rim at 3.0 and back down to 2.85, which leaves
        // a sunken floor within a parapet. The flag stands on that floor, and the battlements at
        // 0.58 sit midway on the rim between 0.5 and 0.66.
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.56f, 0.3f), (0.52f, 2.45f), (0.66f, 2.6f), (0.66f, 3.0f), (0.5f, 3.0f), (0.5f, 2.85f), (0, 2.85f)], 12, Stone);
        m.Battlements(0.58f, 3.0f, 6, Stone);
        m.Flag(0, 2.85f, 0, 1.35f, flag, 0.6f);
        m.Box(0, 1.5f, 0.53f, 0.12f, 0.45f, 0.06f, Dark);
    }

    private static void PracticeFigure(this MeshBuilder m, float x, float z)
    {
        m.Cylinder(x, 0, z, 0.05f, 0.05f, 0.9f, 6, Wood);
        // A ball is placed by its middle, unlike a box: the body reaches from 0.45 to 1.05 and the
        // head begins at 0.98, so the two overlap.
        m.Ball(x, 0.75f, z, 0.24f, 0.3f, 0.24f, 0xE3B45E);
        m.Ball(x, 1.15f, z, 0.16f, 0.17f, 0.16f, 0xEBC070);
        m.Box(x, 0.8f, z, 0.85f, 0.07f, 0.07f, Wood);
    }

    public static void Storehouse(this MeshBuilder m)
    {
        m.Plinth(3.5f, 2.6f, 0.18f);
        using (m.At(0, 0.18f, -0.1f))
        {
            m.Box(0, 0, 0, 3.0f, 1.5f, 2.1f, 0xD7A266, 0.03f);
            m.Seed(3);
            m.ColourSpread = 0.07f;
            foreach (int side in Sides)
            {
                // Boards of 0.27 every 0.3 leave gaps of 0.03 that show the wall box behind. Ten
                // fill the length of 3.0, and the seven of the next loop the depth of 2.1.
                for (int i = 0; i < 10; i++)
                    m.Box(-1.35f + i * 0.3f, 0, side * 1.05f, 0.27f, 1.5f, 0.07f, Board, 0.03f);
                for (int i = 0; i < 7; i++)
                    m.Box(side * 1.5f, 0, -0.9f + i * 0.3f, 0.07f, 1.5f, 0.27f, Board, 0.03f);
            }
            m.ColourSpread = 0;
            m.TimberFrame(3.06f, 1.5f, 2.16f, DarkWood, 0.17f);
            using (m.At(0, 1.48f, 0))
                m.GableRoof(3.0f, 2.1f, 1.05f, 0x37A08E, 0xD7A266, DarkWood, 0.32f);
            m.Box(0, 0, 1.1f, 1.4f, 1.2f, 0.1f, 0x5C3A26, 0.02f);
            // The doors stand open: the box before this fills the opening, 0.7 to each side, and
            // the wings at 0.95 begin at 0.65, beside it, which leaves room for the crate.
            foreach (int side in Sides)
                m.Box(side * 0.95f, 0, 1.16f, 0.6f, 1.15f, 0.08f, Wood, 0.02f);
            m.Crate(-0.25f, 0, 1.1f, 0.5f, 8);
            m.Window(1.54f, 0.65f, 0, 0.45f, 0.45f, 90, DarkWood);
        }
        m.Crate(1.3f, 0, 1.6f, 0.62f, 12);
        m.Crate(1.9f, 0, 1.35f, 0.5f, -18);
        m.Crate(1.42f, 0.62f, 1.55f, 0.46f, 30);
        m.Barrel(-1.35f, 0, 1.55f);
        m.Barrel(-1.75f, 0, 1.25f);
        m.Barrel(-1.85f, 0, 1.75f, 0.85f);
    }

    public static void Observatory(this MeshBuilder m)
    {
        m.Plinth(3.0f, 3.0f, 0.3f);
        using var _floor = m.At(0, 0.28f, 0);
        m.Lathe(0, 0, 0, [(1.28f, 0), (1.2f, 0.4f), (1.12f, 1.9f)], 14, 0xE8DDF0);
        m.Cylinder(0, 0, 0, 1.34f, 1.3f, 0.35f, 14, Stone, 0.05f);
        m.Cylinder(0, 1.85f, 0, 1.3f, 1.3f, 0.16f, 14, White);
        m.Lathe(0, 2.0f, 0, [(1.2f, 0), (1.14f, 0.4f), (0.9f, 0.8f), (0.5f, 1.08f), (0, 1.18f)], 14, Purple, true);
        m.Box(0, 2.12f, 0.68f, 0.4f, 1.0f, 0.9f, 0x4A3570, 0.05f);
        // Leans the telescope 52 degrees from upright towards the front. Tube, head and lens are
        // then stacked along y as if it stood straight, and the lens ends up about 3.3 high and
        // 1.5 forward.
        using (m.Turned(0, 2.6f, 0.55f, 52, 0, 0))
        {
            m.Cylinder(0, 0, 0, 0.2f, 0.2f, 1.0f, 10, Gold);
            m.Cylinder(0, 0.95f, 0, 0.27f, 0.27f, 0.25f, 10, DarkWood);
            m.Glow = 0.7f;
            m.Cylinder(0, 1.2f, 0, 0.2f, 0.2f, 0.02f, 10, 0x9FE8FF);
            m.Glow = 0;
        }
        m.Door(0, 0, 1.16f, 0.65f, 1.1f, 0, 0x6A4AA8, Gold);
        foreach (int angle in new[] { -55, 55, 125 })
        {
            // The angle counts from the front, so sine gives x and cosine z, and the same number
            // turns the window outwards: 55 degrees gives x 0.94 and z 0.66.
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            m.Window(sin * 1.15f, 0.8f, cos * 1.15f, 0.32f, 0.55f, angle);
        }
        m.Still(1.65f, 0.4f);
    }

    /// <summary>A glowing flask whose pipe leads into the wall.</summary>
    private static void Still(this MeshBuilder m, float x, float z)
    {
        using var _place = m.At(x, 0, z);
        m.Cylinder(0, -0.2f, 0, 0.42f, 0.42f, 0.22f, 10, DarkIron, 0.03f);
        m.Glow = 0.55f;
        m.Lathe(0, 0, 0, [(0.34f, 0), (0.38f, 0.3f), (0.30f, 0.75f), (0.12f, 0.95f)], 10, 0x55E0A8, true);
        m.Glow = 0;
        m.Cylinder(0, 0.93f, 0, 0.16f, 0.16f, 0.12f, 8, Gold);
        m.Tube(new(0, 1.05f, 0), new(0, 1.5f, -0.2f), 0.05f, 0.05f, 6, Gold);
        // Starts where the first pipe ends, so the two join. It stops at x 1.0 of the observatory,
        // inside the wall, whose radius here is about 1.14; moving the still outwards means
        // lengthening this pipe.
        m.Tube(new(0, 1.5f, -0.2f), new(-0.65f, 1.6f, -0.3f), 0.05f, 0.05f, 6, Gold);
    }

    public static void Lighthouse(this MeshBuilder m)
    {
        m.Cylinder(0, -0.2f, 0, 1.15f, 1.0f, 0.5f, 10, Stone, 0.06f);
        // Five drums need six radii, as the top of each is the foot of the next; one more drum
        // needs one more radius. The last drum ends at 0.3 + 5 * 0.62 = 3.4, where the gallery
        // sits.
        float[] radii = [0.82f, 0.76f, 0.70f, 0.64f, 0.58f, 0.53f];
        for (int i = 0; i < 5; i++)
            m.Cylinder(0, 0.3f + i * 0.62f, 0, radii[i], radii[i + 1], 0.62f, 14, i % 2 == 0 ? White : Red);
        m.Cylinder(0, 3.4f, 0, 0.8f, 0.8f, 0.12f, 14, Stone, 0.03f);
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 10);
            m.Cylinder(cos * 0.74f, 3.5f, sin * 0.74f, 0.02f, 0.02f, 0.3f, 4, DarkIron);
            if (i % 2 == 0)
                m.Cylinder(cos * 0.42f, 3.5f, sin * 0.42f, 0.03f, 0.03f, 0.58f, 4, DarkIron);
        }
        m.Glow = 1.2f;
        m.Cylinder(0, 3.5f, 0, 0.38f, 0.38f, 0.55f, 10, 0xFFE9A0);
        m.Glow = 0;
        m.ConeRoof(0, 4.05f, 0, 0.62f, 0.7f, 10, Red);
        m.Knob(0, 4.8f, 0, 0.08f);
        m.Door(0, 0.3f, 0.78f, 0.5f, 0.85f);
    }

    public static void House(this MeshBuilder m, Rgb roof, bool gableInFront = false)
    {
        m.Plinth(2.2f, 1.9f, 0.16f);
        using var _floor = m.At(0, 0.16f, 0);
        m.Box(0, 0, 0, 1.85f, 1.15f, 1.55f, Wall, 0.03f);
        m.TimberFrame(1.85f, 1.15f, 1.55f, Wood, 0.12f);
        // Turning the roof by 90 degrees means swapping its sizes too, so that it still covers the
        // walls of 1.85 by 1.55.
        using (m.At(0, 1.13f, 0, gableInFront ? 90 : 0))
            m.GableRoof(gableInFront ? 1.55f : 1.85f, gableInFront ? 1.85f : 1.55f, 0.95f, roof, Wall, DarkWood, 0.24f, 0.1f);
        m.Door(-0.4f, 0, 0.78f, 0.42f, 0.8f);
        m.Window(0.42f, 0.4f, 0.78f, 0.34f, 0.38f, 0, White, 0x3E9C8C);
        m.Window(0.93f, 0.4f, 0, 0.34f, 0.38f, 90, White, 0x3E9C8C);
        m.Chimney(0.5f, 1.4f, -0.35f);
    }

    /// <summary>A staked-out place where something can be built.</summary>
    public static void BuildingPlot(this MeshBuilder m)
    {
        m.Box(0, -0.1f, 0, 2.9f, 0.18f, 2.5f, 0xB98B5C, 0.05f);
        m.Box(0, -0.05f, 0, 2.6f, 0.17f, 2.2f, 0xCFA574, 0.03f);
        foreach (int side in Sides)
        {
            foreach (int front in Sides)
            {
                m.Box(side * 1.35f, 0, front * 1.15f, 0.14f, 0.55f, 0.14f, LightWood, 0.03f);
                m.Ball(side * 1.35f, 0.6f, front * 1.15f, 0.09f, 0.09f, 0.09f, Red, 0);
            }
            m.Box(0, 0.38f, side * 1.15f, 2.7f, 0.035f, 0.035f, White);
            m.Box(side * 1.35f, 0.38f, 0, 0.035f, 0.035f, 2.3f, White);
        }
        m.Box(0, 0, 0.1f, 0.12f, 0.95f, 0.12f, Wood, 0.02f);
        m.Box(0, 0.55f, 0.18f, 1.05f, 0.62f, 0.1f, LightWood, 0.04f);
        m.Box(0, 0.62f, 0.24f, 0.13f, 0.46f, 0.04f, 0x5DBB3A, 0.01f);
        // Starts half of 0.13 below 0.85, the middle of the upright bar, so that the two bars make
        // an even plus. Both stand out 0.03 in front of the board.
        m.Box(0, 0.785f, 0.24f, 0.46f, 0.13f, 0.04f, 0x5DBB3A, 0.01f);
        m.Crate(0.85f, 0.05f, -0.4f, 0.45f, 20);
        m.Box(-0.7f, 0.1f, -0.5f, 1.0f, 0.12f, 0.16f, LightWood, 0, 12);
        m.Box(-0.72f, 0.2f, -0.45f, 1.0f, 0.12f, 0.16f, Wood, 0, -6);
    }
}
