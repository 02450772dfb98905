/*
 * Passes the ray, already centred on the ball, to the shared sphere test.
 */
using System.Numerics;

namespace Velmor.Engine.Picking;

public sealed class SphereCollider : Collider
{
    public float Radius { get; set; } = 0.5f;

    protected override float? Hit(Vector3 origin, Vector3 direction) => HitSphere(origin, direction, Radius);
}
