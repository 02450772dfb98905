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
        string[] routes = ["api/clan/get", "api/clan/user/add", "api/clan/market_buy", "api/user/building_apply_skill", "api/user/ship_apply_skill", "api/village/storage", "api/village/storage_insert", "api/village/pirates/schedule"];
        foreach (string route in routes)
            Assert.Equal((route, expected), (route, (await player.Post(route, new { village_id = player.Village, arrival = 1, departure = 100 })).Status));
        Assert.Equal(expected, (await player.Get($"api/village/{player.Village}/unitslot/all")).Status);
    }
}
