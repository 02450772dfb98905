using System.Numerics;

namespace Velmor.Island;

/// <summary>
/// The part of the <see cref="ViewPlane"/> that is worth seeing. The view never leaves it, whatever the window's shape:
/// where the window is too wide for that, it comes closer.
/// </summary>
public sealed class ViewBounds
{
    public const float Nearest = 30, Farthest = 65;

    public Vector2 Least { get; set; } = new(-118, -52);
    public Vector2 Most { get; set; } = new(118, 64);

    public float HoldZoom(float zoom, float aspect)
    {
        var half = (Most - Least) / 2;
        float farthest = MathF.Min(Farthest, MathF.Min(half.Y, half.X / aspect));
        return Math.Clamp(zoom, MathF.Min(Nearest, farthest), farthest);
    }

    /// <param name="covered">
    /// The share of the window that a panel covers, as for <see cref="CameraMover.Covered"/>: what lies
    /// behind it may be anything.
    /// </param>
    public Vector2 Hold(Vector2 centre, float zoom, float aspect, float covered = 0)
    {
        var view = new Vector2(zoom * aspect, zoom);
        var (least, most, middle) = (Least + view, Most - view, (Least + Most) / 2);
        float beyond = 2 * view.X * covered;
        (least.X, most.X) = (least.X + MathF.Min(0, beyond), most.X + MathF.Max(0, beyond));
        return new(
            least.X > most.X ? middle.X : Math.Clamp(centre.X, least.X, most.X),
            least.Y > most.Y ? middle.Y : Math.Clamp(centre.Y, least.Y, most.Y));
    }
}
