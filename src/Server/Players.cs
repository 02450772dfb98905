using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server;

/// <summary>Knows all players: signs them in and runs their actions, one at a time for each of them.</summary>
public sealed class Players(Journal journal, GameContent content, TimeProvider clock)
{
    // Nothing that looks like a digit, and nothing to spell the word of a refusal with.
    private const string CodeLetters = "23456789ABCDEFGHJKLMNPQSTUVWXYZ";

    private const int MostSearched = 50;
    private const int MostFound = 3;
    private const int MostSellers = 50;
    private const int MostSeats = 5000;
    private const int MostIdentities = 50;

    private static readonly TimeSpan s_sessionLife = TimeSpan.FromDays(60), s_seatLife = TimeSpan.FromHours(1);

    private readonly ConcurrentDictionary<string, Session> _sessions = [];
    private readonly ConcurrentDictionary<int, Lazy<Task<Seat>>> _seats = [];
    private long _inRecords;
    private readonly TurnOrder _order = new();
    private readonly ConcurrentDictionary<string, int> _codes = [];
    private readonly MarketHall _hall = new();
    private int _lastId = PlayerNames.FirstNumber - 1;

    /// <summary>By id.</summary>
    public ConcurrentDictionary<int, PublicRecord> Known { get; } = [];

    /// <summary>Bytes of records in memory, where each takes twice its length: whoever writes to himself has a long one.</summary>
    internal long RoomForRecords { get; init; } = 64 << 20;

    internal int Seated => _seats.Count;

    public async Task Load()
    {
        foreach (var record in await journal.Run(database => database.LoadPublicRecords()))
            Know(record);
        _lastId = Known.Keys.Append(_lastId).Max();
        foreach (var (player, stall) in await journal.Run(database => database.LoadStalls()))
            _hall.Show(player, Seat.Read<Stall>(stall));
    }

    private long OldestSession => (clock.GetUtcNow() - s_sessionLife).ToUnixTimeMilliseconds();

    /// <summary>Somebody has signed in so often that this session gave way, or it was not used for too long.</summary>
    internal event Action<Session>? SessionEnded;

    /// <summary>Whose session this is; null for one that never was, or has ended.</summary>
    public async Task<int?> Find(string token) => (await FindSession(token))?.Player;

    internal async Task<Session?> FindSession(string token)
    {
        string fingerprint = Fingerprint(token);
        if (!_sessions.TryGetValue(fingerprint, out var session))
        {
            // Remembered while the journal works, so that it cannot outlast a sign-in that ends it.
            await journal.Run(database =>
            {
                if (database.FindSession(fingerprint) is { } found)
                    session = _sessions[fingerprint] = found;
            });
        }
        return session?.Issued >= OldestSession ? session : null;
    }

    /// <summary>Lets go of old answers and sessions, which nobody will ask for again.</summary>
    public async Task ForgetExpired()
    {
        long answersBefore = clock.GetUtcNow().ToUnixTimeSeconds() - AnswerMemory.Seconds;
        long oldest = OldestSession;
        await journal.Run(database =>
        {
            database.ForgetAnswers(answersBefore);
            database.EndSessions(oldest);
        });
        foreach (var (token, _) in _sessions.Where(session => session.Value.Issued < oldest))
            End(token);
        foreach (var loaded in Loaded)
        {
            using var place = await _order.Enter(loaded.Key);
            var seat = await loaded.Value.Value;
            seat.Answers.Forget(answersBefore);
            if (clock.GetUtcNow() - seat.UsedAt > s_seatLife)
                Clear(loaded);
        }
    }

    /// <summary>Finds the account of an identity, or makes one, and opens a session for it.</summary>
    /// <param name="current">The account that a yet unknown identity is linked to.</param>
    /// <param name="mayJoin">Asked before somebody gets a new account.</param>
    /// <exception cref="Refusal">He may not.</exception>
    public async Task<SignedIn> SignIn(string provider, string code, int? current = null, Func<bool>? mayJoin = null)
    {
        var identity = new Identity(provider, Fingerprint(code));
        string token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
        long issued = clock.GetUtcNow().ToUnixTimeMilliseconds();

        int? player = null;
        PublicRecord? newcomer = null;
        List<Identity> identities = [];
        // As one piece of work: whoever signs in again and again keeps nobody else at the door.
        await journal.Run(database =>
        {
            newcomer = null;
            player = database.OwnerOf(identity);
            if (player is null)
            {
                if (current is null && mayJoin?.Invoke() != false)
                    newcomer = Register(database);
                player = current ?? newcomer?.Id;
                if (player is null || database.IdentitiesOf(player.Value).Count >= MostIdentities)
                {
                    player = null;
                    return;
                }
                database.Link(identity, player.Value);
            }
            foreach (string ended in database.OpenSession(Fingerprint(token), new Session(player.Value, issued)))
                End(ended);
            identities = database.IdentitiesOf(player.Value);
        });
        if (newcomer is not null)
            Know(newcomer);
        if (player is null)
            throw new Refusal("too many newcomers, or more accounts and devices than anybody has");
        var state = (await SeatOf(player.Value)).State;
        return new SignedIn(state.Id, state.Uuid, state.Name, state.FriendCode, token, identities);
    }

