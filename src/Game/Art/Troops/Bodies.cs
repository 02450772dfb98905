using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>The round shapes that food comes in.</summary>
public static class Bodies
{
    /// <summary>An egg with its middle at the given height; <paramref name="waist"/> below 1 narrows the upper half, as a pear's.</summary>
    public static void Egg(this MeshBuilder m, float middle, Vector3 radii, Rgb colour, float waist = 1, int segments = 12, int rows = 6, Rgb[]? bands = null)
    {
        var profile = new (float Radius, float Height)[rows + 1];
        for (int i = 0; i <= rows; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / rows);
            float narrow = cos < 0 ? 1 + (waist - 1) * MathF.Min(1, -cos * 1.6f) : 1;
            profile[i] = (i == 0 || i == rows ? 0 : sin * radii.X * narrow, -cos * radii.Y);
        }
        using (m.At(0, middle, 0))
        using (m.Scaled(1, 1, radii.Z / radii.X))
            m.Lathe(0, 0, 0, profile, segments, colour, true, bands);
    }

    /// <summary>Stripes from pole to pole of an egg.</summary>
    public static void Stripes(this MeshBuilder m, float middle, Vector3 radii, int count, float width, Rgb colour)
    {
        const int Pieces = 5;
        for (int i = 0; i < count; i++)
        {
            float around = (i + 0.5f) * MathF.Tau / count;
            Vector3 On(int row, int side)
            {
                var (sin, cos) = MathF.SinCos((row * 0.9f / Pieces + 0.05f) * MathF.PI);
                var (across, along) = MathF.SinCos(around + side * width * (row % 2 == 0 ? 0.7f : 1.2f));
                return new Vector3(across * sin, -cos, along * sin) * radii * 1.025f + new Vector3(0, middle, 0);
            }
            for (int row = 0; row < Pieces; row++)
                m.Quad(On(row, -1), On(row, 1), On(row + 1, 1), On(row + 1, -1), new(0, middle, 0), colour);
        }
    }

    /// <summary>A thick disc that faces +z.</summary>
    public static void Disc(this MeshBuilder m, float middle, float radius, float thickness, Rgb face, Rgb rim, int segments = 14)
    {
        using (m.Turned(0, middle, 0, 90, 0, 0))
        {
            m.Lathe(0, 0, 0,
                [(0, -thickness / 2), (radius * 0.86f, -thickness / 2), (radius, 0), (radius * 0.86f, thickness / 2), (0, thickness / 2)],
                segments, face, false,
                [face, rim, rim, face]);
        }
    }

    /// <summary>Bits on the front and back of a disc, always in the same places.</summary>
    public static void Bits(this MeshBuilder m, float middle, float radius, float thickness, float size, params ReadOnlySpan<Rgb> colours)
    {
        for (int i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 0.9f + 0.2f);
            int side = i % 3 == 2 ? -1 : 1;
            m.Ball(cos * radius * 0.74f, middle + sin * radius * 0.74f, side * thickness / 2, size, size, size * 0.6f, colours[i % colours.Length], 0);
        }
    }
}
