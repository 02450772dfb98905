using Velmor.Rules.Entities;

namespace Velmor.Rules.Quests;

/// <summary>
/// Tokens that mark a player's first piece of something. Quests name the token where an amount would not do: the goods
/// may be gone again, and a starting stock must not count.
/// </summary>
public static class ProductTokens
{
    /// <summary>In this order: where two tokens stand for the same thing, the first is its own.</summary>
    public static readonly IReadOnlyList<(int Token, int Entity)> All =
    [
        (3324, 109), (3325, 222), (3326, 213), (3327, 102), (3328, 110), (3329, 224), (3330, 104),
        (3331, 106), (3332, 223), (3333, 112), (3334, 231), (3335, 103), (3336, 118), (3337, 217),
        (3338, 119), (3339, 120), (3340, 212), (3341, 233), (3342, 114), (3343, 227), (3344, 214),
        (3345, 242), (3346, 105), (3347, 107), (3348, 108), (3349, 225), (3350, 116), (3351, 234),
        (3352, 113), (3353, 117), (3354, 121), (3355, 122), (3356, 123), (3357, 6113), (3358, 6112),
        (3383, 243), (3389, 101), (3390, 221), (3391, 211), (3392, 6101), (TokenIds.TokenPirateFought, 6101), (TokenIds.TokenShowPirate, 6101),
        (TokenIds.TokenIntroduceRaddish, 3001), (TokenIds.TokenBuildSecondMill, BuildingIds.Mill),
        (3411, 6001), (3412, 6002), (3413, 6003), (3414, 6004), (3415, 6005),
        (3416, 6006), (3417, 6007), (3418, 6008), (3419, 6009), (3420, 6010), (3421, 6011), (3422, 6012),
        (3423, 6013), (3424, 6014), (3425, 6015), (3426, 6016), (3427, 6017), (3428, 6018),
    ];

    /// <summary>What a token stands for; any other id stands for itself.</summary>
    public static int ProductOf(int token) => All.FirstOrDefault(entry => entry.Token == token) is { Entity: > 0 } known ? known.Entity : token;

    /// <summary>The token of a product, or the product's own id if it has none.</summary>
    public static int TokenOf(int product) => All.FirstOrDefault(entry => entry.Entity == product) is { Token: > 0 } known ? known.Token : product;
}
