using Velmor.Rules;
using Velmor.Rules.Definitions;

namespace Velmor.Server.Tests;

public class DeveloperRouteTests
{
    [Theory]
    [InlineData(true, 200)]
    [InlineData(false, 400)]
    public async Task Only_a_server_for_development_knows_what_developers_call(bool isForDevelopment, int expected)
    {
        await using var server = await TestServer.Start(change: options => options with { PaysOnTrust = isForDevelopment });
        var player = await server.SignIn("a");
        string[] routes = ["api/clan/get", "api/clan/user/add", "api/clan/market_buy", "api/user/building_apply_skill",
            "api/user/ship_apply_skill", "api/village/storage", "api/village/storage_insert", "api/village/pirates/schedule"];
        foreach (string route in routes)
            Assert.Equal((route, expected), (route, (await player.Post(route, new { village_id = player.Village, arrival = 1, departure = 100 })).Status));
        var victim = await server.SignIn("b");
        object attack = new { attacker_village_id = player.Village, target_village_id = victim.Village, key = "", target_defeated = true };
        Assert.Equal(expected, (await player.Post("api/pvp/village/attack_start", attack)).Status);
        foreach (string route in new[] { "village/attack_result", "ship/attack_start", "ship/attack_result" })
            Assert.Equal((400, "error"), await player.Post($"api/pvp/{route}", attack));
        Assert.Equal(expected, (await player.Get($"api/village/{player.Village}/unitslot/all")).Status);
    }

    [Fact]
    public async Task A_product_a_recipe_and_a_building_lead_to_each_other()
    {
        await using var server = await TestServer.Start();
        var developer = server.Stranger();
        var recipe = (await Ask<Recipe[]>("meta/recipes"))[0];
        var maker = (await Ask<Building_Config[]>($"buildings/item/{recipe.product.id}"))[0];
        Assert.Contains(await Ask<Recipe[]>($"recipes/item/{recipe.product.id}"), found => found.id == recipe.id);
        Assert.Contains(await Ask<Recipe[]>($"recipes/building/{maker.id}"), found => found.id == recipe.id);
        Assert.Contains(await Ask<ItemObject[]>($"items/building/{maker.id}"), found => found.id == recipe.product.id);
        Assert.Equal((400, "error"), await developer.Get("api/public/recipes/building/1"));

        async Task<T> Ask<T>(string route) => GameJson.Read<T>((await developer.Get("api/public/" + route)).Text);
    }
}
