namespace Zurazar;

/// <summary>What is the same for every player.</summary>
public static partial class HttpClient
{
    /// <summary>Asked before there is a session, so without its token.</summary>
    public static Task<string?> GetServerStatus() => CallMethod("api/public/status", "", MethotType.GET, pUsesJwt: false);

    public static Task<string?> GetMetaAll() => Get("api/public/meta/all");

    public static Task<string?> GetItems(string pType = "")
        => CallMethod("api/public/items", "", MethotType.GET,
            string.IsNullOrEmpty(pType) ? null : new Dictionary<string, string> { ["type"] = pType });

    public static Task<string?> SlotsBuildings() => Get("api/public/slots");
}
