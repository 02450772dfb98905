using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using static Velmor.Server.Rest.VillageRoutes;

namespace Velmor.Server.Rest;

/// <summary>Ships, the market they sail to, and the trader at the port.</summary>
public static class TradeRoutes
{
    public static void Map(PlayerRoutes routes, Players players, bool trusts)
    {
        MapShips(routes, trusts);
        MapMarket(routes, players);

        routes.Get("api/user/trader/inventory", (turn, _) =>
        {
            var visit = Trader.Visit(turn);
            return new TraderData
            {
                user_id = turn.Player.Id,
                departure_time = visit.Arrival + Trader.Stay,
                arrival_time = visit.Arrival + Trader.Round,
                gold = visit.Gold,
                price_factor = Trader.PriceFactor,
                data = [.. visit.Goods.Select(offer => new TradeItem
                {
                    id = offer.Item,
                    name = turn.Item(offer.Item).name,
                    price = offer.Price,
                    amount = offer.Amount,
                })],
            };
        });
        routes.Post("api/user/trade_requests/open", (turn, body) => TradeShips.Call(Own(turn, body), (TraderType)body.Int("type")));
        routes.Post("api/user/trade_request", (turn, body) =>
            TradeShips.Fulfil(Own(turn, body), (TraderType)body.Int("type"), body.Int("id")));
        routes.Post("api/user/trader/buy", (turn, body) => Each(turn, body, Trader.SellToPlayer));
        routes.Post("api/user/trader/sell", (turn, body) => Each(turn, body, Trader.BuyFromPlayer));

        static object Each(Turn turn, Body body, Func<Turn, int, int, string> trade) => body.List<MarketItem>("items")
            .Select(item => new { status = trade(Own(turn, body), item.id, item.amount), Item = item }).ToArray();
    }

    private static void MapShips(PlayerRoutes routes, bool trusts)
    {
        // Buying and upgrading name the dock as the ship's id, all other actions as the slot.
        Post("create", "id", (turn, dock, body) =>
        {
            if (!trusts)
                Ships.CheckHarbour(turn);
            return Ships.Buy(turn, dock, body.Flag("rubies"));
        });
        Post("upgrade", "id", (turn, dock, body) => Ships.Upgrade(turn.HavingSeen(dock), dock, body.Flag("rubies")));
        Post("send", "slot_id", (turn, dock, _) => Ships.Send(turn, dock));
        Post("refresh", "slot_id", (turn, dock, _) => Ships.At(turn, dock));

        routes.Ask("api/village/ship/storage", (turn, body) => Cargo(Own(turn, body), body.Int("slot_id")));
        routes.Post("api/village/ship/load", (turn, body) => Ships.Load(Own(turn, body), body.Int("slot_id"),
            body.List<MarketItem>("items").Select(item => (item.id, item.amount))));
        routes.Post("api/village/ship/unload", (turn, body) =>
        {
            var wanted = body.Has("items")
                ? body.List<MarketItem>("items").GroupBy(item => item.id).ToDictionary(same => same.Key, same => same.Max(item => item.amount))
                : null;
            Ships.Unload(Own(turn, body), body.Int("slot_id"), wanted);
            return Cargo(turn, body.Int("slot_id"));
        });

        void Post(string route, string dockMember, Func<Turn, int, Body, Ship> act) => routes.Post("api/village/ship/" + route, (turn, body) =>
        {
            int dock = body.Int(dockMember);
            var ship = act(Own(turn, body), dock, body);
            turn.HaveChanged(dock);
            return StateRecords.Ship(turn, dock, ship);
        });
    }

    private static void MapMarket(PlayerRoutes routes, Players players)
    {
        routes.Post("api/user/market/create", (turn, _) => Stall(turn));
        routes.Get("api/user/market/shop", (turn, _) => Stall(turn));
        routes.Get("api/user/market/shop/listings", (turn, _) => Stall(turn));
        routes.Get("api/user/market/items", (turn, _) => Market.Catalogue(turn).ToArray());
        routes.Ask("api/user/market/search", (turn, body) =>
            Listings(Market.Search(turn, body.Int("id"), body.Int("limit"), body.Int("offset"))));

        Post("sell", (turn, body, entry) => Market.Sell(Own(turn, body), body.Int("slot_id"), entry.item.id, entry.item.amount, entry.item.price));
        Post("remove", (turn, body, entry) => Market.Withdraw(Own(turn, body), entry.id, body.Int("slot_id")));
        Post("update_price", (turn, _, entry) => Market.Reprice(turn, entry.id, entry.item.price));
        routes.PostWith(body => players.SellersOf(Entries(body).Select(entry => entry.id)), "api/user/market/buy", (turn, body) =>
            Each(turn, body, (_, _, entry) => Market.Buy(Own(turn, body), entry.id, entry.item.amount, body.Int("slot_id"))));
        routes.Post("api/user/market/transfer_gold", (turn, body) => Market.CollectGold(Own(turn, body), body.Int("amount")));

        void Post(string route, Action<Turn, Body, MarketItems> act) =>
            routes.Post("api/user/market/" + route, (turn, body) => Each(turn, body, act));

        static object Each(Turn turn, Body body, Action<Turn, Body, MarketItems> act)
        {
            foreach (var entry in Entries(body))
                act(turn, body, entry);
            return Listings(turn.Player.Stall.Listings);
        }

        static MarketItems[] Entries(Body body) => body.List<MarketItems>("market_items") is var entries && entries.All(entry => entry.item is not null)
            ? entries
            : throw new Refusal("goods without a name");
    }

    private static UserShopListingsResponse Stall(Turn turn)
    {
        var stall = turn.Player.Stall;
        return new UserShopListingsResponse
        {
            id = turn.Player.Id,
            user_id = turn.Player.Id,
            capacity = Market.MostPieces,
            sum = stall.Listings.Sum(listing => listing.Amount),
            listings = stall.Listings.Count,
            listing_limit = Market.MostListings,
            gold = stall.Gold,
            purse = Merchants.PurseLeft(turn),
            items = Listings(stall.Listings),
        };
    }

    private static MarketItems[] Listings(IEnumerable<Listing> listings) => [.. listings.Select(listing => new MarketItems
    {
        id = listing.Id,
        item = new MarketItem { id = listing.Item, price = listing.Price, amount = listing.Amount },
    })];

    private static object Cargo(Turn turn, int dock)
    {
        var ship = Ships.At(turn, dock);
        return new
        {
            id = dock,
            type_id = 0,
            container_id = dock,
            slot_id = dock,
            sum = ship.Cargo.Values.Sum(),
            capacity = ShipRules.RoomOf(ship.Level),
            // Clients cut the text where this member begins, so it stays the last.
            data = ship.Cargo.ToDictionary(item => item.Key, item => new { id = item.Key, amount = item.Value }),
        };
    }
}
