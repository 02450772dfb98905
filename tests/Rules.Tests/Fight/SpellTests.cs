/*
 * Checks spells: what each does to a unit and for how long, whom it reaches, when a spell card may
 * be used, and how smoke, fear and confusion change whom units go for. The tests cast mostly
 * through CastFreely, which needs no spell card on the side; only the test of the card goes
 * through CastSpell and JudgeSpell. The id of a Spell_Conf is the number of its SpellTypeE, and
 * that selects the effect. For lasting effects, the runs end just before and just after the
 * duration.
 */
using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Zurazar;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class SpellTests
{
    /// <summary>
    /// Casts a friendly spell at the middle of the field, where a single unit of the casting side
    /// stands. That allows even harmful spells to be tried on it without an enemy around. The short
    /// run before lets the unit get ready, and the wounds come before the cast so that healing has
    /// something to restore.
    /// </summary>
    private static TestFight Cast(SpellTypeE type, float value, float duration, out FightUnit unit, int maxHp = 1000, float wounds = 0)
    {
        var spell = new Spell_Conf { id = (int)type, value = value, duration = duration, area = 3, friend = true };
        var fight = new TestFight(units: [Soldier(change: made => { made.maxhp = maxHp; Walks()(made); made.ignore_gate = true; })], spells: [spell]);
        unit = fight.Put(0, 0);
        fight.Run(0.1);
        if (wounds > 0)
            unit.TakeHit(wounds, null);
        fight.Battle.CastFreely((int)type, 0, Vector2.Zero);
        return fight;
    }

    /// <summary>
    /// The columns are the spell's value, then the state during and after it. Flags and amounts
    /// return to 0, factors to 1. The wait between attacks becomes 1 / value in both cases given: 4
    /// gives 0.25 and 2 gives 0.5.
    /// </summary>
    [Theory]
    [InlineData(SpellTypeE.Smoke, 1, 1, 0)]
    [InlineData(SpellTypeE.Armor, 30, 30, 0)]
    [InlineData(SpellTypeE.Shield, 50, 50, 0)]
    [InlineData(SpellTypeE.Immunity, 1, 1, 0)]
    [InlineData(SpellTypeE.Slow, 0.5, 0.5, 1)]
    [InlineData(SpellTypeE.SpeedUp, 2, 2, 1)]
    [InlineData(SpellTypeE.Root, 1, 1, 0)]
    [InlineData(SpellTypeE.Stun, 1, 1, 0)]
    [InlineData(SpellTypeE.Fear, 1, 1, 0)]
    [InlineData(SpellTypeE.Confuse, 1, 1, 0)]
    [InlineData(SpellTypeE.Burst, 4, 0.25, 1)]
    [InlineData(SpellTypeE.AttackSpeed, 2, 0.5, 1)]
    public void States_last_for_the_duration(SpellTypeE type, float value, float during, float after)
    {
        float State(FightUnit unit) => type switch
        {
            SpellTypeE.Smoke => unit.IsUnderSmoke ? 1 : 0,
            SpellTypeE.Armor => unit.Armor,
            SpellTypeE.Shield => unit.Shield,
            SpellTypeE.Immunity => unit.IsImmune ? 1 : 0,
            SpellTypeE.Slow or SpellTypeE.SpeedUp => unit.SpeedFactor,
            SpellTypeE.Root => unit.IsRooted ? 1 : 0,
            SpellTypeE.Stun => unit.IsStunned ? 1 : 0,
            SpellTypeE.Fear => unit.IsFeared ? 1 : 0,
            SpellTypeE.Confuse => unit.IsConfused ? 1 : 0,
            _ => unit.AttackWaitFactor,
        };
        var fight = Cast(type, value, 3, out var unit);
        fight.Run(2.9);
        Assert.Equal(during, State(unit));
        // Burst is the only one of these that also adds damage, and it does so by its full value.
        Assert.Equal(type == SpellTypeE.Burst ? value : 0, unit.BonusDamage);
        fight.Run(0.2);
        Assert.Equal((after, 0f), (State(unit), unit.BonusDamage));
        Assert.Single(fight.Of(FightEventKind.EffectHidden, unit.SpawnId));
    }

    /// <summary>
    /// Burn of 5 takes 150 from 1000 in 3 seconds, which is 5 percent a second. From 200 it takes
    /// 60 where that rate would give 30, so small units lose more than their share. Healing stops
    /// at the maximum. The two cases of 0.4 seconds end too early for a tick of damage: Burn then
    /// takes nothing, and Poison, starting from 500, leaves 600 instead of 325.
    /// </summary>
    [Theory]
    [InlineData(SpellTypeE.Burn, 5, 3, 1000, 0, 850)]
    [InlineData(SpellTypeE.Burn, 5, 3, 200, 0, 140)]
    [InlineData(SpellTypeE.Burn, 5, 0.4, 200, 0, 200)]
    [InlineData(SpellTypeE.Regeneration, 30, 3, 1000, 500, 560)]
    [InlineData(SpellTypeE.Regeneration, 30, 3, 1000, 20, 1000)]
    [InlineData(SpellTypeE.Heal, 50, 5, 1000, 20, 1000)]
    [InlineData(SpellTypeE.Poison, 50, 0.5, 1000, 500, 325)]
    [InlineData(SpellTypeE.Poison, 50, 0.4, 1000, 500, 600)]
    public void Hit_points_change_in_ticks(SpellTypeE type, float value, float duration, int maxHp, float wounds, float left)
    {
        var fight = Cast(type, value, duration, out var unit, maxHp, wounds);
        fight.Run(5);
        Assert.Equal(left, unit.Hp, 0.01f);
    }

    [Fact]
    public void Overlapping_casts_share_flags_but_stack_factors()
    {
        var fight = Cast(SpellTypeE.Stun, 1, 2, out var stunned);
        fight.Run(1);
        fight.Battle.CastFreely((int)SpellTypeE.Stun, 0, Vector2.Zero);
        fight.Run(1.1);
        // The second stun, cast at 1 second, would last until 3 by itself. At 2.1 the unit is
        // already free, so a repeated cast doesn't prolong the first.
        Assert.False(stunned.IsStunned);

        fight = Cast(SpellTypeE.Slow, 0.5f, 2, out var slowed);
        fight.Run(1);
        fight.Battle.CastFreely((int)SpellTypeE.Slow, 0, Vector2.Zero);
        // Both casts count while they overlap: 0.5 * 0.5 = 0.25. Each takes back its own factor
        // when it ends, so the result is 1 again.
        Assert.Equal(0.25f, slowed.SpeedFactor);
        fight.Run(2.1);
        Assert.Equal(1, slowed.SpeedFactor);
    }

    [Fact]
    public void Shield_icon_leaves_with_the_shield()
    {
        var fight = Cast(SpellTypeE.Shield, 100, 5, out var unit);
        fight.Run(1);
        // Uses up the whole shield 4 seconds before the spell would end.
        unit.TakeHit(100, null);
        fight.Run(Step);
        Assert.Single(fight.Of(FightEventKind.EffectHidden, unit.SpawnId));
        // Goes past the normal end of the spell, which must not hide the icon a second time.
        fight.Run(6);
        Assert.Single(fight.Of(FightEventKind.EffectHidden, unit.SpawnId));
    }

    /// <summary>
    /// The edge of the area still counts: 3 hits and 3.1 doesn't. An area of 0 reaches as far as 1,
    /// but 0.5 stays 0.5 and misses at 0.8. An immune enemy isn't stunned even well inside.
    /// </summary>
    [Theory]
    [InlineData(3, false, 3, true)]
    [InlineData(3, false, 3.1, false)]
    [InlineData(0, false, 0.9, true)]
    [InlineData(0, false, 1.1, false)]
    [InlineData(0.5, false, 0.8, false)]
    [InlineData(3, true, 1, false)]
    public void Hostile_spells_find_enemies_in_their_area(float area, bool immune, float distance, bool isHit)
    {
        var spell = new Spell_Conf { id = (int)SpellTypeE.Stun, duration = 2, area = area };
        // Flying units are used, so the cases also show that the spell reaches into the air.
        var fight = new TestFight(units: [Soldier(change: unit => unit.flying = true)], spells: [spell]);
        var (enemy, own) = (fight.Put(1, distance), fight.Put(0, 0));
        enemy.IsImmune = immune;
        fight.Battle.CastFreely(spell.id, 0, Vector2.Zero);
        Assert.Equal((isHit, false), (enemy.IsStunned, own.IsStunned));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Spell_card_needs_a_target_and_cools_down(int side)
    {
        var spell = new Spell_Conf { id = (int)SpellTypeE.Stun, duration = 1, area = 2, cooldown = 10 };
        var fight = new TestFight(new() { LeftSpell = spell.id, RightSpell = spell.id }, spells: [spell]);
        fight.Put(side, 0);
        fight.Put(1 - side, 8);
        fight.Run(0.1);
        // Only the caster's own unit is at this point; the enemy is 8 away and the area is 2. The
        // refusal doesn't start the cooldown, as the cast right after it succeeds.
        Assert.False(fight.Battle.CastSpell(side, new(0, 0)));
        Assert.True(fight.Battle.CastSpell(side, new(7, 0)));
        fight.Run(9.9);
        // Whoever aims while it cools still sees where it would find somebody.
        Assert.Equal((CardVerdict.NobodyThere, CardVerdict.Cooling), (fight.Battle.JudgeSpell(side, new(0, 0)), fight.Battle.JudgeSpell(side, new(7, 0))));
        // 9.9 + 0.2 seconds pass the cooldown of 10.
        fight.Run(0.2);
        Assert.True(fight.Battle.CastSpell(side, new(7, 0)));
    }

    [Fact]
    public void Nobody_looks_for_whoever_stands_in_smoke()
    {
        var smoke = new Spell_Conf { id = (int)SpellTypeE.Smoke, duration = 3, area = 1, friend = true };
        // Walking at 0.1 leaves the two practically where they were put, so the target is lost
        // through the smoke and not through distance.
        var fight = new TestFight(units: [Soldier(change: Walks(0.1f))], spells: [smoke]);
        var (hidden, enemy) = (fight.Put(0, 0), fight.Put(1, 1));
        fight.Run(0.1);
        Assert.Same(hidden, enemy.Target);
        fight.Battle.CastFreely(smoke.id, 0, Vector2.Zero);
        fight.Run(1);
        Assert.True(enemy.TargetsGate);
        // By now 4 seconds have passed since the cast, so the smoke of 3 seconds is gone and the
        // enemy finds its old target again.
        fight.Run(3);
        Assert.Same(hidden, enemy.Target);
    }

    [Fact]
    public void Feared_units_run_home_and_confused_ones_strike_friends()
    {
        var fight = Cast(SpellTypeE.Fear, 1, 2, out var unit);
        fight.Run(1);
        // Home for side 0 lies towards negative x.
        Assert.True(unit.Position.X < -1.5f);

        fight = Cast(SpellTypeE.Confuse, 1, 2, out unit);
        // Put only after the cast, so the friend isn't confused too, although it stands within the
        // area of 3.
        var friend = fight.Put(0, 1);
        fight.Run(0.2);
        Assert.Same(friend, unit.Target);
        friend.Die();
        fight.Run(2);
        // At 2.2 seconds the confusion is over and there is no enemy. The unit also ignores the
        // gate, so nothing is left to aim at.
        Assert.Null(unit.Target);
    }

    [Fact]
    public void Friends_strike_back_at_a_confused_comrade()
    {
        var spell = new Spell_Conf { id = (int)SpellTypeE.Confuse, duration = 3, area = 1 };
        var fight = new TestFight(units: [Soldier(), Soldier(6105, static unit => unit.ignore_gate = true)], spells: [spell]);
        var confused = fight.Put(0, 0);
        var friend = fight.Put(0, 1.5f, kind: 6105);
        fight.Run(0.1);
        // Cast by side 1, the spell is hostile to both units, but its area of 1 doesn't reach the
        // friend at 1.5.
        fight.Battle.CastFreely(spell.id, 1, Vector2.Zero);
        fight.Run(1);
        Assert.Same(confused, friend.Target);
        Assert.True(confused.Hp < 100 && friend.Hp < 100);
    }

    [Fact]
    public void Nobody_in_a_confused_squad_strikes_himself()
    {
        var spell = new Spell_Conf { id = (int)SpellTypeE.Confuse, duration = 3, area = 3 };
        var fight = new TestFight(units: [Soldier(change: static unit => (unit.numberofunits, unit.lvl_numberofunits) = (3, 3))], spells: [spell]);
        // The squad is alone on the field, so its members can find targets only among themselves.
        fight.Put(1, 0);
        fight.Run(0.1);
        fight.Battle.CastFreely(spell.id, 0, Vector2.Zero);
        fight.Run(2);
        var strikes = fight.Of(FightEventKind.AttackStarted).ToList();
        // Makes sure that all three really struck; the check below would also pass on an empty
        // list.
        Assert.Equal(3, strikes.Select(static strike => strike.Unit).Distinct().Count());
        Assert.All(strikes, static strike => Assert.NotEqual(strike.Unit, strike.Shot.Target));
    }
}
