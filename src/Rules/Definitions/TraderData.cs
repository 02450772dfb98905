namespace Velmor.Rules.Definitions;

/// <summary>The computer trader's visit.</summary>
public sealed class TraderData
{
    public int user_id { get; set; }
    public int departure_time { get; set; }
    public int arrival_time { get; set; }
    public int gold { get; set; }
    public float price_factor { get; set; }
    public string data { get; set; } = "";
}
