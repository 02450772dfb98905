using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>A ship lies at, or sails to, the village or the market.</summary>
public sealed class Ship
{
    public int Level { get; set; }
    public bool ToMarket { get; set; }
    public int Arrival { get; set; }
    public Dictionary<int, int> Cargo { get; set; } = [];

    public int Room => ShipRules.RoomOf(Level) - Cargo.Values.Sum();
}

public static class Ships
{
    private const int Docks = 2;

    /// <summary>A ship opens the market: whoever begins with a rich village could hand all of it on at once.</summary>
    public static void CheckHarbour(Turn turn)
    {
        if (!Quests.IsCollected(turn, QuestIds.Harbour))
            throw new Refusal("the harbour is still locked");
    }

    public static Ship Buy(Turn turn, int dock, bool rubies)
    {
        if (dock is < 1 or > Docks || turn.Player.Ships.ContainsKey(dock))
            throw new Refusal($"no ship can be bought for dock {dock}");
        if (!rubies)
            throw new Refusal("ships are sold for rubies only");
        turn.Take(EntityIds.Rubies, ShipRules.Price);
        // Stands for having bought one.
        turn.Player.Items[TokenIds.TokenBuyShip] = 1;
        return turn.Player.Ships[dock] = new Ship();
    }

    public static Ship Upgrade(Turn turn, int dock, bool rubies)
    {
        var ship = At(turn, dock);
        if (ship.Level >= ShipRules.HighestLevel || !rubies)
            throw new Refusal("the ship cannot be enlarged so");
        turn.Take(EntityIds.Rubies, ShipRules.UpgradePrice(ship.Level));
        ship.Level++;
        return ship;
    }

    public static Ship Send(Turn turn, int dock)
    {
        var ship = At(turn, dock);
        if (ship.Arrival > turn.Now)
            throw new Refusal("the ship is at sea");
        if (!ship.ToMarket && ship.Cargo.Count > 0)
            throw new Refusal("the ship must be unloaded first");
        ship.ToMarket = !ship.ToMarket;
        ship.Arrival = turn.Now + ShipRules.TripSeconds;
        return ship;
    }

    /// <summary>Brings goods aboard.</summary>
    public static void Load(Turn turn, int dock, IEnumerable<(int Id, int Amount)> goods)
    {
        var ship = Docked(turn, dock, atMarket: false);
        foreach (var (id, amount) in goods)
        {
            turn.Take(id, amount);
            Stow(ship, id, amount);
        }
    }

    /// <summary>Brings goods ashore, as far as there is room; without a list, all of them.</summary>
    public static Ship Unload(Turn turn, int dock, IReadOnlyDictionary<int, int>? wanted)
    {
        var ship = Docked(turn, dock, atMarket: false);
        foreach (var (id, held) in ship.Cargo.ToArray())
        {
            int asked = wanted is null ? held : Math.Min(held, wanted.GetValueOrDefault(id));
            int amount = Math.Min(asked, Modifiers.FreeRoomFor(turn, id));
            if (amount <= 0)
                continue;
            TakeOut(ship, id, amount);
            turn.Grant(id, amount);
        }
        return ship;
    }

    public static Ship At(Turn turn, int dock) =>
        turn.Player.Ships.GetValueOrDefault(dock) ?? throw new Refusal($"dock {dock} has no ship");

    public static Ship Docked(Turn turn, int dock, bool atMarket) =>
        At(turn, dock) is var ship && ship.Arrival <= turn.Now && ship.ToMarket == atMarket
            ? ship
            : throw new Refusal("the ship lies elsewhere");

    public static void Stow(Ship ship, int id, int amount)
    {
        if (amount < 1 || amount > ship.Room || StoreRules.KeeperOf(id) == 0)
            throw new Refusal($"{amount} of {id} do not go into the hold");
        ship.Cargo[id] = ship.Cargo.GetValueOrDefault(id) + amount;
    }

    private static void TakeOut(Ship ship, int id, int amount)
    {
        if ((ship.Cargo[id] -= amount) == 0)
            ship.Cargo.Remove(id);
    }
}
