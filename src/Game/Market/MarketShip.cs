using Velmor.Rules.Records;

namespace Zurazar;

public enum ShipStatus
{
    dockedAtVillage,
    dockedAtMarket,
    travelingToVillage,
    travelingToMakret,
}

/// <summary>A trade ship of the player's. It arrives by the clock: nobody has to tell.</summary>
public sealed class MarketShip(BulkShips record)
{
    /// <summary>The dock, which is the ship's number, too.</summary>
    public int Id => record.dock;

    /// <summary>From 0.</summary>
    public int Level => record.level;

    /// <summary>In pieces.</summary>
    public int Capacity => record.capacity;

    public int Sum => record.items.Sum(static item => item.amount);

    public int Room => Capacity - Sum;

    public IReadOnlyList<MarketItem> Items => record.items;

    /// <summary>In epoch seconds; long past for a ship that lies still.</summary>
    public int Arrival => record.time;

    public int SecondsLeft => Math.Max(0, record.time - GameTime.GetEpochSeconds());

    public bool IsTravelling => SecondsLeft > 0;

    public ShipStatus Status => (IsTravelling, record.location == "market") switch
    {
        (false, false) => ShipStatus.dockedAtVillage,
        (false, true) => ShipStatus.dockedAtMarket,
        (true, false) => ShipStatus.travelingToVillage,
        (true, true) => ShipStatus.travelingToMakret,
    };
}
