/*
 * Checks the frame of a fight: clock and countdown, energy, gates that fall or are spared, how a
 * fight ends, stars and statistics. Each test builds its own TestFight, moves simulated time on
 * with Run, and then reads the Battle; where damage matters, HitGate deals it directly, so no unit
 * has to fight its way there. Side 0 is the left one, and results such as WON are told from its
 * point of view. Gates start with 2000 hit points unless the setup says otherwise, and the sizes
 * of the hits rely on that.
 */
using Velmor.Rules.Fight;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class MatchTests
{
    [Fact]
    public void Clock_waits_for_the_player_and_runs_through_the_countdown()
    {
        var fight = new TestFight(new() { WaitsForPlayer = true, Duration = 60 }, isRunning: false);
        fight.Run(20);
        Assert.Equal(60, fight.Battle.TimeLeft);

        // The clock already runs during the countdown, which lasts 5 seconds: 4.9 + 0.1 seconds
        // after Begin the phase changes and 60 - 5 = 55 are left.
        fight.Battle.Begin();
        fight.Run(4.9);
        Assert.Equal(BattlePhase.Countdown, fight.Battle.Phase);
        Assert.False(fight.Battle.CanPlayCards);
        fight.Run(0.1);
        Assert.Equal(BattlePhase.Running, fight.Battle.Phase);
        Assert.True(fight.Battle.CanPlayCards);
        Assert.Equal(55, fight.Battle.TimeLeft, Step);
    }

    /// <summary>
    /// Both sides start with 5 and stop at 10: at an interval of 2, 10 seconds bring 5 + 5 = 10 and
    /// 30 seconds no more. In tutorial mode the left side has a shorter interval of its own, so in
    /// 6 seconds it gains 4 while the right side gains 6 / 2 = 3.
    /// </summary>
    [Theory]
    [InlineData(false, 2, 2, 6, 6)]
    [InlineData(false, 2, 10, 10, 10)]
    [InlineData(false, 2, 30, 10, 10)]
    [InlineData(false, 1, 3, 8, 8)]
    [InlineData(true, 2, 6, 9, 8)]
    public void Energy_rises_by_the_side_s_interval(bool tutorial, float interval, float seconds, int left, int right)
    {
        var fight = new TestFight(new() { TutorialMode = tutorial, EnergyTime = interval }).Run(seconds);
        Assert.Equal((left, right), (fight.Battle.Side(0).Energy, fight.Battle.Side(1).Energy));
    }

    [Fact]
    public void Energy_spent_at_the_limit_returns_after_a_whole_interval()
    {
        // Energy reaches 10 after 10 seconds, so 13 lies halfway through what would be another
        // interval. If the timer went on at the limit, the next point would come 1 second after
        // the spending, not 2. Putting the soldier costs 4 and leaves 6.
        var fight = new TestFight(units: [Soldier(change: unit => unit.energy = 4)]).Run(13);
        fight.Put(0, -10);
        fight.Run(1.9);
        Assert.Equal(6, fight.Battle.Side(0).Energy);
        fight.Run(0.1);
        Assert.Equal(7, fight.Battle.Side(0).Energy);
    }

    /// <summary>
    /// Fights 9401 and 9406, and fights against a player, are decided by the higher gate, equal
    /// gates giving a draw. In the rest the left side loses when time runs out, even with 2000
    /// against 1.
    /// </summary>
    [Theory]
    [InlineData(9401, false, 1500, 1600, FightResult.LOST, EndCause.StrongerGate)]
    [InlineData(9406, false, 1600, 1500, FightResult.WON, EndCause.StrongerGate)]
    [InlineData(9401, false, 2000, 2000, FightResult.DRAW, EndCause.StrongerGate)]
    [InlineData(0, true, 1600, 1500, FightResult.WON, EndCause.StrongerGate)]
    [InlineData(0, false, 2000, 1, FightResult.LOST, EndCause.TimeUp)]
    [InlineData(4, false, 2000, 1, FightResult.LOST, EndCause.TimeUp)]
    [InlineData(9502, false, 2000, 1, FightResult.LOST, EndCause.TimeUp)]
    public void When_time_is_up_generals_and_players_compare_gates_and_all_others_have_held_out(
        int fightId, bool isAgainstPlayer, float left, float right, FightResult result, EndCause cause)
    {
        // A RightDeck is what makes the opponent a player here; the fight with id 0 has a
        // different outcome with and without it.
        var fight = new TestFight(new()
        {
            FightId = fightId,
            Type = FightIds.TypeOf(fightId)!.Value,
            Duration = 1,
            LeftGateHp = left,
            RightGateHp = right,
            RightDeck = isAgainstPlayer ? new([6101, 6102, 6103], [0, 0, 0]) : null,
        });
        fight.Run(1.1);
        Assert.Equal(new FightEnding(result, cause), fight.Battle.Ending);
    }

    /// <summary>
    /// The tutorial protects both gates. The pirate attack protects only the left one, and only
    /// until the pirates have been beaten once.
    /// </summary>
    [Theory]
    [InlineData(9501, FightTypeEnum.TutorialOne, true, 1, false)]
    [InlineData(9501, FightTypeEnum.TutorialOne, true, 0, false)]
    [InlineData(5, FightTypeEnum.PirateAttack, false, 0, false)]
    [InlineData(5, FightTypeEnum.PirateAttack, false, 1, true)]
    [InlineData(5, FightTypeEnum.PirateAttack, true, 0, true)]
    public void Protected_gates_ignore_the_last_hit(int fightId, FightTypeEnum type, bool beaten, int gate, bool falls)
    {
        var battle = new TestFight(new() { FightId = fightId, Type = type, HasBeatenPirates = beaten }).Battle;
        battle.HitGate(gate, 1750);
        // 1750 + 300 exceeds 2000, so this hit would bring down an unprotected gate.
        battle.HitGate(gate, 300);
        Assert.Equal(falls, battle.Result is not null);
        if (falls)
            return;
        battle.HitGate(gate, 200);
        // 2000 - 1750 - 200 = 50: the hit of 300 was dropped whole, not cut down to what the gate
        // could bear, while a smaller one still counts.
        Assert.Equal(50, battle.Side(gate).GateHp);
        if (gate != 1)
            return;
        // Lifting the protection applies to later hits at once, so the remaining 50 now decide the
        // fight.
        battle.EnemyGateMayFall = true;
        battle.HitGate(gate, 50);
        Assert.Equal(FightResult.WON, battle.Result);
    }

    /// <summary>
    /// Gate damage of 500 or more leaves one star, whatever the losses. Below that, up to 6 lost
    /// units give three stars and 7 give two. With 2000 the left gate falls first, so the later hit
    /// on the right gate can't turn the defeat into a win.
    /// </summary>
    [Theory]
    [InlineData(500, 0, 1)]
    [InlineData(499, 6, 3)]
    [InlineData(499, 7, 2)]
    [InlineData(1200, 0, 1)]
    [InlineData(2000, 0, 0)]
    public void Underground_fights_give_stars(int damage, int losses, int stars)
    {
        var fight = new TestFight(new() { FightId = 9603, Type = FightTypeEnum.UndergroundOne });
        for (int i = 0; i < losses; i++)
            fight.Put(0, -10).Die();
        fight.Battle.HitGate(0, damage);
        fight.Battle.HitGate(1, 2000);
        Assert.Equal((stars == 0 ? FightResult.LOST : FightResult.WON, stars), (fight.Battle.Result, fight.Battle.Ending?.Stars));
    }

    /// <summary>
    /// Once the right gate has fallen, a surrender changes neither result nor cause, units stand
    /// still though time runs on, and no second Ended event follows.
    /// </summary>
    [Fact]
    public void A_decided_fight_stays_decided()
    {
        var fight = new TestFight(units: [Soldier(change: Walks())]);
        var unit = fight.Put(0, 0);
        fight.Run(1);
        fight.Battle.HitGate(1, 2000);
        var place = unit.Position;
        fight.Battle.Surrender(0);
        fight.Run(1);
        Assert.Equal(FightResult.WON, fight.Battle.Result);
        Assert.Equal(EndCause.GateFell, fight.Battle.Ending?.Cause);
        Assert.Equal(place, unit.Position);
        Assert.Single(fight.Of(FightEventKind.Ended));
    }

    [Fact]
    public void Statistics_count_what_units_did_while_they_acted()
    {
        // The 30 seconds beforehand fill up the energy that the units cost. Only the first kind
        // has a spawn_time of 1 second.
        var fight = new TestFight(units: [Soldier(change: unit => unit.spawn_time = 1), Soldier(6105)]).Run(30);
        fight.Put(0, 0, level: 3);
        var enemy = fight.Put(1, 1, kind: 6105);
        fight.Run(6.5);
        enemy.Die();
        fight.Battle.Surrender(1);

        var mine = fight.Battle.Side(0).Statistics[6104];
        // Time spent spawning isn't counted, and only full seconds are: 6.5 - 1 = 5.5 gives 5,
        // while the enemy gets 6.
        Assert.Equal((3, 1, 0, 5), (mine.Level, mine.TimesSpawned, mine.TimesDied, mine.TimeAlive));
        Assert.Equal(mine.DamageDealt, fight.Battle.Side(1).Statistics[6105].DamageTaken);
        Assert.Equal((60, 1, 6), (mine.DamageDealt, fight.Battle.Side(1).Statistics[6105].TimesDied, fight.Battle.Side(1).Statistics[6105].TimeAlive));
    }
}
