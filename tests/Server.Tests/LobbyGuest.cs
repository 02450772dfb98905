using System.Net;
using messages;
using Microsoft.Extensions.Time.Testing;
using Velmor.Datagrams;
using Zurazar;

namespace Velmor.Server.Tests;

/// <summary>A player's line to the lobby, and what has come over it.</summary>
internal sealed class LobbyGuest : IDisposable
{
    private readonly DatagramHost _host;
    private readonly SlowSocket _socket;
    private readonly Client _player;

    private LobbyGuest(TestServer server, Client player, HostT lobby)
    {
        _player = player;
        _socket = new(new UdpSocket(new(IPAddress.Loopback, 0)), server.Clock);
        _host = new(_socket, 5, 1, server.Clock);
        Peer = _host.Connect(new(IPAddress.Parse(lobby.Address), lobby.Port))!;
    }

    public DatagramPeer Peer { get; }

    public List<byte[]> Heard { get; } = [];

    /// <summary>Hardly anything gets through to him any more.</summary>
    public bool IsSlow { set => _socket.IsSlow = value; }

    public static async Task<LobbyGuest> Connect(TestServer server, Client player)
    {
        var guest = new LobbyGuest(server, player, (await Ask(server, player)).Host);
        await Until(server, () => guest.Peer.State == PeerState.Connected, guest);
        return guest;
    }

    /// <summary>Seconds for which the lobby will call him to nobody.</summary>
    public static async Task<uint> PauseOf(TestServer server, Client player) => (await Ask(server, player)).Pause;

    private static async Task<MatchResponseT> Ask(TestServer server, Client player)
    {
        var request = new MatchRequestT { Authorization = new() { Value = player.Ticket }, MatchType = messages.MatchType.Lobby };
        Assert.True(Serializer.Deserialize<MatchResponseT>(await LaneFightTests.Exchange(server, RPCMessageID.MatchRequest, request), out var answer));
        return answer;
    }

    /// <summary>Waits for whoever comes next.</summary>
    public void Queue() => Say(RPCMessageID.MatchmakerMatchRequest, new MatchmakerMatchRequestT { Authorization = new() { Value = _player.Ticket } });

    /// <summary>All of them wait for whoever comes, until two have been called to each other.</summary>
    public static async Task Meet(TestServer server, params LobbyGuest[] guests)
    {
        foreach (var guest in guests)
            guest.Queue();
        await Until(server, () => guests.Sum(static guest => guest.Heard.Count) == 2, guests);
    }

    /// <summary>Goes to those who choose for themselves.</summary>
    public async Task Enter(TestServer server)
    {
        Say(RPCMessageID.MatchmakerLobbyLoginRequest, new MatchmakerLobbyLoginRequestT { Authorization = new() { Value = _player.Ticket } });
        await Until(server, () => Has(RPCMessageID.MatchmakerLobbyLoginResponse), this);
    }

    public void Say<T>(RPCMessageID id, T message)
        where T : class => Peer.Send(Serializer.Frame(id, message));

    public bool Has(RPCMessageID id) => Heard.Exists(packet => Serializer.Header(packet).Id == (ushort)id);

    /// <summary>Lets time pass, in which all of them hear and speak, until it is so.</summary>
    public static async Task Until(TestServer server, Func<bool> done, params LobbyGuest[] guests)
    {
        for (int i = 0; i < 6000; i++)
        {
            foreach (var guest in guests)
            {
                while (guest._host.Service(out var next))
                {
                    if (next.Kind == DatagramEventKind.Receive)
                        guest.Heard.Add(next.Packet);
                }
            }
            if (done())
                return;
            await server.Pass(TimeSpan.FromMilliseconds(10));
        }

        Assert.Fail("It did not happen.");
    }

    public static async Task Pass(TestServer server, int seconds, params LobbyGuest[] guests)
    {
        for (int second = 0; second < seconds; second++)
        {
            var next = server.Clock.GetUtcNow() + TimeSpan.FromSeconds(1);
            await Until(server, () => server.Clock.GetUtcNow() >= next, guests);
        }
    }

    public void Dispose() => _host.Dispose();

    private sealed class SlowSocket(IDatagramSocket socket, FakeTimeProvider clock) : IDatagramSocket
    {
        private DateTimeOffset _last;

        public bool IsSlow { get; set; }

        public IPEndPoint Address => socket.Address;

        public bool TryReceive(Span<byte> buffer, out int length, out IPEndPoint from)
        {
            (length, from) = (0, Address);
            if (IsSlow && clock.GetUtcNow() - _last < TimeSpan.FromSeconds(1))
                return false;
            _last = clock.GetUtcNow();
            return socket.TryReceive(buffer, out length, out from);
        }

        public void Send(ReadOnlySpan<byte> datagram, IPEndPoint to) => socket.Send(datagram, to);

        public void Dispose() => socket.Dispose();
    }
}
