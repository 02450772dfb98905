namespace Velmor.Engine.Rendering;

/// <summary>The soft shapes that effects are made of.</summary>
public enum SpriteShape
{
    /// <summary>Brightest in the middle.</summary>
    Glow,

    /// <summary>A small cloud.</summary>
    Puff,

    Ring,

    Disc,
}
