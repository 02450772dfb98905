using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The buildings around the square. Fronts face +z; the left and back walls are never seen and stay bare.</summary>
public static class TownBuildings
{
    private static readonly Rgb s_roofEdge = 0x2F6BC0;

    public static void TownHall(this MeshBuilder m, int level)
    {
        float width = 3.4f + 0.13f * level, depth = 2.6f + 0.06f * level, wall = level >= 5 ? 2.05f : 1.5f;
        m.Plinth(width + 0.6f, depth + 0.7f, 0.36f);
        for (int step = 0; step < 3; step++)
            m.Box(0, -0.1f, depth / 2 + 0.5f + step * 0.2f, 1.8f, 0.40f - step * 0.12f, 0.28f, Step);
        using var _floor = m.At(0, 0.34f, 0);
        m.Box(0, 0, 0, width, wall, depth, Wall, 0.05f);
        m.Box(0, wall - 0.12f, 0, width + 0.25f, 0.16f, depth + 0.25f, White);
        foreach (var (x, z) in new[] { (-1, 1), (1, 1), (1, -1) })
            m.Box(x * width / 2, 0, z * depth / 2, 0.26f, wall, 0.26f, CornerStone);
        foreach (int side in Sides)
        {
            m.Window(side * width * 0.38f, wall * 0.3f, depth / 2, 0.36f, wall * 0.36f);
            m.Window(width / 2, wall * 0.3f, side * depth * 0.24f, 0.36f, wall * 0.36f, 90);
        }
        using (m.At(0, wall + 0.04f, 0))
            m.HipRoof(width, depth, 1.2f + 0.06f * level, Blue, 0.26f, width * 0.42f, level >= 8 ? Gold : s_roofEdge);
        m.Door(0, 0, depth / 2, 0.75f, 1.15f);
        if (level >= 4)
            m.Portico(depth / 2);
        else
            m.Box(0, 1.25f, depth / 2 + 0.25f, 1.2f, 0.1f, 0.6f, Blue);
        m.Chimney(-width * 0.32f, wall + 0.5f, -0.4f, 0.9f);
        if (level >= 2)
            m.ClockTower(wall + 0.3f, level >= 7 ? 2.2f : 1.3f + 0.1f * level, level);
        if (level >= 9)
        {
            foreach (int side in Sides)
                m.Flag(side * width * 0.46f, wall, depth * 0.46f, 1.0f, Red, 0.5f);
        }
    }

    private static void Portico(this MeshBuilder m, float wall)
    {
        m.Box(0, 0, wall + 0.4f, 2.1f, 0.08f, 0.9f, Step);
        foreach (float x in new[] { -0.85f, -0.42f, 0.42f, 0.85f })
        {
            m.Cylinder(x, 0.08f, wall + 0.65f, 0.11f, 0.09f, 1.3f, 7, White);
            m.Box(x, 1.3f, wall + 0.65f, 0.28f, 0.1f, 0.28f, White);
        }
        m.Box(0, 1.4f, wall + 0.4f, 2.2f, 0.16f, 0.95f, White);
        using (m.At(0, 1.56f, wall + 0.4f, 90))
            m.GableRoof(0.85f, 2.1f, 0.6f, Blue, Wall, White, 0.1f, 0.08f);
        using (m.Turned(0, 1.78f, wall + 0.86f, 90, 0, 0))
            m.Cylinder(0, 0, 0, 0.16f, 0.16f, 0.06f, 10, Gold);
    }

    private static void ClockTower(this MeshBuilder m, float foot, float height, int level)
    {
        m.TaperedBox(0, foot, 0, 1.5f, 1.5f, 1.35f, 1.35f, height + 0.5f, Wall, 0.05f);
        float top = foot + height + 0.5f;
        m.Box(0, top - 0.05f, 0, 1.65f, 0.16f, 1.65f, White);
        foreach (int turn in new[] { 0, 90 })
        {
            using (m.At(0, top - 0.62f, 0, turn))
            using (m.Turned(0, 0, 0.69f, 90, 0, 0))
                m.ClockFace();
        }
        using (m.At(0, top + 0.1f, 0))
            m.HipRoof(1.4f, 1.4f, 1.0f + 0.06f * level, Blue, 0.24f, 0, level >= 8 ? Gold : s_roofEdge);
        m.Crest(level, 0, top + 1.05f + 0.06f * level, 0, Red);
    }

