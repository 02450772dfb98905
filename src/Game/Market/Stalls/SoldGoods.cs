using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Velmor.Market;

/// <summary>
/// What others have bought at the player's stall since its gold was last collected. The server tells nobody: it shows in
/// what is missing from the listings that the game remembers, also across a restart.
/// </summary>
public static class SoldGoods
{
    static SoldGoods() => GameLoop.OnReset(() => All = []);

    /// <summary>Without their listings' numbers.</summary>
    public static IReadOnlyList<MarketItem> All { get; private set; } = [];

    public static void Compare(UserShopListingsResponse stall)
    {
        var remembered = Remembered;
        // Another player may have signed in meanwhile.
        if (remembered.user_id != stall.user_id)
            remembered = new() { user_id = stall.user_id };
        var now = stall.items.ToDictionary(static listing => listing.id);
        All = Unpaid([.. remembered.items.Select(listing => Missing(listing, now.GetValueOrDefault(listing.id))).OfType<MarketItem>()], stall.gold);
        var known = remembered.items.Select(static listing => listing.id).ToHashSet();
        remembered.items = [.. remembered.items, .. stall.items.Where(listing => !known.Contains(listing.id))];
        Remembered = remembered;
    }

    /// <summary>The player himself takes what is left of a listing: nobody has bought that.</summary>
    internal static void TakeBack(MarketItems taken)
    {
        var remembered = Remembered;
        if (Array.Find(remembered.items, listing => listing.id == taken.id) is not { } known)
            return;
        known.item.amount -= taken.item.amount;
        remembered.items = [.. remembered.items.Where(static listing => listing.item.amount > 0)];
        Remembered = remembered;
    }

    /// <summary>The gold is collected: from here on it counts anew.</summary>
    internal static void Clear() => (All, Remembered) = ([], new());

    private static MarketItem? Missing(MarketItems before, MarketItems? now) =>
        before.item.amount - (now?.item.amount ?? 0) is > 0 and var sold
            ? new MarketItem { id = before.item.id, price = before.item.price, amount = sold }
            : null;

    /// <summary>
    /// What the gold at the stall is for. A game that ended before it heard that the rest was collected, or taken home, still
    /// remembers that, too: the earliest goes first.
    /// </summary>
    private static MarketItem[] Unpaid(MarketItem[] sold, int gold)
    {
        long paid = sold.Sum(static item => (long)item.price * item.amount) - gold;
        foreach (var item in sold.Where(static item => item.price > 0))
        {
            int pieces = (int)Math.Clamp(paid / item.price, 0, item.amount);
            item.amount -= pieces;
            paid -= (long)pieces * item.price;
        }
        return [.. sold.Where(static item => item.amount > 0)];
    }

    private static UserShopListingsResponse Remembered
    {
        get
        {
            try
            {
                return GameJson.Read<UserShopListingsResponse>(StoredSettings.GetText(Vars.PlayerListingsOld, "{}"));
            }
            catch (JsonException error)
            {
                Log.Warning($"What was sold is forgotten: {error.Message}");
                return new();
            }
        }
        set => StoredSettings.Set(Vars.PlayerListingsOld, GameJson.Write(value));
    }
}
