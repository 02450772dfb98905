using System.Collections.Concurrent;

namespace Velmor.Server.Domain;

/// <summary>
/// What all players offer, for others to look through without disturbing anyone. It follows the players' own records,
/// which alone decide what a buyer gets.
/// </summary>
public sealed class MarketHall
{
    private readonly ConcurrentDictionary<int, Listing[]> _stalls = [];
    private int _lastId;

    /// <summary>Shows a stall as it is now.</summary>
    public void Show(int seller, Stall stall)
    {
        Remember(stall.LastId);
        if (stall.Listings.Count > 0)
            _stalls[seller] = [.. stall.Listings];
        else
            _stalls.TryRemove(seller, out _);
    }

    /// <summary>A number that no listing has had before: buyers name nothing else.</summary>
    public int NewId(Stall stall)
    {
        Remember(stall.LastId);
        return stall.LastId = Interlocked.Increment(ref _lastId);
    }

    public IEnumerable<Listing> ListingsFor(int buyer) => _stalls.Where(stall => stall.Key != buyer).SelectMany(stall => stall.Value);

    /// <summary>Whoever offers one of these.</summary>
    public IEnumerable<int> SellersOf(IReadOnlySet<int> listings) =>
        _stalls.Where(stall => Array.Exists(stall.Value, offer => listings.Contains(offer.Id))).Select(static stall => stall.Key);

    private void Remember(int id)
    {
        for (int last = _lastId; id > last; last = _lastId)
            Interlocked.CompareExchange(ref _lastId, id, last);
    }
}
