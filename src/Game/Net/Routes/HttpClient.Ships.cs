using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules;

namespace Zurazar;

/// <summary>Trade ships, addressed by their dock.</summary>
public static partial class HttpClient
{
    /// <summary>Here and when upgrading, the dock is the id and the slot is always 1.</summary>
    public static Task<string?> CreateShip(int pId, int pLocation, bool pUseRubies)
        => Post("api/village/ship/create",
            new { action = "create", village_id = PlayerData.PlayerBaseID, slot_id = pLocation, id = pId, rubies = pUseRubies });

    public static Task<string?> UpgradeShip(int pId, int pSlot_id, bool pRubies)
        => Post("api/village/ship/upgrade",
            new { action = "upgrade", village_id = PlayerData.PlayerBaseID, slot_id = pSlot_id, id = pId, rubies = pRubies });

    public static Task<string?> SendShip(int pSlot_id) => PostShip("send", pSlot_id);

    public static Task<string?> ShipVillageLoad(int pSlotId, object[] pItems)
        => CallMethod("api/village/ship/load",
            GameJson.Write<object>(new { action = "load", village_id = PlayerData.PlayerBaseID, slot_id = pSlotId, items = pItems }), MethotType.POST);

    /// <summary>Without items, the whole cargo.</summary>
    public static Task<string?> ShipVillageUnload(int pSlot_id, object? pItems = null)
    {
        Log.Info(pItems is null ? "" : GameJson.Write<object>(pItems));
        return pItems is null
            ? PostShip("unload", pSlot_id)
            : CallMethod("api/village/ship/unload",
                GameJson.Write<object>(new { action = "unload", village_id = PlayerData.PlayerBaseID, slot_id = pSlot_id, items = pItems }),
                MethotType.POST);
    }

    private static Task<string?> PostShip(string word, int dock)
        => Post("api/village/ship/" + word, new { action = word, village_id = PlayerData.PlayerBaseID, slot_id = dock });
}
