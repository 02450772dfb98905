/*
 * Checks how far a quest has come once a player record was read. Each case sets up the quest's
 * rules, a record with one building, some flour and the quest's own entry, synchronises that
 * record and then asks PlayerQuests for the status. The rules have to be in Vars.MetaQuestD
 * before, as the status comes from rules and holdings together.
 */
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;

namespace Velmor.Game.Tests.Model;

public sealed class PlayerQuestsTests : PlayerFixture
{
    private const int Quest = 10001, Flour = 211, HallSlot = 1;

    [Theory]
    [InlineData("none", 0, 0, 2, QuestStatusE.none)]
    [InlineData("none", 0, 0, 3, QuestStatusE.available)]
    [InlineData("started", 0, 4, 3, QuestStatusE.active)]
    [InlineData("started", 1, 11, 3, QuestStatusE.inprogres)]
    [InlineData("started", 0, 12, 3, QuestStatusE.done)]
    [InlineData("collected", 0, 0, 3, QuestStatusE.collected)]
    public void A_quest_is_as_far_as_record_and_holdings_say(string word, int progress, int flour, int hall, QuestStatusE expected)
    {
        // The quest opens with the building at record level 2 and ends with 5 flour on top of the
        // 7 in start_state: 11 leave it in progress, 12 make it done.
        Vars.MetaQuestD[Quest] = new QuestMetaNew
        {
            id = Quest,
            start_requirements = new GeneralMeta { buildings = [new Velmor.Rules.Definitions.Buildings { id = 1001, level = 2 }] },
            stop_requirements = new StopRequirements { state_change = new GeneralMeta { items = [new GeneralMeta.Items { id = Flour, amount = 5 }] } },
        };
        var record = NewRecord();
        // An idle building counts one more than its record level, so the hall is written as one
        // less.
        record.Village.buildings = new() { [HallSlot] = new BulkBuilding { id = 1001, level = hall - 1, status = "idle" } };
        Put(record, Flour, flour);
        record.user.quest = new()
        {
            [Quest] = new BulkUserQuests
            {
                id = Quest,
                status = word,
                progress = progress,
                start_state = new GeneralMeta { items = [new GeneralMeta.Items { id = Flour, amount = 7 }] },
            },
        };
        Assert.Null(Synchronise(record));

        Assert.Equal(expected, PlayerQuests.StatusOf(Quest));
    }
}
