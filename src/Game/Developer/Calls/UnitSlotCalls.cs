/*
 * Binds the three routes that put items into unit slots or take them out to the shapes of their
 * bodies, while BlockingCall does the sending. Each action starts empty and has to be set by the
 * caller, as no default here names one.
 */
namespace Zurazar;

public sealed class ShipUnitSlotAddItem() : BlockingCall<ShipUnitSlotAddItem.Request>("api/village/ship/unitslot/additem")
{
    public sealed class Request
    {
        public string action { get; set; } = "";
        public int village_id { get; set; }
        public int dock_id { get; set; }
        public int location { get; set; }
        public int item_id { get; set; }
        public int amount { get; set; }
    }
}

public sealed class ShipUnitSlotRemoveItem() : BlockingCall<ShipUnitSlotRemoveItem.Request>("api/village/ship/unitslot/removeitem")
{
    public sealed class Request
    {
        public string action { get; set; } = "";
        public int village_id { get; set; }
        public int dock_id { get; set; }
        public int location { get; set; }
        public int item_id { get; set; }
        public int amount { get; set; }
    }
}

/// <summary>
/// Unlike the two ship calls, this one carries no dock_id: village and location alone tell the
/// slot.
/// </summary>
public sealed class UnitSlotRemoveItem() : BlockingCall<UnitSlotRemoveItem.Request>("api/village/unitslot/removeitem")
{
    public sealed class Request
    {
        public string action { get; set; } = "";
        public int village_id { get; set; }
        public int location { get; set; }
        public int item_id { get; set; }
        public int amount { get; set; }
    }
}