    private static void ClockFace(this MeshBuilder m)
    {
        m.Cylinder(0, 0, 0, 0.47f, 0.47f, 0.07f, 14, Gold);
        m.Glow = 0.15f;
        m.Cylinder(0, 0.03f, 0, 0.39f, 0.39f, 0.07f, 14, White);
        m.Glow = 0;
        m.Box(0, 0.10f, -0.13f, 0.06f, 0.03f, 0.28f, Dark);
        m.Box(0.09f, 0.10f, 0, 0.2f, 0.03f, 0.06f, Dark);
    }

    /// <summary>A pink pig on a vault.</summary>
    public static void PiggyBank(this MeshBuilder m, int level)
    {
        Rgb pink = level >= 10 ? 0xFFC860 : 0xFF9DB4, dark = pink * 0.84f;
        m.Plinth(3.2f, 2.9f, 0.26f);
        m.Yard(level, 3.0f, 1.5f, Teal);
        using (m.At(0, 0.24f, 0))
        {
            m.Box(0, 0, 0, 2.7f, 1.05f, 2.3f, Marble, 0.05f);
            m.Box(0, 0.95f, 0, 3.0f, 0.2f, 2.6f, Teal, 0.04f);
            m.Door(0, 0, 1.15f, 0.8f, 0.82f, 0, Iron, Gold);
            using (m.Turned(0, 0.5f, 1.32f, 90, 0, 0))
                m.Cylinder(0, 0, 0, 0.2f, 0.2f, 0.08f, 8, Gold);
            if (level >= 3)
            {
                foreach (float x in new[] { -1.25f, -0.72f, 0.72f, 1.25f })
                    m.Cylinder(x, 0, 1.3f, 0.12f, 0.1f, 0.95f, 7, White);
            }
            m.Window(1.35f, 0.38f, 0, 0.4f, 0.34f, 90, Gold);
            using (m.At(0, 1.12f, 0, 0, 1.02f + 0.024f * level))
            {
                foreach (int side in Sides)
                {
                    foreach (int end in Sides)
                        m.Cylinder(side * 0.45f, 0, end * 0.5f, 0.22f, 0.25f, 0.5f, 7, dark);
                }
                var body = new Vector3(0.88f, 0.74f, 1.0f);
                m.Egg(0.92f, body, pink, segments: 14, rows: 8);
                m.FaceOn(0.92f, body, 1.16f, 0.34f, 0.13f, lids: dark, mouth: false);
                using (m.Turned(0, 0.92f, 0.88f, 90, 0, 0))
                    m.Cylinder(0, 0, 0, 0.3f, 0.26f, 0.26f, 10, 0xFFB8C8, 0.04f);
                foreach (int side in Sides)
                {
                    m.Ball(side * 0.1f, 0.94f, 1.15f, 0.05f, 0.08f, 0.03f, 0xB85A70, 0);
                    using (m.Turned(side * 0.5f, 1.5f, 0.45f, 20, 0, side * -28))
                        m.TaperedBox(0, 0, 0, 0.36f, 0.12f, 0.06f, 0.05f, 0.36f, dark);
                }
                m.Box(0, 1.61f, -0.1f, 0.5f, 0.08f, 0.12f, 0x7A3448);
                if (level >= 2)
                {
                    using (m.Turned(0, 1.86f, -0.1f, 90, 0, 0))
                        m.Cylinder(0, -0.05f, 0, 0.32f, 0.32f, 0.1f, 12, Gold);
                }
                if (level >= 8)
                {
                    using (m.At(0, 0, 0.42f))
                        m.Crown(1.55f, 0.26f, Red);
                }
            }
        }
        for (int pile = 0; pile < level / 2; pile++)
            m.CoinPile(1.75f - pile % 2 * 0.5f, 0, 1.0f - pile * 0.5f);
    }

