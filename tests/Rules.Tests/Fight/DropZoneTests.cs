/*
 * Checks where a side may drop units and what a card needs to be played. Units that stand beyond a
 * line open the ground up to the next one, and Zones works this out while the fight runs. The
 * tests therefore put a unit, run a tenth of a second and only then ask. The last test plays cards
 * through the battle, where ground, rocks and energy all count.
 */
using System.Numerics;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class DropZoneTests
{
    /// <summary>Lines stand at -6, 1 and 6, the final one at 10; fog begins at 0.</summary>
    [Theory]
    [InlineData(null, false, -5, true)]
    [InlineData(null, false, 0.9, true)]
    [InlineData(null, false, 1.1, false)]
    [InlineData(1.5, false, 5.9, true)]
    [InlineData(1.5, false, 6.1, false)]
    [InlineData(6.5, false, 9.9, true)]
    [InlineData(6.5, false, 10.1, false)]
    [InlineData(6.5, true, 1.1, false)]
    public void Units_open_ground_ahead(double? unitAt, bool isKamikaze, float dropAt, bool isLegal)
    {
        foreach (int side in new[] { 0, 1 })
        {
            // Side 1 sees the field mirrored: a drop at 5.9 is asked for at -5.9, so one row
            // covers both sides.
            int way = side == 0 ? 1 : -1;
            // A Kamikaze opens no ground: with one at 6.5, a drop at 1.1 stays illegal, as with no
            // unit at all.
            var fight = new TestFight(units: [Soldier(change: unit => unit.special = isKamikaze ? "Kamikaze" : "")]);
            if (unitAt is { } place)
                fight.Put(side, (float)place * way);
            fight.Run(0.1);
            Assert.Equal(isLegal, fight.Battle.Side(side).Zones.AllowsDrop(new(dropAt * way, 0), flies: false));
        }
    }

    [Fact]
    public void Ground_falls_back_unless_it_is_kept()
    {
        var fight = new TestFight();
        var zones = fight.Battle.Side(0).Zones;
        var unit = fight.Put(0, 7);
        fight.Run(0.1);
        // The unit at 7 is past the lines at -6, 1 and 6, so the last one taken has index 2.
        Assert.Equal(2, zones.LastTaken);
        unit.Die();
        fight.Run(0.1);
        Assert.Equal(0, zones.LastTaken);

        zones.KeepsGround = true;
        zones.SetLastTaken(1);
        // While ground is kept, a lower line does not replace a higher one: 1 stays although 0 is
        // set after it.
        zones.SetLastTaken(0);
        fight.Run(0.1);
        Assert.Equal(1, zones.LastTaken);
    }

    [Fact]
    public void Cards_need_energy_and_a_place()
    {
        var fight = new TestFight(new() { LeftDeck = new([6104, 6105, 6106], [0, 0, 4]) },
            [Soldier(change: unit => unit.energy = 4), Soldier(6105, unit => unit.energy = 6), Soldier(6106)],
            arena: Open(new Rules.Fight.Arenas.Obstacle("rock", [new(-6, -1), new(-4, -1), new(-4, 1), new(-6, 1)])));
        // Three refusals, each for its own reason: 5 lies beyond the open ground, -5 is inside the
        // rock, and card 1 costs 6 energy.
        Assert.False(fight.Battle.PlayCard(0, 0, new(5, 0)));
        Assert.False(fight.Battle.PlayCard(0, 0, new(-5, 0)));
        Assert.False(fight.Battle.PlayCard(0, 1, new(-10, 0)));
        Assert.True(fight.Battle.PlayCard(0, 2, new(-10, 0)));
        var unit = Assert.Single(fight.Battle.Units.ToArray());
        Assert.Equal((6106, 4, 140f, 4), (unit.Kind, unit.Stats.Level, unit.Hp, fight.Battle.Side(0).Energy));
        Assert.Equal(new Vector3(-10, 0, 0), unit.Position);
        // The 4 energy left pay exactly for card 0, which leaves none.
        Assert.True(fight.Battle.PlayCard(0, 0, new(-10, 0)));
        Assert.Equal(0, fight.Battle.Side(0).Energy);
    }
}
