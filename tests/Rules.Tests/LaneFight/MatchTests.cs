/*
 * Checks the rules of a whole lane match: energy and cards, orders, spells, special units, fights
 * with their own rules, the computer opponent and how a match ends. A test makes a TestMatch,
 * calls Ready, lets time go by with Pass and acts for a side through Play, Cast or Ask. It then
 * reads the state of Match.Sides or the messages collected in Heard. Side 0 is the player and side
 * 1 a guest or the computer, and the PlayerID of a GameOver message names the loser. Many waits
 * are tuned to the 0.75 s that units need to arrive.
 */
using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Rules.Tests.LaneFight;

public sealed class MatchTests
{
    /// <summary>
    /// Counted from Ready, there is no energy at 2 s, one at 2.2 s and five at 10.2 s. Once full,
    /// the side is not sent any further Energy message either.
    /// </summary>
    [Fact]
    public void Energy_comes_every_two_seconds_up_to_five()
    {
        var fight = new TestMatch();
        fight.Ask(0, NetworkActionUtil.CreateClientReadyAction(0));
        fight.Pass(10);
        // Who says it twice has no more of it.
        fight.Ready();
        fight.Pass(2);
        Assert.Equal(0, fight.Match.Sides[0].Energy);
        fight.Pass(0.2f);
        Assert.Equal(1, fight.Match.Sides[0].Energy);
        fight.Pass(8);
        Assert.Equal(5, fight.Match.Sides[0].Energy);
        fight.Heard.Clear();
        fight.Pass(10);
        Assert.Equal(0, fight.Count(NetworkActionE.Energy));
    }

