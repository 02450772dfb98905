/*
 * Tests building, upgrading, hurrying and demolishing directly on the domain classes, without a
 * server. TestVillage.At gives a turn at a chosen second and settles whatever has finished by
 * then, so the order of the At calls is part of each test. Prices are read off the player's rubies
 * and items, and forbidden steps must throw a Refusal.
 */
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class BuildingTests
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so no test sees the purse or buildings of
    /// another.
    /// </summary>
    private readonly TestVillage _village = new();

    [Fact]
    public void An_upgrade_takes_its_price_and_its_time_and_then_pays_out_once()
    {
        var hall = Construction.Upgrade(_village.At(0), 5001, 1001, rubies: false);
        Assert.Equal((1, BuildingStatus.Upgrading, 100), (hall.Level, hall.Status, TestVillage.Second(hall.Time)));
        // At second 99, one second before the end, the gold is already gone but the new level does
        // not count yet.
        Assert.Equal((200, 1), (_village.At(99).Amount(3001), _village.At(99).FinishedLevels(1001)));
        Assert.Throws<Refusal>(() => Construction.Upgrade(_village.At(99), 5001, 1001, rubies: true));
        _village.Place(1005, 5002);
        Assert.Throws<Refusal>(() => Construction.Upgrade(_village.At(99), 5002, 1005, rubies: false));

        // This call settles the upgrade at the second it ends. The later look at 5000 must then
        // find the reward paid once and not again.
        _village.At(100);
        var later = _village.At(5000);
        Assert.Equal((BuildingStatus.Idle, 2, 50, 1), (hall.Status, later.FinishedLevels(1001), later.Player.Xp, later.Amount(2006)));
    }

    [Fact]
    public void Rubies_build_at_once_whatever_the_builders_do_and_work_begins_by_itself()
    {
        // Level counts from 0, so Level 1 means two finished levels and the upgrade below makes it
        // three.
        _village.Player.Buildings[5001].Level = 1;
        Construction.Build(_village.At(0), 5006, 1005, rubies: false);
        // The building begun just before keeps the builder busy; paying rubies gets round that, as
        // the next step shows.
        Assert.Throws<Refusal>(() => Construction.Build(_village.At(0), 5007, 1005, rubies: false));
        var well = Construction.Build(_village.At(0), 5002, 1004, rubies: true);
        Assert.Equal((BuildingStatus.Working, 34, 250), (well.Status, _village.Player.Rubies, _village.Player.Items[3001]));
        Assert.Equal(3, Construction.Upgrade(_village.At(0), 5001, 1001, rubies: true).FinishedLevels);
        Assert.Equal(14, _village.Player.Rubies);
    }

    /// <summary>
    /// The price falls with the share of time left, rounded up: 95 * 40 / 600 = 6.3 costs 7. It
    /// never exceeds the full price, even with a year left, and a duration of 0 costs nothing
    /// instead of dividing by zero.
    /// </summary>
    [Theory]
    [InlineData(599, 10, 600, 10)]
    [InlineData(61, 10, 600, 2)]
    [InlineData(95, 40, 600, 7)]
    [InlineData(0, 10, 600, 0)]
    [InlineData(30, 10, 0, 0)]
    [InlineData(31_536_000, 10, 600, 10)]
    public void Finishing_costs_rubies_for_the_time_that_is_left(int left, int price, int duration, int rubies) =>
        Assert.Equal(rubies, BuildingRules.RubiesToFinish(left, duration, price));

    [Fact]
    public void Rubies_and_items_bring_the_end_nearer()
    {
        var hall = Construction.Upgrade(_village.At(0), 5001, 1001, rubies: false);
        // The item would take off more than the 90 seconds left, so the end stops at the present
        // second, 10, and does not fall into the past.
        Hurry.WithItem(_village.At(10), 5001, 3102);
        Assert.Equal((10, 1), (TestVillage.Second(hall.Time), _village.Player.Items[3102]));

        // Settles the hurried upgrade, so that the next one can begin.
        _village.At(10);
        Construction.Upgrade(_village.At(20), 5001, 1001, rubies: false);
        Hurry.WithRubies(_village.At(120), 5001);
        Assert.Equal((BuildingStatus.Idle, 3, 30), (hall.Status, hall.FinishedLevels, _village.Player.Rubies));

        _village.Player.Items[3001] = 30;
        Research.Begin(_village.At(120), 5014, 7001);
        Hurry.WithItem(_village.At(120), 5014, 3102);
        Assert.Equal(1, _village.At(120).Amount(7001));
    }

    [Fact]
    public void Demolishing_costs_rubies_and_frees_the_slot()
    {
        _village.Place(1005, 5002);
        Construction.Demolish(_village.At(0), 5002, 1005);
        Assert.Equal(10, _village.Player.Rubies);
        Assert.DoesNotContain(5002, _village.Player.Buildings.Keys);
        _village.Place(1005, 5002);
        // The same demolition that worked before is refused now that only 10 rubies are left.
        Assert.Throws<Refusal>(() => Construction.Demolish(_village.At(0), 5002, 1005));
        Assert.Throws<Refusal>(() => Construction.Demolish(_village.At(0), 5001, 1001));
    }

    [Fact]
    public void Demolishing_throws_away_nothing_that_is_ready()
    {
        _village.Place(1004, 5002);
        Production.Start(_village.At(0), 5002, 102);
        // The goods were finished by second 150, so they reach the store before the building goes.
        Construction.Demolish(_village.At(150), 5002, 1004);
        Assert.Equal(2, _village.Player.Items[102]);

        // What was ordered waits in its building until somebody fetches it.
        int barracks = Production.Order(_village.At(150), 5005, 2501, 1, rubies: false).Id;
        // The message is checked because a lack of rubies would throw a Refusal as well.
        Assert.Contains("busy", Assert.Throws<Refusal>(() => Construction.Demolish(_village.At(1000), 5005, barracks)).Message);
    }
}
