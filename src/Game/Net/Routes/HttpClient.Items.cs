using Velmor.Model;

namespace Zurazar;

/// <summary>What the village holds: granting, spending, storages and unlocked slots.</summary>
public static partial class HttpClient
{
    public static Task<string?> InsertReward(int pId, int pAmount)
        => Post("api/village/insert_reward",
            new { action = "insert", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    public static Task<string?> InsertRewards(List<GameEntity> pItems, string? pLastingId = null)
        => PostEntities("api/village/insert_rewards", "insert", pItems, pLastingId);

    public static Task<string?> InsertItem(int pId, int pAmount)
        => Post("api/village/insert_item",
            new { action = "insert", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    public static Task<string?> SpendItem(int pId, int pAmount, string? pLastingId = null)
        => Post("api/village/spend_item",
            new { action = "spend", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount }, pLastingId);

    public static Task<string?> SpendItems(List<GameEntity> pItems) => PostEntities("api/village/spend_items", "spend", pItems);

    public static Task<string?> UnlockSlots(List<int> pSlots)
        => Post("api/village/unlock_slots", new { action = "unlock", id = PlayerData.PlayerBaseID, slots = pSlots });

    public static Task<string?> BuyItemRubies(int pId, int pAmount)
        => Post("api/village/buy_item_rubies", new { id = pId, amount = pAmount });

    public static Task<string?> VillageStorage()
        => Post("api/village/storage", new { action = "village storage", village_id = PlayerData.PlayerBaseID });

    public static Task<string?> VillageStorageInsert(int pType_id, int pContainer_id, int pSlot_id, int pSum, int pCapacity, string pData)
        => Post("api/village/storage_insert", new
        {
            action = "insert",
            village_id = PlayerData.PlayerBaseID,
            type_id = pType_id,
            container_id = pContainer_id,
            slot_id = pSlot_id,
            sum = pSum,
            capacity = pCapacity,
            data = pData,
        });

    public static Task<string?> ItemStorage(int pId)
        => Post("api/village/item_storage", new { action = "item storage", village_id = PlayerData.PlayerBaseID, id = pId });

    private static Task<string?> PostEntities(string route, string word, List<GameEntity> entities, string? lastingId = null)
        => CallMethod(route,
            CustomSerializeA(new { action = word, village_id = PlayerData.PlayerBaseID, items = GameEntityesToString(entities) }),
            MethotType.POST, pLastingId: lastingId);
}
