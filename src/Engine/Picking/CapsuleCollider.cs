/*
 * Tests a ray against the side of an upright cylinder and a sphere at each end, and keeps the
 * nearest hit.
 */
using System.Numerics;

namespace Velmor.Engine.Picking;

/// <summary>An upright post with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, the round parts included.</summary>
    public float Height { get; set; } = 2;

    protected override float? Hit(Vector3 origin, Vector3 direction)
    {
        // With the default sizes the centres of the ends lie at -0.5 and 0.5; a height below twice
        // the radius leaves just a sphere.
        float half = MathF.Max(0, Height / 2 - Radius);
        float? nearest = HitSide(origin, direction, half);
        foreach (float end in new[] { -half, half })
        {
            // The negated comparison also holds while nearest is null.
            if (HitSphere(origin - new Vector3(0, end, 0), direction, Radius) is { } hit && !(nearest <= hit))
                nearest = hit;
        }
        return nearest;
    }

    private float? HitSide(Vector3 origin, Vector3 direction, float half)
    {
        float a = direction.X * direction.X + direction.Z * direction.Z, b = origin.X * direction.X + origin.Z * direction.Z;
        float c = origin.X * origin.X + origin.Z * origin.Z - Radius * Radius, root = b * b - a * c;
        // A vertical ray can only meet the ends; a negative root means that it passes the post by.
        if (a < 1e-12f || root < 0)
            return null;
        float distance = (-b - MathF.Sqrt(root)) / a;
        return distance >= 0 && MathF.Abs(origin.Y + direction.Y * distance) <= half ? distance : null;
    }
}
