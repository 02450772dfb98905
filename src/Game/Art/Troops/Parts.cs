/*
 * Adds recurring pieces of figures to a mesh: faces, limbs, headgear, weapons, running gear and
 * signs of rank. A piece is drawn on the bone that Bone holds, unless it has bones of its own.
 * Legs, arms, tracks, wheels and the rotor switch Bone and end on their skeleton's body bone,
 * whatever was set before, while Helmet and Cape save and restore the caller's. FaceOn combines
 * Eye, a lid box and Mouth, and ThinArms calls ThinArm for both sides. A transform opened with
 * using holds until its scope ends.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>
/// Drives the slant and height of the lids in FaceOn and the curve of the lips in Mouth. Both have
/// fallback cases, so a new member without its own would get a tilt of 7, lids at 1.15 and a
/// drooping mouth.
/// </summary>
public enum Mood
{
    Happy,
    Grim,
    Sly,
    Worried,
}

/// <summary>What troops are put together from. Everything is cheap: a whole figure has fewer than 700 triangles.</summary>
public static class Parts
{
    /// <summary>A face on the front of an egg-shaped body, at the height of the eyes.</summary>
    /// <param name="radii">The body's half width, half height and half depth.</param>
    public static void FaceOn(this MeshBuilder m, float middle, Vector3 radii, float eyes,
        float apart = 0.15f, float size = 0.115f, Mood mood = Mood.Happy, Rgb? lids = null, bool mouth = true)
    {
        // Finds the front surface of the ellipsoid at x and y by solving its equation for z. The
        // floor of 0.05 covers points near or beyond the outline, where the root would be of a
        // negative number; there the depth stays at about 0.22 of radii.Z.
        Vector3 On(float x, float y)
        {
            float across = x / radii.X, up = (y - middle) / radii.Y;
            return new(x, y, radii.Z * MathF.Sqrt(MathF.Max(0.05f, 1 - across * across - up * up)));
        }
        foreach (int side in Sides)
        {
            var place = On(side * apart, eyes);
            // The turn follows the body's curve, up to 32 degrees at its edge: 0.13 on a half
            // width of 0.37 gives about 11. The squint of -side moves both pupils towards the
            // nose.
            m.Eye(place.X, place.Y, place.Z - size * 0.12f, size, side * apart / radii.X * 32, -side);
            // A positive tilt lowers the inner ends of the lids, for an angry look; Worried
            // reverses it and raises them.
            float tilt = mood switch { Mood.Grim => 20, Mood.Sly => 9, Mood.Worried => -20, _ => 7 };
            // Measured in eye radii above the centre: 0.72 lies within the eye, so the lid cuts
            // off its top, while 1.42 floats clear above it like a brow.
            float lowered = mood is Mood.Grim or Mood.Sly ? 0.72f : mood is Mood.Happy ? 1.42f : 1.15f;
            using (m.Turned(place.X, place.Y + size * lowered, place.Z + size * 0.28f, -12, 0, side * tilt))
                m.Box(0, 0, 0, size * (mood is Mood.Happy ? 1.5f : 2.1f), size * (mood is Mood.Happy ? 0.32f : 0.5f), size * 0.7f, lids ?? 0x5A3424);
        }
        if (!mouth)
            return;
        float height = eyes - size * 1.75f;
        // The depth is sampled slightly below the lip line and moved out by 0.02, so the curved
        // body doesn't swallow the mouth.
        m.Mouth(0, height, On(0, height - size * 0.3f).Z + 0.02f, size * 1.5f, mood);
    }

    /// <summary>A large eye that looks along +z.</summary>
    public static void Eye(this MeshBuilder m, float x, float y, float z, float size, float turn = 0, float squint = 0)
    {
        // The pitch of 90 degrees turns the lathe's upright axis to +z, so inside this method y
        // means depth and -z means up.
        using var _upright = m.Turned(x, y, z, 90, turn, 0);
        m.Lathe(0, 0, 0, [(size, 0), (size * 0.78f, size * 0.3f), (0, size * 0.45f)], 8, 0xFFFFFF, true);
        m.Lathe(squint * size * 0.14f, size * 0.3f, 0, [(size * 0.56f, 0), (0, size * 0.3f)], 7, 0x2B1B26);
        m.Glow = 0.6f;
        // The glint sits at negative z, the upper part of the eye, and at y = 0.62 to 0.64 of the
        // size, in front of the pupil's tip at 0.6.
        m.Triangle(new(size * 0.02f, size * 0.64f, -size * 0.42f), new(size * 0.32f, size * 0.62f, -size * 0.28f),
            new(size * 0.08f, size * 0.64f, -size * 0.1f), Vector3.Zero, 0xFFFFFF);
        // Resets to 0 and not to the earlier value, so a caller has to set its own Glow after
        // drawing a face.
        m.Glow = 0;
    }

    /// <summary>
    /// Draws a flat fan between a straight upper line and a parabola. A positive depth bends the
    /// curve down into a smile, a negative one arches it up into a frown.
    /// </summary>
    public static void Mouth(this MeshBuilder m, float x, float y, float z, float width, Mood mood = Mood.Happy)
    {
        const int Pieces = 5;
        float depth = mood switch { Mood.Happy => 0.55f, Mood.Sly => 0.22f, _ => -0.3f } * width;
        using var _place = m.At(x, y, z);
        // Runs from corner to corner as i goes from 0 to 5. With a width of 0.15 and Happy, depth
        // is 0.0825, so i = 0 gives (-0.075, 0) and i = 2 gives (-0.015, -0.079).
        Vector3 Lip(int i)
        {
            float along = i / (float)Pieces * 2 - 1;
            return new(along * width / 2, -depth * (1 - along * along), 0);
        }
        var inside = new Vector3(0, 0, -1);
        for (int i = 0; i < Pieces; i++)
            m.Triangle(Lip(i), Lip(i + 1), new(0, depth > 0 ? 0 : 0.03f, 0), inside, 0x6A2230);
        // Teeth appear for Happy at 0.55 and Sly at 0.22, not for frowns. They lie 0.008 in front
        // of the fan, since at the same depth the two would flicker.
        if (depth > 0.2f * width)
            m.Quad(new(-width * 0.3f, 0, 0.008f), new(width * 0.3f, 0, 0.008f),
                new(width * 0.26f, -depth * 0.24f, 0.008f), new(-width * 0.26f, -depth * 0.24f, 0.008f), inside, 0xFFFFFF);
    }

    /// <summary>
    /// Draws each leg on its own bone and ends on Toon.Body, so it can open a figure whose torso
    /// follows.
    /// </summary>
    public static void ShortLegs(this MeshBuilder m, Rgb skin, Rgb boots, float apart = 0.15f)
    {
        foreach (int side in Sides)
        {
            m.Bone = side < 0 ? Toon.LeftLeg : Toon.RightLeg;
            m.Tube(new(side * apart, 0.36f, 0), new(side * apart, 0.08f, 0), 0.07f, 0.06f, 5, skin);
            m.Ball(side * apart, 0.07f, 0.05f, 0.105f, 0.09f, 0.16f, boots, 0);
        }
        m.Bone = Toon.Body;
    }

    /// <summary>Arms that hang from shoulders this far from the middle; hands are at 0.46 high, a little in front.</summary>
    public static void ThinArms(this MeshBuilder m, Rgb skin, Rgb gloves, float shoulder = 0.36f)
    {
        foreach (int side in Sides)
            m.ThinArm(side, skin, gloves, new(side * (shoulder + 0.12f), 0.48f, 0.16f), shoulder);
    }

    /// <summary>
    /// One arm from a shoulder at height 0.72 to any hand position. The sign of side picks the bone
    /// and must agree with the sign of hand.X, or the arm crosses the body.
    /// </summary>
    public static void ThinArm(this MeshBuilder m, int side, Rgb skin, Rgb glove, Vector3 hand, float shoulder = 0.36f)
    {
        m.Bone = side < 0 ? Toon.LeftArm : Toon.RightArm;
        m.Tube(new(side * shoulder, 0.72f, 0), hand, 0.055f, 0.05f, 5, skin);
        m.Ball(hand.X, hand.Y, hand.Z, 0.095f, 0.095f, 0.095f, glove, 0);
        m.Bone = Toon.Body;
    }

    /// <summary>A round helmet in the team's colour, its rim at this height.</summary>
    public static void Helmet(this MeshBuilder m, Rgb team, float height, float radius)
    {
        // Kept so that a helmet can be added in the middle of other work without moving the
        // caller's next shapes onto the hat bone.
        int bone = m.Bone;
        m.Bone = Toon.Hat;
        m.Lathe(0, height, -0.02f, [(radius * 1.16f, -0.02f), (radius * 1.04f, 0.05f),
            (radius * 0.92f, radius * 0.55f), (radius * 0.5f, radius * 0.86f), (0, radius * 0.95f)], 10, team, true,
            [team * 0.72f, team, team, team]);
        m.Bone = bone;
    }

    /// <summary>A cloth around the brow with two loose ends behind.</summary>
    public static void Headband(this MeshBuilder m, Rgb team, float height, float radius, float depth = 0)
    {
        using (m.At(0, height, 0))
        using (m.Scaled(1, 1, depth > 0 ? depth / radius : 1))
            m.Lathe(0, 0, 0, [(radius, 0), (radius * 1.03f, 0.06f), (radius * 0.97f, 0.13f)], 10, team);
        foreach (int side in Sides)
        {
            using (m.Turned(side * 0.06f, height + 0.08f, -(depth > 0 ? depth : radius), -35, 0, side * 28))
                m.Box(0, -0.34f, 0, 0.1f, 0.34f, 0.03f, team * 0.9f);
        }
    }

    /// <summary>A band around the body.</summary>
    public static void Sash(this MeshBuilder m, Rgb colour, float height, float radius, float width = 0.12f) =>
        m.Lathe(0, height, 0, [(radius, 0), (radius * 1.03f, width / 2), (radius, width)], 11, colour);

    /// <summary>A gun along +z, held at the place of its grip.</summary>
    public static void Gun(this MeshBuilder m, Vector3 grip, float length, float radius, Rgb barrel, Rgb? muzzle = null)
    {
        m.Box(grip.X, grip.Y - 0.05f, grip.Z, radius * 2.6f, radius * 3, 0.26f, DarkIron);
        m.Tube(grip + new Vector3(0, 0.05f, 0.05f), grip + new Vector3(0, 0.05f, length), radius, radius, 7, barrel);
        // The muzzle overlaps the barrel's last 0.04 and goes 0.08 past it, so the gun reaches
        // length + 0.08 from the grip.
        m.Tube(grip + new Vector3(0, 0.05f, length - 0.04f), grip + new Vector3(0, 0.05f, length + 0.08f), radius * 1.35f, radius * 1.5f, 7, muzzle ?? Gold);
    }

    /// <summary>Three barrels around an axis.</summary>
    public static void Gatling(this MeshBuilder m, Vector3 grip, float length, Rgb metal)
    {
        m.Tube(grip - new Vector3(0, 0, 0.14f), grip + new Vector3(0, 0, 0.12f), 0.13f, 0.13f, 8, DarkIron);
        // Barrel axes lie 0.065 from the middle, about 0.113 from each other, so radii of 0.045
        // leave a small gap. Their outer edge at 0.11 stays inside the housing and the gold ring.
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3 + 0.5f);
            var beside = new Vector3(cos, sin, 0) * 0.065f;
            m.Tube(grip + beside, grip + beside + new Vector3(0, 0, length), 0.045f, 0.045f, 5, metal);
        }
        m.Tube(grip + new Vector3(0, 0, length * 0.78f), grip + new Vector3(0, 0, length * 0.86f), 0.125f, 0.125f, 8, Gold);
    }

    /// <summary>
    /// Models a leaf along +z from its foot, then turns it about the upright axis and lifts its tip
    /// by rise, in degrees. The ridge is raised and the tip droops slightly, so it doesn't look
    /// flat.
    /// </summary>
    public static void Leaf(this MeshBuilder m, Vector3 foot, float length, float turn, float rise, Rgb? colour = null)
    {
        var green = colour ?? 0x5FB03A;
        using var _place = m.Turned(foot.X, foot.Y, foot.Z, -rise, turn, 0);
        float wide = length * 0.3f;
        Vector3 tip = new(0, -length * 0.08f, length), middle = new(0, length * 0.07f, length * 0.5f);
        foreach (int side in Sides)
        {
            var edge = new Vector3(side * wide, 0, length * 0.45f);
            // Top and underside use the same corners with the reference point on opposite sides,
            // so the leaf shows from above and, darker, from below.
            m.Quad(Vector3.Zero, edge, tip, middle, new(0, -5, 0), green * (side > 0 ? 1.1f : 0.95f));
            m.Quad(Vector3.Zero, edge, tip, middle, new(0, 5, 0), green * 0.7f);
        }
    }

    /// <summary>Tracks on both sides, this far apart.</summary>
    public static void Tracks(this MeshBuilder m, float apart, float length, float height, float width, Rgb wheel)
    {
        // The belt's outline from the side, counter-clockwise from the back, with x as the length
        // until it is turned below.
        Vector2[] belt =
        [
            new(-length / 2, height * 0.55f), new(-length * 0.4f, 0.04f), new(-length * 0.3f, 0), new(length * 0.3f, 0), new(length * 0.4f, 0.04f),
            new(length / 2, height * 0.55f), new(length * 0.42f, height), new(-length * 0.42f, height),
        ];
        foreach (int side in Sides)
        {
            // The turn of 90 degrees lays the belt's length along z and its width across. The
            // first belt goes on the bone current at entry, so that should be the body.
            using (m.At(side * apart, 0, 0, 90))
                m.Extrude(belt, width, 0x4A4656, 0x6A667A);
            foreach (int axle in Sides)
            {
                m.Bone = axle > 0 ? Vehicle.FrontAxle : Vehicle.BackAxle;
                // The roll points the lathe's axis outwards on either side. The wheel sits on the
                // belt's outer face and on an axle bone, so it can turn while the belt stays
                // still.
                using (m.Turned(side * (apart + width / 2), Vehicle.AxleHeight, axle * Vehicle.AxlePlace, 0, 0, side * -90))
                    m.Lathe(0, -0.02f, 0, [(height * 0.32f, 0), (height * 0.3f, 0.05f), (0, 0.07f)], 6, wheel);
            }
            m.Bone = Vehicle.Body;
        }
    }

    /// <summary>Four wheels on the axles of a <see cref="Vehicle"/>.</summary>
    public static void Wheels(this MeshBuilder m, float apart, Rgb tyre, Rgb hub, float radius = 0.2f)
    {
        foreach (int side in Sides)
        {
            foreach (int axle in Sides)
            {
                m.Bone = axle > 0 ? Vehicle.FrontAxle : Vehicle.BackAxle;
                using (m.Turned(side * apart, Vehicle.AxleHeight, axle * Vehicle.AxlePlace, 0, 0, side * -90))
                {
                    m.Lathe(0, -0.06f, 0, [(radius, 0), (radius, 0.12f), (radius * 0.55f, 0.14f)], 9, tyre);
                    // The hub begins at 0.07, just under the tyre's inner edge at -0.06 + 0.14 =
                    // 0.08, so no gap shows between them.
                    m.Lathe(0, 0, 0, [(radius * 0.55f, 0.07f), (0, 0.11f)], 5, hub);
                }
            }
        }
        m.Bone = Vehicle.Body;
    }

    /// <summary>A rotor at the given height, on a figure that hovers.</summary>
    public static void Rotor(this MeshBuilder m, float height, float reach, Rgb blade, int blades = 3)
    {
        // The mast is drawn before the switch to the spinner bone, so it stays with the figure
        // while the blades turn.
        m.Cylinder(0, height - 0.2f, 0, 0.035f, 0.035f, 0.22f, 5, DarkIron);
        m.Bone = Hovering.Spinner;
        for (int i = 0; i < blades; i++)
        {
            // The float division spaces the blades evenly for counts that don't divide 360. Each
            // box is centred at half its reach, so it starts at the axis.
            using (m.At(0, height, 0, i * 360f / blades))
                m.Box(reach / 2, 0, 0, reach, 0.035f, 0.14f, i == 0 ? blade : blade.Mix(White, 0.35f));
        }
        m.Ball(0, height + 0.03f, 0, 0.07f, 0.06f, 0.07f, Gold, 0);
        m.Bone = Hovering.Body;
    }

    /// <summary>A cape that shows on both sides of the body; each rank's is grander.</summary>
    public static void Cape(this MeshBuilder m, int rank, Rgb colour, float shoulder, float height)
    {
        int bone = m.Bone;
        m.Bone = Toon.Cape;
        // Both grow with rank. For a height of 0.88, rank 1 gives a length of 0.59 and rank 3
        // gives 0.80; at rank 4 the factor would be 1.03 and the hem would sink below the ground.
        float hem = shoulder * (1.75f + 0.3f * rank), length = height * (0.55f + 0.12f * rank);
        // Maps across (-1 to 1) and down (0 at the shoulders, 1 at the hem) to a point. The
        // squared term brings the side edges forward around the body, and the cloth trails further
        // back as it falls.
        Vector3 On(float across, float down) =>
            new(across * (shoulder + (hem - shoulder) * down), height - length * down, -shoulder * (0.95f - 0.5f * across * across) - 0.26f * down);
        var cloth = rank == 3 ? Purple : colour;
        for (int i = 0; i < 4; i++)
        {
            // Four panels cover -1 to 1 in steps of 0.5, and their alternating shades suggest
            // folds.
            float left = i / 2f - 1, right = (i + 1) / 2f - 1;
            var shade = cloth * (i % 2 == 0 ? 1.08f : 0.9f);
            m.Quad(On(left, 0), On(right, 0), On(right, 1), On(left, 1), new(0, height / 2, 5), shade);
            m.Quad(On(left, 0), On(right, 0), On(right, 1), On(left, 1), new(0, height / 2, -9), shade * 0.8f);
            if (rank > 1)
                m.Quad(On(left, 0.88f), On(right, 0.88f), On(right, 1.04f), On(left, 1.04f), new(0, height / 2, -9), Gold);
        }
        // Restored before the clasps, so they stay on the shoulders while the cape swings.
        m.Bone = bone;
        foreach (int side in Sides)
            m.Box(side * shoulder * 0.85f, height - 0.06f, -shoulder * 0.3f, 0.14f, 0.12f, 0.14f, Gold);
    }

    /// <summary>As many stars as the rank, side by side.</summary>
    public static void RankStars(this MeshBuilder m, int rank, float height, float front)
    {
        for (int i = 0; i < rank; i++)
        {
            // Centres the row: rank 2 gives x = -0.085 and 0.085, rank 3 gives -0.17, 0 and 0.17.
            // Dividing by 2f matters, as whole-number division would push even ranks off centre.
            using (m.At((i - (rank - 1) / 2f) * 0.17f, height, front))
                m.Star(0.1f, 0.05f, 0.05f, Gold);
        }
    }
}
