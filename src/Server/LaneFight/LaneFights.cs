using System.Net;
using System.Net.Sockets;
using Velmor.Datagrams;

namespace Velmor.Server.LaneFight;

/// <summary>What lane fights need of the server: a place to tell results, and one to meet.</summary>
internal sealed class LaneFights : IAsyncDisposable
{
    private readonly LobbyHost _lobby;
    private readonly MessageService _messages;

    /// <summary>
    /// They listen at one port: by TCP for words, by UDP for fights. It is where the rest of the server listens, but open to all
    /// when that is behind a proxy: who floods a proxy with datagrams shuts its web pages as well, and here each address counts.
    /// </summary>
    /// <exception cref="IOException">The port cannot be opened.</exception>
    public LaneFights(GameServerOptions options, Players players, Tickets tickets)
    {
        var at = new IPEndPoint(options.PublicAddress != null ? IPAddress.Any : AddressOf(options.Url), options.LanePort);
        var results = new LaneResults(players, options.Clock, options.PaysOnTrust);
        var line = Open(at, "UDP", () => new UdpSocket(at));
        try
        {
            var listener = Open(at, "TCP", () => Listen(at));
            _lobby = new(line, players, results, tickets, options.Clock, options.OnFailure);
            _messages = new(listener, results, _lobby, tickets, options.OnFailure);
        }
        catch
        {
            line.Dispose();
            throw;
        }
    }

    /// <summary>Clients are told it, since it is not always the same.</summary>
    public int Port => _messages.Port;

    public async ValueTask DisposeAsync()
    {
        await _messages.DisposeAsync();
        await _lobby.DisposeAsync();
    }

    private static TcpListener Listen(IPEndPoint at)
    {
        var listener = new TcpListener(at);
        listener.Start();
        return listener;
    }

    private static T Open<T>(IPEndPoint at, string kind, Func<T> open)
    {
        try
        {
            return open();
        }
        catch (SocketException error)
        {
            throw new IOException($"Port {at.Port} ({kind}), where Commander's battles are fought, cannot be opened: {error.Message}. "
                + "--lane-port takes another.", error);
        }
    }

    private static IPAddress AddressOf(string url) =>
        !Uri.TryCreate(url, UriKind.Absolute, out var uri) ? IPAddress.Any
        : uri.IsLoopback ? IPAddress.Loopback
        : IPAddress.TryParse(uri.Host, out var own) && own.GetAddressBytes().Length == 4 ? own
        : IPAddress.Any;
}
