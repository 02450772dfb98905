using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Picking;

/// <summary>
/// A simple shape that can be pointed at. It lies in its node's space, so it moves, turns and grows with the node;
/// the node's layer and tag tell what it belongs to.
/// </summary>
public abstract class Collider : Component
{
    private static readonly List<Collider> s_shown = [];

    static Collider() => GameLoop.OnReset(s_shown.Clear);

    internal static IReadOnlyList<Collider> Shown => s_shown;

    public Vector3 Centre { get; set; }

    /// <summary>What is drawn inside the shape, in the node's space. Where two such shapes overlap, the one whose model shows is picked.</summary>
    public Mesh? Model { get; set; }

    protected internal override void OnShown() => s_shown.Add(this);

    protected internal override void OnHidden() => s_shown.Remove(this);

    /// <summary>How far along the ray it is hit.</summary>
    internal float? Distance(Ray ray)
    {
        if (!Matrix4x4.Invert(Node.WorldMatrix, out var toNode))
            return null; // Scaled to nothing.
        // The direction keeps its length in the world, so distances stay those of the world.
        return Hit(Vector3.Transform(ray.Origin, toNode) - Centre, Vector3.TransformNormal(ray.Direction, toNode));
    }

    /// <summary>How far along the ray the nearest face of its model is hit.</summary>
    internal float? DistanceToModel(Ray ray)
    {
        if (Model is not { Vertices: var corners, Indices: var faces } || !Matrix4x4.Invert(Node.WorldMatrix, out var toNode))
            return null;
        var (origin, direction) = (Vector3.Transform(ray.Origin, toNode), Vector3.TransformNormal(ray.Direction, toNode));
        float? nearest = null;
        for (int i = 0; i < faces.Length; i += 3)
        {
            var corner = corners[faces[i]].Position;
            Vector3 one = corners[faces[i + 1]].Position - corner, other = corners[faces[i + 2]].Position - corner, from = origin - corner;
            Vector3 across = Vector3.Cross(direction, other), along = Vector3.Cross(from, one);
            // A face seen edge-on divides by zero, and fails the comparisons.
            float area = Vector3.Dot(one, across), u = Vector3.Dot(from, across) / area, v = Vector3.Dot(direction, along) / area;
            float distance = Vector3.Dot(other, along) / area;
            if (u >= 0 && v >= 0 && u + v <= 1 && distance >= 0 && !(nearest <= distance))
                nearest = distance;
        }
        return nearest;
    }

    /// <summary>How many directions away the shape around the origin is entered; null when it is missed.</summary>
    protected abstract float? Hit(Vector3 origin, Vector3 direction);

    private protected static float? HitSphere(Vector3 origin, Vector3 direction, float radius)
    {
        float a = direction.LengthSquared(), b = Vector3.Dot(origin, direction), c = origin.LengthSquared() - radius * radius;
        float root = b * b - a * c;
        if (root < 0)
            return null;
        float near = (-b - MathF.Sqrt(root)) / a, far = (-b + MathF.Sqrt(root)) / a;
        return far < 0 ? null : MathF.Max(0, near);
    }
}