    /// <summary>Food goes in, heroes come out: a fort around an oven.</summary>
    public static void Barracks(this MeshBuilder m, int level)
    {
        m.Plinth(3.6f, 2.8f, 0.26f);
        m.Yard(level, 3.4f, 1.5f, Red);
        using (m.At(0, 0.25f, 0))
        {
            m.Box(0, 0, 0, 3.1f, 0.8f, 2.2f, Stone, 0.05f);
            m.Storey(0.8f, 3.1f, 0.95f, 2.2f, 0xD9A066, 0xA5643A, door: true);
            float roof = 1.75f;
            if (level >= 6)
            {
                m.Storey(1.75f, 2.8f, 0.85f, 1.9f, 0xE6B47C, 0xA5643A);
                roof = 2.6f;
            }
            using (m.At(0, roof, 0))
                m.GableRoof(level >= 6 ? 2.8f : 3.1f, level >= 6 ? 1.9f : 2.2f, 1.1f, Red, 0xD9A066, DarkWood, 0.3f);
            m.Box(0, 0, 1.1f, 1.1f, 1.25f, 0.16f, 0x8A3E2C);
            m.Glow = 0.9f;
            m.Box(0, 0.08f, 1.16f, 0.8f, 0.9f, 0.08f, 0xFFA030);
            m.Glow = 0;
            using (m.At(0, 0, 1.26f))
                m.Disc(1.62f, 0.42f, 0.14f, 0xE3AA62, 0xB87438, 12);
            for (int i = 0; i < 4; i++)
                m.Ball(0.2f * MathF.Cos(i * 1.6f), 1.62f + 0.2f * MathF.Sin(i * 1.6f), 1.34f, 0.06f, 0.06f, 0.04f, 0x5A3020, 0);
            m.Chimney(-1.0f, roof + 0.5f, -0.4f, 1.0f);
            m.Crest(level, 0.9f, roof + 1.15f, 0, Red);
        }
        if (level >= 3)
            m.WatchTower(1.75f, 1.0f, Red, level);
        if (level >= 7)
            m.WatchTower(-1.75f, 1.0f, Red, level);
    }

    private static void WatchTower(this MeshBuilder m, float x, float z, Rgb colour, int level)
    {
        using var _place = m.At(x, 0, z, 0, 0.85f);
        m.Lathe(0, 0, 0, [(0.62f, 0), (0.56f, 0.3f), (0.52f, 2.3f), (0.66f, 2.45f), (0.66f, 2.8f), (0.5f, 2.8f), (0, 2.7f)], 10, Stone);
        m.Battlements(0.58f, 2.8f, 6, Stone);
        if (level >= 8)
            m.Lathe(0, 3.0f, 0, [(0.7f, 0), (0.3f, 0.5f), (0, 1.1f)], 9, colour);
        else
            m.Flag(0, 2.7f, 0, 1.1f, colour, 0.5f);
        m.Box(0, 1.5f, 0.53f, 0.12f, 0.45f, 0.06f, Dark);
    }

