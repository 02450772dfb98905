using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Daily;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class IslandPanelTests : IslandByHand
{
    private const int Wheat = 101, Flour = 221;

    protected override bool PaysOnTrust => false;

    [Fact]
    public void A_beginner_orders_collects_builds_and_speeds_up_by_taps_alone()
    {
        int wheat = Held(Wheat);
        Tap(FarmSlot);
        Click("Produce");
        Assert.Equal(Building.State.ActiveProducing, At(FarmSlot).state);
        Leave();
        Pass(60);

        Tap(FarmSlot);
        Assert.Equal(wheat + 1, Held(Wheat));
        Assert.True(UiTest.Has("Farm"));
        Leave();

        Tap(MixerSlot);
        Click("Build");
        Assert.Equal(Building.State.Building, At(MixerSlot).state);
        Leave();
        // The countdown on a building site leads straight to the ways to have it sooner.
        Tap(MixerSlot);
        UiTest.Click(UiTest.Find<Column>("1 min"));
        Pass(2);
        Assert.Equal(Building.State.Idle, At(MixerSlot).state);
        Assert.Equal(1, Held(3101));
        Compare();
    }

    [Fact]
    public void A_free_plot_says_at_any_moment_what_can_be_built()
    {
        void SetGold(int amount)
        {
            AtServer(turn => turn.Player.Items[EntityIds.Gold] = amount);
            Synchronise();
            UiTest.Wait(0.5);
        }
        bool IsShut() => UiTest.Shown.OfType<Button>().Single(static button => button.Name.StartsWith("Build ", StringComparison.Ordinal)).Grey;

        SetGold(0);
        var next = BuildingsController.spawnedBuildings.Select(static building => new UpgradeRequirements(building))
            .First(static next => !next.MissingRequrement && next.MissingMoney);
        Assert.Equal(("missingUpgrade_1", null), (next.RefusalFor(rubies: false)?.TextKey, next.RefusalFor(rubies: true)?.TextKey));
        Tap(MixerSlot);
        Assert.True(IsShut());
        SetGold(5000);
        Assert.False(IsShut());
        SetGold(0);
        Assert.True(IsShut());
        SetGold(5000);
        // Spent elsewhere: what the server refuses shows as it is, and why.
        AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 0);
        Click("Build");
        Assert.Equal((0, "cant_build_1"), (Held(EntityIds.Gold), Refusals.Last().TextKey));
        Modals.CloseAll();
        SetGold(5000);
        Tap(MixerSlot);
        Click("Build");
        Assert.Equal(Building.State.Building, At(MixerSlot).state);
    }

    [Fact]
    public void Most_also_takes_back_what_the_ingredients_do_not_last_for()
    {
        var order = new ProductionOrder(At(MillSlot));
        order.SelectProduct(order.Recipes.Single(static recipe => recipe.Product == Flour));
        while (order.PlusClick())
        {
        }
        Assert.NotNull(order.RefusalFor(rubies: false));
        Assert.Null(order.RefusalFor(rubies: true));
        Assert.True(order.MostClick());
        Assert.InRange(order.Quantity, 1, order.QueueCapacity - 1);
        Assert.False(order.MostClick());
    }

    [Fact]
    public void What_is_missing_leads_to_where_it_is_made()
    {
        Tap(MillSlot);
        UiTest.Click(UiTest.Find<RecipeCell>("Flour"));
        Click("Most");
        Click("Plus");
        Click("Produce");
        Click("Show me");
        Assert.Equal(FarmSlot, UiTest.Shown.OfType<BuildingPanel>().Last().Building.Location);
        Assert.Equal(0, Held(Flour));
    }

    [Theory]
    [InlineData(5003, "Tab StoragePage")]
    [InlineData(5004, "Tab GarrisonPage")]
    public void Builders_keep_nobody_from_goods_and_troops(int location, string first)
    {
        var building = At(location);
        building.SetBuildingValues(new() { id = building.Id, location = location, level = 1, status = "upgrading", time = GameTime.GetEpochSeconds() + 600 });
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(building);
        Assert.Equal(first, UiTest.Shown.First(static widget => widget.Name.StartsWith("Tab ", StringComparison.Ordinal)).Name);
    }

    [Fact]
    public void Whoever_sends_for_builders_goes_on_watching_them()
    {
        var garrison = At(5004);
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(garrison);
        UiTest.Wait(0.4);
        UiTest.Click(UiRoot.Find($"Tab {nameof(UpgradePage)}")!);
        Assert.Single(UiTest.Shown.OfType<UpgradePage>());
        garrison.SetBuildingValues(new() { id = garrison.Id, location = 5004, level = 1, status = "upgrading", time = GameTime.GetEpochSeconds() + 600 });
        UiTest.Wait(0.5);
        Assert.Single(UiTest.Shown.OfType<UpgradePage>());
    }

    [Fact]
    public void Trained_troops_are_told_once_all_are_ready()
    {
        SceneManager.Current!.Add(new Node("Work") { Components = { new WorkNews(UIController.uic!) } });
        var barracks = At(BarracksSlot);
        int now = GameTime.GetEpochSeconds();
        BulkWorkItems Trooper(int seconds) => new() { item = new() { id = 6101, amount = 1 }, timestamp = now + seconds };
        barracks.SetBuildingValues(new() { id = barracks.Id, location = BarracksSlot, status = "producing", work_items = [Trooper(60), Trooper(120)] });
        Pass(0);
        Pass(61);
        UiTest.Wait(1);
        Assert.False(UIController.uic!.Screen.Notice.Active);
        Pass(60);
        UiTest.Wait(1);
        Assert.True(UIController.uic!.Screen.Notice.Active);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_full_store_is_told_over_the_window_of_the_building(int room)
    {
        Tap(FarmSlot);
        Click("Produce");
        Leave();
        Pass(60);
        Owe(Wheat, Store.FreeRoom(At(FarmSlot)) - room);
        Do(HttpClient.InsertReward(Wheat, Store.FreeRoom(At(FarmSlot)) - room));
        Do(Village.Synchronise("test"));

        Tap(FarmSlot);
        Assert.Equal(room == 0, Modals.Top is RefusalPanel);
        Assert.Equal(0, Store.FreeRoom(At(FarmSlot)));
        if (room == 0)
            UiTest.Press(Key.Escape);
        Assert.IsType<BuildingPanel>(Modals.Top);
    }

    [Fact]
    public void The_notice_about_work_that_has_to_end_first_goes_with_the_work()
    {
        Tap(FarmSlot);
        Click("Produce");
        Refusal.Raise(At(FarmSlot).Work!.Blocks("missingProduce_4"));
        UiTest.Wait(1);
        Assert.IsType<RefusalPanel>(Modals.Top);
        Pass(60);
        UiTest.Wait(1);
        Assert.IsType<BuildingPanel>(Modals.Top);
    }

    [Fact]
    public void A_new_recipe_at_the_end_of_a_long_list_is_in_sight()
    {
        int[] recipes = [.. At(FarmSlot).Recepies];
        AtServer(turn => Array.ForEach(recipes, recipe => turn.Player.Items[recipe] = 1));
        Synchronise();
        ProductionPage.Announce([new ProductionOrder(At(FarmSlot)).Recipes[^1].Id]);

        Tap(FarmSlot);
        UiTest.Wait(1);
        Assert.True(UiTest.Has("New!"));
    }

    [Fact]
    public void A_recipe_that_was_seen_before_its_lab_told_of_it_is_not_new()
    {
        Tap(FarmSlot);
        UiTest.Wait(1);
        Modals.CloseAll();

        ProductionPage.Announce([new ProductionOrder(At(FarmSlot)).Recipes[0].Id]);

        Assert.Equal(0, ProductionPage.NewsOf(At(FarmSlot)));
    }

    [Fact]
    public void What_a_lab_found_while_the_game_was_closed_is_told_once()
    {
        Owe(3002, 100);
        Do(PlayerData.AddRubin(100));
        Owe(3001, 5000);
        PlayerData.AddGold(5000);
        Win(FightIds.FirstGuidedFight);
        Do(PlayerData.UnlockSlots([ArmyLabSlot]));
        Assert.True(Do(Village.CallCreateBuilding(ConstructionOffer.For(Village.slots.Single(slot => slot.locationID == ArmyLabSlot))[0])));
        Assert.True(Do(At(ArmyLabSlot).FinishWork()));
        var research = ResearchOffer.For(At(ArmyLabSlot)).First(offer => offer.Refusal is null);
        Assert.True(Do(research.StartResearch()));
        ServerClock.Advance(TimeSpan.FromDays(1));
        Open();

        Tap(ArmyLabSlot);
        Assert.IsType<RewardShow>(Modals.Top);
        Modals.CloseAll();
        Tap(BarracksSlot);
        Assert.True(UiTest.Has("New!"));
        Leave();
        Tap(BarracksSlot);
        Assert.False(UiTest.Has("New!"));
        Open();
        Tap(ArmyLabSlot);
        Assert.IsType<BuildingPanel>(Modals.Top);
    }

    [Fact]
    public void Every_building_opens_every_page_without_a_fault_at_any_window_size()
    {
        var errors = new List<string>();
        void Note(LogLevel level, string text)
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        }
        Log.Written += Note;
        foreach (var (width, height) in new[] { (1280, 720), (1024, 768), (2560, 1080) })
        {
            Screen.Size = new(width, height);
            foreach (var building in BuildingsController.spawnedBuildings.ToArray())
            {
                Tap(building.Location);
                var tabs = UiTest.Shown.OfType<Tabs>().Single();
                Assert.True(PlaceOnScreen(building) < tabs.ScreenBounds.Left, $"{building.BuildingName} lies behind its window");
                for (int page = 0; page < 3; page++)
                {
                    tabs.Selected = page;
                    GameLoop.Step();
                    UiTest.Draw(width, height).Dispose();
                    var screen = SKRect.Create(UiRoot.ScreenSize);
                    Assert.All(UiTest.Shown.OfType<BuildingPanel>().Single().SelfAndDescendants(false).OfType<Button>(),
                        button => Assert.True(screen.Contains(button.ScreenBounds), $"{building.BuildingName}: {button.Text}"));
                }
                Leave();
            }
        }
        Log.Written -= Note;
        Screen.Size = new(1280, 720);
        Assert.Empty(errors);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void However_wildly_the_island_is_pressed_it_goes_on_working(int seed)
    {
        var errors = new List<string>();
        void Note(LogLevel level, string text)
        {
            if (level == LogLevel.Error)
                errors.Add(text);
        }
        Log.Written += Note;
        var random = new Random(seed);
        for (int i = 0; i < 220; i++)
        {
            // What leads away from the island has its own tests.
            var buttons = UiTest.Shown.Where(widget =>
                widget is Button or RecipeCell or Card && widget.IsUsable && widget.Name is not "Options" and not "Avatar").ToArray();
            int choice = random.Next(10);
            if (choice < 6 && Modals.Count > 0 && buttons.Length > 0)
                UiTest.Click(buttons[random.Next(buttons.Length)]);
            else if (choice < 8)
                Tap(Village.slots[random.Next(14)].locationID);
            else if (choice == 8)
                UiTest.Press(Key.Escape);
            else
                Pass(random.Next(40));
            // Frames fly by in a test; a request would run out of time in them.
            Pass(0);
            UiTest.Wait(random.Next(3) * 0.15);
        }
        Pass(1);
        Leave();
        Tap(HallSlot);
        Assert.True(UiTest.Shown.OfType<BuildingPanel>().Any(), "the island takes no taps any more");
        Log.Written -= Note;
        Assert.Empty(errors);
        Compare();
    }

    [Theory]
    [InlineData(FilmRules.MostADay - 2, 0, false)]
    [InlineData(FilmRules.MostADay - 1, 0, true)]
    [InlineData(FilmRules.MostADay - 1, 1, false)]
    public void A_film_is_worth_an_hourglass_until_the_day_has_had_its_share(int watched, int daysAgo, bool rests)
    {
        Win(FightIds.FirstGuidedFight);
        Do(PlayerData.UnlockSlots([ArmyLabSlot]));
        Owe(3001, 5000);
        PlayerData.AddGold(5000);
        Assert.True(Do(Village.CallCreateBuilding(ConstructionOffer.For(Village.slots.Single(slot => slot.locationID == ArmyLabSlot))[0])));
        StoredSettings.Set("filmsDay", GameTime.GetEpochSeconds() / 86400 - daysAgo);
        StoredSettings.Set("filmsWatched", watched);
        SpeedUpPanel.OpenFor(At(ArmyLabSlot));
        int left = At(ArmyLabSlot).Work!.SecondsLeft;
        Click("Film");
        Assert.True(GameLoop.StepUntil(() => At(ArmyLabSlot).Work is not { } work || work.SecondsLeft < left));
        Assert.True(GameLoop.StepUntil(() => StoredSettings.GetInt("filmsWatched") == (daysAgo == 0 ? watched + 1 : 1)));
        Assert.Equal(rests, StoredSettings.GetInt(Vars.prefShowSpeedAd) > 0);
        Assert.Empty(Refusals);
    }

    [Fact]
    public void An_hourglass_that_is_missing_can_be_bought_and_runs_at_once()
    {
        const int TenMinutes = 3103;
        Win(FightIds.FirstGuidedFight);
        Do(PlayerData.UnlockSlots([ArmyLabSlot]));
        Owe(3001, 5000);
        PlayerData.AddGold(5000);
        Assert.True(Do(Village.CallCreateBuilding(ConstructionOffer.For(Village.slots.Single(slot => slot.locationID == ArmyLabSlot))[0])));
        Assert.Equal(0, Held(TenMinutes));
        int rubies = Held(EntityIds.Rubies);

        SpeedUpPanel.OpenFor(At(ArmyLabSlot));
        UiTest.Wait(0.4);
        UiTest.Click(UiTest.Find<Widget>("10 min"));
        Assert.Equal("txtReminderMissing_9", Refusals.Last().TextKey);
        int left = At(ArmyLabSlot).Work!.SecondsLeft;
        // A price that appears under the pointer takes no clicks at first.
        UiRoot.LayOut();
        UiTest.Wait(1);
        Click("Buy");
        Assert.True(GameLoop.StepUntil(() => At(ArmyLabSlot).Work is not { } work || work.SecondsLeft < left));
        Assert.Equal((rubies - ItemHelper.GetItemById(TenMinutes)!.price_r, 0), (Held(EntityIds.Rubies), Held(TenMinutes)));
    }

    /// <summary>How far from the left edge a building stands once the view has arrived.</summary>
    private static float PlaceOnScreen(Building building)
    {
        var camera = CameraMover.CM!;
        float right = (ViewPlane.FromScene(building.Node.WorldPosition) - camera.Goal).X / camera.Zoom;
        return (UiRoot.ScreenSize.Width + right * UiRoot.ScreenSize.Height) / 2;
    }
}
