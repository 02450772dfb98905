using Velmor.Rules.Definitions;
using Velmor.Rules.Quests;

namespace Velmor.Rules.Tests.Quests;

public class QuestGoalsTests
{
    private static readonly QuestMetaNew s_quest = new()
    {
        stop_requirements = new StopRequirements
        {
            state = new GeneralMeta { buildings = [new Rules.Definitions.Buildings { id = 1005, level = 2 }] },
            state_change = new GeneralMeta { items = [new GeneralMeta.Items { id = 211, amount = 5 }] },
        },
    };

    [Theory]
    [InlineData(7, 99, 12)]
    [InlineData(0, 99, 5)]
    [InlineData(null, 3, 8)]
    [InlineData(null, null, 5)]
    public void Gains_count_from_the_start_and_before_it_from_now(int? atStart, int? now, int goal)
    {
        var start = atStart is { } amount ? new GeneralMeta { items = [new GeneralMeta.Items { id = 211, amount = amount }] } : null;

        Assert.Equal([new QuestNeed(1005, 3), new QuestNeed(211, goal)], QuestGoals.ToFinish(s_quest, start, _ => now));
    }

    [Fact]
    public void A_block_is_read_in_the_order_that_names_the_target()
    {
        var block = new GeneralMeta
        {
            xp = 500,
            skill_points = 2,
            tech = [new GeneralMeta.Techs { id = 7001, level = 1 }],
            quests = [new GeneralMeta.Quests { id = 10002, status = "collected" }],
            fight = [new GeneralMeta.Fights { id = 9501, amount = 1 }],
        };

        Assert.Equal([new(9501, 1), new(10002, 4), new(3004, 2), new(7001, 1), new(3003, 500)], QuestGoals.Read(block));
    }

    [Theory]
    [InlineData(10002, 0, 2, false)]
    [InlineData(10002, 0, 4, true)]
    [InlineData(2001, 0, null, false)]
    [InlineData(2001, 0, 0, true)]
    [InlineData(211, 5, 4, false)]
    [InlineData(211, 5, 5, true)]
    public void A_need_is_met_by_what_is_owned(int id, int amount, int? held, bool met) =>
        Assert.Equal(met, QuestGoals.AreMet([new QuestNeed(id, amount)], _ => held));
}
