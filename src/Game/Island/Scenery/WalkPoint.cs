using System.Numerics;

namespace Velmor.Island.Scenery;

public enum Door
{
    None,

    /// <summary>Who walks is not seen from here on.</summary>
    In,

    /// <summary>Who walks is seen again.</summary>
    Out,
}

/// <summary>A corner of a walk.</summary>
public readonly record struct WalkPoint(Vector2 Place, Door Door = Door.None);
