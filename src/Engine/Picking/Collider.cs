using System.Numerics;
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
