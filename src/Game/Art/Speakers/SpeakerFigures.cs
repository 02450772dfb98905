/*
 * Builds each speaker's upper body from simple solids. SpeakerFigure turns the whole picture, sets
 * the head from SpeakerHead on the neck and hands over to one method per character, which dresses
 * a Torso and hangs two calls of Arm on it. No state is kept here; the shapes go into the
 * MeshBuilder that is passed along. Samuel's and Karlos's bodies also react to the expression, but
 * they tell only Talking from the rest, so a blink leaves them as at rest. Positions are literals
 * fitted to one another: whoever moves one part must check those that touch it.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>The characters from the waist up, each with what it would never put down.</summary>
internal static class SpeakerFigures
{
    /// <summary>
    /// Torso starts at -0.14 and rises 0.76, so it ends at 0.62, exactly here. It does not use this
    /// constant, so a new neck height has to be entered there too.
    /// </summary>
    private const float Neck = 0.62f;

    /// <summary>They stand at the left and look towards what they say at the right.</summary>
    private const float Turn = 46, Tilt = -13;

    public static void SpeakerFigure(this MeshBuilder m, Character character, Expression expression = Expression.Resting)
    {
        // Held until the method returns, so head and body turn as one. The shift for the head has
        // a block of its own and ends before the body is drawn, which therefore counts its heights
        // from the figure's origin.
        using var _view = m.Turned(0, 0, 0, Tilt, Turn, 0);
        using (m.At(0, Neck, 0.03f))
            m.SpeakerHead(character, expression);
        // A character without a case here raises no error: its figure just has no body.
        // SpeakerHead has a switch of the same kind, so a new character needs a case in both.
        switch (character)
        {
            case Character.Lucy: m.Cook(); break;
            case Character.GeneralGreen: m.Soldier(); break;
            case Character.Samuel: m.Weigher(expression); break;
            case Character.Mike: m.Flyer(); break;
            case Character.Karlos: m.HarbourMaster(expression); break;
        }
    }

    /// <summary>A white jacket, and a spoon that is dirty with whatever is on the fire.</summary>
    private static void Cook(this MeshBuilder m)
    {
        m.Torso(White);
        m.Lathe(0, Neck - 0.12f, 0, [(0.29f, 0), (0.33f, 0.07f), (0.24f, 0.14f)], 16, Orange, true);
        m.Apron(Orange);
        m.Arm(-1, White, Skin, new(-0.66f, 0.2f, 0.14f), new(-0.36f, 0.1f, 0.42f));
        Vector3 hand = new(0.8f, 0.52f, 0.34f);
        m.Arm(1, White, Skin, new(0.64f, 0.2f, 0.14f), hand);
        m.Tube(hand + new Vector3(-0.04f, -0.24f, 0), hand + new Vector3(0.1f, 0.56f, 0.04f), 0.035f, 0.035f, 8, LightWood);
        // The spoon is placed relative to the hand and moves with it. The handle ends 0.56 above
        // the hand and the bowl's lower edge is at 0.7 - 0.18 = 0.52, so the two overlap and no
        // gap shows.
        var bowl = hand + new Vector3(0.13f, 0.7f, 0.05f);
        m.Ball(bowl.X, bowl.Y, bowl.Z, 0.13f, 0.18f, 0.06f, LightWood, 3);
        // Slightly wider and thicker than the bowl, so the sauce covers the wood, but shorter and
        // set higher, so the bowl's lower end stays bare.
        m.Ball(bowl.X + 0.01f, bowl.Y + 0.05f, bowl.Z + 0.02f, 0.135f, 0.14f, 0.065f, 0xD8382A, 3);
        m.Ball(bowl.X + 0.09f, bowl.Y - 0.12f, bowl.Z + 0.04f, 0.035f, 0.08f, 0.035f, 0xD8382A, 2);
    }

    /// <summary>A uniform whose medals are bottle caps, and a salute.</summary>
    private static void Soldier(this MeshBuilder m)
    {
        Rgb cloth = 0x4A7A3C, skin = 0x8CC84A;
        m.Torso(cloth);
        m.Buttons(Gold);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.37f, 0.53f, 0, 0.17f, 0.07f, 0.16f, Gold, 2);
            for (int i = 0; i < 3; i++)
                m.Tube(new(side * (0.44f + i * 0.035f), 0.5f, 0.1f - i * 0.07f),
                    new(side * (0.48f + i * 0.035f), 0.4f, 0.11f - i * 0.07f), 0.025f, 0.02f, 5, Gold);
        }
        Rgb[] caps = [Red, 0x4A90E8, White];
        for (int i = 0; i < caps.Length; i++)
        {
            // The remainder of i by 2 moves the middle cap sideways: x runs 0.14, 0.31, 0.14 while
            // y falls 0.36, 0.25, 0.14, which gives a zigzag down one side of the chest.
            using (m.Turned(0.14f + i % 2 * 0.17f, 0.36f - i * 0.11f, 0.42f - i % 2 * 0.05f, 78, 18, 0))
                m.BottleCap(caps[i]);
        }
        m.Arm(1, cloth, skin, new(0.62f, 0.16f, 0.1f), new(0.44f, 0.0f, 0.4f));
        // The saluting hand, at 1.33, belongs just under the cap's peak, which SpeakerHeads puts
        // at 0.79 above the neck, so at 1.41 here. The number does not follow Neck or the cap by
        // itself.
        m.Arm(-1, cloth, skin, new(-0.82f, 0.7f, 0.16f), new(-0.5f, 1.33f, 0.42f));
    }

    private static void BottleCap(this MeshBuilder m, Rgb colour)
    {
        // Used for the cylinder's sides as well as for the balls, so there is one steel tooth to a
        // side. Their centres lie at 0.082, just within the rim of 0.085, which leaves them half
        // sunk.
        const int Teeth = 11;
        m.Cylinder(0, 0, 0, 0.085f, 0.07f, 0.045f, Teeth, colour);
        for (int i = 0; i < Teeth; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Teeth);
            m.Ball(cos * 0.082f, 0.008f, sin * 0.082f, 0.02f, 0.02f, 0.02f, Steel, 0);
        }
    }

    /// <summary>A scale that has made up its mind, and makes it up anew with every word.</summary>
    private static void Weigher(this MeshBuilder m, Expression expression)
    {
        Rgb skin = 0xC88A5A;
        m.Torso(Purple);
        m.Lathe(0, 0.0f, 0, [(0.45f, 0), (0.46f, 0.08f), (0.43f, 0.15f)], 18, Gold, true);
        m.Lathe(0, Neck - 0.14f, 0, [(0.3f, 0), (0.32f, 0.05f), (0.26f, 0.1f)], 18, Gold, true);
        m.Ball(0, 0.4f, 0.39f, 0.06f, 0.075f, 0.04f, Red, 2);
        m.Arm(-1, Purple, skin, new(-0.62f, 0.14f, 0.14f), new(-0.26f, 0.02f, 0.48f));
        Vector3 hand = new(0.78f, 0.9f, 0.34f);
        m.Arm(1, Purple, skin, new(0.74f, 0.3f, 0.2f), hand);
        // Added on one side of the beam and taken off on the other. At rest the end with the red
        // ball hangs 0.07 low and the one with the box 0.07 high; Talking swaps them.
        float tip = expression == Expression.Talking ? -0.07f : 0.07f;
        var beam = hand + new Vector3(0, -0.12f, 0.13f);
        m.Tube(hand + new Vector3(0, 0.04f, 0.1f), beam, 0.02f, 0.02f, 6, Gold);
        foreach (int side in Sides)
        {
            // Strings, pan and goods are all measured from this end, so they rise and fall with it
            // while the pan stays level. The strings drop 0.27 and the pan's rim lies 0.33 - 0.07
            // = 0.26 below, so they just reach it.
            var end = beam + new Vector3(side * 0.31f, side * tip, 0);
            m.Tube(beam, end, 0.026f, 0.02f, 6, Gold);
            foreach (int string_ in Sides)
                m.Tube(end, end + new Vector3(string_ * 0.12f, -0.27f, 0), 0.01f, 0.01f, 4, Gold);
            m.Lathe(end.X, end.Y - 0.33f, end.Z, [(0, 0), (0.12f, 0.02f), (0.17f, 0.07f)], 14, Gold, true);
            if (side < 0)
                m.Ball(end.X, end.Y - 0.24f, end.Z, 0.1f, 0.09f, 0.1f, Red, 2);
            else
                m.Box(end.X, end.Y - 0.29f, end.Z, 0.15f, 0.11f, 0.13f, 0xFFE9A8, 0.02f);
        }
    }

    /// <summary>A leather jacket, crates on his back and thumbs up for all of them.</summary>
    private static void Flyer(this MeshBuilder m)
    {
        Rgb leather = 0xC0702E;
        m.Torso(leather);
        m.Buttons(Gold);
        m.Lathe(0, Neck - 0.12f, 0, [(0.3f, 0), (0.36f, 0.08f), (0.26f, 0.15f)], 14, 0xF3E3C0, true);
        // A box is placed by its underside: this crate reaches 0.12 + 0.56 = 0.68, where the third
        // one is set down.
        m.Box(-0.5f, 0.12f, -0.48f, 0.6f, 0.56f, 0.5f, Board, 0.03f, 8);
        m.Box(0.46f, 0.1f, -0.5f, 0.58f, 0.5f, 0.5f, LightWood, 0.03f, -6);
        m.Box(-0.56f, 0.68f, -0.5f, 0.46f, 0.4f, 0.42f, LightWood, 0.03f, -10);
        m.Box(-0.5f, 0.36f, -0.2f, 0.62f, 0.07f, 0.06f, DarkWood, 0, 8);
        foreach (int side in Sides)
            m.Tube(new(side * 0.26f, 0.56f, 0.16f), new(side * 0.3f, 0.04f, 0.36f), 0.045f, 0.045f, 6, DarkWood);
        m.Arm(-1, leather, Skin, new(-0.64f, 0.16f, 0.14f), new(-0.3f, 0.12f, 0.44f));
        Vector3 hand = new(0.82f, 0.42f, 0.4f);
        m.Arm(1, leather, Skin, new(0.66f, 0.12f, 0.16f), hand);
        m.Tube(hand + new Vector3(0, 0.04f, 0), hand + new Vector3(-0.02f, 0.24f, 0.02f), 0.055f, 0.045f, 8, Skin);
    }

    /// <summary>Stripes, a pipe's worth of patience, and a gull that eats the goods.</summary>
    private static void HarbourMaster(this MeshBuilder m, Expression expression)
    {
        m.Torso(White, Teal);
        m.Arm(-1, Teal, 0xE8A878, new(-0.66f, 0.16f, 0.14f), new(-0.34f, 0.04f, 0.44f));
        m.Arm(1, Teal, 0xE8A878, new(0.7f, 0.16f, 0.18f), new(0.8f, 0.5f, 0.4f));
        // The hand's top is at 0.5 + 0.115 = 0.615, so the crate's floor at 0.58 sinks a little
        // into the palm instead of floating. Its top is at 0.84, and the fruit centred at 0.86 is
        // half buried.
        m.Box(0.82f, 0.58f, 0.42f, 0.3f, 0.26f, 0.26f, LightWood, 0.03f, 12);
        m.Ball(0.78f, 0.86f, 0.42f, 0.08f, 0.07f, 0.08f, Red, 2);
        m.Ball(0.9f, 0.86f, 0.44f, 0.07f, 0.07f, 0.07f, Orange, 2);
        // The cap in SpeakerHeads ends 0.76 + 0.44 = 1.2 above the head's origin, and there the
        // gull sits. A taller cap needs a higher gull.
        using (m.At(0, Neck + 1.2f, 0))
            m.SittingGull(isBiting: expression == Expression.Talking);
    }

    private static void SittingGull(this MeshBuilder m, bool isBiting)
    {
        m.Ball(0, 0.14f, -0.04f, 0.17f, 0.15f, 0.27f, White, 3);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.13f, 0.17f, -0.1f, 0.07f, 0.1f, 0.24f, 0x8A90A0, 2);
            m.Ball(side * 0.075f, 0.38f, 0.24f, 0.028f, 0.034f, 0.028f, Dark, 1);
        }
        m.Ball(0, 0.35f, 0.16f, 0.12f, 0.13f, 0.13f, White, 3);
        m.Tube(new(0, 0.35f, 0.26f), new(0, 0.36f, 0.46f), 0.04f, 0.012f, 6, Orange);
        // The lower half of the beak keeps its root and only drops its tip from 0.31 to 0.24 to
        // open; the upper half stays still. The biscuit is lifted by 0.02 at the same time.
        m.Tube(new(0, 0.32f, 0.26f), new(0, isBiting ? 0.24f : 0.31f, 0.43f), 0.035f, 0.012f, 6, Orange * 0.85f);
        using (m.Turned(0, isBiting ? 0.31f : 0.29f, 0.45f, 70, 30, 0))
            m.Cylinder(0, 0, 0, 0.1f, 0.1f, 0.04f, 12, 0xE3AA62);
    }

    /// <summary>
    /// Eight profile points leave seven bands between them, hence the seven colours. The list must
    /// keep that length if a point is added; without stripes the cloth's colour is passed alone.
    /// </summary>
    private static void Torso(this MeshBuilder m, Rgb cloth, Rgb? stripes = null) =>
        m.Lathe(0, -0.14f, 0,
            [(0, 0), (0.42f, 0), (0.44f, 0.14f), (0.45f, 0.28f), (0.42f, 0.42f), (0.37f, 0.56f), (0.28f, 0.68f), (0.16f, 0.76f)], 22, cloth, true,
            stripes is { } other ? [cloth, other, cloth, other, cloth, other, cloth] : null);

    private static void Apron(this MeshBuilder m, Rgb cloth)
    {
        m.Ball(0, 0.12f, 0.2f, 0.33f, 0.26f, 0.28f, cloth, 3);
        m.Ball(0, 0.08f, 0.4f, 0.15f, 0.08f, 0.09f, cloth * 0.8f, 2);
    }

    private static void Buttons(this MeshBuilder m, Rgb colour)
    {
        // Heights are 0.04, 0.19 and 0.34. The squared term draws the buttons back by 0, 0.02 and
        // 0.08, as the chest slopes away faster towards the top.
        for (int i = 0; i < 3; i++)
            m.Ball(0, 0.04f + i * 0.15f, 0.455f - i * i * 0.02f, 0.035f, 0.035f, 0.025f, colour, 1);
    }

    /// <summary>
    /// Only the shoulder is mirrored by side, which must be -1 or 1. Elbow and hand are taken as
    /// given, so the caller chooses the sign of their x.
    /// </summary>
    private static void Arm(this MeshBuilder m, int side, Rgb sleeve, Rgb skin, Vector3 elbow, Vector3 hand)
    {
        // The sleeve covers 72% of the forearm: from an elbow at y 0.2 to a hand at 0.52 it ends
        // at 0.43, and bare skin goes on from there.
        Vector3 shoulder = new(side * 0.34f, 0.46f, 0), wrist = Vector3.Lerp(elbow, hand, 0.72f);
        m.Ball(shoulder.X, shoulder.Y, shoulder.Z, 0.15f, 0.14f, 0.15f, sleeve, 2);
        m.Tube(shoulder, elbow, 0.135f, 0.115f, 12, sleeve);
        // As thick as the ends of both sleeve tubes, so it closes the wedge that opens between
        // them where the arm bends.
        m.Ball(elbow.X, elbow.Y, elbow.Z, 0.115f, 0.115f, 0.115f, sleeve, 2);
        m.Tube(elbow, wrist, 0.115f, 0.125f, 12, sleeve);
        m.Tube(wrist, hand, 0.075f, 0.075f, 10, skin);
        m.Ball(hand.X, hand.Y, hand.Z, 0.125f, 0.115f, 0.12f, skin, 3);
    }
}
