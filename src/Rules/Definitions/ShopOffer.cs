using Velmor.Rules.Entities;

namespace Velmor.Rules.Definitions;

/// <summary>Something that the shop gives, for rubies or for watching a short film.</summary>
public sealed class ShopOffer
{
    /// <summary>A pack is sold once; it has the id of the token that says so.</summary>
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>The price; 0 for a film.</summary>
    public int rubies { get; set; }

    /// <summary>The advert placement of a film; empty for what is bought.</summary>
    public string film { get; set; } = "";

    /// <summary>The quest after which it is of use, and offered; 0 for none.</summary>
    public int after { get; set; }

    /// <summary>Seconds until a film can be watched again.</summary>
    public int pause { get; set; }
    public Item[] items { get; set; } = [];

    /// <summary>What its gold is multiplied by, for each town hall; empty: it stays.</summary>
    public int[] gold_growth { get; set; } = [];

    /// <summary>The offer as it is made to a village with such a town hall, counted from 1: a beginner's gold is nothing to a grown one.</summary>
    public ShopOffer At(int hall) => gold_growth.Length == 0 ? this : new()
    {
        id = id,
        name = name,
        rubies = rubies,
        film = film,
        after = after,
        pause = pause,
        items = [.. items.Select(item => item.id != EntityIds.Gold ? item
            : new Item { id = item.id, name = item.name, amount = item.amount * gold_growth[Math.Clamp(hall, 1, gold_growth.Length) - 1] })],
    };
}
