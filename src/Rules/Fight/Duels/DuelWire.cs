/*
 * Turns places, facings and times of a distant fight into the form they travel in and back. Ground
 * vectors carry their Y in the wire's z, TurnOf shrinks a facing to whole degrees, and times
 * become culture-independent text.
 */
using System.Globalization;
using System.Numerics;
using Velmor.Rules.Records;

namespace Velmor.Rules.Fight.Duels;

/// <summary>How places, directions and times of a fight travel.</summary>
internal static class DuelWire
{
    /// <summary>
    /// Exclusive limit for x and z; NaN fails the comparison too, so Ground throws for it.
    /// </summary>
    private const float Farthest = 1000;

    public static WireVector Write(Vector3 place) => new(MathF.Round(place.X, 2), MathF.Round(place.Y, 2), MathF.Round(place.Z, 2));

    public static WireVector Write(Vector2 ground) => new(ground.X, 0, ground.Y);

    public static Vector3 Read(WireVector place) => new(place.x, place.y, place.z);

    /// <exception cref="FormatException">No fight reaches that far.</exception>
    public static Vector2 Ground(WireVector place) => MathF.Abs(place.x) < Farthest && MathF.Abs(place.z) < Farthest
        ? new(place.x, place.z)
        : throw new FormatException($"Nobody fights at {place}.");

    /// <summary>
    /// Degrees count from +Y towards +X: (1, 0) gives 90, and FacingOf(90) leads back to about (1,
    /// 0).
    /// </summary>
    public static float TurnOf(Vector2 facing) => MathF.Round(MathF.Atan2(facing.X, facing.Y) * 180 / MathF.PI);

    public static Vector2 FacingOf(float turn)
    {
        var (x, y) = MathF.SinCos(turn * MathF.PI / 180);
        return new(x, y);
    }

    public static string Write(double seconds) => seconds.ToString("0.##", CultureInfo.InvariantCulture);

    public static double Seconds(string text) => double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);
}
