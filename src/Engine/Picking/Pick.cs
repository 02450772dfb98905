using System.Numerics;
using Velmor.Engine.Rendering;

namespace Velmor.Engine.Picking;

/// <summary>What a ray met first.</summary>
public readonly record struct PickHit(Collider Collider, Vector3 Place, float Distance);

/// <summary>Finds what the player points at.</summary>
public static class Pick
{
    /// <summary>One bit for a node layer, to be combined with |.</summary>
    public static int Layer(int layer) => 1 << layer;

    /// <param name="layers">The node layers that count; all by default.</param>
    /// <param name="tag">Only nodes with this tag.</param>
    public static PickHit? First(Ray ray, int layers = -1, string? tag = null)
    {
        PickHit? first = null, seen = null;
        foreach (var collider in Collider.Shown)
        {
            if ((layers >> collider.Node.Layer & 1) == 0 || tag is not null && collider.Node.Tag != tag)
                continue;
            if (collider.Distance(ray) is not { } distance)
                continue;
            if (!(first?.Distance <= distance))
                first = new(collider, ray.At(distance), distance);
            if (collider.DistanceToModel(ray) is { } toModel && !(seen?.Distance <= toModel))
                seen = new(collider, ray.At(toModel), toModel);
        }
        // The air around a tall model does not hide the model that shows through it.
        return first?.Collider.Model is null ? first : seen ?? first;
    }

    /// <summary>What shows at a pixel of the window, as the main camera sees it.</summary>
    public static PickHit? AtPixel(Vector2 pixel, int layers = -1, string? tag = null) =>
        Camera.Main is { } camera ? First(camera.ScreenToRay(pixel), layers, tag) : null;
}
