/*
 * Builds the meshes of food-themed figures through calls on a MeshBuilder, with the ground at y =
 * 0 and the front towards +z. A shape goes on the bone that Bone holds at that moment, so a method
 * sets Bone before a moving part and returns it to the body afterwards. ShortLegs, ThinArms,
 * Tracks and Wheels end on the body bone themselves, so their place in the sequence matters. Bone
 * numbers come from Toon for walkers, Vehicle for wheels or tracks and Hovering for flyers, and
 * must match the skeleton that poses the mesh. Shared pieces such as FaceOn come from Parts.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Troops that came out of ovens, bottles and pans; the sweet ones stand in <see cref="SweetTroops"/>.</summary>
public static class KitchenTroops
{
    /// <summary>A ketchup bottle whose cap is a cannon.</summary>
    public static void Richie(this MeshBuilder m, Rgb team, int rank = 0)
    {
        // The legs come first because ShortLegs ends with Bone at Toon.Body, and the torso shapes
        // after it rely on that without setting Bone.
        m.ShortLegs(0xB82A22, 0x5A2A28);
        m.Lathe(0, 0.26f, 0, [(0.3f, 0), (0.36f, 0.06f), (0.36f, 0.58f), (0.2f, 0.8f), (0.16f, 0.86f)], 11, 0xE23A2A, true);
        // The label's radius of 0.37 to 0.375 stands just proud of the bottle's 0.36; at an equal
        // or smaller radius it would be hidden in the wall.
        m.Lathe(0, 0.5f, 0, [(0.37f, 0), (0.375f, 0.05f), (0.375f, 0.32f), (0.37f, 0.36f)], 11, White);
        // Half width and half height of 9 make the curve in FaceOn vanish, so the face lies almost
        // flat at z = 0.375, level with the label. The figures with upright walls use the same
        // trick, while egg-shaped ones pass their true radii.
        m.FaceOn(0.7f, new(9, 9, 0.375f), 0.75f, 0.125f, 0.1f, lids: 0xE8D8C0);
        m.Lathe(0, 0.28f, 0, [(0.37f, 0), (0.375f, 0.13f)], 11, team);
        m.Bone = Toon.Hat;
        m.Lathe(0, 1.1f, 0, [(0.2f, 0), (0.2f, 0.12f), (0.07f, 0.32f), (0, 0.32f)], 9, rank > 0 ? Gold : team);
        // Besides drawing the arms, this call takes Bone off the hat and leaves it on Toon.Body.
        m.ThinArms(0xB82A22, White, 0.33f);
        m.Bone = Toon.RightArm;
        // The cannon's x of 0.45 is the shoulder of 0.33 plus the 0.12 that ThinArms adds to place
        // the hand. If the shoulder changes, the weapon has to move with it.
        m.Tube(new(0.45f, 0.5f, 0.02f), new(0.45f, 0.54f, 0.52f), 0.13f, 0.12f, 7, 0xE23A2A);
        m.Tube(new(0.45f, 0.54f, 0.5f), new(0.45f, 0.57f, 0.8f), 0.13f, 0.05f, 7, White);
        m.Bone = Toon.Body;
        if (rank > 0)
        {
            // Cape switches to its own bone and restores this one, so the stars land on the body.
            // Their z of 0.22 puts them just ahead of the cap, whose radius is 0.2.
            m.Cape(rank, team, 0.29f, 0.88f);
            m.RankStars(rank, 1.16f, 0.22f);
        }
    }

    /// <summary>A meatball with spaghetti hair and a very long rifle.</summary>
    public static void Redmond(this MeshBuilder m, Rgb team)
    {
        // Egg and FaceOn share these radii, which keeps the face on the surface: at x = 0.13 and y
        // = 0.78 FaceOn finds z = 0.36 * 0.92, about 0.33.
        var body = new Vector3(0.37f, 0.36f, 0.36f);
        m.ShortLegs(0xF0D080, 0x5A3A28);
        m.Egg(0.72f, body, 0x9A5A38);
        m.FaceOn(0.72f, body, 0.78f, 0.13f, 0.1f, Mood.Sly, 0x7A4428);
        m.Lathe(0, 0.36f, 0, [(0.36f, 0), (0.34f, 0.1f), (0.26f, 0.18f)], 10, team);
        m.Bone = Toon.Hat;
        // Nine strands at steps of 0.7 radians run from 0.4 to 6.0, nearly a full circle, so no
        // wide gap is left. Their ends hang at 0.66, 0.73 or 0.80 by i % 3, and the shift of -0.18
        // in z keeps them behind the face.
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.7f + 0.4f);
            m.Tube(new(sin * 0.2f, 1.04f, cos * 0.18f - 0.04f), new(sin * 0.42f, 0.66f + i % 3 * 0.07f, cos * 0.26f - 0.18f),
                0.045f, 0.035f, 4, i % 2 == 0 ? 0xFFDF8A : 0xF2C868);
        }
        m.Lathe(0.05f, 1.0f, -0.02f, [(0.3f, 0), (0.38f, 0.08f), (0.3f, 0.17f), (0, 0.2f)], 10, team, true);
        m.ThinArms(0xF0D080, White, 0.32f);
        m.Bone = Toon.RightArm;
        m.Box(0.44f, 0.42f, 0.06f, 0.08f, 0.15f, 0.4f, DarkWood);
        m.Tube(new(0.44f, 0.54f, 0.1f), new(0.44f, 0.54f, 1.15f), 0.035f, 0.03f, 5, DarkIron);
        m.Tube(new(0.44f, 0.63f, 0.2f), new(0.44f, 0.63f, 0.46f), 0.045f, 0.045f, 6, Gold);
        m.Bone = Toon.Body;
    }

    /// <summary>A coffee mug on tracks.</summary>
    public static void Mugsy(this MeshBuilder m, Rgb team)
    {
        m.Tracks(0.46f, 1.15f, 0.4f, 0.22f, 0xE0D0B8);
        // The profile climbs the outer wall, crosses the rim, drops inside and closes at the
        // middle, where y = 0.28 + 0.66 = 0.94 is the coffee's surface. The colour list has one
        // entry per step between points, so six points need five colours; the other lathes with a
        // colour list follow the same count.
        m.Lathe(0, 0.28f, 0, [(0.38f, 0), (0.42f, 0.05f), (0.45f, 0.76f), (0.38f, 0.76f), (0.37f, 0.66f), (0, 0.66f)],
            13, team, false, [team, team, White, team * 0.6f, 0x5A3420]);
        m.FaceOn(0.66f, new(9, 9, 0.435f), 0.74f, 0.15f, 0.12f, Mood.Grim, team * 0.7f);
        m.Glow = 0.1f;
        m.Ball(0.1f, 0.95f, 0.08f, 0.16f, 0.03f, 0.12f, 0xE8CFA8, 0);
        m.Glow = 0;
        // Gives points on a half ring at steps of 45 degrees: i = 0 is (0.43, 0.90), i = 2 is
        // (0.73, 0.66) and i = 4 is (0.43, 0.42). Both ends meet the mug's wall, whose radius
        // there is between 0.42 and 0.45.
        Vector3 Handle(int i)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 4);
            return new(0.43f + sin * 0.3f, 0.66f + cos * 0.24f, 0);
        }
        for (int i = 0; i < 4; i++)
            m.Tube(Handle(i), Handle(i + 1), 0.065f, 0.065f, 5, team * 0.85f);
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.4f, 0.42f), new(0, 0.4f, 0.72f), 0.1f, 0.1f, 6, DarkIron);
        m.Lathe(0, 0.26f, 0.8f, [(0, 0), (0.2f, 0.04f), (0.22f, 0.14f), (0.2f, 0.24f), (0, 0.28f)], 8, Iron);
        m.Bone = Vehicle.Body;
    }

    /// <summary>A badger with a bucket of meatballs.</summary>
    public static void GravyBadger(this MeshBuilder m, Rgb team)
    {
        Rgb fur = 0x5C5A68;
        var body = new Vector3(0.40f, 0.40f, 0.36f);
        m.ShortLegs(0x3A3844, 0x2B2A34);
        m.Egg(0.62f, body, fur);
        m.Lathe(0, 0.34f, 0, [(0.36f, 0), (0.4f, 0.14f), (0.36f, 0.34f)], 10, team);
        // The whole head is moved 0.1 forward, so the coordinates inside this block are relative
        // to that place; the tail below is back in the figure's own space.
        using (m.At(0, 0, 0.1f))
        {
            var head = new Vector3(0.32f, 0.27f, 0.32f);
            m.Egg(1.06f, head, 0xF4F0EA, segments: 10, rows: 5);
            foreach (int side in Sides)
            {
                m.Box(side * 0.15f, 1.05f, 0.17f, 0.11f, 0.26f, 0.24f, 0x34323E, 0, side * 12);
                // Eye is called directly because the eyes sit on the dark stripes, whose front is
                // near z = 0.17 + 0.12 = 0.29. FaceOn would follow the egg beneath and sink them
                // to about 0.27. The turn of 12 degrees matches the stripes.
                m.Eye(side * 0.14f, 1.12f, 0.31f, 0.075f, side * 12, -side);
                m.Ball(side * 0.22f, 1.32f, -0.02f, 0.1f, 0.09f, 0.06f, fur, 0);
            }
            m.Ball(0, 0.98f, 0.36f, 0.12f, 0.09f, 0.12f, White, 0);
            m.Ball(0, 1.02f, 0.46f, 0.05f, 0.04f, 0.04f, 0x2B1B26, 0);
        }
        m.Tube(new(0, 0.5f, -0.3f), new(0, 0.7f, -0.58f), 0.1f, 0.03f, 5, fur);
        m.ThinArms(fur, 0x34323E, 0.34f);
        m.Bone = Toon.LeftArm;
        m.Cylinder(-0.5f, 0.2f, 0.2f, 0.14f, 0.19f, 0.26f, 8, Iron);
        m.Ball(-0.5f, 0.47f, 0.2f, 0.14f, 0.09f, 0.14f, 0x8A4A2A, 0);
        m.Bone = Toon.RightArm;
        m.Ball(0.48f, 0.62f, 0.2f, 0.16f, 0.15f, 0.16f, 0x8A4A2A, 1, true, 0.06f);
        m.Bone = Toon.Body;
    }

    /// <summary>A pepper mill in a bandit's mask.</summary>
    public static void Duster(this MeshBuilder m, Rgb team)
    {
        m.ShortLegs(0x6B4226, 0x3A2A28, 0.13f);
        m.Lathe(0, 0.24f, 0, [(0.26f, 0), (0.3f, 0.06f), (0.22f, 0.32f), (0.28f, 0.46f), (0.28f, 0.72f), (0.2f, 0.78f)],
            11, 0x8A5430, false, [0x6B4226, 0x8A5430, 0x9A6238, 0x8A5430, Gold]);
        m.Lathe(0, 0.78f, 0, [(0.29f, 0), (0.295f, 0.12f)], 11, 0x2E2632);
        // The mouth is left out: FaceOn would put it near y = 0.68, buried under the scarf that
        // spans 0.58 to 0.72.
        m.FaceOn(0.82f, new(9, 9, 0.275f), 0.84f, 0.11f, 0.09f, Mood.Sly, 0x2E2632, mouth: false);
        m.Lathe(0, 0.58f, 0, [(0.24f, 0), (0.33f, 0.07f), (0.29f, 0.14f)], 10, team);
        m.Bone = Toon.Hat;
        m.Lathe(0, 1.0f, 0, [(0.36f, 0), (0.36f, 0.04f), (0.2f, 0.05f), (0.22f, 0.22f), (0, 0.28f)], 10, team, false, [team * 0.7f, team * 0.8f, team, team]);
        m.Ball(0, 1.3f, 0, 0.07f, 0.07f, 0.07f, Gold, 0);
        m.ThinArms(0x6B4226, 0x3A2A28, 0.26f);
        m.Bone = Toon.RightArm;
        m.Tube(new(0.38f, 0.5f, 0.14f), new(0.38f, 0.5f, 0.42f), 0.06f, 0.08f, 6, Wood);
        m.Tube(new(0.38f, 0.5f, 0.42f), new(0.38f, 0.5f, 0.66f), 0.08f, 0.17f, 8, Gold);
        m.Bone = Toon.Body;
    }

    /// <summary>A dented tin on tracks, its lid half open.</summary>
    public static void OldTin(this MeshBuilder m, Rgb team)
    {
        Rgb tin = 0xB4BAC4;
        m.Tracks(0.48f, 1.25f, 0.44f, 0.24f, 0xA8603A);
        // The radius alternates between 0.44 for the rims and 0.41 for the wall, and the third
        // step, the long wall, carries the team's colour. The last step goes down inside the top
        // rim in a dark grey.
        m.Lathe(0, 0.3f, 0,
            [(0.44f, 0), (0.44f, 0.1f), (0.41f, 0.13f), (0.41f, 0.62f), (0.44f, 0.65f), (0.44f, 0.74f), (0.36f, 0.74f), (0.36f, 0.6f)],
            12, tin, false,
            [tin, tin, team, tin, tin, 0xD4DAE4, 0x6B7080]);
        m.FaceOn(0.7f, new(9, 9, 0.42f), 0.76f, 0.15f, 0.11f, Mood.Grim, 0x8A909C);
        // The transform's origin is the hinge at the back of the rim, y = 0.3 + 0.74 = 1.04. The
        // lid's centre lies 0.4 ahead of it, so the pitch of -62 degrees swings the front edge up
        // while the back edge stays in place.
        using (m.Turned(0, 1.04f, -0.4f, -62, 0, 0))
            m.Cylinder(0, 0, 0.4f, 0.42f, 0.42f, 0.05f, 12, 0xC8CED8);
        m.Box(0.3f, 0.42f, 0.33f, 0.14f, 0.12f, 0.06f, 0xA8603A);
        m.Box(-0.34f, 0.9f, 0.26f, 0.12f, 0.1f, 0.06f, 0xA8603A);
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.46f, 0.4f), new(0, 0.46f, 1.0f), 0.09f, 0.08f, 7, DarkIron);
        m.Tube(new(0, 0.46f, 0.94f), new(0, 0.46f, 1.06f), 0.125f, 0.125f, 7, 0xA8603A);
        m.Bone = Vehicle.Body;
    }

    /// <summary>The boss of the First Shore: horned, saucy, armed with a fork.</summary>
    public static void MeatballDevil(this MeshBuilder m, Rgb team)
    {
        var body = new Vector3(0.56f, 0.52f, 0.53f);
        m.ShortLegs(0x6B3420, 0x3A2028, 0.22f);
        m.Egg(0.86f, body, 0x8E4A2C);
        m.Lathe(0, 1.1f, 0, [(0.5f, 0), (0.5f, 0.06f), (0.3f, 0.27f), (0, 0.3f)], 12, 0xE23A22, true);
        m.FaceOn(0.86f, body, 0.94f, 0.18f, 0.135f, Mood.Grim, 0x5A2A1C, mouth: false);
        // Replaces the mouth that FaceOn was told to skip. That one would be 0.135 * 1.5 = 0.2
        // wide and droop with the Grim mood; this one is 0.42 wide and takes the Happy default, a
        // toothy grin under angry brows.
        m.Mouth(0, 0.72f, 0.53f, 0.42f);
        m.Sash(team, 0.46f, 0.45f, 0.16f);
        foreach (int side in Sides)
        {
            // Each horn is two tubes that share the point at height 1.42 and the radius of 0.08
            // there; change both together or the bend breaks open.
            m.Tube(new(side * 0.28f, 1.24f, 0.05f), new(side * 0.46f, 1.42f, 0.05f), 0.1f, 0.08f, 6, 0xFFE9C0);
            m.Tube(new(side * 0.46f, 1.42f, 0.05f), new(side * 0.44f, 1.66f, 0.08f), 0.08f, 0.01f, 6, 0xFFE9C0);
        }
        m.ThinArms(0x8E4A2C, 0x5A2A1C, 0.5f);
        m.Bone = Toon.RightArm;
        m.Tube(new(0.62f, 0.1f, 0.18f), new(0.62f, 1.25f, 0.18f), 0.045f, 0.045f, 5, DarkIron);
        m.Box(0.62f, 1.22f, 0.18f, 0.32f, 0.07f, 0.07f, Steel);
        // The tines stand at x = 0.49, 0.62 and 0.75 and start at 1.28, slightly inside the
        // crossbar, whose top is at 1.29.
        foreach (int tine in new[] { -1, 0, 1 })
            m.TaperedBox(0.62f + tine * 0.13f, 1.28f, 0.18f, 0.06f, 0.05f, 0.01f, 0.01f, 0.34f, Steel);
        m.Bone = Toon.Body;
    }

    /// <summary>A salt shaker that drops salt from a balloon.</summary>
    public static void SaltySue(this MeshBuilder m, Rgb team)
    {
        m.Egg(1.62f, new(0.50f, 0.46f, 0.50f), team, segments: 12, bands: [team, White, team, White, team, team]);
        // The nested loops give four ropes, one per corner, which spread from the shaker up to the
        // balloon.
        foreach (int side in Sides)
        {
            foreach (int front in Sides)
                m.Tube(new(side * 0.2f, 0.98f, front * 0.16f), new(side * 0.34f, 1.34f, front * 0.3f), 0.02f, 0.02f, 3, Wood);
        }
        m.Lathe(0, 0.42f, 0, [(0, 0), (0.2f, 0.04f), (0.28f, 0.2f), (0.3f, 0.3f), (0.26f, 0.6f), (0, 0.62f)],
            10, 0xE8F4FA, true, [Iron, Iron, Gold, 0xE8F4FA, 0xE8F4FA]);
        m.FaceOn(0.86f, new(9, 9, 0.27f), 0.86f, 0.11f, 0.095f, Mood.Sly, 0xB8D0DC);
        // The load hangs on the weapon bone, which Hovering.Pose slides back by up to 0.14 during
        // a strike and otherwise keeps with the body.
        m.Bone = Hovering.Weapon;
        m.Ball(0, 0.32f, 0, 0.12f, 0.15f, 0.12f, White, 0);
        m.Bone = Hovering.Body;
        m.Box(0, 0.72f, -0.36f, 0.04f, 0.24f, 0.22f, team);
    }

    /// <summary>A bottle of hot sauce on wheels.</summary>
    public static void Tabasca(this MeshBuilder m, Rgb team)
    {
        m.Wheels(0.42f, 0x3A3444, Gold, 0.22f);
        m.Box(0, 0.2f, 0, 0.62f, 0.14f, 1.0f, team);
        m.Lathe(0, 0.32f, 0, [(0.3f, 0), (0.32f, 0.05f), (0.32f, 0.5f), (0.12f, 0.74f), (0.1f, 0.98f), (0.15f, 1.0f), (0.15f, 1.12f), (0, 1.14f)],
            11, 0xD8301E, false,
            [0xD8301E, 0xE8482C, 0xD8301E, 0xC02818, team, team, team]);
        m.Lathe(0, 0.48f, 0, [(0.33f, 0), (0.335f, 0.26f)], 11, 0xFFE9B8);
        m.FaceOn(0.6f, new(9, 9, 0.33f), 0.64f, 0.12f, 0.1f, Mood.Grim, 0xD8301E);
        // Set only after FaceOn, since Eye puts Glow back to 0. It covers both the exhaust pipes
        // and the flames, and must be cleared before the gun is drawn.
        m.Glow = 0.8f;
        foreach (int side in Sides)
        {
            m.Tube(new(side * 0.22f, 0.34f, -0.42f), new(side * 0.24f, 0.42f, -0.62f), 0.07f, 0.08f, 6, DarkIron);
            m.TaperedBox(side * 0.24f, 0.36f, -0.68f, 0.12f, 0.12f, 0.02f, 0.02f, 0.26f, 0xFF9A20);
        }
        m.Glow = 0;
        m.Bone = Vehicle.Weapon;
        m.Tube(new(0, 0.36f, 0.4f), new(0, 0.38f, 0.8f), 0.09f, 0.06f, 6, Gold);
        m.Bone = Vehicle.Body;
    }

    /// <summary>A souffle in its dish, with a samurai's helmet.</summary>
    public static void ShogunSouffle(this MeshBuilder m, Rgb team)
    {
        m.ShortLegs(0xB8743A, 0x3A2A34, 0.22f);
        m.Lathe(0, 0.24f, 0, [(0.44f, 0), (0.54f, 0.5f), (0.58f, 0.56f), (0.5f, 0.58f)], 14, White, false, [0xFFF6E8, team, White]);
        m.Lathe(0, 0.78f, 0, [(0.5f, 0), (0.6f, 0.16f), (0.56f, 0.4f), (0.3f, 0.56f), (0, 0.6f)], 12, 0xF4BC5E, true);
        m.FaceOn(1.0f, new(0.6f, 0.5f, 0.58f), 1.02f, 0.17f, 0.12f, Mood.Grim, 0xC98A38);
        m.Bone = Toon.Hat;
        m.Lathe(0, 1.2f, -0.03f, [(0.62f, -0.08f), (0.44f, 0.06f), (0.4f, 0.2f), (0, 0.36f)], 11, 0x4A3A58, false, [team, Gold, 0x4A3A58]);
        foreach (int side in Sides)
        {
            // Turning about the ornament's foot makes the two gold horns lean apart, 35 degrees to
            // either side.
            using (m.Turned(side * 0.1f, 1.4f, 0.36f, 0, 0, side * -35))
                m.TaperedBox(0, 0, 0, 0.12f, 0.04f, 0.03f, 0.03f, 0.52f, Gold);
        }
        m.ThinArms(0xF4BC5E, 0x4A3A58, 0.5f);
        m.Bone = Toon.RightArm;
        m.Katana(new(0.62f, 0.5f, 0.2f), 1.05f, team);
        m.Bone = Toon.Body;
    }

    /// <summary>A tortilla chip with a headband: only the crumbs are heard.</summary>
    public static void NinjaNacho(this MeshBuilder m, Rgb team)
    {
        Rgb crisp = 0xF6BC42;
        m.ShortLegs(0x3A3444, 0x2B2632, 0.13f);
        using (m.At(0, 0.72f, 0))
            m.Extrude([new(-0.50f, -0.34f), new(-0.42f, -0.42f), new(0.42f, -0.42f), new(0.50f, -0.34f), new(0.07f, 0.58f), new(-0.07f, 0.58f)],
                0.16f, crisp, 0xD8942A);
        m.Box(0, 0.68f, 0, 0.76f, 0.2f, 0.2f, 0x3A3444);
        // The layers are stacked in small steps: the chip is 0.08 deep on each side of the middle,
        // the dark mask 0.1, and the face lies at 0.11 so that the mask doesn't cover it.
        m.FaceOn(0.74f, new(9, 9, 0.11f), 0.78f, 0.12f, 0.085f, Mood.Grim, 0x3A3444, mouth: false);
        m.Box(0, 0.9f, 0, 0.5f, 0.1f, 0.22f, team);
        foreach (int side in Sides)
        {
            // Both ends hang from one knot but at different angles, so they don't coincide: side 1
            // gives a pitch of -62 and a roll of -12, side -1 gives -38 and -48.
            using (m.Turned(0.2f, 0.95f, -0.1f, -50 - side * 12, 0, -30 + side * 18))
                m.Box(0, -0.4f, 0, 0.09f, 0.4f, 0.03f, team);
        }
        m.Bits(0.62f, 0.42f, 0.16f, 0.035f, 0xE23A22, 0x8CCB4A, 0xFFF0C8);
        m.ThinArms(0x3A3444, crisp, 0.34f);
        m.Bone = Toon.RightArm;
        m.Katana(new(0.46f, 0.48f, 0.18f), 0.8f, team);
        m.Bone = Toon.Body;
    }

    /// <summary>A flying frying pan with an egg in it.</summary>
    public static void Sizzle(this MeshBuilder m, Rgb team)
    {
        // Bone isn't set anywhere in this method, so it has to be the body bone on entry. The
        // pan's floor is at 0.72 + 0.14 = 0.86, and the egg white starts just above it at 0.87.
        m.Lathe(0, 0.72f, 0, [(0.4f, 0), (0.62f, 0.12f), (0.64f, 0.24f), (0.56f, 0.24f), (0.5f, 0.14f), (0, 0.14f)],
            14, 0x4A4656, false, [0x4A4656, team, 0x6A667A, 0x34303E, 0x34303E]);
        m.Tube(new(0, 0.88f, -0.6f), new(0, 1.0f, -1.2f), 0.06f, 0.08f, 6, Wood);
        m.Lathe(0, 0.87f, 0.02f, [(0.48f, 0), (0.42f, 0.05f), (0, 0.07f)], 10, 0xFFFDF4, true);
        var yolk = new Vector3(0.27f, 0.25f, 0.27f);
        m.Egg(0.98f, yolk, 0xFFC02E, segments: 10, rows: 5);
        m.FaceOn(0.98f, yolk, 1.06f, 0.1f, 0.085f, lids: 0xE89A1E);
        m.Glow = 1;
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // The half turn about x points the cones downwards, from 0.74 to 0.38. With an even
            // count the two colours alternate all the way round the ring.
            using (m.Turned(sin * 0.3f, 0.74f, cos * 0.3f, 180, 0, 0))
                m.Lathe(0, 0, 0, [(0.11f, 0), (0.09f, 0.12f), (0, 0.36f)], 5, i % 2 == 0 ? 0xFFA020 : 0xFF6A1E);
        }
        m.Glow = 0;
        m.Headband(team, 1.08f, 0.23f);
    }

    /// <summary>A flying pizza with pineapple.</summary>
    public static void PinaPizza(this MeshBuilder m, Rgb team)
    {
        // The pizza and its toppings turn slowly on a bone of their own, while the pineapple is
        // drawn on the body bone below, so its face keeps looking forward.
        m.Bone = Hovering.SlowSpinner;
        m.Lathe(0, 0.8f, 0, [(0.3f, 0), (0.66f, 0.06f), (0.74f, 0.13f), (0.68f, 0.2f), (0.6f, 0.15f), (0, 0.17f)],
            16, 0xE0A050, false, [0xC98744, 0xC98744, 0xE8B060, 0xF2C070, 0xFFD45A]);
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            m.Cylinder(sin * 0.46f, 0.95f, cos * 0.46f, 0.1f, 0.1f, 0.04f, 6, i % 2 == 0 ? 0xE23A2A : 0xFFF07A);
        }
        m.Bone = Hovering.Body;
        var body = new Vector3(0.25f, 0.28f, 0.25f);
        m.Egg(1.16f, body, 0xF2B02E, segments: 10, rows: 5);
        m.FaceOn(1.16f, body, 1.2f, 0.1f, 0.085f, Mood.Worried, 0xC98A1E);
        // Leaves stand 60 degrees apart and rise by 58 or 36 degrees in turn, which gives a steep
        // and a flatter ring of three each.
        for (int i = 0; i < 6; i++)
            m.Leaf(new(0, 1.38f, 0), 0.3f, i * 60, 58 - i % 2 * 22);
        m.Headband(team, 1.27f, 0.22f);
        m.Lathe(0, 0.66f, 0, [(0, 0), (0.24f, 0.05f), (0.32f, 0.16f)], 10, team);
    }

    /// <summary>
    /// Draws a cloth-wrapped hilt along z, a gold guard and the blade on the current bone, so the
    /// caller selects the arm first and passes a grip near that hand.
    /// </summary>
    public static void Katana(this MeshBuilder m, Vector3 grip, float length, Rgb cloth)
    {
        m.Tube(grip - new Vector3(0, 0.02f, 0.1f), grip + new Vector3(0, 0.03f, 0.14f), 0.04f, 0.04f, 5, cloth);
        m.Box(grip.X, grip.Y - 0.03f, grip.Z + 0.14f, 0.14f, 0.12f, 0.03f, Gold);
        // A pitch of 76 degrees tips the blade's upright axis forward, leaving it 14 degrees above
        // level. A length of 1.05 thus reaches about 1.02 ahead and 0.25 up.
        using (m.Turned(grip.X, grip.Y + 0.03f, grip.Z + 0.16f, 76, 0, 0))
            m.TaperedBox(0, 0, 0, 0.035f, 0.1f, 0.02f, 0.03f, length, Steel);
    }
}
