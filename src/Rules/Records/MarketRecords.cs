namespace Velmor.Rules.Records;

/// <summary>Goods of one kind, priced by the piece.</summary>
public sealed class MarketItem
{
    public int id { get; set; }
    public int price { get; set; }
    public int amount { get; set; }
}

/// <summary>A listing on the market.</summary>
public sealed class MarketItems
{
    public int id { get; set; }
    public MarketItem item { get; set; } = new();
}

/// <summary>A player's shop.</summary>
public class ShopUserResponse
{
    public int id { get; set; }
    public int user_id { get; set; }

    /// <summary>Most pieces that may be listed; <see cref="sum"/> are.</summary>
    public int capacity { get; set; }
    public int sum { get; set; }
    public int listings { get; set; }
    public int listing_limit { get; set; }

    /// <summary>Earned and not collected yet.</summary>
    public int gold { get; set; }
}

public sealed class UserShopListingsResponse : ShopUserResponse
{
    /// <summary>Gold that merchants have left for today.</summary>
    public int purse { get; set; }

    public MarketItems[] items { get; set; } = [];
}

/// <summary>What there is of a good in all shops that the player can buy from.</summary>
public sealed class MarketItemParse
{
    public int id { get; set; }
    public int amount { get; set; }

    /// <summary>The lowest that anybody asks for a piece; 0 while nobody has any.</summary>
    public int price { get; set; }

    /// <summary>What a piece was worth on the last days; today is the last.</summary>
    public int[] days { get; set; } = [];
}
