using System.Collections.Concurrent;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.Relay;

namespace Velmor.Server.Duels;

/// <summary>
/// Where players find each other for a fight. It stands in a room of the relay: whoever says there who he is waits for the
/// next one, and both are told where they fight.
/// </summary>
internal sealed class DuelHall : IRoomMember, IAsyncDisposable
{
    /// <summary>Whoever waits for more friends than these at once wants something else.</summary>
    private const int MostChallenges = 5;

    /// <summary>Of one player, with those that are over and stay open for a minute. Nobody fights as many in that time.</summary>
    private const int MostDuels = 20;

    private readonly Rooms _rooms;
    private readonly GameContent _content;
    private readonly TimeProvider _clock;
    private readonly Action<Exception> _onFailure;
    private readonly DuelBooks _books;
    private readonly Absences _absences;
    private readonly Lazy<Arena> _arena;
    private readonly ConcurrentDictionary<Duel, Task> _duels = [];
    private readonly CancellationTokenSource _stop = new();

    /// <summary>Friends who have asked for a fight, and whom; the other has to ask as well.</summary>
    private readonly Dictionary<Duel, int> _asked = [];

    private readonly Lock _gate = new();
    private IRoomMember? _waiting;

    public DuelHall(Rooms rooms, Players players, GameContent content, GameServerOptions options)
    {
        (_rooms, _content, _clock, _onFailure, _books, _absences) = (rooms, content, options.Clock, options.OnFailure, new(players), new(options.Clock));
        _arena = new(() => Arena.Load(Path.Combine(options.ContentFolder, "arenas"), DuelRules.ArenaName));
        rooms.Open(new Room(RelayRooms.Arena, isCounter: true), this);
    }

    public string Nickname => $"{RelayMessage.AuthorityName}_Arena";

    public void Receive(Room room, IRoomMember sender, string text, string? id)
    {
        if (RelayMessage.Parse(text)?.Kind != Calls.SecondPlayerId)
            return;
        int player = int.Parse(sender.Nickname);
        if (_absences.Left(player) is var pause && pause > TimeSpan.Zero)
        {
            sender.Receive(room, this, new RelayMessage(Calls.SentMsg, $"{DuelRules.Paused} {Math.Ceiling(pause.TotalMinutes)}").ToString(), null);
            return;
        }
        if (IsBusy(player) || IsAwaited(player))
            return;
        IRoomMember? other;
        lock (_gate)
        {
            other = _waiting;
            // The same player with a second program, or his old line, is no opponent.
            _waiting = other is null || other.Nickname == sender.Nickname ? sender : null;
            if (_waiting is not null)
                return;
        }
        // Whoever waited longer stands on the left.
        var (left, right) = (int.Parse(other!.Nickname), player);
        string call = new RelayMessage(Calls.NewRoomData, GameJson.Write(new ControllJSON
        {
            action = nameof(FightTypeEnum.Arena),
            attacker_village_id = -1,
            target_village_id = -1,
            key = "-1",
            attacker_user_id = left,
            target_user_id = right,
            room = Open(left, right, counts: true).Room.Name,
        })).ToString();
        other.Receive(room, this, call, null);
        sender.Receive(room, this, call, null);
    }

    public void Left(IRoomMember member)
    {
        lock (_gate)
        {
            if (_waiting == member)
                _waiting = null;
        }
    }

    /// <summary>
    /// Names the room in which two friends fight. Each of them asks for it, and both are told the same; as long as only one
    /// has asked, nobody is bound to anything.
    /// </summary>
    public string Challenge(int player, int friend)
    {
        lock (_gate)
        {
            foreach (var (duel, asked) in _asked)
            {
                if (!duel.Has(player) || !duel.Has(friend))
                    continue;
                if (asked == player)
                    _asked.Remove(duel);
                return duel.Room.Name;
            }
            if (_asked.Count(asked => asked.Key.Has(player) && asked.Value != player) >= MostChallenges || IsBusy(player))
                throw new Refusal("enough is open already");
            // Whoever came first to where friends wait for each other stands on the left.
            int left = _rooms.FirstOf($"{player}", $"{friend}") == $"{friend}" ? friend : player;
            var opened = Open(left, left == player ? friend : player, counts: false);
            _asked[opened] = friend;
            return opened.Room.Name;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await _stop.CancelAsync();
        await Task.WhenAll(_duels.Values);
        _stop.Dispose();
    }

    /// <summary>What others ask of him binds nobody: strangers could keep him from all fights.</summary>
    private bool IsBusy(int player)
    {
        lock (_gate)
            return _duels.Keys.Count(duel => duel.Has(player) && _asked.GetValueOrDefault(duel) != player) >= MostDuels;
    }

    /// <summary>Somebody has been called to him already: whoever searches on instead of coming would keep everybody.</summary>
    private bool IsAwaited(int player) => _duels.Keys.Any(duel => duel.Counts && duel.Awaits(player));

    private Duel Open(int left, int right, bool counts)
    {
        var duel = new Duel(counts ? Guid.NewGuid().ToString() : RelayRooms.ForFriends(left), left, right, counts, _books, _clock, Begin, _onFailure);
        _rooms.Open(duel.Room, duel);
        // Friends know whom they wait for.
        _duels[duel] = Task.Run(() => Run(duel, counts ? [left, right] : []));
        return duel;
    }

    private async Task Run(Duel duel, int[] called)
    {
        try
        {
            await duel.Run(_stop.Token);
            foreach (int player in called)
                _absences.Note(player, hasCome: !duel.Absent.Contains(player));
        }
        catch (OperationCanceledException)
        {
            // The server ends.
        }
        catch (Exception error)
        {
            _onFailure(error);
        }
        finally
        {
            _rooms.Close(duel.Room);
            lock (_gate)
                _asked.Remove(duel);
            _duels.TryRemove(duel, out _);
        }
    }

    private DuelHost Begin(Duelist left, Duelist right) => new(
        // Each fight works out its own figures: they are not made to be shared by threads.
        new(_content.Units, _content.Spells, _content.Fights), _arena.Value, left, right, (ulong)Random.Shared.NextInt64());
}
