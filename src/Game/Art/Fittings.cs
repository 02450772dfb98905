using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>What buildings are made of: each part faces +z and is turned about the upright axis.</summary>
public static class Fittings
{
    /// <summary>Left and right, or front and back.</summary>
    public static readonly int[] Sides = [-1, 1];

    /// <summary>A stone foundation; the building starts at its height.</summary>
    public static void Plinth(this MeshBuilder m, float width, float depth, float height = 0.28f)
    {
        m.Box(0, -0.2f, 0, width, height + 0.2f, depth, Stone, 0.07f);
        m.Seed(5);
        m.ColourSpread = 0.08f;
        int along = (int)(width / 0.7f), across = (int)(depth / 0.7f);
        for (int i = 0; i < along; i++)
            m.Box(-width / 2 + (i + 0.5f) * width / along, -0.1f, depth / 2, width / along - 0.06f, height - 0.02f, 0.08f, DarkStone);
        for (int i = 0; i < across; i++)
            m.Box(width / 2, -0.1f, -depth / 2 + (i + 0.5f) * depth / across, 0.08f, height - 0.02f, depth / across - 0.06f, DarkStone);
        m.ColourSpread = 0;
    }

    public static void Window(this MeshBuilder m, float x, float y, float z, float width = 0.42f,
        float height = 0.55f, float turn = 0, Rgb? frame = null, Rgb? shutters = null)
    {
        var bars = frame ?? White;
        using var _place = m.At(x, y, z, turn);
        m.Box(0, -0.05f, 0.03f, width + 0.16f, height + 0.12f, 0.08f, bars);
        m.Glow = 0.22f;
        m.Box(0, 0, 0.06f, width, height, 0.05f, Glass);
        m.Glow = 0;
        m.Box(0, 0, 0.085f, 0.045f, height, 0.03f, bars);
        m.Box(0, -0.12f, 0.08f, width + 0.26f, 0.08f, 0.2f, LightWood);
        if (shutters is { } wings)
        {
            foreach (int side in Sides)
                m.Box(side * (width * 0.5f + 0.17f), -0.03f, 0.05f, 0.2f, height + 0.08f, 0.07f, wings);
        }
    }

    public static void Door(this MeshBuilder m, float x, float y, float z, float width = 0.7f,
        float height = 1.1f, float turn = 0, Rgb? wing = null, Rgb? frame = null)
    {
        using var _place = m.At(x, y, z, turn);
        m.Box(0, 0, 0.02f, width + 0.24f, height + 0.12f, 0.1f, frame ?? DarkWood);
        m.Box(0, 0, 0.06f, width, height, 0.1f, wing ?? Wood);
        m.Box(0, 0.02f, 0.115f, 0.04f, height - 0.04f, 0.02f, frame ?? DarkWood);
        m.Box(0, height * 0.25f, 0.12f, width, 0.07f, 0.03f, DarkIron);
        m.Box(0, height * 0.7f, 0.12f, width, 0.07f, 0.03f, DarkIron);
        m.Ball(width * 0.3f, height * 0.5f, 0.16f, 0.05f, 0.05f, 0.05f, Gold, 0);
    }

    /// <summary>Posts and beams on the walls that are seen: the front and the right side.</summary>
    public static void TimberFrame(this MeshBuilder m, float width, float height, float depth, Rgb? colour = null, float beam = 0.16f)
    {
        var wood = colour ?? Wood;
        foreach (var (x, z) in new[] { (-1, 1), (1, 1), (1, -1) })
            m.Box(x * width / 2, 0, z * depth / 2, beam, height, beam, wood);
        foreach (float y in new[] { height - beam, height * 0.46f })
        {
            m.Box(0, y, depth / 2, width, beam * 0.9f, beam * 0.8f, wood);
            m.Box(width / 2, y, 0, beam * 0.8f, beam * 0.9f, depth, wood);
        }
    }

    /// <summary>A pole whose cloth waves in the wind.</summary>
    public static void Flag(this MeshBuilder m, float x, float y, float z, float height, Rgb colour, float length = 0.75f)
    {
        m.Cylinder(x, y, z, 0.035f, 0.03f, height, 6, LightWood);
        m.Ball(x, y + height, z, 0.07f, 0.07f, 0.07f, Gold, 1);
        m.Attach(x, y + height - 0.3f, z, new WavingPart(FlagCloth(colour, length)));
    }

    private static Mesh FlagCloth(Rgb colour, float length)
    {
        const int Strips = 6;
        var cloth = new MeshBuilder();
        for (int i = 0; i < Strips; i++)
        {
            float from = i * length / Strips, to = (i + 1) * length / Strips;
            float HalfHeight(float along) => 0.27f - 0.07f * along / length;
            float Fold(float along) => MathF.Sin(along * 7) * 0.07f;
            var shade = colour * (1 + 0.15f * MathF.Cos(from * 7));
            using (cloth.Swaying(-1, 0.35f + from * 1.2f))
            {
                foreach (int side in Sides)
                {
                    cloth.Quad(new(from, -HalfHeight(from), Fold(from)), new(to, -HalfHeight(to), Fold(to)), new(to, HalfHeight(to), Fold(to)),
                        new(from, HalfHeight(from), Fold(from)), new(length / 2, 0, side * 5), shade);
                }
            }
        }
        return cloth.Build();
    }

    public static void Chimney(this MeshBuilder m, float x, float y, float z, float height = 1, bool smokes = true)
    {
        m.Box(x, y, z, 0.3f, height, 0.3f, Stone);
        m.Box(x, y + height - 0.04f, z, 0.38f, 0.1f, 0.38f, DarkStone);
        if (smokes)
            m.Attach(x, y + height + 0.1f, z, new SmokePart(0xF4F0F4));
    }

    /// <summary>A gold ball, as on the top of towers.</summary>
    public static void Knob(this MeshBuilder m, float x, float y, float z, float radius = 0.1f) =>
        m.Ball(x, y, z, radius, radius, radius, Gold, radius > 0.15f ? 1 : 0);

    public static void Battlements(this MeshBuilder m, float radius, float y, int count, Rgb colour)
    {
        for (int i = 0; i < count; i++)
        {
            float angle = i * MathF.Tau / count;
            m.Box(MathF.Cos(angle) * radius, y, MathF.Sin(angle) * radius, 0.24f, 0.24f, 0.3f, colour, 0, -angle * 180 / MathF.PI);
        }
    }

    /// <summary>A cloth that hangs from a rod, with a gold badge.</summary>
    public static void Banner(this MeshBuilder m, float x, float y, float z, Rgb colour, float turn = 0)
    {
        using var _place = m.At(x, y, z, turn);
        m.Extrude([new(-0.25f, 0), new(0.25f, 0), new(0.25f, -0.95f), new(0, -1.22f), new(-0.25f, -0.95f)], 0.04f, colour);
        m.Box(0, -0.7f, 0.03f, 0.22f, 0.3f, 0.03f, Gold);
        m.Box(0, -0.03f, 0.02f, 0.62f, 0.07f, 0.07f, DarkWood);
    }
}
