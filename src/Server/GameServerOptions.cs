namespace Velmor.Server;

public sealed record GameServerOptions
{
    /// <summary>Where to listen; port 0 takes a free one.</summary>
    public string Url { get; init; } = "http://127.0.0.1:0";

    /// <summary>Where Commander's battles are told and fought, by TCP and UDP; 0 takes free ones.</summary>
    public int LanePort { get; init; }

    public required string DataFolder { get; init; }
    public string ContentFolder { get; init; } = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>What a new player begins with: a file of the content's start folder.</summary>
    public string Start { get; init; } = "new";

    /// <summary>Older clients are told to update.</summary>
    public string LowestClientVersion { get; init; } = "1.2.65";

    /// <summary>
    /// Sends clients to this address instead of the one by which they came; null leaves them where they are. It is a proxy's,
    /// which says whose questions it brings.
    /// </summary>
    public string? PublicAddress { get; init; }

    /// <summary>For a game in the making: gives players whatever they ask for, and knows the routes that only developers call.</summary>
    public bool PaysOnTrust { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>Hears of failures that are the server's own.</summary>
    public Action<Exception> OnFailure { get; init; } = _ => { };
}
