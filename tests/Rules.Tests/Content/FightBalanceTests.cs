using Velmor.Players;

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
}
