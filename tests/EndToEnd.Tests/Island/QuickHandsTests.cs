using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Server.Domain;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Somebody who knows what he wants, on a slow line: each of his presses means something else, so each counts.</summary>
public sealed class QuickHandsTests : IslandByHand
{
    private const int Recruit = 6101, Dough = 250, Wheat = 101;

    /// <summary>Seconds that an answer takes at most, and between two presses.</summary>
    private const double Slowness = 0.8, Pause = 0.3;

    private double _slowness = Slowness;

    protected override string Start => "settled";

    [Fact]
    public void Whoever_trains_again_as_soon_as_his_recruits_are_collected_is_heard()
    {
        AtServer(static turn =>
        {
            turn.Player.Items[Dough] = 20;
            var barracks = turn.BuildingAt(BarracksSlot);
            barracks.Status = BuildingStatus.Producing;
            barracks.Jobs = [new(Recruit, 1, turn.Now - 5)];
        });
        Do(Village.Synchronise("test"));
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(At(BarracksSlot));
        UiTest.Wait(0.7);
        SlowDown();
        UiTest.Click("Collect");
        Assert.True(GameLoop.StepUntil(static () => UiTest.Shown.OfType<Button>().Any(static button => button is { Name: "Produce", IsUsable: true })));
        UiTest.Click("Produce");
        Rest();
        Assert.NotNull(At(BarracksSlot).Work);
    }

    [Fact]
    public void Whoever_hurries_the_next_recruit_as_soon_as_the_first_is_collected_is_heard_once()
    {
        AtServer(static turn =>
        {
            turn.Player.Rubies = 50;
            var barracks = turn.BuildingAt(BarracksSlot);
            barracks.Status = BuildingStatus.Producing;
            barracks.Jobs = [new(Recruit, 1, turn.Now - 5), new(Recruit, 1, turn.Now + 500), new(Recruit, 1, turn.Now + 1000)];
        });
        Do(Village.Synchronise("test"));
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(At(BarracksSlot));
        UiTest.Wait(0.7);
        int price = At(BarracksSlot).Work!.RubyPrice;
        SlowDown(3);
        Press("Collect", "Finish 1 now", "Finish 1 now");
        Rest();
        Assert.Equal((1, 50 - price), (At(BarracksSlot).QueueBalance, Held(EntityIds.Rubies)));
        Assert.Empty(Refusals);
    }

    [Fact]
    public void Who_hurries_what_ends_before_it_is_his_turn_hears_of_no_fault_and_an_hourglass_is_for_the_whole_order()
    {
        AtServer(static turn =>
        {
            turn.Player.Items[EntityIds.Hourglass] = 5;
            (turn.BuildingAt(MillSlot).Status, turn.BuildingAt(MillSlot).Time) = (BuildingStatus.Upgrading, turn.Now + 5);
            var barracks = turn.BuildingAt(BarracksSlot);
            barracks.Status = BuildingStatus.Producing;
            barracks.Jobs = [new(Recruit, 1, turn.Now + 5), new(Recruit, 1, turn.Now + 500)];
        });
        Do(Village.Synchronise("test"));
        int rubies = Held(EntityIds.Rubies);
        SlowDown(3);
        // Quests are still told of the orders.
        foreach (int slot in (int[])[MillSlot, BarracksSlot])
            _ = BuildingsController.ActionsAt(slot).Do(static () => Time.RealDelay(Pause));
        _ = At(MillSlot).FinishWork();
        _ = At(BarracksSlot).SpeedUp(EntityIds.Hourglass);
        ServerClock.Advance(TimeSpan.FromSeconds(5));
        Rest();
        Assert.Empty(Refusals);
        Assert.Equal((rubies, 4), (Held(EntityIds.Rubies), Held(EntityIds.Hourglass)));
    }

