using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Players trade with each other here, and with <see cref="Merchants"/>.</summary>
public static class Market
{
    public const int MostPieces = 500;
    public const int MostListings = 10;

    /// <summary>
    /// All that this player can buy or sell, with what there is of it: units and spells lie on the black market, which opens
    /// to those who have fought enough.
    /// </summary>
    public static IEnumerable<MarketItemParse> Catalogue(Turn turn)
    {
        var others = turn.Hall.ListingsFor(turn.Player.Id).ToLookup(offer => offer.Item);
        foreach (var item in turn.Content.Items.Values.Where(item => IsOpen(turn, item)))
        {
            var good = new MarketItemParse { id = item.id, days = Merchants.Prices(turn, item) };
            foreach (var offer in others[item.id].Concat(Merchants.Offers(turn, item)))
            {
                good.amount += offer.Amount;
                good.price = good.price == 0 ? offer.Price : Math.Min(good.price, offer.Price);
            }
            yield return good;
        }
    }

    /// <summary>Cheapest first.</summary>
    public static IEnumerable<Listing> Search(Turn turn, int id, int limit, int offset)
    {
        var item = turn.Item(id);
        return !IsOpen(turn, item) ? [] : turn.Hall.ListingsFor(turn.Player.Id).Where(offer => offer.Item == id).Concat(Merchants.Offers(turn, item))
            .OrderBy(offer => offer.Price).ThenBy(offer => offer.Id).Skip(Math.Max(0, offset)).Take(Math.Clamp(limit, 0, 100));
    }

    /// <summary>Offers goods from the village.</summary>
    /// <param name="dock">Of a ship that lies at a dock, here or there: while it sails, nobody trades.</param>
    public static void Sell(Turn turn, int dock, int item, int amount, int price)
    {
        if (Ships.At(turn, dock).Arrival > turn.Now)
            throw new Refusal("the ship is at sea");
        var stall = turn.Player.Stall;
        if (amount < 1 || stall.Listings.Count >= MostListings || amount > MostPieces - stall.Listings.Sum(listing => listing.Amount))
            throw new Refusal("the stall has no room for this");
        CheckPrice(turn, item, price);
        turn.Take(item, amount);
        stall.Listings.Add(new Listing(turn.Hall.NewId(stall), item, amount, price, turn.Now));
    }

    /// <summary>Lists the goods anew, under the highest number yet.</summary>
    public static void Reprice(Turn turn, int id, int price)
    {
        var stall = turn.Player.Stall;
        var listing = OfferOf(stall, id);
        CheckPrice(turn, listing.Item, price);
        stall.Listings.Remove(listing);
        stall.Listings.Add(listing with { Id = turn.Hall.NewId(stall), Price = price, Since = turn.Now });
    }

    /// <summary>Takes a listing back: into a ship that lies at the market, or with no dock named straight home.</summary>
    public static void Withdraw(Turn turn, int id, int dock)
    {
        var listing = OfferOf(turn.Player.Stall, id);
        turn.Player.Stall.Listings.Remove(listing);
        if (dock > 0)
            Ships.Stow(Ships.Docked(turn, dock, atMarket: true), listing.Item, listing.Amount);
        else
            turn.Grant(listing.Item, listing.Amount);
    }

    /// <summary>Brings goods into a ship that lies at the market. A player who sells them takes part in the action.</summary>
    public static void Buy(Turn turn, int id, int amount, int dock)
    {
        var ship = Ships.Docked(turn, dock, atMarket: true);
        var seller = turn.Others.FirstOrDefault(other => other.Player.Stall.Listings.Exists(listing => listing.Id == id));
        var offer = seller is not null ? OfferOf(seller.Player.Stall, id)
            : turn.Content.Items.TryGetValue(Merchants.ItemOf(id), out var named) ? Merchants.Offers(turn, named).FirstOrDefault(offer => offer.Id == id)
            : null;
        if (offer is null || amount < 1 || amount > offer.Amount || !IsOpen(turn, turn.Item(offer.Item)))
            throw new Refusal($"{amount} of offer {id} are not to be had");
        turn.Take(EntityIds.Gold, (long)offer.Price * amount);
        Ships.Stow(ship, offer.Item, amount);
        if (seller is not null)
            TakeFrom(seller, offer, amount);
        else
            Merchants.Sell(turn, offer, amount);
        Counting.Bought(turn);
    }

    /// <summary>Somebody buys of what this player offers.</summary>
    internal static void TakeFrom(Turn seller, Listing listing, int amount)
    {
        var stall = seller.Player.Stall;
        long gold = stall.Gold + (long)listing.Price * amount;
        if (gold > int.MaxValue)
            throw new Refusal("the seller's till is full");
        stall.Gold = (int)gold;
        int index = stall.Listings.IndexOf(listing);
        if (amount < listing.Amount)
            stall.Listings[index] = listing with { Amount = listing.Amount - amount };
        else
            stall.Listings.RemoveAt(index);
        Counting.Sold(seller);
    }

    /// <summary>Pays out what is asked for, but never more than was earned.</summary>
    public static void CollectGold(Turn turn, int amount)
    {
        if (amount < 0)
            throw new Refusal("gold goes one way only");
        int gold = Math.Min(amount, turn.Player.Stall.Gold);
        turn.Player.Stall.Gold -= gold;
        turn.Grant(EntityIds.Gold, gold);
    }

    private static bool IsOpen(Turn turn, ItemObject item) =>
        MarketRules.IsTraded(item) && (!MarketRules.IsOnBlackMarket(item.id) || MarketRules.IsBlackMarketOpen(turn, turn.Content.Settings.MedalPoints));

    private static Listing OfferOf(Stall stall, int id) =>
        stall.Listings.Find(listing => listing.Id == id) ?? throw new Refusal($"listing {id} is not there");

    private static void CheckPrice(Turn turn, int id, int price)
    {
        var item = turn.Item(id);
        if (!IsOpen(turn, item) || !MarketRules.IsOffered(item) || price < MarketRules.LowestPrice(item) || price > MarketRules.HighestPrice(item))
            throw new Refusal($"{id} is not sold at {price}");
    }
}
