namespace Velmor.Engine.Models;

/// <summary>Where a face takes its colour from.</summary>
public enum Surface : byte
{
    /// <summary>From its corners.</summary>
    Plain,

    /// <summary>From the painting of the ground, looked up from above.</summary>
    Ground,

    /// <summary>From its corners; light falls past it, so that nothing below stands in the dark.</summary>
    Leaf,
}
