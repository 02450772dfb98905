/*
 * Checks over HTTP that a request which is refused, repeated, sent at the same moment as others or
 * cut off by a crash leaves a player with exactly what he should have. Each test starts its own
 * TestServer, signs in one or two players and compares answers and the Bulk state before and
 * after. A refusal is the pair (400, "error"), the same for whatever reason, so these tests can't
 * tell from the answer why something was refused. A new player begins with 300 of item 3001 and 10
 * of item 101, which many of the amounts build on.
 */
using System.Text.Json;
using Velmor.Rules;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

/// <summary>Nobody gains or loses anything by what goes wrong between client and server.</summary>
public class SafetyTests
{
    /// <summary>
    /// Each case is a route and the members of its body. Some break a plain rule, such as spending
    /// 301 of 300 or a negative amount; some don't fit the type, such as 1.5, a number in quotes or
    /// one too large for an int. Lists are refused as a whole: 10 of 3001 could be paid, but 11 of
    /// 101 can't, so neither is taken. Twice 200 of 3001 must be added up before it is compared
    /// with the 300 there are.
    /// </summary>
    [Theory]
    [InlineData("village/spend_item", """ "id":3001,"amount":301 """)]
    [InlineData("village/spend_item", """ "id":3001,"amount":-5 """)]
    [InlineData("village/spend_item", """ "id":3001,"amount":99999999999 """)]
    [InlineData("village/spend_item", """ "id":3001,"amount":1.5 """)]
    [InlineData("village/spend_item", """ "id":"3001","amount":1 """)]
    [InlineData("village/spend_item", """ "id":3001 """)]
    [InlineData("village/spend_items", """ "items":[{"id":3001,"amount":10},{"id":101,"amount":11}] """)]
    [InlineData("village/spend_items", """ "items":[{"id":3001,"amount":200},{"id":3001,"amount":200}] """)]
    [InlineData("village/spend_items", """ "items":[null] """)]
    [InlineData("village/insert_reward", """ "id":1001,"amount":1 """)]
    [InlineData("village/insert_reward", """ "id":-7,"amount":1 """)]
    [InlineData("village/insert_reward", """ "id":12000,"amount":1 """)]
    [InlineData("village/insert_rewards", """ "items":[{"id":3001,"amount":2147483647}] """)]
    [InlineData("village/insert_rewards", """ "items":[{"id":101,"amount":5},{"id":9501,"amount":1}] """)]
    [InlineData("village/insert_item", """ "id":103,"amount":1 """)]
    [InlineData("village/insert_item", """ "id":2999,"amount":1 """)]
    [InlineData("village/insert_item", """ "id":7999,"amount":1 """)]
    [InlineData("village/building/create", """ "location":5002,"id":1004,"rubies":false """)]
    [InlineData("village/building/create", """ "location":5008,"id":1004,"rubies":false """)]
    [InlineData("village/building/create", """ "location":5001,"id":1001,"rubies":true """)]
    [InlineData("village/building/create", """ "location":5007,"id":1002,"rubies":false """)]
    [InlineData("village/building/upgrade", """ "location":5005,"id":1015,"rubies":false """)]
    [InlineData("village/building/upgrade", """ "location":5001,"id":1002,"rubies":false """)]
    [InlineData("village/building/upgrade", """ "location":5004,"id":1020,"rubies":false """)]
    [InlineData("village/building/research", """ "location":5014,"id":7002 """)]
    [InlineData("village/building/research", """ "location":5014,"id":7401 """)]
    [InlineData("village/building/make_item", """ "action":"produce","id":2501,"location":5005,"multiplier":6,"rubies":false """)]
    [InlineData("village/building/make_item", """ "action":"produce","id":2501,"location":5005,"multiplier":-1,"rubies":true """)]
    [InlineData("village/building/make_item", """ "action":"produce","id":2005,"location":5005,"multiplier":1,"rubies":false """)]
    [InlineData("village/building/speedup", """ "location":5001,"id":3102 """)]
    [InlineData("village/building/rubies", """ "location":5001,"multiplies":1 """)]
    [InlineData("village/unitslot/additem", """ "location":13001,"item_id":6101,"amount":4 """)]
    [InlineData("village/unitslot/additem", """ "location":13100,"item_id":3510,"amount":1 """)]
    [InlineData("village/unitslot/additem", """ "location":13049,"item_id":6101,"amount":1 """)]
    [InlineData("village/ship/create", """ "slot_id":1,"id":1,"rubies":true """)]
    [InlineData("village/ship/send", """ "slot_id":1 """)]
    [InlineData("user/market/sell", """ "slot_id":1,"market_items":[{"Item":{"id":101,"amount":4,"price":2}},{"Item":{"id":101,"amount":7,"price":2}}] """)]
    [InlineData("user/market/sell", """ "slot_id":1,"market_items":[{"Item":null}] """)]
    [InlineData("user/market/buy", """ "slot_id":1,"market_items":[{"id":7}] """)]
    [InlineData("user/market/transfer_gold", """ "amount":-5 """)]
    [InlineData("user/buy_token", """ "id":3001,"amount":1 """)]
    [InlineData("user/buy_token", """ "id":3499,"amount":1 """)]
    [InlineData("user/buy_token", """ "id":999,"amount":1 """)]
    [InlineData("user/buy_speedup", """ "id":3102,"amount":2000000000 """)]
    [InlineData("user/add_xp", """ "amount":-1 """)]
    [InlineData("user/add_skill", """ "id":4205,"points":0 """)]
    [InlineData("user/add_skill_points", """ "id":4434,"points":3 """)]
    [InlineData("user/skill_levelup", """ "id":4434 """)]
    [InlineData("user/quest_end", """ "id":10001 """)]
    [InlineData("user/insert_quest", """ "data":"{\"10001\":{\"status\":\"collected\"}}" """)]
    [InlineData("user/insert_fight", """ "data":"{\"3001\":{\"ID\":3001,\"Amount\":9}}" """)]
    [InlineData("user/insert_fight", """ "data":"{\"9501\":null}" """)]
    [InlineData("user/insert_fight", """ "data":"[[[" """)]
    [InlineData("user/deck_update", """ "id":"Deck_0","value":{"units":{"3001":{"id":3001,"level":1},"6101":null}} """)]
    [InlineData("user/deck_update", """ "id":"Deck_0","value":{"units":{"6499":{"id":6499,"level":1}}} """)]
    [InlineData("user/deck_update", """ "id":"Deck_0","value":null """)]
    [InlineData("user/trader/buy", """ "items":"[{\"id\":101},null]" """)]
    [InlineData("user/trader/buy", """ "items":"\ud83d" """)]
    [InlineData("village/unlock_slots", """ "id":1,"slots":[5006] """)]
    [InlineData("user/update_name", """ "name":"ab" """)]
    [InlineData("user/update_name", """ "name":"General Green" """)]
    [InlineData("user/update_name", """ "name":"half \ud83d" """)]
    [InlineData("user/update_name", """ "name":"Ana","\ud83d":1 """)]
    [InlineData("user/update_name", """ "name":"twenty characters!!!" """)]
    public async Task What_is_refused_changes_nothing(string route, string members)
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        // The whole state is compared as text, so a change anywhere in it shows, and not just in
        // the goods the request names.
        string before = GameJson.Write(await player.Bulk());

