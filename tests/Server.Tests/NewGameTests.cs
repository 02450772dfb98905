using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

/// <summary>A player who begins anew gets a new village as a whole or nothing, or the old one would be paid for twice.</summary>
public sealed class NewGameTests
{
    [Theory]
    [InlineData("user/reset", "{}", true)]
    [InlineData("village/reset", """{"action":"reset","id":VILLAGE}""", true)]
    [InlineData("user/quest_reset", """{"action":"end","id":0}""", false)]
    [InlineData("user/insert_quest", """{"action":"quest","data":"{}"}""", false)]
    [InlineData("user/insert_fight", """{"action":"fight","data":"{}"}""", false)]
    public async Task A_reset_called_on_its_own_gives_all_or_nothing_and_is_accepted_once_all_is_new(string route, string body, bool isWhole)
    {
        await using var server = await TestServer.Start(change: static options => options with { PaysOnTrust = false });
        var player = await server.SignIn("device");
        body = body.Replace("VILLAGE", $"{player.Village}", StringComparison.Ordinal);
        string firstDay = await Everything(player);
        Assert.Equal(200, (await player.Post("api/" + route, body)).Status);
        Assert.Equal(firstDay, await Everything(player));

        Assert.Equal(200, (await player.Post("api/user/buy_speedup", new { village_id = player.Village, id = 3102, amount = 1 })).Status);
        await player.Post("api/user/quest_start", new { id = 10001 });
        await player.Post("api/user/insert_fight", new { data = """{"9603":{"ID":9603,"Amount":0,"fightType":6}}""" });
        string played = await Everything(player);
        for (int time = 0; time < 2; time++)
        {
            Assert.Equal(isWhole ? 200 : 400, (await player.Post("api/" + route, body)).Status);
            Assert.Equal(isWhole ? firstDay : played, await Everything(player));
        }
    }

    /// <summary>The order in which the game asks, broken off at any place and begun again from the start.</summary>
    [Fact]
    public async Task A_new_game_that_is_broken_off_anywhere_ends_as_a_first_day()
    {
        await using var server = await TestServer.Start(change: static options => options with { PaysOnTrust = false });
        var player = await server.SignIn("device");
        string firstDay = await Everything(player);
        const int Steps = 10;
        for (int end = 1; end <= Steps; end++)
        {
            await player.Post("api/user/quest_start", new { id = 10001 });
            await player.Post("api/village/building/create", new { village_id = player.Village, location = 5002, id = 1005, rubies = true });
            foreach (int steps in (int[])[end, Steps])
                player = await BeginAnew(player, steps);
            Assert.Equal(firstDay, await Everything(player));
        }
    }

    /// <summary>The market would carry it to another account, and the next reset would bring it again.</summary>
    [Fact]
    public async Task A_rich_start_is_given_once()
    {
        await using var server = await TestServer.Start(change: static options =>
            options with { PaysOnTrust = false, ContentFolder = Path.Combine(AppContext.BaseDirectory, "content") });
        var player = await server.SignIn("device");
        Assert.Equal(4, (await player.Bulk()).user.level);
        foreach (int steps in (int[])[1, 2])
            player = await BeginAnew(player, steps);
        Assert.Equal(1, (await player.Bulk()).user.level);
        await player.Post("api/user/reset", new { });
        Assert.Equal(1, (await player.Bulk()).user.level);
    }

    [Fact]
    public void Nothing_but_the_person_outlives_a_new_game()
    {
        string[] person =
        [
            nameof(PlayerState.Id), nameof(PlayerState.Uuid), nameof(PlayerState.Name), nameof(PlayerState.FriendCode), nameof(PlayerState.VillageId),
            nameof(PlayerState.VillagesFounded), nameof(PlayerState.Friends), nameof(PlayerState.Asked),
            nameof(PlayerState.Parted), nameof(PlayerState.Partings),
            nameof(PlayerState.Letters), nameof(PlayerState.LettersWritten), nameof(PlayerState.NeighboursMet), nameof(PlayerState.NextNeighbour),
        ];
        var village = new TestVillage();
        string firstDay = JsonSerializer.Serialize(village.Player);
        // The number of the last offer goes on, so that no buyer takes a new one for an old one.
        village.Player.Stall.Gold = 5;
        foreach (var member in typeof(PlayerState).GetProperties().Where(member => !person.Contains(member.Name) && member.Name != nameof(PlayerState.Stall)))
            member.SetValue(village.Player, member.PropertyType == typeof(int) ? 7 : member.PropertyType == typeof(bool) ? true : null);
        var content = GameContent.Load(TestServer.SmallGame);
        NewGame.BeginAnew(new Turn(village.Player, content, new(2030, 1, 1, 0, 0, 0, TimeSpan.Zero)), content.ReadStart<StartVillage>("settled"));
        Assert.Equal(firstDay, JsonSerializer.Serialize(village.Player));
    }

    private static async Task<Client> BeginAnew(Client player, int steps)
    {
        var (status, villages) = await player.Get("api/villages");
        if (status == 200)
        {
            string old = $$"""{"id":{{GameJson.Read<Village[]>(villages)[0].id}}}""";
            Assert.Equal(200, (await player.Send(HttpMethod.Delete, "api/villages/delete", old, null)).Status);
        }
        if (--steps == 0)
            return player;
        var founded = await player.Post("api/villages/create", new { action = "create", name = "Zona 1", id = 0 });
        player = player with { Village = GameJson.Read<Village>(founded.Text).id };
        (string, object)[] rest =
        [
            ("reset", new { }), ("add_skill", new { action = "add", id = 4434, points = 0 }), ("quest_reset", new { action = "end", id = 0 }),
            ("insert_fight", new { action = "fight", data = "{}" }),
            .. Enumerable.Range(0, 4).Select(static deck => ("deck_update", (object)new { id = $"Deck_{deck}", value = new { units = new { }, spell = 0 } })),
        ];
        foreach (var (route, body) in rest.Take(steps - 1))
            Assert.Equal((route, 200), (route, (await player.Post("api/user/" + route, body)).Status));
        return player;
    }

    private static async Task<string> Everything(Client client) =>
        GameJson.Write(await client.Bulk()).Replace($"{client.Village}", "", StringComparison.Ordinal);

    private sealed record Village(int id);
}
