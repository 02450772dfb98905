using System.Numerics;
using Velmor.Engine.Models;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>Where new recipes, troops and spells are found out.</summary>
public static class Labs
{
    /// <summary>"Could we also throw it?": a dome with a cannon and a great cogwheel.</summary>
    public static void ArmyLab(this MeshBuilder m, int level)
    {
        Rgb plate = 0xC8D0DC;
        m.Plinth(3.1f, 2.8f, 0.24f);
        m.Yard(level, 3.1f, 1.5f, Red);
        using var _floor = m.At(0, 0.22f, 0, 0, Growth.Size(level));
        m.Box(0, 0, 0, 2.6f, 1.3f, 2.1f, plate, 0.08f);
        m.Box(0, 1.15f, 0, 2.8f, 0.2f, 2.3f, Red, 0.04f);
        m.Lathe(0.1f, 1.3f, 0, [(1.0f, 0), (0.94f, 0.4f), (0.62f, 0.8f), (0, 0.98f)], 13, 0xE4553B, true);
        using (m.Turned(0.1f, 1.9f, 0.3f, 58, 0, 0))
        {
            m.Cylinder(0, 0, 0, 0.3f, 0.26f, 1.15f + 0.04f * level, 10, DarkIron);
            m.Cylinder(0, 1.05f + 0.04f * level, 0, 0.35f, 0.35f, 0.2f, 10, Gold);
        }
        m.Door(-0.5f, 0, 1.05f, 0.66f, 0.95f, 0, 0x8A94A8, Red);
        m.Window(0.6f, 0.45f, 1.05f, 0.4f, 0.4f, 0, DarkIron);
        m.Attach(1.38f, 0.7f, 0.2f, new TurningPart(s_cog.Value, Vector3.UnitX, 35));
        if (level >= 3)
            m.Attach(1.38f, 0.95f, -0.62f, new TurningPart(s_smallCog.Value, Vector3.UnitX, -58));
        m.Chimney(-0.95f, 1.25f, -0.6f, 0.9f + 0.05f * level);
        if (level >= 6)
            m.Chimney(-0.5f, 1.25f, -0.8f, 1.3f);
        m.Crest(level, -0.95f, 1.35f, 0.7f, Red);
    }

    private static readonly Lazy<Mesh> s_cog = new(() => Cog(0.52f)), s_smallCog = new(() => Cog(0.32f));

    private static Mesh Cog(float radius)
    {
        var m = new MeshBuilder();
        using var _upright = m.Turned(0, 0, 0, 0, 0, -90);
        m.Cylinder(0, 0, 0, radius * 0.8f, radius * 0.8f, 0.14f, 12, Gold);
        m.Cylinder(0, 0.1f, 0, radius * 0.25f, radius * 0.25f, 0.1f, 6, DarkIron);
        for (int tooth = 0; tooth < 8; tooth++)
        {
            using (m.At(0, 0, 0, tooth * 45))
                m.Box(0, 0, radius * 0.84f, radius * 0.32f, 0.14f, radius * 0.34f, Gold * 0.92f);
        }
        return m.Build();
    }

