using Velmor.Rules.Definitions;
using Velmor.Rules.Village;
using static Velmor.Rules.Village.MerchantRules;

namespace Velmor.Server.Domain;

/// <summary>What the merchants remember of one player.</summary>
public sealed class MerchantBook
{
    /// <summary>The day of the figures below, but for <see cref="Stock"/>.</summary>
    public int Day { get; set; }

    /// <summary>Gold paid to the player.</summary>
    public int Spent { get; set; }

    /// <summary>Pieces taken from the player, by item.</summary>
    public Dictionary<int, int> Sold { get; set; } = [];

    /// <summary>Pieces that the player took, by offer.</summary>
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>What earlier days have left of an item: pieces too many, or below zero too few. Half of it is forgotten overnight.</summary>
    public Dictionary<int, int> Stock { get; set; } = [];
}

/// <summary>
/// Merchants keep the market alive when nobody else is there. Each item has its dear and its cheap days. They offer
/// something of everything, and call at the player's stall every few minutes with a purse that lasts for a day. What they
/// have plenty of they buy for less; what was bought from them gets dearer. On any one day they ask for more than they pay,
/// so only patience earns anything. All of it follows from the clock and the player's record: it is worked out when the
/// player comes, however long that takes.
/// </summary>
public static class Merchants
{
    public const int FirstOffer = 1_000_000_000;

    private const int Day = 86400;
    private const int LongestMemory = 14 * Day;
    private const int OffersAnItem = 3;
    private const int DaysShown = 7;

    public static IEnumerable<Listing> Offers(Turn turn, ItemObject item)
    {
        // Super troopers are known by name only: no merchant has ever got hold of one.
        if (turn.Content.Units.GetValueOrDefault(item.id) is { super: true })
            yield break;
        var book = turn.Player.Stall.Merchants;
        int missing = Math.Max(0, -book.Stock.GetValueOrDefault(item.id));
        double price = item.price * Tide(item.id, book.Day) * Margin * Math.Pow(2, (double)missing / PiecesThatMatter(item));
        for (int merchant = 0; merchant < OffersAnItem; merchant++)
        {
            int id = FirstOffer + book.Day % 1000 * 100_000 + item.id * 10 + merchant;
            int pieces = (int)Math.Ceiling(PiecesAnOffer(item) * (0.5 + 0.5 * Luck(item.id, book.Day, merchant)));
            int left = pieces - book.Bought.GetValueOrDefault(id);
            if (left > 0)
                yield return new Listing(id, item.id, left, (int)Math.Min(MarketRules.HighestPrice(item), Math.Ceiling(price * (1 + 0.15 * merchant))));
        }
    }

    /// <summary>What a piece is worth on each of the last days, today last: they ask for a little more and pay up to that.</summary>
    public static int[] Prices(Turn turn, ItemObject item)
    {
        int today = turn.Now / Day;
        return [.. Enumerable.Range(today - DaysShown + 1, DaysShown).Select(day =>
            Math.Clamp((int)Math.Round(item.price * Tide(item.id, day) * (day == today ? Glut(turn, item) : 1)),
                MarketRules.LowestPrice(item), MarketRules.HighestPrice(item)))];
    }

    /// <summary>What they still spend today.</summary>
    public static int PurseLeft(Turn turn) => Math.Max(0, Purse(turn.Player.Level) - turn.Player.Stall.Merchants.Spent);

    /// <summary>The item that an offer's number names.</summary>
    public static int ItemOf(int offer) => (offer - FirstOffer) % 100_000 / 10;

    /// <summary>Takes pieces of an offer away.</summary>
    public static void Sell(Turn turn, Listing offer, int amount)
    {
        var bought = turn.Player.Stall.Merchants.Bought;
        bought[offer.Id] = bought.GetValueOrDefault(offer.Id) + amount;
    }

