using System.Collections.Concurrent;
using messages;
using Velmor.Datagrams;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Server.LaneFight;

/// <summary>
/// Brings two people together for a lane fight and then carries everything between them: one of them runs the fight, and
/// neither needs a way to the other's machine.
/// </summary>
internal sealed class LobbyHost : IAsyncDisposable
{
    private const int MostVisitors = 1000, MostFromOneAddress = 100;

    private const int MostChallengers = 20;

    /// <summary>A fight's messages are far shorter.</summary>
    private const int LongestMessage = 1 << 17;

    /// <summary>Bytes that may wait for a visitor: minutes of a fight. Who lets more come together does not listen.</summary>
    private const int MostWaiting = 1 << 20;

    /// <summary>The slowest computer shows the field sooner. Whoever had less time to come has kept nobody waiting.</summary>
    private static readonly TimeSpan s_longWait = TimeSpan.FromSeconds(15);

    private static readonly TimeSpan s_beat = TimeSpan.FromMilliseconds(5);
    private static readonly TimeSpan s_idleBeat = TimeSpan.FromMilliseconds(50);

    private readonly DatagramHost _host;
    private readonly Players _players;
    private readonly LaneResults _results;
    private readonly Tickets _tickets;
    private readonly TimeProvider _clock;
    private readonly Action<Exception> _onFailure;
    private readonly Dictionary<DatagramPeer, LobbyVisitor> _visitors = [];
    private readonly Absences _absences;

    private int _lastVisitor;

    /// <summary>Tells who is there; null when that has changed. It is asked for far more often.</summary>
    private byte[]? _present;

    /// <summary>What waited for the players' file and goes on here.</summary>
    private readonly ConcurrentQueue<Action> _due = [];

    private readonly CancellationTokenSource _end = new();
    private readonly Task _work;

    public LobbyHost(IDatagramSocket line, Players players, LaneResults results, Tickets tickets, TimeProvider clock, Action<Exception> onFailure)
    {
        (_players, _results, _tickets, _clock, _onFailure, _absences) = (players, results, tickets, clock, onFailure, new(clock));
        _host = new(line, MostVisitors, channels: 1, clock)
        {
            LongestMessage = LongestMessage,
            MostFromOneAddress = MostFromOneAddress,
        };
        _players.SessionEnded += session => _due.Enqueue(() => _visitors.Values.Where(visitor => visitor.Session == session).ToList().ForEach(Drop));
        _results.Told += player => _due.Enqueue(() => CallAgain(player));
        _work = Task.Run(Work);
    }

    public int Port => _host.Address.Port;

