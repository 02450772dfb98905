/*
 * Builds food and building goods as small models that stand near y = 0. Each method appends its
 * own shapes to the MeshBuilder and needs no other call before it; colours come in as parameters
 * where one shape serves several goods. Round things are lathed from a profile of radius and
 * height, with a colour for each band between two points. Details are sunk slightly into the
 * surface or raised above it, so that neither gaps nor coinciding faces show.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What kitchens and quarries make, for pictures.</summary>
public static class Dishes
{
    public static void Planks(this MeshBuilder m, Rgb colour)
    {
        using var _turned = m.At(0, 0, 0, -24);
        foreach (var (x, y, turn) in new[] { (-0.2f, 0f, 0f), (0.2f, 0f, 0f), (0f, 0.2f, 8f) })
        {
            m.Box(x, y, 0, 0.34f, 0.18f, 1.2f, colour, 0.05f, turn);
            // The strip starts at 0.165 on a board 0.18 thick and is 0.03 high, so 0.015 of it
            // shows above the wood.
            m.Box(x, y + 0.165f, 0, 0.06f, 0.03f, 1.1f, colour * 1.7f, 0, turn);
        }
    }

    public static void SugarBricks(this MeshBuilder m)
    {
        using var _turned = m.At(0, 0, 0, -20);
        // The third brick lies at 0.38 on bricks 0.36 high, leaving a thin joint.
        foreach (var (x, y, colour) in new[] { (-0.27f, 0f, 0xFFFFFF), (0.27f, 0f, 0xFFD0DE), (0.02f, 0.38f, 0xFFFFFF) })
            m.Box(x, y, 0, 0.5f, 0.36f, 0.7f, colour, 0.06f);
    }

    /// <summary>A shaker with a perforated lid.</summary>
    public static void Shaker(this MeshBuilder m, Rgb glass, Rgb content)
    {
        using var _leaning = m.Turned(-0.05f, 0.05f, 0, 0, 0, -14);
        m.Lathe(0, 0, 0, [(0.28f, 0), (0.34f, 0.08f), (0.27f, 0.62f)], 14, glass, true, [content, content, glass]);
        // A sleeve around the upper half: at 0.3 it measures 0.325 against about 0.31 for the
        // body, so glass shows above and the content below.
        m.Lathe(0, 0.3f, 0, [(0.325f, 0), (0.28f, 0.3f)], 14, glass);
        m.Lathe(0, 0.6f, 0, [(0.31f, 0), (0.31f, 0.12f), (0.18f, 0.32f), (0, 0.36f)], 14, Iron);
        // A step of 1.26 is nearly a fifth of a full turn (1.257), so the five holes form an even
        // ring.
        for (int i = 0; i < 5; i++)
            m.Ball(MathF.Cos(i * 1.26f) * 0.12f, 0.92f, MathF.Sin(i * 1.26f) * 0.12f, 0.03f, 0.03f, 0.03f, Dark, 0);
    }

    public static void Dough(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.4f, 0), (0.6f, 0.14f), (0.56f, 0.42f), (0.3f, 0.62f), (0, 0.66f)], 16, 0xFBE3B0, true);
        m.Ball(0.2f, 0.5f, 0.2f, 0.2f, 0.16f, 0.2f, 0xFFEFC8, 2);
        m.Ball(-0.15f, 0.52f, 0.15f, 0.18f, 0.15f, 0.2f, 0xFFEFC8, 2);
        // The board's top is at -0.05 + 0.07 = 0.02, just above the dough's underside, so the
        // dough seems to rest on it.
        m.Cylinder(0, -0.05f, 0, 0.78f, 0.78f, 0.07f, 18, LightWood);
    }

    /// <summary>Ice cream in a waffle cone.</summary>
    public static void Cone(this MeshBuilder m, Rgb ice, Rgb sauce)
    {
        m.Lathe(0, 0, 0, [(0, 0), (0.27f, 0.58f), (0.3f, 0.62f)], 14, 0xE0A254);
        // The waffle lines are drawn on the front only. Their starts go up by 0.13 and forwards by
        // 0.06, the rate at which the cone widens, so they stay on its surface.
        for (int i = 0; i < 4; i++)
            m.Tube(new(0.02f, 0.06f + i * 0.13f, 0.03f + i * 0.06f), new(0.16f, 0.3f + i * 0.1f, 0.16f + i * 0.03f), 0.012f, 0.012f, 4, 0xB87830);
        m.Ball(0, 0.78f, 0, 0.36f, 0.32f, 0.36f, ice, 3);
        m.Lathe(0, 0.82f, 0, [(0.36f, 0), (0.3f, 0.16f), (0.12f, 0.28f), (0, 0.3f)], 14, sauce, true);
        m.Ball(0.02f, 1.16f, 0, 0.1f, 0.1f, 0.1f, 0xE8264F, 2);
    }

    /// <summary>A stoppered bottle with a coloured label.</summary>
    public static void Milk(this MeshBuilder m, Rgb drink, Rgb label)
    {
        // Eight points, seven bands from the bottom up: drink as far as the neck, a white lip, and
        // the stopper's side and top in the label's colour.
        m.Lathe(0, 0, 0, [(0.3f, 0), (0.34f, 0.05f), (0.34f, 0.56f), (0.16f, 0.78f), (0.15f, 0.94f), (0.2f, 0.96f), (0.2f, 1.02f), (0, 1.02f)],
            16, drink, false, [drink, drink, drink, drink * 1.05f, White, label, label]);
        // 0.005 wider than the bottle and within its straight part, from 0.18 to 0.46, so the
        // label lies closely around the glass.
        m.Lathe(0, 0.18f, 0, [(0.345f, 0), (0.345f, 0.28f)], 16, label);
        m.Ball(0, 0.32f, 0.33f, 0.11f, 0.11f, 0.05f, White, 2);
        m.Shine(-0.2f, 0.6f, 0.24f, 0.05f);
    }

    /// <summary>A glass with a straw and a slice on its rim.</summary>
    public static void Juice(this MeshBuilder m, Rgb drink, Rgb slice)
    {
        // The profile climbs the outside, crosses the rim at 0.78, goes down inside to 0.7 and
        // runs to the centre. That last band is the surface of the drink, in a lighter shade.
        m.Lathe(0, 0, 0, [(0.24f, 0), (0.34f, 0.78f), (0.3f, 0.78f), (0.29f, 0.7f), (0, 0.7f)], 16, drink, false, [drink, White, White, drink * 1.15f]);
        m.Tube(new(0.05f, 0.5f, 0), new(-0.22f, 1.12f, 0.02f), 0.04f, 0.04f, 6, Red);
        using (m.Turned(0.3f, 0.82f, 0.1f, 90, -20, 0))
        {
            m.Cylinder(0, -0.03f, 0, 0.22f, 0.22f, 0.07f, 14, slice);
            m.Cylinder(0, 0.02f, 0, 0.17f, 0.17f, 0.04f, 14, slice.Mix(White, 0.45f));
        }
    }

    public static void Bowl(this MeshBuilder m, Rgb bowl, Rgb soup, Rgb garnish, bool crown = false)
    {
        // Goes up the outside, over the white rim and down inside, as for a glass; the last band,
        // at 0.44, is the soup. Raising it means raising the garnish, which floats half sunk at
        // 0.47.
        m.Lathe(0, 0, 0, [(0.24f, 0), (0.26f, 0.06f), (0.54f, 0.34f), (0.6f, 0.52f), (0.54f, 0.52f), (0.52f, 0.44f), (0, 0.44f)],
            20, bowl, false, [bowl * 0.85f, bowl, bowl, White, bowl * 0.8f, soup]);
        for (int i = 0; i < 4; i++)
            m.Ball(MathF.Cos(i * 1.7f) * 0.26f, 0.47f, MathF.Sin(i * 1.7f) * 0.26f, 0.08f, 0.04f, 0.08f, garnish, 1);
        m.Tube(new(0.2f, 0.45f, 0.05f), new(0.62f, 0.98f, -0.15f), 0.035f, 0.04f, 6, Iron);
        if (crown)
        {
            using (m.At(-0.08f, 0, 0.05f))
                m.Crown(0.56f, 0.24f, Red);
        }
    }

    /// <summary>An open sack, heaped with powder.</summary>
    public static void SackOf(this MeshBuilder m, Rgb cloth, Rgb powder, Rgb badge)
    {
        m.Lathe(0, 0, 0, [(0.34f, 0), (0.46f, 0.18f), (0.42f, 0.5f), (0.34f, 0.6f), (0.42f, 0.7f), (0.34f, 0.68f)], 14, cloth, true);
        // As wide as the sack's neck, 0.34, so the powder fills the opening without a gap and
        // heaps up to 0.84.
        m.Ball(0, 0.64f, 0, 0.34f, 0.2f, 0.34f, powder, 2);
        m.Ball(0, 0.3f, 0.4f, 0.17f, 0.17f, 0.07f, badge, 2);
    }

    /// <summary>A small jar of ground spice.</summary>
    public static void SpiceJar(this MeshBuilder m, Rgb powder, Rgb lid)
    {
        m.Lathe(0, 0, 0, [(0.36f, 0), (0.4f, 0.06f), (0.4f, 0.56f), (0.32f, 0.64f)], 16, powder, false, [powder, powder, 0xE8F4F8]);
        m.Cylinder(0, 0.62f, 0, 0.36f, 0.36f, 0.2f, 16, lid, 0.03f);
        m.Box(0, 0.16f, 0.38f, 0.42f, 0.26f, 0.06f, Cloth);
        m.Ball(0, 0.29f, 0.42f, 0.09f, 0.09f, 0.03f, powder, 1);
        m.Shine(-0.22f, 0.48f, 0.34f, 0.045f);
    }

    public static void Cheese(this MeshBuilder m, Rgb paste, Rgb rind)
    {
        using (m.Turned(0, 0.3f, 0, 90, -35, 0))
            m.Extrude([new(-0.5f, -0.34f), new(0.5f, -0.34f), new(0.44f, -0.1f), new(0, 0.62f), new(-0.44f, -0.1f)], 0.55f, paste, rind);
        // The holes are placed after the turn has ended, so their positions are those of the
        // finished picture, not of the wedge's outline. If the wedge is turned differently, they
        // have to be moved by hand.
        foreach (var (x, y, z, size) in new[]
        {
            (-0.28f, 0.3f, 0.28f, 0.1f), (0.1f, 0.42f, 0.42f, 0.08f), (0.3f, 0.22f, 0.36f, 0.12f), (0f, 0.56f, 0.05f, 0.1f),
        })
            m.Ball(x, y, z, size, size, size, rind * 0.8f, 1);
    }

    public static void Caramels(this MeshBuilder m, Rgb colour)
    {
        foreach (var (x, y, turn) in new[] { (-0.22f, 0.1f, 12f), (0.26f, 0.14f, -18f), (0.02f, 0.48f, 4f) })
        {
            // Ends with each pass of the loop, so the sweets' turns don't add up.
            using var _sweet = m.Turned(x, y, 0, 0, 0, turn);
            m.Box(0, 0, 0, 0.36f, 0.32f, 0.34f, colour, 0.07f);
            foreach (int side in Sides)
                m.TaperedBox(side * 0.25f, 0.04f, 0, 0.16f, 0.1f, 0.16f, 0.3f, 0.24f, colour.Mix(White, 0.35f));
        }
    }

    public static void Waffle(this MeshBuilder m)
    {
        using var _leaning = m.Turned(0, 0.05f, 0, -20, 0, 6);
        m.Box(0, 0, 0, 1.0f, 1.0f, 0.2f, 0xE8AC58, 0.06f);
        // One loop draws both directions of the grid at the same spacing of 0.24. The bars are
        // centred on the plate's front face, so half their depth stands out.
        for (int i = 0; i < 4; i++)
        {
            m.Box(-0.36f + i * 0.24f, 0.06f, 0.1f, 0.07f, 0.88f, 0.09f, 0xF8C878);
            m.Box(0, 0.12f + i * 0.24f, 0.1f, 0.88f, 0.07f, 0.09f, 0xF8C878);
        }
        m.Box(0.1f, 0.44f, 0.16f, 0.26f, 0.22f, 0.1f, 0xFFF0A0, 0.04f);
    }

    public static void Cream(this MeshBuilder m)
    {
        m.Lathe(0, 0, 0, [(0.26f, 0), (0.42f, 0.34f), (0.46f, 0.36f)], 16, 0x7AD0E8);
        // Four layers, each 0.15 higher and 0.1 narrower. As a layer is 0.2 high, it reaches 0.05
        // into the next; the last ends at 0.99, where the cherry sits.
        for (int i = 0; i < 4; i++)
            m.Lathe(0, 0.34f + i * 0.15f, 0, [(0.42f - i * 0.1f, 0), (0.46f - i * 0.1f, 0.08f), (0.3f - i * 0.08f, 0.18f), (0, 0.2f)], 16, 0xFFFDF4, true);
        m.Ball(0.02f, 1.0f, 0, 0.1f, 0.1f, 0.1f, 0xE8264F, 2);
    }

    /// <summary>A bunch of a spice plant, bound below: leaves of one colour, blossoms of another.</summary>
    public static void Herb(this MeshBuilder m, Rgb leaves, Rgb blossom, bool tall)
    {
        for (int i = 0; i < 5; i++)
        {
            // Five sprigs fan out at -38, -19, 0, 19 and 38 degrees. The outer ones are shorter:
            // 0.7, 0.75, 0.8, 0.75, 0.7 when tall.
            float lean = (i - 2) * 19;
            using var _sprig = m.Turned((i - 2) * 0.04f, 0, i % 2 * 0.1f, 0, 0, -lean);
            float high = (tall ? 0.8f : 0.74f) - MathF.Abs(i - 2) * 0.05f;
            m.Cylinder(0, 0, 0, 0.035f, 0.03f, high, 6, leaves * 0.8f);
            foreach (int side in Sides)
                m.Leaf(new(0, 0.36f, 0), 0.36f, side * 80 + i * 10, 30, leaves);
            if (tall)
                m.Lathe(0, high - 0.16f, 0, [(0.1f, 0), (0.15f, 0.16f), (0, 0.46f)], 9, blossom, true);
            else
                m.Ball(0, high + 0.04f, 0, 0.17f, 0.17f, 0.17f, blossom, 2);
        }
        m.Cylinder(0, 0.14f, 0, 0.13f, 0.13f, 0.1f, 10, Red, 0.02f);
    }

    /// <summary>A glowing root.</summary>
    public static void Root(this MeshBuilder m, Rgb colour, bool smiles)
    {
        m.Ball(0, 0.42f, 0, 0.34f, 0.3f, 0.24f, colour, 2);
        foreach (var (x, y, size) in new[] { (-0.36f, 0.6f, 0.18f), (0.38f, 0.6f, 0.2f), (-0.3f, 0.2f, 0.17f), (0.32f, 0.2f, 0.16f), (0.04f, 0.78f, 0.19f) })
            m.Ball(x, y, 0, size, size * 1.1f, size, colour * 1.04f, 2);
        // Without a smile the root is finished here; what follows is only the face.
        if (!smiles)
            return;
        m.Eye(-0.11f, 0.5f, 0.22f, 0.075f);
        m.Eye(0.11f, 0.5f, 0.22f, 0.075f);
        m.Mouth(0, 0.36f, 0.25f, 0.26f);
    }
}
