/*
 * Tests that rewards are paid for what the server knows and not for what a client says. Hearsay
 * checks whether a token or a plot has been earned by recorded deeds, and Claims keeps a list of
 * what is owed until it is redeemed or runs out. Some tests call these classes directly on a
 * TestVillage; the others start a server with PaysOnTrust off and look at the answers. The usual
 * pattern is a refusal first, then the deed, then the same request accepted.
 */
using Velmor.Players;
using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class ClaimTests
{
    /// <summary>
    /// The second value is a piece of JSON that is set into the request body after the village id.
    /// In the row for spend_items a single item that is not allowed is enough to have the whole
    /// request refused.
    /// </summary>
    [Theory]
    [InlineData("village/insert_reward", """ "id":3001,"amount":1 """)]
    [InlineData("village/insert_item", """ "id":101,"amount":1 """)]
    [InlineData("village/insert_rewards", """ "items":[{"id":3001,"amount":50}] """)]
    [InlineData("user/add_rubies", """ "amount":5 """)]
    [InlineData("user/add_xp", """ "amount":5 """)]
    [InlineData("user/buy_token", """ "id":3301,"amount":1 """)]
    [InlineData("user/buy_token", """ "id":3316,"amount":1 """)]
    [InlineData("village/spend_item", """ "id":3398,"amount":1 """)]
    [InlineData("village/spend_items", """ "items":[{"id":3001,"amount":1},{"id":3398,"amount":1}] """)]
    [InlineData("user/buy_token", """ "id":603,"amount":1 """)]
    [InlineData("user/buy_token", """ "id":3381,"amount":1 """)]
    public async Task Nothing_is_paid_on_a_clients_word(string route, string members)
    {
        await using var server = await TestServer.Start(change: options => options with { PaysOnTrust = false });
        var player = await server.SignIn("device");
        Assert.Equal((400, "error"), await player.Post("api/" + route, $$"""{"village_id":{{player.Village}},{{members}}}"""));
    }

    [Fact]
    public void A_deed_counts_once_the_server_knows_of_it()
    {
        var village = new TestVillage();
        (int Token, Action Do)[] deeds =
        [
            (TokenIds.TokenWorldShip, () => village.Player.Counters[CounterIds.ShipsBeaten] = 1),
            (TokenIds.TokenBuildSecondMill, () => village.Place(BuildingIds.Mill, 5006)),
        ];
        // The first mill stands from the start, so the refusal for the second mill's token shows
        // that one is not enough.
        village.Place(BuildingIds.Mill, 5002);
        foreach (var (token, act) in deeds)
        {
            Assert.Throws<Refusal>(() => Hearsay.CheckToken(village.At(0), token, 1));
            act();
            // CheckToken returns nothing; that it does not throw is the assertion.
            Hearsay.CheckToken(village.At(0), token, 1);
        }
    }

    [Fact]
    public void Land_is_free_once_all_fights_for_it_are_won()
    {
        const int Plot = 5019;
        var turn = new Turn(new PlayerState(), ContentFolder.Game, DateTimeOffset.UnixEpoch);
        foreach (var fight in turn.Content.Fights.Values.Where(static fight => fight.fight_requirements.island_key == AreaIds.CauldronCoast))
        {
            // Asked before each win, so the plot is still refused when only the last fight is
            // missing. One star in each fight is enough.
            Assert.Throws<Refusal>(() => Hearsay.CheckSlots(turn, [Plot]));
            Fights.Reach(turn, fight.id, 1, 0);
        }
        Hearsay.CheckSlots(turn, [Plot]);
    }

    [Fact]
    public async Task Nobody_wins_fights_or_land_by_saying_so()
    {
        await using var server = await TestServer.Start(change: options => options with { PaysOnTrust = false });
        var player = await server.SignIn("device");
        await player.Post("api/user/insert_fight", new { data = """{"9603":{"ID":9603,"Amount":3,"fightType":6}}""" });
        // The claimed fight is listed, but with 0 stars instead of the 3 that were sent.
        Assert.Equal(0, (await player.Bulk()).user.fight[9603].amount);
        Assert.Equal(400, (await player.Post("api/village/unlock_slots", new { id = player.Village, slots = new[] { 5019 } })).Status);
    }

    /// <summary>
    /// The fight counts although it was lost, and even if the player fled. Fight 9604 is a
    /// different one and does not count.
    /// </summary>
    [Theory]
    [InlineData(9603, false, 1)]
    [InlineData(9603, true, 1)]
    [InlineData(9604, false, 0)]
    public void The_days_fight_underground_counts_once_for_each_time_it_was_fought(int fight, bool hasFled, int counted)
    {
        const int Task = 603;
        var village = new TestVillage();
        Assert.Throws<Refusal>(() => Hearsay.CheckToken(village.At(0), Task, 1));
        village.Player.Tasks.Running[6] = new DailyTask { Goal = Task, To = 1 };
        Fights.InsertFightResult(village.At(0), new FightReport(fight, 0, FightResult.LOST, FightTypeEnum.UndergroundOne, hasFled));
        // The second round tries to be paid again for the same fight, and the amount must stay at
        // 1.
        for (int time = 0; time < 2; time++)
        {
            try
            {
                Hearsay.CheckToken(village.At(0), Task, 1);
                Shop.BuyToken(village.At(0), Task, 1);
            }
            catch (Refusal)
            {
                // It has not been fought, or not again.
            }
        }
        Assert.Equal((counted, counted > 0), (village.At(0).Amount(Task), village.Player.Tasks.Running[6].Reached));
    }

    [Fact]
    public void Whoever_beats_a_monster_has_beaten_none_with_more_stars()
    {
        var village = new TestVillage();
        // The level of the player limits which enemies he can have met, and so which loot is
        // believed.
        village.Player.Level = 10;
        MapFights.Spent(village.At(0), KingSoup.Id, KingSoup.ToAttack);
        var report = new FightReport(9703, 1, FightResult.WON, FightTypeEnum.MonsterFight);
        Fights.InsertFightResult(village.At(0), report);
        // Twice 250 gold and twice 20 experience lie in the range of an island one level above the
        // lowest (400 to 598 and 30 to 48). Token 3379 stays refused for such a win.
        MapFights.Decided(village.At(0), report, [new(3001, 2 * 250), new(3003, 2 * 20)]);
        foreach (int token in (int[])[3308, 3376, 3377, 3378])
            Hearsay.CheckToken(village.At(0), token, 1);
        Assert.Throws<Refusal>(() => Hearsay.CheckToken(village.At(0), 3379, 1));
    }

    [Fact]
    public void Experience_of_collected_goods_comes_by_itself_where_no_game_fetches_it()
    {
        var village = new TestVillage();
        int before = village.Player.Xp;
        Claims.OpenForCollection(village.At(0), 7);
        // The experience waits 600 seconds for a game to fetch it, is then added by the turn
        // itself, and is not added again at 1300.
        Assert.Equal([0, 7, 7], new[] { 599, 600, 1300 }.Select(second => village.At(second).Player.Xp - before));
    }

    [Fact]
    public void What_is_owed_is_paid_once_and_in_time()
    {
        var village = new TestVillage();
        Claims.Open(village.At(0), "a fight", 3001, 50);
        Claims.Open(village.At(0), "a balloon", 3001, 10, lifetime: 100);
        // Claims for the same item are added together: 50 + 10 = 60, so 61 is too much.
        Assert.Throws<Refusal>(() => Claims.Redeem(village.At(0), 3001, 61));
        // A lifetime of 100 is over at second 100 itself, which leaves only the 50 from the fight.
        Assert.Throws<Refusal>(() => Claims.Redeem(village.At(100), 3001, 51));
        // At second 99 both claims still hold, and 55 of the 60 are drawn. That leaves 5, so the 6
        // asked for below are refused and the last 5 empty the list.
        Claims.Redeem(village.At(99), 3001, 55);
        Assert.Equal(355, village.Player.Items[3001]);
        Assert.Throws<Refusal>(() => Claims.Redeem(village.At(99), 3001, 6));
        Claims.Redeem(village.At(99), 3001, 5);
        Assert.Empty(village.Player.Claims);
    }

    [Fact]
    public async Task Goods_that_were_brought_in_are_worth_their_experience_and_films_a_few_hourglasses_a_day()
    {
        await using var server = await TestServer.Start(change: options => options with { PaysOnTrust = false });
        var player = await server.SignIn("device");
        await player.Post("api/village/building/make_item",
            new { action = "produce", village_id = player.Village, id = 2501, location = 5005, multiplier = 2, rubies = false });
        server.Clock.Advance(TimeSpan.FromHours(1));
        await player.Post("api/village/building/refresh", new { village_id = player.Village, location = 5005 });
        // The goods brought in are worth exactly 66: one more is refused without using up the
        // claim, and after the 66 nothing is left.
        Assert.Equal(400, (await player.Post("api/user/add_xp", new { amount = 67 })).Status);
        Assert.Equal(200, (await player.Post("api/user/add_xp", new { amount = 66 })).Status);
        Assert.Equal(400, (await player.Post("api/user/add_xp", new { amount = 1 })).Status);

        // At once: the last of them, and one that was told late.
        Assert.Equal(2, (await Task.WhenAll(Enumerable.Range(0, 30).Select(_ => Watch()))).Count(isPaid => isPaid));
        int paid = 2;
        // Goes on from the two films already paid, one for each film length, until the day's limit
        // refuses. The bound of 1000 only ends the loop should no refusal come.
        for (; paid < 1000; paid++)
        {
            server.Clock.Advance(TimeSpan.FromSeconds(FilmRules.Seconds));
            if (!await Watch())
                break;
        }
        Assert.Equal(FilmRules.MostADay, paid);
        server.Clock.Advance(TimeSpan.FromDays(1));
        Assert.True(await Watch());

        // Stands for one watched film: the reward is asked for, and status 200 means that it was
        // paid.
        async Task<bool> Watch() => (await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3102, amount = 1 })).Status == 200;
    }
}
