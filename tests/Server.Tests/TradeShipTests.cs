using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class TradeShipTests
{
    private const int Samuel = 10012, Cookies = 6101, Gold = 3001, HasTraded = 3301;

    private readonly TestVillage _village = new();

    private TradeShip Ship => _village.Player.TradeShips[TraderType.food];

    [Fact]
    public void A_merchant_comes_and_goes_by_the_clock_and_waits_for_whoever_was_away_for_days()
    {
        _village.At(0);
        Assert.Empty(_village.Player.TradeShips);
        Meet(0);
        // What the player cannot make is not asked for yet.
        Assert.Equal([1, 2], Ship.Requests.Select(request => request.id));
        Assert.Equal((true, 2700), (Ship.IsDocked, TestVillage.Second(Ship.Until)));

        _village.At(2700);
        Assert.Equal((false, 2700 + 600), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
        Assert.Empty(Ship.Requests);

        int days = 5 * 86400;
        _village.At(days);
        Assert.Equal((true, days + 3000), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
        Assert.Equal(6, Ship.Requests.Count);
    }

    [Fact]
    public void A_request_is_paid_once_and_the_last_one_ends_the_visit()
    {
        Meet(0);
        _village.Player.Items[Cookies] = 2;
        TradeShips.Fulfil(_village.At(10), TraderType.food, 1);
        Assert.Equal((1, 310, 1), (_village.Player.Items[Cookies], _village.Player.Items[Gold], _village.Player.Items[HasTraded]));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.food, 1));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.food, 2));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.army, 1));
        Assert.Equal(310, _village.Player.Items[Gold]);

        _village.Player.Items[Cookies] = 2;
        TradeShips.Fulfil(_village.At(20), TraderType.food, 2);
        Assert.Equal((false, 620), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
    }

    [Fact]
    public void Whoever_serves_every_ship_of_a_day_gets_gold_for_a_few_packages_only()
    {
        Meet(0);
        int second = 0;
        ServeUntil(86400);
        int gold = _village.Player.Items[Gold];
        ServeUntil(2 * 86400);
        Assert.InRange(_village.Player.Items[Gold] - gold, 650, TradeShips.DailyGold);

        void ServeUntil(int end)
        {
            for (; second < end; second += 600)
            {
                var turn = _village.At(second);
                foreach (var request in Ship.Requests.ToArray())
                {
                    foreach (var item in request.request)
                        _village.Player.Items[item.id] = item.amount;
                    TradeShips.Fulfil(turn, TraderType.food, request.id);
                }
            }
        }
    }

    private void Meet(int second)
    {
        _village.Player.Quests[Samuel] = new Quest { Collected = true };
        _village.At(second);
    }
}
