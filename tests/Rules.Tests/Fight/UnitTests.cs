/*
 * Checks how single units and squads behave in a battle: whom they notice and target, how strikes,
 * shots and area hits wound, and how they obey orders. Each test shapes its own soldiers, puts
 * them on open ground through TestFight, runs a short stretch of time and compares targets, health
 * or events. Distances and times are chosen close to the limits of a rule, so changing a default
 * of Soldier or the place of a gate can shift several tests at once.
 */
using System.Numerics;
using Velmor.Rules.Fight;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class UnitTests
{
    /// <summary>
    /// With a reach of 2 an enemy is noticed at 3.9 but not at 4.1, so units look further than they
    /// strike.
    /// </summary>
    [Theory]
    [InlineData(2, 3.9, true)]
    [InlineData(2, 4.1, false)]
    [InlineData(9, 8.9, true)]
    [InlineData(80, 49, false)]
    public void Units_notice_enemies_around_their_reach(float reach, float distance, bool notices)
    {
        // A unit with a reach of 80 strikes the gate at once and leaves it for nobody who does not hit it.
        var fight = new TestFight(units: [Soldier(change: unit => unit.attackrange = reach), Soldier(6105)]);
        var unit = fight.Put(0, -17);
        // This step comes before the enemy does, so that the unit with a reach of 80 already has
        // the gate, 35 away, as its target.
        fight.Run(Step);
        fight.Put(1, -17 + distance, kind: 6105);
        fight.Run(0.1);
        Assert.Equal(notices, unit.Target is not null);
    }

    /// <summary>
    /// The unit at (3, 1) is about 3.16 away and is put first, so age alone does not win. The other
    /// two are both 2.5 away, and there the earlier one does.
    /// </summary>
    [Fact]
    public void Nearest_enemy_is_the_target_and_the_older_of_two_equals()
    {
        var fight = new TestFight();
        var unit = fight.Put(0, 0);
        fight.Put(1, 3, 1);
        var older = fight.Put(1, 2.5f);
        fight.Put(1, -2.5f);
        fight.Run(0.1);
        Assert.Same(older, unit.Target);
    }

    /// <summary>
    /// The first shot covers 10 at a speed of 20, which takes 0.5 s. The second enemy is only 2
    /// away, where the same speed would give 0.1 s, yet the flight still takes 0.5 s. The first
    /// victim has 10 health and falls to one hit, which frees the archer for the next.
    /// </summary>
    [Fact]
    public void All_shots_of_a_unit_fly_as_long_as_its_first()
    {
        var shooting = Soldier(change: unit => { unit.attackrange = 20; unit.projectilespeed = 20; });
        var fight = new TestFight(units: [shooting, Soldier(6105, unit => unit.maxhp = 10)]);
        var archer = fight.Put(0, 0);
        fight.Put(1, 10, kind: 6105);
        fight.Run(0.8);
        Assert.Equal(0.5f, fight.Of(FightEventKind.AttackStarted, archer.SpawnId).Single().Shot.FlightTime, 0.001f);
        fight.Put(1, 2, kind: 6105);
        fight.Run(1);
        Assert.Equal(0.5f, fight.Of(FightEventKind.AttackStarted, archer.SpawnId).Last().Shot.FlightTime, 0.001f);
    }

    /// <summary>
    /// Against the computer the expected damage is 40 divided by the distance, but no more than 40:
    /// 20 at 2 and 13.333 at 3. Between players it stays 40 up to the edge of the area at 3. A unit
    /// still within its spawn_time takes nothing.
    /// </summary>
    [Theory]
    [InlineData(false, false, 0.5, 40)]
    [InlineData(false, false, 2, 20)]
    [InlineData(false, false, 3, 13.333)]
    [InlineData(false, false, 3.1, 0)]
    [InlineData(true, false, 3, 40)]
    [InlineData(false, true, 0.5, 0)]
    public void Area_hits_fade_with_the_distance(bool betweenPlayers, bool isNew, float distance, float damage)
    {
        var rules = betweenPlayers ? FightRules.BetweenPlayers : FightRules.AgainstComputer;
        var fight = new TestFight(new() { Rules = rules },
            [
                Soldier(change: unit => { unit.damage = 40; unit.aoe = 3; unit.attackspeed = 9; }),
                Soldier(6105),
                Soldier(6106, unit => unit.spawn_time = isNew ? 5 : 0),
            ]);
        fight.Put(0, 0);
        fight.Put(1, 1, kind: 6105);
        // It stands sideways of the soldier at (1, 0), so that one is nearer to the attacker and
        // is the one aimed at, and distance is measured from him.
        var other = fight.Put(1, 1, distance, kind: 6106);
        fight.Run(1);
        Assert.Equal(100 - damage, other.Hp, 0.01f);
    }

    /// <summary>
    /// The comrade is 1 away from the attacker, well inside the area of 3, but keeps 100. He deals
    /// no damage himself, so the gate's loss of 40 from 2000 comes from one strike alone.
    /// </summary>
    [Fact]
    public void An_area_hit_at_the_gate_spares_comrades()
    {
        var fight = new TestFight(units:
        [
            Soldier(change: unit => { unit.damage = 40; unit.aoe = 3; unit.attackspeed = 9; }),
            Soldier(6105, unit => unit.damage = 0),
        ]);
        fight.Put(0, 17);
        var comrade = fight.Put(0, 17, 1, kind: 6105);
        fight.Run(1);
        Assert.Equal((1960, 100), (fight.Battle.Side(1).GateHp, comrade.Hp));
    }

    [Fact]
    public void Arcs_miss_who_walks_away_and_straight_shots_follow()
    {
        foreach (bool isArc in new[] { false, true })
        {
            // The shot needs about 1.6 s for a distance of 8, in which the walker covers about 3,
            // more than the area of 1. He ignores ground units, so the shooter does not stop him.
            var fight = new TestFight(units:
            [
                Soldier(change: unit => { unit.attackrange = 10; unit.projectilespeed = 5; unit.aoe = 1; unit.attacktype = isArc ? "balistic" : ""; }),
                Soldier(6105, unit => { Walks(2)(unit); unit.ignore_ground = true; }),
            ]);
            fight.Put(0, 0);
            var walker = fight.Put(1, 8, kind: 6105);
            // Long enough for the first shot to land, too short for the second, which starts a
            // second later.
            fight.Run(1.9);
            Assert.Equal(isArc, walker.Hp == 100);
        }
    }

    /// <summary>
    /// The fraction is dropped, not rounded: 12.7 costs the gate 12 of its 2000.
    /// </summary>
    [Fact]
    public void Gate_takes_whole_points()
    {
        var fight = new TestFight(units: [Soldier(change: unit => unit.damage = 12.7f)]);
        fight.Put(0, 17);
        fight.Run(0.5);
        Assert.Equal(1988, fight.Battle.Side(1).GateHp);
    }

    /// <summary>Shield and armour first, then the hit and what is left.</summary>
    [Theory]
    [InlineData(0, 30, 100, 0, 70)]
    [InlineData(50, 0, 80, 0, 30)]
    [InlineData(50, 50, 80, 10, 0)]
    [InlineData(50, 0, 50, 0, 0)]
    public void Armour_and_shield_take_their_part(float shield, float armour, float hit, float shieldLeft, float damage)
    {
        var unit = new TestFight(units: [Soldier(change: unit => unit.maxhp = 1000)]).Put(0, 0);
        unit.Armor = armour;
        unit.SetShield(shield);
        unit.TakeHit(hit, null);
        Assert.Equal((shieldLeft, 1000 - damage), (unit.Shield, unit.Hp));
    }

    /// <summary>
    /// Health may fall below zero and death is settled only in the next step. 100 - 120 + 30 leaves
    /// 10, so the healed unit lives, while the other is removed. The event's fraction is not cut
    /// off at zero either: -20 of 100 is -0.2.
    /// </summary>
    [Fact]
    public void Healing_before_its_next_step_saves_a_unit()
    {
        var fight = new TestFight();
        var (saved, lost) = (fight.Put(0, 0), fight.Put(0, 5));
        fight.Run(0.1);
        saved.TakeHit(120, null);
        saved.Heal(30);
        lost.TakeHit(120, null);
        fight.Run(0.1);
        Assert.True(saved.IsAlive);
        Assert.False(lost.IsOnField);
        Assert.Null(fight.Battle.Find(lost.SpawnId));
        Assert.Equal(-0.2f, fight.Of(FightEventKind.UnitHit, lost.SpawnId).Single().Fraction, 0.001f);
    }

    [Fact]
    public void Squads_follow_orders_in_formation()
    {
        var fight = new TestFight(units: [Soldier(change: unit => { unit.numberofunits = 3; Walks(4)(unit); })]);
        var squad = fight.Put(0, -10).Squad;
        fight.Run(0.5);
        squad[0].OrderMove(new(0, 4));
        // The formation faces the way from the first member to the goal: he takes the point
        // itself, the others stand one behind and one to either side.
        var ahead = Vector2.Normalize(new Vector2(0, 4) - squad[0].Ground);
        var right = new Vector2(ahead.Y, -ahead.X);
        Vector2[] places = [new(0, 4), new Vector2(0, 4) + right - ahead, new Vector2(0, 4) - right - ahead];
        var arrived = new Vector2[3];
        while (squad.Any(unit => unit.IsUnderMoveOrder) && fight.Battle.Now < 30)
        {
            fight.Run(Step);
            // Keeps the last place seen while the order held, because a unit moves on once it is
            // free. A zero vector means that nothing has been noted yet.
            for (int i = 0; i < 3; i++)
                arrived[i] = squad[i].IsUnderMoveOrder || arrived[i] == default ? squad[i].Ground : arrived[i];
        }
        // The loop also ends after 30 s, so this tells an arrival from a timeout.
        Assert.DoesNotContain(squad, static unit => unit.IsUnderMoveOrder);
        for (int i = 0; i < 3; i++)
            Assert.True(Vector2.Distance(places[i], arrived[i]) < 0.5f, $"{i} came to {arrived[i]}, not to {places[i]}");
    }

    /// <summary>
    /// The near enemy is within notice at 3 and the far one is not at more than 12, so only the
    /// order can explain the choice of the far one. The near one is taken again as soon as it ends.
    /// </summary>
    [Fact]
    public void Attack_orders_hold_a_target_beyond_reach_until_it_dies()
    {
        var fight = new TestFight(units: [Soldier(change: Walks()), Soldier(6105)]);
        var unit = fight.Put(0, 0);
        var near = fight.Put(1, 3, kind: 6105);
        var far = fight.Put(1, 12, 4, kind: 6105);
        fight.Run(0.1);
        unit.OrderAttack(far);
        fight.Run(1);
        Assert.Same(far, unit.Target);
        far.Die();
        fight.Run(0.2);
        Assert.Same(near, unit.Target);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void An_attack_order_ends_with_its_target(int members)
    {
        var soldier = Soldier(change: unit => { unit.numberofunits = members; Walks()(unit); });
        var fight = new TestFight(units: [soldier, Soldier(6105)]);
        var unit = fight.Put(0, -5);
        var target = fight.Put(1, 5, kind: 6105);
        fight.Run(0.1);
        unit.OrderAttack(target);
        fight.Run(0.1);
        target.Die();
        fight.Run(0.2);
        // With the order over and nobody in sight the unit goes for the gate, and must still turn
        // to an enemy who appears 2 ahead of it.
        Assert.True(unit.TargetsGate);
        var next = fight.Put(1, unit.Ground.X + 2, kind: 6105);
        fight.Run(0.2);
        Assert.Same(next, unit.Target);
    }

    [Theory]
    [InlineData(true, false, true, false)]
    [InlineData(true, false, false, true)]
    [InlineData(false, true, true, true)]
    [InlineData(false, true, false, false)]
    public void Units_ignore_what_they_cannot_strike(bool ignoresFlying, bool ignoresGround, bool enemyFlies, bool strikes)
    {
        var fight = new TestFight(units:
            [
                Soldier(change: unit => { unit.ignore_flying = ignoresFlying; unit.ignore_ground = ignoresGround; unit.ignore_gate = true; }),
                Soldier(6105, unit => unit.flying = enemyFlies),
            ]);
        var unit = fight.Put(0, 0);
        fight.Put(1, 1, kind: 6105);
        fight.Run(0.1);
        Assert.Equal(strikes, unit.IsAttacking);
        Assert.False(unit.TargetsGate);
    }

    [Fact]
    public void Who_is_hit_leads_its_squad_against_the_attacker()
    {
        var fight = new TestFight(units: [Soldier(change: unit => { unit.numberofunits = 3; Walks(1)(unit); }), Soldier(6105)]);
        var squad = fight.Put(0, -5).Squad;
        fight.Run(0.1);
        Assert.True(squad[2].IsLeader);
        // Ten away and so beyond notice: only the hit can make the squad aim at him. It also
        // passes the lead from the last member to the one who was hit.
        var archer = fight.Put(1, 5, kind: 6105);
        fight.Run(0.1);
        squad[0].TakeHit(1, archer);
        fight.Run(0.3);
        Assert.All(squad, member => Assert.Same(archer, member.Target));
        Assert.Same(squad[0], Assert.Single(squad, member => member.IsLeader));
    }

    /// <summary>Whoever finds nobody hands on what it has, the gate as well.</summary>
    [Fact]
    public void A_squad_has_one_target()
    {
        var fight = new TestFight(units: [Soldier(change: unit => { unit.numberofunits = 3; Walks(1)(unit); }), Soldier(6105)]);
        var squad = fight.Put(0, 0).Squad;
        fight.Put(1, 6, kind: 6105);
        // The enemy starts 6 away and comes into notice only as the squad walks, so the change
        // from gate to enemy is checked too, every 0.1 s.
        for (int i = 0; i < 60; i++)
        {
            fight.Run(0.1);
            Assert.Single(squad.Select(member => (member.Target, member.TargetsGate)).Distinct());
        }
        // Without this the test would also pass if the squad never left the gate.
        Assert.NotNull(squad[0].Target);
    }
}
