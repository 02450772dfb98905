/*
 * Checks what players are given and what they pay for it: daily tasks, login prizes, the balloon,
 * chests and the offers of the shop. Some tests go through a TestServer as a signed-in client and
 * read the totals back with Bulk; others call the domain code on a TestVillage or on a Turn they
 * build themselves. Those that use ContentFolder.Game or gifts.json try the authored content, so a
 * change to its numbers can fail them without any change to the code.
 */
using System.Text.Json;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Zurazar;

namespace Velmor.Server.Tests;

public class RewardTests
{
    [Fact]
    public async Task A_daily_task_counts_from_its_start_and_pays_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        // The first login of a day has a time, and a repeated one gives 0.
        Assert.NotEqual(0, (await Prize(player, "true")).LoginTime);
        Assert.Equal(0, (await Prize(player, "true")).LoginTime);

        var started = GameJson.Read<BulkDailyEvents>((await player.Post("api/user/daily_event_start", new { action = "start", id = 4 })).Text);
        // The goal is fixed at the start: the player holds 10 of item 101 and the task wants 5
        // more, so it is reached at 15.
        Assert.Equal((15, 10, 1), (started.item!.stop_requirements.items![0].amount, started.item.state.items[0].amount, started.item_event_count));
        Assert.Null(started.item.stop_requirements.counters);
        Assert.Equal(400, (await player.Post("api/user/daily_event_start", new { action = "start", id = 4 })).Status);
        Assert.Equal(400, (await player.Post("api/user/daily_event_end", new { action = "end", id = 4 })).Status);

