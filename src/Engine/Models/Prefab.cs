using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>A shape ready to be placed in a scene, with the bones that move it and the parts that move by themselves.</summary>
public sealed record Prefab(Mesh Mesh, Skeleton? Skeleton, IReadOnlyList<(Matrix4x4 Place, LivePart Part)> LiveParts)
{
    public static Prefab From(Action<MeshBuilder> build, Skeleton? skeleton = null)
    {
        var builder = new MeshBuilder();
        build(builder);
        return builder.BuildPrefab(skeleton);
    }
}
