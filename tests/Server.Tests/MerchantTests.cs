using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class MerchantTests
{
    private const int Day = 86400;

    private readonly TestVillage _village = new();

    public MerchantTests() => _village.Player.Ships[1] = new Ship { ToMarket = true, Level = 9 };

    [Fact]
    public void Low_prices_sell_at_once_good_ones_wait_for_a_good_day_and_greedy_ones_for_ever()
    {
        int[] days = [.. Enumerable.Range(0, 10)];
        Assert.All(days, day => Assert.InRange(SoldOut(price: 4, day), 1, Day / 2));
        int[] good = [.. days.Select(day => SoldOut(price: 10, day)).Order()];
        Assert.InRange(good[0], 1, Day / 2);
        Assert.InRange(good[^1], 2 * Day, 10 * Day);
        Assert.All(days, day => Assert.Equal(int.MaxValue, SoldOut(price: 13, day)));

        static int SoldOut(int price, int day)
        {
            var village = Offering(211, 20, price, day * Day);
            for (int time = 0; time < 14 * Day; time += MerchantRules.SecondsBetweenVisits)
            {
                var stall = village.At(day * Day + time).Player.Stall;
                // The first piece that goes is a sale for quests and tasks, however many are left.
                Assert.Equal(stall.Gold > 0, village.Player.Counters.GetValueOrDefault(CounterIds.Sales) > 0);
                if (stall.Listings.Count == 0)
                {
                    Assert.Equal(20 * price, stall.Gold);
                    return time;
                }
            }
            return int.MaxValue;
        }
    }

    [Theory]
    [InlineData(1, 7)]
    [InlineData(20, 7)]
    [InlineData(150, 7)]
    [InlineData(500, 5)]
    [InlineData(500, 9)]
    public void What_the_player_is_told_about_a_price_comes_about_as_true_as_a_forecast(int pieces, int price)
    {
        double told = 0, took = 0;
        for (int day = 0; day < 20; day++)
        {
            var village = Offering(211, pieces, price, day * Day);
            var turn = village.At(day * Day);
            var item = turn.Item(211);
            told += Math.Min(MerchantRules.MostDays, MerchantRules.DaysToSell(0, [new(item, pieces, price, Merchants.Prices(turn, item)[^1])],
                Merchants.PurseLeft(turn), village.Player.Level));
            int end = day * Day;
            while (end < (day + MerchantRules.MostDays) * Day && village.At(end).Player.Stall.Listings.Count > 0)
                end += MerchantRules.SecondsBetweenVisits;
            took += (end - day * Day) / (double)Day;
        }
        Assert.InRange(told, took / 2.5 - 1, took * 2.5 + 1);
    }

    /// <summary>Each of ten listings was said to sell today, while the purse pays for three.</summary>
    [Fact]
    public void A_full_stall_is_told_that_all_of_it_lives_on_one_purse()
    {
        const int Bays = 10, Pieces = 50, Price = 7;
        var village = new TestVillage();
        village.Player.Ships[1] = new Ship();
        village.Player.Items[211] = Bays * Pieces;
        var turn = village.At(0);
        for (int i = 0; i < Bays; i++)
            Market.Sell(turn, 1, 211, Pieces, Price);
        var offered = new MerchantRules.Offered(turn.Item(211), Pieces, Price, Merchants.Prices(turn, turn.Item(211))[^1]);
        double Told(int bays) => MerchantRules.DaysToSell(bays - 1, [.. Enumerable.Repeat(offered, bays)], Merchants.PurseLeft(turn), village.Player.Level);
        Assert.True(Told(Bays) > 2 * Told(1));
        int end = 0;
        while (village.At(end).Player.Stall.Listings.Count > 0)
            end += MerchantRules.SecondsBetweenVisits;
        Assert.InRange(end / (double)Day, Told(Bays) / 2.5, Told(Bays) * 2.5);
    }

    [Fact]
    public void What_was_sold_does_not_depend_on_how_often_the_player_looks()
    {
        var (restless, patient) = (Offering(211, 400, 6), Offering(211, 400, 6));
        for (int time = 0; time <= 5 * Day; time += 777)
            restless.At(time);
        restless.At(5 * Day);
        patient.At(5 * Day);
        Assert.NotEqual(0, patient.Player.Stall.Gold);
        Assert.Equal(patient.Player.Stall.Gold, restless.Player.Stall.Gold);
        Assert.Equal(patient.Player.Stall.Merchants.Stock, restless.Player.Stall.Merchants.Stock);
    }

    [Fact]
    public void Merchants_spend_no_more_than_a_purse_a_day()
    {
        var village = new TestVillage();
        village.Player.Ships[1] = new Ship();
        village.Player.Items[6101] = 500;
        village.Player.Counters[CounterIds.CounterPowerPoints] = 21;
        for (int i = 0; i < 10; i++)
            Market.Sell(village.At(0), 1, 6101, 50, 15);
        int purse = MerchantRules.Purse(village.Player.Level);
        var evening = village.At(Day - 1);
        Assert.Equal(purse - evening.Player.Stall.Gold, Merchants.PurseLeft(evening));
        for (int day = 1; day <= 3; day++)
            Assert.InRange(village.At(day * Day - 1).Player.Stall.Gold, 1, day * purse);
    }

    [Fact]
    public void Nobody_earns_by_selling_back_on_the_same_day()
    {
        for (int day = 0; day < 60; day++)
        {
            var dearest = Offering(211, 1, 20, day * Day);
            int ask = Market.Search(dearest.At(day * Day), 211, 1, 0).Single().Price;
            var village = Offering(211, 1, ask, day * Day);
            Assert.Single(village.At(day * Day + Day - 1).Player.Stall.Listings);
        }
    }

    [Fact]
    public void Troops_are_traded_only_by_those_who_have_fought_enough()
    {
        const int Troop = 6101, Threshold = 20;
        _village.Player.Items[Troop] = 2;
        _village.Player.Counters[CounterIds.CounterPowerPoints] = Threshold;
        Assert.DoesNotContain(Market.Catalogue(_village.At(0)), good => good.id == Troop);
        Assert.Throws<Refusal>(() => Market.Sell(_village.At(0), 1, Troop, 1, 30));
        var offer = Merchants.Offers(_village.At(0), _village.At(0).Item(Troop)).First();
        Assert.Throws<Refusal>(() => Market.Buy(_village.At(0), offer.Id, 1, dock: 1));
        _village.Player.Counters[CounterIds.CounterPowerPoints]++;
        Assert.Contains(Market.Catalogue(_village.At(0)), good => good.id == Troop && good.amount > 0);
        Market.Buy(_village.At(0), offer.Id, 1, dock: 1);
        Market.Sell(_village.At(0), 1, Troop, 1, 30);
        Assert.Equal(1, _village.Player.Items[Troop]);
    }

    [Fact]
    public void The_price_of_the_day_falls_with_what_the_player_has_sold()
    {
        var village = Offering(211, 60, 4);
        int before = Today(village.At(0)), after = Today(village.At(Day - 1));
        Assert.InRange(after, MarketRules.LowestPrice(village.At(0).Item(211)), before - 1);

        static int Today(Turn turn) => Market.Catalogue(turn).Single(good => good.id == 211).days[^1];
    }

    [Fact]
    public void What_is_bought_up_is_dearer_the_day_after()
    {
        _village.Player.Items[EntityIds.Gold] = 10_000;
        int usual = Price(_village, Day);
        foreach (var offer in Market.Search(_village.At(0), 211, 20, 0).ToArray())
            Market.Buy(_village.At(0), offer.Id, offer.Amount, dock: 1);
        Assert.Empty(Market.Search(_village.At(0), 211, 20, 0));
        Assert.True(Price(_village, Day) > usual);

        static int Price(TestVillage village, int time) => Market.Search(village.At(time), 211, 1, 0).Single().Price;
    }

    private static TestVillage Offering(int item, int amount, int price, int time = 0)
    {
        var village = new TestVillage();
        village.Player.Ships[1] = new Ship();
        village.Player.Items[item] = amount;
        Market.Sell(village.At(time), 1, item, amount, price);
        return village;
    }
}
