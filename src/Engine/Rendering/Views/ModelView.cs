using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Views;

/// <summary>How a model takes part in the picture.</summary>
public enum ModelRole
{
    /// <summary>Drawn anew in each frame, over the scenery.</summary>
    Moving,

    /// <summary>Stands still: drawn once and kept, which makes it nearly free. It may still be moved or hidden now and then.</summary>
    Scenery,

    /// <summary>Scenery that ends the sea: foam runs along it.</summary>
    Land,

    /// <summary>Soft and white, without shadow.</summary>
    Cloud,
}

/// <summary>Draws a mesh at its node.</summary>
public sealed class ModelView : Component
{
    public Mesh? Mesh { get; set; }

    public ModelRole Role { get; set; }

    /// <summary>Poses the mesh's bones; only for moving models.</summary>
    public Skeleton? Skeleton { get; set; }

    public Motion Motion { get; set; }

    /// <summary>Covers the model with a colour; w is the share.</summary>
    public Vector4 Tint { get; set; }

    public float Opacity { get; set; } = 1;

    /// <summary>The dark line around figures that must be told from the ground.</summary>
    public bool Outlined { get; set; }

    public bool CastsShadow { get; set; } = true;

    /// <summary>The height of the ground below a moving model, if that is not its node's.</summary>
    public float? ShadowHeight { get; set; }

    internal bool IsKept => Role is ModelRole.Scenery or ModelRole.Land;

    protected internal override void OnShown() => Stage.Models.Add(this);

    protected internal override void OnHidden() => Stage.Models.Remove(this);
}
