/*
 * Builds a horizontal square once, at height 0 and reaching 90 units from the origin along X and
 * Z, and hands out that same mesh afterwards.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering;

/// <summary>A level square, larger than any view.</summary>
internal static class SeaPlane
{
    private const float Reach = 90;

    public static Mesh Mesh { get; } = Create();

    private static Mesh Create()
    {
        var builder = new MeshBuilder();
        builder.Quad(new(-Reach, 0, -Reach), new(Reach, 0, -Reach), new(Reach, 0, Reach), new(-Reach, 0, Reach), new Vector3(0, -9, 0), Rgb.White);
        return builder.Build();
    }
}
