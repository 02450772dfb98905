/*
 * Builds plants, rocks and clouds out of a few simple bodies, with chance that depends on where
 * they stand. Tree, Palm, Bush and Boulder first seed the builder from x and z, then open a scope
 * that moves, turns and scales what follows, and then add their pieces around a local origin. The
 * seed has to come first, because the turn is already drawn from it. Cloud takes its seed from the
 * caller and stays at the origin.
 */
using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Trees, bushes and rocks. Each varies with its place, so that no two stand side by side alike.</summary>
public static class Nature
{
    /// <summary>
    /// The number of a kind goes into the seed of a tree, so a new order here changes how existing
    /// trees turn and vary.
    /// </summary>
    public enum TreeKind
    {
        Round,
        Fir,
        Autumn,
        Blossom,
    }

    public static void Tree(this MeshBuilder m, float x, float y, float z, float scale = 1, TreeKind kind = TreeKind.Round)
    {
        // A round tree at x 1 and z 2 gets 977 + 262 + 0 + 1000 = 2239. Height and scale do not
        // count, so trees that differ only in these are otherwise alike.
        m.Seed((int)(x * 977 + z * 131 + (int)kind * 7 + 1000));
        using var _place = m.At(x, y, z, m.Random(0, 360), scale);
        m.Cylinder(0, -0.05f, 0, 0.17f, 0.11f, 0.9f, 7, 0x8F5E3A);
        // Opened after the trunk, so that only the crown sways. Both scopes close at the end of
        // the method, this one first.
        using var _wind = m.Swaying(0.5f, 0.5f);
        switch (kind)
        {
            case TreeKind.Round:
                var leaves = ((Rgb)0x5FA838).Mix(0x8CC044, m.Random());
                m.Ball(0, 1.25f, 0, 0.78f, 0.70f, 0.78f, leaves, 2, true, 0.05f, 0.42f);
                m.Ball(0.42f, 1.05f, 0.25f, 0.48f, 0.42f, 0.48f, leaves * 0.95f, 1, true, 0.05f, 0.4f);
                m.Ball(-0.35f, 1.12f, -0.32f, 0.5f, 0.45f, 0.5f, leaves, 1, true, 0.05f, 0.4f);
                m.Ball(-0.1f, 1.72f, 0.1f, 0.46f, 0.4f, 0.46f, leaves.Mix(0xC8E060, 0.3f), 1, true, 0.03f, 0.35f);
                break;
            case TreeKind.Fir:
                var needles = ((Rgb)0x2F8A50).Mix(0x4AA04A, m.Random());
                // Each tier starts 0.5 above the last but is 0.78 high, so they overlap and hide
                // the trunk. Their widths fall from 1 over 0.78 and 0.56 to 0.34.
                for (int i = 0; i < 4; i++)
                {
                    float wide = 1 - i * 0.22f;
                    m.Lathe(0, 0.55f + i * 0.5f, 0,
                        [(0, 0.02f), (0.78f * wide, 0), (0.70f * wide, 0.10f), (0.18f * wide, 0.72f), (0, 0.78f)],
                        9, needles.Mix(0x9AD060, i * 0.09f));
                }
                break;
            // Takes autumn and blossom trees; a new kind without a case of its own would get the
            // autumn colour.
            default:
                Rgb crown = kind == TreeKind.Blossom ? 0xF59BB8 : 0xF2A83C;
                m.Ball(0, 1.3f, 0, 0.72f, 0.62f, 0.72f, crown, 2, true, 0.06f, 0.35f);
                m.Ball(0.35f, 1.1f, 0.2f, 0.45f, 0.4f, 0.45f, crown * 0.95f, 1, true, 0.05f, 0.35f);
                m.Ball(-0.2f, 1.68f, 0.05f, 0.42f, 0.36f, 0.42f, crown.Mix(White, 0.25f), 1, true, 0.03f, 0.3f);
                break;
        }
    }

    public static void Palm(this MeshBuilder m, float x, float y, float z, float scale = 1, float lean = 14)
    {
        m.Seed((int)(x * 777 + z * 333 + 500));
        using var _place = m.At(x, y, z, m.Random(0, 360), scale);
        using var _wind = m.Swaying(0.4f, 0.45f);
        var top = new Vector3(0, -0.1f, 0);
        float angle = lean * MathF.PI / 180;
        // Each piece starts where the last one ended and leans 0.82 times as much, so a palm with
        // a lean of 14 degrees has straightened to about 5 in its sixth piece. The top is kept for
        // the fronds and nuts.
        for (int i = 0; i < 6; i++)
        {
            var next = top + new Vector3(MathF.Sin(angle) * 0.42f, MathF.Cos(angle) * 0.42f, 0);
            m.Tube(top, next, 0.15f - 0.012f * i, 0.12f - 0.012f * i, 7, i % 2 == 0 ? 0xB98A57 : 0xA67847);
            top = next;
            angle *= 0.82f;
        }
        m.Surface = Surface.Leaf;
        for (int frond = 0; frond < 9; frond++)
        {
            // Nine steps of 40 degrees close the circle; the jitter leaves 24 to 56 degrees
            // between neighbours.
            using (m.At(top.X, top.Y, top.Z, frond * 40 + m.Random(-8, 8)))
                m.Frond(((Rgb)0x4FA53B).Mix(0x8CCB4A, m.Random()));
        }
        m.Surface = Surface.Plain;
        for (int nut = 0; nut < 3; nut++)
            m.Ball(top.X + MathF.Cos(nut * 2.1f) * 0.14f, top.Y - 0.12f, top.Z + MathF.Sin(nut * 2.1f) * 0.14f, 0.11f, 0.11f, 0.11f, 0x8A5A33);
    }