    /// <summary>The furthest of the latest players' villages.</summary>
    public async Task<IReadOnlyList<LostVillage>> FindVillages()
    {
        var states = new List<PlayerState>();
        foreach (int player in Known.Keys.OrderDescending().Take(MostSearched))
            states.Add((await SeatOf(player)).State);
        return [.. states.Where(state => state.VillageId != 0).OrderByDescending(state => state.Xp).Take(MostFound)
            .Select(state => new LostVillage(state.Id, state.Name, state.Level))];
    }

    /// <summary>The player with this friend code, as friends know it or as he has given it away.</summary>
    public int? FindByCode(string code) =>
        _codes.TryGetValue(code.Length > FriendCodes.Length ? code[..FriendCodes.Length] : code, out int player) ? player : null;

    /// <summary>Whoever offers one of these on the market. They all wait for the purchase.</summary>
    /// <exception cref="Refusal">Nobody buys from so many at once.</exception>
    public int[] SellersOf(IEnumerable<int> listings)
    {
        int[] sellers = [.. _hall.SellersOf(listings.ToHashSet())];
        return sellers.Length <= MostSellers ? sellers : throw new Refusal("a purchase from half the market");
    }

    /// <summary>Lets a further device sign in as this player.</summary>
    public Task LinkDevice(int player, string code) =>
        journal.Run(database => database.Link(new Identity(Identity.Device, Fingerprint(code)), player));

    /// <summary>
    /// Runs an action of a player. Its effect is on the disk before the answer is given, and none is left of one that
    /// was refused. A request that comes again gets the answer it had.
    /// </summary>
    /// <param name="changes">Whether the action may change the player's state; a question does not.</param>
    /// <param name="others">Players whom the action changes as well; it is kept for all of them or for none.</param>
    public async Task<Answer> Act(int player, string? request, bool changes, Func<Turn, Answer> action, params int[] others)
    {
        using var place = await _order.Enter(player, others);
        var seats = new Dictionary<int, Seat>();
        foreach (int each in others.Append(player))
            seats[each] = await SeatOf(each);
        var seat = seats[player];
        var now = clock.GetUtcNow();
        foreach (var each in seats.Values)
            each.UsedAt = now;
        seat.Answers.Forget(before: now.ToUnixTimeSeconds() - AnswerMemory.Seconds);
        if (request is not null && seat.Answers.Find(request) is { } before)
            return before;

        Answer answer;
        bool isAction = changes, isStored = false;
        try
        {
            var turn = new Turn(seat.State, content, now)
            {
                Hall = _hall,
                Programs = seat.Programs,
                Others = [.. seats.Values.Where(each => each != seat).Select(each => new Turn(each.State, content, now))],
            };
            changes |= Settlement.Settle(turn);
            answer = action(turn);
            // What time alone has brought, every program knows by itself.
            if (isAction && turn.Seen is { } program)
                seat.HaveChanged(program, turn.Now);
            if (changes)
                isStored = await Save(seat, seats.Values, request, answer, now);
        }
        catch (Refusal)
        {
            Undo();
            answer = Answer.Refused;
        }
        catch
        {
            Undo();
            throw;
        }
        if (request is not null)
            seat.Answers.Add(request, answer, AnswerMemory.TimeFor(request, now.ToUnixTimeSeconds()), isStored, () => _seats.Count);
        return answer;

        void Undo()
        {
            foreach (var each in seats.Values)
                each.Undo();
        }
    }

