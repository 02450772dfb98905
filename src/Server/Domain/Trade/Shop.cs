using Velmor.Rules.Entities;
using Velmor.Rules.Underground;

namespace Velmor.Server.Domain;

/// <summary>What the player buys from the game itself.</summary>
public static class Shop
{
    /// <summary>
    /// Tokens mark that something happened and cost nothing, but for statues, which take chocolate shards; keys to the
    /// islands cost their price in gold. All are held once, and whoever asks again, because an answer was lost, has them
    /// already.
    /// </summary>
    public static void BuyToken(Turn turn, int id, int amount)
    {
        Positive(amount);
        var items = turn.Player.Items;
        if (id == TokenIds.TokenSpinWheel)
            throw new Refusal("spins are won, not asked for");
        if (UndergroundSeries.OfChest(id) is var (series, chest))
        {
            Cellars.Open(turn, series, chest);
        }
        else if (EntityKinds.Of(id) == ItemTypeE.TOKEN)
        {
            var token = turn.Item(id);
            if (items.GetValueOrDefault(id) > 0)
                return;
            turn.Take(EntityIds.ChocolateShards, token.price);
            items[id] = 1;
        }
        else if (id is >= AreaIds.LaboratoryHill and <= AreaIds.SpiceMeadow)
        {
            if (items.GetValueOrDefault(id) > 0)
                return;
            turn.Take(EntityIds.Gold, turn.Item(id).price);
            items[id] = 1;
        }
        else if (DailyTasks.CountsFight(id) && turn.Player.Tasks.Running.Values.Any(task => task.Goal == id))
        {
            // Counts an underground fight for the day's task.
            items[id] = (int)Math.Min(int.MaxValue, (long)items.GetValueOrDefault(id) + amount);
        }
        else
        {
            throw new Refusal($"{id} is no token");
        }
    }

    public static void BuyForRubies(Turn turn, int id, int amount)
    {
        Positive(amount);
        int price = turn.Item(id).price_r;
        if (price <= 0 || turn.Content.Units.GetValueOrDefault(id) is { super: true })
            throw new Refusal($"{id} is not sold for rubies");
        turn.Take(EntityIds.Rubies, (long)price * amount);
        turn.Grant(id, amount);
    }

    private static void Positive(int amount)
    {
        if (amount < 1)
            throw new Refusal("nothing to buy");
    }
}
