using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>What the trader at the port still has on this visit.</summary>
public sealed class TraderVisit
{
    public int Arrival { get; set; }
    public int Gold { get; set; }
    public List<Listing> Goods { get; set; } = [];
}

/// <summary>A trader who calls at the port: two hours here, one hour away, with other goods each time.</summary>
public static class Trader
{
    public const float PriceFactor = 2;
    public const int Stay = 2 * 3600;
    public const int Round = 3 * 3600;

    private const int Kinds = 8;

    public static TraderVisit Visit(Turn turn)
    {
        int arrival = turn.Now - turn.Now % Round;
        if (turn.Player.Trader.Arrival == arrival)
            return turn.Player.Trader;
        var luck = new Random(arrival + turn.Player.Id);
        // Whoever sees things on a table that nobody can use stops looking.
        var useful = turn.Player.Recipes.Select(recipe => turn.Content.Recipes.GetValueOrDefault(recipe)).OfType<Recipe>()
            .SelectMany(recipe => recipe.ingredients.items.Select(item => item.id).Append(recipe.product.id)).ToHashSet();
        var goods = turn.Content.Items.Values.Where(item => MarketRules.IsTraded(item) && StoreRules.IsStored(item.id) && useful.Contains(item.id)).ToArray();
        luck.Shuffle(goods);
        return turn.Player.Trader = new TraderVisit
        {
            Arrival = arrival,
            Gold = 1000 + 400 * turn.Player.Level,
            Goods = [.. goods.Take(Kinds).Select((item, number) =>
                new Listing(number, item.id, luck.Next(5, 26), Math.Max(1, (int)(item.price * (0.9 + luck.NextDouble() * 0.4)))))],
        };
    }

    /// <returns>What became of it, in the words that the client knows.</returns>
    public static string SellToPlayer(Turn turn, int item, int amount)
    {
        var visit = Present(turn);
        int index = visit.Goods.FindIndex(offer => offer.Item == item);
        if (index < 0 || amount < 1 || amount > visit.Goods[index].Amount)
            return "Not in stock";
        if (amount > Modifiers.FreeRoomFor(turn, item))
            return "Insufficient storage space";
        var offer = visit.Goods[index];
        if (turn.Amount(EntityIds.Gold) < (long)offer.Price * amount)
            return "Not enough gold";
        turn.Take(EntityIds.Gold, (long)offer.Price * amount);
        turn.Grant(item, amount);
        visit.Gold += offer.Price * amount;
        visit.Goods[index] = offer with { Amount = offer.Amount - amount };
        return "ok";
    }

    public static string BuyFromPlayer(Turn turn, int item, int amount)
    {
        var visit = Present(turn);
        var known = turn.Item(item);
        long gold = (long)(known.price / PriceFactor) * amount;
        if (amount < 1 || !MarketRules.IsTraded(known) || !StoreRules.IsStored(item) || turn.Amount(item) < amount)
            return "Not in stock";
        if (gold > visit.Gold)
            return "Not enough gold";
        turn.Take(item, amount);
        turn.Grant(EntityIds.Gold, (int)gold);
        visit.Gold -= (int)gold;
        return "ok";
    }

    private static TraderVisit Present(Turn turn) =>
        Visit(turn) is var visit && turn.Now < visit.Arrival + Stay ? visit : throw new Refusal("the trader is at sea");
}
