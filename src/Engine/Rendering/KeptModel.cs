/*
 * Snapshots what a view looked like, so that comparing the two later tells whether what was drawn
 * is out of date.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Engine.Rendering;

/// <summary>A model of the scenery as it was when it was last drawn.</summary>
internal sealed record KeptModel(Mesh Mesh, Matrix4x4 World, Vector4 Tint, int Layer, ModelRole Role)
{
    public Bounds Bounds { get; } = Mesh.Bounds.Transform(World);

    public static KeptModel? Of(ModelView view) =>
        view.Mesh is { } mesh ? new(mesh, view.Node.WorldMatrix, view.Tint, view.Node.Layer, view.Role) : null;

    /// <summary>
    /// The mesh is compared by reference, so changes inside the same mesh go unnoticed.
    /// </summary>
    public bool Shows(ModelView view) =>
        ReferenceEquals(Mesh, view.Mesh) && World == view.Node.WorldMatrix && Tint == view.Tint && Layer == view.Node.Layer && Role == view.Role;
}
