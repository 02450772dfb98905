using Velmor.Model;

namespace Zurazar;

/// <summary>Numbered places of village and ships that hold a unit, a spell or the avatar.</summary>
public static partial class HttpClient
{
    public static Task<string?> UnitSlotAddItem(int pLocation, int pItem_id, int pAmount)
        => Post("api/village/unitslot/additem", new
        {
            action = "add item",
            village_id = PlayerData.PlayerBaseID,
            location = pLocation,
            item_id = pItem_id,
            amount = pAmount,
        });

    public static Task<string?> UnitSlotRemoveItems(int pLocation)
        => Post("api/village/unitslot/removeitems",
            new { action = "remove items", village_id = PlayerData.PlayerBaseID, location = pLocation });

    public static Task<string?> VillageUnitSlotStorage()
        => Post("api/village/unitslot/storage", new { action = "storage", village_id = PlayerData.PlayerBaseID });

    public static Task<string?> ShipUnitSlotAddItem(int pDock_id, int pLocation, int pItem_id, int pAmount)
        => PostShipPlace("additem", "add item", pDock_id, pLocation, pItem_id, pAmount);

    public static Task<string?> ShipUnitSlotRemoveItems(int pDock_id, int pLocation)
        => Post("api/village/ship/unitslot/removeitems",
            new { action = "remove items", village_id = PlayerData.PlayerBaseID, dock_id = pDock_id, location = pLocation });

    public static Task<string?> ShipUnitSlotStorage(int pDock_id)
        => Post("api/village/ship/unitslot/storage", new { action = "storage", village_id = PlayerData.PlayerBaseID, dock_id = pDock_id });

    private static Task<string?> PostShipPlace(string route, string word, int dock, int place, int item, int amount)
        => Post("api/village/ship/unitslot/" + route, new
        {
            action = word,
            village_id = PlayerData.PlayerBaseID,
            dock_id = dock,
            location = place,
            item_id = item,
            amount,
        });
}
