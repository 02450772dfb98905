/*
 * Assembles gates, their doors and bridges from simple solids added to one MeshBuilder. Gate picks
 * a builder by style name, and the larger builders place smaller pieces, such as towers or
 * look-outs, on either side through scopes that move the builder and then put it back. GateDoor
 * and BrokenDoor are separate from Gate, so a caller adds the one that suits the state of the
 * door. Glow and ColourSpread stay in force on the shared builder until they are changed, so code
 * that sets them returns them to 0 before handing the builder on.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What stands on fight fields. The gate faces +x.</summary>
public static class Fortress
{
    /// <summary>Everything of a gate but its door.</summary>
    public static void Gate(this MeshBuilder m, string style, Rgb team)
    {
        // Names not listed here, "fortress" among them, end in Castle, so a misspelt style yields
        // a stone gate and no error.
        switch (style)
        {
            case "palisade": m.Palisade(team); break;
            case "totem": m.TotemGate(team); break;
            case "cabin" or "ship": m.Cabin(team); break;
            case "mine": m.MineGate(team); break;
            default: m.Castle(team, style == "fortress" ? 0x6A5A66 : Stone); break;
        }
    }

    /// <summary>
    /// Towers stand at z ±1.75 and walls at ±4.3. A wall piece is 4.5 long; scaled by 0.78 it
    /// becomes 3.51 and runs from about 2.55 to 6.06, so its inner end is buried in the tower,
    /// whose foot reaches 1.75 + 1.02 = 2.77.
    /// </summary>
    private static void Castle(this MeshBuilder m, Rgb team, Rgb stone)
    {
        foreach (int side in Sides)
        {
            using (m.At(0, 0, side * 1.75f))
                m.GateTower(team, stone);
            using (m.At(-0.1f, 0, side * 4.3f))
            using (m.Scaled(1, 1, 0.78f))
                m.WallPiece(team, stone);
        }
        // Box takes the bottom of the solid as its y: this block rises from 2.0 to 3.15, where the
        // slab above it begins. A door 2.05 high ends just inside it.
        m.Box(0, 2.0f, 0, 1.3f, 1.15f, 2.2f, stone, 0.05f);
        m.Box(0.05f, 3.15f, 0, 1.45f, 0.18f, 2.0f, stone * 0.9f, 0.04f);
        for (int i = -1; i <= 1; i++)
            m.Box(0.62f, 3.3f, i * 0.62f, 0.24f, 0.3f, 0.34f, stone, 0.04f);
        // The block's front is at x = 0.65. Cloth, emblem and rod end at 0.705, 0.73 and 0.76,
        // each a little farther out, so that no two fronts share a plane and flicker.
        m.Box(0.68f, 2.2f, 0, 0.05f, 0.85f, 0.95f, team, 0.01f);
        m.Box(0.71f, 2.45f, 0, 0.04f, 0.36f, 0.36f, Gold, 0.02f);
        m.Box(0.72f, 3.0f, 0, 0.08f, 0.08f, 1.15f, DarkWood, 0.02f);
    }

    /// <summary>Sharpened trunks with a look-out on each side.</summary>
    private static void Palisade(this MeshBuilder m, Rgb team)
    {
        // Seeding before the first draw gives the same trunks on each build. An extra m.Random
        // call in the loop would alter the trunks after it.
        m.Seed(5);
        m.ColourSpread = 0.1f;
        foreach (int side in Sides)
        {
            for (int i = 0; i < 13; i++)
            {
                // Thirteen trunks run outward from z = 2.5 to 2.5 + 12 * 0.36 = 6.82.
                float z = side * (2.5f + i * 0.36f), height = m.Random(1.6f, 2.0f);
                m.Cylinder(m.Random(-0.05f, 0.05f), -0.1f, z, 0.2f, 0.18f, height, 6, 0xB07A48);
                // The trunk starts at -0.1, so its top is at height - 0.1; the point begins there
                // with the same radius of 0.18.
                m.Cylinder(0, height - 0.1f, z, 0.18f, 0, 0.34f, 6, 0xE0B074);
            }
            m.Box(0.2f, 0.9f, side * 4.7f, 0.12f, 0.16f, 4.6f, DarkWood);
            using (m.At(0, 0, side * 1.7f))
                m.Lookout(team);
        }
        m.ColourSpread = 0;
        // Spans z ±1.1 to meet the inner legs of the look-outs, centred at 1.7 - 0.55 = 1.15, and
        // starts at 2.1 to clear a door 2.05 high.
        m.Box(0.3f, 2.1f, 0, 0.35f, 0.35f, 2.2f, Wood, 0.04f);
    }

    /// <summary>A platform on four legs, with a roof against the sun.</summary>
    public static void Lookout(this MeshBuilder m, Rgb team)
    {
        foreach (int a in Sides)
        {
            foreach (int b in Sides)
                m.Box(a * 0.55f, 0, b * 0.55f, 0.18f, 3.6f, 0.18f, DarkWood);
        }
        // The deck's top is at 2.44, so the rails at 2.4 sink into it, as the legs, 3.6 high, do
        // into the roof set at 3.5.
        m.Box(0, 2.3f, 0, 1.5f, 0.14f, 1.5f, Board);
        foreach (int a in Sides)
        {
            m.Box(a * 0.68f, 2.4f, 0, 0.1f, 0.45f, 1.45f, LightWood);
            m.Box(0, 2.4f, a * 0.68f, 1.45f, 0.45f, 0.1f, LightWood);
        }
        using (m.At(0, 3.5f, 0))
            m.HipRoof(1.2f, 1.2f, 0.95f, team, 0.3f);
        m.Flag(0, 4.35f, 0, 0.9f, team, 0.65f);
        m.Banner(0.78f, 2.3f, 0, team, 90);
    }

    /// <summary>Two carved faces that nobody likes to walk between.</summary>
    private static void TotemGate(this MeshBuilder m, Rgb team)
    {
        m.Palisade(team);
        foreach (int side in Sides)
        {
            // The faces are modelled looking along z, and the quarter turn points them to +x. The
            // scope ends with each pass of the loop, so the second totem is not placed relative to
            // the first.
            using var _place = m.At(0.95f, 0, side * 1.75f, 90);
            for (int face = 0; face < 3; face++)
            {
                float y = face * 0.85f;
                m.Cylinder(0, y, 0, 0.48f, 0.44f, 0.8f, 8, face == 1 ? team : face == 0 ? Wood : Teal, 0.04f);
                m.Eye(-0.17f, y + 0.5f, 0.4f, 0.13f);
                m.Eye(0.17f, y + 0.5f, 0.4f, 0.13f);
                m.Box(0, y + 0.12f, 0.4f, 0.46f, 0.16f, 0.1f, 0xFFF4DC);
                m.Box(0, y + 0.28f, 0.46f, 0.12f, 0.16f, 0.12f, Gold);
            }
            foreach (int wing in Sides)
                m.Box(wing * 0.75f, 1.9f, 0, 0.7f, 0.28f, 0.1f, Gold, 0, 0);
        }
    }

    /// <summary>The stern of a ship with its cabin.</summary>
    private static void Cabin(this MeshBuilder m, Rgb team)
    {
        m.Box(-0.3f, 0, 0, 1.4f, 2.5f, 7.0f, 0xB4743F, 0.05f);
        for (int i = -3; i <= 3; i++)
            m.Box(0.42f, 0, i * 1.12f, 0.1f, 2.5f, 0.14f, DarkWood);
        m.Box(-0.3f, 2.5f, 0, 1.8f, 0.16f, 7.4f, DarkWood, 0.04f);
        for (int i = 0; i < 10; i++)
            m.Cylinder(0.5f, 2.62f, -3.5f + i * 0.78f, 0.07f, 0.07f, 0.5f, 5, White);
        m.Box(0.5f, 3.1f, 0, 0.16f, 0.12f, 7.4f, Gold);
        foreach (int side in Sides)
        {
            // Windows must fit between the ribs, 1.12 apart: this one spans 1.475 to 2.025,
            // between the ribs at 1.12 and 2.24.
            m.Window(0.42f, 1.0f, side * 1.75f, 0.55f, 0.65f, 90, Gold);
            m.Window(0.42f, 1.0f, side * 2.9f, 0.55f, 0.65f, 90, Gold);
            m.Box(0.5f, 2.15f, side * 2.3f, 0.12f, 0.3f, 2.1f, team);
            m.Flag(-0.3f, 2.6f, side * 3.2f, 2.2f, team, 0.9f);
            m.Glow = 0.9f;
            m.Ball(0.62f, 2.2f, side * 1.12f, 0.14f, 0.18f, 0.14f, 0xFFD070, 0);
            m.Glow = 0;
        }
        using (m.Turned(0.56f, 2.5f, 0, 0, 90, 0))
            m.Star(0.42f, 0.2f, 0.1f, Gold);
    }

    /// <summary>A timbered hole in a wall of rock.</summary>
    private static void MineGate(this MeshBuilder m, Rgb team)
    {
        m.Seed(8);
        foreach (int side in Sides)
        {
            // The rocks sink outward, their upright radius falling from 2.7 to 2.7 - 3 * 0.45 =
            // 1.35, and odd ones sit 0.3 farther back to break the line.
            for (int i = 0; i < 4; i++)
                m.Ball(-0.5f - i % 2 * 0.3f, 0.4f, side * (1.9f + i * 1.15f), 1.0f, 2.7f - i * 0.45f, 0.95f, 0x7A728E, 1, false, 0.12f, 0.4f);
            // The posts leave 2 * (1.08 - 0.17) = 1.82 between them, just enough for a door 1.75
            // wide.
            m.Box(0.35f, 0, side * 1.08f, 0.34f, 2.3f, 0.34f, Wood, 0.04f);
            m.Box(0.56f, 1.3f, side * 1.08f, 0.1f, 0.65f, 0.5f, team);
            m.Glow = 0.9f;
            m.Ball(0.6f, 2.1f, side * 1.4f, 0.14f, 0.18f, 0.14f, 0xFFD070, 0);
            m.TaperedBox(0.3f, 0, side * 2.6f, 0.3f, 0.3f, 0.02f, 0.02f, 1.1f, team.Mix(White, 0.35f), 0, 30);
            m.Glow = 0;
            m.Flag(-0.4f, 2.6f, side * 2.0f, 1.4f, team, 0.75f);
        }
        m.Ball(-0.6f, 2.7f, 0, 1.1f, 1.0f, 1.7f, 0x857D9A, 1, false, 0.12f, 0.3f);
        m.Box(0.35f, 2.2f, 0, 0.42f, 0.36f, 2.8f, Wood, 0.04f);
        m.Box(0.6f, 2.24f, 0, 0.08f, 0.28f, 0.9f, team);
    }

    /// <summary>The door in a gate, shut.</summary>
    public static void GateDoor(this MeshBuilder m, string style, Rgb team)
    {
        // BrokenDoor makes the same choice of wood. Change both together, or the door changes
        // colour when it breaks.
        Rgb wood = style is "mine" or "fortress" ? 0x5E4A4C : 0x96602F;
        m.Box(0.3f, 0, 0, 0.5f, 2.05f, 1.75f, wood * 0.7f, 0.03f);
        // Planks 0.2 wide at steps of 0.24 leave gaps where the darker panel shows. The remainder
        // of a negative odd number is -1, so the test against 0 sorts planks correctly on both
        // sides of the middle.
        for (int i = -3; i <= 3; i++)
            m.Box(0.56f, 0, i * 0.24f, 0.06f, 2.0f, 0.2f, i % 2 == 0 ? wood : wood * 0.9f, 0.02f);
        foreach (float y in new[] { 0.35f, 1.0f, 1.6f })
            m.Box(0.61f, y, 0, 0.05f, 0.13f, 1.75f, DarkIron, 0.01f);
        // Turning by -90 about z lays the cylinders' axis along +x, so y in this scope means
        // outward from the door: the team's disc ends at 0.11, in front of the gold one at 0.07.
        using (m.Turned(0.66f, 1.15f, 0, 0, 0, -90))
        {
            m.Glow = 0.2f;
            m.Cylinder(0, 0, 0, 0.3f, 0.3f, 0.07f, 14, Gold, 0.02f);
            m.Cylinder(0, 0.05f, 0, 0.2f, 0.2f, 0.06f, 14, team, 0.02f);
            m.Glow = 0;
        }
    }

    /// <summary>What is left of the door: a dark way in, splinters and boards.</summary>
    public static void BrokenDoor(this MeshBuilder m, string style)
    {
        Rgb wood = style is "mine" or "fortress" ? 0x5E4A4C : 0x96602F;
        m.Box(0.2f, 0, 0, 0.3f, 2.05f, 1.75f, 0x1E161E);
        m.Seed(12);
        for (int i = -3; i <= 3; i++)
        {
            // Splinters grow towards the frame: 0.2 to 0.4 high in the middle, 1.16 to 1.36 at the
            // edges where i is ±3.
            float height = 0.2f + MathF.Abs(i) * 0.32f + m.Random(0, 0.2f);
            m.TaperedBox(0.5f, 0, i * 0.25f, 0.08f, 0.2f, 0.05f, 0.02f, height, wood);
        }
        // Each board lies 0.03 higher than the last, so the tops of crossing boards do not
        // coincide.
        for (int i = 0; i < 5; i++)
            m.Box(1.0f + m.Random(0, 0.9f), 0.02f + i * 0.03f, m.Random(-0.9f, 0.9f), 1.1f, 0.07f, 0.2f, wood * m.Random(0.8f, 1.1f), 0, m.Random(0, 180));
        m.Boulder(1.1f, 0, 0.9f, 0.6f);
    }

    /// <summary>
    /// The outline is given as pairs of radius and height, rising from the foot to a wider crown
    /// and then turning in to radius 0, which closes the top. Seeding on each call gives both
    /// towers of a castle the same draws.
    /// </summary>
    private static void GateTower(this MeshBuilder m, Rgb team, Rgb stone)
    {
        m.Lathe(0, -0.1f, 0, [(1.02f, 0), (0.94f, 0.5f), (0.88f, 3.1f), (1.06f, 3.3f), (1.06f, 3.75f), (0.86f, 3.75f), (0.86f, 3.55f), (0, 3.55f)], 12, stone);
        m.Seed(6);
        m.ColourSpread = 0.08f;
        for (int i = 0; i < 12; i++)
        {
            // Steps of 2.4 radians, about 137.5 degrees, scatter the stones around the tower.
            // Heights repeat after six, yet stones 0 and 6 lie 14.4 radians apart, about 105
            // degrees after two full turns, so they do not stack.
            float angle = i * 2.4f;
            m.Box(MathF.Cos(angle) * 0.9f, 0.35f + i % 6 * 0.46f, MathF.Sin(angle) * 0.9f, 0.12f, 0.2f, 0.42f, stone * 0.9f, 0, -angle * 180 / MathF.PI);
        }
        m.ColourSpread = 0;
        m.Battlements(0.95f, 3.7f, 8, stone);
        m.Cylinder(0, 3.6f, 0, 0.62f, 0.60f, 0.75f, 12, Wall);
        m.ConeRoof(0, 4.3f, 0, 0.95f, 1.45f, 12, team);
        m.Knob(0, 5.8f, 0, 0.11f);
        m.Flag(0, 5.75f, 0, 0.95f, team, 0.7f);
        m.Glow = 0.5f;
        m.Box(0.88f, 1.9f, 0, 0.08f, 0.5f, 0.24f, 0xFFD070, 0.02f);
        m.Glow = 0;
    }

    private static void WallPiece(this MeshBuilder m, Rgb team, Rgb stone)
    {
        m.Seed(9);
        m.Box(0, -0.1f, 0, 0.95f, 1.75f, 4.5f, stone, 0.04f);
        m.ColourSpread = 0.08f;
        // Whole-number division picks the column and the remainder the row; odd rows shift by 0.2
        // like brickwork. Stone 17 falls in column 4, row 1: z = -2 + 3.8 + 0.2 = 2.0 and y =
        // 0.48.
        for (int i = 0; i < 18; i++)
            m.Box(0.48f, 0.1f + i % 4 * 0.38f, -2.0f + i / 4 * 0.95f + i % 2 * 0.2f, 0.06f, 0.24f, 0.5f, stone * 0.9f);
        m.ColourSpread = 0;
        for (int i = 0; i < 6; i++)
            m.Box(0.28f, 1.6f, -1.9f + i * 0.76f, 0.32f, 0.36f, 0.42f, stone, 0.04f);
        m.Box(0.5f, 0.5f, -0.2f, 0.05f, 0.8f, 0.62f, team, 0.01f);
        m.Box(0.52f, 1.25f, -0.2f, 0.07f, 0.07f, 0.78f, DarkWood);
    }

    /// <summary>The height of the bridge above its ends, from 0 to 1 along its way.</summary>
    public static float BridgeRise(float along) => 0.42f * MathF.Sin(Math.Clamp(along, 0, 1) * MathF.PI);

    /// <summary>An arched bridge along x; its ends lie at y = 0.</summary>
    public static void Bridge(this MeshBuilder m, float length = 3.6f, float width = 2.2f, string style = "wood")
    {
        (Rgb board, Rgb post, Rgb rail) = style switch
        {
            "stone" => (0xC4B6A2, 0xB8AA98, 0xE4DACA),
            "basalt" => (0x8A7678, 0x5E4C52, 0xA48E8C),
            "rope" => (0xB98650, 0x7A5230, 0xE8D6A8),
            _ => ((Rgb)0xD9A266, Wood, LightWood),
        };
        // The count is cut to a whole number and the boards are then stretched to fill the length:
        // a length of 2 gives 6 boards, 0.333 apart. Below 0.3 there are none.
        int boards = (int)(length / 0.3f);
        m.Seed(2);
        m.ColourSpread = 0.07f;
        for (int i = 0; i < boards; i++)
        {
            // The slope is the derivative of BridgeRise over the real length, so the 0.42 here
            // must match the one there. With a length of 3.6 it nears 20 degrees at the ends and
            // is 0 in the middle.
            float along = (i + 0.5f) / boards, slope = MathF.Atan(MathF.Cos(along * MathF.PI) * 0.42f * MathF.PI / length);
            using (m.Turned(-length / 2 + along * length, BridgeRise(along) - 0.09f, 0, 0, 0, slope * 180 / MathF.PI))
                m.Box(0, 0, 0, length / boards - 0.03f, 0.16f, width, board, 0);
        }
        m.ColourSpread = 0;
        float edge = width / 2 + 0.02f;
        foreach (int side in Sides)
        {
            for (int i = 0; i <= 4; i++)
            {
                float x = -length / 2 + i / 4f * length, y = BridgeRise(i / 4f);
                // Stone end posts need the exact name "wood"; an unknown style takes the wooden
                // colours but keeps wooden ends.
                m.Box(x, y - 0.1f, side * edge, 0.2f, 0.72f, 0.2f, i % 4 == 0 && style == "wood" ? Stone : post);
                if (i % 4 == 0)
                    m.Ball(x, y + 0.67f, side * edge, 0.13f, 0.13f, 0.13f, Gold, 0);
            }
            for (int i = 0; i < 8; i++)
            {
                float from = i / 8f, to = (i + 1) / 8f;
                // The squared sine is 0 at each quarter, where the posts stand, and 1 midway
                // between them: at 1/8 the rope hangs 0.1 lower. Eight rail segments are just
                // enough to hit those low points.
                float Sag(float along) => style == "rope" ? 0.1f * MathF.Sin(along * 4 * MathF.PI) * MathF.Sin(along * 4 * MathF.PI) : 0;
                m.Tube(new(-length / 2 + from * length, BridgeRise(from) + 0.45f - Sag(from), side * edge),
                    new(-length / 2 + to * length, BridgeRise(to) + 0.45f - Sag(to), side * edge),
                    style == "stone" ? 0.09f : 0.055f, style == "stone" ? 0.09f : 0.055f, 5, rail);
            }
            // These styles have no piers. Whatever is added below this line is skipped for them
            // too.
            if (style is "rope" or "gangplank")
                continue;
            foreach (float x in new[] { -0.15f, 0.15f })
                m.Box(x * length, -1.9f, side * width * 0.34f, 0.3f, 2.0f, 0.3f, DarkStone);
        }
    }
}
