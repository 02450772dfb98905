using System.Numerics;

namespace Velmor.Island;

/// <summary>
/// The flat plane in which the island's view is measured: x to the right, y up, and a zoom that is half the height of
/// the view. Its place (0, 0) shows the middle of the town.
/// </summary>
public static class ViewPlane
{
    /// <summary>Length of one unit of the plane in the scene.</summary>
    private const float Unit = 0.3f;

    /// <summary>How steeply the camera looks down, as its sine and cosine.</summary>
    private static readonly (float Sin, float Cos) s_pitch = MathF.SinCos(41 * MathF.PI / 180);

    public static Vector2 FromScene(Vector3 place) => new Vector2(place.X, place.Y * s_pitch.Cos - place.Z * s_pitch.Sin) / Unit;

    /// <summary>The place at sea level, or at another height, that shows at a point of the plane.</summary>
    public static Vector3 ToScene(Vector2 point, float height = 0) => new(point.X * Unit, height, (height * s_pitch.Cos - point.Y * Unit) / s_pitch.Sin);

    /// <summary>The height of a camera's view at a zoom.</summary>
    public static float ToCameraHeight(float zoom) => zoom * 2 * Unit;
}
