using Velmor.Engine.Models;
using static Velmor.Art.Fittings;
using static Velmor.Art.Palette;

namespace Velmor.Art;

/// <summary>
/// What every building gains as it rises in level, so that each level can be seen: it grows a little,
/// and its yard fills up. The building itself adds storeys and roofs on top of that.
/// </summary>
public static class Growth
{
    /// <summary>From 0.84 at the first level to 1.02 at the tenth.</summary>
    public static float Size(int level) => 0.82f + 0.02f * Math.Clamp(level, 1, 10);

    /// <summary>The yard's ornaments, in front of a building this wide whose front wall is at <paramref name="front"/>.</summary>
    public static void Yard(this MeshBuilder m, int level, float width, float front, Rgb colour)
    {
        float side = width / 2 - 0.25f;
        if (level >= 2)
            m.Planter(-side, front + 0.22f, Blossom);
        if (level >= 4)
            m.Planter(side, front + 0.22f, Cream);
        if (level >= 5)
            m.Lamp(-side - 0.3f, 0, front + 0.3f);
        if (level >= 7)
            m.Lamp(side + 0.3f, 0, front + 0.3f);
        if (level >= 9)
        {
            foreach (int end in Sides)
            {
                m.Cylinder(end * (side - 0.42f), 0, front + 0.34f, 0.13f, 0.1f, 0.34f, 6, White);
                m.Ball(end * (side - 0.42f), 0.46f, front + 0.34f, 0.15f, 0.15f, 0.15f, Gold, 1);
            }
        }
        if (level >= 10)
            m.Box(0, -0.02f, front + 0.25f, 0.8f, 0.06f, 1.2f, colour);
    }

    /// <summary>What a roof carries at its top: a flag, then a gold ball, then a shining star.</summary>
    public static void Crest(this MeshBuilder m, int level, float x, float y, float z, Rgb flag)
    {
        if (level >= 3)
            m.Flag(x, y, z, 0.75f + 0.03f * level, flag, 0.6f);
        if (level >= 6)
            m.Ball(x, y, z, 0.13f, 0.13f, 0.13f, Gold, 0);
        if (level < 10)
            return;
        m.Glow = 0.5f;
        using (m.At(x, y + 1.25f, z, 20))
            m.Star(0.3f, 0.14f, 0.1f, Gold);
        m.Glow = 0;
    }

    private static void Planter(this MeshBuilder m, float x, float z, Rgb flowers)
    {
        m.Box(x, 0, z, 0.5f, 0.16f, 0.24f, LightWood);
        for (int i = -1; i <= 1; i++)
            m.Ball(x + i * 0.15f, 0.22f, z, 0.1f, 0.1f, 0.1f, i == 0 ? flowers : Palette.Leaf, 0);
    }

    /// <summary>A storey with windows in front and on the right.</summary>
    public static void Storey(this MeshBuilder m, float y, float width, float height, float depth, Rgb wall, Rgb beam, bool door = false, Rgb? shutters = null)
    {
        m.Box(0, y, 0, width, height, depth, wall, 0.03f);
        using var _up = m.At(0, y, 0);
        m.TimberFrame(width, height, depth, beam, 0.13f);
        foreach (int side in Sides)
            m.Window(side * width * 0.31f, height * 0.36f, depth / 2, 0.3f, height * 0.34f, 0, null, shutters);
        if (!door)
            m.Window(0, height * 0.36f, depth / 2, 0.3f, height * 0.34f);
        m.Window(width / 2, height * 0.36f, 0, 0.34f, height * 0.34f, 90, null, shutters);
    }
}
