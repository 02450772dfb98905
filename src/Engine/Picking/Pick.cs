using System.Numerics;
using Velmor.Engine.Rendering;

namespace Velmor.Engine.Picking;

/// <summary>What a ray met first.</summary>
public readonly record struct PickHit(Collider Collider, Vector3 Place, float Distance);

/// <summary>Finds what the player points at.</summary>
public static class Pick
{
    /// <param name="layers">The node layers that count, a bit each; all by default.</param>
    /// <param name="tag">Only nodes with this tag.</param>
    public static PickHit? First(Ray ray, int layers = -1, string? tag = null)
    {
        PickHit? first = null;
        List<Collider>? modelled = null;
        foreach (var collider in Collider.Shown)
        {
            if ((layers >> collider.Node.Layer & 1) == 0 || tag is not null && collider.Node.Tag != tag)
                continue;
            if (collider.Distance(ray) is not { } distance)
                continue;
            if (!(first?.Distance <= distance))
                first = new(collider, ray.At(distance), distance);
            if (collider.Model is not null)
                (modelled ??= []).Add(collider);
        }
        // The air around a tall model does not hide the model that shows through it. Faces are many: they are asked only where there is a choice.
        return first?.Collider.Model is not null && modelled is { Count: > 1 } ? Seen(ray, modelled) ?? first : first;
    }

    private static PickHit? Seen(Ray ray, List<Collider> colliders)
    {
        PickHit? seen = null;
        foreach (var collider in colliders)
        {
            if (collider.DistanceToModel(ray) is { } distance && !(seen?.Distance <= distance))
                seen = new(collider, ray.At(distance), distance);
        }
        return seen;
    }

    /// <summary>What shows at a pixel of the window, as the main camera sees it.</summary>
    public static PickHit? AtPixel(Vector2 pixel, int layers = -1, string? tag = null) =>
        Camera.Main is { } camera ? First(camera.ScreenToRay(pixel), layers, tag) : null;
}
