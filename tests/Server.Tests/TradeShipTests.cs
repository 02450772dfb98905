using Velmor.Rules.Definitions;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class TradeShipTests
{
    private const int Samuel = 10012, Dough = 211, Cookies = 6101, Gold = 3001, HasTraded = 3301;

    private readonly TestVillage _village = new();

    private TradeShip Ship => _village.Player.TradeShips[TraderType.food];

    [Fact]
    public void A_merchant_comes_and_goes_by_the_clock_and_brings_the_same_requests_until_somebody_has_looked_at_them()
    {
        _village.At(0);
        Assert.Empty(_village.Player.TradeShips);
        Meet(0);
        Assert.Equal([1, 2, 3], Ship.Requests.Select(request => request.id));
        Assert.Equal((true, 2700), (Ship.IsDocked, TestVillage.Second(Ship.Until)));

        _village.At(2700);
        Assert.Equal((false, 2700 + 300), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
        Assert.Empty(Ship.Requests);

        // Whoever was away for days finds him back with all his time left, and waits for all of his way when he was missed.
        int days = 5 * 86400;
        _village.At(days);
        Assert.Equal((true, days + 2700), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
        Assert.Equal([1, 2, 3], Ship.Requests.Select(request => request.id));
        TradeShips.Call(_village.At(days + 1), TraderType.food);
        _village.At(2 * days);
        Assert.Equal((false, 2 * days + 1800), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
        _village.At(3 * days);
        Assert.Equal((true, false, 3 * days + 11400), (Ship.IsDocked, Ship.IsSeen, TestVillage.Second(Ship.Until)));
        Assert.Equal([-1, -2, -3, -4, -5, -6], Ship.Requests.Select(request => request.id));
    }

    [Fact]
    public void A_request_is_paid_once_and_the_last_one_ends_the_visit()
    {
        Meet(0);
        _village.Player.Items[Cookies] = 1;
        TradeShips.Fulfil(_village.At(10), TraderType.food, 1);
        Assert.Equal((0, 310, 1), (_village.Player.Items.GetValueOrDefault(Cookies), _village.Player.Items[Gold], _village.Player.Items[HasTraded]));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.food, 1));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.food, 2));
        Assert.Throws<Refusal>(() => TradeShips.Fulfil(_village.At(10), TraderType.army, 1));
        Assert.Equal(310, _village.Player.Items[Gold]);

        _village.Player.Items[Cookies] = 2;
        _village.Player.Items[Dough] = 1;
        TradeShips.Fulfil(_village.At(20), TraderType.food, 2);
        Assert.True(Ship.IsDocked);
        TradeShips.Fulfil(_village.At(20), TraderType.food, 3);
        Assert.Equal((false, 1820), (Ship.IsDocked, TestVillage.Second(Ship.Until)));
    }

    private void Meet(int second)
    {
        _village.Player.Quests[Samuel] = new Quest { Collected = true };
        _village.At(second);
    }
}