    /// <summary>Seconds for which nobody is called to a player who has kept others waiting.</summary>
    public uint PauseOf(int player) => (uint)Math.Ceiling(_absences.Left(player).TotalSeconds);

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
                DoWhatIsDue();
                while (_host.Service(out var next))
                {
                    do
                        Handle(next);
                    while (_host.CheckEvents(out next));
                    // However much is said: somebody waits to be let in.
                    DoWhatIsDue();
                }
            }
            catch (Exception error)
            {
                _onFailure(error);
            }

            // In a flood, what comes after it would be lost.
            if (_host.IsBehind)
                await Task.Yield();
            else
                await Task.Delay(_visitors.Count == 0 ? s_idleBeat : s_beat, _clock, _end.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
        }
    }

    private void DoWhatIsDue()
    {
        while (_due.TryDequeue(out var due))
            due();
    }

    private void Handle(DatagramEvent next)
    {
        switch (next.Kind)
        {
            case DatagramEventKind.Connect:
                _visitors[next.Peer] = new(next.Peer, _clock) { Number = ++_lastVisitor };
                break;
            case DatagramEventKind.Receive when _visitors.GetValueOrDefault(next.Peer) is { } visitor:
                if (!visitor.MaySay(next.Packet.Length))
                    Drop(visitor);
                else if (visitor.Opponent is { } opponent)
                    Pass(visitor, opponent, next.Packet);
                else if (next.Packet.Length >= Serializer.HeaderSize)
                    Hear(visitor, (RPCMessageID)Serializer.Header(next.Packet).Id, next.Packet[Serializer.HeaderSize..]);
                break;
            case DatagramEventKind.Disconnect or DatagramEventKind.Timeout:
                Forget(next.Peer, isSilent: next.Kind == DatagramEventKind.Timeout);
                break;
        }
    }

    private void Pass(LobbyVisitor from, LobbyVisitor to, byte[] message)
    {
        from.HasCome = true;
        from.Match!.Watch(message);
        Send(to, message);
    }

    /// <summary>Ends the line of somebody who fills the server's memory. In a fight he has left it.</summary>
    private void Drop(LobbyVisitor visitor)
    {
        visitor.Peer.Disconnect();
        Forget(visitor.Peer, isSilent: false);
    }

    private void Forget(DatagramPeer peer, bool isSilent)
    {
        _present = null;
        if (!_visitors.Remove(peer, out var gone) || gone.Opponent is not { } left)
            return;
        if (_visitors.ContainsKey(left.Peer) && gone.Match!.Age >= s_longWait)
        {
            _absences.Note(gone.Player, gone.HasCome);
            if (gone.HasCome)
                _absences.Note(left.Player, left.HasCome);
        }
        Part(gone, left, isSilent);
        CallAgain(gone.Player);
    }

    /// <summary>His fight is over. He may wait already, with another program, or with the same one after it was killed.</summary>
    private void CallAgain(int player)
    {
        foreach (var waiting in _visitors.Values.Where(visitor => visitor.IsQueued && visitor.Player == player).ToList())
            Queue(waiting);
    }

    private async void Part(LobbyVisitor gone, LobbyVisitor left, bool isSilent)
    {
        try
        {
            left.Peer.DisconnectLater();
            await _results.Leave(gone.Match!, gone.Player, isSilent);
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
                _present ??= Serializer.Frame(RPCMessageID.MatchmakerLobbyUsers, new MatchmakerLobbyUsersT
                {
                    Result = true,
                    Users = [.. _visitors.Values.Where(static v => v is { IsInLobby: true, Opponent: null }).Select(static v => v.Card)],
                });
                // Whoever asks for much has said as much.
                if (visitor.MaySay(_present.Length))
                    Send(visitor, _present);
                else
                    Drop(visitor);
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
        if (visitor.IsSigningIn)
            return;
        visitor.IsSigningIn = true;
        try
        {
            var session = _tickets.Read(authorization?.Value);
            int? player = session?.Player;
            List<UnitLevelT> units = [];
            if (player is { } known)
            {
                await _players.Act(known, null, changes: false, turn =>
                {
                    units = [.. turn.Content.Units.Keys
                        .Select(kind => new UnitLevelT { Kind = (ushort)kind, Level = (byte)turn.Player.Techs.GetValueOrDefault(kind + EntityIds.UnitToTech) })
                        .Where(static unit => unit.Level > 0)];
                    return Answer.Done;
                });
            }
            _due.Enqueue(() =>
            {
                visitor.IsSigningIn = false;
                // He may have gone, or been chosen by somebody: then he fights as who he was.
                if (visitor.Opponent != null || !_visitors.ContainsKey(visitor.Peer))
                    return;
                (visitor.Session, visitor.Player) = (session, player ?? 0);
                visitor.Name = _players.Known.GetValueOrDefault(visitor.Player)?.Name ?? "";
                (visitor.Info, visitor.Units) = (info ?? new(), units);
                _present = null;
                then();
            });
        }
        catch (Exception error)
        {
            visitor.IsSigningIn = false;
            _onFailure(error);
        }
    }

    private void Queue(LobbyVisitor visitor)
    {
        if (visitor.Player == 0 || visitor.Opponent != null || _absences.Keeps(visitor.Player))
            return;
        visitor.IsQueued = true;
        var fighting = Fighting;
        var other = _visitors.Values.FirstOrDefault(v => v is { IsQueued: true, Opponent: null } && v.Player != visitor.Player && v.Name != visitor.Name
            && !fighting.Contains(v.Player));
        if (other == null || fighting.Contains(visitor.Player))
            return;
        // Behind his older lines there may be nobody any more.
        other = _visitors.Values.Where(v => v is { IsQueued: true, Opponent: null } && v.Player == other.Player).MaxBy(static v => v.Number)!;

        // Whoever came first runs the fight, however long the look into the books took.
        var (first, second) = other.Number < visitor.Number ? (other, visitor) : (visitor, other);
        Pair(first, second);
        Answer(first, isMaster: true);
        Answer(second, isMaster: false);

        // The one message without a header.
        void Answer(LobbyVisitor to, bool isMaster) => Send(to, Serializer.Serialize(
            new MatchmakerMatchResponseT { Master = isMaster, OpponentName = to.Opponent!.Name, Info = to.Opponent.Info, OpponentUnits = to.Opponent.Units }));
    }

    /// <summary>
    /// Also with another program: players tell how a fight ended without saying which one. Whoever has told it may go on elsewhere,
    /// however long he leaves its result on the screen.
    /// </summary>
    private HashSet<int> Fighting =>
        [.. _visitors.Values.Where(visitor => visitor.Match is { } match && _results.Awaits(match, visitor.Player)).Select(static visitor => visitor.Player)];

    private void Challenge(LobbyVisitor visitor, ulong player)
    {
        var other = _visitors.Values.FirstOrDefault(v => v is { IsInLobby: true, Opponent: null } && v != visitor && (ulong)v.Player == player);
        if (other == null)
            return;
        if (other.Challengers.Count == MostChallengers)
            other.Challengers.RemoveAt(0);
        other.Challengers.Add(visitor);
        Send(other, RPCMessageID.MatchmakerLobbyConfirmationRequest, new MatchmakerLobbyConfirmationRequestT { User = visitor.Card, Info = visitor.Info });
    }

    private void Confirm(LobbyVisitor visitor, bool accepts)
    {
        if (visitor.Challengers is not [.., var challenger])
            return;
        visitor.Challengers.RemoveAt(visitor.Challengers.Count - 1);
        if (!accepts || challenger.Opponent != null || challenger.Player == visitor.Player || !_visitors.ContainsKey(challenger.Peer)
            || Fighting.Overlaps([challenger.Player, visitor.Player]))
            return;

        Pair(challenger, visitor);
        Start(challenger, isMaster: true);
        Start(visitor, isMaster: false);

        void Start(LobbyVisitor to, bool isMaster) => Send(to, RPCMessageID.MatchmakerLobbyMatchStart, new MatchmakerLobbyMatchStartT
        {
            Result = true,
            Master = isMaster,
            OpponentName = to.Opponent!.Name,
            OpponentUnits = to.Opponent.Units,
        });
    }

    private void Pair(LobbyVisitor first, LobbyVisitor second)
    {
        (first.Opponent, second.Opponent) = (second, first);
        _present = null;
        first.Match = second.Match = _results.Begin(first.Player, second.Player);
    }

    private void Send<T>(LobbyVisitor to, RPCMessageID id, T message)
        where T : class => Send(to, Serializer.Frame(id, message));

    private void Send(LobbyVisitor to, byte[] message)
    {
        if (to.Peer.Waiting + message.Length > MostWaiting)
            Drop(to);
        else
            to.Peer.Send(message);
    }
}
