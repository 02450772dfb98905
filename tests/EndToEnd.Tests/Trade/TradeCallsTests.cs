using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.EndToEnd.Tests;

/// <summary>Ship and market by the calls of the game itself.</summary>
public sealed class TradeCallsTests : GameWithServer
{
    private const int Wheat = 101, Flour = 221;

    [Fact]
    public void A_ship_is_bought_takes_goods_to_the_market_and_comes_home_with_others()
    {
        SignIn();
        Wait(HttpClient.InsertReward(EntityIds.Rubies, 50));
        Wait(HttpClient.InsertReward(Wheat, 20));
        Synchronise();
        int wheat = Held(Wheat), flour = Held(Flour), gold = Held(EntityIds.Gold);

        Assert.Equal((1, 1, "docked", "village"), Describe(HttpClient.CreateShip(1, 1, true)));
        for (int i = 0; i < 10; i++)
            Assert.Contains("storage_village_id_slot_id_type_id_sslot_id_key", Good(HttpClient.CreateShipUnitSlot(1, 13101 + i, i < 8 ? 1 : 2)));
        Good(HttpClient.GetShipUnitSlot(13101, 1));

        var listing = Listings(HttpClient.UserMarketSell(1, """[{"Item":{"id":101,"amount":5,"price":3}}]""")).Single();
        var dearer = Listings(HttpClient.UserMarketUpdatePrice($$$"""[ {"id":{{{listing.id}}},"Item":{"price":4}} ]""")).Single();
        Assert.True(dearer.id > listing.id);
        Assert.Equal((Wheat, 5, 4), (dearer.item.id, dearer.item.amount, dearer.item.price));
        Synchronise();
        Assert.Equal(wheat - 5, Held(Wheat));

        Assert.Equal((1, 1, "traveling", "market"), Describe(HttpClient.SendShip(1)));
        ServerClock.Advance(TimeSpan.FromSeconds(ShipRules.TripSeconds));
        Assert.Equal((1, 1, "docked", "market"), Describe(HttpClient.RefreshShip(1)));
        var offer = Listings(HttpClient.UserMarketSearch(Flour, 20, 0))[0];
        Good(HttpClient.UserMarketBuy(1, $$$"""[{"id":{{{offer.id}}},"Item":{"id":221,"amount":2}}]"""));
        Good(HttpClient.UserMarketRemove(-1, $$$"""[{"id":{{{dearer.id}}}}]"""));

        Good(HttpClient.SendShip(1));
        ServerClock.Advance(TimeSpan.FromDays(2));
        Assert.Contains("\"sum\":2,", Good(HttpClient.GetShipStorage(1)));
        Assert.Contains("\"sum\":0,", Good(HttpClient.ShipVillageUnload(1)));
        Good(HttpClient.UserMarketGoldTransfer(0));
        Synchronise();
        Assert.Equal((wheat, flour + 2, gold - 2 * offer.item.price), (Held(Wheat), Held(Flour), Held(EntityIds.Gold)));
    }

    private static int Held(int id) => PlayerData.GetValueForID(id);

    private static string Good(Task<string?> call)
    {
        string answer = Wait(call) ?? "";
        Assert.NotEqual("", answer);
        Assert.DoesNotContain("error", answer);
        return answer;
    }

    private static MarketItems[] Listings(Task<string?> call) => GameJson.Read<MarketItems[]>(Good(call));

    private static (int, int, string, string) Describe(Task<string?> call)
    {
        var ship = GameJson.Read<BulkShips>(Good(call));
        return (ship.id, ship.dock, ship.status, ship.location);
    }
}