    /// <summary>Makes up for all visits since the player was last here.</summary>
    /// <returns>Whether anything was bought.</returns>
    public static bool Settle(Turn turn)
    {
        var stall = turn.Player.Stall;
        bool any = false;
        if (stall.Listings.Count > 0)
        {
            int since = Math.Max(stall.Listings.Min(listing => listing.Since), turn.Now - LongestMemory);
            for (int time = (since / SecondsBetweenVisits + 1) * SecondsBetweenVisits;
                time <= turn.Now && stall.Listings.Count > 0; time += SecondsBetweenVisits)
                any |= Visit(turn, time);
            // Only a visit is remembered: else each look at the clock would change the record, which other programs then read anew.
            int last = turn.Now / SecondsBetweenVisits * SecondsBetweenVisits;
            for (int i = 0; i < stall.Listings.Count; i++)
                stall.Listings[i] = stall.Listings[i] with { Since = Math.Max(stall.Listings[i].Since, last) };
        }
        TurnPage(stall.Merchants, turn.Now / Day);
        return any;
    }

    private static bool Visit(Turn turn, int time)
    {
        var stall = turn.Player.Stall;
        var book = stall.Merchants;
        TurnPage(book, time / Day);
        bool any = false;
        foreach (var listing in stall.Listings.ToArray())
        {
            int purse = Math.Min(Purse(turn.Player.Level) - book.Spent, int.MaxValue - stall.Gold);
            if (listing.Since >= time || listing.Price > purse || listing.Price > Bid(turn, listing.Item, time))
                continue;
            int pieces = Math.Min(listing.Amount, Math.Max(1, Math.Min(purse, GoldAVisit) / listing.Price));
            Market.TakeFrom(turn, listing, pieces);
            book.Spent += pieces * listing.Price;
            book.Sold[listing.Item] = book.Sold.GetValueOrDefault(listing.Item) + pieces;
            any = true;
        }
        return any;
    }

    /// <summary>The most that the merchant who calls at that time would pay for a piece.</summary>
    private static double Bid(Turn turn, int id, int time)
    {
        // What the game no longer has waits for its owner to take it back.
        if (!turn.Content.Items.TryGetValue(id, out var item) || !MarketRules.IsTraded(item))
            return 0;
        double mood = WorstMood + MoodRange * Luck(id, time, 0);
        // Where little is left to haggle about, the lowest price is always right.
        return Math.Max(MarketRules.LowestPrice(item), item.price * Tide(id, turn.Player.Stall.Merchants.Day) * mood * Glut(turn, item));
    }

    /// <summary>The part of the usual price that is left after what this player has sold of an item.</summary>
    private static double Glut(Turn turn, ItemObject item)
    {
        var book = turn.Player.Stall.Merchants;
        int plenty = Math.Max(0, book.Stock.GetValueOrDefault(item.id)) + book.Sold.GetValueOrDefault(item.id);
        return Math.Pow(2, -(double)plenty / PiecesThatMatter(item));
    }

    private static void TurnPage(MerchantBook book, int day)
    {
        if (book.Day == day)
            return;
        foreach (var (id, pieces) in book.Sold)
            book.Stock[id] = book.Stock.GetValueOrDefault(id) + pieces;
        foreach (var (offer, pieces) in book.Bought)
            book.Stock[ItemOf(offer)] = book.Stock.GetValueOrDefault(ItemOf(offer)) - pieces;
        // A clock that was set back has turned a page, too.
        int halvings = Math.Clamp(day - book.Day, 1, 30);
        book.Stock = book.Stock.Select(stock => KeyValuePair.Create(stock.Key, stock.Value / (1 << halvings)))
            .Where(stock => stock.Value != 0).ToDictionary();
        (book.Day, book.Spent, book.Sold, book.Bought) = (day, 0, [], []);
    }

    /// <summary>The price of a day as a part of the item's worth: a slow wave, with a rhythm of its own for each item.</summary>
    private static double Tide(int item, int day) =>
        1 + MarketRules.Swing * Math.Sin(2 * Math.PI * (day / (5 + 4 * Luck(item, 0, 1)) + Luck(item, 0, 2)));

    /// <summary>From 0 to 1, the same whenever it is asked for.</summary>
    private static double Luck(int item, int time, int what)
    {
        uint mixed = (uint)HashOf(HashOf(HashOf(item) ^ time) ^ what);
        return mixed / (double)uint.MaxValue;

        static int HashOf(int value)
        {
            uint x = (uint)value + 0x9E3779B9;
            x = (x ^ (x >> 16)) * 0x85EBCA6B;
            x = (x ^ (x >> 13)) * 0xC2B2AE35;
            return (int)(x ^ (x >> 16));
        }
    }
}
