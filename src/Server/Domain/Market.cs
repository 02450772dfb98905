using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>The player's own place on the market.</summary>
public sealed class Stall
{
    /// <summary>Earned and not yet collected.</summary>
    public int Gold { get; set; }
    public int LastId { get; set; }
    public List<Listing> Listings { get; set; } = [];

    /// <summary>What the player took of the merchants' offers of <see cref="Day"/>.</summary>
    public Dictionary<int, int> Bought { get; set; } = [];
    public int Day { get; set; }
}

/// <param name="Since">Until when its sales are reckoned.</param>
public sealed record Listing(int Id, int Item, int Amount, int Price, int Since = 0);

/// <summary>
/// Merchants offer something of everything, other wares each day, and buy what the player offers: the cheaper the faster.
/// </summary>
public static class Market
{
    public const int MostPieces = 500;
    public const int MostListings = 10;

    private const int OffersAnItem = 3;
    private const int FirstMerchantId = 1_000_000_000;

    /// <summary>Units and spells of single fights; nobody trades with them.</summary>
    private static readonly HashSet<int> s_unsold = [6017, 6018, 6116, 6118, 6123, 6126, 6127, 6128, 6202, 6218];

    public static bool IsTraded(ItemObject item) =>
        item.price > 0 && !s_unsold.Contains(item.id)
        && (ItemTypeE)item.type_id is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT or ItemTypeE.UNIT or ItemTypeE.SPELL;

    public static IEnumerable<Listing> Offers(Turn turn) =>
        turn.Content.Items.Values.Where(IsTraded).SelectMany(item => Offers(turn, item));

    /// <summary>Cheapest first.</summary>
    public static IEnumerable<Listing> Search(Turn turn, int item, int limit, int offset) =>
        Offers(turn, turn.Item(item)).OrderBy(offer => offer.Price).Skip(Math.Max(0, offset)).Take(Math.Clamp(limit, 0, 100));

    public static void Sell(Turn turn, int item, int amount, int price)
    {
        var stall = turn.Player.Stall;
        if (amount < 1 || stall.Listings.Count >= MostListings || amount > MostPieces - stall.Listings.Sum(listing => listing.Amount))
            throw new Refusal("the stall has no room for this");
        CheckPrice(turn, item, price);
        turn.Take(item, amount);
        stall.Listings.Add(new Listing(++stall.LastId, item, amount, price, turn.Now));
    }

    /// <summary>Lists the goods anew, under the highest number yet.</summary>
    public static void Reprice(Turn turn, int id, int price)
    {
        var listing = Own(turn, id);
        CheckPrice(turn, listing.Item, price);
        var stall = turn.Player.Stall;
        stall.Listings.Remove(listing);
        stall.Listings.Add(listing with { Id = ++stall.LastId, Price = price, Since = turn.Now });
    }

    /// <summary>Takes a listing back: into a ship that lies at the market, or with no dock named straight home.</summary>
    public static void Withdraw(Turn turn, int id, int dock)
    {
        var listing = Own(turn, id);
        turn.Player.Stall.Listings.Remove(listing);
        if (dock > 0)
            Ships.Stow(Ships.Docked(turn, dock, atMarket: true), listing.Item, listing.Amount);
        else
            turn.Grant(listing.Item, listing.Amount);
    }

    public static void Buy(Turn turn, int id, int amount, int dock)
    {
        var ship = Ships.Docked(turn, dock, atMarket: true);
        // The number names the item; everything else is looked up.
        var item = turn.Content.Items.GetValueOrDefault((id - FirstMerchantId) % 100_000 / 10);
        var offer = item is null || !IsTraded(item) ? null : Offers(turn, item).FirstOrDefault(offer => offer.Id == id);
        if (offer is null || amount < 1 || amount > offer.Amount)
            throw new Refusal($"{amount} of offer {id} are not to be had");
        turn.Take(EntityIds.Gold, (long)offer.Price * amount);
        Ships.Stow(ship, offer.Item, amount);

        var stall = turn.Player.Stall;
        if (stall.Day != Today(turn))
            (stall.Day, stall.Bought) = (Today(turn), []);
        stall.Bought[id] = stall.Bought.GetValueOrDefault(id) + amount;
        Counting.Bought(turn);
    }

    public static void CollectGold(Turn turn, int amount)
    {
        int gold = Math.Min(amount, turn.Player.Stall.Gold);
        if (gold < 1)
            throw new Refusal("there is nothing to collect");
        turn.Player.Stall.Gold -= gold;
        turn.Grant(EntityIds.Gold, gold);
    }

    /// <summary>Lets the merchants buy what they would have bought by now.</summary>
    /// <returns>Whether they bought anything.</returns>
    public static bool Settle(Turn turn)
    {
        var stall = turn.Player.Stall;
        bool any = false;
        for (int i = stall.Listings.Count - 1; i >= 0; i--)
        {
            var listing = stall.Listings[i];
            double seconds = SecondsAPiece(turn, listing);
            int sold = (int)Math.Min(listing.Amount, (turn.Now - listing.Since) / seconds);
            if (sold <= 0)
                continue;
            any = true;
            stall.Gold = (int)Math.Min(int.MaxValue, stall.Gold + (long)sold * listing.Price);
            if (sold < listing.Amount)
            {
                stall.Listings[i] = listing with { Amount = listing.Amount - sold, Since = listing.Since + (int)Math.Ceiling(sold * seconds) };
                continue;
            }
            stall.Listings.RemoveAt(i);
            Counting.Sold(turn);
        }
        return any;
    }

    /// <summary>Dear goods sell slowly, and those dearer than their worth much more so.</summary>
    private static double SecondsAPiece(Turn turn, Listing listing)
    {
        double worth = Math.Max(1, turn.Content.Items.GetValueOrDefault(listing.Item)?.price ?? 1);
        return Math.Max(1, (20 + 3 * worth) * Math.Pow(listing.Price / worth, 4));
    }

    private static Listing Own(Turn turn, int id) =>
        turn.Player.Stall.Listings.Find(listing => listing.Id == id) ?? throw new Refusal($"listing {id} is not the player's");

    private static void CheckPrice(Turn turn, int item, int price)
    {
        var known = turn.Item(item);
        if (!IsTraded(known) || price < Math.Max(1, known.price / 2) || price > (long)known.price * 5)
            throw new Refusal($"{item} is not sold at {price}");
    }

    private static int Today(Turn turn) => turn.Now / 86400;

    private static IEnumerable<Listing> Offers(Turn turn, ItemObject item)
    {
        int today = Today(turn);
        var bought = turn.Player.Stall.Day == today ? turn.Player.Stall.Bought : [];
        for (int merchant = 0; merchant < OffersAnItem; merchant++)
        {
            var luck = new Random(today * 1_000_003 + item.id * 31 + merchant);
            int id = FirstMerchantId + today % 1000 * 100_000 + item.id * 10 + merchant;
            int left = luck.Next(5, 31) - bought.GetValueOrDefault(id);
            int price = Math.Max(1, (int)(item.price * (0.9 + luck.NextDouble() * 0.8)));
            if (left > 0)
                yield return new Listing(id, item.id, left, price);
        }
    }
}
