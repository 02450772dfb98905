namespace Velmor.Art;

/// <summary>Figures turn only part of the way towards where they walk, so that their faces stay in view.</summary>
public static class Facing
{
    public const float Share = 0.62f;
}
