namespace Velmor.Rules.World;

/// <summary>Where a ship patrols to: rows run to the right, columns upwards. Stored as numbers.</summary>
public enum MoveDirection
{
    none,
    left,
    right,
    up,
    down,
}
