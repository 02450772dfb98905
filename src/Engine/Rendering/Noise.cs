/*
 * Fills a square of 256 by 256 pixels with a pattern for each of three colour channels and hands
 * it to the graphics card as a repeating texture. Create asks Clouds, CellEdges and Smooth for a
 * value at each pixel, and Byte cuts it to a channel's range. They all rest on Random, which
 * hashes a grid point and a seed, so each start gives the same picture. Wrap closes the seams:
 * grid points beyond one edge take the numbers of those at the opposite edge.
 */
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>A picture of randomness that repeats without seams: red soft clouds, green the edges of cells, blue fine grain.</summary>
/// <remarks>The first frame waits for it, so its loops are compiled for speed at once. The other processors are busy with the first scene.</remarks>
internal static class Noise
{
    private const int Size = 256, Cells = 9;

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static unsafe GpuTexture Create(GL gl)
    {
        byte[] pixels = new byte[Size * Size * 4];
        for (int y = 0; y < Size; y++)
        {
            for (int x = 0; x < Size; x++)
            {
                float u = (float)x / Size, v = (float)y / Size;
                int at = (y * Size + x) * 4;
                pixels[at] = Byte(Clouds(u, v));
                pixels[at + 1] = Byte(CellEdges(u * Cells, v * Cells));
                pixels[at + 2] = Byte(Smooth(u * 32, v * 32, 32, 9) * 0.6f + Smooth(u * 64, v * 64, 64, 11) * 0.4f);
                pixels[at + 3] = 255;
            }
        }
        fixed (byte* first = pixels)
            return GpuTexture.Colour(gl, Size, Size, first, repeat: true);
    }

    private static byte Byte(float value) => (byte)Math.Clamp(value * 255, 0, 255);

    private static float Clouds(float u, float v)
    {
        float sum = 0, strength = 0.5f;
        for (int octave = 0; octave < 4; octave++, strength /= 2)
        {
            int period = 4 << octave;
            sum += strength * Smooth(u * period, v * period, period, octave);
        }
        // The strengths add up to 0.9375, so the sum lies around 0.47; it is moved to 0.5 and
        // spread. A sum of 0 becomes about -0.25, which Byte cuts to 0.
        return (sum - 0.47f) * 1.6f + 0.5f;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float CellEdges(float x, float y)
    {
        float nearest = 9, second = 9;
        for (int row = -1; row <= 1; row++)
        {
            for (int column = -1; column <= 1; column++)
            {
                int cellX = (int)x + column, cellY = (int)y + row;
                // A point lies in its own cell but takes its random numbers from the wrapped one:
                // cell -1, left of the picture, repeats the point of cell 8.
                float dx = cellX + Random(Wrap(cellX, Cells), Wrap(cellY, Cells), 77) - x, dy = cellY + Random(Wrap(cellX, Cells), Wrap(cellY, Cells), 78) - y;
                float distance = MathF.Sqrt(dx * dx + dy * dy);
                if (distance < nearest)
                    (nearest, second) = (distance, nearest);
                else if (distance < second)
                    second = distance;
            }
        }
        // Halfway between two points both distances are equal and this is 1; from a difference of
        // about 0.53 on it is 0.
        return 1 - Math.Clamp((second - nearest) * 1.9f, 0, 1);
    }

    /// <summary>Random numbers on a grid, blended softly between its points.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float Smooth(float x, float y, int period, int seed)
    {
        int left = (int)x, top = (int)y;
        float across = x - left, down = y - top;
        across *= across * (3 - 2 * across);
        down *= down * (3 - 2 * down);
        float At(int column, int row) => Random(Wrap(left + column, period), Wrap(top + row, period), seed);
        return (At(0, 0) * (1 - across) + At(1, 0) * across) * (1 - down) + (At(0, 1) * (1 - across) + At(1, 1) * across) * down;
    }

    /// <summary>
    /// The remainder keeps its sign in C#: -1 % 9 is -1, and adding the period makes it 8.
    /// </summary>
    private static int Wrap(int value, int period) => (value % period + period) % period;

    private static float Random(int x, int y, int seed)
    {
        uint hash = unchecked((uint)(x * 374761393 + y * 668265263 + seed * 1274126177));
        hash = (hash ^ (hash >> 13)) * 1274126177;
        // 24 bits fit a float exactly, so the result stays below 1.
        return ((hash ^ (hash >> 16)) & 0xFFFFFF) / 16777216f;
    }
}
