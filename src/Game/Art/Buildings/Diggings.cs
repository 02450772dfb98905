/*
 * Builds the places that yield materials and spices: a licorice grove, a sugar quarry, a salt
 * mine, a spice garden, four spice mines and four herb stumps. Each of these lays a ground slab,
 * has Yard set out the ornaments, then adds its own shapes, with the level driving counts and
 * sizes. SpiceMine and Hollow pick colours and details from an enum, and MineMouth gives SaltMine
 * and SpiceMine the same entrance. Glow and ColourSpread stay set on the builder for later shapes,
 * so they go back to 0 once the parts that need them are done.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Where building materials and spices come from.</summary>
public static class Diggings
{
    /// <summary>Black twisted trees with sweets for crowns.</summary>
    public static void LicoriceGrove(this MeshBuilder m, int level)
    {
        Rgb licorice = 0x3E3448;
        Rgb[] sweets = [0xFF7FA8, 0x6AD0C0, 0xFFC64A, 0xB88AF0];
        m.Box(0, -0.1f, 0, 3.3f, 0.2f, 2.9f, 0x8E6A52, 0.06f);
        m.Yard(level, 3.3f, 1.35f, Blossom);
        // Integer division adds a tree on every second level: level 1 gives 4, level 8 gives 8,
        // and the cap holds from there.
        int trees = Math.Min(8, 4 + level / 2);
        for (int i = 0; i < trees; i++)
        {
            // i % 3 is the column and i / 3 the row, and each row shifts 0.25 to the right so that
            // the trees do not line up. Tree 4 is column 1, row 1: x = -1.15 + 0.95 + 0.25 = 0.05
            // and z = -0.95 + 0.72 = -0.23.
            float x = -1.15f + i % 3 * 0.95f + i / 3 * 0.25f, z = -0.95f + i / 3 * 0.72f, high = 1.1f + 0.05f * level + i % 2 * 0.25f;
            for (int twist = 0; twist < 3; twist++)
                m.TaperedBox(x, 0.08f + twist * high / 3, z, 0.2f, 0.2f, 0.16f, 0.16f, high / 3, twist % 2 == 0 ? licorice : 0x5C4E6A, 0, twist * 40);
            using (m.At(x, 0, z, 10))
            {
                m.Disc(high + 0.42f, 0.54f, 0.22f, sweets[i % 4], White, 11);
                using (m.Turned(0, high + 0.42f, 0.1f, 90, 0, 0))
                {
                    m.Lathe(0, 0, 0, [(0.35f, 0.01f), (0.22f, 0.03f)], 9, White);
                    m.Cylinder(0, 0, 0, 0.1f, 0.1f, 0.05f, 7, White);
                }
            }
        }
        if (level >= 3)
        {
            using (m.At(1.15f, 0.05f, -0.6f, 0, 0.55f + 0.02f * level))
            {
                m.Box(0, 0, 0, 1.4f, 1.0f, 1.2f, 0xFFD8E4, 0.04f);
                using (m.At(0, 1, 0))
                    m.GableRoof(1.4f, 1.2f, 0.8f, licorice * 1.3f, 0xFFD8E4, Blossom, 0.2f, 0.1f);
                m.Door(0, 0, 0.6f, 0.45f, 0.7f, 0, Blossom, White);
            }
        }
        for (int i = 0; i < 2 + level / 2; i++)
            m.Box(0.95f + i % 2 * 0.24f, 0.08f + i / 2 * 0.13f, 0.95f, 0.2f, 0.12f, 0.95f, i % 2 == 0 ? licorice : 0x54465F);
        m.Crest(level, -1.5f, 0, -1.2f, Blossom);
    }

    /// <summary>Steps of sugar bricks with a crane above.</summary>
    public static void SugarQuarry(this MeshBuilder m, int level)
    {
        Rgb sugar = 0xFFFFFF, pink = 0xFFD6E2;
        m.Box(0, -0.1f, 0, 3.3f, 0.2f, 2.9f, 0xE8D8C4, 0.06f);
        m.Yard(level, 3.3f, 1.35f, Blossom);
        m.Seed(6);
        m.ColourSpread = 0.03f;
        int steps = 2 + level / 4;
        // The bound is inclusive, so there are steps + 1 layers: 3 at level 1, 5 at level 8. A
        // layer holds 4 - step / 2 bricks, which gives 4, 4, 3, 3, 2 from the ground up.
        for (int step = 0; step <= steps; step++)
        {
            for (int i = 0; i < 4 - step / 2; i++)
                m.Box(-1.2f + i * 0.72f + step * 0.1f, 0.06f + step * 0.62f, -0.85f + step * 0.04f,
                    0.66f, 0.6f, 0.7f, (i + step) % 3 == 0 ? pink : sugar, 0.06f);
            if (step < steps)
                m.Box(-1.2f + step * 0.5f, 0.06f, -0.1f, 0.62f, 0.58f, 0.62f, step % 2 == 0 ? sugar : pink, 0.06f, step * 7);
        }
        m.ColourSpread = 0;
        m.Box(1.2f, 0, 0.1f, 0.2f, 2.3f + 0.08f * level, 0.2f, Wood);
        // The arm, rope, load and crest are measured from here, so they rise with the post. The
        // rope ends at top - 0.5, just where the block of height 0.4 that starts at top - 0.9 has
        // its upper face.
        float top = 2.25f + 0.08f * level;
        m.Tube(new(1.5f, top - 0.2f, 0.15f), new(-0.1f, top + 0.4f, -0.1f), 0.08f, 0.06f, 5, level >= 7 ? Gold : LightWood);
        m.Tube(new(-0.1f, top + 0.4f, -0.1f), new(-0.1f, top - 0.5f, -0.1f), 0.02f, 0.02f, 3, Dark);
        m.Box(-0.1f, top - 0.9f, -0.1f, 0.42f, 0.4f, 0.42f, sugar, 0.05f);
        m.SugarCart(0.3f, 0.95f, level);
        m.Crest(level, 1.2f, top, 0.1f, Blossom);
    }

    /// <summary>
    /// Takes only x and z from the caller; the height of 0.05 and the turn of 12 degrees are set
    /// here. The scope lasts to the end of the method, so tub, wheels and lumps move together.
    /// </summary>
    private static void SugarCart(this MeshBuilder m, float x, float z, int level)
    {
        using var _place = m.At(x, 0.05f, z, 12);
        m.TaperedBox(0, 0.2f, 0, 0.7f, 0.5f, 0.9f, 0.65f, 0.34f, level >= 5 ? Red : Wood);
        foreach (int end in Sides)
        {
            using (m.Turned(end * 0.24f, 0.15f, 0.26f, 90, 0, 0))
                m.Cylinder(0, 0, 0, 0.15f, 0.15f, 0.07f, 8, DarkIron);
        }
        for (int i = 0; i < 3; i++)
            m.Box(-0.24f + i * 0.24f, 0.48f, 0, 0.2f, 0.2f, 0.26f, 0xFFFFFF, 0, i * 20);
    }

    /// <summary>A hill of salt with a shaker on top.</summary>
    public static void SaltMine(this MeshBuilder m, int level)
    {
        m.Box(0, -0.1f, 0, 3.3f, 0.2f, 2.9f, 0xC8C4CC, 0.06f);
        m.Yard(level, 3.3f, 1.4f, Blue);
        m.Seed(3);
        m.Ball(0, 0.1f, -0.3f, 1.5f, 1.3f, 1.15f, 0xEEF2FA, 2, false, 0.06f, 0.3f);
        m.Ball(-1.0f, 0.05f, 0.2f, 0.6f, 0.5f, 0.55f, 0xDDE4F0, 1, false, 0.1f, 0.3f);
        m.MineMouth(0.2f, 0.72f, Wood);
        using (m.Turned(-0.1f, 1.25f, -0.3f, 0, 0, 12))
        {
            float size = 0.5f + 0.025f * level;
            using var _size = m.At(0, 0, 0, 0, size);
            // The list of band colours pairs one colour with each stretch between two neighbouring
            // profile points: seven points, six colours. Adding a point means adding a colour.
            m.Lathe(0, 0, 0, [(0.72f, 0), (0.85f, 0.5f), (0.6f, 1.5f), (0.66f, 1.55f), (0.6f, 1.95f), (0.3f, 2.15f), (0, 2.2f)], 11, 0xBFE0F4, true,
                [0xFFFFFF, 0xEEF8FF, Blue, level >= 7 ? Gold : Iron, level >= 7 ? Gold : Steel, Steel]);
            for (int i = 0; i < 5; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
                m.Ball(sin * 0.24f, 2.14f, cos * 0.24f, 0.06f, 0.05f, 0.06f, Dark, 0);
            }
        }
        for (int i = 0; i < 2 + level / 3; i++)
            m.Sack(1.4f - i % 2 * 0.3f, 0.05f, 0.9f - i / 2 * 0.32f);
        m.Crest(level, -1.3f, 0.3f, -0.4f, Blue);
    }

    /// <summary>
    /// The frame colour goes to the posts and the beam alone; shaft, rails and sleepers keep their
    /// own. The posts begin 0.395 from the middle and so cover the edges of the dark box at 0.425,
    /// and they reach 0.07 into the beam, so no gap opens.
    /// </summary>
    public static void MineMouth(this MeshBuilder m, float x, float z, Rgb frame)
    {
        m.Box(x, 0, z, 0.85f, 0.95f, 0.3f, 0x2A2230);
        foreach (int side in Sides)
            m.Box(x + side * 0.48f, 0, z + 0.08f, 0.17f, 1.05f, 0.34f, frame);
        m.Box(x, 0.98f, z + 0.08f, 1.3f, 0.2f, 0.4f, frame);
        foreach (int rail in Sides)
            m.Box(x + rail * 0.2f, 0.06f, z + 0.55f, 0.06f, 0.06f, 1.0f, DarkIron);
        for (int i = 0; i < 4; i++)
            m.Box(x, 0.04f, z + 0.25f + i * 0.24f, 0.62f, 0.05f, 0.1f, DarkWood);
    }

    /// <summary>A glass house between beds of herbs.</summary>
    public static void SpiceGarden(this MeshBuilder m, int level)
    {
        m.Box(0, -0.1f, 0, 3.3f, 0.2f, 2.9f, 0xC8A878, 0.06f);
        m.Yard(level, 3.3f, 1.4f, Palette.Leaf);
        float size = 0.72f + 0.03f * level;
        using (m.At(-0.35f, 0.08f, -0.5f, 0, size))
        {
            m.Cylinder(0, 0, 0, 1.25f, 1.25f, 0.3f, 12, White);
            m.Glow = 0.2f;
            m.Lathe(0, 0.3f, 0, [(1.15f, 0), (1.12f, 0.6f), (0.85f, 1.15f), (0.45f, 1.45f), (0, 1.55f)],
                12, 0xA8E8DC, true, [0x84D0A0, 0xA0E4D0, 0xC0F2EA, 0xDCFBF6]);
            m.Glow = 0;
            for (int i = 0; i < 6; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 6);
                // Three tubes meet end to end and follow the glass from just outside. The glass
                // has radius 1.12 at 0.3 + 0.6 = 0.9, the rib 1.14 at 0.92, so a change to the
                // profile above has to be repeated here.
                m.Tube(new(cos * 1.17f, 0.25f, sin * 1.17f), new(cos * 1.14f, 0.92f, sin * 1.14f), 0.05f, 0.05f, 4, White);
                m.Tube(new(cos * 1.14f, 0.92f, sin * 1.14f), new(cos * 0.87f, 1.47f, sin * 0.87f), 0.05f, 0.05f, 4, White);
                m.Tube(new(cos * 0.87f, 1.47f, sin * 0.87f), new(0, 1.9f, 0), 0.05f, 0.04f, 4, White);
            }
            m.Door(0, 0, 1.18f, 0.5f, 0.85f, 0, 0x4E9A5A, White);
            m.Crest(level, 0, 1.85f, 0, Palette.Leaf);
        }
        Rgb[] herbs = [0xB87AF0, 0xFFD23F, 0x7AD8E8, 0xFF8A5A];
        int beds = 1 + level / 3;
        for (int bed = 0; bed < beds; bed++)
        {
            var (x, z) = bed switch { 0 => (1.15f, 0.8f), 1 => (1.2f, 0.1f), 2 => (1.2f, -0.6f), _ => (-1.1f, 1.05f) };
            m.Box(x, 0.05f, z, 0.85f, 0.16f, 0.5f, Soil);
            for (int i = 0; i < 6; i++)
            {
                float px = x - 0.28f + i % 3 * 0.28f, pz = z - 0.11f + i / 3 * 0.22f;
                m.TaperedBox(px, 0.2f, pz, 0.05f, 0.05f, 0.14f, 0.14f, 0.2f, DarkLeaf);
                m.Ball(px, 0.45f, pz, 0.08f, 0.09f, 0.08f, herbs[bed % 4], 0);
            }
        }
    }

    /// <summary>
    /// SpiceMine turns the value into a seed, from 4 for Ember to 7 for Honey, so changing the
    /// order of the members changes the seeds too.
    /// </summary>
    public enum Lode
    {
        Ember,
        Moon,
        Dragon,
        Honey,
    }

    /// <summary>A rock with a shaft into it; what is dug there grows out of it everywhere.</summary>
    public static void SpiceMine(this MeshBuilder m, int level, Lode lode)
    {
        (Rgb rock, Rgb spice, Rgb bright) = lode switch
        {
            Lode.Ember => (0x8A5A50, 0xFF6A2A, 0xFFB040),
            Lode.Moon => (0x66709A, 0xB8D4FF, 0xEAF4FF),
            Lode.Dragon => (0x6E7A4A, 0xE0C020, 0xFFE860),
            _ => ((Rgb)0xC88A3A, (Rgb)0xFFB52E, (Rgb)0xFFD870),
        };
        m.Box(0, -0.1f, 0, 3.2f, 0.2f, 2.8f, rock.Mix(Cloth, 0.45f), 0.06f);
        // Doubling the level brings the ornaments twice as early: the full yard of level 10 is
        // there at level 5.
        m.Yard(level * 2, 3.2f, 1.4f, spice);
        m.Seed((int)lode + 4);
        if (lode == Lode.Honey)
        {
            m.Lathe(0, 0, -0.3f, [(1.2f, 0), (1.36f, 0.3f), (1.2f, 0.6f), (1.3f, 0.75f), (1.05f, 1.1f),
                (1.1f, 1.22f), (0.75f, 1.6f), (0.76f, 1.7f), (0.3f, 2.1f), (0, 2.15f)], 13, spice, true);
            for (int i = 0; i < 2 + level; i++)
            {
                var (sin, cos) = MathF.SinCos(i * 1.9f);
                float x = sin * 1.5f, z = cos * 1.1f, y = 1.3f + i % 3 * 0.45f;
                m.Ball(x, y, z, 0.13f, 0.1f, 0.16f, 0xFFC62E, 0);
                m.Box(x, y - 0.06f, z, 0.2f, 0.17f, 0.06f, Dark);
                m.Ball(x, y + 0.12f, z, 0.14f, 0.03f, 0.06f, White, 0);
            }
        }
        else
        {
            m.Ball(0, 0.1f, -0.3f, 1.45f, 1.5f, 1.1f, rock, 2, false, 0.10f, 0.4f);
            m.Ball(-0.95f, 0.05f, 0.1f, 0.65f, 0.75f, 0.6f, rock * 1.08f, 1, false, 0.12f, 0.4f);
        }
        m.MineMouth(0.1f, 0.78f, level >= 4 ? Gold : Wood);
        m.Glow = 0.55f;
        // The test on lode is part of the loop condition, so for honey the loop ends before the
        // first crystal. The others get 5 at level 1 and 2 more per level.
        for (int i = 0; i < 3 + level * 2 && lode != Lode.Honey; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.0f + 0.5f);
            float lift = i % 3 * 0.4f;
            // Higher crystals sit closer to the axis, as the hill narrows: the reach in x is 1.3
            // at lift 0 and 0.9 at lift 0.8. The turns about x and z use the same sine and cosine
            // as the position, so each crystal leans outward.
            using (m.Turned(sin * (1.3f - lift * 0.5f), 0.3f + lift, -0.3f + cos * (0.98f - lift * 0.4f), cos * 38, 0, -sin * 38))
                m.Lathe(0, 0, 0, [(0.1f, 0), (0.14f, 0.32f), (0, 0.6f)], 5, i % 2 == 0 ? spice : bright);
        }
        switch (lode)
        {
            case Lode.Moon:
                using (m.At(0, 2.0f, -0.2f, 20))
                {
                    for (int i = 0; i < 7; i++)
                    {
                        // Gives point n of eight on an arc of radius 0.42. The angle runs from
                        // -1.925 to 1.925 radians, more than a half circle, and the minus before
                        // cos leaves the opening on the +x side.
                        static Vector3 On(int n)
                        {
                            var (sin, cos) = MathF.SinCos((n - 3.5f) * 0.55f);
                            return new(-cos * 0.42f + 0.1f, sin * 0.42f, 0);
                        }
                        // Min(i, 7 - i) thickens the tubes towards the middle. The end radius is
                        // the same formula for i + 1, so neighbours fit: 0.04 at the tips, 0.145
                        // in the middle.
                        m.Tube(On(i), On(i + 1), 0.04f + 0.035f * MathF.Min(i, 7 - i), 0.04f + 0.035f * MathF.Min(i + 1, 6 - i), 6, bright);
                    }
                }
                break;
            case Lode.Ember:
                m.Lathe(0, 1.42f, -0.3f, [(0.42f, 0), (0.3f, 0.22f), (0.24f, 0.1f), (0, 0.1f)], 9, rock, false, [rock, spice, bright]);
                m.Attach(0, 1.7f, -0.3f, new SmokePart(0xB09088, 1.4f));
                break;
            case Lode.Dragon:
                // Horns, eyes and teeth are not to shine like the crystals, so the glow ends here;
                // the moon and the ember crater keep it until the end of the method.
                m.Glow = 0;
                foreach (int side in Sides)
                {
                    m.Tube(new(side * 0.5f, 1.25f, 0.2f), new(side * 0.85f, 1.85f, 0.1f), 0.17f, 0.12f, 6, 0xFFF0D0);
                    m.Tube(new(side * 0.85f, 1.85f, 0.1f), new(side * 0.75f, 2.35f, 0.2f), 0.12f, 0.01f, 6, 0xFFF0D0);
                    m.Eye(side * 0.42f, 1.28f, 0.66f, 0.17f, side * 14, -side);
                    // The teeth hang from the beam of MineMouth: 0.1 is the x passed to it, and
                    // 0.68 + 0.3 = 0.98 is the beam's underside.
                    m.TaperedBox(0.1f + side * 0.26f, 0.68f, 1.0f, 0.02f, 0.02f, 0.16f, 0.1f, 0.3f, White);
                }
                break;
        }
        m.Glow = 0;
    }

    /// <summary>
    /// Giggle has no arm of its own in Hollow and falls to the default ones, as a new member would
    /// until it gets its own.
    /// </summary>
    public enum Herb
    {
        Sleepy,
        Thunder,
        Frost,
        Giggle,
    }

    /// <summary>A hollow stump in which a herb feels at home.</summary>
    public static void Hollow(this MeshBuilder m, int level, Herb herb)
    {
        (Rgb bark, Rgb cap, Rgb bloom) = herb switch
        {
            Herb.Sleepy => (0x7E6488, 0x8C62D0, 0xC8A0F8),
            Herb.Thunder => (0x6A6A80, 0x5A6488, 0xFFDC3A),
            Herb.Frost => (0x86A8C0, 0xDFF4FF, 0x9CE4F8),
            _ => ((Rgb)0xC08A56, (Rgb)0xFF9A5A, (Rgb)0xFFC08A),
        };
        m.Box(0, -0.1f, 0, 3.2f, 0.2f, 2.8f, bark.Mix(Palette.Leaf, 0.5f), 0.06f);
        m.Yard(level * 2, 3.2f, 1.4f, cap);
        // The stump's rim, 1.3 at level 1. Hat, clouds, ice and face are measured from it, and so
        // follow the stump as it grows.
        float high = 1.2f + 0.1f * level;
        m.Lathe(0, 0, -0.2f, [(1.35f, 0), (1.0f, 0.35f), (0.92f, high), (0.78f, high + 0.04f)], 11, bark, true);
        m.Glow = 0.5f;
        m.Ball(0, 0.5f, 0.66f, 0.42f, 0.5f, 0.2f, bloom * 0.75f, 1);
        m.Glow = 0;
        m.Ball(0, 0.46f, 0.74f, 0.3f, 0.38f, 0.18f, 0x30243A, 1);
        switch (herb)
        {
            case Herb.Sleepy:
                m.Lathe(0, high, -0.2f, [(1.1f, -0.08f), (1.12f, 0.1f), (0.8f, 0.5f), (0.35f, 1.0f)], 11, cap, true);
                m.Tube(new(0, high + 0.95f, -0.2f), new(0.75f, high + 0.75f, 0), 0.34f, 0.1f, 8, cap);
                m.Ball(0.85f, high + 0.66f, 0.02f, 0.18f, 0.18f, 0.18f, White);
                m.Cylinder(0, high - 0.12f, -0.2f, 1.16f, 1.16f, 0.2f, 12, White);
                break;
            case Herb.Thunder:
                foreach (var (x, z, size) in new[] { (0f, 0f, 0.75f), (-0.65f, 0.1f, 0.5f), (0.65f, 0.05f, 0.55f), (0.1f, 0.35f, 0.5f) })
                    m.Ball(x, high + 0.85f, z - 0.2f, size, size * 0.62f, size * 0.8f, cap.Mix(White, 0.25f));
                m.Glow = 0.8f;
                foreach (int side in Sides)
                {
                    using (m.At(side * 0.42f, high + 0.28f, 0.4f))
                        m.Extrude([new(0.02f, 0.34f), new(-0.14f, 0), new(0.02f, -0.02f), new(-0.02f, -0.36f), new(0.16f, 0.06f)], 0.08f, bloom);
                }
                m.Glow = 0;
                break;
            case Herb.Frost:
                m.Lathe(0, high - 0.05f, -0.2f, [(1.05f, 0), (1.0f, 0.2f), (0.5f, 0.42f), (0, 0.5f)], 11, cap, true);
                for (int i = 0; i < 8; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                    m.TaperedBox(sin * 0.98f, high - 0.5f, cos * 0.98f - 0.2f, 0.02f, 0.02f, 0.16f, 0.16f, 0.5f, 0xC8F0FF);
                }
                m.Glow = 0.35f;
                foreach (var (x, tall) in new[] { (0f, 1.1f), (-0.36f, 0.7f), (0.4f, 0.8f) })
                    m.Lathe(x, high + 0.3f, -0.2f, [(0.14f, 0), (0.18f, tall * 0.6f), (0, tall)], 5, bloom);
                m.Glow = 0;
                break;
            default:
                m.Egg(high + 0.6f, new(0.85f, 0.7f, 0.7f), bloom, segments: 11);
                m.Ball(-0.75f, high + 0.7f, -0.1f, 0.4f, 0.34f, 0.36f, cap);
                m.Ball(0.78f, high + 0.95f, -0.1f, 0.38f, 0.4f, 0.36f, cap);
                // Height and radii repeat those of the egg so that the face lies on its surface;
                // change them together.
                m.FaceOn(high + 0.6f, new(0.85f, 0.7f, 0.7f), high + 0.78f, 0.24f, 0.15f, lids: cap * 0.8f);
                break;
        }
        for (int i = 0; i < 3 + level * 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.9f - 1.6f);
            float x = sin * 1.4f, z = cos * 1.15f;
            // Keeps the entrance free, so fewer flowers can appear than the loop counts. At i = 2
            // the angle is 0.2, x is 0.28 and z is 1.13, so that one is left out.
            if (MathF.Abs(x) < 0.45f && z > 0)
                continue;
            m.TaperedBox(x, 0.05f, z, 0.05f, 0.05f, 0.1f, 0.1f, 0.3f, DarkLeaf);
            m.Ball(x, 0.42f, z, 0.12f, 0.13f, 0.12f, bloom, 0);
        }
    }
}
