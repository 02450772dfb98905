using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>What merchants ask for: first the authored requests in their order, then whatever comes to their mind.</summary>
public static class TradeRequests
{
    public const int MostAtOnce = 6;

    private const int ThirdSpice = 2203, SomeExperience = 25, MoreExperience = 40;

    private static readonly int[] s_materials = [201, 202], s_moreMaterials = [201, 202, 203], s_armyGoods = [201, 202, 203, 241];
    private static readonly int[] s_recruits = [6101, 6119, 6102, 6121], s_veterans = [6103, 6122, 6104, 6114, 6106];
    private static readonly int[] s_spells = [6005, 6006, 6009, 6016];

    public static IEnumerable<NpcTraderT> Authored(Turn turn, TraderType type) =>
        turn.Content.TradeRequests.Values.Where(request => request.type == type);

    /// <param name="index">How many authored ones the player has had.</param>
    public static List<NpcTraderT> Next(Turn turn, TraderType type, int index)
    {
        List<NpcTraderT> authored = [.. Authored(turn, type).Skip(index).Take(MostAtOnce)];
        // Numbers of their own, beyond those of the authored ones.
        return authored.Count > 0 ? authored : [.. Enumerable.Range(1, MostAtOnce).Select(number => MakeUp(turn, type, -number))];
    }

    private static NpcTraderT MakeUp(Turn turn, TraderType type, int id)
    {
        var request = new NpcTraderT { id = id, type = type };
        if (type == TraderType.army)
        {
            request.request = [Some(turn, Draw(turn, s_armyGoods), 10, 39), Some(turn, Draw(turn, s_recruits), 3, 10)];
            request.reward =
            [
                Some(turn, Draw(turn, s_veterans), 3, 5),
                Some(turn, Draw(turn, s_spells), 3, 5),
                Some(turn, EntityIds.Experience, MoreExperience, MoreExperience),
            ];
            return request;
        }
        // Nobody gives for a product the same product.
        int[] products = Products(turn);
        turn.Luck.Shuffle(products);
        request.request = [Some(turn, Draw(turn, turn.Player.Recipes.Contains(ThirdSpice) ? s_moreMaterials : s_materials), 10, 39),
            .. products.Take(1).Select(id => Some(turn, id, 1, 3))];
        request.reward =
        [
            .. products.Skip(1).Take(1).Select(id => Some(turn, id, 1, 3)),
            Some(turn, EntityIds.Experience, SomeExperience, SomeExperience),
            Some(turn, KingSoup.Id, 1, 5),
            Some(turn, EntityIds.Gold, 650, 1149),
        ];
        return request;
    }

    /// <summary>What the player has a recipe for.</summary>
    private static int[] Products(Turn turn) =>
    [
        .. turn.Player.Recipes.Select(recipe => turn.Content.Recipes.GetValueOrDefault(recipe)?.product.id ?? 0)
            .Where(static product => EntityKinds.Of(product) == ItemTypeE.PRODUCT).Distinct(),
    ];

    private static int Draw(Turn turn, int[] choice) => choice[turn.Luck.Next(choice.Length)];

    private static Item Some(Turn turn, int id, int least, int most) => new() { id = id, amount = turn.Luck.Next(least, most + 1) };
}
