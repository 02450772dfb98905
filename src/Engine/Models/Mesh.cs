namespace Velmor.Engine.Models;

/// <summary>A finished, unchangeable shape. The renderer copies it to the graphics card when it is first drawn.</summary>
public sealed class Mesh(MeshVertex[] vertices, int[] indices, int[] shadowIndices)
{
    public MeshVertex[] Vertices { get; } = vertices;

    /// <summary>Three for each face that a camera can see.</summary>
    public int[] Indices { get; } = indices;

    /// <summary>Three for each face that can throw a shadow.</summary>
    public int[] ShadowIndices { get; } = shadowIndices;

    public Bounds Bounds { get; } = Bounds.Around(vertices);

    public int Triangles => Indices.Length / 3;
}
