using Velmor.Model;

namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> CreateUserShop() => Post("api/user/market/create", new { action = "create" });

    public static Task<string?> GetUserShop() => Get("api/user/market/shop");

    // Trade without ships and listings, as a market of one price would have it; the server refuses.

    public static Task<string?> MarketBuy(int pId, int pAmount)
        => Post("api/market/buy", new { action = "buy", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    public static Task<string?> MarketSell(int pId, int pAmount)
        => Post("api/market/sell", new { action = "sell", village_id = PlayerData.PlayerBaseID, id = pId, amount = pAmount });

    public static Task<string?> OnlineUsers(int pLimit, int pOffset)
        => Post("api/users/online", new { action = "onlineusers", limit = pLimit, offset = pOffset });
}