    [Fact]
    public void Whoever_learns_one_talent_after_the_other_has_both()
    {
        AtServer(static turn => turn.Player.SkillPoints = 20);
        Synchronise();
        UIController.uic!.SkillTreePanOn();
        var talents = UiTest.Shown.OfType<SkillTreeElement>().Select(static fruit => fruit.Talent).ToArray();
        var root = talents.Single(static talent => talent.Id == SkillTree.Root);
        while (!root.IsLearned)
        {
            Wait(HttpClient.UserAddSkillPoints(root.Id, 1));
            Synchronise();
        }
        Talent[] wanted = [.. talents.Where(static talent => talent is { IsOpen: true, Points: 0 }).Take(2)];
        UiTest.Wait(0.7);
        SlowDown();
        foreach (var talent in wanted)
            Press($"Talent {talent.Id}", "Learn");
        Rest();
        Assert.All(wanted, static talent => Assert.Equal(1, talent.Points));
    }

    [Fact]
    public void Whoever_buys_one_ware_after_the_other_from_Mike_has_both()
    {
        AtServer(static turn => turn.Player.Items[EntityIds.Gold] = 9000);
        Synchronise();
        var mike = new TraderMike();
        Wait(mike.Ask());
        mike.Visit!.departure_time = GameTime.GetEpochSeconds() + 5400;
        int[] wares = [.. mike.Visit.data.Where(static ware => ware is { amount: > 1, price: < 3000 }).Select(static ware => ware.id).Take(2)];
        int[] before = [.. wares.Select(Held)];
        UIController.uic!.Show(() => mike.CreatePanel(UIController.uic));
        UiTest.Wait(0.7);
        SlowDown();
        foreach (int ware in wares)
            Press($"Ware {ware}", GuideNames.Trade);
        Rest();
        Assert.Equal(before.Select(static held => held + 1), wares.Select(Held));
    }

    [Fact]
    public void Whoever_unloads_one_good_after_the_other_has_both_ashore_also_from_a_window_that_was_opened_anew()
    {
        int[] goods = [221, 222];
        AtServer(turn => (turn.Player.Rubies, turn.Player.Items[goods[0]], turn.Player.Items[goods[1]]) = (500, 5, 5));
        Synchronise();
        Do(ShipHandler.CreateShip());
        foreach (int good in goods)
            Assert.True(Do(ShipHandler.LoadShip(good, 2)));
        SlowDown(4);
        foreach (int good in goods)
        {
            UIController.uic!.Show(static () => new ShipPanel(UIController.uic));
            UiTest.Wait(0.7);
            Press($"Ware {good}", "Unload");
            Modals.CloseAll();
        }
        Rest();
        Assert.Equal([4, 4], goods.Select(Held));
    }

