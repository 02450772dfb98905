using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>Endless living water at height 0. Colours are linear and change with the distance to the shore.</summary>
public sealed class Sea : Component
{
    public Vector3 Deep { get; set; } = new(0.035f, 0.24f, 0.46f);

    public Vector3 Middle { get; set; } = new(0.05f, 0.48f, 0.62f);

    public Vector3 Shallow { get; set; } = new(0.30f, 0.80f, 0.74f);

    /// <summary>Waves that roll to the shore; rivers want few.</summary>
    public float Foam { get; set; } = 1;

    protected internal override void OnShown() => Stage.Seas.Add(this);

    protected internal override void OnHidden() => Stage.Seas.Remove(this);
}
