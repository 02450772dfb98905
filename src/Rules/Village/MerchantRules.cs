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

    /// <summary>After how many days a listing is going to be sold, if prices stay as they are. All in the stall live on one purse.</summary>
    /// <param name="stall">In the order in which merchants look at it.</param>
    /// <param name="purse">What they have left for today.</param>
    /// <param name="level">The player's.</param>
    /// <returns>Infinity for more than anybody looks ahead.</returns>
    public static double DaysToSell(int listing, IReadOnlyList<Offered> stall, int purse, int level)
    {
        double[] left = [.. stall.Select(static offered => (double)offered.Amount)];
        Dictionary<int, double> plenty = [];
        double gold = purse;
        for (int day = 0; day < MostDays; day++)
        {
            for (int visit = 1; visit <= VisitsADay; visit++)
            {
                for (int i = 0; i < stall.Count; i++)
                {
                    var (item, _, price, today) = stall[i];
                    if (left[i] <= 0 || gold < price)
                        continue;
                    double known = plenty.GetValueOrDefault(item.id), worth = today * Math.Pow(2, -known / PiecesThatMatter(item));
                    double chance = price <= MarketRules.LowestPrice(item) ? 1 : Math.Clamp((WorstMood + MoodRange - price / worth) / MoodRange, 0, 1);
                    double sold = Math.Min(left[i], chance * Math.Max(1, (int)(Math.Min(gold, GoldAVisit) / price)));
                    (left[i], plenty[item.id], gold) = (left[i] - sold, known + sold, gold - sold * price);
                }
                if (left[listing] < 0.5)
                    return day + visit / (double)VisitsADay;
            }
            // Half of it is forgotten overnight.
            foreach (int item in plenty.Keys)
                plenty[item] /= 2;
            gold = Purse(level);
        }
        return double.PositiveInfinity;
    }

    /// <summary>Pieces in the stall.</summary>
    /// <param name="Today">What one of them is worth today.</param>
    public readonly record struct Offered(ItemObject Item, int Amount, int Price, int Today);
}
