using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>The light of a scene. Colours are linear and may be brighter than 1.</summary>
public sealed class Sun : Component
{
    internal static readonly Sun Default = new();

    /// <summary>From the scene towards the sun.</summary>
    public Vector3 Direction { get; set; } = Vector3.Normalize(new(-0.62f, 1, 0.42f));

    public Vector3 Colour { get; set; } = new(1.78f, 1.42f, 0.98f);

    public Vector3 Sky { get; set; } = new(0.42f, 0.52f, 0.78f);

    /// <summary>What the ground throws back from below.</summary>
    public Vector3 Bounce { get; set; } = new(0.40f, 0.31f, 0.29f);

    /// <summary>A bright seam where things turn away from the camera.</summary>
    public Vector3 Rim { get; set; } = new(0.55f, 0.60f, 0.62f);

    protected internal override void OnShown() => Stage.Suns.Add(this);

    protected internal override void OnHidden() => Stage.Suns.Remove(this);
}
