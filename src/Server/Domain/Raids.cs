using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

public static class Raids
{
    /// <summary>Takes the loot of a raid from the village and remembers it, for the player to be told. One that took nothing is none.</summary>
    public static void Record(Turn turn, IReadOnlyCollection<(int Id, int Amount)> loot)
    {
        if (loot.Count == 0)
            return;
        foreach (var (id, amount) in loot)
            turn.Take(id, amount);
        turn.Player.LastRaid = new RaidResult
        {
            timestamp = turn.Now,
            loot = [.. loot.Select(goods => new BulkStorageData { id = goods.Id, name = turn.Item(goods.Id).name, amount = goods.Amount })],
        };
    }
}
