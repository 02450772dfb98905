/*
 * Checks units whose configuration gives them rules of their own: bursts, squads, bombers,
 * spawners, kamikazes, two ranges and attacks that kill the attacker. Each test changes a plain
 * Soldier through its configuration, puts it near a target where it needs one, and reads the
 * timing from events or the state after Run. Most soldiers don't walk, so the distances given to
 * Put hold for the whole test. Runs stop shortly before and after the expected moment to pin it
 * down.
 */
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class SpecialUnitTests
{
    /// <summary>
    /// With 100000 hit points it outlives every attack in these tests. The object is shared between
    /// tests, so none of them may change it.
    /// </summary>
    private static readonly Unit_Conf s_dummy = Soldier(6105, unit => { unit.maxhp = 100000; unit.ignore_gate = unit.ignore_ground = true; });

    /// <summary>
    /// Gives the times of a unit's attacks in seconds since its first one, rounded to tenths. It
    /// only sees attacks made after the call. Without an attack the result is empty, because
    /// times[0] is read only for entries that exist.
    /// </summary>
    private static double[] AttackTimes(TestFight fight, FightUnit unit, double seconds)
    {
        List<double> times = [];
        fight.Battle.Happened += (in FightEvent happened) =>
        {
            // The pattern "is A or B" is complete before the && applies, so the check of the unit
            // holds for both kinds of event.
            if (happened.Kind is FightEventKind.AttackStarted or FightEventKind.BombDropped && happened.Unit == unit.SpawnId)
                times.Add(fight.Battle.Now);
        };
        fight.Run(seconds);
        return [.. times.Select(time => Math.Round(time - times[0], 1))];
    }

    [Fact]
    public void Burst_fighter_rests_after_three_strikes()
    {
        var fight = new TestFight(units: [Soldier(6103, unit => unit.special = "Burst"), s_dummy]);
        var unit = fight.Put(0, 0, kind: 6103);
        fight.Put(1, 1, kind: 6105);
        // Strikes come 1 second apart, and the third is followed by 5 seconds without one: 2 + 5 =
        // 7, 9 + 5 = 14. The run ends at 15.5, before the third strike of the last burst.
        Assert.Equal([0, 1, 2, 7, 8, 9, 14, 15], AttackTimes(fight, unit, 15.5));
    }

    [Fact]
    public void Squad_fighters_grow_with_each_loss()
    {
        var fight = new TestFight(units: [Soldier(6101, unit => { unit.special = "Comrade"; unit.numberofunits = 3; })]);
        var squad = fight.Put(0, 0, kind: 6101).Squad;
        fight.Run(0.1);
        squad[0].Die();
        // Each loss doubles the damage and multiplies the size by 1.2 for those left: after two it
        // is 2 * 2 = 4 and 1.2 * 1.2 = 1.44.
        Assert.Equal((2, 1.2f), (squad[2].DamageFactor, squad[2].Size));
        fight.Run(0.1);
        squad[1].Die();
        Assert.Equal((4, 1.44f), (squad[2].DamageFactor, squad[2].Size));
    }

    [Fact]
    public void Bomb_lands_where_the_bomber_was()
    {
        var bombing = Soldier(6120, unit =>
        {
            unit.special = "Bomber";
            unit.attackspeed = 2;
            unit.aoe = 1.7f;
            unit.flying = true;
            unit.attackrange = 3;
        });
        var fight = new TestFight(units: [bombing, s_dummy]);
        var bomber = fight.Put(0, 0, kind: 6120);
        // One target stands right below the bomber, the other 2 away and so outside the bomb's
        // area of 1.7.
        var (below, aside) = (fight.Put(1, 0, kind: 6105), fight.Put(1, 2, kind: 6105));
        // The bomb is dropped after 2 seconds and falls for 3, so it lands at about 5. A second
        // one would still be in the air at 5.2, and just one hit is counted.
        fight.Run(4.9);
        Assert.Equal(100000, below.Hp);
        fight.Run(0.3);
        Assert.Equal(100000 - 10 / 1.6f, below.Hp, 0.01f);
        Assert.Equal(100000, aside.Hp);
        Assert.All(fight.Of(FightEventKind.BombDropped, bomber.SpawnId), drop => Assert.Equal(3, drop.Shot.FlightTime));
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void Orders_elsewhere_stop_a_charge(bool moves, int bombs)
    {
        var bombing = Soldier(6120, unit =>
        {
            Walks(1)(unit);
            unit.special = "Bomber";
            unit.attackspeed = 2;
            unit.attackrange = 3;
        });
        var fight = new TestFight(units: [bombing, s_dummy]);
        var bomber = fight.Put(0, 0, kind: 6120);
        var target = fight.Put(1, 1, kind: 6105);
        // Halfway through the 2 seconds that the bomber needs before it drops.
        fight.Run(1);
        if (moves)
            bomber.OrderMove(new(0, 5));
        else
            bomber.OrderAttack(target);
        // Ends at 2.5 seconds. An order against the same target must keep the charge, since one
        // begun anew at 1 would be complete only at 3.
        fight.Run(1.5);
        Assert.Equal(bombs, fight.Of(FightEventKind.BombDropped).Count());
    }

    [Fact]
    public void Spawner_fills_and_then_brings_its_units_at_the_side_s_cost()
    {
        // Filling takes 10 seconds; then the 3 units come 1 second apart while it empties for 3.
        // The next filling starts at 13 and ends at 23.
        var data = new UnitMetaDataSpawnData { spawnunitid = 6105, numberofunits = 3, timefill = 10, timeempty = 3, spawnz = 1 };
        var spawning = Soldier(change: unit => { unit.spawndata = data; Walks()(unit); unit.ignore_gate = true; });
        var fight = new TestFight(new() { LeftEnergy = 1 }, [spawning, Soldier(6105, unit => unit.energy = 4)]);
        List<double> times = [];
        fight.Battle.Happened += (in FightEvent happened) =>
        {
            if (happened.Kind == FightEventKind.UnitSpawned)
                times.Add(Math.Round(fight.Battle.Now, 1));
        };
        var spawner = fight.Put(0, 0);
        fight.Run(5);
        Assert.Equal(0.5f, spawner.Charge.At(fight.Battle.Now), 0.01f);
        fight.Run(20.5);
        // The 0 is the spawner itself, because the handler was attached before it was put.
        Assert.Equal([0, 10, 11, 12, 23, 24, 25], times.Select(time => Math.Round(time)));
        // Six units cost 6 * 4 = 24, while the side starts with 1 and gains about 12 in 25.5
        // seconds. Spawned units are thus charged even when the energy doesn't suffice.
        Assert.True(fight.Battle.Side(0).Energy < 0);
    }

    [Fact]
    public void Kamikaze_has_its_time_and_counts_for_nothing()
    {
        var fight = new TestFight(units: [Soldier(change: unit => { unit.special = "Kamikaze"; unit.timealive = 3; unit.numberofunits = 4; })]);
        var unit = fight.Put(0, 0);
        fight.Run(2.9);
        Assert.Equal((true, 1), (unit.IsAlive, fight.Battle.Side(0).UnitCount));
        fight.Run(0.2);
        // Its death at the end of timealive isn't counted among the side's losses.
        Assert.Equal((false, 0, 0), (unit.IsAlive, fight.Battle.Side(0).UnitCount, fight.Battle.Side(0).UnitsDied));
    }

    [Fact]
    public void Two_ranges_and_dying_attacks()
    {
        var close = new UnitMetaDataAlternateAttack { damage = 30, attackrange = 2, attackspeed = 5, projectilespeed = 50 };
        var fight = new TestFight(units:
        [
            Soldier(6106, unit => { unit.special = "TwoRanges"; unit.alternateattack = close; unit.attackrange = 8; }),
            Soldier(6107, unit => unit.dieonattack = true), s_dummy,
        ]);
        // The enemy will stand at 1. The near unit is 1 away, within the close range of 2; the far
        // one is 6 away, beyond that but within its normal range of 8.
        var (near, far, bomb) = (fight.Put(0, 0, kind: 6106), fight.Put(0, -5, kind: 6106), fight.Put(0, 2, kind: 6107));
        fight.Put(1, 1, kind: 6105);
        fight.Run(0.2);
        // "is var" always matches and only names the shot, so that two of its fields can be
        // compared at once.
        Assert.Equal((true, 30f), (fight.Of(FightEventKind.AttackStarted, near.SpawnId).First().Shot is var shot ? (shot.IsClose, shot.Damage) : default));
        Assert.False(fight.Of(FightEventKind.AttackStarted, far.SpawnId).First().Shot.IsClose);
        // The flag marks a death caused by the unit's own attack.
        Assert.True(fight.Of(FightEventKind.UnitDied, bomb.SpawnId).Single().Flag);
    }
}
