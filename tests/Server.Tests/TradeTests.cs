using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class TradeTests
{
    private readonly TestVillage _village = new();

    [Fact]
    public void A_ship_carries_home_what_was_bought_on_the_market()
    {
        _village.Player.Rubies = 50;
        Ships.Buy(_village.At(0), 1, rubies: true);
        Assert.Throws<Refusal>(() => Ships.Buy(_village.At(0), 1, rubies: false));
        var offer = Market.Search(_village.At(0), 211, limit: 20, offset: 0).First();
        Assert.Throws<Refusal>(() => Market.Buy(_village.At(0), offer.Id, 2, dock: 1));

        Ships.Send(_village.At(0), 1);
        Assert.Throws<Refusal>(() => Ships.Send(_village.At(59), 1));
        Market.Buy(_village.At(60), offer.Id, 2, dock: 1);
        Assert.Equal(offer.Amount - 2, Market.Search(_village.At(60), 211, 20, 0).First(left => left.Id == offer.Id).Amount);
        Ships.Send(_village.At(60), 1);
        Assert.Throws<Refusal>(() => Ships.Unload(_village.At(119), 1, null));
        var ship = Ships.Unload(_village.At(120), 1, null);

        Assert.Empty(ship.Cargo);
        Assert.Equal((0, 2, 300 - 2 * offer.Price, 1), (_village.Player.Rubies, _village.Player.Items[211], _village.Player.Items[3001], _village.Player.Counters[11013]));
    }

    [Theory]
    [InlineData(2, 260)] // 10 pieces, 26 seconds each
    [InlineData(4, 4160)]
    public void Merchants_buy_cheap_goods_sooner(int price, int soldOut)
    {
        Market.Sell(_village.At(0), 101, 10, price);
        Assert.Throws<Refusal>(() => Market.Sell(_village.At(0), 101, 1, price));
        Assert.Single(_village.At(soldOut - 1).Player.Stall.Listings);
        Assert.Empty(_village.At(soldOut).Player.Stall.Listings);
        Assert.Equal((10 * price, 1), (_village.Player.Stall.Gold, _village.Player.Counters[11012]));

        Market.CollectGold(_village.At(soldOut), int.MaxValue);
        Assert.Equal((300 + 10 * price, 0), (_village.Player.Items[3001], _village.Player.Stall.Gold));
    }

    [Fact]
    public void A_listing_gets_a_higher_number_with_its_new_price_and_can_be_taken_back()
    {
        Market.Sell(_village.At(0), 101, 4, 5);
        Market.Sell(_village.At(0), 101, 4, 5);
        Market.Reprice(_village.At(0), 1, 6);
        Assert.Equal([2, 3], _village.Player.Stall.Listings.Select(listing => listing.Id));
        Assert.Throws<Refusal>(() => Market.Reprice(_village.At(0), 3, 11));
        Market.Withdraw(_village.At(0), 3, dock: -1);
        Assert.Equal(6, _village.Player.Items[101]);
    }

    [Fact]
    public void The_trader_has_a_purse_and_a_stock_of_his_own()
    {
        var visit = Trader.Visit(_village.At(0));
        var offer = visit.Goods.First(offer => offer.Item == 102);
        Assert.Equal("Not in stock", Trader.SellToPlayer(_village.At(0), 102, offer.Amount + 1));
        Assert.Equal("ok", Trader.SellToPlayer(_village.At(0), 102, offer.Amount));
        Assert.Equal("Not in stock", Trader.SellToPlayer(_village.At(7000), 102, 1));
        _village.Player.Items[101] = 40;
        Assert.Equal("Insufficient storage space", Trader.SellToPlayer(_village.At(0), 211, 1));
        int gold = visit.Gold;
        Assert.Equal("ok", Trader.BuyFromPlayer(_village.At(0), 101, 10));
        Assert.Equal(gold - 10, visit.Gold);
        Assert.Throws<Refusal>(() => Trader.SellToPlayer(_village.At(7200), 101, 1));
        Assert.NotSame(visit, Trader.Visit(_village.At(10800)));
    }

    [Fact]
    public async Task Ship_and_market_answer_in_the_forms_that_clients_read()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3001, amount = 5000 });
        var (_, ship) = await player.Post("api/village/ship/create", new { village_id = player.Village, slot_id = 1, id = 1, rubies = false });
        Assert.Contains("\"dock\":1,\"status\":\"docked\",\"location\":\"village\"", ship);

        await player.Post("api/village/ship/load", $$"""{"village_id":{{player.Village}},"slot_id":1,"items":[{"id":101,"price":0,"amount":4}]}""");
        var (_, hold) = await player.Post("api/village/ship/storage", new { village_id = player.Village, slot_id = 1 });
        Assert.EndsWith("\"sum\":4,\"capacity\":50,\"data\":{\"101\":{\"id\":101,\"amount\":4}}}", hold);

        var goods = new[] { new { Item = new { id = 101, amount = 3, price = 2 } } };
        var (_, listings) = await player.Post("api/user/market/sell", new { village_id = player.Village, slot_id = 1, market_items = goods });
        Assert.Equal("""[{"id":1,"item":{"id":101,"price":2,"amount":3}}]""", listings);
        Assert.Contains("\"1\":{\"id\":1,\"dock\":1", (await player.Get($"api/village/{player.Village}")).Text);
    }
}
