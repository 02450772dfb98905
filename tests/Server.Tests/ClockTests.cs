/*
 * Tests that times stored while the clock ran ahead are pulled back once a turn sees an earlier
 * present. Both tests begin things at a late second of TestVillage, then call At with an early one
 * and check the stored times. What was still to wait must stay the same, counted from the new
 * present.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class ClockTests
{
    private const int Year = 365 * 86400;

    /// <summary>Everything below was begun while the clock ran a year ahead, and is looked at after it was set right.</summary>
    [Fact]
    public void A_clock_that_is_set_right_holds_nothing_up()
    {
        var village = new TestVillage();
        village.Player.Items[101] = 20;
        var wrong = village.At(Year);
        var hall = Construction.Upgrade(wrong, 5001, 1001, rubies: false);
        // Three jobs in one building run one after another, so their ends are expected at 60, 120
        // and 180.
        var barracks = Production.Order(wrong, 5005, 2501, 3, rubies: false);
        var lab = Research.Begin(wrong, 5014, 7001);
        village.Player.Items[3001] = 5000;
        var well = village.Place(1004, 5002);
        Production.Start(wrong, 5002, 102);
        village.Player.Rubies = 50;
        var ship = Ships.Buy(wrong, 1, rubies: true);
        Market.Sell(wrong, 1, 101, 1, 2);
        Ships.Send(wrong, 1);
        village.Player.NextBalloon = wrong.Now + Gifts.BalloonSeconds;
        Post.Write(wrong, "", "", []);
        Post.Write(wrong, "", "", []);
        (village.Player.NextSpin, village.Player.FilmEnd, village.Player.LastFight) = (wrong.Now + Wheel.FreeSpinSeconds, wrong.Now, wrong.Now);
        village.Player.Asked[7] = wrong.Now;
        var merchant = village.Player.TradeShips[TraderType.food] = new TradeShip { Until = wrong.Now + 300 };
        Pirates.Call(wrong, wrong.Now, wrong.Now + 1);

        // This call with At(0) is the step back by a year, and must come before the times below
        // are read. Both letters have to arrive, each with its own id.
        Assert.Equal(2, Post.Collect(village.At(0), calls: false).DistinctBy(static letter => letter.Id).Count());
        // The two lists are compared place by place, so a new entry must be added at the same
        // position in both. Moments that were the present then become 0, and ends keep their full
        // distance: the hall's upgrade, for instance, still has 100 seconds to go.
        Assert.Equal(
        [
            100, 60, 120, 180, 300, 0, ShipRules.TripSeconds, 0, Gifts.BalloonSeconds, 0,
            300, Wheel.FreeSpinSeconds, 0, 0, 0,
        ], new[]
        {
            hall.Time, barracks.Jobs[0].End, barracks.Jobs[1].End, barracks.Jobs[2].End, lab.Jobs[0].End, well.Time,
            ship.Arrival, village.Player.Stall.Listings[0].Since, village.Player.NextBalloon,
            village.Player.Asked[7], merchant.Until, village.Player.NextSpin, village.Player.FilmEnd, village.Player.LastFight,
            village.Player.Pirates!.Arrives,
        }.Select(TestVillage.Second));
    }

    /// <summary>Whoever looked in on tomorrow and came back waits no longer than he would have done today.</summary>
    [Fact]
    public void A_day_ahead_keeps_nobody_away()
    {
        const int Day = 86400;
        var village = new TestVillage();
        village.Player.Quests[QuestIds.SamuelComes] = new Quest { Collected = true };
        village.At(0);
        village.Player.Items[TokenIds.TokenShowPirate] = 1;
        // Looking in a day ahead lets the trader and the pirates set their times from that late
        // second.
        village.At(Day);
        Assert.False(village.Player.TradeShips[TraderType.food].IsDocked);

        village.At(10);
        // The trader's wait of 300 seconds is counted anew from second 10, which gives 310, and
        // the pirates' arrival is drawn back to the present.
        Assert.Equal((310, 10), (TestVillage.Second(village.Player.TradeShips[TraderType.food].Until), TestVillage.Second(village.Player.Pirates!.Arrives)));
        village.At(310);
        Assert.True(village.Player.TradeShips[TraderType.food].IsDocked);
        Assert.True(Pirates.AreHere(village.At(310)));
    }
}
