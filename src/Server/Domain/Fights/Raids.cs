using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

public static class Raids
{
    /// <summary>What the game itself needs, tools, keys, tokens and money, has ids between these; it is never taken.</summary>
    private const int FirstSafe = EntityIds.FirstFind, LastSafe = 3999;

    /// <summary>Takes the loot of a raid from the village and remembers it, for the player to be told. One that took nothing is none.</summary>
    public static void Record(Turn turn, IReadOnlyCollection<(int Id, int Amount)> loot)
    {
        if (loot.Count == 0)
            return;
        foreach (var (id, amount) in loot)
            turn.Take(id, amount);
        Tell(turn, loot);
    }

    /// <summary>Remembers what was taken, wherever it lay.</summary>
    public static void Tell(Turn turn, IReadOnlyCollection<(int Id, int Amount)> loot)
    {
        if (loot.Count == 0)
            return;
        turn.Player.LastRaid = new RaidResult
        {
            timestamp = turn.Now,
            loot = [.. loot.Select(goods => new BulkStorageData { id = goods.Id, name = turn.Item(goods.Id).name, amount = goods.Amount })],
        };
    }

    /// <summary>Goods by chance, up to a worth that grows with the town hall. They leave some of everything, and all guards at their places.</summary>
    public static List<(int Id, int Amount)> Loot(Turn turn)
    {
        int most = RaidRules.LootValue(turn.FinishedLevels(BuildingIds.Headquarters), Defence.GuardsOfVillage(turn));
        var loot = new List<(int Id, int Amount)>();
        int[] goods = [.. turn.Player.Items.Keys.Where(static id => id is < FirstSafe or > LastSafe).Order()];
        turn.Luck.Shuffle(goods);
        foreach (int id in goods)
        {
            if (turn.Content.Items.GetValueOrDefault(id) is not { price: > 0 and var price })
                continue;
            int amount = turn.Luck.Next(Math.Clamp(most / price, 0, Math.Max(0, Defence.Free(turn, id))));
            if (amount == 0)
                continue;
            loot.Add((id, amount));
            most -= amount * price;
        }
        return loot;
    }
}
