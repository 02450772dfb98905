using System.Collections.Concurrent;
using Microsoft.Extensions.Time.Testing;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

/// <summary>Players who trade with each other, on a real disk.</summary>
public sealed class MarketTests : IDisposable
{
    private const int Number = 20;
    private const int TradesEach = 500;

    private static readonly GameContent s_content = GameContent.Load(TestServer.SmallGame);
    private static readonly int[] s_goods = [101, 102, 211];

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-market-").FullName;
    private readonly FakeTimeProvider _clock = new(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));

    /// <summary>What merchants were paid, and what they gave for it.</summary>
    private readonly ConcurrentBag<(int Item, int Amount, int Gold)> _imports = [];

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task Ten_thousand_trades_and_a_killed_server_neither_make_nor_lose_anything()
    {
        var traders = Enumerable.Range(0, Number).Select(number => new Trader(new Random(number))).ToArray();
        await using (var journal = new Journal(new Database(_folder)))
        {
            var players = await Open(journal);
            foreach (var trader in traders)
                trader.Id = await Settle(players, trader);
        }
        var before = await Count(traders);

        int trades = 0;
        while (traders.Any(trader => trader.Trades < TradesEach))
        {
            var journal = new Journal(new Database(_folder));
            var players = await Open(journal);
            int end = trades + 4000;
            await Task.WhenAll(traders.Select(trader => Task.Run(async () =>
            {
                try
                {
                    if (trader.LastPurchase is { } last)
                        Assert.Equal(200, (await players.Act(trader.Id, last, changes: true, _ => throw new InvalidOperationException("done already"))).Status);
                    while (trader.Trades < TradesEach)
                    {
                        await Trade(players, trader);
                        // In the midst of what the others are doing.
                        if (Interlocked.Increment(ref trades) == end)
                            await journal.DisposeAsync();
                    }
                }
                catch (ObjectDisposedException)
                {
                }
            })));
            await journal.DisposeAsync();
        }

        var after = await Count(traders);
        Assert.Equal(before[EntityIds.Gold] - _imports.Sum(import => import.Gold), after[EntityIds.Gold]);
        foreach (int item in s_goods)
            Assert.Equal(before[item] + _imports.Where(import => import.Item == item).Sum(import => import.Amount), after[item]);
        Assert.Equal(traders.Sum(trader => trader.Purchases), after[CounterIds.Purchases]);
        Assert.InRange(traders.Sum(trader => trader.Purchases) - _imports.Count, 500, int.MaxValue);
    }

    private async Task<Players> Open(Journal journal)
    {
        var players = new Players(journal, s_content, _clock);
        await players.Load();
        return players;
    }

    private static async Task<int> Settle(Players players, Trader trader)
    {
        int id = (await players.SignIn("device", $"{trader.GetHashCode()}")).Id;
        await players.Act(id, null, changes: true, turn =>
        {
            NewGame.FoundVillage(turn, s_content.ReadStart<StartVillage>("settled"));
            turn.Player.Ships[1] = new Ship { ToMarket = true, Level = 1000 };
            turn.Player.Items[EntityIds.Gold] = 2000;
            foreach (int item in s_goods)
                turn.Player.Items[item] = 300;
            return Answer.Done;
        });
        return id;
    }

    /// <summary>Does something at random, or again what the last server did not answer. Now and then it asks twice.</summary>
    private async Task Trade(Players players, Trader trader)
    {
        trader.Open ??= await Choose(players, trader);
        var (request, listing, amount, act) = trader.Open.Value;
        var answer = await players.Act(trader.Id, request, changes: true, turn =>
        {
            act(turn);
            return Answer.Done;
        }, players.SellersOf([listing?.Id ?? 0]));
        if (trader.Luck.Next(4) == 0)
            Assert.Equal(answer, await players.Act(trader.Id, request, changes: true, _ => throw new InvalidOperationException("done already")));
        trader.Open = null;
        trader.Trades++;
        if (listing is null || answer.Status != 200)
            return;
        trader.Purchases++;
        trader.LastPurchase = request;
        if (listing.Id >= Merchants.FirstOffer)
            _imports.Add((listing.Item, amount, amount * listing.Price));
    }

    private static async Task<(string, Listing?, int, Action<Turn>)> Choose(Players players, Trader trader)
    {
        var luck = trader.Luck;
        string request = $"{trader.Trades}";
        int item = luck.GetItems(s_goods, 1)[0];
        int amount = luck.Next(1, 12);
        (Listing[] Own, Listing[] Offers) seen = ([], []);
        await players.Act(trader.Id, null, changes: false, turn =>
        {
            seen = ([.. turn.Player.Stall.Listings], [.. Market.Search(turn, item, 20, 0)]);
            return Answer.Done;
        });
        int price = luck.Next(1, 1 + 3 * s_content.Items[item].price);
        var own = seen.Own.Length == 0 ? null : luck.GetItems(seen.Own, 1)[0];
        return luck.Next(10) switch
        {
            < 5 when seen.Offers.Length > 0 && luck.GetItems(seen.Offers, 1)[0] is { } offer =>
                (request, offer, amount, turn => Market.Buy(turn, offer.Id, amount, dock: 1)),
            5 when own is not null => (request, null, 0, turn => Market.Reprice(turn, own.Id, price)),
            6 when own is not null => (request, null, 0, turn => Market.Withdraw(turn, own.Id, luck.Next(2))),
            7 => (request, null, 0, turn => Market.CollectGold(turn, luck.Next(1000))),
            _ => (request, null, 0, turn => Market.Sell(turn, 1, item, amount, price)),
        };
    }

    private async Task<Dictionary<int, long>> Count(Trader[] traders)
    {
        await using var journal = new Journal(new Database(_folder));
        var players = await Open(journal);
        var sums = new Dictionary<int, long>();
        foreach (var trader in traders)
        {
            await players.Act(trader.Id, null, changes: false, turn =>
            {
                foreach (int item in s_goods)
                {
                    Add(item, turn.Amount(item) + turn.Player.Ships[1].Cargo.GetValueOrDefault(item)
                        + turn.Player.Stall.Listings.Where(listing => listing.Item == item).Sum(listing => listing.Amount));
                }
                Add(EntityIds.Gold, turn.Amount(EntityIds.Gold) + turn.Player.Stall.Gold);
                Add(CounterIds.Purchases, turn.Amount(CounterIds.Purchases));
                return Answer.Done;
            });
        }
        return sums;

        void Add(int id, int amount) => sums[id] = sums.GetValueOrDefault(id) + amount;
    }

    private sealed class Trader(Random luck)
    {
        public Random Luck { get; } = luck;
        public int Id { get; set; }
        public int Trades { get; set; }
        public int Purchases { get; set; }

        public string? LastPurchase { get; set; }

        /// <summary>Asked for and not answered yet.</summary>
        public (string Request, Listing? Bought, int Amount, Action<Turn> Act)? Open { get; set; }
    }
}
