namespace Velmor.Server.Domain;

/// <summary>The player's own place on the market.</summary>
public sealed class Stall
{
    /// <summary>Earned and not yet collected.</summary>
    public int Gold { get; set; }

    /// <summary>The highest number that any of its listings ever had; see <see cref="MarketHall"/>.</summary>
    public int LastId { get; set; }
    public List<Listing> Listings { get; set; } = [];
    public MerchantBook Merchants { get; set; } = new();
}

/// <param name="Since">Until when the merchants' visits are reckoned.</param>
public sealed record Listing(int Id, int Item, int Amount, int Price, int Since = 0);
