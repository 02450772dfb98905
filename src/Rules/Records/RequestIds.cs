namespace Velmor.Rules.Records;

/// <summary>Every request has an id; sent again, it has its effect once.</summary>
public static class RequestIds
{
    /// <summary>A name of our own: proxies write their ids into the usual ones.</summary>
    public const string Header = "Velmor-Request";

    /// <summary>Begins the ids of requests that may come again after the game was closed for a while.</summary>
    public const string Lasting = "lasting-";

    /// <summary>
    /// On a request that is sent again: when the client first asked, in the server's seconds. A computer may have slept in between, and
    /// what comes so late that its answer could be forgotten is not done, as it could be once too often.
    /// </summary>
    public const string FirstAskedHeader = "Velmor-Asked";

    /// <summary>When the player pressed, in the server's seconds. On a slow line, what he meant may be over when the server hears of it.</summary>
    public const string PressedHeader = "Velmor-Pressed";

    private const int Longest = 64;

    /// <summary>Whether an answer can repeat it.</summary>
    public static bool Fits(string id) => id.Length is > 0 and <= Longest && id.All(static letter => letter is > ' ' and <= '~');
}
