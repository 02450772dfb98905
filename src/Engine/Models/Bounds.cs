/*
 * Measures a box by widening a minimum and a maximum over points, be they a mesh's vertices or the
 * moved corners of another box.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>The upright box around something.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    public static Bounds Around(ReadOnlySpan<MeshVertex> vertices)
    {
        // No vertices give a box of no size at the origin.
        if (vertices.IsEmpty)
            return default;
        var (min, max) = (vertices[0].Position, vertices[0].Position);
        foreach (ref readonly var vertex in vertices)
        {
            min = Vector3.Min(min, vertex.Position);
            max = Vector3.Max(max, vertex.Position);
        }
        return new(min, max);
    }

    /// <summary>The upright box around this box after it was moved, turned or scaled.</summary>
    public Bounds Transform(in Matrix4x4 matrix)
    {
        // Starts inside out, so that the first corner replaces both.
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        for (int corner = 0; corner < 8; corner++)
        {
            // Each bit of the number picks one axis: corner 5 is Max.X, Min.Y, Max.Z. A turn can
            // make any corner the outermost.
            var point = Vector3.Transform(new Vector3(
                (corner & 1) == 0 ? Min.X : Max.X, (corner & 2) == 0 ? Min.Y : Max.Y, (corner & 4) == 0 ? Min.Z : Max.Z), matrix);
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return new(min, max);
    }
}
