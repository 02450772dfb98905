/*
 * Builds the islanders and a gull, with each piece tied to the bone that shall move it. The bone
 * is a setting of the builder that holds for all pieces added after it, so each method sets it
 * before a limb and goes back to the body at the end. Villager and Builder start from Clothes,
 * which makes the whole dressed figure, and add only what sets them apart. The gull uses the bones
 * of Winged instead of Biped, so it needs another skeleton.
 */
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;
using static Velmor.Engine.Models.Biped;

namespace Velmor.Art;

/// <summary>Who lives on the island. Figures are about 1.6 high and face +z.</summary>
public static class People
{
    /// <summary>An islander with a straw hat; <paramref name="cargo"/> adds a sack on the shoulder.</summary>
    public static void Villager(this MeshBuilder m, Rgb shirt, bool cargo = false)
    {
        m.Clothes(shirt, White);
        m.Bone = Head;
        m.Lathe(0, 1.24f, 0, [(0.54f, 0), (0.34f, 0.06f), (0.28f, 0.22f), (0, 0.28f)], 12, 0xF0C860);
        m.Cylinder(0, 1.3f, 0, 0.34f, 0.32f, 0.07f, 10, Red);
        m.Bone = Body;
        if (!cargo)
            return;
        // Added after the return to the body bone, so the sack stays on the back when the head
        // turns.
        m.Lathe(0.18f, 0.72f, -0.34f, [(0.2f, 0), (0.28f, 0.14f), (0.2f, 0.4f), (0.08f, 0.46f), (0.13f, 0.54f)], 8, 0xE9D6AE, true);
    }

    /// <summary>A builder with a hard hat and a hammer.</summary>
    public static void Builder(this MeshBuilder m)
    {
        m.Clothes(Blue, 0xFFB040);
        m.Bone = Head;
        m.Lathe(0, 1.22f, 0, [(0.4f, 0), (0.32f, 0.05f), (0.28f, 0.2f), (0, 0.3f)], 10, 0xFFC62E, true);
        // The handle runs through the right hand, at about 0.38 to the side and 0.48 up, and
        // swings with that arm.
        m.Bone = RightArm;
        m.Tube(new(0.38f, 0.48f, 0), new(0.38f, 0.48f, 0.5f), 0.035f, 0.035f, 5, LightWood);
        m.Box(0.38f, 0.34f, 0.5f, 0.13f, 0.28f, 0.14f, Iron);
        m.Bone = Body;
    }

    /// <summary>A gull with spread wings, its middle at the origin.</summary>
    public static void Gull(this MeshBuilder m)
    {
        m.Ball(0, 0, 0, 0.09f, 0.08f, 0.2f, White);
        m.Ball(0, 0.05f, 0.2f, 0.07f, 0.07f, 0.07f, White, 0);
        m.TaperedBox(0, 0.03f, 0.27f, 0.03f, 0.03f, 0.01f, 0.01f, 0.05f, Orange);
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? Winged.LeftWing : Winged.RightWing;
            // Wings have no thickness, so each is drawn twice, with the reference point above and
            // then below, to be seen from both sides.
            foreach (int face in Sides)
            {
                m.Quad(new(side * 0.05f, 0.02f, 0.1f), new(side * 0.36f, 0.09f, 0.07f),
                    new(side * 0.36f, 0.09f, -0.07f), new(side * 0.05f, 0.02f, -0.1f), new(0, face * 3, 0), White);
                m.Triangle(new(side * 0.36f, 0.09f, 0.07f), new(side * 0.66f, 0.03f, -0.06f), new(side * 0.36f, 0.09f, -0.07f), new(0, face * 3, 0), 0x8A90A0);
            }
        }
        m.Bone = Winged.Body;
    }

    /// <summary>
    /// Negative sides are left, for legs and arms alike. The legs reach up to 0.42 while the body
    /// starts at 0.32, so no gap opens at the hip when they swing.
    /// </summary>
    private static void Clothes(this MeshBuilder m, Rgb shirt, Rgb apron)
    {
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? LeftLeg : RightLeg;
            m.Tube(new(side * 0.12f, 0.42f, 0), new(side * 0.12f, 0.1f, 0), 0.1f, 0.08f, 5, 0x6B5138);
            m.Box(side * 0.12f, 0, 0.04f, 0.18f, 0.13f, 0.27f, 0x5A3A28);
            m.Bone = side < 0 ? LeftArm : RightArm;
            m.Tube(new(side * 0.26f, 0.76f, 0), new(side * 0.36f, 0.50f, 0.06f), 0.09f, 0.065f, 6, shirt.Mix(White, 0.25f));
            m.Ball(side * 0.365f, 0.46f, 0.075f, 0.085f, 0.085f, 0.085f, Skin, 0);
        }
        m.Bone = Body;
        m.TaperedBox(0, 0.32f, 0, 0.42f, 0.30f, 0.38f, 0.26f, 0.50f, shirt, 0.05f);
        m.Box(0, 0.36f, 0.15f, 0.26f, 0.34f, 0.04f, apron);
        m.Bone = Head;
        // The egg and the face share this size and the height 1.14; changed in one alone, the face
        // would no longer fit the head.
        var head = new System.Numerics.Vector3(0.35f, 0.33f, 0.33f);
        m.Egg(1.14f, head, Skin);
        m.FaceOn(1.14f, head, 1.15f, 0.13f, 0.075f, lids: 0x6A3E24);
        m.Bone = Body;
    }
}
