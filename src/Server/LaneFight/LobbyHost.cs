using System.Collections.Concurrent;
using System.Net;
using messages;
using Velmor.Datagrams;
using Zurazar;

namespace Velmor.Server.LaneFight;

/// <summary>
/// Brings two people together for a lane fight and then carries everything between them: one of them runs the fight, and
/// neither needs a way to the other's machine.
/// </summary>
internal sealed class LobbyHost : IAsyncDisposable
{
    private const int MostVisitors = 1000;

    private static readonly TimeSpan s_beat = TimeSpan.FromMilliseconds(5);
    private static readonly TimeSpan s_idleBeat = TimeSpan.FromMilliseconds(50);

    private readonly DatagramHost _host;
    private readonly Players _players;
    private readonly LaneResults _results;
    private readonly TimeProvider _clock;
    private readonly Action<Exception> _onFailure;
    private readonly Dictionary<DatagramPeer, LobbyVisitor> _visitors = [];

    /// <summary>What waited for the players' file and goes on here.</summary>
    private readonly ConcurrentQueue<Action> _due = [];

    private readonly CancellationTokenSource _end = new();
    private readonly Task _work;

    public LobbyHost(IPAddress address, Players players, LaneResults results, TimeProvider clock, Action<Exception> onFailure)
    {
        (_players, _results, _clock, _onFailure) = (players, results, clock, onFailure);
        _host = new(new UdpSocket(new(address, 0)), MostVisitors, channels: 1, clock);
        _work = Task.Run(Work);
    }

    public int Port => _host.Address.Port;

    public async ValueTask DisposeAsync()
    {
        await _end.CancelAsync();
        await _work;
        _host.Dispose();
        _end.Dispose();
    }

