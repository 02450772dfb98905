using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> InsertItem(int pId, int pAmount)
        => Post("api/village/insert_item",
            new { action = "insert", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    public static Task<string?> SpendItems(List<GameEntity> pItems) => PostEntities("api/village/spend_items", "spend", pItems);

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
}