    /// <returns>False: nothing had changed.</returns>
    private async Task<bool> Save(Seat actor, IEnumerable<Seat> seats, string? request, Answer answer, DateTimeOffset now)
    {
        var changed = seats.Select(seat => (Seat: seat, State: seat.Write()))
            .Where(each => !each.State.AsSpan().SequenceEqual(each.Seat.Stored))
            .Select(each => (each.Seat, each.State, Record: PublicRecord.Of(each.Seat.State))).ToArray();
        if (changed.Length == 0)
            return false;
        int player = actor.State.Id;
        await journal.Run(database =>
        {
            foreach (var (_, state, record) in changed)
                database.SavePlayer(state, record);
            foreach (string outdated in actor.Answers.Outdated)
                database.ForgetAnswer(player, outdated);
            if (request is not null)
                database.SaveAnswer(player, request, answer, AnswerMemory.TimeFor(request, now.ToUnixTimeSeconds()));
        });
        actor.Answers.Outdated.Clear();
        foreach (var (seat, state, record) in changed)
        {
            Interlocked.Add(ref _inRecords, state.Length - seat.Stored.Length);
            seat.Stored = state;
            Known[record.Id] = record;
            _hall.Show(record.Id, seat.State.Stall);
        }
        MakeRoom();
        return true;
    }

    /// <summary>Somebody of whom nothing is known yet.</summary>
    internal static PlayerState Newcomer(int id) => new()
    {
        Id = id,
        Uuid = Guid.NewGuid().ToString(),
        Name = PlayerNames.OfGuest(id),
        FriendCode = RandomNumberGenerator.GetString(CodeLetters, FriendCodes.Length),
    };

    private PublicRecord Register(Database database)
    {
        var state = Newcomer(++_lastId);
        var record = PublicRecord.Of(state);
        database.SavePlayer(Seat.Write(state), record);
        return record;
    }

    private void End(string session)
    {
        if (_sessions.TryRemove(session, out var ended))
            SessionEnded?.Invoke(ended);
    }

    private void Know(PublicRecord record)
    {
        Known[record.Id] = record;
        _codes[record.FriendCode] = record.Id;
    }

    /// <summary>Whoever loses his seat and comes back is read from the disk again.</summary>
    private IEnumerable<KeyValuePair<int, Lazy<Task<Seat>>>> Loaded =>
        _seats.Where(static seat => seat.Value is { IsValueCreated: true, Value.IsCompletedSuccessfully: true });

    private async Task<Seat> SeatOf(int player)
    {
        if (!_seats.ContainsKey(player))
            MakeRoom();
        var loading = _seats.GetOrAdd(player, id => new(() => Load(id)));
        try
        {
            return await loading.Value;
        }
        catch
        {
            // Not to be remembered: the next request tries again.
            _seats.TryRemove(KeyValuePair.Create(player, loading));
            throw;
        }
    }

    private async Task<Seat> Load(int player)
    {
        var seat = await journal.Run(database => LoadSeat(database, player));
        Interlocked.Add(ref _inRecords, seat.Stored.Length);
        return seat;
    }

    /// <summary>Whoever was not here for longest goes. An eighth goes at once, since to look for them takes a while.</summary>
    private void MakeRoom()
    {
        if (_seats.Count < MostSeats && Volatile.Read(ref _inRecords) <= RoomForRecords)
            return;
        var (seats, bytes) = (0, 0L);
        foreach (var loaded in Loaded.OrderByDescending(static seat => seat.Value.Value.Result.UsedAt))
        {
            bytes += loaded.Value.Value.Result.Stored.Length;
            if (++seats > MostSeats / 8 * 7 || bytes > RoomForRecords / 8 * 7)
                _ = Leave(loaded);
        }
    }

    private async Task Leave(KeyValuePair<int, Lazy<Task<Seat>>> loaded)
    {
        using var place = await _order.Enter(loaded.Key);
        Clear(loaded);
    }

    private void Clear(KeyValuePair<int, Lazy<Task<Seat>>> loaded)
    {
        if (_seats.TryRemove(loaded))
            Interlocked.Add(ref _inRecords, -loaded.Value.Value.Result.Stored.Length);
    }

    private Seat LoadSeat(Database database, int player)
    {
        database.ForgetAnswers(before: clock.GetUtcNow().ToUnixTimeSeconds() - AnswerMemory.Seconds);
        byte[] state = database.LoadPlayer(player) ?? throw new InvalidDataException($"Player {player} has a session but no record.");
        try
        {
            var seat = new Seat(state, database.LoadAnswers(player), clock.GetUtcNow());
            // Every action looks at all buildings: none would be possible, and no word would say why.
            if (seat.State.Buildings.Values.FirstOrDefault(building => !content.Buildings.ContainsKey(building.Id)) is { } unknown)
                throw StorageFault.Newer(database.File, $"player {player} has building {unknown.Id}, which this game does not know");
            return seat;
        }
        catch (JsonException error)
        {
            throw StorageFault.CutRecord(database.File, player, error);
        }
    }

    private static string Fingerprint(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}

/// <param name="Token">The session token; it is kept nowhere on the server.</param>
public sealed record SignedIn(int Id, string Uuid, string Name, string FriendCode, string Token, List<Identity> Identities);
