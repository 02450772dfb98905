namespace Velmor.Rules.Fight;

/// <summary>Draws the cards of opponents that nobody authored. Better opponents have more kinds to choose from.</summary>
public static class BotDeck
{
    private const int MostDifficult = 8;

    public static readonly int[] FirstKinds = [6101, 6104, 6105, 6110];
    private static readonly int[] s_addedKinds = [6102, 6114, 6107, 6122, 6121, 6106, 6103, 6111];

    public static List<int> Draw(int difficulty, FightRandom random)
    {
        List<int> kinds = [.. FirstKinds, .. s_addedKinds.Take(Math.Min(difficulty, MostDifficult))];
        random.Shuffle(kinds);
        return [.. kinds.Take(DeckRules.MostUnits)];
    }

    /// <summary>Cards with their levels, for whoever is on a level himself.</summary>
    public static List<(int Kind, int Level)> DrawFor(int playerLevel, FightRandom random) =>
        [.. Draw(playerLevel, random).Select(kind => (kind, random.Below(playerLevel)))];
}
