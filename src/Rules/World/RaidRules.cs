namespace Velmor.Rules.World;

/// <summary>When pirates come to the village, and how much they may carry off.</summary>
public static class RaidRules
{
    public const int VisitSeconds = 86400;

    /// <summary>The furthest ahead that anybody calls them.</summary>
    public const int LongestWait = 5 * 86400;

    /// <summary>Whoever is fighting them when they want to leave may end the fight: they wait so long, which is enough for the longest one.</summary>
    public const int FightSeconds = 1200;

    private const int WorthOfFirstHall = 100;

    /// <summary>A full defence keeps half of the loot at home.</summary>
    private const int GuardsToKeepAll = 20;

    /// <summary>The most that the goods of one raid are worth in gold.</summary>
    /// <param name="hall">Level of the town hall, from 1.</param>
    /// <param name="guards">Places of the village's defence that are taken.</param>
    public static int LootValue(int hall, int guards) =>
        WorthOfFirstHall * hall * hall * (GuardsToKeepAll - Math.Clamp(guards, 0, Formations.Places)) / GuardsToKeepAll;
}
