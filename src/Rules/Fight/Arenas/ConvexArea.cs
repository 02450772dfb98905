using System.Numerics;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>A convex piece of ground that cannot be walked on, as the half planes that enclose it.</summary>
internal sealed class ConvexArea
{
    private readonly Vector2[] _normals;
    private readonly float[] _reaches;
    private readonly bool[] _isShore;

    /// <param name="corners">The outline, in either direction.</param>
    /// <param name="shores">Whether the edge behind each corner leads to walkable ground; null when all do.</param>
    public ConvexArea(IReadOnlyList<Vector2> corners, IReadOnlyList<bool>? shores = null)
    {
        int count = corners.Count;
        float twiceArea = 0;
        for (int i = 0; i < count; i++)
            twiceArea += Cross(corners[i], corners[(i + 1) % count]);
        Corners = corners;
        _normals = new Vector2[count];
        _reaches = new float[count];
        _isShore = new bool[count];
        for (int i = 0; i < count; i++)
        {
            var along = Vector2.Normalize(corners[(i + 1) % count] - corners[i]);
            _normals[i] = twiceArea > 0 ? new(along.Y, -along.X) : new(-along.Y, along.X);
            _reaches[i] = Vector2.Dot(_normals[i], corners[i]);
            _isShore[i] = shores?[i] ?? true;
        }
    }

    public IReadOnlyList<Vector2> Corners { get; }

    /// <summary>The corner moved outwards so that it keeps a distance from both edges.</summary>
    public Vector2 CornerOutside(int corner, float distance)
    {
        var before = _normals[(corner + _normals.Length - 1) % _normals.Length];
        var after = _normals[corner];
        return Corners[corner] + (before + after) * (distance / (1 + Vector2.Dot(before, after)));
    }

    public bool Contains(Vector2 point, float margin)
    {
        for (int i = 0; i < _normals.Length; i++)
        {
            if (Vector2.Dot(_normals[i], point) >= _reaches[i] + margin)
                return false;
        }
        return true;
    }

    /// <summary>Moves a point inside to the nearest shore.</summary>
    public Vector2 PushOut(Vector2 point, float margin)
    {
        float shortest = float.MaxValue;
        var way = Vector2.Zero;
        for (int i = 0; i < _normals.Length; i++)
        {
            float depth = _reaches[i] + margin - Vector2.Dot(_normals[i], point);
            if (_isShore[i] && depth < shortest)
            {
                shortest = depth;
                way = _normals[i] * depth;
            }
        }
        return point + way;
    }

    /// <summary>Whether the straight way between two points leads through the area, widened by a margin.</summary>
    public bool Blocks(Vector2 from, Vector2 to, float margin)
    {
        float enters = 0, leaves = 1;
        var way = to - from;
        for (int i = 0; i < _normals.Length; i++)
        {
            float outside = Vector2.Dot(_normals[i], from) - _reaches[i] - margin;
            float change = Vector2.Dot(_normals[i], way);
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
