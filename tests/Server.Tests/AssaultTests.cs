/*
 * Plays raids on villages and ships through the server's own routes, with one client as robber and
 * another as victim. A raid starts with attack_start, which hands out a key, and ends with
 * attack_result, which needs that key and a minimum time in between. The tests move the server's
 * clock by hand to pass that time. Afterwards they look at both sides: the loot the robber is
 * given, and the goods and letters the victim finds.
 */
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;

namespace Velmor.Server.Tests;

/// <summary>Attacks of one player on another, over HTTP.</summary>
public sealed class AssaultTests
{
    private const int Bread = 211, Onions = 6101, Guarded = 13008, Rubies = 3002;

    [Fact]
    public async Task A_village_is_robbed_once_a_key_and_told_of_it()
    {
        await using var server = await TestServer.Start();
        var (robber, victim) = (await server.SignIn("robber"), await server.SignIn("victim"));
        // The victim needs goods worth taking and a unit on guard, since the scout's report below
        // is checked for both.
        foreach (int id in new[] { Bread, Onions })
            await victim.Post("api/village/insert_reward", new { village_id = victim.Village, id, amount = 5000 });
        await victim.Post("api/village/unitslot/additem", new { village_id = victim.Village, location = Guarded, item_id = Onions, amount = 1 });

        var listed = GameJson.Read<VillageMapSingle[]>(
            (await robber.Post("api/pvp/village/map", new { min_level = 0, max_level = 99, limit = 10, offset = 0, timestamp = 0 })).Text);
        // The robber's own village must not be among the targets, so the victim's is the only one
        // listed.
        Assert.Equal(victim.Village, Assert.Single(listed).id);
        var scouted = GameJson.Read<ScoutResult>((await robber.Post("api/pvp/village/scout", Body(robber, victim.Village))).Text);
        Assert.Equal((Onions, 5000), (Assert.Single(scouted.deck[ScoutResult.Defence].units!).Key, scouted.storage[0][Bread].amount));

        Assert.Equal(400, (await robber.Post("api/pvp/village/attack_start", Body(robber, robber.Village))).Status);
        // Here the robber names the victim's village as the attacker, which is refused because he
        // may only attack from his own.
        Assert.Equal(400, (await robber.Post("api/pvp/village/attack_start", Body(victim, victim.Village))).Status);
        // No attack has been started yet, so there is no key that a report could match.
        Assert.Equal(400, (await Report(robber, victim, "guessed")).Status);

        // A raid can bring nothing by chance.
        BulkStorageData[] loot = [];
        while (loot.Length == 0)
        {
            // Each round needs a new key, since a key is used up by the report that is accepted.
            string key = GameJson.Read<ControllJSON>((await robber.Post("api/pvp/village/attack_start", Body(robber, victim.Village))).Text).key;
            // The right key is refused while too little time has passed, and stays good: the same
            // key is accepted once the clock has moved.
            Assert.Equal(400, (await Report(robber, victim, key)).Status);
            server.Clock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds));
            // A wrong key is refused even after the wait, and does not spoil the right one.
            Assert.Equal(400, (await Report(robber, victim, "guessed")).Status);
            var (status, text) = await Report(robber, victim, key);
            Assert.Equal(200, status);
            loot = GameJson.Read<BulkStorageData[]>(text);
            // The same report sent twice must not pay twice.
            Assert.Equal(400, (await Report(robber, victim, key)).Status);
        }
        // The report claims 9999 of item 3002. A total below 1000 shows that the server works out
        // the loot itself and does not take the client's figure.
        Assert.True(loot.Sum(goods => goods.amount) < 1000);
        var told = (await victim.Bulk()).raid_result;
        // Compared as JSON text, so that contents count and not whether the arrays are the same
        // objects.
        Assert.Equal(GameJson.Write(loot), GameJson.Write(told.loot));
        // No answer is sure to be heard: the letter comes until it is confirmed.
        long letter = 0;
        // The second round shows that fetching a letter does not remove it; only the post to
        // received does.
        for (int i = 0; i < 2; i++)
        {
            var (id, text) = Assert.Single(GameJson.Read<Dictionary<long, string>>((await victim.Get("api/user/messages")).Text));
            Assert.Contains("fight_report", text);
            letter = id;
        }
        await victim.Post("api/user/received", new { ids = new[] { letter } });
        Assert.Equal("{}", (await victim.Get("api/user/messages")).Text);
        // A raid that brought loot bars the robber from starting another on this village straight
        // away, whereas one that brought nothing let the loop go on.
        Assert.Equal(400, (await robber.Post("api/pvp/village/attack_start", Body(robber, victim.Village))).Status);
    }

    [Fact]
    public async Task A_robbed_ship_loses_half_its_cargo_and_the_letter_names_it()
    {
        await using var server = await TestServer.Start();
        var (robber, victim) = (await server.SignIn("robber"), await server.SignIn("victim"));
        // The rubies pay for the ship, the bread becomes its cargo.
        foreach (int id in new[] { Bread, Rubies })
            await victim.Post("api/village/insert_reward", new { village_id = victim.Village, id, amount = 100 });
        Assert.Equal(200, (await victim.Post("api/village/ship/create", new { village_id = victim.Village, slot_id = 1, id = 1, rubies = true })).Status);
        var load = new { village_id = victim.Village, slot_id = 1, items = new[] { new { id = Bread, amount = 30 } } };
        Assert.Equal(200, (await victim.Post("api/village/ship/load", load)).Status);

        // A ship is addressed by its village and slot in one number: village 12 with slot 1 gives
        // 121.
        int ship_id = victim.Village * 10 + 1;
        string key = GameJson.Read<ControllJSON>(
            (await robber.Post("api/pvp/ship/attack_start", new { attacker_village_id = robber.Village, ship_id })).Text).key;
        server.Clock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds));
        var result = await robber.Post("api/pvp/ship/attack_result", new { attacker_village_id = robber.Village, ship_id, key, target_defeated = true });
        // Of the 30 loaves on board 15 go to the robber, and the next check finds the other 15
        // still on the ship.
        Assert.Equal((Bread, 15), GameJson.Read<BulkStorageData[]>(result.Text).Select(static goods => (goods.id, goods.amount)).Single());
        Assert.Equal(15, (await victim.Bulk()).Village.ships[1].items.Single().amount);
        // Each letter is itself JSON inside a JSON string, so it is read a second time. Letters of
        // other types may lie beside the fight report and are passed over.
        var letters = GameJson.Read<Dictionary<string, string>>((await victim.Get("api/user/messages")).Text).Values.Select(GameJson.Read<EmailContentData>);
        Assert.Equal($"{ship_id}", letters.Single(static letter => letter.data["type"] == "fight_report").data["ship"]);
    }

    private static object Body(Client attacker, int village) => new { attacker_village_id = attacker.Village, target_village_id = village };

    /// <summary>
    /// Reports a victory with made-up loot, so each accepted report also shows that the loot field
    /// has no say.
    /// </summary>
    private static Task<(int Status, string Text)> Report(Client robber, Client victim, string key) => robber.Post("api/pvp/village/attack_result", new
    {
        attacker_village_id = robber.Village,
        target_village_id = victim.Village,
        target_defeated = true,
        key,
        loot = new[] { new { id = 3002, amount = 9999 } },
    });
}
