using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class TalentTests : IslandByHand
{
    private const int Root = 4434, GreenThumb = 4305, Wheat = 101;

    [Fact]
    public void A_talent_is_learned_from_the_profile_and_makes_work_quicker_and_its_end_no_dearer()
    {
        Do(HttpClient.InsertReward(EntityIds.SkillPoints, 7));
        Do(HttpClient.InsertReward(EntityIds.Rubies, 50));
        Do(Village.Synchronise("test"));
        UiTest.Click(UiTest.Find<Face>("Avatar"));
        Click("Talents");
        Assert.Equal(Vars.MetaSkillD.Keys.Order(), UiTest.Shown.OfType<SkillTreeElement>().Select(static fruit => fruit.Talent.Id).Order());
        Learn(Root, points: 2);
        Learn(GreenThumb, points: 5);
        Assert.Equal((1, 0), (PlayerData.LevelOfSkill(GreenThumb), PlayerData.PlayerSkillPoints));
        UiTest.Click(UiTest.Find<Widget>("Talent 4306"));
        Click("Learn");
        Assert.True(UiTest.Has("All points spent"));
        Compare();
        Leave();

        Assert.True(Do(At(FarmSlot).ProductionFromResourcesClick(3, 2101, rubies: false)));
        var work = At(FarmSlot).Work!;
        Assert.Equal(0.85f * ItemHelper.GetItemById(Wheat)!.build_time, work.Duration, tolerance: 0.01f);
        int price = work.RubyPrice, rubies = Held(EntityIds.Rubies);
        Assert.True(Do(At(FarmSlot).FinishWork()));
        Compare();
        Assert.Equal(price, rubies - Held(EntityIds.Rubies));
    }

    private void Learn(int talent, int points)
    {
        UiTest.Click(UiTest.Find<Widget>(talent == Root ? "First talent" : $"Talent {talent}"));
        for (int i = 0; i < points; i++)
            Click("Learn");
    }
}
