using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Zurazar;

/// <summary>Friends, mail, decks, the trader at the port and this device's push address.</summary>
public static partial class HttpClient
{
    private const string UserCallsRoute = "api/user/calls";
    private const string AddNotificationTokenRoute = "api/user/firebase/add_dev_token";

    public static Task<string?> UserGetFriendId() => Get("api/user/friend_id");

    public static Task<string?> UserGetFriendList() => Get("api/user/friend_list");

    public static Task<string?> UserAddFriendId(string pFriendId) => Post("api/user/friend_add", new { action = "add", value = pFriendId });

    public static Task<string?> GetUserMessages() => Get("api/user/messages");

    /// <summary>What others call the player for and cannot wait in the mail.</summary>
    public static Task<string?> GetUserCalls() => Get(UserCallsRoute);

    /// <summary>The server keeps letters and calls until it has heard that they are here.</summary>
    public static Task<string?> ConfirmReceived(IEnumerable<long> pIds) => Post("api/user/received", new { ids = pIds });

    public static Task<string?> GetDeck(string id = "") => Get(string.IsNullOrEmpty(id) ? "api/user/deck" : $"api/user/deck/{id}");

    public static Task<string?> UpdateDeck(string pId, Dictionary<int, DeckDataUnits>? pData, int pSpell)
        => CallMethod("api/user/deck_update",
            GameJson.Write<object>(new { id = pId, value = new DeckData { name = pId, units = pData, spell = pSpell } }), MethotType.POST);

    public static Task<string?> AddNotificationToken(string pToken) => Post(AddNotificationTokenRoute, new { device_token = pToken });

    /// <summary>The player looks at what a merchant asks for.</summary>
    public static Task<string?> OpenTradeRequests(int pType)
        => Post("api/user/trade_requests/open", new { action = "open", village_id = PlayerData.PlayerBaseID, type = pType });

    /// <summary>Hands over what a merchant asks for in one of his open requests, and gets what he gives.</summary>
    public static Task<string?> FulfilTradeRequest(int pType, int pId)
        => Post("api/user/trade_request", new { action = "trade", village_id = PlayerData.PlayerBaseID, type = pType, id = pId });

    public static Task<string?> GetTraderInventory() => Get("api/user/trader/inventory");

    /// <summary>The goods as one JSON text. Both directions say "sell"; the route tells them apart.</summary>
    public static Task<string?> TraderBuy(string pItems)
        => Post("api/user/trader/buy", new { action = "sell", village_id = PlayerData.PlayerBaseID, items = pItems });

    public static Task<string?> TraderSell(string pItems)
        => Post("api/user/trader/sell", new { action = "sell", village_id = PlayerData.PlayerBaseID, items = pItems });
}
