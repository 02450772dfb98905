/*
 * Runs whole test servers over HTTP and checks who gets an account, how long a session lasts, and
 * what someone without one may read. Every test starts a server of its own, so accounts, sessions
 * and limits never carry over from one test to the next. SignIn gives a client with a token for a
 * device code, while Stranger gives one that has no session. Where time matters, the tests move
 * the server's clock instead of waiting. Refusals are compared as a pair of status and text.
 */
using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Velmor.Server.Tests;

public class SignInTests
{
    [Fact]
    public async Task A_new_device_gets_an_account_and_a_village_and_finds_both_again()
    {
        await using var server = await TestServer.Start();
        var first = await server.SignIn("device-1");
        var again = await server.SignIn("device-1");
        var other = await server.SignIn("device-2");

        var bulk = await first.Bulk();
        // The same device code leads back to the same village, and the first name is "Guest"
        // followed by the account's number.
        Assert.Equal((first.Village, $"Guest{bulk.user.id}"), (again.Village, bulk.user.username));
        Assert.NotEqual(first.Village, other.Village);
        Assert.Equal([5001, 5003, 5004, 5005, 5014], bulk.Village.buildings.Values.Select(building => building.location));
        Assert.Equal([1019, 1020, 1002], bulk.storage.Select(storage => storage.container_id));
        // Index 2 is container 1002, the last of the three that the line above found in this
        // order.
        Assert.Equal(300, bulk.storage[2].data[3001].amount);
        Assert.Contains(11016, bulk.storage[2].data.Keys);
    }

    [Fact]
    public async Task A_platform_account_is_linked_once_and_brings_its_own_account_back()
    {
        await using var server = await TestServer.Start();
        var old = await server.SignIn("old device");
        // The old device's token goes along, so the platform identity is attached to that account
        // instead of founding another.
        int linked = await IdOf("login/google", new { code = "platform", JWT = old.Token });
        var fresh = await server.SignIn("new device");

        Assert.Equal((await old.Bulk()).user.id, linked);
        // An existing link outweighs the token: it names the new device's account, yet the answer
        // is the account linked before.
        Assert.Equal(linked, await IdOf("login/google", new { code = "platform", JWT = fresh.Token }));
        // No token at all this time: the platform code alone must find the account.
        Assert.Equal(linked, await IdOf("login/google", new { code = "platform", clientId = "", redirectURL = "" }));

        async Task<int> IdOf(string route, object body)
        {
            using var json = JsonDocument.Parse((await server.Stranger().Post(route, body)).Text);
            return json.RootElement.GetProperty("id").GetInt32();
        }
    }

