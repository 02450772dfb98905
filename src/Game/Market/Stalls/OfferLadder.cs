using Velmor.Rules.Records;

namespace Velmor.Market;

/// <summary>The offers of one good as one heap, from which pieces are taken where they are cheapest.</summary>
internal sealed class OfferLadder(IReadOnlyList<MarketItems> offers)
{
    public int Pieces { get; } = offers.Sum(static offer => offer.item.amount);

    /// <summary>Pieces of each offer that an amount takes.</summary>
    public IEnumerable<(MarketItems Offer, int Amount)> Take(int amount)
    {
        foreach (var offer in offers)
        {
            if (amount <= 0)
                yield break;
            int taken = Math.Min(amount, offer.item.amount);
            amount -= taken;
            yield return (offer, taken);
        }
    }

    public long PriceOf(int amount) => Take(amount).Sum(static part => (long)part.Offer.item.price * part.Amount);

    /// <summary>How many pieces so much gold buys.</summary>
    public int Affordable(long gold)
    {
        int pieces = 0;
        foreach (var offer in offers)
        {
            int taken = (int)Math.Min(offer.item.amount, gold / Math.Max(1, offer.item.price));
            pieces += taken;
            gold -= (long)taken * offer.item.price;
            if (taken < offer.item.amount)
                break;
        }
        return pieces;
    }

    /// <summary>Pieces up to the end of an offer.</summary>
    public int Through(MarketItems last) => offers.TakeWhile(offer => offer != last).Sum(static offer => offer.item.amount) + last.item.amount;
}
