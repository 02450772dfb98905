namespace Velmor.Rules.Records;

/// <summary>Every request has an id; sent again, it has its effect once.</summary>
public static class RequestIds
{
    public const string Header = "X-Request-Id";

    /// <summary>Begins the ids of requests that may come again after the game was closed for a while.</summary>
    public const string Lasting = "lasting-";

    public const int Longest = 64;
}
