using System.Numerics;

namespace Velmor.Engine.Picking;

/// <summary>Endless ground, level in its node's space.</summary>
public sealed class PlaneCollider : Collider
{
    protected override float? Hit(Vector3 origin, Vector3 direction)
    {
        float distance = -origin.Y / direction.Y;
        return float.IsFinite(distance) && distance >= 0 ? distance : null;
    }
}
