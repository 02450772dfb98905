using System.Net;

namespace Velmor.Server.LaneFight;

/// <summary>What lane fights need of the server: a place to tell results, and one to meet.</summary>
internal sealed class LaneFights : IAsyncDisposable
{
    private readonly LobbyHost _lobby;
    private readonly MessageService _messages;

    /// <param name="url">Where the rest of the server listens: these do so at the same address.</param>
    public LaneFights(string url, Players players, TimeProvider clock, Action<Exception> onFailure)
    {
        var address = AddressOf(url);
        var results = new LaneResults(players, clock);
        _lobby = new(address, players, results, clock, onFailure);
        _messages = new(address, players, results, _lobby, onFailure);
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
