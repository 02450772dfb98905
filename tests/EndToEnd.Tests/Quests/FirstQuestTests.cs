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
