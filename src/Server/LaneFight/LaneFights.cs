using System.Net;

namespace Velmor.Server.LaneFight;

/// <summary>What lane fights need of the server: a place to tell results, and one to meet.</summary>
internal sealed class LaneFights : IAsyncDisposable
{
    private readonly LobbyHost _lobby;
    private readonly MessageService _messages;

    /// <summary>They listen where the rest of the server does.</summary>
    public LaneFights(GameServerOptions options, Players players)
    {
        var address = AddressOf(options.Url);
        var results = new LaneResults(players, options.PaysOnTrust);
        _lobby = new(address, players, results, options.Clock, options.OnFailure);
        _messages = new(address, players, results, _lobby, options.OnFailure);
    }

    /// <summary>Clients are told it, since it is not always the same.</summary>
    public int Port => _messages.Port;

    public async ValueTask DisposeAsync()
    {
        await _messages.DisposeAsync();
        await _lobby.DisposeAsync();
    }

    private static IPAddress AddressOf(string url) =>
        !Uri.TryCreate(url, UriKind.Absolute, out var uri) ? IPAddress.Any
        : uri.IsLoopback ? IPAddress.Loopback
        : IPAddress.TryParse(uri.Host, out var own) && own.GetAddressBytes().Length == 4 ? own
        : IPAddress.Any;
}
