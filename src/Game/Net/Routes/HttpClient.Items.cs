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

    public static Task<string?> SpendItem(int pId, int pAmount, string? pLastingId = null)
        => Post("api/village/spend_item",
            new { action = "spend", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount }, pLastingId);

    public static Task<string?> UnlockSlots(List<int> pSlots)
        => Post("api/village/unlock_slots", new { action = "unlock", id = PlayerData.PlayerBaseID, slots = pSlots });

    private static Task<string?> PostEntities(string route, string word, List<GameEntity> entities, string? lastingId = null)
        => CallMethod(route,
            CustomSerializeA(new { action = word, village_id = PlayerData.PlayerBaseID, items = GameEntityesToString(entities) }),
            MethotType.POST, pLastingId: lastingId);
}
