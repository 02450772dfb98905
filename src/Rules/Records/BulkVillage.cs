namespace Velmor.Rules.Records;

/// <summary>The village. Maps are keyed by any unique number; only their values count.</summary>
public sealed class BulkVillage
{
    public int id { get; set; }
    public string name { get; set; } = "";
    public int user_id { get; set; }
    public int timestamp { get; set; }
    public string status { get; set; } = "";
    public int level { get; set; }
    public int type_id { get; set; }
    public string attack_status { get; set; } = "";

    /// <summary>The unlocked building slots, as entity ids.</summary>
    public required BulkSlots slots { get; set; }
    public BulkSlots dock_slots { get; set; } = new();
    public BulkSlots unit_slots { get; set; } = new();
    public required Dictionary<int, BulkBuilding> buildings { get; set; }
    public Dictionary<int, BulkShips> ships { get; set; } = [];
    public Dictionary<int, BulkUnitSlot> village_unit_slots { get; set; } = [];
    public Dictionary<int, BulkUnitSlot> ships_unit_slots { get; set; } = [];
}

public sealed class BulkSlots
{
    public int[] unlocked { get; set; } = [];
}

public sealed class BulkUnitSlot
{
    public int id { get; set; }
    public int location { get; set; }
}
