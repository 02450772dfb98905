/*
 * Checks what the server credits for fights that it knows only from a player's word: which may
 * begin, how soon they can be won, and how often they count. Each test case gets its own database
 * in a temporary folder, a player with a founded village, and a clock that moves only when the
 * test moves it. Begin and Win send reports to the FightDesk, LaneResults takes the results of
 * lane fights, and DuelBooks counts duels. All three work on the same Players, so a win told to
 * one bears on what another still pays. Act reaches into the player's state directly, to prepare
 * it or to read it.
 */
using messages;
using Microsoft.Extensions.Time.Testing;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Server.Duels;
using Velmor.Server.LaneFight;
using Velmor.Server.Relay;
using Velmor.Server.Storage;
using Zurazar;

namespace Velmor.Server.Tests;

/// <summary>What a server believes of fights that it has not seen.</summary>
public sealed class SortieTests : IAsyncLifetime
{
    /// <summary>
    /// The item that opens fight 9502 together with a won 9501; the cases below show that neither
    /// is enough alone.
    /// </summary>
    private const int SecondKey = 3206;

    private static GameContent Content => ContentFolder.Game;

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-sorties-").FullName;
    private readonly FakeTimeProvider _clock = new(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));
    /// <summary>
    /// xUnit awaits InitializeAsync before each test, so these fields are set by the time a test
    /// reads them.
    /// </summary>
    private Journal _journal = null!;
    private Players _players = null!;
    private FightDesk _desk = null!;
    private SignedIn _player = null!;

    public async ValueTask InitializeAsync()
    {
        _journal = new Journal(new Database(_folder));
        _players = new Players(_journal, Content, _clock);
        _desk = new FightDesk(_players);
        _player = await _players.SignIn(Identity.Device, "device");
        await Act(static turn =>
        {
            // The village has to be founded first, because building 5001 is taken from it in the
            // next step.
            NewGame.FoundVillage(turn, Content.ReadStart<StartVillage>("new"));
            turn.Player.Buildings[5001].Level = 1;
            // Marks the first pirates as fought. Without this token nearly every fight below would
            // be refused for that reason alone, and the other conditions would go untested.
            turn.Player.Items[TokenIds.TokenPirateFought] = 1;
        });
    }

    public async ValueTask DisposeAsync()
    {
        // The journal goes first, since its database has files open in the folder that is deleted
        // next.
        await _journal.DisposeAsync();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(true, FightIds.FirstGuidedFight)]
    [InlineData(true, FightIds.Pirates)]
    [InlineData(false, 9502)]
    [InlineData(false, 9401)]
    [InlineData(false, FightIds.AnyArena)]
    public async Task The_first_pirates_come_before_all_other_opponents(bool isAllowed, int fight)
    {
        // Takes the token away again but grants both keys and a won 9501. Fight 9502 would be open
        // with these, so its refusal can only come from the missing token.
        await Act(static turn =>
        {
            turn.Player.Items.Remove(TokenIds.TokenPirateFought);
            turn.Player.Items[3201] = turn.Player.Items[SecondKey] = 1;
            if (turn.Amount(9501) == 0)
                Fights.Reach(turn, 9501, 1, 0);
        });
        Assert.Equal(isAllowed ? "true" : "false", await Begin("fight", fight));
    }

    /// <summary>What the player has, and the fight that he may begin with it.</summary>
    [Theory]
    [InlineData(true, 9501, 3201)]
    [InlineData(false, 9501)]
    [InlineData(true, 9502, SecondKey, 9501)]
    [InlineData(false, 9502, SecondKey)]
    [InlineData(false, 9502, 9501)]
    [InlineData(false, 9505, 3203, 9504)]
    [InlineData(false, 9513, 3205, 9501, 9502)]
    [InlineData(true, 9401)]
    [InlineData(false, 9402)]
    [InlineData(true, 9402, 9401)]
    [InlineData(false, 9403, 9402)]
    [InlineData(false, 9601)]
    [InlineData(true, 9601, 9504)]
    [InlineData(true, 9602, 9601)]
    [InlineData(false, 9603, 9601)]
    [InlineData(false, 9801, 9504)]
    [InlineData(false, 9701)]
    [InlineData(true, 9701, KingSoup.Id)]
    [InlineData(false, FightIds.Ship)]
    [InlineData(true, FightIds.Ship, KingSoup.Id)]
    [InlineData(false, FightIds.Village, KingSoup.Id)]
    [InlineData(false, FightIds.Pirates)]
    [InlineData(true, FightIds.AnyArena)]
    [InlineData(true, 4)]
    [InlineData(false, 0)]
    [InlineData(false, 9999)]
    [InlineData(false, -1)]
    public async Task Who_has_no_way_into_a_fight_cannot_begin_it(bool isAllowed, int fight, params int[] held)
    {
        await Act(turn =>
        {
            foreach (int id in held)
            {
                // Each held id is granted in its own way: the boss by spent attacks, a fight by
                // reaching it once, anything else as an item. The case (true, 9502, SecondKey,
                // 9501) thus puts one item 3206 into the holdings and counts 9501 as won once.
                if (id == KingSoup.Id)
                    MapFights.Spent(turn, id, KingSoup.ToAttack);
                else if (Holdings.IsFight(id))
                    Fights.Reach(turn, id, 1, 0);
                else
                    turn.Player.Items[id] = 1;
            }
        });
        Assert.Equal(isAllowed ? "true" : "false", await Begin("a", fight));
        // Five minutes are enough for every fight that is allowed here, so none of them fails for
        // being told too early.
        _clock.Advance(TimeSpan.FromMinutes(5));
        Assert.StartsWith(isAllowed ? "true:" : "false", await Win("a"));
        // A refused fight must leave no trace in the counter either, even though its win was
        // reported.
        await Act(turn => Assert.Equal(isAllowed ? 1 : 0, turn.Amount(CounterIds.Fights)));
    }

    /// <summary>Whoever also claims to have been away all the time has fought once, if he has been here that long.</summary>
    [Theory]
    [InlineData(0, false, 0)]
    [InlineData(0, true, 0)]
    [InlineData(30, false, 0)]
    [InlineData(30, true, 600)]
    public async Task A_hundred_words_win_nothing(int days, bool areBegun, int points)
    {
        // The time passes before the first claim. With 0 days, a start 5000 seconds ago lies
        // before the account existed: Begin still answers "true", but the win pays nothing.
        _clock.Advance(TimeSpan.FromDays(days));
        // The clock stands still in this loop, so all hundred claim the same 5000 seconds. After
        // 30 days that brings 600 points for one fight, not 60,000 for a hundred.
        for (int i = 0; i < 100; i++)
        {
            if (areBegun)
                Assert.Equal("true", await Begin($"{i}", FightIds.AnyArena, ago: 5000));
            await Win($"{i}");
        }
        Assert.Equal(points, await Points());
    }

    [Fact]
    public async Task Two_who_give_in_to_each_other_win_no_faster_than_by_fighting()
    {
        var friend = await _players.SignIn(Identity.Device, "friend");
        _clock.Advance(TimeSpan.FromDays(1));
        // Twenty duels at the same moment: the first pays its winner 600, and the other nineteen
        // pay nobody.
        for (int room = 0; room < 20; room++)
        {
            int[] gains = await GiveIn(friend.Id, _player.Id);
            Assert.Equal([0, room == 0 ? 600 : 0], gains);
        }
    }

    [Fact]
    public async Task Who_tells_of_another_fight_in_time_loses_all_the_same()
    {
        var friend = await _players.SignIn(Identity.Device, "friend");
        _clock.Advance(TimeSpan.FromDays(1));
        await Begin("a", FightIds.AnyArena, ago: 60);
        Assert.StartsWith("true:", await Win("a"));
        // The win told just before doesn't shield him: the duel still counts as lost for him and
        // pays the friend in full.
        int[] gains = await GiveIn(_player.Id, friend.Id);
        Assert.Equal([0, 600], gains);
        await Act(static turn => Assert.Equal((1, 1, 10), (turn.Player.Statistics.Won, turn.Player.Statistics.Lost, turn.Player.Statistics.Points)));
    }

    [Fact]
    public async Task A_fight_counts_when_it_can_be_over_and_once()
    {
        await Begin("a", FightIds.AnyArena);
        // One second short of the shortest fight. The early report doesn't use the fight up, since
        // the same key wins one second later.
        _clock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds - 1));
        Assert.Equal("false:early", await Win("a"));
        _clock.Advance(TimeSpan.FromSeconds(1));
        string answer = await Win("a");
        Assert.Contains("600", answer);
        // The key is spent now. Beginning and winning under it again, even fifty days later,
        // repeats the first answer word for word and adds no points.
        await Begin("a", FightIds.AnyArena);
        _clock.Advance(TimeSpan.FromDays(50));
        Assert.Equal(answer, await Win("a"));
        Assert.Equal(600, await Points());
    }

    [Fact]
    public async Task What_was_fought_without_a_line_counts_in_its_order()
    {
        // Three days are 259,200 seconds, so starts claimed 90,000 and 80,000 seconds ago both lie
        // after the account was made.
        _clock.Advance(TimeSpan.FromDays(3));
        await Act(static turn => turn.Player.Items[SecondKey] = turn.Player.Items[3201] = 1);
        Assert.Equal("true", await Begin("first", 9501, ago: 90_000));
        Assert.StartsWith("true:", await Win("first"));
        // This can only follow the first win, because 9502 needs a won 9501 besides its key.
        Assert.Equal("true", await Begin("second", 9502, ago: 80_000));
        // A start claimed 80,000 seconds ago doesn't help here: the clock hasn't moved since the
        // first win was told. Fifteen seconds later the same report counts.
        Assert.Equal("false:early", await Win("second"));
        _clock.Advance(TimeSpan.FromSeconds(15));
        Assert.StartsWith("true:", await Win("second"));
        await Act(static turn => Assert.Equal((1, 1), (turn.Amount(9501), turn.Amount(9502))));
    }

    [Fact]
    public async Task A_new_village_knows_nothing_of_old_fights()
    {
        await Begin("a", FightIds.AnyArena);
        _clock.Advance(TimeSpan.FromMinutes(5));
        await Act(static turn =>
        {
            NewGame.AbandonVillage(turn);
            NewGame.FoundVillage(turn, Content.ReadStart<StartVillage>("new"));
        });
        // The answer is a bare "false" without "early": the fight is gone along with the old
        // village, and waiting longer would not bring it back.
        Assert.Equal("false", await Win("a"));
    }

    [Theory]
    [InlineData(""" "units":[null] """)]
    [InlineData(""" "rewards":[null] """)]
    [InlineData(""" "key":null """)]
    [InlineData(""" "result":7 """)]
    public async Task A_broken_report_is_refused(string member)
    {
        await Begin("a", FightIds.AnyArena);
        _clock.Advance(TimeSpan.FromMinutes(5));
        string whole = GameJson.Write(Report("a"));
        // Cuts off the closing brace, appends the broken member and closes the object again. For
        // key and result, which Report sets as well, the broken value comes last.
        Assert.Equal("false", await _desk.End(_player.Id, $"{whole[..^1]},{member}}}"));
        // A refused report leaves the fight open, so the unharmed one still wins under the same
        // key.
        Assert.StartsWith("true:", await _desk.End(_player.Id, whole));
    }

    /// <summary>A fight in lanes ends by a word without a name, and brings what any other in the arena does.</summary>
    [Theory]
    [InlineData(null, AIResultUploadMatchOutcome.Win, 600, 13, 0, 0)]
    [InlineData(FightIds.AnyArena, AIResultUploadMatchOutcome.Win, 1_000_000, 13, 600, 1)]
    [InlineData(FightIds.AnyArena, AIResultUploadMatchOutcome.Win, 600, 5, 0, 0)]
    [InlineData(FightIds.AnyArena, AIResultUploadMatchOutcome.Draw, 400, 13, 400, 1)]
    [InlineData(FightIds.AnyArena, AIResultUploadMatchOutcome.Loss, 200, 13, 200, 1)]
    [InlineData(FightIds.AnyArena, AIResultUploadMatchOutcome.Loss, 0, 1, 0, 0)]
    [InlineData(FightIds.FirstGeneral, AIResultUploadMatchOutcome.Win, 600, 13, 600, 1)]
    [InlineData(FightIds.SecondGeneral, AIResultUploadMatchOutcome.Win, 600, 13, 8001, 1)]
    public async Task A_lane_fight_counts_as_one_in_the_arena(int? fight, AIResultUploadMatchOutcome outcome, int points, int seconds, int gained, int fights)
    {
        // The cases pin down what a claim is worth: a win brings 600 even if a million is claimed,
        // a draw 400, a loss 200, and without a fight begun beforehand nothing at all.
        var lanes = new LaneResults(_players, _clock, trusts: false);
        await Act(static turn => Fights.Reach(turn, FightIds.FirstGeneral, 1, 0));
        if (fight is { } begun)
            await Begin("a", begun);
        _clock.Advance(TimeSpan.FromSeconds(seconds));
        // Everything is told twice, a minute apart, and must count once. In the case of 5 seconds
        // the first word is too early, and the second, at 65 seconds, brings the 600.
        for (int i = 0; i < 2; i++)
        {
            await lanes.End(_player.Id, outcome, (ulong)points);
            // This message claims a won fight once more. Together with the result above it must
            // still come to one fight.
            await lanes.Take(_player.Id, RPCMessageID.FightsWonRequest, 1);
            _clock.Advance(TimeSpan.FromMinutes(1));
        }

        int counted = -1;
        await Act(turn => counted = turn.Amount(CounterIds.Fights));
        // Whoever told of it too soon may come again.
        Assert.Equal(seconds == 5 ? (600, 1) : (gained, fights), (await Points(), counted));
    }

    [Fact]
    public async Task The_lesson_in_lanes_pays_once_and_for_its_end()
    {
        var lanes = new LaneResults(_players, _clock, trusts: false);
        await Act(static turn => turn.Player.Items[AreaIds.LaboratoryHill] = 1);
        // Each pair holds the points claimed and the total expected afterwards, not the gain: 200
        // brings nothing, 600 brings the total to 600, and another 600 leaves it there.
        foreach (var (time, (points, reached)) in new[] { (200, 0), (600, 600), (600, 600) }.Index())
        {
            // The round's number is the key, so each round is a fight of its own and not a
            // repetition of the last.
            await Begin($"{time}", FightIds.FirstGuidedFight);
            _clock.Advance(TimeSpan.FromMinutes(2));
            await lanes.Take(_player.Id, RPCMessageID.IncrementBattlePointsRequest, (ulong)points);
            Assert.Equal(reached, await Points());
        }
    }

    /// <returns>What the fight brought the one who gave in, and the other.</returns>
    private Task<int[]> GiveIn(int loser, int winner)
    {
        var arena = Arena.Load(Path.Combine(AppContext.BaseDirectory, "content", "arenas"), DuelRules.ArenaName);
        Duelist[] decks = [new(loser, [6101, 6104, 6110], -1), new(winner, [6101, 6104, 6110], -1)];
        var fight = new DuelHost(new(Content.Units, Content.Spells, Content.Fights), arena, decks[0], decks[1], seed: 1);
        // Place 0 is the loser's, since his deck is the first. He leaves before the fight has
        // moved at all, and the gains come back in the order of the decks.
        fight.Leave(0);
        return new DuelBooks(_players).Count(fight, decks);
    }

    /// <summary>
    /// The fight starts the given number of seconds before the clock's present time, as the player
    /// claims it.
    /// </summary>
    private Task<string> Begin(string key, int fight, int ago = 0) =>
        _desk.Begin(_player.Id, GameJson.Write(new BeginFightData { key = key, id = fight, ago = ago, user_id = _player.Id, token = _player.Token }));

    private Task<string> Win(string key) => _desk.End(_player.Id, GameJson.Write(Report(key)));

    /// <summary>
    /// Always reports a won arena fight, whichever was begun. The key ties the report to its
    /// beginning: after a begun 9501 it is 9501 that counts as won.
    /// </summary>
    private InsertFightData Report(string key) => new()
    {
        key = key,
        id = FightIds.AnyArena,
        amount = 1,
        result = (int)FightResult.WON,
        fightType = 0,
        user_id = _player.Id,
        token = _player.Token,
    };

    private async Task<int> Points()
    {
        int points = 0;
        await Act(turn => points = turn.Amount(CounterIds.CounterPowerPoints));
        return points;
    }

    /// <summary>
    /// The status is checked each time, so a preparation that doesn't go through fails here and not
    /// as a puzzling result later.
    /// </summary>
    private async Task Act(Action<Turn> act) => Assert.Equal(200, (await _players.Act(_player.Id, null, changes: true, turn =>
    {
        act(turn);
        return Answer.Done;
    })).Status);
}
