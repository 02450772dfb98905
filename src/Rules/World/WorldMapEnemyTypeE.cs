namespace Velmor.Rules.World;

/// <summary>Who waits on the world map. Stored as numbers.</summary>
public enum WorldMapEnemyTypeE
{
    SHIP = 0,
    MONSTERISLAND = 1,
    PLAYERISLAND = 2,
}