    /// <summary>A white laboratory with a plant in a flask as large as its roof.</summary>
    public static void FoodLab(this MeshBuilder m, int level)
    {
        Rgb green = 0x5CB84A;
        m.Plinth(3.1f, 2.8f, 0.24f);
        m.Yard(level, 3.1f, 1.5f, green);
        using var _floor = m.At(0, 0.22f, 0, 0, Growth.Size(level));
        m.Storey(0, 2.6f, 1.25f, 2.0f, 0xF6FAF0, 0x7CC06A, door: true, shutters: green);
        m.Box(0, 1.22f, 0, 2.85f, 0.18f, 2.25f, green, 0.05f);
        m.Door(0, 0, 1.0f, 0.6f, 0.9f, 0, green, White);
        m.Cylinder(0, 1.38f, 0, 0.62f, 0.5f, 0.2f, 10, Gold);
        m.Glow = 0.15f;
        m.Lathe(0, 1.5f, 0, [(0.5f, 0), (0.94f, 0.42f), (0.98f, 0.8f), (0.7f, 1.22f), (0.3f, 1.45f)],
            14, 0xA8ECD8, true, [0x5CC070, 0x78D488, 0xB8F0E0, 0xD0F8F0]);
        m.Glow = 0;
        m.Cylinder(0, 2.92f, 0, 0.3f, 0.3f, 0.4f, 10, 0xE0FAF4);
        m.Cylinder(0, 3.26f, 0, 0.38f, 0.38f, 0.1f, 10, Gold);
        for (int i = 0; i < 4 + level / 3; i++)
            m.Leaf(new(0, 3.32f, 0), 0.55f + 0.02f * level, i * 70, 40 - i % 2 * 25, green);
        m.Ball(0, 3.5f, 0, 0.16f, 0.18f, 0.16f, Red, 1);
        if (level >= 4)
        {
            m.Tube(new(0.7f, 2.0f, 0.4f), new(1.3f, 1.7f, 0.6f), 0.07f, 0.07f, 5, Gold);
            m.Tube(new(1.3f, 1.7f, 0.6f), new(1.42f, 0.3f, 0.6f), 0.07f, 0.07f, 5, Gold);
        }
        m.Crest(level, -1.15f, 1.4f, 0.7f, green);
        if (level >= 6)
            m.Bottles(-1.45f, 1.3f, level);
    }

    /// <summary>A star-watcher's tower with a crystal that turns above it.</summary>
    public static void MagicLab(this MeshBuilder m, int level)
    {
        m.Plinth(2.9f, 2.8f, 0.26f);
        m.Yard(level, 3.0f, 1.5f, Purple);
        using var _floor = m.At(0, 0.24f, 0, 0, Growth.Size(level));
        float wall = 1.45f + 0.07f * level;
        m.Lathe(0, 0, 0, [(1.24f, 0), (1.16f, 0.4f), (1.08f, wall)], 12, 0xE8DDF0);
        m.Cylinder(0, 0, 0, 1.3f, 1.26f, 0.32f, 12, Stone);
        m.Cylinder(0, wall - 0.05f, 0, 1.25f, 1.25f, 0.15f, 12, level >= 7 ? Gold : White);
        m.Lathe(0, wall + 0.08f, 0, [(1.15f, 0), (1.09f, 0.4f), (0.86f, 0.76f), (0.48f, 1.03f), (0, 1.12f)], 13, Purple, true);
        m.Glow = 0.4f;
        for (int i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.8f - 0.9f);
            using (m.Turned(sin * 1.02f, wall + 0.62f - i % 2 * 0.2f, cos * 1.02f, -20, i * 46 - 52, 0))
                m.Star(0.15f, 0.07f, 0.04f, Gold);
        }
        m.Glow = 0;
        m.Door(0, 0, 1.14f, 0.62f, 1.0f, 0, 0x6A4AA8, Gold);
        foreach (int angle in new[] { -48, 50, 105 })
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            m.Window(sin * 1.1f, 0.75f, cos * 1.1f, 0.3f, 0.5f, angle);
        }
        m.Cylinder(0, wall + 1.15f, 0, 0.12f, 0.05f, 0.22f, 6, Gold);
        m.Attach(0, wall + 1.5f, 0, new TurningPart(s_crystal.Value, Vector3.UnitY, 45));
        if (level >= 4)
        {
            m.Cylinder(-1.15f, 0, -0.3f, 0.42f, 0.36f, 2.0f + 0.06f * level, 9, 0xE8DDF0);
            m.Lathe(-1.15f, 2.0f + 0.06f * level, -0.3f, [(0.52f, 0), (0.2f, 0.5f), (0, 1.0f)], 9, 0xB05AD0);
        }
        m.Crest(level, 0.95f, wall + 0.1f, -0.4f, Purple);
    }

    private static readonly Lazy<Mesh> s_crystal = new(() =>
    {
        var m = new MeshBuilder { Glow = 0.6f };
        m.Lathe(0, 0, 0, [(0, 0), (0.3f, 0.45f), (0, 1.0f)], 5, 0x8FE8FF, false, [0x5CB8F0, 0xA8F0FF]);
        return m.Build();
    });
}
