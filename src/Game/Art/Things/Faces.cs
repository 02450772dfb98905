/*
 * Builds portraits and statues by adding coloured solids to a MeshBuilder, with y pointing up and
 * the viewer on the +z side. Many portraits call Head first and then lay hats, noses or horns over
 * it; others build their own body and hand its centre and radii to FaceOn, so that the features
 * follow that shape. The builder is the shared state: At, Turned and Scaled change the placing of
 * shapes until their scope is disposed, and Glow stays as set until it is put back to 0. Positions
 * are plain numbers fitted to one another, so moving a body means moving what sits on it.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Portraits, moods and statues, for pictures.</summary>
public static class Faces
{
    /// <summary>
    /// Half-sizes along x, y and z, used for both the ball and the face in Head. With its centre at
    /// y 0.5 the head runs from 0.02 to 0.98, and the lids, hats and cheeks added elsewhere are
    /// numbers fitted to that, so they must change along with it.
    /// </summary>
    private static readonly Vector3 s_head = new(0.5f, 0.48f, 0.46f);

    /// <summary>A large head that faces the viewer.</summary>
    public static void Head(this MeshBuilder m, Rgb skin, Mood mood = Mood.Happy, Rgb? lids = null, Expression expression = Expression.Resting)
    {
        m.Ball(0, 0.5f, 0, s_head.X, s_head.Y, s_head.Z, skin, 3, true, 0, 0.2f);
        // The usual mouth is left out while talking, because OpenMouth puts its own in the same
        // place. With no lid colour given, the skin at 0.55 of its brightness is used.
        m.FaceOn(0.5f, s_head, 0.58f, 0.19f, 0.125f, mood, lids ?? skin * 0.55f, mouth: expression != Expression.Talking);
        if (expression == Expression.Talking)
            m.OpenMouth();
        if (expression != Expression.Blinking)
            return;
        foreach (int side in Sides)
        {
            // The closed lid takes the same 0.19 and 0.58 that FaceOn was given, and its
            // half-sizes of 0.14 and 0.135 are a little more than the 0.125 passed there, so it
            // covers the open eye already drawn.
            m.Ball(side * 0.19f, 0.58f, 0.39f, 0.14f, 0.135f, 0.1f, skin * 0.96f, 3);
            // This line reaches z 0.475 + 0.03 = 0.505, while the lid stops at 0.39 + 0.1 = 0.49,
            // so it shows in front of the lid.
            m.Ball(side * 0.195f, 0.53f, 0.475f, 0.115f, 0.022f, 0.03f, lids ?? skin * 0.55f, 2);
        }
    }

    private static void OpenMouth(this MeshBuilder m)
    {
        // At this height the head's surface is near z 0.41. The dark hollow reaches 0.47 and the
        // tongue below 0.475, so each shows in front of the one before it.
        m.Ball(0, 0.28f, 0.40f, 0.18f, 0.13f, 0.07f, 0x6A2230, 3);
        m.Ball(0, 0.225f, 0.43f, 0.12f, 0.055f, 0.045f, 0xF07A7A, 2);
        m.Box(0, 0.34f, 0.44f, 0.2f, 0.045f, 0.04f, White);
    }

    public static void Chef(this MeshBuilder m)
    {
        m.Head(Skin, lids: 0x6A3E24);
        m.Ball(0, 0.46f, 0.48f, 0.09f, 0.08f, 0.08f, Skin * 0.94f, 2);
        m.ChefHat(0.82f, 1.05f);
    }

    public static void Pirate(this MeshBuilder m)
    {
        m.Head(Skin, Mood.Sly, 0x6A3E24);
        // Centred close to the eye at x 0.19, y 0.58. The first angle of 90 lays the cylinder
        // along z, so its round end faces the viewer.
        using (m.Turned(0.2f, 0.58f, 0.47f, 90, 20, 0))
            m.Cylinder(0, 0, 0, 0.17f, 0.15f, 0.08f, 12, 0x2E2632);
        m.Box(0, 0.76f, 0, 1.0f, 0.06f, 0.94f, 0x2E2632);
        // Lathe pairs are radius, then height above the given y. Ending on radius 0 closes the
        // top, here at 0.8 + 0.34 = 1.14.
        m.Lathe(0, 0.8f, -0.03f, [(0.47f, 0), (0.4f, 0.2f), (0.2f, 0.32f), (0, 0.34f)], 16, Red, true);
        m.Tube(new(-0.42f, 0.82f, 0.1f), new(-0.66f, 0.6f, 0.1f), 0.09f, 0.04f, 7, Red);
    }

    public static void Captain(this MeshBuilder m)
    {
        m.Head(0xE8A878, lids: 0xF4EEE4);
        m.Ball(0, 0.2f, 0.26f, 0.36f, 0.2f, 0.24f, 0xF4EEE4, 2);
        // The colour list has one entry for each band between neighbouring points: five points,
        // four colours. Adding a point to the outline means adding a colour.
        m.Lathe(0, 0.84f, -0.03f, [(0.44f, 0), (0.44f, 0.1f), (0.56f, 0.26f), (0.5f, 0.34f), (0, 0.36f)], 18, White, false, [0x2F5FA8, White, White, White]);
        m.Box(0, 0.8f, 0.4f, 0.66f, 0.06f, 0.3f, 0x2B3A5C, 0.02f);
        using (m.At(0, 1.02f, 0.5f))
            m.Star(0.12f, 0.06f, 0.05f, Gold);
    }

    public static void CookieGrin(this MeshBuilder m)
    {
        m.Disc(0.5f, 0.55f, 0.24f, 0xE3AA62, 0xC98744, 24);
        m.Bits(0.5f, 0.55f, 0.22f, 0.075f, 0x5A3020);
        // Radii of 9 across and up make the surface all but flat over the width of a face, which
        // suits a disc; 0.11 is how far forward it lies. The mouth is left out because a wider one
        // follows.
        m.FaceOn(0.5f, new(9, 9, 0.11f), 0.6f, 0.19f, 0.125f, lids: 0xC98744, mouth: false);
        m.Mouth(0, 0.42f, 0.14f, 0.56f);
    }

    public static void CarrotNose(this MeshBuilder m)
    {
        m.Head(White, lids: 0x5A6A84);
        m.Tube(new(0, 0.48f, 0.4f), new(0.12f, 0.4f, 1.0f), 0.11f, 0.02f, 10, 0xFF8A2A);
        m.Lathe(0, 0.88f, 0, [(0.5f, 0), (0.5f, 0.06f), (0.34f, 0.06f), (0.32f, 0.4f), (0, 0.4f)], 16, 0x3A3146, false, [0x3A3146, 0x4C4258, Red, 0x574C64]);
    }

    public static void TomatoCheeks(this MeshBuilder m)
    {
        m.Head(0xF2503A, lids: 0xB82A22);
        foreach (int side in Sides)
            m.Ball(side * 0.32f, 0.38f, 0.32f, 0.13f, 0.1f, 0.08f, 0xFF9A8A, 2);
        // Six leaves, 60 degrees apart, go once round the stalk: 10, 70 and on to 310.
        for (int i = 0; i < 6; i++)
            m.Leaf(new(0, 0.97f, 0), 0.42f, i * 60 + 10, -10);
        m.Tube(new(0, 0.95f, 0), new(0.04f, 1.16f, 0), 0.045f, 0.035f, 6, 0x4A8A30);
    }

    public static void PickleFace(this MeshBuilder m)
    {
        var body = new Vector3(0.36f, 0.62f, 0.35f);
        m.Egg(0.6f, body, 0x6E9A38, segments: 20, rows: 12);
        for (int i = 0; i < 10; i++)
        {
            // Steps of 2.4 radians, about 137.5 degrees, scatter the warts without lining them up.
            // The height repeats every five, from 0.35 to 0.91, and two at the same height are
            // still about 32 degrees apart.
            var (sin, cos) = MathF.SinCos(i * 2.4f + 0.8f);
            m.Ball(sin * 0.33f, 0.35f + i % 5 * 0.14f, cos * 0.32f, 0.045f, 0.045f, 0.045f, 0x94BE50, 1);
        }
        m.FaceOn(0.6f, body, 0.76f, 0.14f, 0.12f, Mood.Grim, 0x4A7A2A);
    }

    public static void KingFace(this MeshBuilder m)
    {
        m.Head(0xFFC64A, lids: 0xC98A1E);
        m.Crown(0.86f, 0.4f, Red);
    }

    /// <summary>Tied up, and still it dusts.</summary>
    public static void FlourSack(this MeshBuilder m)
    {
        Rgb cloth = 0xC99250;
        var body = new Vector3(0.54f, 0.46f, 0.46f);
        m.Egg(0.44f, body, cloth, segments: 20, rows: 12);
        m.FaceOn(0.44f, body, 0.5f, 0.19f, 0.125f, lids: 0x6E431E);
        m.Ball(-0.37f, 0.28f, 0.29f, 0.13f, 0.09f, 0.07f, White, 2);
        m.Lathe(0, 0.82f, 0, [(0.27f, 0), (0.33f, 0.06f), (0.27f, 0.13f)], 14, Red, true);
        // Its corners stand up like ears.
        foreach (int side in Sides)
        {
            // The scope closes after each ear, so the second starts from the untilted frame and
            // the ball after the loop stands straight.
            using (m.Turned(side * 0.07f, 0.9f, 0, 0, 0, side * -48))
                m.Lathe(0, 0, 0, [(0.12f, 0), (0.2f, 0.24f), (0.12f, 0.42f), (0, 0.5f)], 12, cloth, true);
        }
        m.Ball(0, 1.02f, 0.02f, 0.2f, 0.17f, 0.2f, White, 2);
    }

    public static void Bonbon(this MeshBuilder m)
    {
        Rgb paper = 0xFF7FB0;
        m.Head(paper, lids: 0xC24A7C);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.47f, 0.5f, 0, 0.1f, 0.13f, 0.13f, White, 2);
            // The turn is opened before the squash, so the squash acts in the turned frame. The
            // turn is about z, so the wrapper end is still thinned front to back, to 0.45.
            using (m.Turned(side * 0.5f, 0.5f, 0, 0, 0, side * -90))
            using (m.Scaled(1, 1, 0.45f))
            {
                m.Lathe(0, 0, 0, [(0.07f, 0), (0.24f, 0.17f), (0.36f, 0.26f), (0.3f, 0.26f), (0, 0.1f)],
                    10, paper, false, [paper, White, White, paper * 0.85f]);
            }
        }
    }

    public static void SaltShaker(this MeshBuilder m)
    {
        var glass = new Vector3(0.44f, 0.7f, 0.44f);
        m.Lathe(0, 0, 0, [(0.38f, 0), (0.46f, 0.1f), (0.4f, 0.76f)], 18, 0x62CFCB, true);
        m.FaceOn(0.36f, glass, 0.52f, 0.18f, 0.13f, Mood.Sly, 0x2A8A8A);
        // The cap starts at 0.74, under the glass top at 0.76, and is wider there, 0.45 against
        // 0.4, so no gap shows at the seam.
        m.Lathe(0, 0.74f, 0, [(0.45f, 0), (0.45f, 0.14f), (0.3f, 0.34f), (0, 0.4f)], 18, 0xA4B0C4, true);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.16f, 1, 0.26f, 0.04f, 0.04f, 0.04f, Dark, 1);
            m.Ball(side * 0.08f, 1.09f, 0.14f, 0.04f, 0.04f, 0.04f, Dark, 1);
        }
    }

    /// <summary>A peppercorn on fire.</summary>
    public static void HotHead(this MeshBuilder m)
    {
        m.Head(0x7A4232, Mood.Grim, 0x3E1E18);
        // Set only after the head is built, so the flames shine and the face does not; it goes
        // back to 0 below for whatever is built next.
        m.Glow = 0.5f;
        foreach (var (x, z, height, width, colour) in new[]
        {
            (0f, -0.1f, 0.62f, 0.36f, 0xFF7A1E), (-0.28f, -0.05f, 0.42f, 0.24f, 0xFF9A2E),
            (0.28f, -0.05f, 0.46f, 0.24f, 0xFF5A1E), (0.03f, 0.14f, 0.36f, 0.2f, 0xFFD24A),
        })
        {
            // The tilt grows with the distance from the middle: none at x 0, 16.8 degrees at 0.28.
            // The third outline point is at half the height and must stay above the second at
            // 0.12, so a flame under 0.24 high would fold back on itself.
            using (m.Turned(x, 0.78f, z, 0, 0, -x * 60))
                m.Lathe(0, 0, 0, [(width * 0.8f, 0), (width, 0.12f), (width * 0.6f, height * 0.5f), (0, height)], 10, colour, true);
        }
        m.Glow = 0;
    }

    public static void StatueLover(this MeshBuilder m)
    {
        m.Head(0xB8BCC8, lids: 0x7C8290);
        // The bust begins at -0.16, so this model reaches below y 0.
        m.Lathe(0, -0.16f, 0, [(0.5f, 0), (0.42f, 0.1f), (0.3f, 0.18f)], 14, 0x9AA0AE);
        m.Glow = 0.3f;
        using (m.At(0.44f, 0.9f, 0.25f, 0, 0.3f))
            m.Heart(Red);
        m.Glow = 0;
    }

    public static void MonsterMuncher(this MeshBuilder m)
    {
        m.Head(0x7A5CC0, Mood.Grim, 0x4A3A80);
        m.Mouth(0, 0.36f, 0.48f, 0.5f);
        foreach (int side in Sides)
        {
            m.Tube(new(side * 0.28f, 0.9f, 0), new(side * 0.46f, 1.2f, 0), 0.1f, 0.01f, 8, 0xFFE9C0);
            // The small end, 0.02 square, is at the bottom and the 0.09 end is at the top, which
            // makes fangs that point down from y 0.38 to 0.24.
            m.TaperedBox(side * 0.13f, 0.24f, 0.5f, 0.02f, 0.02f, 0.09f, 0.05f, 0.14f, White);
        }
    }

    /// <summary>
    /// Two long balls, mirrored by the sign of side, overlap to make the shape. It has no place or
    /// size setting of its own, so StatueLover, SugarShield and Stew open an At scope around the
    /// call.
    /// </summary>
    public static void Heart(this MeshBuilder m, Rgb colour)
    {
        foreach (int side in Sides)
        {
            using (m.Turned(side * 0.21f, 0.46f, 0, 0, 0, side * 40))
                m.Ball(0, 0.12f, 0, 0.3f, 0.42f, 0.2f, colour, 3);
        }
    }

    public static void ThumbsUp(this MeshBuilder m)
    {
        m.Box(0.08f, 0.1f, 0, 0.62f, 0.56f, 0.4f, 0xFFCF5A, 0.12f);
        // Fingers 0.13 high at steps of 0.14 leave a groove of 0.01 between them, and the top one
        // ends at 0.65, just under the palm's 0.66.
        for (int finger = 0; finger < 4; finger++)
            m.Box(0.14f, 0.1f + finger * 0.14f, 0.2f, 0.5f, 0.13f, 0.16f, 0xFFDA78, 0.05f);
        m.Tube(new(-0.12f, 0.5f, 0.04f), new(-0.06f, 1.0f, 0.08f), 0.14f, 0.12f, 10, 0xFFCF5A);
        // Rounds off the open end of the thumb: same centre as the end of the tube, and 0.125
        // against its 0.12 so that the rim is hidden.
        m.Ball(-0.06f, 1.0f, 0.08f, 0.125f, 0.125f, 0.125f, 0xFFCF5A, 2);
        m.Box(-0.4f, 0.06f, 0, 0.3f, 0.64f, 0.46f, Blue, 0.05f);
    }

    public static void Giggle(this MeshBuilder m)
    {
        m.Ball(0, 0.5f, 0, 0.52f, 0.5f, 0.48f, 0xFFD23F, 3);
        foreach (int side in Sides)
        {
            // The values are -1 and 1. They move the two bars 0.05 to either side of the eye's
            // middle and tilt them in opposite ways, which gives an eye squeezed shut.
            for (int half = -1; half <= 1; half += 2)
            {
                using (m.Turned(side * 0.2f + half * 0.05f, 0.62f, 0.43f, 0, side * 16, half * -38))
                    m.Box(0, -0.04f, 0, 0.16f, 0.05f, 0.05f, 0x5A3424);
            }
            // Switched on and off inside the loop, since otherwise the eye bars of the second side
            // would glow as well as the tears.
            m.Glow = 0.3f;
            m.Ball(side * 0.5f, 0.5f, 0.3f, 0.08f, 0.12f, 0.06f, 0x6ACBF0, 2);
            m.Glow = 0;
        }
        m.Mouth(0, 0.44f, 0.5f, 0.6f);
    }

    public static void ShockedSprout(this MeshBuilder m)
    {
        var body = new Vector3(0.48f, 0.46f, 0.45f);
        m.Ball(0, 0.5f, 0, body.X, body.Y, body.Z, 0x9AD05A, 3);
        // The same radii as the ball above, so the eyes follow its surface. The mouth is left out
        // for the round open one on the next line.
        m.FaceOn(0.5f, body, 0.62f, 0.19f, 0.15f, Mood.Worried, 0x5FA03A, mouth: false);
        m.Ball(0, 0.3f, 0.42f, 0.1f, 0.13f, 0.05f, 0x6A2230, 2);
        for (int i = 0; i < 4; i++)
            m.Leaf(new(0, 0.9f, 0), 0.5f, i * 90 + 45, 50, 0x6FB53C);
    }

    public static void CryingOnion(this MeshBuilder m)
    {
        var body = new Vector3(0.5f, 0.42f, 0.46f);
        m.Lathe(0, 0, 0, [(0, 0), (0.3f, 0.07f), (0.5f, 0.4f), (0.38f, 0.7f), (0.12f, 0.88f), (0.08f, 1.12f), (0, 1.14f)], 18, 0xF0D8E8, true);
        // The onion is lathed, so FaceOn is given an ellipsoid of about its widest part. If the
        // outline changes, body has to be fitted again.
        m.FaceOn(0.42f, body, 0.5f, 0.18f, 0.12f, Mood.Worried, 0xB890B0);
        m.Glow = 0.3f;
        foreach (int side in Sides)
        {
            m.Ball(side * 0.26f, 0.32f, 0.44f, 0.06f, 0.11f, 0.05f, 0x6ACBF0, 2);
            m.Ball(side * 0.34f, 0.12f, 0.38f, 0.05f, 0.08f, 0.05f, 0x6ACBF0, 2);
        }
        m.Glow = 0;
    }

    public static void ChocolateLucy(this MeshBuilder m)
    {
        Rgb chocolate = 0x9A5E38, carved = chocolate * 0.6f;
        m.Pedestal(Red);
        // Half unwrapped: the skirt is still gold foil.
        m.Lathe(0, 0, 0, [(0.4f, 0), (0.36f, 0.08f), (0.37f, 0.12f), (0.3f, 0.22f), (0.31f, 0.26f), (0.24f, 0.34f)], 14, Gold);
        // Starts at 0.3, inside the foil that ends at 0.34, so the two meet without a gap.
        m.Lathe(0, 0.3f, 0, [(0.22f, 0), (0.16f, 0.18f)], 14, chocolate, true);
        m.Ball(0, 0.68f, 0, 0.27f, 0.26f, 0.25f, chocolate, 3);
        foreach (int side in Sides)
        {
            // Each curl is lower, further out and smaller than the last: y from 0.64 to 0.37,
            // radius from 0.08 to 0.056. The shade alternates between 0.85 and 1.05 so that
            // neighbouring curls stand apart.
            for (int i = 0; i < 4; i++)
                m.Ball(side * (0.3f + i * 0.03f), 0.64f - i * 0.09f, 0.03f, 0.08f - i * 0.008f, 0.07f, 0.075f, chocolate * (0.85f + i % 2 * 0.2f), 2);
            m.Ball(side * 0.1f, 0.71f, 0.235f, 0.03f, 0.042f, 0.02f, carved, 2);
            m.Ball(side * 0.07f, 0.59f, 0.232f, 0.04f, 0.014f, 0.015f, carved, 2);
        }
        m.Ball(0, 0.65f, 0.26f, 0.03f, 0.025f, 0.025f, chocolate * 1.1f, 2);
        m.Lathe(0, 0.84f, 0, [(0.2f, 0), (0.17f, 0.14f)], 14, chocolate * 1.1f);
        // The cast gives the list a type, which foreach with var cannot do for a collection
        // expression; it also turns the whole-number zeros into floats.
        foreach (var (x, z) in ((float, float)[])[(-0.11f, 0.04f), (0.11f, 0.04f), (0, -0.1f), (0, 0.1f)])
            m.Ball(x, 1.03f, z, 0.14f, 0.12f, 0.14f, chocolate * 1.15f, 2);
    }

    public static void MarzipanPig(this MeshBuilder m)
    {
        Rgb pink = 0xFFC0CC;
        m.Pedestal(0xF4E6CF);
        var body = new Vector3(0.42f, 0.36f, 0.42f);
        m.Egg(0.4f, body, pink, segments: 18, rows: 10);
        m.FaceOn(0.4f, body, 0.54f, 0.15f, 0.07f, lids: pink * 0.8f, mouth: false);
        // The snout lies along z from 0.38 to 0.38 + 0.13 = 0.51. The nostrils below are centred
        // at 0.52 to sit on its end, so they must move with it.
        using (m.Turned(0, 0.4f, 0.38f, 90, 0, 0))
            m.Cylinder(0, 0, 0, 0.14f, 0.12f, 0.13f, 12, 0xFF9DB4, 0.02f);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.045f, 0.4f, 0.52f, 0.022f, 0.035f, 0.01f, 0xB85A70, 1);
            m.TaperedBox(side * 0.24f, 0.68f, 0.08f, 0.18f, 0.08f, 0.03f, 0.03f, 0.18f, pink * 0.88f);
        }
    }

    public static void NougatGeneral(this MeshBuilder m)
    {
        Rgb nougat = 0xF0DCC0;
        m.Pedestal(Red);
        m.TaperedBox(0, 0, 0, 0.5f, 0.36f, 0.62f, 0.4f, 0.5f, nougat, 0.06f);
        foreach (int side in Sides)
            m.Ball(side * 0.33f, 0.46f, 0, 0.12f, 0.08f, 0.12f, Gold, 1);
        // The head's lowest point is 0.7 - 0.23 = 0.47, a little inside the coat that ends at 0.5.
        // Its radii are written again for FaceOn, so change both together.
        m.Ball(0, 0.7f, 0, 0.23f, 0.23f, 0.22f, nougat, 3);
        m.FaceOn(0.7f, new(0.23f, 0.23f, 0.22f), 0.73f, 0.085f, 0.055f, Mood.Grim, 0xA8783E, mouth: false);
        m.Box(0, 0.6f, 0.2f, 0.26f, 0.05f, 0.06f, 0xA8783E);
        // The brim's lower edge is at 0.92 - 0.04 = 0.88, below the top of the head at 0.93, so
        // the hat sits on the head and does not hover.
        using (m.At(0, 0.92f, 0))
            m.Extrude([new(-0.44f, -0.04f), new(0.44f, -0.04f), new(0.2f, 0.22f), new(0, 0.28f), new(-0.2f, 0.22f)], 0.2f, Blue, Gold);
    }

    public static void TruffleDragon(this MeshBuilder m)
    {
        Rgb truffle = 0x5A3A4A;
        m.Pedestal(Purple);
        m.Ball(0, 0.28f, -0.05f, 0.34f, 0.3f, 0.36f, truffle, 2);
        // Both ends of the neck are buried, the lower in the body, whose top is 0.58, and the
        // upper in the head, whose underside is 0.7.
        m.Tube(new(0, 0.4f, 0.1f), new(0, 0.8f, 0.16f), 0.16f, 0.13f, 10, truffle);
        m.Ball(0, 0.86f, 0.24f, 0.19f, 0.16f, 0.25f, truffle * 1.15f, 2);
        foreach (int side in Sides)
        {
            m.Eye(side * 0.1f, 0.94f, 0.36f, 0.06f);
            m.Tube(new(side * 0.1f, 0.98f, 0.1f), new(side * 0.18f, 1.2f, 0), 0.05f, 0.01f, 6, Gold);
            m.DragonWing(side, truffle);
        }
    }

    /// <summary>
    /// Called once for each side; side works as a sign on x, so one outline serves for both wings.
    /// The At scope lasts to the end of the method, so the caller's frame is back before it builds
    /// the next horn.
    /// </summary>
    private static void DragonWing(this MeshBuilder m, int side, Rgb colour)
    {
        using var _back = m.At(0, 0.4f, -0.12f);
        m.Extrude([new(side * 0.16f, 0), new(side * 0.72f, 0.5f), new(side * 0.62f, 0.1f), new(side * 0.42f, -0.06f)], 0.05f, Gold, colour);
    }

    public static void GreatPraline(this MeshBuilder m)
    {
        m.Pedestal(Gold);
        m.Lathe(0, 0, 0, [(0.46f, 0), (0.52f, 0.16f), (0.4f, 0.5f), (0.18f, 0.7f), (0, 0.74f)], 18, 0x6E3E26, true);
        // Each ring is 0.17 higher and 0.09 narrower at its foot than the one before, from radius
        // 0.51 to 0.33, as the praline tapers.
        for (int i = 0; i < 3; i++)
            m.Lathe(0, 0.2f + i * 0.17f, 0, [(0.51f - i * 0.09f, 0), (0.48f - i * 0.1f, 0.06f)], 18, 0xFFF0D8);
        m.Crown(0.68f, 0.2f, Red);
    }
}