    /// <summary>
    /// Three units appear, but the price is taken once: 5 - 3 leaves 2. They are on the field at
    /// once and ready only after 0.75 s, hence the wait of 0.8 s.
    /// </summary>
    [Fact]
    public void A_card_brings_all_its_units_and_costs_once()
    {
        var fight = new TestMatch();
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 1, -5);
        Assert.Equal(2, fight.Match.Sides[0].Energy);
        Assert.Equal(3, fight.Match.Sides[0].Units.Count);
        Assert.Equal([0, 1, 2], fight.Heard.Where(a => a.ActionType == NetworkActionE.UnitSpawnServer).Select(a => a.PObject.UnitID));
        Assert.All(fight.Match.Sides[0].Units, u => Assert.False(u.IsReady));
        fight.Pass(0.8f);
        Assert.All(fight.Match.Sides[0].Units, u => Assert.True(u.IsReady));
    }

    /// <summary>
    /// Arrival and one full attack make 1.75 s: nothing has struck at 1.7 s, and both have at 1.9
    /// s.
    /// </summary>
    [Fact]
    public void The_first_strike_takes_as_long_as_any_other()
    {
        var fight = new TestMatch(hasGuest: true);
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 0, -1);
        fight.Play(1, 0, 1);
        // Both need 0.75 s to arrive, and a second for an attack.
        fight.Pass(1.7f);
        Assert.Equal(0, fight.Count(NetworkActionE.Attack));
        fight.Pass(0.2f);
        Assert.Equal(2, fight.Count(NetworkActionE.Attack));
    }

    /// <summary>
    /// A melee unit cannot strike a flying enemy, and a unit under a move order walks away without
    /// striking, although the enemy is only 2 off. Only attacks of side 0 count, as the enemy is
    /// free to strike.
    /// </summary>
    [Theory]
    [InlineData("", false, false, true)]
    [InlineData("melee", false, false, true)]
    [InlineData("melee", true, false, false)]
    [InlineData("", false, true, false)]
    public void Who_is_sent_on_and_whose_blade_is_too_short_lets_the_enemy_be(string attack, bool flies, bool isSentOn, bool strikes)
    {
        var (soldier, enemy) = (TestMatch.Unit(TestMatch.Fighter, energy: 3), TestMatch.Unit(TestMatch.Trio, energy: 3));
        (soldier.attacktype, enemy.flying) = (attack, flies);
        var fight = new TestMatch(hasGuest: true, change: setup => setup with { Unit = kind => kind == soldier.id ? soldier : enemy });
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 0, -1);
        fight.Play(1, 1, 1);
        fight.Pass(0.8f);
        if (isSentOn)
            fight.Ask(0, NetworkActionUtil.CreateCardMoveAction(0, 0, new(-12, 0, 0), false, 0));
        fight.Pass(2);
        Assert.Equal(strikes, fight.Heard.Any(static said => said.ActionType == NetworkActionE.Attack && said.PObject.PlayerID == 0));
    }

    /// <summary>
    /// The same retreat as in the test above, mirrored for side 1: the order must come from the
    /// guest and name his own side.
    /// </summary>
    [Fact]
    public void A_guest_leads_his_troops_as_the_host_does()
    {
        var fight = new TestMatch(hasGuest: true);
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 0, -1);
        fight.Play(1, 0, 1);
        fight.Pass(0.8f);
        fight.Ask(1, NetworkActionUtil.CreateCardMoveAction(1, 0, new(12, 0, 0), false, 0));
        fight.Pass(2);
        Assert.DoesNotContain(fight.Heard, static said => said.ActionType == NetworkActionE.Attack && said.PObject.PlayerID == 1);
    }

    /// <summary>
    /// The gate loses 10, the damage of one strike, and the unit is gone with it. A second strike
    /// would show as 20.
    /// </summary>
    [Fact]
    public void Whoever_throws_himself_at_the_enemy_does_so_once()
    {
        var kind = TestMatch.Unit(TestMatch.Fighter, energy: 1);
        kind.special = "Kamikaze";
        var fight = new TestMatch(change: setup => setup with { Unit = _ => kind });
        fight.Ready();
        fight.Play(0, 0, 10);
        fight.Pass(5);
        Assert.Equal((BaseGate.StartHP - 10, 0), (fight.Match.Sides[1].Gate.HP, fight.Match.Sides[0].Units.Count));
    }

    /// <summary>What a hostile program at the other end may try.</summary>
    [Fact]
    public void A_guest_gets_nothing_that_he_has_not_paid()
    {
        var fight = new TestMatch(hasGuest: true);
        fight.Ready();
        // Cards and spells are shown before the fight, and stay.
        fight.Ask(1, NetworkActionUtil.CreatePlayerUnitsAction(1, [.. Enumerable.Repeat((CardTypeE)TestMatch.Trio, LaneSide.Cards)]));
        fight.Ask(1, NetworkActionUtil.CreatePlayerSpellsAction(1, [SpellTypeE.Burn, SpellTypeE.Burn]));
        fight.Play(1, 0, 5);
        fight.Cast(1, SpellTypeE.Heal, default);
        Assert.Empty(fight.Match.Sides[1].Units);
        Assert.Equal(0, fight.Count(NetworkActionE.SpellVisual));

        // Now there is energy, so each request has to fail for another reason: the wrong side, a
        // place that is not finite, a card number beyond the deck, a spell that he does not have.
        // The energy of 5 afterwards shows that a refused request costs nothing.
        fight.Pass(10.5f);
        fight.Ask(1, NetworkActionUtil.CreateCardPlayAction(0, 0, new(5, 0, 0)));
        fight.Play(1, 0, float.PositiveInfinity);
        fight.Play(1, 200, 5);
        fight.Cast(1, SpellTypeE.Burn, default);
        Assert.Empty(fight.Match.Sides.SelectMany(s => s.Units));
        Assert.Equal(5, fight.Match.Sides[1].Energy);

        // The first play is in order. The second, made when energy has had time to refill, adds no
        // other unit from the same card.
        fight.Play(1, 0, 5);
        fight.Pass(10);
        fight.Play(1, 0, 5);
        Assert.Single(fight.Match.Sides[1].Units);

        // A guest can give up only for himself: naming side 0 leaves the match running.
        fight.Ask(1, NetworkActionUtil.CreateSurrenderAction(0));
        Assert.False(fight.Match.IsOver);
        fight.Ask(1, NetworkActionUtil.CreateSurrenderAction(1));
        Assert.Equal(1, fight.Heard[^1].PObject.PlayerID);
    }

    /// <summary>
    /// In the Arena the gate that lost more decides, and equal gates give a draw. In the other two
    /// kinds the player loses when time is up, even with 999 taken from the enemy's gate.
    /// </summary>
    [Theory]
    [InlineData(LaneFightKinds.Arena, 0, 0, MatchController.Draw)]
    [InlineData(LaneFightKinds.Arena, 50, 0, 0)]
    [InlineData(LaneFightKinds.Arena, 0, 50, 1)]
    [InlineData(9605, 0, 999, 0)]
    [InlineData(LaneFightKinds.Village, 0, 999, 0)]
    public void Time_runs_out(int kind, float atOwnGate, float atEnemyGate, int loser)
    {
        var fight = new TestMatch(kind);
        fight.Ready();
        fight.Match.Sides[0].Gate.TakeDamage(atOwnGate);
        fight.Match.Sides[1].Gate.TakeDamage(atEnemyGate);
        // The end falls between 3 and 3.3 s after the duration, counted from Ready.
        fight.Pass(LaneFightKinds.Duration(kind) + 3);
        Assert.False(fight.Match.IsOver);
        fight.Pass(0.3f);
        Assert.Equal((NetworkActionE.GameOver, loser), (fight.Heard[^1].ActionType, fight.Heard[^1].PObject.PlayerID));
    }

    /// <summary>
    /// The enemy's gate falls first, so side 1 has lost. The blow to the other gate and the
    /// surrender come too late to change that or to send a second GameOver.
    /// </summary>
    [Fact]
    public void A_fallen_gate_ends_it_for_good()
    {
        var fight = new TestMatch(LaneFightKinds.Village);
        fight.Ready();
        fight.Pass(152);
        fight.Match.Sides[1].Gate.TakeDamage(1200);
        fight.Match.Sides[0].Gate.TakeDamage(1200);
        fight.Ask(0, NetworkActionUtil.CreateSurrenderAction(0));
        fight.Pass(10);
        Assert.Equal(1, Assert.Single(fight.Heard, a => a.ActionType == NetworkActionE.GameOver).PObject.PlayerID);
    }

    [Fact]
    public void Units_find_their_way_to_the_gate_and_take_it()
    {
        // Faster energy, so that both cards can be paid within a few seconds.
        var fight = new TestMatch(LaneFightKinds.Village, change: s => s with { EnergyTime = 0.5f });
        fight.Ready();
        fight.Pass(5);
        fight.Play(0, 0, -10);
        fight.Pass(2);
        fight.Play(0, 1, -10, 2);
        fight.Pass(100);
        // Side 1 can lose here only by its gate, because running out of time in this kind counts
        // against the player.
        Assert.Equal(1, fight.Heard[^1].PObject.PlayerID);
        Assert.True(fight.Match.Sides[0].DamageDealt >= BaseGate.StartHP);
    }

    /// <summary>
    /// The order names a point in space, whose X and Z become the X and Y of Ground. The units must
    /// come within 1.8 of it and yet not stand on one spot.
    /// </summary>
    [Fact]
    public void A_group_sent_to_a_point_stands_around_it()
    {
        var fight = new TestMatch();
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 1, -10);
        fight.Pass(1);
        fight.Ask(0, NetworkActionUtil.CreateCardMoveAction(0, 1, new(-6, 0, 3), false, 0));
        fight.Pass(1.5f);
        var places = fight.Match.Sides[0].Units.Select(u => u.Ground).ToList();
        Assert.All(places, place => Assert.InRange(Vector2.Distance(place, new(-6, 3)), 0, 1.8f));
        Assert.True(Vector2.Distance(places[0], places[1]) > 0.7f);
    }

    /// <summary>
    /// Of the 120 nothing reaches health, even though the shield holds only 100. The next 10 cost
    /// 8, and a hit of 2.5 costs nothing.
    /// </summary>
    [Fact]
    public void Shields_go_first_then_armour_then_health()
    {
        var unit = OneUnit(out var fight);
        unit.Shield(100, 10);
        unit.AddArmour(10);
        unit.TakeDamage(120);
        Assert.Equal(100, unit.Hp);
        unit.TakeDamage(10);
        Assert.Equal(92, unit.Hp);
        unit.TakeDamage(2.5f);
        Assert.Equal(92, unit.Hp);
        unit.Immunity(5);
        unit.TakeDamage(1000);
        Assert.Equal(92, unit.Hp);
        // Outlasts the immunity of 5 s and the shield's 10 s, so the last hit counts, and the
        // death is told once.
        fight.Pass(11);
        unit.TakeDamage(1000);
        Assert.True(unit.IsGone);
        Assert.Equal(1, fight.Count(NetworkActionE.Dead));
    }

    /// <summary>
    /// The burning unit has 25 health left, is still there after 2.9 s and gone after 3.1 s. The
    /// poisoned one falls from 10 to 5 and then to 1, where it stays alive.
    /// </summary>
    [Fact]
    public void Fire_kills_when_it_is_out_and_poison_never()
    {
        var unit = OneUnit(out var fight);
        unit.TakeDamage(75);
        unit.Burn(10, 6);
        fight.Pass(2.9f);
        Assert.False(unit.IsGone);
        fight.Pass(0.2f);
        Assert.True(unit.IsGone);

        // A new match, so that nothing of the fire is left.
        unit = OneUnit(out fight);
        unit.TakeDamage(90);
        unit.Poison(50, 4);
        fight.Pass(0.1f);
        Assert.Equal(5, unit.Hp);
        fight.Pass(2);
        Assert.Equal(1, unit.Hp);
    }

    /// <summary>
    /// Effects multiply while they overlap and each ends by its own clock. Two halvings give 0.25,
    /// and boosts of 2 and 3 turn 10 into 60. At 4.1 s the first pair is over, which leaves 0.5 and
    /// 30, and at 5.1 s the second is too.
    /// </summary>
    [Fact]
    public void Overlapping_spells_leave_nothing_behind()
    {
        var unit = OneUnit(out var fight);
        unit.SlowDown(2, 4);
        unit.BoostDamage(4, 2);
        fight.Pass(1);
        unit.SlowDown(2, 4);
        unit.BoostDamage(4, 3);
        Assert.Equal((0.25f, 60), (unit.SpeedCoef, unit.Damage));
        fight.Pass(3.1f);
        // Rounded, since factors put on and taken off again in floating point need not give the
        // exact number back.
        Assert.Equal((0.5f, 30), (unit.SpeedCoef, MathF.Round(unit.Damage, 3)));
        fight.Pass(1);
        Assert.Equal((1, 10), (MathF.Round(unit.SpeedCoef, 3), MathF.Round(unit.Damage, 3)));

        // Standing still, the unit cannot walk out of the smoke, so only time can end it.
        unit.HoldPosition();
        fight.Cast(0, SpellTypeE.Smoke, unit.Ground);
        Assert.True(unit.IsUnderSmoke);
        fight.Pass(8.5f);
        Assert.False(unit.IsUnderSmoke);
    }

    /// <summary>Who walks towards the enemy comes so much nearer in a second.</summary>
    [Theory]
    [InlineData(SpellTypeE.None, 2.6f)]
    [InlineData(SpellTypeE.SpeedUp, 6.5f)]
    [InlineData(SpellTypeE.Slow, 0.26f)]
    [InlineData(SpellTypeE.Root, 0)]
    [InlineData(SpellTypeE.Stun, 0)]
    [InlineData(SpellTypeE.Fear, -2.6f)]
    public void Spells_hurry_hold_and_frighten(SpellTypeE spell, float way)
    {
        var fight = new TestMatch();
        fight.Ready();
        fight.Play(1, 0, 5);
        fight.Pass(0.8f);
        var unit = fight.Match.Sides[1].Units[0];
        float from = unit.Ground.X;
        // The unit belongs to side 1, so its own side hurries it and the other side casts all the
        // rest.
        fight.Cast(spell == SpellTypeE.SpeedUp ? 1 : 0, spell, unit.Ground);
        fight.Pass(1);
        Assert.Equal(way, from - unit.Ground.X, 0.1f);
    }

    /// <summary>
    /// The numbers are the sides that the units of side 1 strike: the enemy, nobody, or their own.
    /// They are played as a trio, so that a confused one has comrades within reach.
    /// </summary>
    [Theory]
    [InlineData(SpellTypeE.None, new[] { 0 })]
    [InlineData(SpellTypeE.Stun, new int[0])]
    [InlineData(SpellTypeE.Confuse, new[] { 1 })]
    public void The_stunned_strike_nobody_and_the_confused_each_other(SpellTypeE spell, int[] struck)
    {
        var fight = new TestMatch();
        fight.Ready();
        fight.Play(0, 0, -1);
        fight.Play(1, 1, 1);
        fight.Pass(0.8f);
        fight.Cast(0, spell, new(1, 0));
        // They look around once a second.
        fight.Pass(1.5f);
        // Forgets the strikes made before the spell took hold; only the next 1.5 s count.
        fight.Heard.Clear();
        fight.Pass(1.5f);
        Assert.Equal(struck, fight.Heard.Where(static said => said.ActionType == NetworkActionE.Attack && said.PObject.PlayerID == 1)
            .Select(static said => said.PObject.EnemyPlayerID).Distinct());
    }

    /// <summary>
    /// Heal gives everything at once, while Regeneration has given 22.5 after 1.5 s, that is 15 a
    /// second, and has filled the unit up by the end.
    /// </summary>
    [Theory]
    [InlineData(SpellTypeE.Heal, 100)]
    [InlineData(SpellTypeE.Regeneration, 72.5f)]
    public void Healing_spells_help_comrades_in_their_circle_and_nobody_else(SpellTypeE spell, float soon)
    {
        var fight = new TestMatch();
        fight.Ready();
        // One comrade stands in the middle of the spell and one 7 aside. The enemy is 3.25 from
        // the middle, so close that only its side keeps it from being healed.
        fight.Play(0, 2, -5);
        fight.Play(0, 2, -5, 7);
        fight.Play(1, 2, -1.75f);
        fight.Pass(1.3f);
        UnitObject[] units = [.. fight.Match.Sides.SelectMany(static side => side.Units)];
        foreach (var unit in units)
            unit.TakeDamage(50);
        fight.Cast(0, spell, new(-5, 0));
        fight.Pass(1.5f);
        Assert.Equal([soon, 50, 50], units.Select(static unit => unit.Hp));
        fight.Pass(8);
        Assert.Equal([100, 50, 50], units.Select(static unit => unit.Hp));
    }

    /// <summary>
    /// The shot hits the enemy 2 ahead. The second enemy and the comrade are both 1.5 from that
    /// point and within the area of 2, but only the enemy loses health, and the full 10.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("balistic")]
    public void A_shot_that_splashes_strikes_all_enemies_around_and_no_comrade(string attack)
    {
        var (gunner, other) = (TestMatch.Unit(TestMatch.Fighter, energy: 1, speed: 0), TestMatch.Unit(TestMatch.Tower, energy: 1, speed: 0));
        (gunner.attacktype, gunner.aoe, other.damage) = (attack, 2, 0);
        var fight = new TestMatch(change: setup => setup with { Unit = kind => kind == gunner.id ? gunner : other });
        fight.Ready();
        fight.Play(0, 0, -2);
        fight.Play(0, 2, 0, 1.5f);
        fight.Play(1, 2, 0);
        fight.Play(1, 2, 1.5f);
        fight.Pass(2);
        Assert.Equal([100, 100, 90, 90], fight.Match.Sides.SelectMany(static side => side.Units).Select(static unit => unit.Hp));
    }

    [Fact]
    public void A_bomb_falls_on_the_enemys_gate_and_not_on_comrades()
    {
        var (bomber, other) = (TestMatch.Unit(TestMatch.Fighter, energy: 1, speed: 0), TestMatch.Unit(TestMatch.Tower, energy: 1, speed: 0));
        (bomber.special, bomber.attackspeed, other.damage) = ("Bomber", 6, 0);
        var fight = new TestMatch(change: setup => setup with { Unit = kind => kind == bomber.id ? bomber : other });
        fight.Ready();
        fight.Play(0, 0, 12);
        fight.Play(0, 2, 11);
        fight.Pass(11.8f);
        // One shot of his own, and the bomb.
        Assert.Equal((100, BaseGate.StartHP - 20), (fight.Match.Sides[0].Units[1].Hp, fight.Match.Sides[1].Gate.HP));
    }

    /// <summary>Whoever fights for the first time is helped.</summary>
    [Theory]
    [InlineData(LaneFightKinds.Arena, 30, 70)]
    [InlineData(LaneFightKinds.SoftFight, 30, 90)]
    [InlineData(FightIds.MeadowFight, 1000, 33)]
    public void Early_fights_spare_the_players_troops(int kind, float damage, float left)
    {
        var fight = new TestMatch(kind);
        fight.Ready();
        fight.Play(0, 0, -5);
        fight.Pass(1);
        fight.Match.Sides[0].Units[0].TakeDamage(damage);
        Assert.Equal(left, fight.Match.Sides[0].Units[0].Hp, 0.5f);
    }

    /// <summary>
    /// Until the player casts Heal, the enemy has no target to attack, and a hit of 1000 leaves it
    /// at 40. After the spell the same hit kills it.
    /// </summary>
    [Fact]
    public void In_the_lesson_the_enemy_waits_for_the_healing_spell()
    {
        var fight = new TestMatch(FightIds.FirstGuidedFight, change: s => s with { Fight = new() { units = [new() { id = TestMatch.Fighter }] } });
        fight.Ready();
        // The first one stands there from the start, and waits.
        fight.Pass(2);
        var enemy = Assert.Single(fight.Match.Sides[1].Units);
        enemy.TakeDamage(1000);
        Assert.Equal((40, false), (enemy.Hp, enemy.Logic.HasAttackTarget));
        fight.Cast(0, SpellTypeE.Heal, default);
        enemy.TakeDamage(1000);
        Assert.True(enemy.IsGone);
    }

    /// <summary>
    /// The first wait ends 0.1 s before the pause is over, so nobody is there yet, and each further
    /// pause brings one more. In 9502 the time of 8 counts from the enemy before, and the planned
    /// place is used. In 9701 they come every 6 s, to a place of their own.
    /// </summary>
    [Theory]
    [InlineData(9502, 0.5f, 8)]
    [InlineData(9701, 3, 6)]
    public void Enemies_come_by_plan_and_monsters_as_somebody_could_pay_them(int id, float wait, float pause)
    {
        var unit = new ConfigUnit { id = TestMatch.Fighter, time = 8, x = 5, z = 2 };
        var fight = new TestMatch(id, change: s => s with { Fight = new() { units = [unit, unit] } });
        fight.Ready();
        int[] seen = new int[3];
        for (int i = 0; i < seen.Length; i++)
        {
            fight.Pass(i == 0 ? wait + pause - 0.1f : pause);
            seen[i] = fight.Count(NetworkActionE.UnitSpawnServer);
        }

        Assert.Equal([0, 1, 2], seen);
        var place = fight.Heard.Find(static told => told.ActionType == NetworkActionE.UnitSpawnServer)!.PObject.SpawnPosition;
        Assert.Equal(id == 9502, (place.X, place.Z) == (5, 2));
    }

    /// <summary>
    /// The two units are the machine and one ball it has let out. No enemy unit is played, and yet
    /// one death is told by the end.
    /// </summary>
    [Fact]
    public void What_a_machine_lets_out_does_not_live_long()
    {
        var machine = TestMatch.Unit((int)CardTypeE.IceacreamShielded, energy: 1, speed: 0);
        machine.special = "Spawner";
        var ball = TestMatch.Unit((int)CardTypeE.TomatoTank, energy: 0);
        ball.agrorange = 0.003f;
        var fight = new TestMatch(change: s => s with { Unit = kind => kind == machine.id ? machine : kind == ball.id ? ball : null });
        fight.Ready();
        fight.Pass(5);
        fight.Play(0, 2, -10);
        fight.Pass(16);
        Assert.Equal(2, fight.Match.Sides[0].Units.Count);
        fight.Pass(18.5f);
        Assert.Equal(1, fight.Count(NetworkActionE.Dead));
    }

    /// <summary>
    /// The limit lies at 6, between the two cases. Neither unit can move, so the distance stays as
    /// played.
    /// </summary>
    [Theory]
    [InlineData(5.9, 100)]
    [InlineData(6.1, 50)]
    public void A_healer_looks_twice_as_far_as_she_strikes(float distance, float health)
    {
        var healer = TestMatch.Unit(TestMatch.Tower, energy: 1, speed: 0);
        healer.special = "Healer";
        var patient = TestMatch.Unit(TestMatch.Fighter, energy: 1, speed: 0);
        var fight = new TestMatch(change: s => s with { Unit = kind => kind == healer.id ? healer : patient });
        fight.Ready();
        fight.Pass(5);
        fight.Play(0, 2, -13);
        fight.Play(0, 0, distance - 13);
        fight.Pass(1);
        fight.Match.Sides[0].Units[1].TakeDamage(50);
        // The time in which she makes one pickup, which gives the 50 back if the patient is near
        // enough.
        fight.Pass(Healer.HealerPickupCreateTime);
        Assert.Equal(health, fight.Match.Sides[0].Units[1].Hp);
    }

    /// <summary>
    /// Nobody is hurt when the pickup is made, and it still lies there 2 s later. The healer then
    /// uses it herself, within 0.2 s of being wounded.
    /// </summary>
    [Fact]
    public void What_a_healer_drops_waits_for_the_wounded()
    {
        var healer = TestMatch.Unit(TestMatch.Tower, energy: 1, speed: 0);
        healer.special = "Healer";
        var fight = new TestMatch(change: setup => setup with { Unit = _ => healer });
        fight.Ready();
        fight.Play(0, 2, -13);
        fight.Pass(Healer.HealerPickupCreateTime + 2);
        var unit = fight.Match.Sides[0].Units[0];
        unit.TakeDamage(50);
        fight.Pass(0.2f);
        Assert.Equal(100, unit.Hp);
    }

    /// <summary>
    /// Whoever leaves is named as the loser, and the end is told only once.
    /// </summary>
    [Fact]
    public void Whoever_is_left_has_won()
    {
        var fight = new TestMatch(hasGuest: true);
        fight.Ready();
        fight.Match.Leave(1);
        Assert.Equal(1, fight.Heard.Single(static said => said.ActionType == NetworkActionE.GameOver).PObject.PlayerID);
    }

    /// <summary>
    /// Without a guest side 1 is the computer, so a strength of 2 doubles its 10 to 20 and leaves
    /// the player's strikes alone.
    /// </summary>
    [Fact]
    public void The_computers_strength_is_its_own()
    {
        var fight = new TestMatch(change: s => s with { ComputerStrength = 2 });
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 0, -1);
        fight.Play(1, 0, 1);
        fight.Pass(2);
        // Takes the first attack of a side, and throws if there was none.
        float Strike(int side) => fight.Heard.First(said => said.ActionType == NetworkActionE.Attack && said.PObject.PlayerID == side).PObject.DamageAmount;
        Assert.Equal((10, 20), (Strike(0), Strike(1)));
    }

    /// <summary>
    /// Its requests go through Ask like those of a guest. The zeros are empty places to be passed
    /// over, and the rest brings 1 + 3 + 1 = 5 units. The player does nothing and loses, whichever
    /// seed is used.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_computer_plays_its_deck_to_the_end(ulong seed)
    {
        var fight = new TestMatch(change: s => s with { Seed = seed });
        var opponent = new ComputerPlayer(
            fight.Match, [TestMatch.Fighter, 0, TestMatch.Trio, TestMatch.Fighter], [(int)SpellTypeE.Heal, 0], action => fight.Ask(1, action));
        fight.Match.Start();
        opponent.Introduce(avatar: 1);
        fight.Ask(0, NetworkActionUtil.CreateClientReadyAction(0));
        // The limit of 5400 steps keeps the test from running on forever if the match should never
        // end.
        for (int i = 0; i < 180 * 30 && !fight.Match.IsOver; i++)
        {
            fight.Match.StepOnce();
            opponent.Step(MatchController.Step);
        }

        Assert.Equal(5, fight.Count(NetworkActionE.UnitSpawnServer));
        Assert.Equal(0, fight.Heard.Last(a => a.ActionType == NetworkActionE.GameOver).PObject.PlayerID);
    }

    /// <summary>
    /// Its deck is empty, so it can only cast. While only the player has a unit on the field no
    /// spell is shown; with a unit of its own there is one.
    /// </summary>
    [Fact]
    public void The_computer_heals_its_own_troops_only()
    {
        var fight = new TestMatch(LaneFightKinds.Village);
        var opponent = new ComputerPlayer(fight.Match, [], [(int)SpellTypeE.Heal, (int)SpellTypeE.Heal], action => fight.Ask(1, action));
        fight.Ready();
        fight.Play(0, 2, -10);
        Play();
        Assert.Equal(0, fight.Count(NetworkActionE.SpellVisual));
        fight.Play(1, 2, 10);
        Play();
        Assert.NotEqual(0, fight.Count(NetworkActionE.SpellVisual));

        void Play()
        {
            for (int i = 0; i < 30 * 30; i++)
            {
                fight.Match.StepOnce();
                opponent.Step(MatchController.Step);
            }
        }
    }

    /// <summary>
    /// Health grows evenly from 100 at level 0 to 200 at level 10. Side 0 at level 2 has 120, and
    /// side 1, whose level is 5 plus the card number 1, has 160 at level 6.
    /// </summary>
    [Fact]
    public void Each_side_fights_at_its_own_level()
    {
        var kind = TestMatch.Unit(TestMatch.Fighter, energy: 0);
        (kind.maxlevel, kind.lvl_maxhp, kind.lvl_numberofunits) = (10, 200, 1);
        var fight = new TestMatch(hasGuest: true, change: s => s with { Unit = _ => kind, Level = static (side, card, _) => side == 0 ? 2 : 5 + card });
        fight.Ready();
        fight.Play(0, 0, -5);
        fight.Play(1, 1, 5);
        fight.Pass(0.1f);
        Assert.Equal((120, 160), (fight.Match.Sides[0].Units[0].Hp, fight.Match.Sides[1].Units[0].Hp));
    }

    /// <summary>
    /// Makes a new match with a single unit of side 0 that has already arrived. No enemy unit is
    /// played, so what happens to its health is up to the test.
    /// </summary>
    private static UnitObject OneUnit(out TestMatch fight)
    {
        fight = new TestMatch();
        fight.Ready();
        fight.Pass(10.5f);
        fight.Play(0, 0, -5);
        fight.Pass(1);
        return fight.Match.Sides[0].Units[0];
    }
}
