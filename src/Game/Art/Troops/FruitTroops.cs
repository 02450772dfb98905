/*
 * Assembles food characters from eggs, lathes, tubes and ready-made parts, adding them to the
 * MeshBuilder passed in. Bone is state on that builder: shapes added directly follow the bone last
 * set, so methods switch it for a hat, driver, leg or weapon and then set it back to the body. The
 * first shapes rely on the builder already being at the body bone. The bone numbers must suit the
 * skeleton that poses the troop: Toon, Vehicle, Hovering or Crawling. Egg and FaceOn share a
 * middle height, so moving a body means changing both calls.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Troops that grew on trees and in beds. All face +z and stand about 1.5 high.</summary>
public static class FruitTroops
{
    private static readonly Rgb s_green = 0x5FB03A, s_rind = 0x3F9A48;

    /// <summary>An orange with a pip gun.</summary>
    public static void Clementine(this MeshBuilder m, Rgb team, int rank = 0)
    {
        // Passed to both Egg and FaceOn, so the face follows the surface. The headband has to fit
        // it as well: at height 0.93 the egg's radius is 0.43 * sqrt(1 - (0.21 / 0.40)^2) = 0.37.
        var body = new Vector3(0.43f, 0.40f, 0.42f);
        m.ShortLegs(0xE8862A, 0x6B4226);
        m.Egg(0.72f, body, 0xFF9A2E);
        m.FaceOn(0.72f, body, 0.80f, mood: Mood.Grim, lids: 0xE07A1E);
        m.Headband(team, 0.93f, 0.37f);
        m.Sash(0x6B4226, 0.46f, 0.37f, 0.09f);
        m.Bone = Toon.Hat;
        m.Cylinder(0, 1.08f, 0, 0.04f, 0.03f, 0.14f, 5, Wood);
        m.Leaf(new(0, 1.14f, 0), 0.42f, 60, 25);
        m.Leaf(new(0, 1.14f, 0), 0.34f, -70, 15);
        m.ThinArms(0xE8862A, White);
        m.Bone = Toon.RightArm;
        m.Gatling(new(0.48f, 0.52f, 0.22f), 0.55f, rank > 0 ? Gold : Iron);
        // Back to the body bone first, or the cape and stars would be tied to the gun arm.
        m.Bone = Toon.Body;
        if (rank > 0)
        {
            m.Cape(rank, team, 0.34f, 0.92f);
            m.RankStars(rank, 1.0f, 0.4f);
        }
    }

    /// <summary>A gentleman with a top hat who drives an orange.</summary>
    public static void Leopold(this MeshBuilder m, Rgb team, int rank = 0)
    {
        m.Tracks(0.40f, 1.05f, 0.36f, 0.2f, team);
        using (m.Scaled(1, 1, 1.1f))
            m.Lathe(0, 0.22f, 0, [(0.26f, 0), (0.42f, 0.14f), (0.44f, 0.32f), (0.36f, 0.46f), (0, 0.46f)],
                12, 0xFF9A2E, true, [0xF08A22, 0xFF9A2E, 0xFFA940, 0xFFE3A0]);
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.44f, 0.36f), new(0, 0.5f, 0.86f), 0.085f, 0.075f, 7, rank > 0 ? Gold : DarkIron);
        m.Tube(new(0, 0.495f, 0.82f), new(0, 0.51f, 0.94f), 0.115f, 0.115f, 7, Gold);
        m.Bone = Vehicle.Driver;
        var head = new Vector3(0.27f, 0.27f, 0.26f);
        m.Egg(0.88f, head, 0xF6C08E, segments: 10, rows: 5);
        m.FaceOn(0.88f, head, 0.93f, 0.1f, 0.085f, lids: 0xE8A878, mouth: false);
        m.Box(0, 0.76f, 0.25f, 0.30f, 0.06f, 0.06f, 0xB8B0A8);
        // Five bands lie between the six points; the third, from height 0.04 to 0.12, is the hat
        // band and carries the team's colour.
        m.Lathe(0, 1.06f, -0.02f, [(0.38f, 0), (0.38f, 0.04f), (0.24f, 0.04f), (0.23f, 0.12f), (0.26f, 0.42f), (0, 0.42f)],
            10, 0x3A3146, false, [0x3A3146, 0x4C4258, team, 0x3A3146, 0x574C64]);
        m.Bone = Vehicle.Body;
        if (rank > 0)
        {
            m.Cape(rank, team, 0.27f, 0.82f);
            m.RankStars(rank, 1.32f, 0.27f);
        }
    }

    /// <summary>A butternut squash with a gatling gun.</summary>
    public static void Georgy(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.42f, 0.52f, 0.40f);
        m.ShortLegs(0xC98A3A, 0x5A3A28);
        m.Egg(0.82f, body, 0xF0B860, 0.72f, rows: 7);
        // The face gets its own, smaller radii because Egg narrows the upper half. At 0.98 the
        // rise is 0.16 / 0.52 = 0.31, the narrowing 1 - 0.28 * min(1, 0.31 * 1.6) = 0.86, and 0.42
        // * 0.86 = 0.36. The body's full radii would describe a surface further out than the real
        // one.
        m.FaceOn(0.82f, new(0.36f, 0.52f, 0.35f), 0.98f, 0.13f, 0.11f, lids: 0xD89A48);
        m.Sash(team, 0.62f, 0.425f, 0.16f);
        m.Bone = Toon.Hat;
        m.Cylinder(0, 1.30f, 0, 0.08f, 0.05f, 0.14f, 6, s_green);
        m.Lathe(0, 1.2f, 0, [(0.27f, 0), (0.2f, 0.1f), (0, 0.13f)], 10, team);
        m.ThinArms(0xC98A3A, White);
        m.Bone = Toon.RightArm;
        m.Gatling(new(0.48f, 0.52f, 0.24f), 0.72f, Steel);
        m.Tube(new(0.48f, 0.4f, 0.1f), new(0.3f, 0.4f, -0.3f), 0.05f, 0.05f, 5, Gold);
        m.Bone = Toon.Body;
    }

    /// <summary>A pear on tracks, with a pearl necklace.</summary>
    public static void Pearl(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.47f, 0.56f, 0.45f);
        m.Tracks(0.44f, 1.2f, 0.42f, 0.22f, team);
        m.Egg(0.85f, body, 0xB8D648, 0.62f, rows: 7);
        m.FaceOn(0.85f, new(0.33f, 0.56f, 0.33f), 1.06f, 0.12f, 0.1f, Mood.Sly, 0x94B236);
        // Seven pearls run from -1.26 to 1.26 radians, where 0 is straight ahead, so they cover
        // the front only. Subtracting cos * 0.05 makes the chain sag: the middle pearl is at 0.69,
        // the outer ones at about 0.72.
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos((i - 3) * 0.42f);
            m.Ball(sin * 0.44f, 0.74f - cos * 0.05f, cos * 0.43f, 0.055f, 0.055f, 0.055f, 0xFFF6F0, 0);
        }
        m.Cylinder(0, 1.36f, 0, 0.04f, 0.03f, 0.16f, 5, Wood);
        m.Leaf(new(0, 1.42f, 0), 0.4f, 70, 20);
        m.Lathe(0, 1.28f, 0, [(0.24f, 0), (0.17f, 0.09f), (0, 0.12f)], 10, team);
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.56f, 0.4f), new(0, 0.6f, 0.98f), 0.10f, 0.09f, 7, DarkIron);
        m.Tube(new(0, 0.595f, 0.94f), new(0, 0.605f, 1.06f), 0.135f, 0.135f, 7, Gold);
        m.Bone = Vehicle.Body;
    }

    /// <summary>A girl of coconut with palm-leaf hair.</summary>
    public static void Juliana(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.40f, 0.39f, 0.39f);
        m.ShortLegs(Skin, 0x7A4A2A);
        m.Egg(0.74f, body, 0x8A5A38);
        m.FaceOn(0.74f, body, 0.82f, lids: 0x6B4226);
        m.Lathe(0, 0.3f, 0, [(0.42f, 0), (0.34f, 0.2f), (0.36f, 0.24f)], 10, team);
        m.Bone = Toon.Hat;
        // Steps of 51 degrees spread seven leaves over almost a full turn (7 * 51 = 357). Even
        // leaves get 22 as their last angle and odd ones 22 - 25 = -3, which sets the two greens
        // at different slopes.
        for (int i = 0; i < 7; i++)
            m.Leaf(new(0, 1.06f, 0), 0.52f, i * 51 + 25, 22 - i % 2 * 25, i % 2 == 0 ? s_green : 0x8CCB4A);
        m.Ball(0.22f, 1.08f, 0.2f, 0.1f, 0.08f, 0.1f, team, 0);
        m.ThinArms(0x8A5A38, 0x6B4226);
        m.Bone = Toon.RightArm;
        m.Ball(0.48f, 0.62f, 0.24f, 0.19f, 0.18f, 0.19f, 0x6F4428);
        m.Bone = Toon.Body;
    }

    /// <summary>A watermelon whose gun is a salt shaker.</summary>
    public static void Melvin(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.50f, 0.46f, 0.46f);
        m.ShortLegs(s_rind, 0x3A3040, 0.2f);
        m.Egg(0.78f, body, 0x52B34E);
        // Needs the egg's own middle and radii, as Stripes lays its bands 2.5 percent outside that
        // surface. They are centred at (i + 0.5) / 7 of a turn, so the front, at 0, falls midway
        // between the first and the last.
        m.Stripes(0.78f, body, 7, 0.13f, 0x2C7A3C);
        m.FaceOn(0.78f, body, 0.88f, 0.16f, 0.12f, Mood.Grim, 0x2C7A3C);
        m.Headband(team, 1.0f, 0.43f, 0.4f);
        m.ThinArms(s_rind, White, 0.43f);
        m.Bone = Toon.RightArm;
        m.Tube(new(0.55f, 0.52f, 0.16f), new(0.55f, 0.52f, 0.6f), 0.12f, 0.15f, 8, 0xD8F0FA);
        m.Tube(new(0.55f, 0.52f, 0.6f), new(0.55f, 0.52f, 0.72f), 0.165f, 0.12f, 8, Iron);
        m.Bone = Toon.Body;
    }

    /// <summary>A pea that flicks beans with a spoon on wheels.</summary>
    public static void Beanie(this MeshBuilder m, Rgb team, int rank = 0)
    {
        m.Wheels(0.38f, Wood, Gold);
        foreach (int side in Sides)
            m.Box(side * 0.25f, 0.22f, 0, 0.09f, 0.12f, 1.0f, LightWood);
        m.Box(0, 0.3f, -0.1f, 0.5f, 0.08f, 0.1f, DarkWood);
        m.Box(0, 0.3f, 0.3f, 0.5f, 0.1f, 0.3f, team);
        // Arm, bowl and bean share the weapon bone, so the bean stays in the bowl when the spoon
        // swings.
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.6f, 0.2f), new(0, 0.78f, -0.62f), 0.045f, 0.035f, 5, rank > 0 ? Gold : LightWood);
        m.Lathe(0, 0.76f, -0.76f, [(0, 0), (0.16f, 0.05f), (0.2f, 0.14f), (0.14f, 0.12f)], 8, rank > 0 ? Gold : LightWood);
        m.Ball(0, 0.95f, -0.76f, 0.14f, 0.12f, 0.17f, 0xC8553A, 0);
        m.Bone = Vehicle.Driver;
        var head = new Vector3(0.28f, 0.29f, 0.27f);
        using (m.At(0, 0, 0.24f))
        {
            m.Egg(0.66f, head, 0x7CC242, segments: 10, rows: 5);
            m.FaceOn(0.66f, head, 0.72f, 0.105f, 0.095f, lids: 0x5FA030);
            m.Lathe(0, 0.84f, 0, [(0.25f, 0), (0.2f, 0.12f), (0, 0.18f)], 8, team, true);
            m.Box(0, 0.83f, 0.24f, 0.3f, 0.035f, 0.22f, team * 0.8f);
        }
        m.Bone = Vehicle.Body;
        if (rank > 0)
        {
            // Repeats the 0.24 shift used for the head, because that scope has ended; the two must
            // stay equal or the cape and stars come away from the pea.
            using (m.At(0, 0, 0.24f))
            {
                m.Cape(rank, team, 0.26f, 0.72f);
                m.RankStars(rank, 0.93f, 0.26f);
            }
        }
    }

    /// <summary>A tomato that sits in a mortar and is not amused.</summary>
    public static void TomatoMortar(this MeshBuilder m, Rgb team)
    {
        m.Wheels(0.42f, DarkIron, team, 0.17f);
        m.Lathe(0, 0.16f, 0, [(0.3f, 0), (0.34f, 0.12f), (0.52f, 0.42f), (0.54f, 0.52f), (0.44f, 0.5f)], 12, 0xB9B4BE);
        m.Sash(team, 0.42f, 0.49f, 0.12f);
        var body = new Vector3(0.42f, 0.34f, 0.41f);
        m.Egg(0.82f, body, 0xE8402E);
        m.FaceOn(0.82f, body, 0.88f, 0.15f, 0.11f, Mood.Grim, 0xB82A22);
        for (int i = 0; i < 5; i++)
            m.Leaf(new(0, 1.12f, -0.05f), 0.3f, i * 72, -8);
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.95f, -0.32f), new(0, 1.38f, -0.16f), 0.15f, 0.17f, 8, DarkIron);
        m.Tube(new(0, 1.34f, -0.17f), new(0, 1.42f, -0.14f), 0.2f, 0.2f, 8, Gold);
        m.Bone = Vehicle.Body;
    }

    /// <summary>A potato on eight legs, with several eyes.</summary>
    public static void PotatoSpider(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.42f, 0.34f, 0.50f);
        m.Egg(0.62f, body, 0xC99A5E);
        m.FaceOn(0.62f, body, 0.70f, 0.13f, 0.12f, lids: 0xA87A44);
        m.Eye(-0.24f, 0.90f, 0.28f, 0.07f, -15);
        m.Eye(0.24f, 0.90f, 0.28f, 0.07f, 15);
        m.Lathe(0, 0.88f, -0.08f, [(0.27f, 0), (0.2f, 0.12f), (0, 0.17f)], 9, team, true);
        for (int leg = 0; leg < 8; leg++)
        {
            // Leg 0 goes to bone 1 and leg 7 to bone 8, the order in which Crawling poses them.
            // Its Hip is also the start of the mesh, so the leg stays joined to the skeleton's
            // pivot when it turns.
            m.Bone = Crawling.FirstLeg + leg;
            var hip = Crawling.Hip(leg);
            int side = leg < 4 ? -1 : 1;
            // The factor 1.5 - leg % 4 runs 1.5, 0.5, -0.5, -1.5 from front to back, which fans
            // the legs out.
            var knee = hip + new Vector3(side * 0.34f, 0.26f, (1.5f - leg % 4) * 0.12f);
            // Adding -knee.Y + 0.02 cancels the knee's height, so the feet end at 0.02 whatever
            // the hip's height. Leg 0 goes from (-0.3, 0.5, 0.3) over (-0.64, 0.76, 0.48) to
            // (-0.86, 0.02, 0.63).
            var foot = knee + new Vector3(side * 0.22f, -knee.Y + 0.02f, (1.5f - leg % 4) * 0.1f);
            m.Tube(hip, knee, 0.05f, 0.045f, 5, 0x9C6E3E);
            m.Tube(knee, foot, 0.045f, 0.02f, 5, leg % 2 == 0 ? team : 0x7A5230);
        }
        m.Bone = Crawling.Body;
    }

    /// <summary>A banana with a rotor.</summary>
    public static void BoBanana(this MeshBuilder m, Rgb team)
    {
        Rgb peel = 0xFFD93E;
        // Gives seven joints on a parabola, from tail to front: i = 0 is (0, 1.06, -0.72), i = 3
        // the low middle (0, 0.72, 0), and i = 6 is (0, 1.06, 0.72).
        Vector3 On(int i)
        {
            float along = i / 6f * 2 - 1;
            return new(0, 0.72f + along * along * 0.34f, along * 0.72f);
        }
        // One radius for each joint, so it needs one entry more than there are tubes; neighbouring
        // tubes share a radius and meet without a step.
        float[] thick = [0.06f, 0.17f, 0.25f, 0.28f, 0.26f, 0.19f, 0.08f];
        for (int i = 0; i < 6; i++)
            m.Tube(On(i), On(i + 1), thick[i], thick[i + 1], 8, peel);
        m.Tube(On(0), On(0) + new Vector3(0, 0.14f, -0.06f), 0.06f, 0.045f, 5, 0x7A5A2A);
        m.Eye(-0.13f, 0.93f, 0.44f, 0.12f, -16, 1);
        m.Eye(0.13f, 0.93f, 0.44f, 0.12f, 16, -1);
        m.Mouth(0, 0.74f, 0.66f, 0.2f);
        m.Lathe(0, 0.96f, 0.05f, [(0.27f, 0), (0.22f, 0.14f), (0, 0.2f)], 9, team, true);
        m.Rotor(1.32f, 0.95f, team);
        foreach (int side in Sides)
        {
            m.Box(side * 0.3f, 0.44f, 0, 0.05f, 0.05f, 0.85f, DarkIron);
            m.Box(side * 0.24f, 0.46f, 0.1f, 0.04f, 0.18f, 0.04f, DarkIron);
        }
        m.Bone = Hovering.Weapon;
        m.Tube(new(0, 0.46f, 0.2f), new(0, 0.46f, 0.68f), 0.06f, 0.06f, 6, DarkIron);
        m.Bone = Hovering.Body;
        m.Box(0, 0.98f, -0.76f, 0.04f, 0.28f, 0.2f, team);
    }

    /// <summary>A pickle in a jar, with a crown and a grudge.</summary>
    public static void BaronBrine(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.36f, 0.68f, 0.35f);
        m.ShortLegs(0x4A7A34, 0x3A3040, 0.2f);
        m.Lathe(0, 0.22f, 0, [(0.42f, 0), (0.54f, 0.06f), (0.54f, 0.5f), (0.5f, 0.54f), (0.4f, 0.5f)], 12, 0xA9DCC0);
        m.Sash(team, 0.4f, 0.55f, 0.2f);
        m.Egg(1.0f, body, 0x6E9A38, segments: 9);
        for (int i = 0; i < 4; i++)
        {
            // Turns of 2.4 radians scatter the bumps around the body while their height climbs by
            // 0.16 a time, from 0.9 to 1.38.
            var (sin, cos) = MathF.SinCos(i * 2.4f + 0.8f);
            m.Ball(sin * 0.34f, 0.9f + i % 4 * 0.16f, cos * 0.33f, 0.05f, 0.05f, 0.05f, 0x94BE50, 0);
        }
        m.FaceOn(1.0f, body, 1.2f, 0.14f, 0.12f, Mood.Grim, 0x4A7A2A);
        m.Bone = Toon.Hat;
        m.Crown(1.56f, 0.27f, team, jewels: false);
        m.ThinArms(0x5A8A30, 0x3A3040, 0.46f);
        m.Bone = Toon.RightArm;
        m.Tube(new(0.58f, 0.1f, 0.2f), new(0.58f, 1.3f, 0.2f), 0.045f, 0.045f, 5, Gold);
        foreach (int tine in new[] { -1, 0, 1 })
            m.Box(0.58f + tine * 0.09f, 1.3f, 0.2f, 0.045f, 0.28f, 0.045f, Gold);
        m.Box(0.58f, 1.26f, 0.2f, 0.26f, 0.07f, 0.06f, Gold);
        m.Bone = Toon.Body;
    }

    /// <summary>
    /// Puts five points 72 degrees apart on a gold band. The first is at sin 0 = 0 and cos 0 = 1,
    /// straight ahead at +z, and with jewels off it is the one that still gets a jewel.
    /// </summary>
    public static void Crown(this MeshBuilder m, float height, float radius, Rgb jewel, bool jewels = true)
    {
        m.Cylinder(0, height, 0, radius, radius * 1.05f, 0.13f, 10, Gold);
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            // The position uses radians and the turn degrees for the same angle, so both must
            // change if the number of points does. Starting at 0.12 sinks the point 0.01 into the
            // band, which is 0.13 high.
            m.TaperedBox(sin * radius * 0.95f, height + 0.12f, cos * radius * 0.95f, 0.14f, 0.06f, 0.01f, 0.02f, 0.18f, Gold, 0, i * 72);
            if (jewels || i == 0)
                m.Ball(sin * radius * 1.04f, height + 0.07f, cos * radius * 1.04f, 0.045f, 0.045f, 0.045f, jewel, 0);
        }
    }
}
