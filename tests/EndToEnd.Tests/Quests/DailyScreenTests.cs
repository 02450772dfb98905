using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Startup;
using Velmor.Ui;
using Velmor.World;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The menu of the day as a player presses it.</summary>
public sealed class DailyScreenTests : GameWithServer
{
    private const int Gold = 3001;

    public DailyScreenTests()
    {
        Localization.ReadXml();
        SignIn();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage && DailyEventController.DailyEventsD.Count == 4));
        UiTest.Wait(2);
    }

    private static DailyEvent Item => DailyEventController.DailyEventsD[EventType.ITEM];

    private static Button ButtonOf(EventType type) =>
        UiTest.Shown.OfType<DailyPref>().Single(card => card.Name == $"Daily {type}").SelfAndDescendants().OfType<Button>().Single();

    [Theory]
    [InlineData(EventType.ITEM)]
    [InlineData(EventType.FIGHT)]
    [InlineData(EventType.ISLAND)]
    [InlineData(EventType.SHIP)]
    public void Go_leads_to_what_a_task_asks_for(EventType type)
    {
        Wait(HttpClient.InsertReward(KingSoup.Id, KingSoup.ToAttack));
        Synchronise();
        Open();
        ButtonOf(type).Click();
        Assert.True(GameLoop.StepUntil(() => Guide.Current!.Target is { Area: not null }));
        Assert.Equal(0, Modals.Count);
    }

    [Theory]
    [InlineData(EventType.ISLAND)]
    [InlineData(EventType.SHIP)]
    public void Go_sends_nobody_to_sea_without_the_soup_for_an_attack(EventType type)
    {
        AtServer(static turn => turn.Player.Items.Remove(KingSoup.Id));
        Synchronise();
        Open();
        ButtonOf(type).Click();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RefusalPanel));
    }

    [Fact]
    public void A_press_collects_what_is_done_and_shows_what_came()
    {
        // An order of the board may count the same goods, and pays by itself.
        QuestControllerNew.controller!.Destroy();
        GameLoop.Step();
        int reward = Item.Output.items.Single(item => item.id == Gold).amount;
        Wait(HttpClient.InsertReward(Item.GoalId, Item.Needed));
        var mission = DailyEventController.DailyEventsD[EventType.ISLAND];
        Wait(HttpClient.InsertReward(mission.GoalId, mission.Needed));
        Synchronise();
        Assert.True(GameLoop.StepUntil(() => Item.IsReached && mission.IsReached));
        // Counted only now: the goods that the task asks for may be gold.
        int gold = PlayerData.PlayerGolds;
        Open();
        var button = ButtonOf(EventType.ITEM);
        button.Click();
        button.Click();
        // Rewards wait until whoever speaks was heard out.
        Assert.True(GameLoop.StepUntil(() =>
        {
            UIController.uic!.NpcClose();
            Guide.Current?.Stop();
            return UiTest.Shown.Any(static widget => widget is RewardShow);
        }));
        Synchronise();
        Assert.Equal(gold + reward, PlayerData.PlayerGolds);
        Assert.Equal(1, UIController.uic!.modernCounterStart);

        // The menu made room for the reward; another dish waits on it.
        Assert.Null(UIController.uic.WindowOf<DailyPanel>());
        Assert.True(GameLoop.StepUntil(() =>
        {
            UIController.uic.NpcClose();
            if (Modals.Top is RewardShow)
                UiTest.Press(Engine.Platform.Key.Escape);
            return UIController.uic.WindowOf<DailyPanel>() is not null;
        }));
    }

    [Theory]
    [InlineData(EventType.ISLAND)]
    [InlineData(EventType.SHIP)]
    public void Missions_are_collected_at_sea(EventType type)
    {
        var mission = DailyEventController.DailyEventsD[type];
        SceneManager.Register("Sea", scene => WorldMapScene.Build(scene, new(() => { }, () => { }, () => true)));
        SceneManager.Load("Sea");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() =>
        {
            UIController.uic!.NpcClose();
            return UiTest.Has(Vars.read_lok("map_missions"));
        }));
        int gold = PlayerData.PlayerGolds;
        Wait(HttpClient.InsertReward(mission.GoalId, mission.Needed));
        Synchronise();
        UiTest.Click(nameof(Symbol.Slate));
        UiTest.Wait(1);
        var slip = UiTest.Shown.Single(widget => widget.Name == $"Mission {type}");
        slip.SelfAndDescendants().OfType<Button>().Single().Click();
        Assert.True(GameLoop.StepUntil(() => UiTest.Shown.Any(static widget => widget is RewardShow)));
        Synchronise();
        Assert.Equal(gold + mission.Output.items.Single(item => item.id == Gold).amount, PlayerData.PlayerGolds);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_quest_that_is_done_out_at_sea_is_told_there_unless_the_player_was_at_work_on_it(bool hasBegun)
    {
        SceneManager.Register("Sea", scene => WorldMapScene.Build(scene, new(() => { }, () => { }, () => true)));
        SceneManager.Load("Sea");
        GameLoop.Step();
        var quest = PlayerQuests.All.First(static quest => quest is { IsRunning: true, Definition: { silent: false, is_order: false, auto_complete: false } }
            && PlayerQuests.GoalOf(quest.Definition).All(static need => EntityKinds.Of(need.Id) is ItemTypeE.TOKEN or ItemTypeE.PRODUCT));
        if (hasBegun)
            Wait(HttpClient.QuestProgress(quest.Id, PlayerQuests.Begin(quest)));
        foreach (var need in PlayerQuests.GoalOf(quest.Definition))
            Wait(HttpClient.InsertReward(need.Id, need.Amount));
        Synchronise();
        Assert.Equal(QuestStatusE.done, PlayerQuests.StatusOf(quest.Id));
        bool isTold = false;
        for (int i = 0; i < 60 && !isTold; i++)
        {
            UIController.uic!.NpcClose();
            UiTest.Wait(0.25);
            isTold = UiTest.Has(Vars.read_lok($"task_{quest.Id}_text_finish"));
        }
        Assert.Equal(!hasBegun, isTold);
    }

    private static void Open()
    {
        DailyEventGraphicController.instance!.OpenDailyPanel();
        UiTest.Wait(0.5);
    }
}
