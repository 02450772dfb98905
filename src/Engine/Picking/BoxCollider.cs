/*
 * Finds where a ray enters a box around the origin by cutting it with the three pairs of opposite
 * faces.
 */
using System.Numerics;

namespace Velmor.Engine.Picking;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set; } = Vector3.One;

    protected override float? Hit(Vector3 origin, Vector3 direction)
    {
        // Starting at 0, a ray from inside hits at once and a box behind the ray is missed.
        float enter = 0, leave = float.MaxValue;
        for (int axis = 0; axis < 3; axis++)
        {
            float half = Size[axis] / 2;
            if (MathF.Abs(direction[axis]) < 1e-9f)
            {
                if (MathF.Abs(origin[axis]) > half)
                    return null;
                continue;
            }
            float one = (-half - origin[axis]) / direction[axis], other = (half - origin[axis]) / direction[axis];
            enter = MathF.Max(enter, MathF.Min(one, other));
            leave = MathF.Min(leave, MathF.Max(one, other));
        }
        return enter <= leave ? enter : null;
    }
}
