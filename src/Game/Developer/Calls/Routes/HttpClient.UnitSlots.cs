using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> CreateDefaultUnitSlots()
        => Post("api/village/unitslot/create_default", new { village_id = PlayerData.PlayerBaseID });

    public static Task<string?> CreateUnitSlot(int pLocation, int pSlotId)
        => Post("api/village/unitslot/create",
            new { action = "create", village_id = PlayerData.PlayerBaseID, location = pLocation, slot_id = pSlotId });

    /// <summary>The server would take several places at once.</summary>
    public static Task<string?> UnitSlotAddItems(int pLocation, int pItem_id, int pAmount)
        => Post("api/village/unitslots/additems", new
        {
            action = "bulk slots",
            village_id = PlayerData.PlayerBaseID,
            slots = new[] { new { location = pLocation, item_id = pItem_id, amount = pAmount } },
        });

    public static Task<string?> UnitSlotRemoveItem(int pLocation, int pItem_id, int pAmount)
        => Post("api/village/unitslot/removeitem", new
        {
            action = "remove item",
            village_id = PlayerData.PlayerBaseID,
            location = pLocation,
            item_id = pItem_id,
            amount = pAmount,
        });

    public static Task<string?> DeleteVillageUnitSlot(int pLocation)
        => Delete("api/village/unitslot/delete", new { action = "delete", village_id = PlayerData.PlayerBaseID, location = pLocation });

    public static Task<string?> GetVillageUnitSlot(int pSlotId) => Get($"api/village/{PlayerData.PlayerBaseID}/unitslot/{pSlotId}");

    public static Task<string?> GetVillageUnitSlots() => Get($"api/village/{PlayerData.PlayerBaseID}/unitslot/all");

    public static Task<string?> CreateShipUnitSlot(int pDockId, int pLocation, int pSlotId)
        => Post("api/village/ship/unitslot/create", new
        {
            action = "create",
            village_id = PlayerData.PlayerBaseID,
            dock_id = pDockId,
            location = pLocation,
            slot_id = pSlotId,
        });

    /// <summary>The server expects the word for all items here too.</summary>
    public static Task<string?> ShipUnitSlotRemoveItem(int pDock_id, int pLocation, int pItem_id, int pAmount)
        => PostShipPlace("removeitem", "remove items", pDock_id, pLocation, pItem_id, pAmount);

    public static Task<string?> DeleteShipUnitSlot(int pDock_id, int pLocation)
        => Delete("api/village/ship/unitslot/delete",
            new { action = "delete", village_id = PlayerData.PlayerBaseID, dock_id = pDock_id, location = pLocation });

    public static Task<string?> GetShipUnitSlot(int pSlotId, int pShipId)
        => Get($"api/village/{PlayerData.PlayerBaseID}/shipunitslot/{pSlotId}/{pShipId}");

    /// <summary>All slots of the ship at a dock.</summary>
    public static Task<string?> GetShipUnitSlots(int pSlotId) => Get($"api/village/{PlayerData.PlayerBaseID}/shipunitslot/{pSlotId}/all");
}
