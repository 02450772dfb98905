using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.World;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public sealed class PirateTests
{
    private const int Grain = 101, Bread = 211, Onions = 6101, Gold = 3001, Key = 3202, Day = 86400;

    private readonly TestVillage _village = new();

    public PirateTests()
    {
        foreach (var (id, amount) in new[] { (Grain, 40), (Bread, 60), (Onions, 5), (Gold, 5000), (Key, 1), (TokenIds.TokenShowPirate, 1) })
            _village.Player.Items[id] = amount;
        _village.At(0);
    }

    [Fact]
    public void They_take_goods_up_to_what_a_raid_is_worth_but_never_all_of_a_kind_nor_money_keys_or_guards()
    {
        foreach (int place in (int[])[13008, 13010])
            Defence.Place(_village.At(1), place, Onions, 1);
        int most = RaidRules.LootValue(hall: 1, guards: 2);
        Assert.Equal(90, most);
        for (int raid = 0; raid < 200; raid++)
        {
            var before = new Dictionary<int, int>(_village.Player.Items);
            before.Remove(TokenIds.TokenShowPirate);
            int end = TestVillage.Second(_village.Player.Pirates!.Leaves) + 1;
            _village.At(end);
            Assert.Null(_village.Player.Pirates);
            var after = _village.Player.Items;
            int worth = new[] { (Grain, 2), (Bread, 9), (Onions, 30) }.Sum(goods => (before[goods.Item1] - after[goods.Item1]) * goods.Item2);
            Assert.InRange(worth, 0, most);
            Assert.All(before, goods => Assert.True(goods.Value == 0 || after[goods.Key] > 0));
            Assert.Equal((5000, 1), (after[Gold], after[Key]));
            _village.Player.Items[TokenIds.TokenShowPirate] = 1;
            _village.At(end + 1);
        }
        Assert.Equal(2, Defence.GuardsOfVillage(_village.At(1)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(40)]
    public void However_long_the_player_was_away_it_was_one_raid_told_by_one_record(int daysAway)
    {
        int back = Day + daysAway * Day;
        while (_village.Player.LastRaid is null)
        {
            // By chance they may leave with nothing.
            _village.Player.Pirates = new Visit { Arrives = _village.At(0).Now, Leaves = _village.At(0).Now + Day };
            _village.At(back);
        }
        var (raid, items) = (_village.Player.LastRaid, new Dictionary<int, int>(_village.Player.Items));
        Assert.Equal(back, TestVillage.Second(raid.timestamp));
        _village.At(back + 60 * Day);
        Assert.Null(_village.Player.Pirates);
        Assert.Same(raid, _village.Player.LastRaid);
        Assert.Equal(items, _village.Player.Items);
    }

    [Theory]
    [InlineData(FightResult.WON, false)]
    [InlineData(FightResult.LOST, true)]
    public void A_fight_that_outlasts_their_visit_still_decides_it(FightResult result, bool areStillDue)
    {
        Pirates.Engage(_village.At(Day - 5));
        var late = _village.At(Day + 100);
        Assert.Null(late.Player.LastRaid);
        Pirates.Decided(late, new FightReport(FightIds.Pirates, 0, result, FightTypeEnum.PirateAttack));
        Assert.Equal(areStillDue, late.Player.Pirates is not null);
        // A second word of the same win finds nobody.
        Pirates.Decided(_village.At(Day + 102), new FightReport(FightIds.Pirates, 0, FightResult.WON, FightTypeEnum.PirateAttack));
        Assert.Null(_village.Player.Pirates);
        Assert.Throws<Refusal>(() => Pirates.Engage(_village.At(Day + 103)));
    }

    [Fact]
    public void Developers_call_them_for_later_though_some_are_here()
    {
        Assert.True(Pirates.AreHere(_village.At(1)));
        Pirates.Call(_village.At(2), _village.At(2).Now + 300, _village.At(2).Now + Day);
        Assert.False(Pirates.AreHere(_village.At(200)));
        Assert.False(Pirates.AreHere(_village.At(300)));
        Assert.True(Pirates.AreHere(_village.At(303)));
    }

    [Fact]
    public async Task A_raid_happens_once_even_if_the_server_ends_right_after_it()
    {
        var server = await TestServer.Start();
        var player = await server.SignIn("device");
        foreach (var (id, amount) in new[] { (Bread, 5000), (Onions, 5000), (TokenIds.TokenShowPirate, 1) })
            await player.Post("api/village/insert_reward", new { village_id = player.Village, id, amount });
        Assert.Equal(server.Clock.GetUtcNow().ToUnixTimeSeconds(), (await player.Bulk()).pirates.arrives);
        server.Clock.Advance(TimeSpan.FromDays(2));
        string told = GameJson.Write(await player.Bulk());
        await server.Stop();

        await using var next = await TestServer.Start(server.Folder, server.Clock);
        player = await next.SignIn("device");
        Assert.Equal(told, GameJson.Write(await player.Bulk()));
    }
}
