using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>
/// The square of land that a scene plays on, centred on its node, with the painting that lies on it
/// (seen from above, far edge up). Shore, shading between things and sea foam are worked out for this square.
/// </summary>
public sealed class Ground : Component
{
    public float Size { get; set; } = 46;

    public GroundPainting? Painting { get; set; }

    /// <summary>The player comes back here: its pictures are kept while another scene shows.</summary>
    public bool IsHome { get; set; }

    /// <summary>Left, back and size, as shaders want it.</summary>
    internal Vector3 Area => new(Node.WorldPosition.X - Size / 2, Node.WorldPosition.Z - Size / 2, Size);

    protected internal override void OnShown() => Stage.Grounds.Add(this);

    protected internal override void OnHidden() => Stage.Grounds.Remove(this);
}
