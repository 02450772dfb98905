/*
 * Builds unit spheres by dividing an icosahedron. Asking for a detail runs Divide, which asks
 * OfDetail for the next coarser one, down to the icosahedron at 0. Each result is made once and
 * kept, so callers share the same arrays and must not write to them.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>Unit balls of near-equal triangles, each detail made from the one before.</summary>
internal static class Sphere
{
    /// <summary>
    /// The index is the detail, 0 to 4, with 20, 80, 320, 1280 and 5120 triangles.
    /// </summary>
    private static readonly Lazy<(Vector3[] Points, int[] Faces)>[] s_details =
        [new(Icosahedron), new(() => Divide(0)), new(() => Divide(1)), new(() => Divide(2)), new(() => Divide(3))];

    public static (Vector3[] Points, int[] Faces) OfDetail(int detail) => s_details[detail].Value;

    private static (Vector3[], int[]) Icosahedron()
    {
        float t = (1 + MathF.Sqrt(5)) / 2;
        Vector3[] points =
        [
            new(-1, t, 0), new(1, t, 0), new(-1, -t, 0), new(1, -t, 0), new(0, -1, t), new(0, 1, t),
            new(0, -1, -t), new(0, 1, -t), new(t, 0, -1), new(t, 0, 1), new(-t, 0, -1), new(-t, 0, 1),
        ];
        int[] faces =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        return (Array.ConvertAll(points, Vector3.Normalize), faces);
    }

    private static (Vector3[], int[]) Divide(int detail)
    {
        var (coarse, faces) = OfDetail(detail);
        var points = coarse.ToList();
        var halves = new Dictionary<(int, int), int>();
        var finer = new List<int>(faces.Length * 4);

        int Between(int a, int b)
        {
            // Neighbouring triangles run along their shared edge in opposite directions; sorting
            // the ends lets both find the same midpoint, so no point is doubled.
            var edge = a < b ? (a, b) : (b, a);
            if (halves.TryGetValue(edge, out int half))
                return half;
            points.Add(Vector3.Normalize(points[a] + points[b]));
            return halves[edge] = points.Count - 1;
        }

        for (int i = 0; i < faces.Length; i += 3)
        {
            int a = faces[i], b = faces[i + 1], c = faces[i + 2];
            int ab = Between(a, b), bc = Between(b, c), ca = Between(c, a);
            // Three corner triangles and the middle one, wound the same way round as the old face.
            finer.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
        }
        return ([.. points], [.. finer]);
    }
}
