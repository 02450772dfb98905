/*
 * Checks how a player gets on: research, levels, quests, fights, tokens and the league. The domain
 * code is called directly, without a server, on a TestVillage whose Player holds the state, while
 * At(seconds) gives the turn at a chosen moment. xUnit makes a new instance of the class for every
 * test case, so _village starts afresh and the cases don't depend on each other. A broken rule
 * shows as a Refusal, and several tests go on with the same player after one, so a refused call
 * must leave him as he was.
 */
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class ProgressTests
{
    private readonly TestVillage _village = new();

    [Fact]
    public void A_research_runs_in_one_lab_at_a_time_and_opens_what_follows()
    {
        // With a second lab standing at 5006, the refusal at 299 comes from the research still
        // running in 5014 and not from a missing building.
        _village.Place(1032, 5006);
        Research.Begin(_village.At(0), 5014, 7001);
        Assert.Throws<Refusal>(() => Research.Begin(_village.At(299), 5006, 7001));
        Assert.DoesNotContain(7002, _village.At(299).Player.Techs.Keys);

        // The research takes 300 seconds: one second earlier it still blocked the other lab, now
        // its level counts. Amount answers for techs and goods alike.
        Assert.Equal((1, 1, 270), (_village.At(300).Amount(7001), _village.At(300).Amount(2006), _village.At(300).Amount(3001)));
        Assert.Throws<Refusal>(() => Research.Begin(_village.At(300), 5014, 7001));
        Research.Begin(_village.At(300), 5014, 7002);
        Hurry.WithRubies(_village.At(500), 5014);
        Assert.Equal((1, 37), (_village.Player.Techs[7002], _village.Player.Rubies));
    }

    [Fact]
    public void A_unit_rises_at_once_for_its_cards()
    {
        Research.Begin(_village.At(0), 5004, 7401);
        Assert.Equal((1, 1, 290), (_village.Player.Techs[7401], _village.Player.Items[6101], _village.Player.Items[3001]));
        Assert.Throws<Refusal>(() => Research.Begin(_village.At(0), 5004, 7401));
        // Nine cards are not enough as long as the building at 5004 is too low. Once it has level
        // 1, the second level costs four of them, 9 - 4 = 5, and neither the last refusal nor the
        // grant changes that.
        _village.Player.Items[6101] = 9;
        Assert.Throws<Refusal>(() => Research.Begin(_village.At(0), 5004, 7401));
        _village.Player.Buildings[5004].Level = 1;
        Research.Begin(_village.At(0), 5004, 7401);
        Assert.Throws<Refusal>(() => Research.Begin(_village.At(0), 5004, 7401));
        // Whoever is given a troop that he has trained keeps its level.
        _village.At(0).Grant(7401, 1);
        Assert.Equal((2, 5), (_village.Player.Techs[7401], _village.Player.Items[6101]));
    }

    /// <summary>
    /// Level 1 has 7 points and each further level brings 2. The first step lies exactly at 100, so
    /// 99 falls short of it, and even two thousand million end at level 4.
    /// </summary>
    [Theory]
    [InlineData(99, 1, 7)]
    [InlineData(100, 2, 9)]
    [InlineData(250, 3, 11)]
    [InlineData(2_000_000_000, 4, 13)]
    public void Each_level_brings_skill_points(int xp, int level, int points)
    {
        _village.At(0).AddExperience(xp);
        Assert.Equal((level, points), (_village.Player.Level, _village.Player.SkillPoints));
    }

    [Fact]
    public void A_quest_pays_once_and_only_for_what_was_gained_since_its_start()
    {
        Quests.Start(_village.At(0), 10001);
        _village.Player.Items[101] += 2;
        // Starting a running quest again is accepted but must not move the count noted at its
        // start. Counted from here, the single item added below would make 1 instead of the 3 that
        // are needed.
        Quests.Start(_village.At(1), 10001);
        Assert.Throws<Refusal>(() => Quests.End(_village.At(1), 10001));
        _village.Player.Items[101]++;

        Quests.End(_village.At(2), 10001);
        Assert.Throws<Refusal>(() => Quests.End(_village.At(3), 10001));
        Assert.Throws<Refusal>(() => Quests.Start(_village.At(3), 10001));
        // Experience of 100 brings 9 skill points, as the levels above show, so the tenth comes
        // from the quest itself.
        Assert.Equal((100, 42, 325, 10), (_village.Player.Xp, _village.Player.Rubies, _village.Player.Items[3001], _village.Player.SkillPoints));
    }

    [Fact]
    public void What_was_done_before_a_quest_does_not_count_for_it()
    {
        const int Fight = 10003;
        // The quest notes these five when it starts, so 5 is refused and 6 ends it.
        _village.Player.Counters[CounterIds.Fights] = 5;
        Quests.Start(_village.At(0), Fight);
        Assert.Throws<Refusal>(() => Quests.End(_village.At(0), Fight));
        _village.Player.Counters[CounterIds.Fights]++;
        Quests.End(_village.At(0), Fight);
    }

    [Fact]
    public void A_quest_starts_only_after_those_before_it()
    {
        Assert.Throws<Refusal>(() => Quests.Start(_village.At(0), 10002));
        Quests.Start(_village.At(0), 10001);
        // It is not enough that 10001 is running; it has to be ended first.
        Assert.Throws<Refusal>(() => Quests.Start(_village.At(0), 10002));
        _village.Player.Items[101] += 3;
        Quests.End(_village.At(0), 10001);
        Quests.Start(_village.At(0), 10002);
    }

    [Theory]
    [InlineData(FightTypeEnum.MonsterFight, 11017)]
    [InlineData(FightTypeEnum.AttackOnShip, 11005)]
    [InlineData(FightTypeEnum.AttackOnVillage, 11001)]
    public void Every_fight_counts_but_only_a_victory_beats_somebody(FightTypeEnum type, int counter)
    {
        foreach (var result in new[] { FightResult.LOST, FightResult.DRAW, FightResult.WON })
            Fights.InsertFightResult(_village.At(0), new FightReport(9701, 1, result, type));
        Assert.Equal((3, 1), (_village.At(0).Amount(11134), _village.At(0).Amount(counter)));
    }

    /// <summary>
    /// Fleeing counts just for a lost fight, where it takes both the 200 points and the fight away.
    /// A victory with the same flag keeps its 600.
    /// </summary>
    [Theory]
    [InlineData(FightResult.LOST, false, 200, 1)]
    [InlineData(FightResult.LOST, true, 0, 0)]
    [InlineData(FightResult.WON, true, 600, 1)]
    public void Who_runs_before_a_gate_was_hit_earns_nothing(FightResult result, bool hasFled, int points, int fights)
    {
        Fights.InsertFightResult(_village.At(0), new FightReport(FightIds.AnyArena, 0, result, FightTypeEnum.Arena, hasFled));
        Assert.Equal((points, fights), (_village.At(0).Amount(11016), _village.At(0).Amount(11134)));
    }

    [Fact]
    public void A_token_asked_for_twice_is_held_once_and_a_key_is_paid_once()
    {
        // The second round must neither throw nor charge again, and asking for 5 of 3304 still
        // leaves one.
        for (int time = 0; time < 2; time++)
        {
            Shop.BuyToken(_village.At(0), 3304, 5);
            Shop.BuyToken(_village.At(0), 3202, 1);
        }
        Assert.Equal((1, 1, 150), (_village.Player.Items[3304], _village.Player.Items[3202], _village.Player.Items[3001]));
    }

    /// <summary>
    /// For 9603 a 3 is already kept: a won 2 doesn't lower it and a lost 9 doesn't raise it. An
    /// arena fight leaves nothing under its id, yet 11134 counts it like the others.
    /// </summary>
    [Theory]
    [InlineData(9603, 2, FightResult.WON, 3)]
    [InlineData(9603, 9, FightResult.LOST, 3)]
    [InlineData(9604, 2, FightResult.WON, 2)]
    [InlineData(9604, 0, FightResult.DRAW, 0)]
    [InlineData(FightIds.AnyArena, 1, FightResult.WON, 0)]
    public void A_fight_keeps_the_best_result(int id, int amount, FightResult result, int kept)
    {
        _village.Player.Fights[9603] = new Fight(3, 6);
        Fights.InsertFightResult(_village.At(0), new FightReport(id, amount, result, FightTypeEnum.UndergroundOne));
        Assert.Equal((kept, 1), (_village.At(0).Amount(id), _village.At(0).Amount(11134)));
    }

    [Fact]
    public void Every_player_stands_somewhere_in_the_league()
    {
        _village.Player.Statistics.Points = 100_000;
        // The list passed in is empty, yet ten stand at the top and three below the player, so the
        // ranking fills the league by itself.
        var best = Ranking.For(_village.At(0), [], top: 10, around: 3);
        Assert.Equal((1, 10, 0, 3), (best.user.rank, best.top.Count, best.user_h.Count, best.user_l.Count));
        _village.Player.Statistics.Points = -1;
        var last = Ranking.For(_village.At(0), [], top: 1, around: 1);
        Assert.Equal((last.user.rank - 1, 0), (last.user_h[0].rank, last.user_l.Count));
    }
}