        // Reached once is reached: the goods may be spent before the reward is fetched.
        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 101, amount = 5 });
        await player.Post("api/village/spend_item", new { village_id = player.Village, id = 101, amount = 15 });
        // Ending twice is answered with 200 both times, so a client may repeat the call. The
        // totals below show that the reward was paid once.
        for (int i = 0; i < 2; i++)
            Assert.Equal(200, (await player.Post("api/user/daily_event_end", new { action = "end", id = 4 })).Status);
        var bulk = await player.Bulk();
        Assert.Equal((60, 310), (bulk.user.xp, bulk.storage[2].data[3001].amount));

        server.Clock.Advance(TimeSpan.FromDays(1));
        await Prize(player, "true");
        // The day's change clears the list, and the task that was paid the day before goes with
        // it.
        Assert.Equal(0, (await player.Bulk()).user_events.item_event_count);
    }

    [Fact]
    public void What_was_earned_waits_over_midnight_and_the_rest_makes_room()
    {
        var village = new TestVillage();
        village.Player.Level = 3;
        DailyTasks.Start(village.At(0), 4);
        DailyTasks.Start(village.At(0), 9);
        Assert.Equal(120, village.Player.Tasks.Running[1].Xp);
        // Five more complete task 4 before midnight, while task 9 stays unfinished.
        village.Player.Items[101] += 5;

        var turn = village.At(86400);
        // The first turn of the new day drops the unfinished task and keeps the completed one
        // until its reward is fetched.
        Assert.Equal([1], village.Player.Tasks.Running.Keys);
        int xp = village.Player.Xp;
        DailyTasks.End(turn, 4);
        DailyTasks.End(turn, 4);
        Assert.True(village.Player.Xp > xp);
        Assert.Equal(1, village.Player.Counters[CounterIds.DailyTasksDone]);
        xp = village.Player.Xp;
        // A dropped task can be ended without a refusal, but it pays nothing.
        DailyTasks.End(turn, 9);
        Assert.Equal(xp, village.Player.Xp);

        // Three tasks fit into the new day, and the one carried over takes none of these places.
        // The goods come after the turn in hand was made, so End gets a new one, and the next
        // Start goes on with it.
        for (int i = 0; i < 3; i++)
        {
            DailyTasks.Start(turn, 4);
            village.Player.Items[101] += 5;
            DailyTasks.End(turn = village.At(86400), 4);
        }
        Assert.Throws<Refusal>(() => DailyTasks.Start(turn, 4));
    }

    [Fact]
    public void Nobody_is_asked_for_what_cannot_be_done_yet()
    {
        var content = ContentFolder.Game;
        var player = new PlayerState { Id = 1 };
        var turn = new Turn(player, content, DateTimeOffset.UnixEpoch.AddDays(9));
        NewGame.FoundVillage(turn, content.ReadStart<StartVillage>("settled"));
        const int Mugsy = 67, Market = 2;
        DailyTasks.Start(turn, Mugsy);
        var task = player.Tasks.Running[1];
        // The village can't do what was asked for, so a task with a lower index takes its place.
        // Saved gold is looked at first, because ProductOf is meant for goals that are made from a
        // product.
        Assert.True(task.Index < Mugsy && (task.Goal == CounterIds.GoldSaved || Production.CanMake(turn, CounterIds.ProductOf(task.Goal)!.Value)),
            $"{task.Index} asks for {task.Goal}");
        Assert.Throws<Refusal>(() => DailyTasks.Start(turn, Market));
    }

    [Fact]
    public void A_piggy_bank_that_was_just_emptied_fills_the_days_task_in_the_same_evening()
    {
        const int Evening = 3600;
        var content = ContentFolder.Game;
        // Turns each goal of saved gold into the seconds it takes to make: the base grows by
        // factor with each level, so level 3 asks for base * (1 + 2 * factor), times the build
        // time of one gold. Max throws when nothing was selected, so the test also fails if no
        // task asks for saved gold.
        var seconds = from level in Enumerable.Range(1, DailyChoice.TopLevel)
                      from key in DailyChoice.KeysOf(EventType.ITEM, level, content.DailyEvents)
                      let goal = content.DailyEvents[key].stop_requirements.counters
                      where goal.id_list.Contains(CounterIds.GoldSaved)
                      select goal.@base[0] * (1 + goal.factor * (level - 1)) * content.Items[EntityIds.Gold].build_time;
        Assert.InRange(seconds.Max(), 1, Evening);
    }

    [Fact]
    public async Task A_balloon_and_a_chest_give_what_they_show()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        Assert.Equal(1, (await Prize(player, "false")).Id);
        Assert.Equal(0, (await Prize(player, "false")).Id);
        // The player holds no 3601 yet, so there is nothing to open.
        Assert.Equal((400, "error"), await player.Post("api/user/chest", new { action = "open", id = 1, value = 3601 }));

        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3601, amount = 1 });
        var (_, chest) = await player.Post("api/user/chest", new { action = "open", id = 1, value = 3601 });
        Assert.Contains("\"xp\":7", chest);
        var bulk = await player.Bulk();
        // These totals contain the gifts of the balloon and of the chest together.
        Assert.Equal((12, 41, 320, 12), (bulk.user.xp, bulk.user.rubies, bulk.storage[2].data[3001].amount, bulk.storage[0].data[101].amount));
        Assert.DoesNotContain(3601, bulk.storage[2].data.Keys);
    }

    [Fact]
    public void A_pack_is_sold_once_and_a_film_pays_after_each_pause()
    {
        var village = new TestVillage();
        int gold = village.Player.Items[3001], rubies = village.Player.Rubies;
        ShopWindow.Take(village.At(0), 3316);
        Assert.Throws<Refusal>(() => ShopWindow.Take(village.At(0), 3316));
        ShopWindow.Take(village.At(0), 11);
        // The pause lasts 600 seconds: 599 is one too early, 600 is enough.
        Assert.Throws<Refusal>(() => ShopWindow.Take(village.At(599), 11));
        ShopWindow.Take(village.At(600), 11);
        // The pack takes 15 rubies for 100 gold, and the two films bring 6 rubies together.
        Assert.Equal((gold + 100, rubies - 15 + 6), (village.Player.Items[3001], village.Player.Rubies));
        Assert.Equal([true, false], ShopWindow.Show(village.At(600)).Select(state => state.sold));
    }

    [Theory]
    [InlineData(1, 1_200)]
    [InlineData(5, 4_800)]
    public void A_ruby_buys_more_gold_in_a_grown_village_and_as_much_as_the_shop_says(int hall, int amount)
    {
        const int Pot = 2, SoupForFilm = 14;
        var turn = new Turn(new PlayerState { Id = 1, Rubies = 20 }, ContentFolder.Game, DateTimeOffset.UnixEpoch);
        NewGame.FoundVillage(turn, ContentFolder.Game.ReadStart<StartVillage>("new"));
        // Levels are stored from zero, so town hall 5 has Level 4.
        turn.Player.Buildings.Values.Single(building => building.Id == BuildingIds.Headquarters).Level = hall - 1;
        int before = turn.Player.Items[EntityIds.Gold];
        // The amount is read from the window before buying and compared with what arrives, so that
        // a price shown and a price paid can't drift apart.
        Assert.Equal(amount, ShopWindow.Show(turn).Single(state => state.offer.id == Pot).offer.items.Single().amount);
        ShopWindow.Take(turn, Pot);
        Assert.Equal(amount, turn.Player.Items[EntityIds.Gold] - before);
        // Its quest comes later.
        Assert.Equal($"offer {SoupForFilm} comes after quest 10016", Assert.Throws<Refusal>(() => ShopWindow.Take(turn, SoupForFilm)).Message);
    }

    /// <summary>About an hour's income of a village that one looks after.</summary>
    [Theory]
    [InlineData(1, 50, 300)]
    [InlineData(5, 1_000, 3_000)]
    [InlineData(8, 2_500, 5_000)]
    public void A_wooden_lunchbox_is_worth_opening_at_every_town_hall(int hall, int least, int most)
    {
        var content = ContentFolder.Game;
        var gifts = GameJson.Read<Gifts>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "gifts.json")));
        var player = new PlayerState { Id = 1 };
        // The fixed seed makes the hundred draws come out the same on every run of the same
        // runtime, so the average doesn't hit or miss its range by chance.
        var turn = new Turn(player, content, DateTimeOffset.UnixEpoch) { Luck = new Random(1) };
        NewGame.FoundVillage(turn, content.ReadStart<StartVillage>("new"));
        player.Buildings.Values.Single(building => building.Id == BuildingIds.Headquarters).Level = hall - 1;
        player.Items[EntityIds.FirstChest] = 100;

        var opened = Enumerable.Range(0, 100).Select(_ => gifts.OpenChest(turn, EntityIds.FirstChest)).ToArray();
        // A gift is worth the price of its goods. The cast makes the product a long before it is
        // multiplied, so large amounts can't overflow an int.
        Assert.InRange(opened.Average(gift => gift.Items.Sum(item => (long)content.Items[item.id].price * item.amount)), least, most);
    }

    [Fact]
    public void The_authored_gifts_are_things_that_exist_and_every_chest_has_some()
    {
        var items = ContentFolder.Game.Items;
        var gifts = ContentFile.Read<Gifts>(Path.Combine(ContentFolder.Path, "gifts.json"));
        // This holds in both directions: no chest token lacks a list of gifts, and no list belongs
        // to something that isn't a chest token.
        Assert.Equal(items.Values.Where(item => item.type_id == (int)ItemTypeE.CHESTTOKEN).Select(item => item.id), gifts.Chests.Keys);
        foreach (var gift in gifts.Chests.Values.Append(gifts.Balloon).SelectMany(gifts => gifts))
        {
            Assert.NotEmpty(gift.Items);
            Assert.All(gift.Items, item => Assert.True(items.ContainsKey(item.id) && item.amount > 0, $"{item.id}"));
        }
        var lists = gifts.Chests.Values.Append(gifts.Balloon).ToArray();
        // GoldGrowth has one entry per town hall, so its length gives the levels to try. At each
        // of them every list needs a gift with After at 0, or a player could open a chest that has
        // nothing for him.
        foreach (int hall in Enumerable.Range(1, gifts.GoldGrowth.Length))
            Assert.All(lists, list => Assert.Contains(list, gift => gift.After == 0 && gift.IsFor(hall)));
    }

    /// <summary>
    /// Fetches the day's prize and returns both numbers of the answer. Callers with "true" look at
    /// the login time, those with "false" at the prize id.
    /// </summary>
    private static async Task<(int Id, int LoginTime)> Prize(Client player, string login)
    {
        using var json = JsonDocument.Parse((await player.Get("api/user/prize?login=" + login)).Text);
        return (json.RootElement.GetProperty("login_prize_id").GetInt32(), json.RootElement.GetProperty("login_time").GetInt32());
    }
}
