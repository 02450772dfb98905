using Velmor.Rules.Definitions;

namespace Velmor.Rules.Village;

/// <summary>How merchants haggle. The game reckons with it how long goods are going to lie in the stall.</summary>
public static class MerchantRules
{
    public const int SecondsBetweenVisits = 600;

    /// <summary>Spent on one listing at a visit, if that is enough for a piece.</summary>
    public const int GoldAVisit = 100;

    /// <summary>The part of the day's price that a merchant pays on a bad day, and by how much more it may be on a good one.</summary>
    public const double WorstMood = 0.7, MoodRange = 0.4;

    /// <summary>What they ask for, as a part of the price of the day; they pay a tenth above that price at most.</summary>
    public const double Margin = 1.15;

    /// <summary>The longest time that anybody looks ahead.</summary>
    public const int MostDays = 14;

    /// <summary>The worth of what one of them has of an item.</summary>
    private const int WorthOfOffer = 400;
    private const int MostPiecesAnOffer = 25;
    private const int VisitsADay = 86400 / SecondsBetweenVisits;

    /// <summary>Gold for a day: a part of what the player earns otherwise, about a fifth when the market opens, less later.</summary>
    public static int Purse(int level) => 2000 + 400 * level;

    public static int PiecesAnOffer(ItemObject item) => Math.Clamp(WorthOfOffer / Math.Max(1, item.price), 1, MostPiecesAnOffer);

    /// <summary>So many pieces halve or double a price.</summary>
    public static int PiecesThatMatter(ItemObject item) => 8 * PiecesAnOffer(item);

    /// <summary>After how many days a listing is going to be sold, if prices stay as they are.</summary>
    /// <param name="today">What a piece is worth today.</param>
    /// <param name="level">The player's.</param>
    /// <returns>Infinity for more than anybody looks ahead.</returns>
    public static double DaysToSell(ItemObject item, int amount, int price, int today, int level)
    {
        double left = amount, plenty = 0;
        for (int day = 0; day < MostDays; day++)
        {
            double purse = Purse(level);
            for (int visit = 1; visit <= VisitsADay && purse >= price; visit++)
            {
                double worth = today * Math.Pow(2, -plenty / PiecesThatMatter(item));
                double chance = price <= MarketRules.LowestPrice(item) ? 1 : Math.Clamp((WorstMood + MoodRange - price / worth) / MoodRange, 0, 1);
                double sold = Math.Min(left, chance * Math.Max(1, (int)(Math.Min(purse, GoldAVisit) / price)));
                (left, plenty, purse) = (left - sold, plenty + sold, purse - sold * price);
                if (left < 0.5)
                    return day + visit / (double)VisitsADay;
            }
            // Half of it is forgotten overnight.
            plenty /= 2;
        }
        return double.PositiveInfinity;
    }
}
