using System.Numerics;
using System.Runtime.CompilerServices;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Engine.Rendering;

/// <summary>
/// The scenery's heights, seen from above. Blurred, they tell how shut in a place is (ambient shading);
/// the land's outline tells how far each place in the sea is from the shore.
/// Its loops are compiled for speed at once: the first island waits for them.
/// </summary>
internal sealed class HeightMap
{
    public const int Size = 512;
    private const float NoGround = -3;

    private readonly float _left, _back, _pixel;
    private readonly ParallelOptions _threads;
    private readonly float[] _heights = new float[Size * Size];
    private readonly float[] _land = new float[Size * Size];

    /// <param name="isAwaited">Uses all of the processor. Else nobody should notice: drawing needs it too.</param>
    public HeightMap(Vector3 area, bool isAwaited = true)
    {
        _threads = new() { MaxDegreeOfParallelism = isAwaited ? -1 : 1 };
        (_left, _back, _pixel) = (area.X, area.Y, area.Z / Size);
        Array.Fill(_heights, NoGround);
        Array.Fill(_land, NoGround);
    }

    public static float[] Measure(IEnumerable<KeptModel> models, Vector3 area, bool isAwaited)
    {
        var map = new HeightMap(area, isAwaited);
        foreach (var model in models)
            map.Add(model.Mesh, model.World, model.Role == ModelRole.Land);
        return map.ToValues();
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void Add(Mesh mesh, in Matrix4x4 place, bool isLand)
    {
        var points = new Vector3[mesh.Vertices.Length];
        for (int i = 0; i < points.Length; i++)
        {
            var point = Vector3.Transform(mesh.Vertices[i].Position, place);
            points[i] = new((point.X - _left) / _pixel, point.Y, (point.Z - _back) / _pixel);
        }
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            if (mesh.Vertices[mesh.Indices[i]].Surface == Surface.Leaf)
                continue;
            var (a, b, c) = (points[mesh.Indices[i]], points[mesh.Indices[i + 1]], points[mesh.Indices[i + 2]]);
            Fill(_heights, a, b, c);
            if (isLand)
                Fill(_land, a, b, c);
        }
    }

    /// <summary>Three values a point: the height around it, closely and widely, and the distance to the shore.</summary>
    public float[] ToValues()
    {
        float[] above = Array.ConvertAll(_heights, height => MathF.Max(0, height));
        float[] close = Blur(above, (int)(0.45f / _pixel)), wide = Blur(above, (int)(1.5f / _pixel));
        float[] shore = Blur(Distances(Array.ConvertAll(_land, height => height > 0.02f)), 2);
        float[] values = new float[Size * Size * 3];
        for (int i = 0; i < shore.Length; i++)
        {
            values[i * 3] = close[i];
            values[i * 3 + 1] = wide[i];
            values[i * 3 + 2] = shore[i] * _pixel;
        }
        return values;
    }

    /// <summary>Raises the map where the triangle lies above it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Fill(float[] map, Vector3 a, Vector3 b, Vector3 c)
    {
        float area = (b.Z - c.Z) * (a.X - c.X) + (c.X - b.X) * (a.Z - c.Z);
        if (area > -1e-6f)
            return; // Seen from below or edge-on.
        int fromX = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))), toX = Math.Min(Size - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)) + 1);
        int fromZ = Math.Max(0, (int)MathF.Min(a.Z, MathF.Min(b.Z, c.Z))), toZ = Math.Min(Size - 1, (int)MathF.Max(a.Z, MathF.Max(b.Z, c.Z)) + 1);
        for (int z = fromZ; z <= toZ; z++)
        {
            for (int x = fromX; x <= toX; x++)
            {
                float px = x + 0.5f - c.X, pz = z + 0.5f - c.Z;
                float shareA = ((b.Z - c.Z) * px + (c.X - b.X) * pz) / area, shareB = ((c.Z - a.Z) * px + (a.X - c.X) * pz) / area;
                float shareC = 1 - shareA - shareB;
                if (shareA < -0.01f || shareB < -0.01f || shareC < -0.01f)
                    continue;
                ref float height = ref map[z * Size + x];
                height = MathF.Max(height, shareA * a.Y + shareB * b.Y + shareC * c.Y);
            }
        }
    }

    /// <summary>Two box blurs in each direction, which come close to a soft one.</summary>
    private float[] Blur(float[] source, int radius)
    {
        float[] across = new float[source.Length], result = new float[source.Length];
        for (int pass = 0; pass < 2; pass++)
        {
            float[] from = pass == 0 ? source : result;
            Parallel.For(0, Size, _threads, row => BlurLine(from, across, row * Size, 1, radius));
            Parallel.For(0, Size, _threads, column => BlurLine(across, result, column, Size, radius));
        }
        return result;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void BlurLine(float[] from, float[] to, int start, int step, int radius)
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        float At(int i) => from[start + Math.Clamp(i, 0, Size - 1) * step];

        float sum = 0;
        for (int i = -radius; i <= radius; i++)
            sum += At(i);
        for (int i = 0; i < Size; i++)
        {
            to[start + i * step] = sum / (2 * radius + 1);
            sum += At(i + radius + 1) - At(i - radius);
        }
    }

    /// <summary>The exact distance of each point to the nearest marked one: one dimension after the other.</summary>
    private float[] Distances(bool[] marked)
    {
        float[] squares = Array.ConvertAll(marked, on => on ? 0 : 1e9f);
        Parallel.For(0, Size, _threads, column => SpreadLine(squares, column, Size));
        Parallel.For(0, Size, _threads, row => SpreadLine(squares, row * Size, 1));
        return Array.ConvertAll(squares, MathF.Sqrt);
    }

    /// <summary>Lower envelope of the parabolas that stand on each point (Felzenszwalb and Huttenlocher).</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void SpreadLine(float[] squares, int start, int step)
    {
        Span<float> heights = stackalloc float[Size], borders = stackalloc float[Size + 1];
        Span<int> feet = stackalloc int[Size];
        for (int i = 0; i < Size; i++)
            heights[i] = squares[start + i * step];
        int last = 0;
        (feet[0], borders[0], borders[1]) = (0, float.MinValue, float.MaxValue);
        for (int i = 1; i < Size; i++)
        {
            float border;
            while ((border = (heights[i] + i * i - heights[feet[last]] - feet[last] * feet[last]) / (2f * (i - feet[last]))) <= borders[last])
                last--;
            feet[++last] = i;
            (borders[last], borders[last + 1]) = (border, float.MaxValue);
        }
        int current = 0;
        for (int i = 0; i < Size; i++)
        {
            while (borders[current + 1] < i)
                current++;
            int away = i - feet[current];
            squares[start + i * step] = away * away + heights[feet[current]];
        }
    }
}
