namespace Velmor.Rules.World;

/// <summary>Where a ship patrols to: rows run to the right, columns upwards. Stored as numbers.</summary>
public enum MoveDirection
{
    none = 0,
    left = 1,
    right = 2,
    up = 3,
    down = 4,
}
