/*
 * Builds the meshes of the sweet troops by adding coloured shapes to a MeshBuilder. A shape goes
 * to the bone that is set on the builder at that moment, so a figure is a sequence: choose a bone,
 * add what moves with it, choose the next. The bone numbers are Toon's, except in
 * ChockballMachine, which uses Standing's, and a mesh has to be posed by the skeleton whose
 * numbers it holds. Bone and Glow outlast a call, so a method that changes them puts Body or 0
 * back before it returns.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Troops that came out of the cookie jar and the ice-cream van.</summary>
public static class SweetTroops
{
    private static readonly Rgb s_vanilla = 0xFFF0C8, s_chocolate = 0x6E4028, s_waffle = 0xE0A254;

    /// <summary>
    /// Rank 0 gets a dark iron gun and neither cape nor stars; a rank above 0 turns the gun gold
    /// and adds both.
    /// </summary>
    public static void Cookie(this MeshBuilder m, Rgb team, int rank = 0)
    {
        m.ShortLegs(0xB97A3C, 0x5A3A28);
        m.Disc(0.72f, 0.44f, 0.24f, 0xE3AA62, 0xC98744);
        m.Bits(0.72f, 0.44f, 0.22f, 0.06f, 0x5A3020);
        // In BigScoop the second argument is the radii of the egg under the face. Here 9 by 9 is
        // so wide beside the disc's 0.44 that such a surface is all but flat, at a depth of 0.11.
        m.FaceOn(0.72f, new(9, 9, 0.11f), 0.78f, 0.14f, 0.11f, lids: 0xC98744);
        m.Helmet(team, 0.98f, 0.31f);
        m.ThinArms(0xB97A3C, White);
        m.Bone = Toon.RightArm;
        m.Gun(new(0.48f, 0.48f, 0.2f), 0.42f, 0.06f, rank > 0 ? Gold : DarkIron);
        m.Bone = Toon.Body;
        if (rank > 0)
        {
            m.Cape(rank, team, 0.32f, 0.94f);
            m.RankStars(rank, 1.12f, 0.31f);
        }
    }

    /// <summary>Three cookies for a picture: they do everything together.</summary>
    public static void CookieSquad(this MeshBuilder m, Rgb team, int rank = 0)
    {
        // Each entry is x, z and a turn. The cookies add to the same bones, so a single pose moves
        // the three alike.
        foreach (var (x, z, turn) in new[] { (-0.62f, -0.35f, 12f), (0.62f, -0.35f, -12f), (0, 0.35f, 0) })
        {
            using (m.At(x, 0, z, turn))
                m.Cookie(team, rank);
        }
    }

    /// <summary>An ice-cream giant: all shoulders and fists.</summary>
    public static void BigScoop(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.56f, 0.46f, 0.48f);
        m.ShortLegs(s_waffle, 0xB87A38, 0.22f);
        m.Lathe(0, 0.24f, 0, [(0.24f, 0), (0.44f, 0.34f), (0.48f, 0.38f)], 10, s_waffle);
        m.Egg(0.86f, body, 0xFF9EB8, segments: 11, rows: 5);
        m.Egg(1.32f, new(0.38f, 0.36f, 0.37f), s_vanilla, segments: 11, rows: 5);
        // Repeats the centre height and radii of the vanilla egg above; change them together, or
        // the face no longer fits the scoop.
        m.FaceOn(1.32f, new(0.38f, 0.36f, 0.37f), 1.36f, 0.14f, 0.1f, Mood.Worried, 0xE8CFA0);
        m.Sash(team, 0.52f, 0.46f, 0.16f);
        m.Bone = Toon.Hat;
        m.Lathe(0, 1.55f, 0, [(0.34f, 0), (0.3f, 0.09f), (0, 0.5f)], 10, team);
        m.Ball(0, 2.08f, 0, 0.09f, 0.09f, 0.09f, 0xE8264F, 0);
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? Toon.LeftArm : Toon.RightArm;
            m.Tube(new(side * 0.46f, 0.98f, 0), new(side * 0.68f, 0.58f, 0.16f), 0.13f, 0.12f, 6, 0xFF9EB8);
            m.Ball(side * 0.7f, 0.46f, 0.2f, 0.24f, 0.22f, 0.24f, s_chocolate);
        }
        m.Bone = Toon.Body;
    }

    /// <summary>Two scoops in a cone: vanilla left, chocolate right, never mixed.</summary>
    public static void Lefty(this MeshBuilder m, Rgb team)
    {
        m.ShortLegs(s_waffle, 0xB87A38, 0.12f);
        // The profile lists radius and height above 0.22, and the last list holds one colour for
        // each band between neighbouring points: four points, three colours. The team colour
        // therefore covers the rim, from 0.22 + 0.44 = 0.66 up to 0.74.
        m.Lathe(0, 0.22f, 0, [(0.16f, 0), (0.34f, 0.42f), (0.39f, 0.44f), (0.39f, 0.52f)], 11, s_waffle, false, [s_waffle, 0xC98A40, team]);
        foreach (int side in Sides)
            m.Ball(side * 0.2f, 0.98f, 0, 0.3f, 0.29f, 0.3f, side < 0 ? s_vanilla : s_chocolate);
        foreach (int side in Sides)
            m.Eye(side * 0.15f, 1.04f, 0.27f, 0.1f, side * 6, -side);
        m.Mouth(0, 0.88f, 0.31f, 0.2f);
        m.Bone = Toon.Hat;
        m.Lathe(0, 1.2f, -0.02f, [(0.3f, 0), (0.24f, 0.12f), (0, 0.17f)], 9, team, true);
        m.Box(0, 1.19f, 0.28f, 0.34f, 0.04f, 0.24f, team * 0.8f);
        m.ThinArm(1, s_waffle, s_chocolate, new(0.46f, 0.46f, 0.12f), 0.32f);
        m.Bone = Toon.LeftArm;
        m.Tube(new(-0.32f, 0.72f, 0), new(-0.55f, 0.56f, 0.28f), 0.06f, 0.06f, 5, s_waffle);
        m.Ball(-0.57f, 0.56f, 0.36f, 0.2f, 0.19f, 0.2f, s_vanilla);
        m.Bone = Toon.Body;
    }

    /// <summary>A giggling ball of chocolate with a short fuse.</summary>
    public static void Chockball(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.42f, 0.42f, 0.42f);
        m.Egg(0.42f, body, 0x7A452A);
        m.Sash(team, 0.34f, 0.415f, 0.13f);
        m.FaceOn(0.42f, body, 0.6f, 0.13f, 0.1f, lids: 0x5A3020, mouth: false);
        // FaceOn was told to leave the mouth out, so it is placed here at z 0.435, just in front
        // of the ball's radius of 0.42.
        m.Mouth(0, 0.46f, 0.435f, 0.24f);
        m.Cylinder(0, 0.8f, 0, 0.05f, 0.04f, 0.14f, 5, LightWood);
        m.Glow = 1.3f;
        m.Ball(0, 0.98f, 0, 0.08f, 0.1f, 0.08f, 0xFFB030, 0);
        m.Glow = 0;
    }

    /// <summary>A glass globe full of chocolate balls on a red stand.</summary>
    public static void ChockballMachine(this MeshBuilder m, Rgb team)
    {
        m.Lathe(0, 0, 0, [(0.56f, 0), (0.5f, 0.12f), (0.4f, 0.2f), (0.46f, 0.66f), (0.54f, 0.74f), (0.5f, 0.8f)],
            13, team, false, [team * 0.8f, team * 0.9f, team, Gold, team]);
        m.Box(0, 0.26f, 0.36f, 0.34f, 0.26f, 0.14f, Gold);
        m.Box(0, 0.28f, 0.42f, 0.22f, 0.18f, 0.05f, Dark);
        m.Egg(1.16f, new(0.52f, 0.46f, 0.52f), 0xA8D8E8, segments: 13);
        m.Seed(4);
        for (int i = 0; i < 10; i++)
        {
            // Steps of 2.4 radians spread the balls round the axis, and i % 4 puts them at heights
            // of 0.92, 1.01, 1.10 and 1.19. They reach 0.42 + 0.13 = 0.55 outwards, beyond the
            // globe's 0.52, so that they break through its surface.
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            m.Ball(sin * 0.42f, 0.92f + i % 4 * 0.09f, cos * 0.42f, 0.13f, 0.13f, 0.13f, i % 3 == 0 ? 0xB87844 : 0x6B3A22, 0);
        }
        m.Eye(-0.17f, 1.32f, 0.46f, 0.11f, -14, 1);
        m.Eye(0.17f, 1.32f, 0.46f, 0.11f, 14, -1);
        m.Lathe(0, 1.52f, 0, [(0.34f, 0), (0.3f, 0.1f), (0.1f, 0.16f), (0, 0.2f)], 10, team);
        m.Ball(0, 1.74f, 0, 0.09f, 0.09f, 0.09f, Gold, 0);
        // The axle lies at height 0.55 and z 0, in line with the joint that Standing gives its
        // crank, so the knob circles it at 0.82 - 0.55 = 0.27. Move the one and the other must
        // follow.
        m.Bone = Standing.Crank;
        m.Tube(new(0.44f, 0.55f, 0), new(0.64f, 0.55f, 0), 0.05f, 0.05f, 5, Iron);
        m.Tube(new(0.62f, 0.55f, 0), new(0.62f, 0.78f, 0), 0.04f, 0.04f, 5, Iron);
        m.Ball(0.62f, 0.82f, 0, 0.08f, 0.08f, 0.08f, Red, 0);
        m.Bone = Standing.Body;
    }

    /// <summary>Soft ice in a doctor's coat.</summary>
    public static void DocSprinkles(this MeshBuilder m, Rgb team)
    {
        m.ShortLegs(s_waffle, 0x8A5A38);
        m.Lathe(0, 0.18f, 0, [(0.38f, 0), (0.34f, 0.2f), (0.28f, 0.5f), (0, 0.54f)], 11, 0xFAFCFF);
        m.Box(0, 0.24f, 0.33f, 0.1f, 0.36f, 0.06f, team);
        m.Sash(team, 0.62f, 0.29f, 0.1f);
        m.Lathe(0, 0.66f, 0, [(0.3f, 0), (0.36f, 0.1f), (0.36f, 0.3f), (0.28f, 0.36f), (0.3f, 0.46f), (0.18f, 0.56f), (0.18f, 0.62f), (0, 0.82f)],
            11, 0xFFB6CC, true,
            [s_waffle, 0xFFB6CC, 0xFFD8E4, 0xFFB6CC, 0xFFD8E4, 0xFFB6CC, 0xFFD8E4]);
        m.FaceOn(0.85f, new(9, 9, 0.36f), 0.9f, 0.12f, 0.09f, lids: 0xE890AC);
        Rgb[] sprinkles = [0xFFD23F, 0x3D86DE, 0x5DBB3A, 0xE4553B];
        for (int i = 0; i < 8; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.2f);
            // Heights repeat after three sprinkles and colours after four, so no two of the eight
            // share both.
            m.Box(sin * 0.25f, 1.08f + i % 3 * 0.08f, cos * 0.25f, 0.05f, 0.07f, 0.05f, sprinkles[i % 4], 0, i * 40);
        }
        m.ThinArms(0xFAFCFF, 0xFFB6CC, 0.28f);
        m.Bone = Toon.LeftArm;
        m.Box(-0.42f, 0.16f, 0.18f, 0.12f, 0.24f, 0.36f, team);
        // The outer side of the case lies at -0.42 - 0.06 = -0.48 and the cross reaches -0.495, so
        // it stands out from the case.
        m.Box(-0.485f, 0.25f, 0.18f, 0.02f, 0.06f, 0.18f, White);
        m.Box(-0.485f, 0.19f, 0.18f, 0.02f, 0.18f, 0.06f, White);
        m.Bone = Toon.RightArm;
        m.Tube(new(0.4f, 0.3f, 0.18f), new(0.4f, 1.1f, 0.18f), 0.03f, 0.03f, 4, Iron);
        m.Ball(0.4f, 1.18f, 0.18f, 0.13f, 0.13f, 0.13f, 0x9CE8D0, 0);
        m.Bone = Toon.Body;
    }
}
