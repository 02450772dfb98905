namespace Velmor.Rules.World;

/// <summary>When pirates come to the village, and how much they may carry off.</summary>
public static class RaidRules
{
    public const int VisitSeconds = 86400;

    /// <summary>The furthest ahead that anybody calls them.</summary>
    public const int LongestWait = 5 * 86400;

    /// <summary>Whoever is fighting them when they want to leave may end the fight: they wait so long, which is enough for the longest one.</summary>
    public const int FightSeconds = 1200;

    /// <summary>
    /// Measured for each level of the player, from 1: with it, an average player beats the cards that pirates draw in two of
    /// three fights or a little more. On levels 2 and 3 he wins most of them, but whoever never looks at the field loses one of three.
    /// </summary>
    private static readonly int[] s_startingEnergy = [5, 7, 5, 6, 6, 7, 8, 9, 10, 10];

    private const int WorthOfFirstHall = 100;

    /// <summary>A full defence keeps half of the loot at home.</summary>
    private const int GuardsToKeepAll = 20;

    /// <summary>The energy with which pirates go into a fight.</summary>
    public static int StartingEnergy(int playerLevel) => s_startingEnergy[Math.Clamp(playerLevel, 1, s_startingEnergy.Length) - 1];

    /// <summary>The most that the goods of one raid are worth in gold.</summary>
    /// <param name="hall">Level of the town hall, from 1.</param>
    /// <param name="guards">Places of the village's defence that are taken.</param>
    public static int LootValue(int hall, int guards) =>
        WorthOfFirstHall * hall * hall * (GuardsToKeepAll - Math.Clamp(guards, 0, Formations.Places)) / GuardsToKeepAll;
}
