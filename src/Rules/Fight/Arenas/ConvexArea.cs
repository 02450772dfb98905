using System.Numerics;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>A convex piece of ground that cannot be walked on, as the half planes that enclose it.</summary>
internal sealed class ConvexArea
{
    private readonly Vector2[] normals;
    private readonly float[] reaches;
    private readonly bool[] isShore;

    /// <param name="corners">The outline, in either direction.</param>
    /// <param name="shores">Whether the edge behind each corner leads to walkable ground; null when all do.</param>
    public ConvexArea(IReadOnlyList<Vector2> corners, IReadOnlyList<bool>? shores = null)
    {
        int count = corners.Count;
        float twiceArea = 0;
        for (int i = 0; i < count; i++)
            twiceArea += Cross(corners[i], corners[(i + 1) % count]);
        Corners = corners;
        normals = new Vector2[count];
        reaches = new float[count];
        isShore = new bool[count];
        for (int i = 0; i < count; i++)
        {
            var along = Vector2.Normalize(corners[(i + 1) % count] - corners[i]);
            normals[i] = twiceArea > 0 ? new(along.Y, -along.X) : new(-along.Y, along.X);
            reaches[i] = Vector2.Dot(normals[i], corners[i]);
            isShore[i] = shores?[i] ?? true;
        }
    }

    public IReadOnlyList<Vector2> Corners { get; }

    /// <summary>The corner moved outwards so that it keeps a distance from both edges.</summary>
    public Vector2 CornerOutside(int corner, float distance)
    {
        var before = normals[(corner + normals.Length - 1) % normals.Length];
        var after = normals[corner];
        return Corners[corner] + (before + after) * (distance / (1 + Vector2.Dot(before, after)));
    }

    public bool Contains(Vector2 point, float margin)
    {
        for (int i = 0; i < normals.Length; i++)
        {
            if (Vector2.Dot(normals[i], point) >= reaches[i] + margin)
                return false;
        }
        return true;
    }

    /// <summary>Moves a point inside to the nearest shore.</summary>
    public Vector2 PushOut(Vector2 point, float margin)
    {
        float shortest = float.MaxValue;
        var way = Vector2.Zero;
        for (int i = 0; i < normals.Length; i++)
        {
            float depth = reaches[i] + margin - Vector2.Dot(normals[i], point);
            if (isShore[i] && depth < shortest)
            {
                shortest = depth;
                way = normals[i] * depth;
            }
        }
        return point + way;
    }

    /// <summary>Whether the straight way between two points leads through the area, widened by a margin.</summary>
    public bool Blocks(Vector2 from, Vector2 to, float margin)
    {
        float enters = 0, leaves = 1;
        var way = to - from;
        for (int i = 0; i < normals.Length; i++)
        {
            float outside = Vector2.Dot(normals[i], from) - reaches[i] - margin;
            float change = Vector2.Dot(normals[i], way);
            if (MathF.Abs(change) < 1e-6f)
            {
                if (outside >= 0)
                    return false;
                continue;
            }
            float crossing = -outside / change;
            if (change > 0)
                leaves = MathF.Min(leaves, crossing);
            else
                enters = MathF.Max(enters, crossing);
            if (enters >= leaves)
                return false;
        }
        return true;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
