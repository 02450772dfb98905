using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Startup;
using Velmor.Tutorials;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Quests as a player meets them, against the real server.</summary>
public sealed class QuestScreenTests : GameWithServer
{
    private const int Gold = 3001, BoardQuest = 10198, BoardToken = 3359, LastHint = 10010;

    public QuestScreenTests()
    {
        Localization.ReadXml();
        SignIn();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage && Waiting.Length > 0));
        UiTest.Wait(2);
    }

    private static LiveQuest[] Waiting => [.. PlayerQuests.All.Where(quest => quest.IsDone && !quest.Definition.silent)];

    [Fact]
    public void One_press_collects_what_is_done_and_pays_it_once()
    {
        var waiting = Waiting;
        int gold = PlayerData.PlayerGolds;
        for (int i = 0; i < 20 && PlayerQuests.StatusOf(waiting[0].Id) != QuestStatusE.collected; i++)
        {
            Modals.CloseAll();
            UiTest.Wait(1);
            UiTest.Click("Go");
            // An impatient player presses twice, which may take the next one, too.
            UiTest.Click("Go");
            UiTest.Wait(1);
        }
        Synchronise();
        var collected = waiting.Where(static quest => PlayerQuests.StatusOf(quest.Id) == QuestStatusE.collected).ToArray();
        Assert.NotEmpty(collected);
        Assert.Equal(gold + collected.SelectMany(static quest => quest.Reward)
            .Where(static reward => reward.ID == Gold).Sum(static reward => reward.Amount), PlayerData.PlayerGolds);
    }

    [Fact]
    public void The_hint_of_the_last_quest_goes_as_soon_as_it_is_collected()
    {
        int last = Waiting[0].Id;
        foreach (var other in PlayerQuests.All.Where(quest => quest.Id != last && quest.Status != QuestStatusE.collected).ToArray())
            Vars.MetaQuestD.Remove(other.Id);
        UiTest.Wait(1);
        var hint = UiTest.Shown.OfType<QuestHint>().Single();

        Assert.True(Wait(QuestControllerNew.controller!.FinishQuest(last)));
        UiTest.Wait(1);

        Assert.False(hint.Active);
    }

    [Fact]
    public void A_newcomer_collects_before_he_is_led_on()
    {
        Assert.NotNull(QuestControllerNew.controller!.NextToShow);
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        for (int i = 0; i < 40; i++)
        {
            UiTest.Wait(0.25);
            Assert.False(Guide.Current!.IsGuiding);
        }
        Assert.Equal(GuideNames.Go, Pointed());

        // In a window the player looks around by himself.
        new Panel("Mill").Open();
        UiTest.Wait(12);
        Assert.Null(Pointed());

        // Whoever may choose among several knows the button, and the finger would lie on the next quest.
        GameEntityStorage.Instance.Add(new QuestItem(QuestIds.QuestList, QuestRecords.CollectedAmount));
        Modals.CloseAll();
        UiTest.Wait(12);
        Assert.Null(Pointed());

        static string? Pointed() => UiTest.Shown.OfType<Finger>().Select(static finger => finger.Target).OfType<GuideTarget>().SingleOrDefault()?.ToString();
    }

    [Fact]
    public void The_news_of_orders_leads_to_their_board_and_who_looks_at_it_has_done_what_its_quest_asks_for()
    {
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        // Later news would take the place of these.
        Assert.True(GameLoop.StepUntil(static () => RewardController.instance!.IsBalloonHere));
        UIController.uic.OrdersLvlUp(QuestScreens.OpenBoard);
        Assert.True(GameLoop.StepUntil(static () => UiTest.Has(Vars.read_lok("txtReminderOrdertitle"))));
        UiTest.Wait(1);
        // The server's next record would take it back.
        GameEntityStorage.Instance.Add(new QuestItem(BoardQuest, QuestRecords.StartedAmount));
        // The town hall opens with another page.
        var hall = BuildingsController.spawnedBuildings.Single(static building => building.Id == BuildingIds.Headquarters);
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(hall);
        UiTest.Wait(1);
        Modals.CloseAll();
        UiTest.Wait(1);
        Assert.Equal(0, PlayerData.GetValueForID(BoardToken));
        UiTest.Click(UIController.uic.Screen.Notice);
        UiTest.Wait(0.5);
        Assert.Equal(OrderBoard.ORDERSCAP, UiTest.Shown.Count(widget => widget is OrderCard));
        Assert.True(GameLoop.StepUntil(() => PlayerData.GetValueForID(BoardToken) == 1));
    }

    [Fact]
    public void The_first_new_level_is_greeted_once_and_after_its_celebration()
    {
        string greeting = Vars.read_lok($"task_{QuestIds.LicoriceGrove}_dialogBoxText");
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        foreach (bool isFirst in new[] { true, false })
        {
            UIController.uic.LvlUpOn();
            Assert.True(GameLoop.StepUntil(static () => UiTest.Shown.OfType<Celebration>().Any()));
            UiTest.Wait(1);
            Assert.False(UIController.uic.IsSpeaking);
            Modals.CloseAll();
            UiTest.Wait(2);
            Assert.Equal(isFirst, UiTest.Has(greeting));
            UIController.uic.NpcClose();
        }
    }

    [Theory]
    [InlineData("stays", 1)]
    [InlineData("leaves", 1)]
    [InlineData("is just coming back", 1)]
    [InlineData("begins anew", 0)]
    public void A_new_town_hall_is_celebrated_once_wherever_its_player_is_but_on_no_other_island(string player, int celebrations)
    {
        const int SecondHall = 10017;
        AtServer(static turn => turn.Player.Quests[SecondHall] = new());
        Synchronise();
        var line = new Meddler { Answers = { ["bulk2"] = null } };
        HttpClient.AnswerWith(line);
        var collected = QuestControllerNew.controller!.FinishQuest(SecondHall);
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        line.Answers.Clear();
        if (player is "leaves" or "begins anew")
        {
            SceneManager.Register("Elsewhere", static _ => { });
            SceneManager.Load("Elsewhere");
            Assert.True(Wait(collected));
        }
        if (player == "begins anew")
        {
            Wait(HttpClient.DeleteVillage());
            SignIn();
        }
        if (player != "stays")
        {
            SceneManager.Load("Home");
            // The answer comes while the island is made.
            GameLoop.Step(3);
        }
        Assert.True(Wait(collected));
        SceneManager.Find("Lessons")!.Active = false;
        int seen = 0;
        for (int second = 0; second < 12; second++)
        {
            UIController.uic!.NpcClose();
            UiTest.Wait(1);
            seen += UiTest.Shown.OfType<Celebration>().Count();
            Modals.CloseAll();
        }
        Assert.Equal(celebrations, seen);
    }

    [Fact]
    public void Each_look_at_the_hourglasses_ends_one_quest()
    {
        const int Barracks = 5005, Trooper = 6101;
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
        // Set up at the server: any record that comes meanwhile would undo what only the game believes.
        AtServer(static turn =>
        {
            turn.Player.Items.Remove(TokenIds.TokenShowSpeedup1);
            turn.Player.Items.Remove(TokenIds.TokenShowSpeedup2);
            (turn.Player.Quests[QuestIds.HurryTroops], turn.Player.Quests[QuestIds.HurryResearch]) = (new(), new());
            var barracks = turn.Player.Buildings[Barracks];
            (barracks.Status, barracks.Jobs) = (Server.Domain.BuildingStatus.Producing, [new(Trooper, 1, turn.Now + 600)]);
        });
        Wait(BuildingsController.bcc!.Synchronise("test"));
        foreach (int research in new[] { 0, 1 })
        {
            SpeedUpPanel.OpenFor(BuildingsController.bcc.buildingsOnSlots[Barracks]);
            UiTest.Wait(1);
            Assert.True(GameLoop.StepUntil(static () => Zurazar.HttpClient.CallsCounter == 0 && !QuestControllerNew.IsMovingOn));
            Synchronise();
            Assert.Equal((1, research), (PlayerData.GetValueForID(TokenIds.TokenShowSpeedup1), PlayerData.GetValueForID(TokenIds.TokenShowSpeedup2)));
            Modals.CloseAll();
        }
    }

    /// <summary>Whoever could not end one of them would wait for all that follow.</summary>
    [Fact]
    public void A_look_is_enough_for_quests_that_ask_for_no_more()
    {
        int[] quests = [QuestIds.SuperTroopers, QuestIds.Notices, QuestIds.Shards, QuestIds.Packs, QuestIds.Statues];
        int[] looks =
        [
            TokenIds.TokenShowSupperTroopers, TokenIds.TokenShowNotification, TokenIds.TokenShowItemsShards, TokenIds.TokenShowStarterPack,
            TokenIds.TokenShowItemsSecretShards, TokenIds.TokenShowUnitInfo, TokenIds.TokenShowItems, TokenIds.TokenTradeBuy,
            TokenIds.TokenTraderMike,
        ];
        SceneManager.Find("Lessons")!.Active = false;
        var hub = UIController.uic!;
        hub.NpcClose();
        AtServer(turn =>
        {
            foreach (int look in looks)
                turn.Player.Items.Remove(look);
            foreach (int quest in quests)
                turn.Player.Quests[quest] = new();
        });
        Wait(BuildingsController.bcc!.Synchronise("test"));

        TurnTo(new CraftController(Find(BuildingIds.Barracks)));
        TurnTo(new ShardsShop(Find(BuildingIds.FoodLab)));
        TurnTo(new StatuesPage());
        TurnTo(new FindsPage());
        UiTest.Find<ItemTile>("Item info").Click();
        ThingPanel.HasReadTroop();
        new NotificationAction().Open();
        new MarketPanel().Open();
        var mike = new TraderMike();
        Wait(mike.Ask());
        mike.CreatePanel(hub).Open();
        Modals.CloseAll();
        // The shop opens where somebody who lacks rubies finds some; from there he turns to the packs.
        hub.OpenFreeRuby();
        Assert.True(GameLoop.StepUntil(() => hub.WindowOf<ShopPanel>() is not null));
        hub.WindowOf<ShopPanel>()!.SelfAndDescendants().OfType<Tabs>().Single().Selected = (int)ShopPage.Packages;

        Assert.True(GameLoop.StepUntil(static () => Zurazar.HttpClient.CallsCounter == 0 && !QuestControllerNew.IsMovingOn));
        Synchronise();
        Assert.Equal(looks, looks.Where(static look => PlayerData.GetValueForID(look) == 1));

        static Building Find(int kind) => BuildingsController.spawnedBuildings.First(building => building.Id == kind);

        static void TurnTo(Widget page)
        {
            var tabs = new Tabs { { "", new Row() }, { "", page } };
            new Panel("") { Children = { tabs } }.Open();
            tabs.Selected = 1;
        }
    }

    [Fact]
    public void A_quest_that_insists_lets_news_be_read_and_closed_after_its_first_words_and_then_goes_on()
    {
        const int Pirates = 10436, PiratesBeaten = 3398;
        SceneManager.Find("Lessons")!.Active = false;
        QuestControllerNew.controller!.Enabled = false;
        var hub = UIController.uic!;
        AtServer(static turn =>
        {
            turn.Player.Items.Remove(PiratesBeaten);
            turn.Player.Quests[Pirates] = new();
            turn.Player.Pirates = new() { Arrives = turn.Now - 60, Leaves = turn.Now + 86400 };
        });
        Synchronise();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindByTag(GuideNames.PirateShip).Any()));
        QuestControllerNew.controller.GoOrCollect(Pirates);
        Assert.True(hub.IsSpeaking);
        var news = new Panel("News");
        news.Open();
        hub.NpcClose();
        UiTest.Wait(10);
        Assert.Equal((news, true, false), (Modals.Top, Guide.Current!.IsGuiding, UiRoot.IsLocked));
        Assert.Null(Guide.Current.Target);
        UiTest.Click("Close");
        Assert.True(GameLoop.StepUntil(static () => Guide.Current!.Target is not null || !Guide.Current.IsGuiding));
        Assert.NotNull(Guide.Current.Target);
    }

    [Fact]
    public void Who_is_no_newcomer_chooses_among_several_quests()
    {
        GameEntityStorage.Instance.Add(new QuestItem(LastHint, QuestRecords.CollectedAmount));
        UiTest.Wait(1);
        var bubble = UiTest.Shown.OfType<SmallQuestPrefab>().First(each => each.Id != 0);
        var place = bubble.ScreenBounds;
        UiTest.ClickAt(new(place.Left + 100, place.MidY));
        Assert.True(bubble.shown);
        UiTest.ClickAt(new(place.Left + 20, bubble.ScreenBounds.MidY));
        Assert.False(bubble.shown);
    }

    [Fact]
    public void What_a_quest_leads_to_does_not_vanish_under_the_others_once_its_giver_has_spoken()
    {
        const int FirstFlight = 10079;
        GameEntityStorage.Instance.Add(new QuestItem(LastHint, QuestRecords.CollectedAmount));
        SceneManager.Find("Lessons")!.Active = false;
        QuestControllerNew.controller!.Enabled = false;
        UIController.uic!.NpcStart(1, "txt_mininpc_start4", 0);
        UiTest.Wait(1);

        QuestControllerNew.controller.LeadTo(PlayerQuests.Look(Vars.MetaQuestD[FirstFlight]));
        UIController.uic.NpcClose();
        UiTest.Wait(2);

        var airship = Assert.IsType<PlaceTarget>(Guide.Current!.Target).Usual!.Value;
        Assert.False(UiTest.Shown.OfType<HomeQuests>().Single().ScreenBounds.Contains(airship));
    }

    [Theory]
    [InlineData(5018)]
    [InlineData(5102)]
    public void The_way_to_the_islands_edge_ends_beside_quests_and_buttons_from_however_far_away_it_is_shown(int location)
    {
        GameEntityStorage.Instance.Add(new QuestItem(LastHint, QuestRecords.CollectedAmount));
        SceneManager.Find("Lessons")!.Active = false;
        QuestControllerNew.controller!.Enabled = false;
        UIController.uic!.NpcClose();
        CameraMover.CM!.ZoomTo(ViewBounds.Farthest, default, atOnce: true);
        UiTest.Wait(1);

        var plot = Assert.IsType<PlaceTarget>(IslandTargets.Slot(BuildingsController.bcc!.slots.Single(slot => slot.locationID == location)).Target);
        plot.BringIntoView();
        UiTest.Wait(2);

        Assert.DoesNotContain(UIController.uic.Screen.Children.OfType<Widget>(),
            part => part.ActiveInTree && part.ScreenBounds.Contains(plot.Usual!.Value));
    }

    [Fact]
    public void A_bubble_opens_and_closes_as_the_lesson_about_it_says()
    {
        GameEntityStorage.Instance.Add(new QuestItem(LastHint, QuestRecords.CollectedAmount));
        UiTest.Wait(1);
        var bubble = UiTest.Shown.OfType<SmallQuestPrefab>().First(each => each.Id != 0);
        var helper = MiniNPCcharacter.instance!;
        // Samuel may have begun to introduce himself.
        helper.Node.Active = false;
        helper.Node.Active = true;
        helper.StartScenario3();
        var seen = new List<bool> { false };
        for (int i = 0; i < 60 && helper.scenarioRunning; i++)
        {
            Modals.CloseAll();
            UiTest.Wait(1);
            if (UIController.uic!.IsSpeaking)
                UiTest.ClickAt(new(590, 300));
            if (bubble.shown != seen[^1])
                seen.Add(bubble.shown);
        }
        Assert.Equal([false, true, false], seen);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Samuel_is_heard_out_by_presses_anywhere_and_gives_the_island_back_and_one_on_his_ship_comes_aboard(bool comesAboard)
    {
        var helper = MiniNPCcharacter.instance!;
        // He may have begun to introduce himself.
        helper.Node.Active = false;
        helper.Node.Active = true;
        helper.StartScenarioTraderSam();
        bool hasShownShip = false;
        for (int i = 0; i < 60 && helper.scenarioRunning; i++)
        {
            if (!hasShownShip)
                Modals.CloseAll();
            Guide.Current!.Stop();
            UiTest.Wait(1);
            hasShownShip |= UiTest.Has(Vars.read_lok("txt_mininpc_sam_05"));
            if (!UIController.uic!.IsSpeaking)
                continue;
            var ship = IslandTargets.Place(SceneManager.FindByTag(GuideNames.Samuel).First()).Target!.Area!.Value;
            UiTest.ClickAt(hasShownShip && comesAboard ? new(ship.MidX, ship.MidY) : new(590, 60));
        }
        Assert.Equal((true, false), (hasShownShip, helper.scenarioRunning));
        UiTest.Wait(1.5);
        Assert.Equal(comesAboard, UIController.uic!.panelIsOnScreen);
        Assert.False(SceneManager.FindComponent<CameraClickOnObject>()!.block);
    }

    [Fact]
    public void The_storys_last_words_wait_until_the_clouds_are_gone_and_the_next_quest_waits_for_them()
    {
        int[] plots = Areas.Plots[AreaIds.MidnightBuffet];
        StoredSettings.Set("sc3_shown", 1);
        StoredSettings.Set("sts_shown", 1);
        AtServer(turn =>
        {
            turn.Player.Quests[QuestIds.LastLand] = new() { Collected = true };
            turn.Player.Slots.ExceptWith(plots);
        });
        Synchronise();
        var helper = MiniNPCcharacter.instance!;
        helper.Node.Active = false;
        helper.Node.Active = true;
        // Whoever takes a reward before the clouds are gone.
        QuestControllerNew.controller!.GoOrCollect(Waiting[0].Id);
        Assert.True(GameLoop.StepUntil(() => helper.scenarioRunning));
        UiTest.Wait(10);
        Assert.Equal((true, false), (helper.scenarioRunning, UIController.uic!.IsSpeaking));
        AtServer(turn => turn.Player.Slots.UnionWith(plots));
        Synchronise();
        for (int i = 0; i < 20 && !UIController.uic.IsSpeaking; i++)
        {
            Modals.CloseAll();
            UiTest.Wait(1);
        }
        Assert.True(UiTest.Has(Vars.read_lok("farewell_general")));
    }

    [Fact]
    public void A_second_mill_counts_whenever_it_was_built() =>
        Assert.True(GameLoop.StepUntil(static () => PlayerData.GetValueForID(TokenIds.TokenBuildSecondMill) == 1));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_is_refused_a_reward_sees_how_things_stand_or_is_told(bool isPaidAlready)
    {
        int told = 0;
        Refusal.Raised += _ => told++;
        var quest = Waiting.First(static quest => !quest.Definition.auto_complete);
        AtServer(turn =>
        {
            if (isPaidAlready)
                turn.Player.Quests[quest.Id].Collected = true;
            else
                turn.Player.Quests.Remove(quest.Id);
        });
        QuestControllerNew.controller!.GoOrCollect(quest.Id);
        Assert.True(GameLoop.StepUntil(() => told > 0 || PlayerQuests.StatusOf(quest.Id) == QuestStatusE.collected));
        UiTest.Wait(0.5);
        Assert.Equal(isPaidAlready ? 0 : 1, told);
    }
}
