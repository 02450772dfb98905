using Microsoft.Extensions.Time.Testing;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.Duels;
using Velmor.Server.Relay;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

/// <summary>Fights that end while the disk takes nothing, or while nobody hears of it.</summary>
public sealed class DuelEndTests : IAsyncLifetime
{
    private static readonly GameContent s_content = ContentFolder.Game;

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-duel-").FullName;
    private readonly FakeTimeProvider _clock = new(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));
    private readonly List<Exception> _failures = [];
    private Database _database = null!;
    private Journal _journal = null!;
    private Players _players = null!;

    public ValueTask InitializeAsync()
    {
        _database = new Database(_folder);
        _journal = new Journal(_database);
        _players = new Players(_journal, s_content, _clock);
        return ValueTask.CompletedTask;
    }

    public async ValueTask DisposeAsync()
    {
        await _journal.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public async Task The_end_is_told_when_it_is_saved_and_counted_once()
    {
        var (anna, ben, duel, running) = await Meet();

        _database.Run("PRAGMA query_only = ON");
        duel.Room.Send(ben, RelayTarget.Master, new RelayMessage(Calls.Surrender, "1").ToString(), "1");
        await Until(() => anna.Heard(Calls.SentMsg, DuelRules.EndIsLate));
        Assert.False(anna.Heard(Calls.EndMatchData));
        Assert.Equal(StorageTrouble.NoAccess, Assert.IsType<StorageFault>(Assert.Single(_failures)).Trouble);
        // He goes home, and reads there how it ended.
        duel.Room.Leave(ben);

        _database.Run("PRAGMA query_only = OFF");
        await Until(() => anna.Heard(Calls.EndMatchData));
        Assert.True(anna.Heard(Calls.ReportMessageFromVMO, "\"amount\":600"));
        await Until(() => running.IsCompleted);
        Assert.Equal((1, 0), (await StateOf(anna)).Score);
        Assert.Equal((0, 1), (await StateOf(ben)).Score);
        // The letter does not say that the fight went on without him. She gets one, too: she may have been on her way home by then.
        Assert.Equal(("fought: true", "fought: true"), ((await StateOf(anna)).Letters, (await StateOf(ben)).Letters));
    }

    [Fact]
    public async Task Nobody_loses_because_his_line_broke_first()
    {
        var (anna, ben, duel, running) = await Meet();
        duel.Room.Leave(anna);
        duel.Room.Leave(ben);
        var began = _clock.GetUtcNow();
        await Until(() => _clock.GetUtcNow() - began > TimeSpan.FromSeconds(40));
        // The first to be back waits for the other one as for anybody.
        Assert.True(duel.Room.Join(anna));
        await Until(() => _clock.GetUtcNow() - began > TimeSpan.FromSeconds(65));
        Assert.False(anna.Heard(Calls.EndMatchData));
        // If her own line breaks for a moment, he has no more time than that.
        duel.Room.Leave(anna);
        await Until(() => _clock.GetUtcNow() - began > TimeSpan.FromSeconds(66));
        Assert.True(duel.Room.Join(anna));
        await Until(() => _clock.GetUtcNow() - began > TimeSpan.FromSeconds(75));
        Assert.Contains("_0_", duel.Nickname, StringComparison.Ordinal);
        await Until(() => running.IsCompleted);
        Assert.Equal(((1, 0), (0, 1)), ((await StateOf(anna)).Score, (await StateOf(ben)).Score));
    }

    /// <summary>The server may be started anew before somebody comes who was away, so nothing waits for him but the letter.</summary>
    [Fact]
    public async Task Who_does_not_hear_the_end_finds_a_letter_until_he_does()
    {
        const string Away = "fought: ";
        var (anna, ben, duel, running) = await Meet();
        duel.Room.Leave(ben);
        duel.Room.Send(anna, RelayTarget.Master, new RelayMessage(Calls.Surrender, "0").ToString(), "1");
        await Expect("", Away);
        Assert.True(duel.Room.Join(ben));
        duel.Room.Send(ben, RelayTarget.Master, new RelayMessage(Calls.SentMsg, new ReadyMessage(ben.Id, [], 0, -1).ToString()).ToString());
        await Expect("", "");

        // Of two whose lines go now, one was still there, and the other had long been deaf.
        ben.HasFallenSilent = true;
        duel.Room.Leave(anna);
        duel.Room.Leave(ben);
        await Expect("", Away);
        await Until(() => running.IsCompleted);
        Assert.Equal(("", Away), await Letters());

        async Task Expect(string annas, string bens)
        {
            for (int i = 0; await Letters() != (annas, bens); i++)
            {
                Assert.InRange(i, 0, 100);
                await Beat();
            }
        }

        async Task<(string, string)> Letters() => ((await StateOf(anna)).Letters, (await StateOf(ben)).Letters);
    }

    /// <summary>Otherwise he would wait at the field for ever: nobody else tells him.</summary>
    [Fact]
    public async Task Who_comes_back_in_the_last_second_hears_the_end()
    {
        var (anna, ben, duel, running) = await Meet();
        duel.Room.Leave(ben);
        duel.Room.Send(anna, RelayTarget.Master, new RelayMessage(Calls.Surrender, "0").ToString(), "1");
        await Until(() => anna.Heard(Calls.EndMatchData));
        var ended = _clock.GetUtcNow();
        await Until(() => _clock.GetUtcNow() - ended > TimeSpan.FromSeconds(59));
        Assert.True(duel.Room.Join(ben));
        await Until(() => _clock.GetUtcNow() - ended > TimeSpan.FromSeconds(65));
        duel.Room.Send(ben, RelayTarget.Master, new RelayMessage(Calls.SentMsg, new ReadyMessage(ben.Id, [], 0, -1).ToString()).ToString());
        await Until(() => ben.Heard(Calls.EndMatchData));
        await Until(() => running.IsCompleted);
        Assert.Equal("", (await StateOf(ben)).Letters);
    }

    /// <summary>Both see the field.</summary>
    private async Task<(Member Anna, Member Ben, Duel Duel, Task Running)> Meet()
    {
        var (anna, ben) = (await Join("Anna"), await Join("Ben"));
        _clock.Advance(TimeSpan.FromMinutes(1));
        var duel = new Duel("room", anna.Id, ben.Id, counts: true, new DuelBooks(_players), _clock, Begin, _failures.Add);
        new Rooms().Open(duel.Room, duel);
        Assert.True(duel.Room.Join(anna) && duel.Room.Join(ben));
        var running = duel.Run(CancellationToken.None);
        foreach (var player in new[] { anna, ben })
        {
            duel.Room.Send(player, RelayTarget.Master, new RelayMessage(Calls.SentMsg, new ReadyMessage(player.Id, [], 0, -1).ToString()).ToString());
            // Answered only when his deck was looked at: on a slow machine, the clock would run out before.
            await StateOf(player);
        }
        await Until(() => anna.Heard(Calls.MatchTimerLogic) && ben.Heard(Calls.MatchTimerLogic));
        return (anna, ben, duel, running);
    }

    private static DuelHost Begin(Duelist left, Duelist right) => new(
        new(s_content.Units, s_content.Spells, s_content.Fights), Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), DuelRules.ArenaName), left, right, 1);

    private async Task<Member> Join(string name)
    {
        var player = await _players.SignIn(Identity.Device, name);
        await _players.Act(player.Id, null, changes: true, static turn =>
        {
            NewGame.FoundVillage(turn, s_content.ReadStart<StartVillage>("settled"));
            return Answer.Done;
        });
        return new(player.Id);
    }

    private async Task<((int Won, int Lost) Score, string Letters)> StateOf(Member player)
    {
        ((int, int), string) state = default;
        await _players.Act(player.Id, null, changes: false, turn =>
        {
            state = (
                (turn.Player.Statistics.Won, turn.Player.Statistics.Lost),
                // Neighbours write as well.
                string.Join(", ", turn.Player.Letters.Where(static letter => letter.Data["type"] == "fight_report")
                    .Select(static letter => $"fought: {letter.Data["fought"]}")));
            return Answer.Done;
        });
        return state;
    }

    private async Task Until(Func<bool> isDone)
    {
        for (int i = 0; !isDone(); i++)
        {
            Assert.InRange(i, 0, 3000);
            await Beat();
        }
    }

    /// <summary>Time passes no faster than the disk: on a busy machine, the end would seem to be saved so late that players were sent home.</summary>
    private async Task Beat()
    {
        _clock.Advance(TimeSpan.FromMilliseconds(100));
        // Answered behind all that is still being written of them.
        foreach (int player in _players.Known.Keys)
            await _players.Act(player, null, changes: false, static _ => Answer.Done);
        // What the disk has answered goes on in other threads.
        await Task.Delay(1);
    }

    private sealed class Member(int id) : IRoomMember
    {
        private readonly List<string> _heard = [];

        public int Id => id;

        public string Nickname => $"{id}";

        public bool HasFallenSilent { get; set; }

        public void Receive(Room room, IRoomMember sender, string text, string? id)
        {
            lock (_heard)
                _heard.Add(text);
        }

        public bool Heard(Calls kind, string what = "")
        {
            lock (_heard)
                return _heard.Exists(text => text.Contains($"{kind}", StringComparison.Ordinal) && text.Contains(what, StringComparison.Ordinal));
        }
    }
}
