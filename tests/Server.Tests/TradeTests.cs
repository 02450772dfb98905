using Velmor.Rules.Entities;
using Velmor.Rules.Village;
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
        Assert.Equal(1, _village.Player.Items[TokenIds.TokenBuyShip]);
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
        Assert.Equal((0, 2, 300 - 2 * offer.Price, 1),
            (_village.Player.Rubies, _village.Player.Items[211], _village.Player.Items[3001], _village.Player.Counters[11013]));
    }

    [Fact]
    public void What_finds_no_room_ashore_stays_aboard()
    {
        _village.Player.Ships[1] = new Ship { Cargo = new() { [211] = 5 } };
        _village.Player.Items[101] = 37;
        var ship = Ships.Unload(_village.At(0), 1, null);
        Assert.Equal((3, 2), (_village.Player.Items[211], ship.Cargo[211]));
    }

    [Theory]
    [InlineData(0, 100)]
    [InlineData(1, 150)]
    [InlineData(8, 500)]
    public void Each_larger_hold_costs_more(int level, int rubies)
    {
        _village.Player.Ships[1] = new Ship { Level = level };
        _village.Player.Rubies = rubies;
        Assert.Equal(level + 1, Ships.Upgrade(_village.At(0), 1, rubies: true).Level);
        Assert.Equal(0, _village.Player.Rubies);
    }

    [Fact]
    public void A_listing_gets_a_higher_number_with_its_new_price_and_can_be_taken_back()
    {
        _village.Player.Ships[1] = new Ship();
        Market.Sell(_village.At(0), 1, 101, 4, 5);
        Market.Sell(_village.At(0), 1, 101, 4, 5);
        Market.Reprice(_village.At(0), 1, 6);
        Assert.Equal([2, 3], _village.Player.Stall.Listings.Select(listing => listing.Id));
        Assert.Throws<Refusal>(() => Market.Reprice(_village.At(0), 3, 11));
        Market.Withdraw(_village.At(0), 3, dock: -1);
        Assert.Equal(6, _village.Player.Items[101]);
    }

    [Fact]
    public void A_stall_has_room_for_ten_listings()
    {
        _village.Player.Ships[1] = new Ship();
        _village.Player.Items[101] = 20;
        for (int listing = 1; listing <= 10; listing++)
            Market.Sell(_village.At(0), 1, 101, 1, 5);
        Assert.Throws<Refusal>(() => Market.Sell(_village.At(0), 1, 101, 1, 5));
        Assert.Equal((10, 10), (_village.Player.Stall.Listings.Count, _village.Player.Items[101]));
    }

    [Fact]
    public void A_ship_leaves_home_with_an_empty_hold_and_goods_are_offered_only_while_it_lies_at_a_dock()
    {
        _village.Player.Ships[1] = new Ship();
        Ships.Load(_village.At(0), 1, [(101, 4)]);
        Assert.Throws<Refusal>(() => Ships.Send(_village.At(0), 1));
        Ships.Unload(_village.At(0), 1, null);
        int home = _village.Player.Items[101];
        Market.Sell(_village.At(0), 1, 101, 1, 2);
        Ships.Send(_village.At(0), 1);
        Assert.Throws<Refusal>(() => Market.Sell(_village.At(59), 1, 101, 1, 2));
        Market.Sell(_village.At(60), 1, 101, 1, 2);
        Assert.Equal(home - 2, _village.Player.Items[101]);
    }

    [Fact]
    public void The_trader_has_a_purse_and_a_stock_of_his_own()
    {
        _village.Player.Recipes.UnionWith([2004, 2006]);
        var visit = Trader.Visit(_village.At(0));
        var offer = visit.Goods.First(offer => offer.Item == 102);
        Assert.Equal("Not in stock", Trader.SellToPlayer(_village.At(0), 102, offer.Amount + 1));
        Assert.Equal("ok", Trader.SellToPlayer(_village.At(0), 102, offer.Amount));
        Assert.Equal("Not in stock", Trader.SellToPlayer(_village.At(7000), 102, 1));
        _village.Player.Items[101] = 40;
        Assert.Equal("Insufficient storage space", Trader.SellToPlayer(_village.At(0), 211, 1));
        _village.Player.Items[101] = 39 - offer.Amount;
        (int purse, _village.Player.Items[3001]) = (_village.Player.Items[3001], 0);
        Assert.Equal("Not enough gold", Trader.SellToPlayer(_village.At(0), 211, 1));
        _village.Player.Items[3001] = purse;
        Assert.Equal("ok", Trader.SellToPlayer(_village.At(0), 211, 1));
        Assert.Equal(40, _village.Player.Items.Where(static item => StoreRules.IsStored(item.Key)).Sum(static item => item.Value));
        int gold = visit.Gold;
        Assert.Equal("ok", Trader.BuyFromPlayer(_village.At(0), 101, 10));
        Assert.Equal(gold - 10, visit.Gold);
        visit.Gold = 1;
        Assert.Equal("Not enough gold", Trader.BuyFromPlayer(_village.At(0), 101, 2));
        Assert.Throws<Refusal>(() => Trader.SellToPlayer(_village.At(7200), 101, 1));
        Assert.NotSame(visit, Trader.Visit(_village.At(10800)));
    }

    [Fact]
    public async Task Ship_and_market_answer_in_the_forms_that_clients_read()
    {
        await using var server = await TestServer.Start();
        var player = await server.SignIn("device");
        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3002, amount = 50 });
        var (_, ship) = await player.Post("api/village/ship/create", new { village_id = player.Village, slot_id = 1, id = 1, rubies = true });
        Assert.Contains("\"status\":\"docked\",\"location\":\"village\"", ship);

        await player.Post("api/village/ship/load", $$"""{"village_id":{{player.Village}},"slot_id":1,"items":[{"id":101,"price":0,"amount":4}]}""");
        var (_, hold) = await player.Post("api/village/ship/storage", new { village_id = player.Village, slot_id = 1 });
        Assert.EndsWith("\"sum\":4,\"capacity\":50,\"data\":{\"101\":{\"id\":101,\"amount\":4}}}", hold);

        var goods = new[] { new { Item = new { id = 101, amount = 3, price = 2 } } };
        var (_, listings) = await player.Post("api/user/market/sell", new { village_id = player.Village, slot_id = 1, market_items = goods });
        Assert.Equal("""[{"id":1,"item":{"id":101,"price":2,"amount":3}}]""", listings);
        Assert.Contains("\"1\":{\"id\":1,\"dock\":1", (await player.Get($"api/village/{player.Village}")).Text);
    }

    [Fact]
    public async Task Nobody_buys_a_ship_behind_a_locked_harbour()
    {
        var server = await TestServer.Start();
        var player = await server.SignIn("device");
        await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3002, amount = 50 });
        await server.Stop();
        await using var strict = await TestServer.Start(server.Folder, server.Clock, static options => options with { PaysOnTrust = false });
        player = await strict.SignIn("device");
        var ship = new { village_id = player.Village, slot_id = 1, id = 1, rubies = true };
        Assert.Equal(400, (await player.Post("api/village/ship/create", ship)).Status);
    }

    [Fact]
    public async Task A_ship_sails_on_while_the_server_is_down_and_brings_home_what_another_player_sold()
    {
        var server = await TestServer.Start();
        var (seller, buyer) = (await WithShip("seller"), await WithShip("buyer"));
        await seller.Post("api/user/market/sell", Trade(seller, new { Item = new { id = 101, amount = 3, price = 1 } }));
        await Ship("send");
        await server.Stop();

        server.Clock.Advance(TimeSpan.FromDays(3));
        await using var again = await TestServer.Start(server.Folder, server.Clock);
        buyer = await again.SignIn("buyer");
        Assert.Contains("\"status\":\"docked\",\"location\":\"market\"", await Ship("refresh"));
        var (_, offers) = await buyer.Post("api/user/market/search", new { id = 101, limit = 20, offset = 0 });
        Assert.StartsWith("""[{"id":1,"item":{"id":101,"price":1,"amount":3}},""", offers);

        var goods = new { id = 1, Item = new { id = 101, amount = 3 } };
        // What the first half of a refused purchase has changed at the seller's is taken back, too.
        Assert.Equal(400, (await buyer.Post("api/user/market/buy", Trade(buyer, goods, goods))).Status);
        var purchase = Trade(buyer, goods);
        for (int i = 0; i < 2; i++)
            Assert.Equal((200, "[]"), await buyer.Post("api/user/market/buy", purchase, id: "once"));
        Assert.Equal(400, (await buyer.Post("api/user/market/buy", purchase)).Status);

        await Ship("send");
        Assert.Equal("error", await Ship("unload"));
        again.Clock.Advance(TimeSpan.FromSeconds(ShipRules.TripSeconds));
        Assert.Contains("\"sum\":0", await Ship("unload"));
        Assert.Equal((13, 297), (await Held(buyer, 101), await Held(buyer, 3001)));

        seller = await again.SignIn("seller");
        Assert.Contains("\"gold\":3", (await seller.Get("api/user/market/shop")).Text);
        for (int i = 0; i < 2; i++)
            await seller.Post("api/user/market/transfer_gold", new { village_id = seller.Village, amount = 1_000_000 });
        Assert.Equal(303, await Held(seller, 3001));

        async Task<Client> WithShip(string code)
        {
            var player = await server.SignIn(code);
            await player.Post("api/village/insert_reward", new { village_id = player.Village, id = 3002, amount = 50 });
            await player.Post("api/village/ship/create", new { village_id = player.Village, slot_id = 1, id = 1, rubies = true });
            return player;
        }

        async Task<string> Ship(string action) =>
            (await buyer.Post($"api/village/ship/{action}", new { village_id = buyer.Village, slot_id = 1 })).Text;

        static object Trade(Client player, params object[] goods) => new { village_id = player.Village, slot_id = 1, market_items = goods };

        static async Task<int> Held(Client player, int item) =>
            (await player.Bulk()).storage.SelectMany(store => store.data.Values).Single(held => held.id == item).amount;
    }

    [Fact]
    public void Units_trade_once_the_black_market_is_open()
    {
        var player = _village.Player;
        player.Ships[1] = new Ship();
        player.Counters[11016] = 20;
        Assert.Throws<Refusal>(() => Market.Sell(_village.At(0), 1, 6101, 1, 30));
        Assert.Empty(Market.Search(_village.At(0), 6101, 20, 0));
        player.Counters[11016] = 21;
        Market.Sell(_village.At(0), 1, 6101, 1, 30);
        Assert.NotEmpty(Market.Search(_village.At(0), 6101, 20, 0));
    }
}
