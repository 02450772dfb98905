/*
 * Checks that a statue is paid for once however often it is bought, and refused when the shards
 * don't suffice.
 */
using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class StatueTests
{
    private const int Statue = 3384;

    [Fact]
    public void A_statue_takes_its_shards_once_and_is_never_given_away()
    {
        var village = new TestVillage();
        village.Player.Items[EntityIds.ChocolateShards] = 99;
        int price = village.At(0).Item(Statue).price;
        // A price of at least 50 leaves at most 49 of the 99 shards, too few for the purchase that
        // must fail below.
        Assert.InRange(price, 50, 99);

        Shop.BuyToken(village.At(0), Statue, 1);
        Shop.BuyToken(village.At(0), Statue, 1);
        Assert.Equal((1, 99 - price), (village.Player.Items[Statue], village.Player.Items[EntityIds.ChocolateShards]));

        village.Player.Items.Remove(Statue);
        Assert.Throws<Refusal>(() => Shop.BuyToken(village.At(0), Statue, 1));
        Assert.False(village.Player.Items.ContainsKey(Statue));
    }
}
