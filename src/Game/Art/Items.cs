/*
 * Models small objects for icons, each method adding one finished thing to the MeshBuilder it is
 * given. Parts are laid out in simple local positions, and scopes then tilt, fan or cross them; a
 * part added after its scope has closed is placed upright again. The viewer looks from +z, so
 * details on a front get a slightly larger z than the surface behind them. Methods that set Glow
 * put it back to 0, since the builder would otherwise carry it into the next shape.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Things for pictures of money and buttons: about 1 wide and 1 high, seen from the front.</summary>
public static class Items
{
    /// <summary>
    /// Three coins lie in a stack, 0.18 apart for a thickness of 0.16, with small tilts to look
    /// hand-piled; the fourth is turned 68 degrees to show its face.
    /// </summary>
    public static void Coins(this MeshBuilder m)
    {
        m.Coin(-0.34f, 0.16f, 0.05f, 0, 10, 0);
        m.Coin(-0.28f, 0.34f, 0, 3, 40, 4);
        m.Coin(-0.33f, 0.52f, 0.04f, -4, 80, -3);
        m.Coin(0.34f, 0.50f, 0.22f, 68, -14, 0);
    }

    private static void Coin(this MeshBuilder m, float x, float y, float z, float turnX, float turnY, float turnZ)
    {
        using var _place = m.Turned(x, y, z, turnX, turnY, turnZ);
        // The outline, in pairs of radius and height, rises to a rim and drops to a sunken face.
        // Eight points make seven bands, one for each colour in the list. The face lies at -0.08 +
        // 0.12 = 0.04, and the star is laid flat just above it.
        m.Lathe(0, -0.08f, 0, [(0, 0), (0.46f, 0), (0.5f, 0.04f), (0.5f, 0.12f), (0.46f, 0.16f), (0.38f, 0.16f), (0.36f, 0.12f), (0, 0.12f)], 22, Gold, false,
            [0xE8A020, 0xF2B02A, 0xF6B42A, 0xFFD658, 0xFFDD6A, 0xE89E1E, 0xFFC432]);
        using (m.Turned(0, 0.05f, 0, -90, 0, 0))
            m.Star(0.25f, 0.12f, 0.12f, 0xFFE890);
    }

    /// <summary>
    /// Eight facets share a ring at y 0.58 and a smaller one at 0.86, turned by half a facet. Each
    /// pass adds four triangles: one down to the tip, two that zigzag between the rings, and one of
    /// the flat top.
    /// </summary>
    public static void Gem(this MeshBuilder m, Rgb colour)
    {
        const int Facets = 8;
        float[] lights = [1.12f, 0.9f, 1.25f, 0.82f, 0.98f, 1.35f, 0.78f, 0.92f];
        var inside = new Vector3(0, 0.5f, 0);
        // The facet may be a fraction: 0.5 gives the point midway between two corners, which is
        // how the upper ring is offset.
        static Vector3 On(float radius, float y, float facet)
        {
            var (sin, cos) = MathF.SinCos(facet * MathF.Tau / Facets);
            return new(cos * radius, y, sin * radius);
        }
        m.Glow = 0.18f;
        for (int i = 0; i < Facets; i++)
        {
            // Each kind of triangle starts at another place in the list of lights, so neighbours
            // differ in brightness. The remainder wraps the index: facet 6 with shift 3 takes
            // light 1, which is 0.9.
            Rgb Lit(int shift) => colour * lights[(i + shift) % Facets];
            Vector3 a = On(0.55f, 0.58f, i), b = On(0.55f, 0.58f, i + 1), upper = On(0.34f, 0.86f, i + 0.5f), nextUpper = On(0.34f, 0.86f, i + 1.5f);
            m.Triangle(Vector3.Zero, a, b, inside, Lit(0) * 0.8f, Lit(0), Lit(0));
            m.Triangle(a, b, upper, inside, Lit(3));
            m.Triangle(upper, nextUpper, b, inside, Lit(5));
            m.Triangle(new(0, 0.86f, 0), upper, nextUpper, inside, colour.Mix(White, 0.55f), colour.Mix(White, 0.35f), colour.Mix(White, 0.35f));
        }
        m.Glow = 0;
    }

    public static void ExperienceStar(this MeshBuilder m, Rgb colour)
    {
        using (m.Turned(0, 0.5f, 0, -12, 0, 0))
            m.Star(0.58f, 0.30f, 0.26f, colour);
    }

    public static void Bolt(this MeshBuilder m)
    {
        m.Glow = 0.2f;
        using (m.Turned(0, 0.5f, 0, 0, 0, -6))
        {
            // Two plates make the zigzag. They overlap between y -0.06 and 0.10, so moving one
            // without the other can open a gap in the middle.
            m.Extrude([new(0.14f, 0.55f), new(-0.32f, -0.06f), new(0.03f, -0.06f), new(0.2f, 0.2f)], 0.2f, 0xFFE14A, 0xF09A1E);
            m.Extrude([new(-0.14f, -0.58f), new(0.32f, 0.10f), new(-0.03f, 0.10f), new(-0.14f, -0.14f)], 0.2f, 0xFFE14A, 0xF09A1E);
        }
        m.Glow = 0;
    }

    public static void Fire(this MeshBuilder m)
    {
        m.Seed(6);
        m.Ball(0, 0.38f, 0, 0.40f, 0.38f, 0.40f, 0x7A3A34, 1, false, 0.1f, 0.3f);
        m.Glow = 1;
        for (int i = 0; i < 11; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            m.Ball(cos * 0.36f, 0.38f + MathF.Sin(i * 1.3f) * 0.2f, sin * 0.36f, 0.07f, 0.05f, 0.07f, 0xFFA030, 0);
        }
        // The embers are added at full glow; the flames get less.
        m.Glow = 0.75f;
        foreach (var (x, z, height, width, colour) in new[]
        {
            (0f, -0.05f, 0.85f, 0.42f, 0xFF7A1E), (-0.26f, -0.05f, 0.55f, 0.26f, 0xFF9A2E),
            (0.27f, -0.05f, 0.6f, 0.28f, 0xFF5A1E), (0.05f, 0.16f, 0.6f, 0.3f, 0xFFD24A),
        })
        {
            // The lean follows the flame's place: at x = -0.26 it turns by +13 degrees, at 0.27 by
            // -13.5, so the side flames spread outward while those near the middle stay almost
            // upright.
            using (m.Turned(x, 0.45f, z, 0, 0, -x * 50))
                m.Lathe(0, 0, 0, [(width * 0.75f, 0), (width, 0.14f), (width * 0.7f, height * 0.5f), (width * 0.25f, height * 0.8f), (0, height)],
                    9, colour, true);
        }
        m.Glow = 0;
    }

    public static void Hammer(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0.05f, 0.05f, 0, 0, 0, 28);
        m.Cylinder(0, -0.1f, 0, 0.075f, 0.065f, 0.9f, 8, LightWood);
        m.Cylinder(0, -0.12f, 0, 0.09f, 0.09f, 0.2f, 8, Red);
        m.Box(0, 0.68f, 0, 0.72f, 0.34f, 0.34f, 0xB4C2D8, 0.06f);
        // These bands are 0.4 and 0.38 across against 0.34 for the head, so they wrap around it
        // instead of vanishing inside.
        m.Box(-0.33f, 0.65f, 0, 0.14f, 0.4f, 0.4f, 0xD4DEEE, 0.05f);
        m.Box(0.12f, 0.66f, 0, 0.14f, 0.38f, 0.38f, Gold, 0.03f);
    }

    public static void Chest(this MeshBuilder m, Rgb? wood = null)
    {
        const int Boards = 6;
        var board = wood ?? 0xB8703A;
        m.Box(0, 0, 0, 1.05f, 0.48f, 0.72f, board, 0.05f);
        // Gives a point on the lid's half round, from the back edge at i = 0 over the top at i =
        // 3, where y is 0.82, to the front edge at i = 6. The scale enlarges it about the
        // hinge-level axis, so 1.07 lifts the gold bands about 0.024 off the wood.
        static Vector3 Lid(int i, float x, float scale = 1)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / Boards);
            return new(x, 0.48f + sin * 0.34f * scale, -cos * 0.36f * scale);
        }
        for (int i = 0; i < Boards; i++)
        {
            m.Quad(Lid(i, -0.52f), Lid(i + 1, -0.52f), Lid(i + 1, 0.52f), Lid(i, 0.52f), new(0, 0.4f, 0), board * (i % 2 == 0 ? 1.16f : 1.08f));
            foreach (int side in Sides)
            {
                float x = side * 0.42f;
                m.Quad(Lid(i, x - 0.08f, 1.07f), Lid(i + 1, x - 0.08f, 1.07f), Lid(i + 1, x + 0.08f, 1.07f),
                    Lid(i, x + 0.08f, 1.07f), new(x, 0.4f, 0), Gold * (0.9f + i * 0.04f));
                // One thin triangle for each board, all meeting at the centre, closes the
                // half-round end of the lid.
                m.Triangle(Lid(i, side * 0.52f), Lid(i + 1, side * 0.52f), new(side * 0.52f, 0.48f, 0), new(0, 0.48f, 0), board * 0.84f);
            }
        }
        // The depth of 0.77 matches the lid's bands, 2 * 0.36 * 1.07, so the gold runs on from lid
        // to box.
        foreach (int side in Sides)
            m.Box(side * 0.42f, 0, 0, 0.16f, 0.5f, 0.77f, Gold, 0.02f);
        m.Box(0, 0.42f, 0, 1.1f, 0.1f, 0.77f, Gold, 0.03f);
        m.Box(0, 0.30f, 0.38f, 0.24f, 0.28f, 0.1f, 0xFFE27A, 0.04f);
        m.Box(0, 0.38f, 0.435f, 0.06f, 0.12f, 0.03f, Dark);
    }

    public static void Swords(this MeshBuilder m)
    {
        foreach (int side in Sides)
        {
            // The turn is about the point at y 0.42, where the blades cross. Opposite angles make
            // the cross, and the z offset of 0.05 to either side keeps one blade in front of the
            // other.
            using var _crossed = m.Turned(0, 0.42f, side * 0.05f, 0, 0, side * 42);
            m.TaperedBox(0, -0.16f, 0, 0.17f, 0.05f, 0.15f, 0.045f, 0.78f, side > 0 ? 0xDCE6F4 : 0xC8D4E8, 0.022f);
            // Starts at 0.62, where the blade ends, with the blade's upper width and thickness, so
            // the tip joins without a step.
            m.TaperedBox(0, 0.62f, 0, 0.15f, 0.045f, 0.01f, 0.01f, 0.16f, 0xF0F6FF);
            m.Box(0, -0.24f, 0, 0.44f, 0.1f, 0.12f, Gold, 0.04f);
            m.Cylinder(0, -0.5f, 0, 0.05f, 0.05f, 0.28f, 7, 0x8A4A34);
            m.Knob(0, -0.54f, 0, 0.085f);
        }
    }

    public static void Cards(this MeshBuilder m)
    {
        Rgb[] fronts = [Blue, Purple, Red];
        for (int i = 0; i < 3; i++)
        {
            // Cards go from back left to front right: x, z and tilt all follow i, and steps of
            // 0.09 in z keep cards 0.05 thick apart. The last is in front, so it alone gets the
            // star.
            using var _fanned = m.Turned((i - 1) * 0.2f, 0.1f, (i - 1) * 0.09f, -8, 0, (1 - i) * 17);
            m.Box(0, 0, 0, 0.56f, 0.8f, 0.05f, White, 0.02f);
            m.Box(0, 0.05f, 0.03f, 0.46f, 0.7f, 0.02f, fronts[i]);
            if (i == 2)
            {
                using (m.At(0, 0.4f, 0.05f))
                    m.Star(0.17f, 0.08f, 0.08f, 0xFFD040);
            }
        }
    }

    public static void Book(this MeshBuilder m)
    {
        using var _open = m.Turned(0, 0.1f, 0, -28, 0, 0);
        foreach (int side in Sides)
        {
            // The halves turn opposite ways about the spine, which brings their outer edges
            // towards the viewer like an open book.
            using var _half = m.Turned(0, 0, 0, 0, -side * 16, 0);
            m.Box(side * 0.33f, 0, -0.06f, 0.68f, 0.86f, 0.06f, 0x2FA08E, 0.02f);
            m.Box(side * 0.31f, 0.04f, 0.02f, 0.60f, 0.78f, 0.12f, 0xFFF2D8, 0.02f);
            for (int line = 0; line < 4; line++)
                m.Box(side * 0.31f, 0.18f + line * 0.14f, 0.09f, 0.42f, 0.035f, 0.01f, 0xC8A878);
        }
        using (m.Turned(0.34f, 0.5f, 0.14f, 0, -16, 0))
            m.Star(0.17f, 0.08f, 0.08f, 0xFFC030);
    }

    /// <summary>A slate on two legs, with the day's dishes in chalk.</summary>
    public static void MenuBoard(this MeshBuilder m)
    {
        foreach (int side in Sides)
        {
            // Each leaf leans inward by 11 degrees: at a height of 0.98 that is about 0.19, nearly
            // the 0.2 it stands from the middle, so the tops meet. Offsets times side put the
            // writing on both outer faces.
            using var _leaf = m.Turned(0, 0, side * 0.2f, side * -11, 0, 0);
            m.Box(0, 0.1f, 0, 0.78f, 0.88f, 0.06f, Wood, 0.02f);
            m.Box(0, 0.18f, side * 0.025f, 0.64f, 0.72f, 0.03f, 0x33504A);
            foreach (int leg in Sides)
                m.Box(leg * 0.34f, 0, 0, 0.09f, 0.16f, 0.08f, DarkWood);
            for (int line = 0; line < 3; line++)
            {
                m.Box(0.09f, 0.28f + line * 0.16f, side * 0.045f, 0.34f - line % 2 * 0.08f, 0.035f, 0.01f, 0xFFF6E0);
                m.Ball(-0.2f, 0.3f + line * 0.16f, side * 0.045f, 0.05f, 0.05f, 0.02f, line == 1 ? 0xFFC533 : line == 0 ? 0x7CC84A : 0xFF7A5A, 1);
            }
            m.Box(0, 0.78f, side * 0.045f, 0.4f, 0.05f, 0.01f, 0xFFD978);
        }
    }

    public static void Clock(this MeshBuilder m)
    {
        // After this turn local y points at the viewer and local -z points up. So the dark hand,
        // set at z = -0.12, stands upright and the red one lies to the right: three o'clock.
        using (m.Turned(0, 0.5f, 0, 90, 0, 0))
        {
            m.Lathe(0, -0.1f, 0, [(0.48f, 0), (0.5f, 0.1f), (0.48f, 0.2f), (0.40f, 0.22f), (0.38f, 0.16f), (0, 0.16f)],
                20, Gold, false, [0xE8A020, 0xFFC533, 0xFFDD6A, 0xE8A020, White]);
            m.Box(0, 0.07f, -0.12f, 0.06f, 0.03f, 0.28f, Dark);
            m.Box(0.09f, 0.07f, 0, 0.2f, 0.03f, 0.06f, Red);
            m.Cylinder(0, 0.06f, 0, 0.05f, 0.05f, 0.05f, 8, Dark);
        }
        m.Cylinder(0, 0.98f, 0, 0.08f, 0.08f, 0.12f, 8, Gold, 0.02f);
    }

    public static void Gear(this MeshBuilder m)
    {
        using var _upright = m.Turned(0, 0.5f, 0, 90, 0, 0);
        // The outline ends where it began, at radius 0.16, so the solid is a ring with an open
        // hole.
        m.Lathe(0, -0.12f, 0, [(0.16f, 0), (0.36f, 0), (0.36f, 0.24f), (0.16f, 0.24f), (0.16f, 0)], 18, 0xC4CEDD);
        for (int tooth = 0; tooth < 8; tooth++)
        {
            // A tooth reaches from radius 0.30 to 0.50, so its root is buried in the ring, which
            // ends at 0.36.
            using (m.At(0, -0.12f, 0, tooth * 45))
                m.TaperedBox(0, 0, 0.40f, 0.18f, 0.2f, 0.18f, 0.2f, 0.24f, 0xB4C0D2, 0.03f);
        }
    }

    public static void Lock(this MeshBuilder m)
    {
        m.Box(0, 0, 0, 0.72f, 0.56f, 0.34f, Gold, 0.08f);
        // Walks the arch from left to right in eight steps: i = 0 gives x -0.22, i = 4 the top at
        // y 0.90 and i = 8 x 0.22. The straight legs start at 0.5, hidden in the body, whose top
        // is at 0.56.
        static Vector3 Shackle(int i)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI - i * MathF.PI / 8);
            return new(cos * 0.22f, 0.66f + sin * 0.24f, 0);
        }
        m.Tube(new(-0.22f, 0.5f, 0), Shackle(0), 0.065f, 0.065f, 8, 0xC4CEDD);
        for (int i = 0; i < 8; i++)
            m.Tube(Shackle(i), Shackle(i + 1), 0.065f, 0.065f, 8, 0xC4CEDD);
        m.Tube(Shackle(8), new(0.22f, 0.5f, 0), 0.065f, 0.065f, 8, 0xC4CEDD);
        using (m.Turned(0, 0.32f, 0.15f, 90, 0, 0))
            m.Cylinder(0, 0, 0, 0.08f, 0.08f, 0.05f, 10, Dark);
        m.Box(0, 0.12f, 0.17f, 0.07f, 0.2f, 0.04f, Dark);
    }

    public static void Shield(this MeshBuilder m, Rgb colour)
    {
        // The points go round the edge in order from the lower tip, around the shield's own
        // middle, which the scope below raises to y 0.5.
        Vector2[] outline = [new(0, -0.56f), new(0.34f, -0.25f), new(0.44f, 0.12f), new(0.42f, 0.42f),
            new(0, 0.52f), new(-0.42f, 0.42f), new(-0.44f, 0.12f), new(-0.34f, -0.25f)];
        using var _upright = m.At(0, 0.5f, 0);
        m.Extrude(outline, 0.14f, Gold);
        // Shrinking the points towards that middle leaves a gold rim, and the greater thickness,
        // 0.22 against 0.14, keeps the coloured field from being hidden in the gold.
        m.Extrude(Array.ConvertAll(outline, point => point * 0.82f), 0.22f, colour);
        using (m.At(0, 0.02f, 0.12f))
            m.Star(0.22f, 0.1f, 0.08f, 0xFFE070);
    }
}
