/*
 * Tests the chests of the underground fights, which are bought as tokens and open only for enough
 * stars. One test works on the domain classes and sets the stars through Fights.Reach; the other
 * goes over HTTP and shows that stars claimed by a client count only if PaysOnTrust is set.
 */
using System.Text.Json;
using Velmor.Rules.Underground;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public sealed class CellarTests
{
    /// <summary>
    /// Stars add up over the fights: 4 * 3 = 12 are too few for chest 3480 and 5 * 3 = 15 are
    /// enough. The last row shows that a fight reported with 99 stars does not make up for fights
    /// that were not won.
    /// </summary>
    [Theory]
    [InlineData(4, 3, 3480, false)]
    [InlineData(5, 3, 3480, true)]
    [InlineData(15, 1, 3481, false)]
    [InlineData(15, 3, 3482, true)]
    [InlineData(5, 99, 3481, false)]
    public void A_chest_opens_once_for_whoever_has_the_stars(int fights, int stars, int token, bool opens)
    {
        var village = new TestVillage();
        foreach (int fight in UndergroundSeries.One.Fights.Take(fights))
            Fights.Reach(village.At(0), fight, stars, 6);
        var turn = village.At(0);
        // One unit from the chest's contents serves as the probe for whether it was opened.
        int unit = UndergroundSeries.OfChest(token)!.Value.Chest.Contents[1].Id, before = turn.Amount(unit);
        if (!opens)
        {
            Assert.Throws<Refusal>(() => Shop.BuyToken(turn, token, 1));
            return;
        }
        Shop.BuyToken(turn, token, 1);
        int after = turn.Amount(unit);
        // Buying an opened chest again is not refused, but adds nothing.
        Shop.BuyToken(turn, token, 1);
        Assert.True(after > before);
        Assert.Equal(after, turn.Amount(unit));
    }

    [Theory]
    [InlineData(false, 400)]
    [InlineData(true, 200)]
    public async Task Only_a_trusting_server_opens_chests_for_stars_that_a_client_claims(bool trusts, int status)
    {
        await using var server = await TestServer.Start(change: options => options with { PaysOnTrust = trusts });
        var player = await server.SignIn("device");
        var claimed = UndergroundSeries.One.Fights.ToDictionary(fight => fight, fight => new { ID = fight, Amount = 3, fightType = 6 });
        // The claimed fights travel as JSON text inside the JSON body, hence the separate
        // serializing.
        await player.Post("api/user/insert_fight", new { data = JsonSerializer.Serialize(claimed) });
        foreach (var chest in UndergroundSeries.One.Chests)
            Assert.Equal(status, (await player.Post("api/user/buy_token", new { village_id = player.Village, id = chest.Token, amount = 1 })).Status);
    }
}