    [Fact]
    public async Task Starting_over_leaves_the_same_as_a_first_day()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        string firstDay = await Everything(player);
        await player.Post("api/village/building/create", new { village_id = player.Village, location = 5002, id = 1005, rubies = true });
        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3301, amount = 1 });
        await player.Post("api/user/add_xp", new { amount = 500 });
        await player.Post("api/user/quest_start", new { id = 10001 });
        await player.Post("api/user/insert_fight", new { data = """{"9603":{"ID":9603,"Amount":3,"fightType":6}}""" });
        // Without this check the test would also pass if every request above had been refused and
        // nothing had changed.
        Assert.NotEqual(firstDay, await Everything(player));

        await player.Send(HttpMethod.Delete, "api/villages/delete", $$"""{"id":{{player.Village}}}""", null);
        Assert.Equal((404, "No villages found"), await player.Get("api/villages"));
        using var village = JsonDocument.Parse((await player.Post("api/villages/create", new { id = 0 })).Text);
        // Only the village number is replaced. The client keeps its token, so it is the same
        // account that starts over.
        var again = player with { Village = village.RootElement.GetProperty("id").GetInt32() };
        await again.Post("api/user/reset", "{}");
        await again.Post("api/user/add_skill", new { id = 4434, points = 0 });
        await again.Post("api/user/quest_reset", new { action = "end", id = 0 });
        await again.Post("api/user/insert_fight", new { data = "{}" });

        Assert.NotEqual(player.Village, again.Village);
        Assert.Equal(firstDay, await Everything(again));

        // The new village has another number, so the number is cut out of the whole text before
        // the two states are compared letter by letter.
        static async Task<string> Everything(Client client) =>
            GameJson.Write(await client.Bulk()).Replace($"{client.Village}", "", StringComparison.Ordinal);
    }

    [Fact]
    public async Task Strangers_are_told_what_is_public_and_nothing_else()
    {
        await using var server = await TestServer.Start();
        Assert.Equal((401, "error"), await server.Stranger("forged").Get("api/user"));
        Assert.Equal((401, "error"), await server.Stranger().Post("api/bulk2", new { village_id = 100101 }));
        Assert.Equal((400, "error"), await server.Stranger().Post("login/firebase", "{ broken"));
        Assert.Equal((400, "error"), await server.Stranger().Get("api/nowhere"));

        foreach (string route in new[] { "status", "meta/all", "items", "items?type=unit", "slots", "meta/techs" })
        {
            var (status, text) = await server.Stranger().Get("api/public/" + route);
            Assert.Equal(200, status);
            using var json = JsonDocument.Parse(text);
            // An array must hold at least one element, and any other answer must be longer than
            // two characters, so a bare {} fails. The route is the message that tells which one it
            // was.
            Assert.True(json.RootElement.ValueKind == JsonValueKind.Array ? json.RootElement.GetArrayLength() > 0 : text.Length > 2, route);
        }
        using var response = await server.Stranger().Http.GetAsync("api/public/status");
        // NonValidated gives the header as it was sent, without parsing it as a product name and
        // version.
        Assert.Equal(["velmor:1.2.65"], response.Headers.NonValidated["Server"]);
    }

    [Fact]
    public async Task Clients_stay_where_they_are_unless_the_server_has_an_address_of_its_own()
    {
        await using (var server = await TestServer.Start())
            Assert.Contains("\"versions\":[]", (await server.Stranger().Get("api/public/status")).Text);
        await using (var server = await TestServer.Start(change: options => options with { PublicAddress = "https://velmor.example/" }))
            Assert.Contains("\"server\":\"https://velmor.example/\"", (await server.Stranger().Get("api/public/status")).Text);
    }

    [Fact]
    public async Task A_session_ends_with_its_time_and_at_once_when_many_newer_ones_are_opened()
    {
        await using var server = await TestServer.Start();
        var first = await server.SignIn("device");
        Assert.Equal(200, (await first.Get("api/user")).Status);
        // Twenty newer sessions push the first one out, though only twenty seconds have passed and
        // its time is far from over.
        await SignInOften();
        Assert.Equal((401, "error"), await first.Get("api/user"));

        // These were opened while the clock ran a year ahead; the next one must not count as older.
        server.Clock.Advance(TimeSpan.FromDays(365));
        await SignInOften();
        // Advance can't go backwards, so the clock is put back with AdjustTime.
        server.Clock.AdjustTime(server.Clock.Start);
        var last = await server.SignIn("device");
        Assert.Equal(200, (await last.Get("api/user")).Status);

        server.Clock.Advance(TimeSpan.FromDays(61));
        Assert.Equal((401, "error"), await last.Get("api/user"));

        async Task SignInOften()
        {
            for (int i = 0; i < 20; i++)
            {
                // One second between sign-ins gives each session its own age, so it is clear which
                // is the oldest.
                server.Clock.Advance(TimeSpan.FromSeconds(1));
                await server.SignIn("device");
            }
        }
    }

    [Fact]
    public async Task One_address_brings_so_many_newcomers_in_an_hour()
    {
        await using var server = await TestServer.Start();
        // All 500 must get in although they arrive in parallel, so the limit may not strike too
        // early when requests are counted side by side.
        await Parallel.ForAsync(0, 500, async (i, _) => Assert.Equal(200, await Come($"{i}")));
        // Only newcomers count: the 501st code is refused, while "7", which already has an
        // account, still signs in.
        Assert.Equal((400, 200), (await Come("one more"), await Come("7")));
        server.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(200, await Come("one more"));

        async Task<int> Come(string code) => (await server.Stranger().Post("login/firebase", new { code })).Status;
    }

    [Fact]
    public async Task An_account_has_so_many_identities()
    {
        await using var server = await TestServer.Start();
        string token = (await server.SignIn("device")).Token;
        // The device is the first identity, so the codes 1 to 49 fill the account up to 50.
        for (int i = 1; i < 50; i++)
        {
            var (status, text) = await server.Stranger().Post("login/google", new { code = $"{i}", JWT = token });
            Assert.Equal(200, status);
            // Each answer brings a token, and the next link is made with that one.
            token = GameJson.Read<SignInAnswer>(text).jwt;
        }
        Assert.Equal((400, "error"), await server.Stranger().Post("login/google", new { code = "50", JWT = token }));
        // Code "7" is linked already and takes no new place, so it works on a full account too.
        Assert.Equal(200, (await server.Stranger().Post("login/google", new { code = "7", JWT = token })).Status);
    }
}
