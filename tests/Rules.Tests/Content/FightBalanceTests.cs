using Velmor.Players;
using Velmor.Rules.Fight;

namespace Velmor.Rules.Tests.Content;

public class FightBalanceTests
{
    private const int Times = 10;

    /// <summary>
    /// So few fights only tell a wall from a fight; the benchmark "fight-table" tells how hard each one is. They end the
    /// same way every time.
    /// </summary>
    [Fact]
    public void No_fight_is_a_wall_for_those_who_meet_it()
    {
        var trial = new FightTrial(ContentFolder.Game);
        var walls = from stage in Stage.All.AsParallel()
                    let average = trial.Wins(stage.Fight, stage.Deck, Skill.Average, Times)
                    let practised = trial.Wins(stage.Fight, stage.Deck, Skill.Practised, Times)
                    where average < stage.Wanted.Average - 40 || practised < 60
                    select $"definitions/fights.json: {stage.Fight} is won by {average} % of average and {practised} % of practised players";
        Assert.Empty(walls);
    }

    /// <summary>Their training falls behind the player's, so only their manners keep them a danger. The benchmark "pirates" shows more.</summary>
    [Fact]
    public void Pirates_win_every_third_fight_however_far_the_player_is()
    {
        var trial = new FightTrial(ContentFolder.Game);
        Assert.All(Stage.DecksOfLevels, stage =>
            Assert.InRange(trial.Wins(FightIds.Pirates, stage.Deck, Skill.Average, 4 * Times, stage.PlayerLevel), 45, 85));
    }
}