    /// <summary>Where troops sleep: a long house with beds in the yard and tents beside it.</summary>
    public static void Garrison(this MeshBuilder m, int level)
    {
        m.Plinth(3.5f, 2.6f, 0.2f);
        m.Yard(level, 3.3f, 1.4f, Blue);
        using (m.At(0, 0.2f, -0.2f))
        {
            float wall = 1.15f;
            m.Storey(0, 3.0f, wall, 1.9f, 0xF0E2C8, 0x6E86A8, door: true, shutters: Blue);
            if (level >= 5)
            {
                m.Storey(wall, 2.8f, 0.95f, 1.75f, 0xF8EEDC, 0x6E86A8, shutters: Blue);
                wall += 0.95f;
            }
            using (m.At(0, wall, 0))
                m.GableRoof(level >= 5 ? 2.8f : 3.0f, level >= 5 ? 1.75f : 1.9f, 1.1f, 0x4A78C8, 0xF0E2C8, White, 0.28f);
            m.Door(0, 0, 0.95f, 0.6f, 0.85f, 0, 0x4A78C8, White);
            // A bed hangs over the door, as a sign.
            m.Box(0, 1.02f, 1.2f, 0.8f, 0.12f, 0.4f, Wood);
            m.Box(0.05f, 1.12f, 1.2f, 0.66f, 0.1f, 0.36f, Red);
            m.Box(-0.3f, 1.14f, 1.2f, 0.2f, 0.13f, 0.34f, White);
            m.Crest(level, 1.2f, wall + 1.15f, 0, Blue);
            m.Chimney(-0.9f, wall + 0.45f, -0.3f, 0.8f);
        }
        m.Tent(1.55f, 1.2f, Blue, 0.75f);
        if (level >= 3)
            m.Tent(-1.6f, 1.15f, Orange, 0.75f);
        if (level >= 8)
            m.Tent(2.0f, -0.2f, Teal, 0.7f);
    }

    private static void Tent(this MeshBuilder m, float x, float z, Rgb colour, float size)
    {
        using var _place = m.At(x, 0, z, 0, size);
        Vector3 top = new(0, 1.25f, 0);
        for (int i = 0; i < 8; i++)
        {
            Vector3 On(int n)
            {
                var (sin, cos) = MathF.SinCos((n + 0.5f) * MathF.Tau / 8);
                return new(sin * 0.75f, 0, cos * 0.75f);
            }
            m.Triangle(On(i), On(i + 1), top, Vector3.Zero, i % 2 == 0 ? colour : White);
        }
        m.TaperedBox(0, 0, 0.5f, 0.36f, 0.3f, 0.04f, 0.04f, 0.62f, 0x4A3A4A);
        m.Ball(0, 1.28f, 0, 0.07f, 0.07f, 0.07f, Gold, 0);
    }

    public static void Storehouse(this MeshBuilder m, int level)
    {
        m.Plinth(3.4f, 2.6f, 0.18f);
        m.Yard(level, 3.2f, 1.4f, Teal);
        using (m.At(0, 0.18f, -0.15f))
        {
            float wall = level >= 5 ? 2.1f : 1.45f;
            m.Box(0, 0, 0, 2.9f, wall, 2.0f, 0xD7A266, 0.03f);
            m.Seed(3);
            m.ColourSpread = 0.07f;
            for (int i = 0; i < 10; i++)
                m.Box(-1.3f + i * 0.29f, 0, 1.0f, 0.26f, wall, 0.07f, Board);
            for (int i = 0; i < 7; i++)
                m.Box(1.45f, 0, -0.85f + i * 0.285f, 0.07f, wall, 0.26f, Board);
            m.ColourSpread = 0;
            m.TimberFrame(2.96f, wall, 2.06f, DarkWood, 0.16f);
            using (m.At(0, wall, 0))
                m.GableRoof(2.9f, 2.0f, 1.05f, Teal, 0xD7A266, DarkWood, 0.32f);
            m.Box(0, 0, 1.05f, 1.3f, 1.15f, 0.1f, 0x5C3A26);
            foreach (int side in Sides)
                m.Box(side * 0.9f, 0, 1.11f, 0.58f, 1.1f, 0.08f, Wood);
            m.Crate(-0.25f, 0, 1.05f, 0.5f, 8);
            m.Window(1.49f, 0.6f, 0, 0.45f, 0.4f, 90, DarkWood);
            if (level >= 5)
                m.Window(0, 1.42f, 1.05f, 0.45f, 0.4f, 0, DarkWood);
            m.Crest(level, 1.1f, wall + 1.1f, 0, Teal);
        }
        m.Barrel(-1.4f, 0, 1.45f);
        for (int i = 0; i < Math.Min(level, 7); i++)
            m.Crate(1.2f + i % 3 * 0.5f, i / 4 * 0.46f, 1.5f - i % 4 / 3 * 0.5f, 0.44f, i * 23);
    }
}
