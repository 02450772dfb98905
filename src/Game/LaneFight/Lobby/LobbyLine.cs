using System.Net;
using messages;
using Velmor.Datagrams;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>A way to another player: over the server's lobby, whose line then carries the fight as well.</summary>
internal abstract class LobbyLine(AuthorizationT authorization, messages.MatchType kind) : IDisposable
{
    private const uint OwnLine = 1;
    private const uint TimeoutLimit = 7000, TimeoutMinimum = 5000, TimeoutMaximum = 10000;

    private readonly DatagramHost _host = Network.CreateHost(reachesOut: true);
    private DatagramPeer? _lobby;
    private DatagramHost? _ownHost;
    private DatagramPeer? _ownPeer;
    private DatagramPeer? _toOwn;
    private bool _hasAsked;
    private bool _isHandedOver;

    /// <summary>Who was found.</summary>
    public MatchmakerMatchResponseT? Opponent { get; private set; }

    /// <summary>Seconds for which nobody is called to the player, because he has kept others waiting.</summary>
    public uint Pause { get; private set; }

    /// <summary>How far the other player has trained his units, as the server knows it.</summary>
    public IReadOnlyDictionary<int, int> OpponentLevels =>
        (Opponent?.OpponentUnits ?? []).DistinctBy(static unit => unit.Kind).ToDictionary(static unit => (int)unit.Kind, static unit => (int)unit.Level);

    protected AuthorizationT Authorization => authorization;

    protected static ExtraUserInfoT Info => new()
    {
        Avatarid = (ulong)PlayerData.AvatarId,
        Battlepoints = (ulong)PlayerData.GetValueForID(CounterIds.CounterPowerPoints),
    };

    public bool IsConnected => _lobby?.State == PeerState.Connected;

    /// <summary>The service has said where the lobby is.</summary>
    public bool KnowsWay => _lobby is not null;

    /// <summary>All lines stand, and the fight can begin.</summary>
    public bool IsReady => Opponent is { } found && IsConnected
        && (!found.Master || (_toOwn != null && _ownPeer?.State == PeerState.Connected));

    public (NetworkServer? Server, NetworkClient Client) HandOver()
    {
        _isHandedOver = true;
        return Opponent!.Master
            ? (new(_host, _toOwn!, _lobby!), new(_ownHost!, _ownPeer!))
            : (null, new(_host, _lobby!));
    }

    /// <returns>False when there is nobody to ask.</returns>
    public async Task<bool> Start()
    {
        var answer = await MessageClient.Reach<MatchRequestT, MatchResponseT>(
            RPCMessageID.MatchRequest, new() { Authorization = authorization, MatchType = kind });
        // The lobby stands beside whoever has answered. He may know himself only by an address that leads nowhere from here.
        if (answer is not ({ Result: true, Host: { } lobby } reply, var address) || lobby.HostType != kind)
            return false;
        Pause = reply.Pause;
        _lobby = _host.Connect(new(address, lobby.Port));
        _lobby?.SetTimeout(TimeoutLimit, TimeoutMinimum, TimeoutMaximum);
        return _lobby != null;
    }

    public void Advance()
    {
        if (IsConnected && !_hasAsked)
        {
            _hasAsked = true;
            Enter();
        }

        // What comes after the answer is the other player's already: it waits for the fight.
        while (!IsReady && _host.Service(out var next))
        {
            if (next.Kind == DatagramEventKind.Connect && next.Data == OwnLine && IPAddress.IsLoopback(next.Peer.Address.Address))
                _toOwn = next.Peer;
            else if (next.Kind == DatagramEventKind.Receive && next.Peer == _lobby && Opponent == null)
                Hear(next.Packet);
        }

        _ownHost?.Service(out _);
    }

    public void Dispose()
    {
        if (_isHandedOver)
            return;
        _lobby?.Disconnect();
        _host.Flush();
        _host.Dispose();
        _ownHost?.Dispose();
    }

    /// <summary>Says what is wanted, once the lobby listens.</summary>
    protected abstract void Enter();

    protected abstract void Hear(byte[] packet);

    protected void Send<T>(RPCMessageID id, T message)
        where T : class => _lobby?.Send(Serializer.Frame(id, message));

    /// <summary>Somebody was found. One of the two runs the fight, and plays it over a line of his own.</summary>
    protected void Meet(MatchmakerMatchResponseT found)
    {
        Opponent = found;
        if (!found.Master)
            return;
        _ownHost = Network.CreateHost();
        _ownPeer = _ownHost.Connect(new(IPAddress.Loopback, _host.Address.Port), OwnLine);
    }
}
