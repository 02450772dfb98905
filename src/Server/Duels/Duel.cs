using System.Collections.Concurrent;
using System.Globalization;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Server.Relay;
using Velmor.Server.Storage;

namespace Velmor.Server.Duels;

/// <summary>
/// Runs one fight in a room of the relay, as its master: waits for both players, plays the fight, keeps the place of
/// somebody whose line broke, and counts the result.
/// </summary>
/// <param name="counts">Friends fight for the fun of it.</param>
/// <param name="begin">Sets up the field for both decks.</param>
internal sealed class Duel(
    string name, int left, int right, bool counts, DuelBooks books, TimeProvider clock, Func<Duelist, Duelist, DuelHost> begin, Action<Exception> onFailure)
    : IRoomMember
{
    private static readonly TimeSpan s_beat = TimeSpan.FromSeconds(DuelRules.Beat);

    /// <summary>For both to come and see the field.</summary>
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    /// <summary>The slowest computer shows the field sooner.</summary>
    private static readonly TimeSpan s_longWait = TimeSpan.FromSeconds(15);

    private static readonly TimeSpan s_keepsPlace = TimeSpan.FromSeconds(30);

    /// <summary>No line is dead for longer before that is known.</summary>
    private static readonly TimeSpan s_silence = TimeSpan.FromSeconds(15);

    /// <summary>Between two tries to save how it ended. A disk is full for minutes, a file in use for seconds.</summary>
    private static readonly TimeSpan s_pause = TimeSpan.FromSeconds(1);

    /// <summary>Then players are sent home, to whom the end will be written.</summary>
    private static readonly TimeSpan s_longSaving = TimeSpan.FromSeconds(10);

    /// <summary>Whoever comes back too late still learns how it ended.</summary>
    private static readonly TimeSpan s_staysOpen = TimeSpan.FromSeconds(60);

    private readonly Contender[] _players = [new(left), new(right)];

    /// <summary>What has come in since the last beat. Nobody who speaks has to wait for the fight.</summary>
    private readonly ConcurrentQueue<Action> _due = [];

    private DuelHost? _fight;
    private bool _isHopeless;

    /// <summary>The end is counted, and may be told.</summary>
    private bool _isOver;

    public Room Room { get; } = new(name, isCounter: true, guests: [$"{left}", $"{right}"]);

    /// <summary>The winning side stands in it; -1 as long as there is none.</summary>
    public string Nickname => $"{RelayMessage.AuthorityName}_{_fight?.Winner ?? -1}_{name}";

    /// <summary>Who has kept the other one waiting for a fight that never began.</summary>
    public int[] Absent { get; private set; } = [];

    public bool Counts => counts;

    /// <summary>How long after the end. Whoever has come and does not see the field yet would wait there for ever if nobody told him.</summary>
    private TimeSpan StaysOpen => _players.Any(static player => player is { Line: not null, ToldEndAt: null }) ? s_staysOpen + s_patience : s_staysOpen;

    public bool Has(int player) => player == left || player == right;

    /// <summary>Whether he has yet to come and see the field.</summary>
    public bool Awaits(int player) => _players.Any(each => each.Player == player && each.Deck is null);

    public void Joined(IRoomMember member) => _due.Enqueue(() =>
    {
        if (Find(member.Nickname) is not { } player)
            return;
        // While he was away himself, he did not wait for the other one.
        if (player.GoneSince is { } since && Other(player) is { GoneSince: { } gone } other)
            other.GoneSince = gone + (clock.GetUtcNow() - (since > gone ? since : gone));
        (player.Line, player.GoneSince) = (member, null);
        Tell(player, new(Calls.FillUserInfoData, Introduction()));
    });

    public void Left(IRoomMember member) => _due.Enqueue(() =>
    {
        // His new line may stand before the old one is known to be broken.
        if (Find(member.Nickname) is not { } player || player.Line != member)
            return;
        (player.Line, player.GoneSince) = (null, clock.GetUtcNow());
        _isHopeless |= _fight is null;
        if (member.HasFallenSilent && clock.GetUtcNow() - player.ToldEndAt < s_silence)
            (player.ToldEndAt, player.FoughtToEnd) = (null, false);
    });

    public void Receive(Room room, IRoomMember sender, string text, string? id)
    {
        if (Find(sender.Nickname) is not { } player || !player.MayWish() || RelayMessage.Parse(text) is not { } message)
            return;
        if (message.Kind == Calls.SentMsg && ReadyMessage.Parse(message.Payload) is { } ready)
            _ = GetReady(player, ready);
        else if (int.TryParse(id, NumberStyles.None, CultureInfo.InvariantCulture, out int order))
            _due.Enqueue(() => _fight?.Take(Array.IndexOf(_players, player), order, message));
    }

    /// <summary>Ends when the room is no longer needed. It goes on wherever the clock ticks, and waits for no other thread.</summary>
    public async Task Run(CancellationToken stop)
    {
        foreach (var player in _players)
            await books.Introduce(player).ConfigureAwait(false);
        using var beat = new PeriodicTimer(s_beat, clock);
        var opened = clock.GetUtcNow();
        while (_fight is null && await beat.WaitForNextTickAsync(stop).ConfigureAwait(false))
        {
            Listen();
            if (_players is [{ Deck: { } first }, { Deck: { } second }])
            {
                _fight = begin(first, second);
            }
            else if (_isHopeless || clock.GetUtcNow() - opened > s_patience)
            {
                Absent = [.. FindAbsent(clock.GetUtcNow() - opened).Select(static player => player.Player)];
                TellAll(End());
                return;
            }
        }

        TellAll(new(Calls.SentMsg, "TurnOffLoadingScreen"));
        long last = clock.GetTimestamp();
        while (_fight!.Ending is null && await beat.WaitForNextTickAsync(stop).ConfigureAwait(false))
        {
            Listen();
            long now = clock.GetTimestamp();
            _fight.Advance(clock.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            GiveUpPlaces();
            TellNews();
        }

        foreach (var player in _players)
            player.FoughtToEnd = player.Line is not null;
        // Nobody reads of a victory that may yet be lost.
        var ended = clock.GetUtcNow();
        bool isLate = false;
        var counting = counts ? Save(Count, stop) : Task.CompletedTask;
        while (!counting.IsCompleted && await beat.WaitForNextTickAsync(stop).ConfigureAwait(false))
        {
            Listen();
            TellNews();
            isLate |= clock.GetUtcNow() - ended > s_longSaving;
            if (isLate)
                TellAll(new(Calls.SentMsg, DuelRules.EndIsLate));
        }
        await counting.ConfigureAwait(false);
        _isOver = true;
        foreach (var player in _players)
        {
            TellEnd(player);
            // He is on his way home, where a letter was promised to him, even if his line does not know it yet.
            if (isLate)
                player.ToldEndAt = null;
        }
        var writing = Task.CompletedTask;
        for (ended = clock.GetUtcNow(); clock.GetUtcNow() - ended < StaysOpen && await beat.WaitForNextTickAsync(stop).ConfigureAwait(false);)
        {
            Listen();
            // Whoever comes does not wait for the disk.
            if (writing.IsCompleted)
            {
                await writing.ConfigureAwait(false);
                writing = Write(stop);
            }
        }
        await writing.ConfigureAwait(false);
        await Write(stop).ConfigureAwait(false);
    }

    /// <summary>
    /// Whoever does not know how it ended finds a letter, also if the server is started anew before he comes. Whoever comes in
    /// time to hear it here needs none.
    /// </summary>
    private async Task Write(CancellationToken stop)
    {
        foreach (var player in _players)
        {
            bool isMissed = player.ToldEndAt is null;
            if (isMissed == player.HasLetter)
                continue;
            await Save(() => isMissed ? books.Write(player, _players[0], _players[1], _fight!.Winner, name) : books.TakeBack(player, name), stop)
                .ConfigureAwait(false);
            player.HasLetter = isMissed;
        }
    }

    /// <summary>Tries until it holds, or the fault is one that no patience mends.</summary>
    private async Task Save(Func<Task> save, CancellationToken stop)
    {
        for (bool isKnown = false; ; isKnown = true)
        {
            try
            {
                await save().ConfigureAwait(false);
                return;
            }
            catch (StorageFault fault) when (!fault.IsDamage)
            {
                if (!isKnown)
                    onFailure(fault);
            }
            await Task.Delay(s_pause, clock, stop).ConfigureAwait(false);
        }
    }

    /// <summary>Whoever goes has kept the other waiting, unless he was ready himself and has waited long enough.</summary>
    private IEnumerable<Contender> FindAbsent(TimeSpan waited)
    {
        Contender[] gone = [.. _players.Where(player => player.GoneSince is not null && (player.Deck is null || waited < s_longWait))];
        return gone is [] ? _players.Where(static player => player.Deck is null) : gone;
    }

    private Contender? Find(string nickname) => _players.FirstOrDefault(player => player.Nickname == nickname);

    private Contender Other(Contender player) => _players[0] == player ? _players[1] : _players[0];

    private void Listen()
    {
        foreach (var player in _players)
            player.ForgetWishes();
        while (_due.TryDequeue(out var due))
            due();
    }

    /// <summary>A player sees the field: for the first time, or again.</summary>
    private async Task GetReady(Contender player, ReadyMessage ready)
    {
        try
        {
            var deck = player.Deck ?? await books.Check(player.Player, ready);
            _due.Enqueue(() =>
            {
                player.Deck ??= deck;
                if (_fight is null)
                    return;
                if (!_isOver)
                {
                    player.NeedsAll = true;
                    return;
                }
                player.Tell(Room, this, _fight.Everything(Array.IndexOf(_players, player)));
                TellEnd(player);
            });
        }
        catch (Exception error)
        {
            onFailure(error);
        }
    }

    /// <summary>Where both lines broke, say that of the server, it is nobody's fault: the troops go on alone.</summary>
    private void GiveUpPlaces()
    {
        var gone = Array.Find(_players, player => clock.GetUtcNow() - player.GoneSince > s_keepsPlace && Other(player).Line is not null);
        if (gone is not null)
            _fight!.Leave(Array.IndexOf(_players, gone));
    }

    private void TellNews()
    {
        string news = _fight!.TakeNews();
        foreach (var (side, player) in _players.Index())
        {
            player.Tell(Room, this, news);
            if (player.NeedsAll)
                player.Tell(Room, this, _fight.Everything(side));
            TellOfOpponent(player, isAway: _players[1 - side].Line is null);
            player.NeedsAll = false;
            player.Tell(Room, this, _fight.TakeOwnNews(side));
        }
    }

    /// <summary>Whoever waits is to know that it is for somebody whose place is kept.</summary>
    private void TellOfOpponent(Contender player, bool isAway)
    {
        if (player.IsAlone == isAway && !player.NeedsAll)
            return;
        player.IsAlone = isAway;
        Tell(player, new(Calls.SentMsg, isAway ? DuelRules.OpponentAway : DuelRules.OpponentBack));
    }

    private async Task Count()
    {
        int[] gains = await books.Count(_fight!, [.. _players.Select(player => player.Deck!)]).ConfigureAwait(false);
        foreach (var (side, player) in _players.Index())
        {
            string details = GameJson.Write(new BulkStorageData[] { new() { id = CounterIds.CounterPowerPoints, amount = gains[side] } });
            player.Gains = new RelayMessage(Calls.ReportMessageFromVMO, $"{player.Nickname}:true:{details}").ToString();
        }
    }

    private void TellEnd(Contender player)
    {
        Tell(player, End());
        player.Tell(Room, this, player.Gains);
        player.ToldEndAt = player.Line is null ? null : clock.GetUtcNow();
    }

    private void TellAll(RelayMessage message)
    {
        foreach (var player in _players)
            Tell(player, message);
    }

    private void Tell(Contender player, RelayMessage message) => player.Tell(Room, this, message.ToString());

    private string Introduction() => GameJson.Write(new FillUserInfoClass
    {
        avatar_00 = _players[0].Avatar,
        avatar_01 = _players[1].Avatar,
        medalPoints_00 = _players[0].Points,
        medalPoints_01 = _players[1].Points,
        userName_00 = _players[0].Name,
        userName_01 = _players[1].Name,
    });

    private RelayMessage End() => new(Calls.EndMatchData, GameJson.Write(new EndMatchData
    {
        id = name,
        match_type = nameof(FightTypeEnum.Arena),
        winner_id = _fight?.Winner ?? -1,
        attacker_id = left,
        target_id = right,
        attackerunitdata = Describe(0),
        targetunitdata = Describe(1),
    }));

    /// <summary>By unit kind; null where nothing was fought.</summary>
    private Dictionary<int, UnitStatisticsData>? Describe(int side) => _fight?.Statistics(side).ToDictionary(kind => kind.Kind, kind => new UnitStatisticsData
    {
        playerId = side,
        level = kind.Level,
        id = kind.Kind,
        time_alive = kind.TimeAlive,
        damage_dealt = kind.DamageDealt,
        damage_taken = kind.DamageTaken,
        times_spawned = kind.TimesSpawned,
        times_died = kind.TimesDied,
    });
}