    [Fact]
    public void A_double_click_turns_one_hourglass_and_a_later_one_the_next()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Hourglass], turn.Player.Items[EntityIds.Gold], turn.Player.Items[201]) = (5, 9000, 40));
        Do(Village.Synchronise("test"));
        Assert.True(Do(At(MillSlot).UpgradeThisBuilding(rubies: false)));
        SpeedUpPanel.OpenFor(At(MillSlot));
        UiTest.Wait(0.7);
        foreach (int left in (int[])[4, 3])
        {
            Press("1 min", "1 min");
            UiTest.Wait(0.7);
            Pass(0);
            Assert.Equal(left, Held(EntityIds.Hourglass));
        }
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(3)]
    public void Whoever_turns_one_hourglass_after_the_other_and_pays_for_the_rest_is_heard_each_time(double most)
    {
        int[] hourglasses = [.. SpeedUps.All.Take(2).Select(static speedUp => speedUp.Item)];
        HurryBarracks(3000, 1, hourglasses);
        SlowDown(most);
        Press("1 min", "5 min", "Finish");
        Rest();
        Assert.Null(At(BarracksSlot).Work);
        Assert.All(hourglasses, static hourglass => Assert.Equal(0, Held(hourglass)));
    }

    [Theory]
    [InlineData(0.05, 7, 3000, 2)]
    [InlineData(3, 7, 3000, 2)]
    [InlineData(3, 7, 150, 4)]
    [InlineData(0.05, 3, 3000, 0)]
    [InlineData(3, 3, 3000, 0)]
    public void Whoever_turns_the_same_five_times_has_turned_as_many_as_there_are_and_as_the_work_takes(double most, int held, int seconds, int left)
    {
        HurryBarracks(seconds, held, EntityIds.Hourglass);
        SlowDown(most);
        var place = UiTest.Middle(UiTest.Find<Widget>("1 min"));
        for (int i = 0; i < 5; i++)
        {
            UiTest.ClickAt(place);
            UiTest.Wait(0.37);
        }
        Rest();
        Assert.Equal(left, Held(EntityIds.Hourglass));
        Assert.All(Refusals, refusal => Assert.Equal((3, "txtReminderMissing_9"), (held, refusal.TextKey)));
        Assert.Equal(left == 0, Refusals.Count > 0);
    }

    [Theory]
    [InlineData(1, 0.02)]
    [InlineData(2, 0.3)]
    [InlineData(3, 1)]
    public void The_number_of_hourglasses_falls_by_each_that_is_turned_and_never_rises_again(int seed, double most)
    {
        HurryBarracks(3000, 8, EntityIds.Hourglass);
        HttpClient.AnswerWith(new LateAnswers(seed, most));
        var hourglass = UiTest.Shown.OfType<Column>().Single(static column => column.Name == "1 min");
        List<string> numbers = [];
        GameLoop.FrameStarting += () => numbers.Add(hourglass.Children.OfType<ItemTile>().Single().Count);
        for (int i = 0; i < 5; i++)
        {
            UiTest.ClickAt(UiTest.Middle(hourglass));
            UiTest.Wait(0.5);
        }
        Rest();
        Assert.Equal(["x8", "x7", "x6", "x5", "x4", "x3"], numbers.Where((number, i) => i == 0 || number != numbers[i - 1]));
    }

    [Fact]
    public void Whoever_presses_again_on_what_his_lab_has_just_found_is_told_of_no_fault()
    {
        AtServer(static turn => turn.Player.Rubies = 5000);
        Do(Village.Synchronise("test"));
        var offer = BuildingsController.spawnedBuildings.Where(static building => building.TypeId == BuildingTypeE.ResearchBuilding)
            .SelectMany(ResearchOffer.For).First(static offer => offer.Refusal is null);
        Assert.True(Do(offer.StartResearch()));
        SlowDown();
        Assert.True(Wait(BuildingsController.spawnedBuildings.Single(static building => building.Work?.Kind == WorkKind.Research).FinishWork()));
        Assert.False(Do(offer.StartResearch()));
        Assert.Equal(1, Held(offer.Id));
        Assert.Empty(Refusals);
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(3)]
    public void Whoever_presses_where_he_has_just_bought_an_hourglass_means_that_one(double most)
    {
        HurryBarracks(3000, 0, EntityIds.Hourglass);
        int end = At(BarracksSlot).Work!.End;
        SlowDown(most);
        Press("1 min");
        UiTest.Wait(0.7);
        Press("Buy", "1 min");
        Rest();
        Assert.Equal((end - 60, 0), (At(BarracksSlot).Work!.End, Held(EntityIds.Hourglass)));
        Assert.InRange(Held(EntityIds.Rubies), 490, 499);
        Assert.Equal("txtReminderMissing_9", Assert.Single(Refusals).TextKey);
    }

    [Theory]
    [InlineData("1 min", 4)]
    [InlineData("5 min", 0)]
    public void Whoever_pays_for_a_piece_after_an_hourglass_pays_for_no_other_where_that_has_made_it_ready(string hourglass, int paid)
    {
        AtServer(static turn =>
        {
            (turn.Player.Items[EntityIds.Hourglass], turn.Player.Items[SpeedUps.OfShortFilm]) = (1, 1);
            var mixer = turn.BuildingAt(MixerSlot);
            mixer.Status = BuildingStatus.Producing;
            mixer.Jobs = [new(Dough, 1, turn.Now + 250), new(Dough, 1, turn.Now + 550), new(Dough, 1, turn.Now + 850)];
        });
        Do(Village.Synchronise("test"));
        int rubies = Held(EntityIds.Rubies);
        SpeedUpPanel.OpenFor(At(MixerSlot));
        UiTest.Wait(0.7);
        SlowDown(3);
        Press(hourglass, "Finish");
        Rest();
        Assert.Equal((1, rubies - paid), (At(MixerSlot).QueueBalance, Held(EntityIds.Rubies)));
    }

    [Fact]
    public void Whoever_hurries_one_building_after_the_other_turns_an_hourglass_at_each()
    {
        AtServer(static turn =>
        {
            turn.Player.Items[EntityIds.Hourglass] = 5;
            foreach (int slot in (int[])[MillSlot, BarracksSlot])
                (turn.BuildingAt(slot).Status, turn.BuildingAt(slot).Time) = (BuildingStatus.Upgrading, turn.Now + 3000);
        });
        Do(Village.Synchronise("test"));
        // The next window opens long before the answer comes.
        SlowDown(3);
        foreach (int slot in (int[])[MillSlot, BarracksSlot])
        {
            SpeedUpPanel.OpenFor(At(slot));
            UiTest.Wait(0.5);
            Press("1 min");
            Modals.CloseAll();
        }
        Rest();
        Assert.Empty(Refusals);
        Assert.Equal(3, Held(EntityIds.Hourglass));
    }

    [Fact]
    public void Whoever_asks_for_one_good_while_all_go_ashore_hears_of_no_full_store()
    {
        const int Good = 221;
        AtServer(turn => (turn.Player.Rubies, turn.Player.Items[Good]) = (500, 5));
        Synchronise();
        Do(ShipHandler.CreateShip());
        Assert.True(Do(ShipHandler.LoadShip(Good, 2)));
        UIController.uic!.Show(static () => new ShipPanel(UIController.uic));
        UiTest.Wait(0.7);
        SlowDown();
        Press($"Ware {Good}", GuideNames.UnloadShip, "Unload");
        Rest();
        Assert.Equal(5, Held(Good));
        Assert.Empty(Refusals);
    }

    [Fact]
    public void Whoever_orders_where_he_has_just_let_builders_in_is_told_that_they_are_at_work()
    {
        AtServer(static turn => (turn.Player.Items[EntityIds.Gold], turn.Player.Items[201], turn.Player.Items[Dough]) = (9000, 40, 20));
        Do(Village.Synchronise("test"));
        var order = new ProductionOrder(At(BarracksSlot));
        Assert.True(order.SelectProduct(order.Recipes.Single(static recipe => recipe.Product == Recruit)));
        SlowDown();
        _ = At(BarracksSlot).UpgradeThisBuilding(rubies: false);
        UiTest.Wait(0.1);
        _ = order.Produce();
        Rest();
        Assert.Equal(WorkKind.Upgrade, At(BarracksSlot).Work?.Kind);
        Assert.Equal("missingProduce_4", Assert.Single(Refusals).TextKey);
    }

    [Fact]
    public void Whoever_sends_the_same_people_or_the_same_gold_to_the_next_place_is_told_why_not()
    {
        int[] plots = [5018, 5019];
        Do(PlayerData.UnlockSlots([.. plots]));
        AtServer(static turn =>
        {
            (turn.Player.Items[EntityIds.Gold], turn.Player.Items[201], turn.Player.Items[211]) = (9000, 400, 400);
            foreach (int unit in Vars.MetaUnitsD.Keys)
                turn.Player.Techs[unit + EntityIds.UnitToTech] = 1;
        });
        Do(Village.Synchronise("test"));
        SlowDown();
        Try("cant_build_2", Village.slots.Where(slot => plots.Contains(slot.locationID))
            .Select(static slot => ConstructionOffer.For(slot).First(static offer => offer.Refusal is null)), Village.CallCreateBuilding);
        Try("missingUpgrade_2",
            BuildingsController.spawnedBuildings.Where(static building => new UpgradeRequirements(building).RefusalFor(rubies: false) is null),
            static building => building.UpgradeThisBuilding(rubies: false));
        Try("research_miss_4", BuildingsController.spawnedBuildings.Where(static building => building.TypeId == BuildingTypeE.ResearchBuilding)
            .SelectMany(static lab => ResearchOffer.For(lab).Where(static offer => offer.Refusal is null).Take(1)), static offer => offer.StartResearch());

        var units = Vars.MetaUnitsD.Keys.Select(static unit => new UpgradeUnit(unit))
            .Where(static unit => unit.Needs.All(static need => need.IsMet)).Take(2).ToArray();
        AtServer(turn =>
        {
            foreach (var cost in units.SelectMany(static unit => unit.Price))
                turn.Player.Items[cost.Id] = cost.Amount;
        });
        Do(Village.Synchronise("test"));
        Try("missingUpgrade_1", units, static unit => unit.Upgrade());

        AtServer(static turn =>
        {
            (turn.Player.Rubies, turn.Player.Items[Wheat]) = (5000, 2);
            turn.Player.Buildings.Values.First(static building => building is { Status: BuildingStatus.Upgrading, Level: > 0 }).Time = turn.Now;
        });
        Do(Village.Synchronise("test"));
        var upgrades = BuildingsController.spawnedBuildings
            .Where(static building => new UpgradeRequirements(building) is { RubyPrice: > 0 } upgrade && upgrade.RefusalFor(rubies: true) is null)
            .OrderByDescending(static building => new UpgradeRequirements(building).RubyPrice).ToArray();
        AtServer(turn => turn.Player.Rubies = new UpgradeRequirements(upgrades[0]).RubyPrice);
        Do(Village.Synchronise("test"));
        Try("txtTimersInsuficient", upgrades, static building => building.UpgradeThisBuilding(rubies: true));
        var mills = BuildingsController.spawnedBuildings.Where(static building => building.Id == BuildingIds.Mill);
        Try("missingProduce_2", mills.Select(static mill => new ProductionOrder(mill)), static order =>
            order.SelectProduct(order.Recipes.Single(static recipe => recipe.Ingredients[0].id == Wheat)) ? order.Produce() : Task.FromResult(false));

        void Try<T>(string refusal, IEnumerable<T> offers, Func<T, Task<bool>> press)
        {
            var presses = offers.Take(2).ToArray().Select(press).ToArray();
            Rest();
            Assert.Equal((refusal, 2, 1), (refusal, presses.Length, presses.Count(static press => press is { IsCompletedSuccessfully: true, Result: true })));
            Assert.Equal(refusal, Assert.Single(Refusals).TextKey);
            Refusals.Clear();
        }
    }

    [Fact]
    public void Whoever_empties_a_grove_before_he_tears_it_down_has_both_and_nothing_is_asked_of_what_is_gone()
    {
        const int Plot = 5018, Grove = 1004;
        Do(PlayerData.UnlockSlots([Plot]));
        AtServer(static turn =>
        {
            turn.Player.Rubies = 500;
            turn.Player.Buildings[Plot] = new() { Id = Grove, Location = Plot, Status = BuildingStatus.Working, Time = turn.Now - 3600 };
        });
        Do(Village.Synchronise("test"));
        var grove = At(Plot);
        Assert.True(grove.QueueBalance > 0);
        SlowDown();
        var collection = grove.Collect();
        var demolition = Village.DestroyBuilding(grove);
        var late = grove.Collect();
        Rest();
        Assert.All((Task[])[collection, demolition, late], static press => Assert.True(press.IsCompletedSuccessfully));
        Assert.DoesNotContain(Plot, Village.buildingsOnSlots.Keys);
        Assert.Empty(Refusals);
    }

    /// <summary>Opens the ways to hurry an upgrade that takes so long, with so many hourglasses of each of these kinds.</summary>
    private void HurryBarracks(int seconds, int held, params int[] hourglasses)
    {
        AtServer(turn =>
        {
            turn.Player.Rubies = 500;
            foreach (int hourglass in hourglasses)
                turn.Player.Items[hourglass] = held;
            var barracks = turn.BuildingAt(BarracksSlot);
            (barracks.Status, barracks.Level, barracks.Time) = (BuildingStatus.Upgrading, 6, turn.Now + seconds);
        });
        Do(Village.Synchronise("test"));
        SpeedUpPanel.OpenFor(At(BarracksSlot));
        UiTest.Wait(0.7);
    }

    private void SlowDown(double most = Slowness)
    {
        _slowness = Math.Max(most, Slowness);
        HttpClient.AnswerWith(new LateAnswers(1, most));
    }

    private static void Press(params string[] names)
    {
        foreach (string name in names)
        {
            UiTest.Wait(Pause);
            UiTest.Click(UiTest.Find<Widget>(name));
        }
    }

    /// <summary>Until every answer has come.</summary>
    private void Rest()
    {
        UiTest.Wait(8 * _slowness);
        Pass(0);
    }
}
