/*
 * Builds one of four food-shaped islands, chosen by number. DishIsland seeds the builder, then
 * calls the chosen method, which lays a Beach first and sets its dish on top. Only Beach draws
 * random numbers here, so the seed varies its pebbles while the dishes keep their shape. Most
 * later positions are fitted by hand to the heights of what lies below, so raising a base means
 * raising what stands on it.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Islands of the world map: dishes that somebody left in the sea. Water is at y = 0, the shore some two units out.</summary>
public static class DishIslands
{
    /// <summary>
    /// The order decides which number shows which dish; a new entry also changes the remainder, and
    /// with it the dish of many numbers.
    /// </summary>
    private static readonly Action<MeshBuilder>[] s_dishes = [WaffleAtoll, CupcakeVolcano, CheeseCliff, SushiReef];

    /// <param name="dish">Any number; there are as many kinds as it takes until they repeat.</param>
    public static void DishIsland(this MeshBuilder m, int dish)
    {
        // Must come before the dish is built, as Beach draws from it. Dishes 1 and 5 are both
        // cupcakes, but their seeds 38 and 162 scatter different pebbles.
        m.Seed(dish * 31 + 7);
        s_dishes[Math.Abs(dish) % s_dishes.Length](m);
    }

    private static void Beach(MeshBuilder m, Rgb sand, float radius = 1.95f)
    {
        // The rim starts below the water and crosses y = 0 at about radius + 0.12, which is also
        // the furthest out that a pebble lies.
        m.Lathe(0, 0, 0, [(radius + 0.35f, -0.35f), (radius + 0.1f, 0.03f), (radius - 0.25f, 0.14f), (0, 0.17f)], 30, sand);
        for (int i = 0; i < 14; i++)
        {
            float angle = m.Random(0, MathF.Tau), away = radius + m.Random(-0.3f, 0.12f), size = m.Random(0.05f, 0.11f);
            m.Ball(MathF.Cos(angle) * away, 0.12f, MathF.Sin(angle) * away, size, size * 0.8f, size, sand * m.Random(0.8f, 0.95f), 0, false);
        }
    }

    private static void WaffleAtoll(MeshBuilder m)
    {
        const int Cells = 5;
        const float Cell = 0.62f, Half = Cells * Cell / 2;
        Beach(m, 0xF3DCA4, 2.15f);
        // Lasts to the method's end, so butter, syrup and palms turn with the waffle; the beach
        // was laid before it and stays level with the sea.
        using var _turn = m.At(0, 0.1f, 0, 18);
        m.Box(0, 0, 0, Half * 2 + 0.16f, 0.34f, Half * 2 + 0.16f, 0xD9953F, 0.08f);
        for (int x = 0; x < Cells; x++)
        {
            for (int z = 0; z < Cells; z++)
            {
                // The middle three by three of the five by five cells hold syrup. It fills them to
                // 0.46, below the ribs' top at 0.54.
                bool isLagoon = x is >= 1 and <= 3 && z is >= 1 and <= 3;
                m.Box((x + 0.5f) * Cell - Half, 0.3f, (z + 0.5f) * Cell - Half, Cell, isLagoon ? 0.16f : 0.07f, Cell, isLagoon ? 0x9A4A16 : 0xB9712B);
            }
        }
        // One rib more than there are cells, as both outer edges need one: from -1.55 to 1.55.
        for (int i = 0; i <= Cells; i++)
        {
            m.Box(i * Cell - Half, 0.3f, 0, 0.15f, 0.24f, Half * 2 + 0.15f, 0xF0B65C, 0.04f);
            m.Box(0, 0.3f, i * Cell - Half, Half * 2 + 0.15f, 0.24f, 0.15f, 0xF0B65C, 0.04f);
        }
        // Syrup runs over the rim, below the butter.
        m.Ball(0.45f, 0.5f, 1.5f, 0.3f, 0.1f, 0.4f, 0x9A4A16, 2);
        m.Box(0.1f, 0.52f, 0.1f, 0.78f, 0.3f, 0.78f, 0xFFE98A, 0.09f, 24);
        m.Palm(-1.1f, 0.5f, -0.9f, 0.75f);
        m.Palm(1.25f, 0.5f, -1.2f, 0.6f, -16);
    }

    private static void CupcakeVolcano(MeshBuilder m)
    {
        const int Folds = 18;
        Beach(m, 0xEFC9A0, 1.9f);
        for (int i = 0; i < Folds; i++)
        {
            float from = i * MathF.Tau / Folds, to = (i + 1) * MathF.Tau / Folds;
            Vector3 On(float angle, float radius, float height) => new(MathF.Cos(angle) * radius, height, MathF.Sin(angle) * radius);
            // Wider at the top than at the foot. An even number of folds keeps the two colours
            // alternating where the ring closes.
            m.Quad(On(from, 1.2f, 0.1f), On(to, 1.2f, 0.1f), On(to, 1.56f, 1.05f), On(from, 1.56f, 1.05f), new(0, 0.5f, 0), i % 2 == 0 ? 0xF0718F : 0xFFE6EC);
        }
        // Starts at radius 1.5, inside the paper's 1.56, and just below its edge. The last point
        // turns back down from the rim at 2.6 to 2.36, which makes the crater.
        m.Lathe(0, 1, 0, [(1.5f, 0), (1.66f, 0.2f), (1.5f, 0.5f), (1.22f, 0.56f), (1.3f, 0.74f), (1.12f, 1.02f),
            (0.84f, 1.08f), (0.9f, 1.24f), (0.7f, 1.56f), (0.46f, 1.6f), (0.36f, 1.36f)], 26, 0xF7A8BE, true);
        m.Glow = 0.6f;
        // Wider than the crater is at this height, so the lava's edge disappears in the wall.
        m.Cylinder(0, 2.34f, 0, 0.42f, 0.42f, 0.06f, 16, 0xFF5A2A);
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5 + 0.5f);
            m.Tube(new(cos * 0.48f, 2.6f, sin * 0.48f), new(cos * 0.95f, 2.1f - i % 2 * 0.2f, sin * 0.95f), 0.11f, 0.07f, 6, 0xF0402C);
        }
        m.Glow = 0;
        Rgb[] sprinkles = [0xFFE06A, 0x6AD8E8, 0xFF9AC0, 0xFFFFFF];
        for (int i = 0; i < 26; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            // Three rings that follow the icing as it narrows: radius 1.64 at height 1.22, 1.26 at
            // 1.77 and 0.88 at 2.32.
            float height = 1.22f + i % 3 * 0.55f, away = 1.64f - i % 3 * 0.38f;
            m.Ball(cos * away, height, sin * away, 0.06f, 0.06f, 0.06f, sprinkles[i % sprinkles.Length], 0);
        }
        m.Attach(0, 2.5f, 0, new SmokePart(0xFFD8C8, 1.1f));
    }

    private static void CheeseCliff(MeshBuilder m)
    {
        Rgb rind = 0xE08A2C, cheese = 0xFFCF4A, hole = 0xD89A28;
        Beach(m, 0xF6E3B0);
        using var _turn = m.At(0, 0.08f, 0.1f, -24);
        // A wedge: high at the back, with its point to the sea.
        Vector3 left = new(-1.65f, 0, -1), right = new(1.65f, 0, -1), point = new(0.15f, 0, 1.75f), inside = new(0, 0.6f, -0.3f);
        // Works on a copy of the foot, so the corners on the ground stay as they are.
        Vector3 Up(Vector3 foot, float height) => foot with { Y = height };
        // All the walls share one inside point and face away from it. The top edge falls from 1.7
        // at the back to 1 at the point.
        m.Quad(left, point, Up(point, 1), Up(left, 1.7f), inside, cheese);
        m.Quad(right, point, Up(point, 1), Up(right, 1.7f), inside, cheese * 0.94f);
        m.Quad(left, right, Up(right, 1.7f), Up(left, 1.7f), inside, rind);
        m.Triangle(Up(left, 1.7f), Up(right, 1.7f), Up(point, 1), inside, ((Rgb)0xFFE27A), 0xFFE27A, 0xFFE88E);
        m.Tube(Up(left, 1.68f), Up(right, 1.68f), 0.12f, 0.12f, 8, rind);
        // Along runs from a back corner (0) to the point (1). A hole must stay under the sloping
        // top: at 0.75 that is at 1.175, and the hole ends at 0.89.
        foreach (var (along, height, size) in new[] { (0.2f, 0.95f, 0.3f), (0.5f, 0.5f, 0.22f), (0.75f, 0.72f, 0.17f), (0.36f, 0.3f, 0.13f) })
        {
            // The cast gives the bracketed list a type, which foreach needs.
            foreach (var side in (Vector3[])[left, right])
            {
                var place = Vector3.Lerp(side, point, along);
                m.Ball(place.X * 0.985f, height, place.Z * 0.985f, size, size, size * 0.4f, hole, 2);
                m.Ball(place.X * 1.0f, height - size * 0.12f, place.Z + 0.03f, size * 0.72f, size * 0.72f, size * 0.42f, 0xA8701C, 2);
            }
        }
        // The top slopes with z, to 1.56 here and 1.47 at the next hole, so each needs its own
        // height.
        m.Ball(-0.5f, 1.62f, -0.45f, 0.27f, 0.08f, 0.22f, hole, 2);
        m.Ball(0.55f, 1.5f, -0.1f, 0.2f, 0.07f, 0.17f, hole, 2);
        m.Flag(0, 1.6f, -0.8f, 1.3f, Red, 0.8f);
        m.Bush(-1.75f, 0.05f, 0.75f, 0.8f, 0x8CC044);
        m.Bush(1.5f, 0.05f, 0.95f, 0.7f, 0x8CC044, 0xFFFFFF);
    }

    private static void SushiReef(MeshBuilder m)
    {
        Beach(m, 0xE9E2D0);
        Roll(-0.85f, -0.35f, 0.78f, 1.25f, 0xFF8A6A);
        Roll(0.75f, -0.7f, 0.7f, 0.85f, 0xFFD04A);
        Roll(0.15f, 0.75f, 0.62f, 0.55f, 0xF06A8A);
        // Chopsticks make a fair bridge.
        m.Tube(new(-2.1f, 1.55f, -0.75f), new(1.9f, 1.0f, -0.3f), 0.06f, 0.045f, 6, 0xC0392F);
        m.Tube(new(-2.1f, 1.5f, -0.5f), new(1.9f, 1.0f, -0.52f), 0.06f, 0.045f, 6, 0xC0392F);
        m.Ball(1.4f, 0.25f, 0.6f, 0.42f, 0.34f, 0.38f, 0x9CCB4A, 1, false, 0.12f);
        for (int leaf = 0; leaf < 4; leaf++)
            m.Ball(-1.5f + leaf * 0.12f, 0.2f + leaf * 0.05f, 0.85f - leaf * 0.1f, 0.32f, 0.06f, 0.24f, 0xFFB6A8, 1);

        void Roll(float x, float z, float radius, float height, Rgb heart)
        {
            m.Lathe(x, 0.1f, z, [(radius, 0), (radius, height), (radius - 0.09f, height + 0.04f)], 20, 0x24533A);
            // The rice starts a little inside the seaweed's upper edge and rises to height + 0.22,
            // where the grains are strewn.
            m.Lathe(x, 0.1f, z, [(radius - 0.08f, height), (radius - 0.14f, height + 0.1f), (0, height + 0.12f)], 20, White);
            for (int i = 0; i < 12; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                // Grains lie at 0.5, 0.62 or 0.74 of the radius, clear of the filling, which takes
                // up 0.42.
                float away = radius * (0.5f + i % 3 * 0.12f);
                m.Ball(x + cos * away, height + 0.22f, z + sin * away, 0.09f, 0.05f, 0.06f, 0xFFFFFF, 0);
            }
            m.Cylinder(x, height + 0.2f, z, radius * 0.42f, radius * 0.4f, 0.08f, 12, heart);
            // Reaches 0.28 of the radius from the centre, so it stays within the filling, and
            // stands 0.03 above it.
            m.Cylinder(x + radius * 0.12f, height + 0.24f, z, radius * 0.16f, radius * 0.16f, 0.07f, 8, 0x6FB53C);
        }
    }
}
