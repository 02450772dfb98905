using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class PrizeTests : IslandGame
{
    private const int General = 10156, Grove = 10013, Leopold = 6104;

    protected override bool PaysOnTrust => false;

    public PrizeTests()
    {
        Localization.ReadXml();
        Open();
    }

    [Fact]
    public void The_wheel_pays_what_it_shows_also_when_the_game_ends_while_it_turns()
    {
        int before = Held(Leopold);
        OpenWheel();
        Assert.Equal((1, 1), (Held(TokenIds.TokenSpinWheel), Held(TokenIds.TokenOpenWheel)));
        UiTest.Wait(0.6);
        UiTest.Click("Spin");
        Pass(0);
        Assert.Equal((0, before), (Held(TokenIds.TokenSpinWheel), Held(Leopold)));

        // The game is closed and opened again: the prize has waited.
        Open();
        Collect(General);
        UiTest.Wait(2);
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is RewardShow));
        Assert.Equal(before + 1, Held(Leopold));
        SeeRewards();

        OpenWheel();
        Assert.False(UiTest.Find<Button>("Spin").Enabled);
        Pass(Server.Domain.Wheel.FreeSpinSeconds);
        UiTest.Wait(0.6);
        Pass(0);
        UiTest.Wait(0.6);
        Assert.True(GameLoop.StepUntil(static () => UiTest.Find<Button>("Spin").Enabled));
        float place = UiTest.Middle(UiTest.Find<Button>("Spin")).Y;
        UiTest.Click("Spin");
        UiTest.Wait(1);
        Assert.Equal(place, UiTest.Middle(UiTest.Find<Button>("Spin")).Y, 1f);
        UiTest.Wait(13);
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is RewardShow));
        SeeRewards();
        Assert.IsType<WheelPanel>(Modals.Top);
        Compare();
    }

    [Fact]
    public void Who_is_up_at_midnight_sails_on_the_new_days_sea()
    {
        RewardController.resetWmEvents = false;
        UiTest.Wait(1);
        Assert.False(RewardController.resetWmEvents);
        Pass(86400);
        Assert.True(GameLoop.StepUntil(static () => RewardController.resetWmEvents));
    }

    [Fact]
    public void A_reward_that_something_else_closes_holds_back_no_other()
    {
        var hub = UIController.uic!;
        hub.SetNewCards("", [new(Leopold, 1)]);
        hub.SetNewCards("", [new(Leopold, 2)]);
        for (int shown = 1; shown <= 2; shown++)
        {
            Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
            Modals.CloseAll();
            Assert.Equal(shown, hub.modernCounterEnd);
        }
    }

    [Fact]
    public void A_present_that_is_handed_out_after_the_island_was_loaded_anew_shows_there()
    {
        Collect(Grove);
        UiTest.Wait(1);
        var line = new Meddler { Answers = { ["user/prize"] = null } };
        HttpClient.AnswerWith(line);
        RewardController.instance!.Touch();
        line.Answers.Clear();
        Open();
        Assert.True(GameLoop.StepUntil(static () => RewardController.instance!.nextRewardTimeStamp > 0));
        Compare();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
    }

    [Fact]
    public void The_balloon_gives_its_present_once_and_leaves()
    {
        Collect(Grove);
        UiTest.Wait(4);
        var balloon = SceneManager.FindComponent<BalonLogic>()!;
        Assert.True(balloon.IsHere);
        for (int i = 0; i < 3; i++)
            RewardController.instance!.Touch();
        UiTest.Wait(1.5);
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is RewardShow));
        SeeRewards();
        UiTest.Wait(6);
        Pass(0);
        Assert.False(balloon.IsHere);
        Assert.Equal(1, Held(TokenIds.TokenOpenBaloon));
        RewardController.instance!.Touch();
        UiTest.Wait(2);
        Assert.Equal(0, Modals.Count);
        Compare();
    }

    [Fact]
    public void A_lunchbox_opens_for_who_has_one_and_rattles_for_who_has_not()
    {
        const int Wooden = 3601, Iron = 3602, Basket = 3604;
        Owe(Wooden, 1);
        Do(HttpClient.InsertReward(Wooden, 1));
        Do(Village.Synchronise("test"));
        UiTest.Wait(1);
        UiTest.Click("Chests");
        UiTest.Wait(0.6);
        // The first tasks come with a quest. None of a beginner's packs an iron one, and nothing a basket.
        Assert.Equal(Vars.read_lok("chest_from_quests"), IslandChests.SourceOf(Wooden));
        AtServer(static turn => turn.Player.Quests[QuestIds.questForAiTraderSam] = new() { Collected = true });
        Synchronise();
        Assert.Equal([Vars.read_lok("chest_from_tasks"), Vars.read_lok("chest_from_quests"), null],
            ((int[])[Wooden, Iron, Basket]).Select(IslandChests.SourceOf));
        UiTest.Click(UiTest.Find<ChestsPanelElements>($"Chest {Iron}"));
        Pass(0);
        Assert.IsType<ChestsPanel>(Modals.Top);
        UiTest.Click(UiTest.Find<ChestsPanelElements>("First chest"));
        Pass(0);
        Assert.True(GameLoop.StepUntil(() => Modals.Top is RewardShow));
        SeeRewards();
        Pass(0);
        Assert.Equal(0, Held(Wooden));
        Compare();
    }

    [Fact]
    public void Each_of_the_three_fights_brings_one_mine_and_no_more()
    {
        Assert.True(IsRefused());
        foreach (int fight in RewardMine.rewardedFight.Take(2))
            Win(fight);
        Synchronise();
        for (int i = 0; i < 4; i++)
        {
            UiTest.Wait(3);
            Pass(0);
        }
        Assert.Equal(2, BuildingsController.spawnedBuildings.Count(building => building.Location >= 5100));
        Assert.Equal(1050, At(5100).Id);
        Assert.True(IsRefused());
        Compare();

        bool IsRefused() => Do(HttpClient.CreateBuilding(1052, 5102, pUseRubies: true)).IsRefusal();
    }

    private void OpenWheel()
    {
        Collect(General);
        UiTest.Wait(2);
        UiTest.Click("Wheel");
        Assert.True(GameLoop.StepUntil(() => Modals.Top is WheelPanel));
        Pass(0);
    }

    /// <summary>As if the player had come that far.</summary>
    private static void Collect(int quest) => GameEntityStorage.Instance.Add(new QuestItem(quest, QuestRecords.CollectedAmount));

    private static void SeeRewards()
    {
        while (Modals.Top is RewardShow show)
        {
            show.Click();
            UiTest.Wait(0.6);
        }
    }

    private void Open()
    {
        SceneManager.Register("Island with prizes", GameScenes.BuildHome);
        SceneManager.Load("Island with prizes");
        GameLoop.Step();
        // Nobody explains anything here.
        QuestControllerNew.controller!.Enabled = false;
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Pass(1);
    }
}