    private static void Frond(this MeshBuilder m, Rgb colour)
    {
        const int Pieces = 5;
        // Rises to about 0.14 before the middle, then droops to 0.48 below its start at the tip.
        static Vector3 Spine(float along) => new(0, 0.34f * MathF.Sin(along * 2.2f) - 0.75f * along * along, 1.55f * along);
        static Vector3 Edge(float along, int side)
        {
            // The tip keeps a little width, and the sides hang lower than the spine by 0.4 of the
            // width, which folds the leaf like a roof.
            float width = 0.26f * MathF.Sin(MathF.Min(1, along * 1.1f + 0.12f) * MathF.PI * 0.93f) + 0.02f;
            return Spine(along) + new Vector3(side * width, -0.4f * width, 0);
        }
        for (int i = 0; i < Pieces; i++)
        {
            float from = i / (float)Pieces, to = (i + 1f) / Pieces;
            var shade = colour * (0.85f + 0.25f * from);
            foreach (int side in Sides)
            {
                m.Quad(Spine(from), Spine(to), Edge(to, side), Edge(from, side), new(0, -6, 0.5f), shade * (side > 0 ? 1.06f : 0.94f));
                // The same piece again for the underside, darker, with the reference point above
                // instead of below so that it faces down.
                m.Quad(Spine(from), Spine(to), Edge(to, side), Edge(from, side), new(0, 9, 0.5f), shade * 0.6f);
            }
        }
    }

    public static void Bush(this MeshBuilder m, float x, float y, float z, float scale = 1, Rgb? leaves = null, Rgb? flowers = null)
    {
        var green = leaves ?? Leaf;
        m.Seed((int)(x * 517 + z * 913 + 900));
        using var _place = m.At(x, y, z, m.Random(0, 360), scale);
        m.Ball(0, 0.16f, 0, 0.36f, 0.28f, 0.34f, green, 1, true, 0.05f, 0.45f);
        m.Ball(0.25f, 0.12f, 0.1f, 0.24f, 0.2f, 0.24f, green * 0.93f, 1, true, 0.05f, 0.45f);
        m.Ball(-0.2f, 0.12f, -0.1f, 0.25f, 0.2f, 0.24f, green.Mix(0xD0E878, 0.2f), 1, true, 0.05f, 0.4f);
        if (flowers is not { } colour)
            return;
        // Flowers come last, so their random numbers leave the leaves as they are without them.
        // Those further out sit lower, from 0.325 at reach 0.1 to about 0.25 at 0.32, along the
        // round of the bush.
        for (int i = 0; i < 7; i++)
        {
            float angle = m.Random(0, MathF.Tau), reach = m.Random(0.1f, 0.32f);
            m.Ball(MathF.Cos(angle) * reach, 0.36f - reach * 0.35f, MathF.Sin(angle) * reach, 0.055f, 0.045f, 0.055f, colour, 0);
        }
    }

    public static void Boulder(this MeshBuilder m, float x, float y, float z, float scale = 1, Rgb? colour = null)
    {
        var stone = colour ?? Rock;
        m.Seed((int)(x * 1017 + z * 713 + 4000));
        using var _place = m.At(x, y, z, m.Random(0, 360), scale);
        m.Ball(0, 0.12f, 0, 0.42f, 0.34f, 0.36f, stone, 1, false, 0.16f, 0.45f);
        m.Ball(0.34f, 0.04f, 0.12f, 0.22f, 0.2f, 0.2f, stone * 0.94f, 1, false, 0.16f, 0.4f);
    }

    /// <summary>A heap of white balls, the far ones first; drawn with the renderer's cloud material.</summary>
    public static void Cloud(this MeshBuilder m, int seed)
    {
        m.Seed(seed);
        // Lazy, so it must be run through only once: a second pass would draw other balls. Sorting
        // takes all seven before it hands out the first, which keeps their random numbers
        // together.
        var balls = Enumerable.Range(0, 7)
            .Select(_ => (Place: new Vector3(m.Random(-1.8f, 1.8f), m.Random(-0.2f, 0.5f), m.Random(-0.8f, 0.8f)),
                Size: new Vector3(m.Random(0.9f, 1.6f), m.Random(0.7f, 1.1f), m.Random(0.8f, 1.3f))))
            .OrderBy(ball => ball.Place.Y + ball.Place.Z);
        foreach (var (place, size) in balls)
            m.Ball(place.X, place.Y, place.Z, size.X, size.Y, size.Z, 0xFFFFFF, 2);
    }
}
