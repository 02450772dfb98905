using System.Numerics;

namespace Velmor.Rules.Fight;

internal static class Compass
{
    /// <summary>
    /// The direction at an angle. Computed in double precision and rounded, since the last bits of sine and cosine differ
    /// between systems, and a fight must not.
    /// </summary>
    public static Vector2 Direction(float angle)
    {
        var (sin, cos) = Math.SinCos(angle);
        return new((float)cos, (float)sin);
    }
}
