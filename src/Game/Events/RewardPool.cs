/*
 * Builds bags of rewards for the monster islands and draws from them at random. A generator picks
 * a row of ids, lets Of turn them into rewards that share one pair of amounts, and passes that
 * pool to GetRewards. Of makes a new list at each call, so drawing uses up that list and leaves
 * the static tables whole.
 */
namespace Zurazar;

/// <summary>A named bag of things from which rewards are drawn, each at most once.</summary>
public sealed class RewardPool
{
    private static readonly int[][] s_fights =
    [
        [101, 201, 202, 203, 211, 213, 214, 221, 222, 241],
        [102, 104, 109, 110, 224],
        [103, 112, 106, 112, 214, 223],
        [111, 118, 120, 119, 105, 107, 108, 115, 217, 227, 250, 251, 252, 253, 270, 271, 272, 273],
        [116, 117, 215, 216, 226, 228, 229, 230, 242, 121, 122, 123, 124, 125],
    ];

    /// <summary>
    /// Belongs to s_fights row by row: difficulty 1 reads index 0 of both, difficulty 5 index 4, so
    /// the two must stay equally long.
    /// </summary>
    private static readonly (int Min, int Max)[] s_fightAmounts = [(5, 1), (8, 2), (10, 2), (13, 3), (15, 4)];

    private static readonly int[][] s_specials = [[404], [401], [412], [407, 415], [411, 404]];

    private static readonly int[] s_volcano = [410, 413, 406, 402, 404];

    /// <summary>
    /// The ids from 6101 to 6130 without seven of them, which leaves 23.
    /// </summary>
    private static readonly int[] s_units = [.. Enumerable.Range(6101, 30).Except([6116, 6117, 6118, 6123, 6124, 6126, 6127])];

    public string name { get; init; } = "";

    public List<Reward> pool { get; init; } = [];

    /// <summary>What defeated monsters leave behind.</summary>
    /// <param name="difficulty">From 1 to 5; there is nothing for any other.</param>
    public static RewardPool GenerateMonsterIslandRewards(int howMany, int difficulty) => difficulty is < 1 or > 5
        ? new()
        : GetRewards(howMany, Of($"Monster Fight {difficulty} Reward Pool", s_fights[difficulty - 1], s_fightAmounts[difficulty - 1]));

    /// <summary>
    /// The volcano is asked about first, so there the difficulty plays no part.
    /// </summary>
    public static RewardPool GenerateMonsterIslandSpecialRewards(int howMany, int difficulty, bool isVolcanoIsland) =>
        isVolcanoIsland ? GetRewards(howMany, Of("special item Pool", s_volcano, (11, 1)))
        : difficulty is < 1 or > 5 ? new()
        : GetRewards(howMany, Of("special item Pool", s_specials[difficulty - 1], (1, 1)));

    public static RewardPool GenerateMonsterIslandUnitRewards(int howMany) => GetRewards(howMany, Of("Unit Pool", s_units, (1, 5)));

    /// <summary>Draws from a pool, which loses what was drawn; one that holds too little is given as a whole.</summary>
    public static RewardPool GetRewards(int howMany, RewardPool whichPool)
    {
        // The new pool holds the same list, not a copy: a later change to one shows in the other.
        if (whichPool.pool.Count < howMany)
            return new() { name = "Automatically Created Pool", pool = whichPool.pool };
        // If exactly howMany are left, they come out in random order and the source ends empty;
        // zero gives an empty pool.
        var drawn = new RewardPool { name = whichPool.name };
        for (int i = 0; i < howMany; i++)
        {
            var reward = whichPool.pool[Random.Shared.Next(whichPool.pool.Count)];
            // Must happen before the next round, which draws from the shorter list and so cannot
            // meet this entry again.
            whichPool.pool.Remove(reward);
            drawn.Add(reward);
        }
        return drawn;
    }

    public void Add(Reward reward) => pool.Add(reward);

    private static RewardPool Of(string name, int[] ids, (int Min, int Max) amounts) =>
        new() { name = name, pool = [.. ids.Select(id => new Reward(id, amounts.Min, amounts.Max))] };

    public sealed record Reward(int id, int minAmount = 0, int maxAmount = 1000);
}
