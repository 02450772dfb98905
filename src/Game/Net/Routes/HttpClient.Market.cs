using Velmor.Model;

namespace Zurazar;

/// <summary>
/// The player's shop and the market of all players. Goods travel on the ship of a dock;
/// callers give them as JSON text, which stands in the body as that JSON.
/// </summary>
public static partial class HttpClient
{
    public static Task<string?> GetUserShopListings() => Get("api/user/market/shop/listings");

    public static Task<string?> UserMarketItems() => Get("api/user/market/items");

    public static Task<string?> UserMarketSearch(int pId, int pLimit, int pOffset)
        => Post("api/user/market/search", new { action = "search", id = pId, limit = pLimit, offset = pOffset });

    public static Task<string?> UserMarketSell(int pSlotId, string pItems) => PostTrade("sell", pSlotId, pItems);

    public static Task<string?> UserMarketBuy(int pSlotID, string pItems) => PostTrade("buy", pSlotID, pItems);

    public static Task<string?> UserMarketRemove(int pSlotId, string pItems) => PostTrade("remove", pSlotId, pItems);

    public static Task<string?> UserMarketUpdatePrice(string pItems)
        => CallMethod("api/user/market/update_price", CustomSerializeB(new { action = "update", market_items = pItems }), MethotType.POST);

    public static Task<string?> UserMarketGoldTransfer(int pAmount)
        => Post("api/user/market/transfer_gold", new { action = "transfer", village_id = PlayerData.PlayerBaseID, amount = pAmount });

    private static Task<string?> PostTrade(string word, int dock, string items)
        => CallMethod("api/user/market/" + word,
            CustomSerializeB(new { action = word, village_id = PlayerData.PlayerBaseID, slot_id = dock, market_items = items }),
            MethotType.POST);
}
