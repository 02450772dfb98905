using System.Security.Cryptography;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;

namespace Velmor.Server.Domain;

/// <summary>An attack that is under way.</summary>
/// <param name="Key">Whoever reports its end has to know it.</param>
/// <param name="Target">The village, or the ship.</param>
public sealed record Assault(string Key, int Target, int Until);

/// <summary>
/// Attacks on the villages and ships of others. The attacker only says how it ended, once: what he carries off is decided
/// here, and whoever was robbed is left alone for a while.
/// </summary>
public static class Assaults
{
    private const int VillagesAPlayer = 100, DocksAVillage = 10;

    /// <summary>For choosing troops and fighting.</summary>
    private const int LongestSeconds = 1800;

    private const int Truce = 8 * 3600;

    /// <summary>The attacker's program draws how much of it he gets.</summary>
    private const int MostExperience = 14;

    public static int ShipId(int village, int dock) => village * DocksAVillage + dock;

    public static int DockOf(int ship) => ship % DocksAVillage;

    public static int OwnerOfVillage(int village) => village / VillagesAPlayer;

    public static int OwnerOfShip(int ship) => OwnerOfVillage(ship / DocksAVillage);

    /// <summary>The other player, if the village is his.</summary>
    public static Turn Village(Turn turn, int village) =>
        turn.Others is [var other] && village != 0 && other.Player.VillageId == village ? other : throw new Refusal($"there is no village {village} to attack");

    /// <summary>The other player, if the ship is his.</summary>
    public static (Turn Owner, Ship Ship) Ship(Turn turn, int ship)
    {
        var owner = Village(turn, ship / DocksAVillage);
        return (owner, Ships.At(owner, DockOf(ship)));
    }

    public static Assault Begin(Turn turn, Turn other, int target)
    {
        if (other.Player.LastRaid is { } raid && turn.Now - raid.timestamp < Truce)
            throw new Refusal("somebody was there a moment ago");
        return turn.Player.Assault = new Assault(Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)), target, turn.Now + LongestSeconds);
    }

    /// <returns>What the attacker has carried off.</returns>
    public static List<BulkStorageData> EndAtVillage(Turn turn, int village, string key, bool isWon)
    {
        var other = Village(turn, village);
        Close(turn, village, key, isWon);
        List<(int Id, int Amount)> loot = isWon ? Raids.Loot(other) : [];
        Raids.Record(other, loot);
        return Share(turn, other, loot, isWon);
    }

    /// <returns>What the attacker has carried off: half of everything aboard.</returns>
    public static List<BulkStorageData> EndAtShip(Turn turn, int id, string key, bool isWon)
    {
        var (owner, ship) = Ship(turn, id);
        Close(turn, id, key, isWon);
        List<(int Id, int Amount)> loot = isWon
            ? [.. ship.Cargo.Select(static goods => (goods.Key, goods.Value / 2)).Where(static goods => goods.Item2 > 0)]
            : [];
        foreach (var (item, amount) in loot)
            ship.Cargo[item] -= amount;
        Raids.Tell(owner, loot);
        return Share(turn, owner, loot, isWon, id);
    }

    /// <summary>Who guards a village or a ship, as a deck.</summary>
    public static DeckData Guards(Turn turn, IEnumerable<int> places)
    {
        int[] guards = [.. places.Select(place => turn.Player.Guards.GetValueOrDefault(place))
            .OfType<Guard>().Where(static guard => guard.Amount > 0).Select(static guard => guard.Item)];
        return new DeckData
        {
            name = ScoutResult.Defence,
            units = guards.Where(turn.Content.Units.ContainsKey).Distinct()
                .ToDictionary(static unit => unit, unit => new DeckDataUnits { id = unit, level = turn.Amount(unit + EntityIds.UnitToTech) }),
            spell = guards.FirstOrDefault(static guard => EntityKinds.Of(guard) == ItemTypeE.SPELL),
        };
    }

    private static void Close(Turn turn, int target, string key, bool isWon)
    {
        if (turn.Player.Assault is not { } assault || assault.Target != target || assault.Until < turn.Now || assault.Key != key)
            throw new Refusal("no such attack is under way");
        if (isWon && assault.Until - LongestSeconds + PowerPoints.ShortestSeconds > turn.Now)
            throw new Refusal("nobody wins so soon");
        turn.Player.Assault = null;
    }

    /// <param name="ship">0 where a village was attacked.</param>
    private static List<BulkStorageData> Share(Turn turn, Turn other, List<(int Id, int Amount)> loot, bool isWon, int ship = 0)
    {
        foreach (var (id, amount) in loot)
            turn.Grant(id, amount);
        if (isWon)
            Claims.Open(turn, "attack", EntityIds.Experience, MostExperience, LongestSeconds);
        var report = new Dictionary<string, string>
        {
            ["type"] = "fight_report",
            ["attacker_id"] = $"{turn.Player.Id}",
            ["attacker_name"] = turn.Player.Name,
            ["target_name"] = other.Player.Name,
            ["winner_id"] = isWon ? "0" : "1",
        };
        if (ship != 0)
            report["ship"] = $"{ship}";
        foreach (var side in (Turn[])[turn, other])
            Post.Write(side, "", isWon ? "mail_attack_won" : "mail_attack_lost", report);
        return [.. loot.Select(goods => new BulkStorageData { id = goods.Id, name = turn.Item(goods.Id).name, amount = goods.Amount })];
    }
}
