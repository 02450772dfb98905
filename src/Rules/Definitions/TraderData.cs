namespace Velmor.Rules.Definitions;

/// <summary>The visit of the merchant with wares of his own.</summary>
public sealed class TraderData
{
    public int user_id { get; set; }

    /// <summary>When he leaves; while he is away, when he left.</summary>
    public int departure_time { get; set; }

    /// <summary>When he comes next.</summary>
    public int arrival_time { get; set; }
    public int gold { get; set; }

    /// <summary>He pays a good's price divided by this.</summary>
    public float price_factor { get; set; }
    public TradeItem[] data { get; set; } = [];
}

public sealed class TradeItem
{
    public int id { get; set; }
    public string name { get; set; } = "";

    /// <summary>By the piece.</summary>
    public int price { get; set; }
    public int amount { get; set; }
}
