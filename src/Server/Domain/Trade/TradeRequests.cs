using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>What merchants ask for: first the authored requests, then whatever comes to their mind. They only want what the player can make.</summary>
public static class TradeRequests
{
    private const int MostAtOnce = 6;

    private static readonly int[] s_materials = [201, 202, 203], s_armyGoods = [201, 202, 203, 241];
    private static readonly int[] s_recruits = [6101, 6119, 6102, 6121], s_veterans = [6103, 6122, 6104, 6114, 6106];
    private static readonly int[] s_spells = [6005, 6006, 6009, 6016];

    /// <param name="given">The authored ones that the player has had; grows by those of this visit.</param>
    /// <param name="purse">Gold that there is for made-up ones.</param>
    public static List<NpcTraderT> Next(Turn turn, TraderType type, ISet<int> given, int purse)
    {
        var authored = turn.Content.TradeRequests.Values
            .Where(request => request.type == type && !given.Contains(request.id) && request.request.All(item => CanMake(turn, item.id)))
            .Take(MostAtOnce).ToList();
        given.UnionWith(authored.Select(request => request.id));
        // Numbers of their own, beyond those of the authored ones.
        if (authored.Count > 0)
            return authored;
        var madeUp = new List<NpcTraderT>();
        for (int number = 1; number <= MostAtOnce; number++)
            madeUp.Add(MakeUp(turn, type, number, ref purse));
        return madeUp;
    }

    private static NpcTraderT MakeUp(Turn turn, TraderType type, int number, ref int purse)
    {
        var reward = type == TraderType.food ? FoodGiven(turn) : ArmyGiven(turn);
        int gold = reward.Where(item => item.id == EntityIds.Gold).Sum(item => item.amount);
        if (gold > purse)
            reward = [.. reward.Where(item => item.id != EntityIds.Gold)];
        else
            purse -= gold;
        return new()
        {
            id = -number,
            type = type,
            request = type == TraderType.food ? FoodWanted(turn) : ArmyWanted(turn),
            reward = reward,
        };
    }

    private static Item[] FoodWanted(Turn turn) =>
        [Some(turn, Draw(turn, s_materials.Where(id => CanMake(turn, id)), 101), 10, 39), Some(turn, Draw(turn, Products(turn), 211), 1, 3)];

    private static Item[] FoodGiven(Turn turn) =>
    [
        Some(turn, Draw(turn, Products(turn), 211), 1, 3),
        Some(turn, EntityIds.Experience, 25, 25),
        Some(turn, KingSoup.Id, 1, 5),
        Some(turn, EntityIds.Gold, 650, 1149),
    ];

    private static Item[] ArmyWanted(Turn turn) =>
    [
        Some(turn, Draw(turn, s_armyGoods.Where(id => CanMake(turn, id)), 101), 10, 39),
        Some(turn, Draw(turn, s_recruits.Where(id => CanMake(turn, id)), s_recruits[0]), 3, 10),
    ];

    private static Item[] ArmyGiven(Turn turn) =>
    [
        Some(turn, Draw(turn, s_veterans.Where(id => CanMake(turn, id)), 6104), 3, 5),
        Some(turn, Draw(turn, s_spells, s_spells[0]), 3, 5),
        Some(turn, EntityIds.Experience, 40, 40),
    ];

    private static IEnumerable<int> Products(Turn turn) => turn.Player.Recipes.Select(recipe => turn.Content.Recipes.GetValueOrDefault(recipe)?.product.id ?? 0)
        .Where(product => EntityKinds.Of(product) == ItemTypeE.PRODUCT && CanMake(turn, product));

    private static bool CanMake(Turn turn, int id) => Production.CanMake(turn, id);

    private static int Draw(Turn turn, IEnumerable<int> choice, int otherwise) =>
        choice.ToArray() is { Length: > 0 } ids ? ids[turn.Luck.Next(ids.Length)] : otherwise;

    private static Item Some(Turn turn, int id, int least, int most) => new() { id = id, amount = turn.Luck.Next(least, most + 1) };
}
