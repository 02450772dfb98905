/*
 * Checks the switches through which a script steers guided fights and lessons: sparing units and
 * gates, letting the boss come, giving energy and refilling the hand. Each test first shows that
 * the battle holds something back, then sets a property of the Battle or a card in the hand, and
 * shows that it goes on. The switches take effect while the fight runs, so their order relative to
 * Run and the hits is what is tested.
 */
using Velmor.Rules.Fight;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class ScriptedFightTests
{
    [Fact]
    public void Guided_fight_spares_the_wounded_until_its_script_lets_them_fall()
    {
        var fight = new TestFight(new() { FightId = FightIds.FirstGuidedFight }, [Soldier(change: unit => unit.maxhp = 200)]);
        var unit = fight.Put(0, 0);
        fight.Run(0.1);
        unit.TakeHit(80, null);
        // This hit is dropped whole: the unit stays at 80 below its maximum. The same hit counts
        // once the switch is off, 80 + 30 = 110.
        unit.TakeHit(30, null);
        Assert.Equal(unit.Stats.MaxHp - 80, unit.Hp);
        fight.Battle.SparesWounded = false;
        unit.TakeHit(30, null);
        Assert.Equal(unit.Stats.MaxHp - 110, unit.Hp);
    }

    [Fact]
    public void Boss_comes_before_his_gate_when_the_script_calls_him()
    {
        // 30 seconds are enough to gather the 10 energy that the boss costs, so only the missing
        // call can be holding him back.
        var fight = new TestFight(new() { FightId = FightIds.FirstGuidedFight, Opponent = new() { Type = AiType.Tutorial, Units = [(6118, 1)] } },
            [Soldier(6118, unit => unit.energy = 10)]).Run(30);
        Assert.Equal(0, fight.Battle.Side(1).UnitCount);
        fight.Battle.BossMayCome = true;
        fight.Run(0.1);
        Assert.Equal(new(13, 0, 0), fight.Battle.Units[0].Position);
    }

    [Fact]
    public void In_a_lesson_units_act_but_clock_energy_and_opponent_wait_and_nobody_loses()
    {
        var setup = new FightSetup { TutorialMode = true, Duration = 5, Opponent = new() { Type = AiType.CyclicSequence, Units = [(6104, 0)] } };
        // Tutorial mode with a fight that isn't running is what puts the battle into the Lesson
        // phase.
        var fight = new TestFight(setup, [Soldier(change: Walks())], isRunning: false);
        var walker = fight.Put(0, -10);
        // Twice the duration of the fight, so a running clock would have ended it.
        fight.Run(10);
        Assert.Equal((BattlePhase.Lesson, 5f, 0), (fight.Battle.Phase, fight.Battle.TimeLeft, fight.Battle.Side(1).UnitCount));
        Assert.True(walker.Ground.X > -10);
        int energy = fight.Battle.Side(0).Energy;
        fight.Battle.LessonGivesEnergy = true;
        // 1.6 seconds are enough for one point, because the left side gains energy faster in
        // tutorial mode.
        fight.Run(1.6);
        Assert.Equal(energy + 1, fight.Battle.Side(0).Energy);

        fight.Battle.LessonSparesGates = true;
        fight.Battle.HitGate(0, 800);
        // Dropped although 400 would have remained: a spared gate refuses more than just the last
        // blow, and stays at 2000 - 800 = 1200.
        fight.Battle.HitGate(0, 800);
        Assert.Equal(1200, fight.Battle.Side(0).GateHp);
        fight.Battle.LessonSparesGates = false;
        fight.Battle.HitGate(0, 1200);
        Assert.Equal(FightResult.LOST, fight.Battle.Result);
    }

    [Fact]
    public void Tutorial_cards_leave_their_slot_to_the_script()
    {
        // The third list is the hand itself, so slot 1 starts with 6105.
        var fight = new TestFight(new() { TutorialMode = true, LeftDeck = new([], [], [6104, 6105, 6106]) }, [Soldier(), Soldier(6105), Soldier(6106)]);
        Assert.True(fight.Battle.PlayCard(0, 1, new(-5, 0)));
        // In tutorial mode no card moves up into a used slot, so it can't be played again until
        // the script writes a kind into it.
        Assert.False(fight.Battle.PlayCard(0, 1, new(-5, 0)));
        fight.Battle.Side(0).Deck!.Hand[1] = 6106;
        Assert.True(fight.Battle.PlayCard(0, 1, new(-5, 0)));
        Assert.Equal([6105, 6106], fight.Battle.Units.ToArray().Select(unit => unit.Kind));
    }
}
