namespace Velmor.Rules.Village;

/// <summary>What a trade ship costs and carries, and how long it is under way.</summary>
public static class ShipRules
{
    /// <summary>In rubies.</summary>
    public const int Price = 50;
    public const int HighestLevel = 9;
    public const int TripSeconds = 60;

    /// <summary>Pieces that a level adds to the hold.</summary>
    public const int RoomALevel = 25;

    /// <param name="level">From 0.</param>
    public static int RoomOf(int level) => 50 + RoomALevel * level;

    /// <summary>Rubies for the step from a level to the next one.</summary>
    public static int UpgradePrice(int level) => Price * (level + 2);
}
