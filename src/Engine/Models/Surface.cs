namespace Velmor.Engine.Models;

/// <summary>Where a face takes its colour from.</summary>
public enum Surface : byte
{
    /// <summary>From its corners.</summary>
    Plain,

    /// <summary>From the painting of the ground, looked up from above.</summary>
    Ground,
}
