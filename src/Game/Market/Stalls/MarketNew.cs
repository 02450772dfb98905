using Velmor.Engine.Scenes;
using Velmor.Market;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Zurazar;

/// <summary>
/// The market of all players as the server last showed it, and what the player does there. Every trade ends with a new
/// record of goods and gold: nothing is reckoned here that the server reckons.
/// </summary>
public static class MarketNew
{
    /// <summary>Offers of one good that are read at once.</summary>
    private const int MostOffers = 20;

    private static int s_village;

    static MarketNew() => GameLoop.OnReset(() => (Goods, Stall, Changed) = ([], null, null));

    /// <summary>Goods or stall were read anew.</summary>
    public static event Action? Changed;

    /// <summary>All that is traded, the cheapest first. Units and spells are among it for those who know the black market.</summary>
    public static IReadOnlyList<MarketItemParse> Goods { get; private set; } = [];

    /// <summary>The player's own; nothing until it was read for this village.</summary>
    public static UserShopListingsResponse? Stall
    {
        get => s_village == PlayerData.PlayerBaseID ? field : null;
        private set => (field, s_village) = (value, PlayerData.PlayerBaseID);
    }

    public static int Room => Stall is { } stall && stall.listings < stall.listing_limit ? stall.capacity - stall.sum : 0;

    /// <summary>What the player can offer of a good: what lies at home.</summary>
    public static int StockOf(int item) => PlayerData.GetValueForID(item);

    public static bool IsBlackMarketOpen => MarketRules.IsBlackMarketOpen(PlayerHoldings.Now, PlayerData.medalPointsRequirement);

    public static MarketItemParse? Find(int item) => Goods.FirstOrDefault(good => good.id == item);

    public static async Task Refresh()
    {
        var goods = PvPTraderHelper.Read<MarketItemParse[]>(HttpClient.UserMarketItems());
        await ReadStall();
        if (await goods is { } found)
            Goods = [.. found.OrderBy(static good => ItemHelper.GetItemById(good.id)?.price ?? 0)];
        Changed?.Invoke();
    }

    /// <summary>Looks after the player's own listings, and takes note of what was sold.</summary>
    public static async Task ReadStall()
    {
        if (await PvPTraderHelper.GetUserShopListings() is not { } stall)
            return;
        // Quests and tasks count sales, and only the player's record tells them.
        if (stall.gold > Stall?.gold)
            PlayerData.SyncEntitiesWithServerDataShort();
        bool isNews = Stall is null || GameJson.Write(Stall) != GameJson.Write(stall);
        Stall = stall;
        SoldGoods.Compare(stall);
        if (isNews)
            Changed?.Invoke();
    }

    /// <summary>The offers of one good, the cheapest first.</summary>
    public static async Task<MarketItems[]> Search(int item) =>
        await PvPTraderHelper.Read<MarketItems[]>(HttpClient.UserMarketSearch(item, MostOffers, 0)) ?? [];

    public static Task<bool> Sell(int item, int amount, int price) =>
        Do(HttpClient.UserMarketSell(ShipHandler.activeShip, GameJson.Write(new[] { new { Item = new { id = item, amount, price } } })));

    /// <summary>Brings goods of an offer aboard the ship.</summary>
    public static Task<bool> Buy(MarketItems offer, int amount) =>
        Do(HttpClient.UserMarketBuy(ShipHandler.activeShip, GameJson.Write(new[] { new { offer.id, Item = new { offer.item.id, amount } } })));

    public static Task<bool> UpdatePrice(MarketItems listing, int price) =>
        TakeBack(listing, () => HttpClient.UserMarketUpdatePrice(GameJson.Write(new[] { new { listing.id, Item = new { price } } })));

    /// <summary>Takes a listing home, or aboard the ship of a dock.</summary>
    public static Task<bool> Withdraw(MarketItems listing, int dock = -1) =>
        TakeBack(listing, () => HttpClient.UserMarketRemove(dock, GameJson.Write(new[] { new { listing.id } })));

    /// <summary>Fetches all that the stall has earned, also since the last look at it.</summary>
    public static async Task<bool> GetMarketGold()
    {
        await ReadStall();
        return await Do(HttpClient.UserMarketGoldTransfer(Stall?.gold ?? 0), SoldGoods.Clear);
    }

    /// <summary>Somebody may have bought of it since it was shown: that was sold, and only the rest is taken back.</summary>
    private static async Task<bool> TakeBack(MarketItems listing, Func<Task<string?>> request)
    {
        var rest = (await PvPTraderHelper.GetUserShopListings())?.items.FirstOrDefault(now => now.id == listing.id) ?? listing;
        return await Do(request(), () => SoldGoods.TakeBack(rest));
    }

    /// <returns>False when the server has refused, which the player is told.</returns>
    private static async Task<bool> Do(Task<string?> request, Action? done = null)
    {
        string? answer = await request;
        bool isDone = !answer.IsRefusal();
        if (isDone)
            done?.Invoke();
        // After a refusal, too: somebody else may have been quicker.
        await PlayerData.SyncEntitesWithServerData("market");
        await Refresh();
        return isDone || Refusal.Raise(answer.IsJudged() ? new("market_too_late") : Refusal.Server);
    }
}
