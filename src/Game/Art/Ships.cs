/*
 * Builds sailing ships from a lofted hull, masts with bellied sails and a few props. Hull joins
 * cross-sections, the frames, that run from the stern at z = -2.6 to the bow at 2.6; Along,
 * HalfWidth and RailHeight give each one's place, breadth and height, and s_planks divides it into
 * bands. PirateShip is a TradeShip in other colours with a fork and a flag added, so changes to
 * the trader show on both.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Ships face +z, with the water at y = 0.</summary>
public static class Ships
{
    private const int Frames = 14;
    private const float Length = 5.2f;

    // The hull's outline from keel to rail: share of the full width, height, and the colour of the planks below.
    private static readonly (float Width, float Height, Rgb Colour)[] s_planks =
    [
        (0.55f, -0.5f, DarkWood), (0.84f, 0.12f, 0x8F5830), (0.97f, 0.48f, 0xB4743F), (1, 0.62f, 0xFFE9C0), (1.02f, 0.72f, White), (1, 1, 0xB4743F),
    ];

    public static void TradeShip(this MeshBuilder m, Rgb sail, Rgb stripe)
    {
        m.Hull(stripe);
        m.Box(0, 0.85f, -2.0f, 1.5f, 0.75f, 1.0f, 0xC98B56, 0.05f);
        m.Box(0, 1.58f, -2.0f, 1.66f, 0.09f, 1.16f, stripe, 0.03f);
        // These sit 0.02 behind the flat stern at z = -2.6 and are turned by 180 to look
        // backwards.
        for (int i = -1; i <= 1; i++)
            m.Window(i * 0.45f, 0.95f, -2.62f, 0.24f, 0.3f, 180, Gold);
        m.Mast(0.25f, 4.0f, 2.5f, sail, stripe);
        m.Mast(1.65f, 3.0f, 1.7f, sail, stripe);
        m.Tube(new(0, 1.35f, 2.3f), new(0, 1.95f, 3.5f), 0.08f, 0.04f, 6, DarkWood);
        m.Ball(0, 1.25f, 2.62f, 0.15f, 0.2f, 0.15f, Gold);
        m.Crate(0.35f, 0.72f, -0.6f, 0.42f, 10);
        m.Barrel(-0.4f, 0.72f, -0.75f, 0.8f);
    }

    /// <summary>Dark sails, and a fork at the bow for whatever is on the table.</summary>
    public static void PirateShip(this MeshBuilder m)
    {
        m.TradeShip(0x4A4658, Red);
        // Puts the fork near the tip of the TradeShip's bowsprit, which ends at y = 1.95, z = 3.5.
        // The tines begin inside the crossbar, so no gap shows.
        using (m.At(0, 1.7f, 3.1f))
        {
            m.Box(0, 0.0f, 0.55f, 0.62f, 0.1f, 0.12f, Iron);
            for (int i = -1; i <= 1; i++)
                m.Box(i * 0.26f, 0.0f, 0.85f, 0.09f, 0.1f, 0.6f, Iron);
        }
        // Flies above the main mast's own flag, which is at 4.2.
        m.Flag(0, 4.6f, 0.25f, 1.1f, 0x2A2834, 0.9f);
    }

    private static float Along(int frame) => -Length / 2 + Length * frame / Frames;

    private static float HalfWidth(int frame)
    {
        float t = frame / (float)Frames;
        // Full breadth up to 0.45 of the length, then a curve down to 0 at the bow, where both
        // sides meet. Each Max keeps a negative out of Pow, which would give NaN.
        float bow = MathF.Pow(MathF.Max(0, 1 - MathF.Pow(MathF.Max(0, (t - 0.45f) / 0.55f), 2.4f)), 0.6f);
        // The stern has 0.86 of the breadth, so the half width grows from 0.84 there to 0.98.
        return 0.98f * bow * (t < 0.45f ? 0.86f + 0.14f * t / 0.45f : 1);
    }

    /// <summary>
    /// Lowest at 0.45 of the length, with 0.82; it rises to 1.17 at the stern and 1.37 at the bow.
    /// </summary>
    private static float RailHeight(int frame) => 0.82f + 0.55f * MathF.Pow(MathF.Abs(frame / (float)Frames - 0.45f) / 0.55f, 2.2f);

    private static void Hull(this MeshBuilder m, Rgb stripe)
    {
        Vector3 On(int frame, int plank, int side)
        {
            var (width, height, _) = s_planks[plank];
            // Heights from 0 up are shares that follow the curve of the rail; the keel's negative
            // one is a plain depth, so the bottom stays flat.
            return new(side * HalfWidth(frame) * width, height >= 0 ? height * RailHeight(frame) * 1.16f : height, Along(frame));
        }
        for (int i = 0; i < Frames; i++)
        {
            float middle = (Along(i) + Along(i + 1)) / 2;
            foreach (int side in Sides)
            {
                for (int k = 0; k < s_planks.Length - 1; k++)
                {
                    // Band 3 takes the ship's own stripe colour, so a new row in s_planks before
                    // it means a new index here. The shade goes through 0.9, 0.96 and 1.02 from
                    // frame to frame.
                    var colour = (k == 3 ? stripe : s_planks[k + 1].Colour) * (0.9f + 0.06f * ((i * 7 + k * 3) % 3));
                    m.Quad(On(i, k, side), On(i + 1, k, side), On(i + 1, k + 1, side), On(i, k + 1, side), new(0, 0.3f, middle), colour);
                }
                Vector3 Rail(int frame, float inwards, float up) => new(side * (HalfWidth(frame) - inwards), RailHeight(frame) * 1.16f + up, Along(frame));
                // The rail's top, facing up as its point lies far below. The next quad is the
                // inner wall, whose point lies outboard so that it faces the deck.
                m.Quad(Rail(i, 0, 0), Rail(i + 1, 0, 0), Rail(i + 1, 0.12f, 0), Rail(i, 0.12f, 0), new(0, -5, 0), 0xE0B070);
                m.Quad(Rail(i, 0.12f, 0), Rail(i + 1, 0.12f, 0), Rail(i + 1, 0.12f, -0.45f), Rail(i, 0.12f, -0.45f), new(side * 9, 0.5f, middle), 0x9A6238);
            }
            Vector3 Deck(int frame, int side) => new(side * HalfWidth(frame) * 0.96f, RailHeight(frame) * 0.78f, Along(frame));
            m.Quad(Deck(i, -1), Deck(i + 1, -1), Deck(i + 1, 1), Deck(i, 1), new(0, -5, 0), i % 2 == 0 ? 0xD8A86C : 0xCC9A5E);
        }
        float stern = HalfWidth(0), top = RailHeight(0) * 1.16f, back = Along(0);
        // Only the stern needs a closing wall, as the bow narrows to nothing.
        m.Quad(new(-stern, -0.4f, back), new(stern, -0.4f, back), new(stern, top, back), new(-stern, top, back), Vector3.Zero, 0x8F5830);
    }

    private static void Mast(this MeshBuilder m, float z, float height, float width, Rgb sail, Rgb stripe)
    {
        const int Rows = 7, Columns = 5;
        const float Foot = 1.35f;
        // The sail hangs between Foot and this height, so a mast must be well over 1.45 high.
        float top = height - 0.1f;
        m.Cylinder(0, 0.5f, z, 0.1f, 0.06f, height, 7, Wood);
        m.Box(0, top + 0.02f, z + 0.08f, width * 0.86f, 0.09f, 0.09f, DarkWood);
        m.Box(0, Foot - 0.05f, z + 0.08f, width, 0.09f, 0.09f, DarkWood);

        Vector3 Cloth(int row, int column)
        {
            float up = row / (float)Rows, across = column / (float)Columns * 2 - 1;
            // Deepest in the middle, at 0.5, and 0.275 at the side edges. It is 0 at the top and
            // bottom rows, which keeps the cloth on its yards.
            float belly = 0.5f * MathF.Sin(up * MathF.PI) * (1 - 0.45f * across * across);
            // The cloth narrows to 0.86 of its width at the top, the length of the upper yard.
            return new(across * width / 2 * (1 - 0.14f * up), Foot + (top - Foot) * up, z + 0.1f + belly);
        }
        for (int row = 0; row < Rows; row++)
        {
            for (int column = 0; column < Columns; column++)
            {
                var colour = (column == 2 ? stripe : sail) * (0.9f + 0.14f * MathF.Sin(row / (float)Rows * 3.1f));
                Vector3 a = Cloth(row, column), b = Cloth(row, column + 1), c = Cloth(row + 1, column + 1), d = Cloth(row + 1, column);
                // Each patch is laid twice, with the point behind it and then in front, so that
                // the sail shows from both sides; the back is darker.
                m.Quad(a, b, c, d, new(0, (Foot + top) / 2, z - 6), colour);
                m.Quad(a, b, c, d, new(0, (Foot + top) / 2, z + 9), colour * 0.8f);
            }
        }
        m.Flag(0, height + 0.2f, z, 0.75f, stripe, 0.5f);
    }
}