    private async Task Work()
    {
        while (!_end.IsCancellationRequested)
        {
            try
            {
                while (_due.TryDequeue(out var due))
                    due();
                while (_host.Service(out var next))
                    Handle(next);
            }
            catch (Exception error)
            {
                _onFailure(error);
            }

            await Task.Delay(_visitors.Count == 0 ? s_idleBeat : s_beat, _clock, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private void Handle(DatagramEvent next)
    {
        switch (next.Kind)
        {
            case DatagramEventKind.Connect:
                _visitors[next.Peer] = new(next.Peer);
                break;
            case DatagramEventKind.Receive when _visitors.GetValueOrDefault(next.Peer) is { } visitor:
                if (visitor.Opponent is { } opponent)
                    opponent.Peer.Send(next.Packet);
                else if (next.Packet.Length >= Serializer.HeaderSize)
                    Hear(visitor, (RPCMessageID)Serializer.Header(next.Packet).Id, next.Packet[Serializer.HeaderSize..]);
                break;
            case DatagramEventKind.Disconnect or DatagramEventKind.Timeout:
                if (_visitors.Remove(next.Peer, out var gone) && gone.Opponent is { } left)
                    Part(gone, left);
                break;
        }
    }

    private async void Part(LobbyVisitor gone, LobbyVisitor left)
    {
        try
        {
            left.Peer.DisconnectLater();
            await _results.Leave(gone.Match!, gone.Player);
        }
        catch (Exception error)
        {
            _onFailure(error);
        }
    }

    private void Hear(LobbyVisitor visitor, RPCMessageID id, byte[] payload)
    {
        switch (id)
        {
            case RPCMessageID.MatchmakerMatchRequest when Serializer.Deserialize<MatchmakerMatchRequestT>(payload, out var request):
                SignIn(visitor, request.Authorization, request.Info, () => Queue(visitor));
                break;
            case RPCMessageID.MatchmakerLobbyLoginRequest when Serializer.Deserialize<MatchmakerLobbyLoginRequestT>(payload, out var login):
                SignIn(visitor, login.Authorization, login.Info, () =>
                {
                    visitor.IsInLobby = visitor.Player != 0;
                    Send(visitor, RPCMessageID.MatchmakerLobbyLoginResponse, new MatchmakerLobbyLoginResponseT { Result = visitor.IsInLobby });
                });
                break;
            case RPCMessageID.RefreshLobbyUsers when visitor.IsInLobby:
                var users = _visitors.Values.Where(v => v is { IsInLobby: true, Opponent: null }).Select(v => v.Card).ToList();
                Send(visitor, RPCMessageID.MatchmakerLobbyUsers, new MatchmakerLobbyUsersT { Result = true, Users = users });
                break;
            case RPCMessageID.MatchmakerLobbyMatchRequest when visitor.IsInLobby
                && Serializer.Deserialize<MatchmakerLobbyMatchRequestT>(payload, out var challenge):
                Challenge(visitor, challenge.User?.Id ?? 0);
                break;
            case RPCMessageID.MatchmakerLobbyConfirmationResponse when visitor.IsInLobby
                && Serializer.Deserialize<MatchmakerLobbyConfirmationResponseT>(payload, out var answer):
                Confirm(visitor, answer.Result);
                break;
        }
    }

    private async void SignIn(LobbyVisitor visitor, AuthorizationT? authorization, ExtraUserInfoT? info, Action then)
    {
        try
        {
            int? player = authorization?.Value is { } token ? await _players.Find(token) : null;
            _due.Enqueue(() =>
            {
                visitor.Player = player ?? 0;
                visitor.Name = _players.Known.GetValueOrDefault(visitor.Player)?.Name ?? "";
                visitor.Info = info ?? new();
                then();
            });
        }
        catch (Exception error)
        {
            _onFailure(error);
        }
    }

    private void Queue(LobbyVisitor visitor)
    {
        if (visitor.Player == 0 || visitor.Opponent != null)
            return;
        visitor.IsQueued = true;
        var other = _visitors.Values.FirstOrDefault(v => v is { IsQueued: true, Opponent: null } && v.Player != visitor.Player && v.Name != visitor.Name);
        if (other == null)
            return;

        // Whoever waited longer runs the fight.
        Pair(other, visitor);
        Answer(other, isMaster: true);
        Answer(visitor, isMaster: false);

        // The one message without a header.
        static void Answer(LobbyVisitor to, bool isMaster) => to.Peer.Send(Serializer.Serialize(
            new MatchmakerMatchResponseT { Master = isMaster, OpponentName = to.Opponent!.Name, Info = to.Opponent.Info }));
    }

    private void Challenge(LobbyVisitor visitor, ulong player)
    {
        var other = _visitors.Values.FirstOrDefault(v => v is { IsInLobby: true, Opponent: null } && v != visitor && (ulong)v.Player == player);
        if (other == null)
            return;
        visitor.Challenged = other;
        Send(other, RPCMessageID.MatchmakerLobbyConfirmationRequest, new MatchmakerLobbyConfirmationRequestT { User = visitor.Card, Info = visitor.Info });
    }

    private void Confirm(LobbyVisitor visitor, bool accepts)
    {
        var challenger = _visitors.Values.FirstOrDefault(v => v.Challenged == visitor && v.Opponent == null);
        if (challenger == null)
            return;
        challenger.Challenged = null;
        if (!accepts)
            return;

        Pair(challenger, visitor);
        Start(challenger, isMaster: true);
        Start(visitor, isMaster: false);

        static void Start(LobbyVisitor to, bool isMaster) => Send(
            to, RPCMessageID.MatchmakerLobbyMatchStart, new MatchmakerLobbyMatchStartT { Result = true, Master = isMaster, OpponentName = to.Opponent!.Name });
    }

    private void Pair(LobbyVisitor first, LobbyVisitor second)
    {
        (first.Opponent, second.Opponent) = (second, first);
        first.Match = second.Match = _results.Begin(first.Player, second.Player);
    }

    private static void Send<T>(LobbyVisitor to, RPCMessageID id, T message)
        where T : class => to.Peer.Send(Serializer.Frame(id, message));
}
