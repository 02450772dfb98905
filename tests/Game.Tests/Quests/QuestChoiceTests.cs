using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Definitions;

namespace Velmor.Game.Tests.Quests;

public sealed class QuestChoiceTests
{
    [Fact]
    public void What_waits_to_be_collected_calls_before_what_runs()
    {
        LiveQuest[] all =
        [
            At(7, QuestStatusE.done), At(5, QuestStatusE.inprogres), At(3, QuestStatusE.done), At(1, QuestStatusE.active),
            At(0, QuestStatusE.collected), At(2, QuestStatusE.available),
            At(4, QuestStatusE.done, quest => quest.silent = true), At(6, QuestStatusE.done, quest => quest.auto_complete = true),
            At(8, QuestStatusE.active, quest => quest.hq_requirement = 3), At(9, QuestStatusE.active, quest => quest.name = "not now"),
        ];
        Assert.Equal([3, 7, 1, 5], QuestChoice.ForHome(all, hall: 2, quest => quest.Definition.name != "not now").Select(quest => quest.Order));
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(3, true)]
    public void The_list_looks_one_town_hall_ahead(int hall, bool isListed) =>
        Assert.Equal(isListed, QuestChoice.ForPanel([At(1, QuestStatusE.active, quest => quest.hq_requirement = 4)], hall).Any());

    [Theory]
    [InlineData(3, 3, 3)] // Where the finger points.
    [InlineData(0, 3, 3)] // It rests: the words stay.
    [InlineData(0, 7, 1)] // That one is over.
    public void The_one_hint_changes_only_with_the_way_that_is_shown(int led, int ledLast, int expected)
    {
        LiveQuest[] quests = [At(1, QuestStatusE.active), At(3, QuestStatusE.active)];
        Assert.Equal(expected, QuestChoice.ForHint(quests, 10500 + led, 10500 + ledLast)?.Order);
        Assert.Equal(2, QuestChoice.ForHint([At(2, QuestStatusE.done), .. quests], 10500 + led, 10500 + ledLast)?.Order);
    }

    private static LiveQuest At(int order, QuestStatusE status, Action<QuestMetaNew>? with = null)
    {
        var quest = new QuestMetaNew { id = 10500 + order, order_index = order };
        with?.Invoke(quest);
        return new(quest, status, 0, 1);
    }
}
