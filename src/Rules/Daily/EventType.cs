namespace Zurazar;

/// <summary>The kinds of daily events. One of each runs at a time.</summary>
public enum EventType
{
    ERR = -1,
    ITEM = 1,
    MARKET = 2,
    FIGHT = 3,
    ISLAND = 4,
    SHIP = 5,
    UNDERGROUND = 6,
}
