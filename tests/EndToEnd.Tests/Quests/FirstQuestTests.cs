using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstQuestTests : GameWithServer
{
    protected override string Start => "new";

    [Fact]
    public void Whoever_asks_for_quests_as_the_island_appears_is_not_told_that_the_story_is_over()
    {
        Localization.ReadXml();
        SignIn();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        Assert.True(GameLoop.StepUntil(static () => UIController.uic?.OpenQuests is not null));
        Assert.Empty(PlayerQuests.All);
        UIController.uic!.OpenQuests!();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is not null));
        Assert.IsType<QuestPanel>(Modals.Top);
    }

    [Fact]
    public void Whoever_asks_for_quests_while_the_first_one_begins_is_shown_it()
    {
        Localization.ReadXml();
        SignIn();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        Assert.True(GameLoop.StepUntil(static () => QuestControllerNew.controller is not null && QuestControllerNew.IsMovingOn));
        Assert.DoesNotContain(PlayerQuests.All, static quest => quest.IsRunning);
        UIController.uic!.OpenQuests!();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is not null));
        Assert.IsType<QuestPanel>(Modals.Top);
    }
}
