/*
 * Builds the meshes of the people and the boar by adding shapes to a MeshBuilder. A figure calls
 * shared parts such as Legs, Arms and Face, which choose their bones and go back to Body, then
 * sets Bone again for its own hat, armour or weapon. Eyes, Belt and Bomb choose no bone and land
 * on the caller's. The people get larger heads through EnlargeHead, which has to follow the head
 * parts. Bone numbers come from Biped, but the boar's from Quadruped, so the two need different
 * skeletons.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;
using static Velmor.Engine.Models.Biped;

namespace Velmor.Art;

/// <summary>
/// Figures about 1.6 high that face +z. Heads are large, so that faces can be read from above.
/// A new one starts from <see cref="Legs"/>, <see cref="Arms"/> and <see cref="Face"/> and adds clothes, hat and weapon;
/// set <see cref="MeshBuilder.Bone"/> to the limb that carries the part.
/// </summary>
public static class Units
{
    private static readonly Vector3 neck = new(0, 0.84f, 0);

    public static void Soldier(this MeshBuilder m, Rgb team)
    {
        m.Legs(0x5B6884, 0x4A3340);
        m.TaperedBox(0, 0.34f, 0, 0.36f, 0.27f, 0.47f, 0.31f, 0.48f, Iron, 0.05f);
        m.TaperedBox(0, 0.26f, 0.02f, 0.40f, 0.27f, 0.30f, 0.31f, 0.52f, team, 0.03f);
        m.Belt();
        m.Arms(Iron, 0x6B4A34);
        m.Face();
        // Face has gone back to Body, so the head has to be chosen again. Left out, the helmet
        // would hang on the body and EnlargeHead would pass it by.
        m.Bone = Head;
        m.Lathe(0, 1.12f, -0.015f, [(0.345f, 0), (0.35f, 0.1f), (0.30f, 0.23f), (0.17f, 0.32f), (0, 0.35f)], 14, 0xC4CEDD, true);
        m.Cylinder(0, 1.13f, -0.015f, 0.365f, 0.36f, 0.065f, 14, Gold);
        m.Box(0, 0.98f, 0.315f, 0.055f, 0.21f, 0.05f, Gold, 0.015f);
        for (int i = 0; i < 6; i++)
        {
            // The angles run from -0.5 to 1.1, which carries the plume from z 0.065 at the front
            // over the crown to -0.236 behind, in turns of the team colour and a paler one.
            var (sin, cos) = MathF.SinCos(i * 0.32f - 0.5f);
            m.Ball(0, 1.45f + 0.12f * cos, -0.04f - 0.22f * sin, 0.06f, 0.11f, 0.09f, i % 2 == 0 ? team : team.Mix(White, 0.25f));
        }
        m.Sword();
        m.RoundShield(team);
        m.EnlargeHead(1.16f);
    }

    public static void Archer(this MeshBuilder m, Rgb team)
    {
        m.Legs(0x6B5138, 0x5A3A28);
        m.TaperedBox(0, 0.32f, 0, 0.42f, 0.31f, 0.40f, 0.27f, 0.50f, team, 0.05f);
        m.TaperedBox(0, 0.26f, 0, 0.46f, 0.35f, 0.40f, 0.31f, 0.16f, team * 0.72f, 0.03f);
        m.Belt();
        using (m.Turned(0, 0.36f, 0.155f, 0, 0, 32))
            m.Box(0, 0, 0, 0.06f, 0.5f, 0.03f, DarkWood);
        m.Arms(Cloth, 0x8A5A34);
        m.Bone = Head;
        m.Lathe(0, 0.86f, -0.10f, [(0.27f, 0), (0.31f, 0.16f), (0.315f, 0.34f), (0.25f, 0.48f), (0.11f, 0.57f), (0, 0.60f)], 12, team, true);
        m.Tube(new(0, 1.44f, -0.12f), new(0, 1.42f, -0.42f), 0.13f, 0.02f, 8, team);
        // Used in place of Face: the ball is smaller and set forward, so it reaches z 0.07 + 0.275
        // = 0.345, while the hood ends at about -0.10 + 0.315 = 0.215.
        m.Ball(0, 1.09f, 0.07f, 0.285f, 0.275f, 0.275f, Skin, 2, shade: 0.14f);
        m.Eyes(0.105f, 1.10f, 0.322f);
        m.Box(0.2f, 1.36f, 0.05f, 0.03f, 0.3f, 0.09f, Gold, 0.01f);
        m.Ball(0, 1.24f, 0.16f, 0.25f, 0.11f, 0.20f, 0xD07A34);
        m.Ball(0.13f, 1.21f, 0.24f, 0.10f, 0.07f, 0.11f, 0xE08C40);
        m.Quiver();
        m.Bow();
        m.EnlargeHead(1.16f);
    }

    public static void Bomber(this MeshBuilder m, Rgb team)
    {
        m.Legs(0x5D4A66, 0x3F2C34);
        m.Ball(0, 0.56f, 0.01f, 0.30f, 0.29f, 0.27f, team, 2, true, 0, 0.3f);
        m.Cylinder(0, 0.42f, 0, 0.295f, 0.30f, 0.07f, 12, DarkWood);
        m.Box(0, 0.415f, 0.28f, 0.1f, 0.09f, 0.04f, Gold, 0.02f);
        foreach (int side in Sides)
            m.Box(side * 0.14f, 0.5f, 0.235f, 0.06f, 0.3f, 0.05f, DarkWood, 0.01f);
        // Built here and not by Arms, because the hands are raised to a height of 1.24 instead of
        // hanging at 0.46.
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? LeftArm : RightArm;
            m.Ball(side * 0.285f, 0.745f, 0, 0.12f, 0.11f, 0.12f, Cloth);
            m.Tube(new(side * 0.30f, 0.74f, 0), new(side * 0.45f, 1.12f, 0.03f), 0.075f, 0.065f, 7, Cloth);
            m.Ball(side * 0.42f, 1.24f, 0.03f, 0.09f, 0.09f, 0.09f, 0x8A5A34);
        }
        m.Face();
        m.Bone = Head;
        m.Lathe(0, 1.12f, -0.02f, [(0.335f, 0), (0.335f, 0.1f), (0.26f, 0.23f), (0, 0.29f)], 12, 0x8A5A34, true);
        foreach (int side in Sides)
        {
            // A turn of 80 degrees about x tips the cylinders forward, so that local y points out
            // of the face; the lens ends at 0.07, just beyond the rim's 0.06.
            using (m.Turned(side * 0.12f, 1.24f, 0.27f, 80, 0, 0))
            {
                m.Cylinder(0, 0, 0, 0.095f, 0.095f, 0.06f, 10, Gold);
                m.Glow = 0.2f;
                m.Cylinder(0, 0.05f, 0, 0.07f, 0.07f, 0.02f, 10, 0x7FE0F0);
                m.Glow = 0;
            }
            m.Tube(new(side * 0.02f, 1.0f, 0.31f), new(side * 0.2f, 0.96f, 0.27f), 0.06f, 0.015f, 6, 0xE0752C);
        }
        m.EnlargeHead(1.16f);
        // Bomb takes the bone that is set here, so it moves with the right arm. Its centre at 1.94
        // less the radius of 0.37 puts the underside at 1.57, just above the cap, whose top
        // EnlargeHead has raised from 1.41 to about 1.51.
        m.Bone = RightArm;
        using (m.At(0, 1.94f, 0.02f))
            m.Bomb(0.37f);
        m.Bone = Body;
    }

    public static void Boar(this MeshBuilder m, Rgb team)
    {
        Rgb fur = 0x8A5B3E, mane = 0x5E3B2C, bristles = 0x3E2A28;
        // The prefix is needed: a bare Body or Head in this class is Biped's.
        m.Bone = Quadruped.Body;
        m.Ball(0, 0.62f, -0.05f, 0.40f, 0.38f, 0.62f, fur, 2, true, 0.02f, 0.4f);
        m.Ball(0, 0.80f, 0.18f, 0.33f, 0.30f, 0.36f, mane, 2, true, 0.04f, 0.3f);
        for (int i = 0; i < 6; i++)
            m.TaperedBox(0, 0.92f + 0.05f * MathF.Sin(i * 0.7f), 0.38f - i * 0.15f, 0.16f, 0.17f, 0.02f, 0.05f, 0.2f, bristles);
        m.Box(0, 0.72f, -0.22f, 0.84f, 0.10f, 0.42f, team, 0.03f);
        m.Box(0, 0.80f, -0.22f, 0.4f, 0.1f, 0.3f, DarkWood, 0.04f);
        foreach (int side in Sides)
        {
            m.Box(side * 0.40f, 0.42f, -0.22f, 0.05f, 0.38f, 0.40f, team, 0.02f);
            m.Box(side * 0.415f, 0.42f, -0.22f, 0.05f, 0.06f, 0.42f, Gold, 0.01f);
        }

        m.Bone = Quadruped.Head;
        m.Ball(0, 0.60f, 0.58f, 0.29f, 0.28f, 0.30f, fur, 2, true, 0.02f, 0.3f);
        using (m.Turned(0, 0.52f, 0.76f, 80, 0, 0))
            m.Cylinder(0, 0, 0, 0.17f, 0.135f, 0.2f, 10, 0xD99A86, 0.03f);
        m.Eyes(0.15f, 0.70f, 0.80f);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.055f, 0.535f, 0.965f, 0.025f, 0.035f, 0.015f, 0x4A2A2A, 0);
            m.Tube(new(side * 0.15f, 0.43f, 0.82f), new(side * 0.23f, 0.50f, 0.98f), 0.05f, 0.035f, 6, 0xFFF4DC);
            m.Tube(new(side * 0.23f, 0.50f, 0.98f), new(side * 0.22f, 0.64f, 1.03f), 0.035f, 0.006f, 6, 0xFFF4DC);
            using (m.Turned(side * 0.2f, 0.82f, 0.5f, -10, 0, -side * 28))
                m.TaperedBox(0, 0, 0, 0.16f, 0.07f, 0.03f, 0.03f, 0.22f, mane, 0.02f);
            m.Box(side * 0.14f, 0.775f, 0.79f, 0.13f, 0.035f, 0.05f, mane);
        }

        int leg = Quadruped.FrontLeft;
        foreach (float z in new[] { 0.28f, -0.42f })
        {
            foreach (int side in Sides)
            {
                // The number counts up from FrontLeft, so Quadruped has to number its leg bones in
                // the order of these loops: the front pair at z 0.28 before the back pair at
                // -0.42, and each pair in the order of Sides.
                m.Bone = leg++;
                m.TaperedBox(side * 0.2f, 0.06f, z, 0.14f, 0.15f, 0.21f, 0.24f, 0.38f, mane, 0.03f);
                m.Box(side * 0.2f, 0, z + 0.02f, 0.16f, 0.09f, 0.18f, 0x2F2226, 0.02f);
            }
        }
        m.Bone = Quadruped.Tail;
        m.Tube(new(0, 0.72f, -0.62f), new(0, 0.86f, -0.76f), 0.04f, 0.02f, 5, mane);
        m.Ball(0, 0.88f, -0.78f, 0.06f, 0.06f, 0.06f, bristles, 0);
        m.Bone = Quadruped.Body;
    }

    public static void Guard(this MeshBuilder m, Rgb team)
    {
        Rgb plate = 0x8D99B4, horn = 0xFFF0D0;
        m.Legs(0x525E78, 0x3B3240);
        m.TaperedBox(0, 0.32f, 0, 0.46f, 0.36f, 0.66f, 0.42f, 0.52f, plate, 0.07f);
        m.TaperedBox(0, 0.36f, 0.03f, 0.26f, 0.36f, 0.34f, 0.43f, 0.46f, team, 0.04f);
        m.Box(0, 0.36f, 0, 0.54f, 0.09f, 0.42f, Gold, 0.03f);
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? LeftArm : RightArm;
            m.Ball(side * 0.38f, 0.84f, 0, 0.20f, 0.17f, 0.20f, 0xB4C0D6);
        }
        m.Arms(plate, 0x4D5670);
        m.Bone = Head;
        // A closed helmet takes the place of Face. The dark slit ends at z 0.27 + 0.045 = 0.315
        // and the glowing eyes at 0.32, just enough to show.
        m.Lathe(0, 0.86f, 0, [(0.26f, 0), (0.31f, 0.1f), (0.31f, 0.34f), (0.22f, 0.47f), (0, 0.5f)], 12, 0xA8B4CC, true);
        m.Box(0, 1.06f, 0.27f, 0.40f, 0.065f, 0.09f, 0x1E1826, 0.01f);
        m.Box(0, 0.88f, 0.29f, 0.05f, 0.18f, 0.06f, Gold, 0.01f);
        foreach (int side in Sides)
        {
            m.Glow = 0.9f;
            m.Box(side * 0.1f, 1.075f, 0.30f, 0.07f, 0.035f, 0.04f, 0xFFE070);
            m.Glow = 0;
            m.Tube(new(side * 0.26f, 1.2f, 0), new(side * 0.46f, 1.34f, 0), 0.07f, 0.05f, 7, horn);
            m.Tube(new(side * 0.46f, 1.34f, 0), new(side * 0.48f, 1.56f, 0), 0.05f, 0.01f, 7, horn);
        }
        m.Bone = RightArm;
        m.Tube(new(0.37f, 0.46f, -0.25f), new(0.37f, 0.46f, 0.72f), 0.04f, 0.04f, 7, Wood);
        // A box is placed by its middle in x and z but by its bottom in y, so the hammer's head
        // spans 0.27 to 0.67 and the two gold bands reach 0.02 beyond it below and above.
        m.Box(0.37f, 0.27f, 0.66f, 0.26f, 0.4f, 0.26f, 0xC4CEDD, 0.05f);
        m.Box(0.37f, 0.25f, 0.66f, 0.29f, 0.08f, 0.29f, Gold, 0.02f);
        m.Box(0.37f, 0.61f, 0.66f, 0.29f, 0.08f, 0.29f, Gold, 0.02f);
        m.Bone = Body;
        m.EnlargeHead(1.05f);
    }

    public static void Mage(this MeshBuilder m, Rgb team)
    {
        // No legs are built, as the robe reaches down to 0.05. No bone has been chosen yet either,
        // so the robe goes to the one that is set when Mage is called; only with Body does it move
        // with the trunk.
        m.Lathe(0, 0.05f, 0, [(0.33f, 0), (0.27f, 0.25f), (0.21f, 0.5f), (0.24f, 0.75f), (0, 0.8f)], 12, team, true);
        m.Cylinder(0, 0.05f, 0, 0.345f, 0.33f, 0.07f, 12, Gold);
        m.Cylinder(0, 0.5f, 0, 0.235f, 0.225f, 0.07f, 12, Gold);
        m.Arms(team, Skin);
        m.Face();
        m.Bone = Head;
        m.Cylinder(0, 1.2f, 0, 0.5f, 0.44f, 0.05f, 14, team * 0.72f);
        m.Lathe(0, 1.22f, 0, [(0.33f, 0), (0.24f, 0.22f), (0.13f, 0.48f)], 12, team, true);
        m.Tube(new(0, 1.68f, 0), new(0.06f, 1.9f, -0.1f), 0.13f, 0.01f, 8, team);
        m.Cylinder(0, 1.24f, 0, 0.335f, 0.31f, 0.07f, 12, Gold);
        // The profile begins and ends at radius 0, which closes the beard at both tips, at 0.62
        // and 1.04. It is on the head bone and so is scaled too: the lower tip lies below the neck
        // and moves down to about 0.59.
        m.Lathe(0, 0.80f, 0.22f, [(0, -0.18f), (0.12f, 0.06f), (0.16f, 0.2f), (0, 0.24f)], 8, 0xF4F0F8, true);
        m.Bone = RightArm;
        m.Tube(new(0.4f, 0.05f, 0.12f), new(0.4f, 1.25f, 0.12f), 0.035f, 0.04f, 6, LightWood);
        m.Glow = 0.9f;
        m.Ball(0.4f, 1.38f, 0.12f, 0.12f, 0.12f, 0.12f, 0x7FE8FF);
        m.Glow = 0;
        m.Bone = Body;
        m.EnlargeHead(1.16f);
    }

    public static void Villager(this MeshBuilder m, Rgb shirt)
    {
        m.Legs(0x6B5138, 0x5A3A28);
        m.TaperedBox(0, 0.32f, 0, 0.42f, 0.30f, 0.38f, 0.26f, 0.50f, shirt, 0.05f);
        m.Box(0, 0.36f, 0.15f, 0.26f, 0.34f, 0.04f, White, 0.02f);
        m.Arms(shirt.Mix(White, 0.25f), Skin);
        m.Face();
        m.Bone = Head;
        m.Cylinder(0, 1.22f, 0, 0.5f, 0.46f, 0.05f, 14, 0xF0C860);
        m.Lathe(0, 1.25f, 0, [(0.31f, 0), (0.28f, 0.18f), (0, 0.23f)], 12, 0xF0C860, true);
        m.Cylinder(0, 1.25f, 0, 0.32f, 0.31f, 0.06f, 12, Red);
        m.Bone = Body;
        m.EnlargeHead(1.16f);
    }

    public static void Legs(this MeshBuilder m, Rgb trousers, Rgb boots)
    {
        foreach (int side in Sides)
        {
            // The sign of side picks the bone and mirrors x, so one set of numbers serves both
            // legs. The trousers start at 0.1, inside the boot's 0.14, which hides the seam.
            m.Bone = side < 0 ? LeftLeg : RightLeg;
            m.TaperedBox(side * 0.12f, 0.1f, 0, 0.15f, 0.16f, 0.19f, 0.2f, 0.32f, trousers, 0.03f);
            m.Box(side * 0.12f, 0, 0.04f, 0.19f, 0.14f, 0.28f, boots, 0.05f);
        }
        m.Bone = Body;
    }

    public static void Arms(this MeshBuilder m, Rgb sleeves, Rgb hands)
    {
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? LeftArm : RightArm;
            m.Ball(side * 0.285f, 0.745f, 0, 0.115f, 0.105f, 0.115f, sleeves);
            m.Tube(new(side * 0.30f, 0.74f, 0), new(side * 0.36f, 0.50f, 0.06f), 0.075f, 0.065f, 7, sleeves);
            // Weapons are placed to meet this hand: sword and hammer run through x 0.37 and y
            // 0.46, and the bow stands at x -0.38. Move the hand and they have to move too.
            m.Ball(side * 0.365f, 0.46f, 0.075f, 0.085f, 0.085f, 0.085f, hands);
        }
        m.Bone = Body;
    }

    /// <summary>A bare head with a friendly face.</summary>
    public static void Face(this MeshBuilder m, Rgb? skin = null)
    {
        var colour = skin ?? Skin;
        m.Bone = Head;
        m.Ball(0, 1.10f, 0, 0.315f, 0.30f, 0.30f, colour, 2, true, 0, 0.14f);
        m.Eyes(0.115f, 1.10f, 0.265f);
        foreach (int side in Sides)
        {
            m.Ball(side * 0.20f, 1.03f, 0.222f, 0.05f, 0.032f, 0.02f, 0xF08A70);
            m.Box(side * 0.12f, 1.195f, 0.265f, 0.1f, 0.028f, 0.04f, 0x6A3E24);
        }
        m.Ball(0, 1.055f, 0.30f, 0.045f, 0.04f, 0.045f, colour * 0.93f);
        m.Bone = Body;
    }

    /// <summary>Two dark eyes with a bright point.</summary>
    public static void Eyes(this MeshBuilder m, float apart, float y, float z)
    {
        foreach (int side in Sides)
        {
            m.Ball(side * apart, y, z, 0.042f, 0.062f, 0.03f, 0x2B1B26);
            m.Glow = 0.5f;
            // The offset of 0.012 is not multiplied by side, so both points sit on the same side
            // of their eyes, as if lit by one light.
            m.Ball(side * apart + 0.012f, y + 0.025f, z + 0.027f, 0.014f, 0.018f, 0.01f, 0xFFFFFF, 0);
            m.Glow = 0;
        }
    }

    public static void Belt(this MeshBuilder m)
    {
        m.Box(0, 0.40f, 0, 0.44f, 0.07f, 0.34f, DarkWood, 0.02f);
        m.Box(0, 0.40f, 0.17f, 0.10f, 0.09f, 0.04f, Gold, 0.02f);
    }

    public static void Sword(this MeshBuilder m)
    {
        m.Bone = RightArm;
        m.Tube(new(0.37f, 0.46f, 0.06f), new(0.37f, 0.46f, 0.22f), 0.035f, 0.035f, 6, DarkWood);
        m.Box(0.37f, 0.42f, 0.24f, 0.22f, 0.08f, 0.06f, Gold, 0.02f);
        // With a turn of 90 degrees about x, local y points forward: the blade runs from z 0.26 to
        // 0.78 and its tip on to 0.91.
        using (m.Turned(0.37f, 0.46f, 0.26f, 90, 0, 0))
        {
            m.TaperedBox(0, 0, 0, 0.12f, 0.035f, 0.10f, 0.03f, 0.52f, Steel, 0.012f);
            m.TaperedBox(0, 0.52f, 0, 0.10f, 0.03f, 0.01f, 0.01f, 0.13f, Steel);
        }
        m.Bone = Body;
    }

    public static void RoundShield(this MeshBuilder m, Rgb team)
    {
        m.Bone = LeftArm;
        using (m.Turned(-0.40f, 0.52f, 0.13f, 90, -18, 0))
        {
            m.Lathe(0, 0, 0, [(0.29f, 0), (0.30f, 0.035f), (0.255f, 0.06f), (0, 0.10f)], 16, team);
            m.Lathe(0, -0.005f, 0, [(0.31f, 0), (0.32f, 0.055f), (0.265f, 0.065f)], 16, Gold);
            m.Ball(0, 0.10f, 0, 0.07f, 0.05f, 0.07f, Gold);
        }
        m.Bone = Body;
    }

    public static void Quiver(this MeshBuilder m)
    {
        m.Bone = Body;
        using var _slung = m.Turned(0.08f, 0.46f, -0.24f, -12, 0, -22);
        m.Cylinder(0, 0, 0, 0.09f, 0.10f, 0.42f, 8, DarkWood);
        // The remainder and the whole-number quotient of i by 2 lay out a square: 0 to 3 give
        // (-0.04, -0.04), (0.04, -0.04), (-0.04, 0.04) and (0.04, 0.04).
        for (int i = 0; i < 4; i++)
            m.Box((i % 2 - 0.5f) * 0.08f, 0.4f, (i / 2 - 0.5f) * 0.08f, 0.03f, 0.17f, 0.05f, i % 2 == 0 ? White : Red);
    }

    public static void Bow(this MeshBuilder m)
    {
        m.Bone = LeftArm;
        // Gives point i of nine on an arc from -1.15 to 1.15 radians. Point 4 is the middle, at
        // height 0.50 and z 0.30, so the gold segments 3 and 4 meet there as the grip; points 0
        // and 8, at z 0.087, hold the string.
        static Vector3 On(int i)
        {
            var (sin, cos) = MathF.SinCos((i / 4f - 1) * 1.15f);
            return new(-0.38f, 0.50f + sin * 0.48f, -0.06f + cos * 0.36f);
        }
        for (int i = 0; i < 8; i++)
            m.Tube(On(i), On(i + 1), 0.032f, 0.032f, 6, i is 3 or 4 ? Gold : 0xA8642E);
        m.Tube(On(0), On(8), 0.008f, 0.008f, 4, White);
        m.Tube(new(-0.38f, 0.5f, -0.1f), new(-0.38f, 0.5f, 0.42f), 0.013f, 0.013f, 5, LightWood);
        m.Bone = Body;
    }

    public static void Bomb(this MeshBuilder m, float radius)
    {
        // The origin is the bomb's centre and the measures are shares of radius, so the caller
        // places it with At and may choose any size. At 0.37 the spark sits 0.57 above the centre.
        m.Ball(0, 0, 0, radius, radius, radius, 0x3C3A4E, 2, true, 0, 0.3f);
        m.Cylinder(0, radius * 0.86f, 0, radius * 0.3f, radius * 0.28f, radius * 0.22f, 8, DarkIron);
        m.Tube(new(0, radius, 0), new(radius * 0.22f, radius * 1.45f, radius * 0.06f), radius * 0.07f, radius * 0.05f, 5, LightWood);
        m.Glow = 1.6f;
        m.Ball(radius * 0.24f, radius * 1.54f, radius * 0.06f, radius * 0.2f, radius * 0.23f, radius * 0.2f, 0xFFC040);
        m.Glow = 0.3f;
        m.Ball(-radius * 0.4f, radius * 0.38f, radius * 0.7f, radius * 0.19f, radius * 0.13f, radius * 0.08f, 0x9A98B8);
        m.Glow = 0;
    }

    /// <summary>
    /// Scales the corners on the head bone about the neck and lifts them by 0.01; corners on other
    /// bones keep their place. At 1.16 a corner at height 1.45, which is 0.61 above the neck, goes
    /// to 0.84 + 0.71 + 0.01 = 1.56.
    /// </summary>
    private static void EnlargeHead(this MeshBuilder m, float scale) =>
        m.Reshape(corner => corner.Bone == Head ? (corner.Position - neck) * scale + neck + new Vector3(0, 0.01f, 0) : corner.Position);
}
