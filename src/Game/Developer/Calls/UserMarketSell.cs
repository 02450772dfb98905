namespace Zurazar;

/// <summary>The goods are given as JSON text, which stands in the body as that JSON.</summary>
public sealed class UserMarketSell() : BlockingCall<UserMarketSell.Request>("api/user/market/sell")
{
    protected override string Write(Request request) => HttpClient.CustomSerializeB(request);

    public sealed class Request
    {
        public string action { get; set; } = "sell";
        public int village_id { get; set; }
        public int slot_id { get; set; }
        public string market_items { get; set; } = "";
    }
}