        // The village id goes along on all routes, also on those under user, so that a case has to
        // fail for its own members and not for a missing village.
        var answer = await player.Post("api/" + route, $$"""{"village_id":{{player.Village}},{{members}}}""");

        Assert.Equal((400, "error"), answer);
        // The refusal alone would not be enough: a list might have been worked off halfway before
        // its bad entry was found.
        Assert.Equal(before, GameJson.Write(await player.Bulk()));
    }

    [Fact]
    public async Task Two_servers_never_share_their_players()
    {
        await using var server = await TestServer.Start();
        // The first server is still running and holds the folder, so the second must fail while it
        // starts and not at its first write. The message has to name the file, so that whoever
        // runs the server knows what is in use.
        var failure = await Assert.ThrowsAsync<StorageFault>(() => TestServer.Start(server.Folder));
        Assert.Contains("players.db", failure.Message);
    }

    [Fact]
    public async Task Another_players_village_is_out_of_reach()
    {
        await using var server = await TestServer.Start();
        // Both are properly signed in, so the refusals below come from the village belonging to
        // somebody else and not from a missing session.
        var (thief, victim) = (await server.SignIn("thief"), await server.SignIn("victim"));
        // Reading, giving, fetching by address and deleting are tried in turn, because each route
        // takes the village id in its own way and has to check its owner.
        Assert.Equal((400, "error"), await thief.Post("api/bulk2", new { village_id = victim.Village }));
        Assert.Equal((400, "error"), await thief.Post("api/village/insert_reward", new { village_id = victim.Village, id = 3001, amount = 5 }));
        Assert.Equal((400, "error"), await thief.Get($"api/village/{victim.Village}"));
        Assert.Equal((400, "error"), await thief.Send(HttpMethod.Delete, "api/villages/delete", $$"""{"id":{{victim.Village}}}""", null));
    }

    [Fact]
    public async Task Requests_at_the_same_moment_spend_each_coin_once()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        // The thirty requests are started without waiting for one another, so they meet at the
        // server. If two of them read the same balance before either wrote, more than twelve would
        // succeed.
        var answers = await Task.WhenAll(Enumerable.Range(0, 30).Select(_ =>
            player.Post("api/village/spend_item", new { village_id = player.Village, id = 3001, amount = 25 })));
        // 30 * 25 would be 750, but there are 300, so exactly 300 / 25 = 12 can be paid and the
        // other 18 are refused.
        Assert.Equal(12, answers.Count(answer => answer.Status == 200));
        // Goods that are used up disappear from the storage; they don't stay there with an amount
        // of 0.
        Assert.DoesNotContain(3001, (await player.Bulk()).storage[2].data.Keys);
    }

    [Fact]
    public async Task A_crash_loses_no_answered_change_and_no_answer()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        var order = new { action = "produce", village_id = player.Village, id = 2501, location = 5005, multiplier = 2, rubies = false };
        // The last argument names the request. Sent again under the same name, the order isn't
        // carried out a second time but gets the answer of the first.
        var answer = await player.Post("api/village/building/make_item", order, "request-1");
        var repeated = await player.Post("api/village/building/make_item", order, "request-1");

        // The files as a killed process leaves them behind.
        string copy = Directory.CreateTempSubdirectory("velmor-crash-").FullName;
        // The first server is neither stopped nor asked to save, so the copy holds just what had
        // reached the files when the answers went out. Subfolders are not copied.
        foreach (string file in Directory.GetFiles(server.Folder))
            File.Copy(file, Path.Combine(copy, Path.GetFileName(file)));
        // The restarted server shares the clock, so no time passes between the two and the work is
        // still unfinished when it is looked at.
        await using var restarted = await TestServer.Start(copy, server.Clock);
        // Keeps the sign-in and the village of the player and changes just the connection, so the
        // session has to survive the crash as well.
        var returned = player with { Http = restarted.Stranger().Http };

        Assert.Equal(200, answer.Status);
        Assert.Equal(answer, repeated);
        // The new process never saw this request, so the answer must have been stored together
        // with the change. If just the change were stored, a client that asks again would be
        // refused or would pay twice.
        Assert.Equal(answer, await returned.Post("api/village/building/make_item", order, "request-1"));
        // Under a new name the same order counts as a new one and is refused, which shows that the
        // line above was answered from what was stored.
        Assert.Equal((400, "error"), await returned.Post("api/village/building/make_item", order, "request-2"));
        var bulk = await returned.Bulk();
        // Two items at one of 101 each leave 10 - 2 = 8. Had one of the repeats been carried out
        // too, less would be left.
        Assert.Equal(8, bulk.storage[0].data[101].amount);
        // The multiplier of 2 makes two entries in the building's work, and after three answers to
        // the same request there are still no more than these.
        Assert.Equal(2, JsonSerializer.SerializeToNode(bulk.Village.buildings[5005].work_items)!.AsArray().Count);
    }
}
