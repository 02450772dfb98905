using Velmor.Rules.Definitions;
using Velmor.Rules.Quests;

namespace Velmor.Game.Tests.Quests;

public sealed class QuestSubjectTests
{
    private const int CookieSquad = 6101, SmokeScreen = 6001, Wheat = 101;

    [Theory]
    [InlineData(CookieSquad, CookieSquad, true)]
    [InlineData(11009, CookieSquad, true)]
    [InlineData(3392, CookieSquad, true)]
    [InlineData(11015, Wheat, true)]
    [InlineData(11014, SmokeScreen, true)]
    // To beat the pirates, and to learn: training more of them does neither.
    [InlineData(3398, CookieSquad, false)]
    [InlineData(7401, CookieSquad, false)]
    [InlineData(7401, 7401, true)]
    public void Only_what_a_quest_asks_for_brings_it_on(int need, int ordered, bool isAsked)
    {
        var goal = new GeneralMeta();
        if (need is > 7000 and < 8000)
            goal.tech = [new() { id = need, level = 2 }];
        else
            goal.items = [new() { id = need, amount = 1 }];
        Assert.Equal(isAsked, QuestSubjects.AsksFor(new() { stop_requirements = new() { state = goal } }, ordered));
    }
}
