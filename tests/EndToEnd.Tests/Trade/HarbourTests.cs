using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The harbour by its windows.</summary>
public sealed class HarbourTests : GameWithServer
{
    private const int Flour = 221, SaltySamuel = 10016;

    private readonly UIController _hub;

    public HarbourTests()
    {
        Time.Clock = ServerClock;
        SignIn();
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        _hub = UIController.uic!;
        // A lesson that begins meanwhile would take the presses.
        SceneManager.Find("Lessons")!.Active = false;
        _hub.NpcClose();
    }

    [Fact]
    public void A_request_is_met_by_one_press_and_paid_once_however_often_it_is_pressed()
    {
        var samuel = new TradeShipTwo(Rules.Definitions.TraderType.food);
        int open = samuel.Requests.Count, gold = PlayerData.PlayerGolds;
        var wanted = samuel.Requests[0];
        _hub.Show(() => samuel.CreatePanel(_hub));
        var button = Modals.Top!.SelfAndDescendants().OfType<Button>().Single(static button => button.Name == GuideNames.Trade);
        button.Click();
        button.Click();
        Assert.True(GameLoop.StepUntil(() => samuel.Requests.Count < open));
        Synchronise();
        Assert.Equal((open - 1, gold + wanted.reward.Single(item => item.id == PlayerData.goldID).amount), (samuel.Requests.Count, PlayerData.PlayerGolds));
    }

    [Fact]
    public void Whoever_meets_several_requests_on_a_slow_line_is_not_offered_again_what_is_met_while_the_others_wait()
    {
        var samuel = new TradeShipTwo(Rules.Definitions.TraderType.food);
        AtServer(turn =>
        {
            foreach (var item in samuel.Requests.SelectMany(static request => request.request))
                turn.Player.Items[item.id] = 200;
        });
        Synchronise();
        int open = samuel.Requests.Count;
        string[] pressed = [GuideNames.Trade, .. samuel.Requests.Skip(1).Take(2).Select(static request => $"Trade {request.id}")];
        _hub.Show(() => samuel.CreatePanel(_hub));
        UiTest.Wait(0.7);
        HttpClient.AnswerWith(new LateAnswers(1, 3));
        foreach (string button in pressed)
            UiTest.Click(button);
        Assert.True(GameLoop.StepUntil(() => samuel.Requests.Count < open));
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
        Modals.Close(Modals.Top!);
        UiTest.Wait(0.5);
        Assert.Equal(open - 1, samuel.Requests.Count);
        Assert.Equal(samuel.Requests.Select(static request => $"Request {request.id}"),
            UiTest.Shown.OfType<NPCTradeElement>().Select(static card => card.Name));
        Assert.True(GameLoop.StepUntil(() => samuel.Requests.Count == open - pressed.Length));
    }

    [Fact]
    public void Nobody_marks_more_than_he_or_Mike_can_pay()
    {
        var mike = new TraderMike();
        Wait(mike.Ask());
        var visit = mike.Visit!;
        visit.departure_time = GameTime.GetEpochSeconds() + 5400;
        var ware = visit.data.First(static ware => ware is { amount: > 2, price: > 1 });
        var held = GameEntityStorage.Instance.Get().First(held => held.Amount > 3 && StoreRules.IsStored(held.ID) && mike.PriceOf(held.ID) > 1);
        AtServer(turn => turn.Player.Items[EntityIds.Gold] = 3 * ware.price - 1);
        Synchronise();
        visit.gold = 4 * mike.PriceOf(held.ID) - 1;
        _hub.Show(() => mike.CreatePanel(_hub));
        Assert.Equal(2, MostOf("Tab Buy", ware.id));
        Assert.Equal(3, MostOf("Tab Sell", held.ID));

        static int MostOf(string page, int good)
        {
            foreach (string name in (string[])[page, $"Ware {good}"])
            {
                UiTest.Wait(0.6);
                UiTest.Click(UiTest.Find<Widget>(name));
            }
            UiTest.Wait(0.6);
            return UiTest.Shown.OfType<AmountPicker>().Single().Max;
        }
    }

    [Fact]
    public void A_merchant_who_comes_for_the_first_time_sails_in_and_is_announced()
    {
        var karlos = new TradeShipTwo(Rules.Definitions.TraderType.army);
        Assert.False(karlos.IsKnown);
        // Later news would take the place of his.
        Assert.True(GameLoop.StepUntil(static () => RewardController.instance!.IsBalloonHere));
        // Each record of the server would send him away again.
        PlayerData.Applied += _ => Come();
        Come();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindByTag(GuideNames.Karlos).Any()));
        var ship = SceneManager.FindByTag(GuideNames.Karlos).Single();
        float offing = ship.Position.Z;
        Assert.True(GameLoop.StepUntil(() =>
        {
            // News wait until whoever speaks was heard out.
            _hub.NpcClose();
            return UiTest.Texts.Any(text => text.StartsWith(karlos.Name, StringComparison.Ordinal));
        }));
        UiTest.Wait(7);
        Assert.InRange(ship.Position.Z, -0.1f, offing - 5);

        static void Come()
        {
            var record = LoadBulkUserDataNew.bulkData!;
            record.trade_ships = [.. record.trade_ships, new()
            {
                type = Rules.Definitions.TraderType.army,
                docked = true,
                time = GameTime.GetEpochSeconds() + 1800,
            }];
        }
    }

    [Fact]
    public void The_way_to_a_ship_goes_on_when_the_sign_over_it_is_pressed()
    {
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindByTag(GuideNames.Samuel).Any()));
        UiTest.Wait(1);
        Guide.Current!.Lead([IslandTargets.Place(SceneManager.FindByTag(GuideNames.Samuel).Single()), new() { Target = new WidgetTarget(GuideNames.Trade) }]);
        UiTest.Wait(1);
        string face = Pictures.KeyOf(Character.Samuel);
        UiTest.Click(UiTest.Shown.OfType<MapBubble>().Single(sign => sign.Icon == face));
        Assert.True(GameLoop.StepUntil(static () => $"{Guide.Current.Target}" == GuideNames.Trade || !Guide.Current.IsGuiding));
        Assert.True(Guide.Current.IsGuiding);
    }

    [Fact]
    public void What_only_deeds_bring_leads_to_the_deeds()
    {
        Assert.True(Ways.Knows(EntityIds.FirstFind));
        Assert.True(Ways.Show(EntityIds.FirstFind));
        UiTest.Wait(1);
        Assert.True(Modals.Top is QuestPanel or DailyPanel, $"{Modals.Top}");
    }

    [Fact]
    public void What_Karlos_wants_and_nobody_can_train_yet_leads_to_its_research()
    {
        const int ChockballMachine = 6119;
        Assert.True(Ways.Show(ChockballMachine));
        UiTest.Wait(1);
        Assert.Equal(EntityNames.Of(Connections.MissingTech(ChockballMachine)), Assert.IsType<ThingPanel>(Modals.Top).Title);
    }

    [Fact]
    public void Whoever_is_led_to_a_product_finds_it_chosen()
    {
        var kitchen = BuildingsController.spawnedBuildings.First(static building =>
            building.state == Building.State.Idle && new ProductionOrder(building).Recipes.Count(static recipe => recipe.MissingBuilding is null) > 1);
        int last = new ProductionOrder(kitchen).Recipes.Last(static recipe => recipe.MissingBuilding is null).Product;
        Assert.True(Ways.Show(last));
        UiTest.Wait(1);
        Assert.NotNull(UiRoot.Find($"Order {last}"));
    }

    [Fact]
    public void Merchants_and_areas_are_found_from_anywhere_on_the_island()
    {
        Assert.True(GameLoop.StepUntil(static () => UiRoot.Find("Find Samuel") is not null && SceneManager.FindByTag(GuideNames.Samuel).Any()));
        (string, Action)[] ways =
        [
            (GuideNames.Samuel, static () => UiTest.Find<Face>("Find Samuel").Click()),
            (UnlockIsland.Tag, static () => Ways.Show(3204)),
        ];
        foreach (var (tag, go) in ways)
        {
            CameraMover.CM!.GoToDestination(tag == UnlockIsland.Tag ? new(0, 0, 20) : new(0, 0, -20));
            UiTest.Wait(2);
            Assert.False(IsInView(tag), tag);
            go();
            UiTest.Wait(2);
            Assert.True(IsInView(tag), tag);
        }

        static bool IsInView(string tag)
        {
            var pixel = Camera.Main!.WorldToScreen(
                SceneManager.FindByTag(tag).Single(static place => place.Get<UnlockIsland>() is null or { keyId: 3204 }).WorldPosition);
            return pixel.X > 0 && pixel.X < Screen.Size.X && pixel.Y > 0 && pixel.Y < Screen.Size.Y;
        }
    }

    [Fact]
    public void Whoever_lacks_what_a_merchant_wants_is_told_before_he_is_led_away()
    {
        var samuel = new TradeShipTwo(Rules.Definitions.TraderType.food);
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindByTag(GuideNames.Samuel).Any() && HttpClient.CallsCounter == 0));
        foreach (var item in samuel.Requests.SelectMany(static request => request.request))
            GameEntityStorage.Instance.Get(item.id)!.Amount = 0;
        var wanted = samuel.Requests[0].request[0];
        QuestControllerNew.controller!.LeadTo(PlayerQuests.Look(Vars.MetaQuestD[SaltySamuel]));
        UiTest.Wait(0.5);
        Assert.Contains(UiTest.Texts, text => text.StartsWith($"Samuel wants {wanted.amount} × {EntityNames.Of(wanted.id)}", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(3, true)]
    [InlineData(4, false)]
    public void The_closed_harbour_leads_to_a_town_hall_that_is_still_too_low_or_to_the_reward_that_opens_it(int storedLevel, bool leadsToHall)
    {
        AtServer(turn =>
        {
            turn.Player.Buildings[SlotIds.Headquarters].Level = storedLevel;
            turn.Player.Quests[QuestIds.Harbour] = new();
        });
        Synchronise();
        Ui.Refusal? told = null;
        Ui.Refusal.Raised += refusal => told = refusal;
        CameraClickOnObject.cameraClickOnObject!.Entries.Open(SceneManager.FindByTag(IslandEntries.Harbour).First());
        Assert.Equal(("txtReminderMissing_5", leadsToHall ? BuildingIds.Headquarters : 0, leadsToHall), (told?.TextKey, told?.Missing, told?.Instead is null));
    }

    [Theory]
    [InlineData(50, true)]
    [InlineData(49, false)]
    public void A_ship_is_offered_to_whoever_can_pay_for_it_and_the_quest_goes_on_without_it(int rubies, bool isOffered)
    {
        AtServer(turn =>
        {
            turn.Player.Rubies = rubies;
            turn.Player.Quests[QuestIds.Harbour] = new() { Collected = true };
        });
        Synchronise();
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindByTag(GuideNames.BuyShipSign).Any()));
        CameraClickOnObject.cameraClickOnObject!.HitSorter(SceneManager.FindByTag(GuideNames.BuyShipSign).First());
        UiTest.Wait(0.5);
        Assert.Equal(isOffered, Modals.Top is BuyShipPanel);
        // The answer to a press may be on its way still.
        string refusal = Vars.read_lok("txtReminderMissing_15");
        Assert.True(GameLoop.StepUntil(() => UiTest.Texts.Any(text => text.StartsWith(refusal, StringComparison.Ordinal)) == !isOffered));
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        Assert.Equal(1, PlayerData.GetValueForID(TokenIds.TokenBuyShip));
    }

    [Fact]
    public void A_ship_waits_at_the_market_for_whoever_sent_it_and_comes_home_with_him()
    {
        StoredSettings.Set(Vars.ShipStatus, "traveling");
        AtServer(static turn =>
        {
            turn.Player.Quests[QuestIds.Harbour] = new() { Collected = true };
            turn.Player.Ships[ShipHandler.activeShip] = new() { ToMarket = true, Arrival = turn.Now - 10 };
        });
        Synchronise();
        UiTest.Wait(2);
        Assert.Equal(ShipStatus.dockedAtMarket, ShipHandler.Own!.Status);
        // As after a fight.
        ShowHome();
        Assert.True(GameLoop.StepUntil(static () => ShipHandler.Own!.Status == ShipStatus.travelingToVillage));
    }

    [Theory]
    [InlineData(true, ShipStatus.dockedAtMarket)]
    [InlineData(false, ShipStatus.travelingToVillage)]
    public void Leaving_the_goods_of_others_calls_the_ship_home_but_a_look_at_the_own_stall_does_not(bool isAtStall, ShipStatus left)
    {
        StoredSettings.Set(Vars.ShipStatus, "traveling");
        AtServer(static turn => turn.Player.Ships[ShipHandler.activeShip] = new() { ToMarket = true, Arrival = turn.Now - 10 });
        Synchronise();
        var market = _hub.Show(() => new MarketPanel { IsAtStall = isAtStall });
        UiTest.Wait(1);
        market.Close();
        UiTest.Wait(1);
        Assert.Equal(left, ShipHandler.Own!.Status);
    }

    [Fact]
    public void A_double_click_unloads_the_ship_and_does_not_send_it_off()
    {
        AtServer(static turn => turn.Player.Ships[ShipHandler.activeShip] = new() { Cargo = { [Flour] = 3 } });
        Synchronise();
        _hub.Show(() => new ShipPanel(_hub));
        UiTest.Wait(1);
        UiRoot.LayOut();
        var unload = UiTest.Find<Button>(GuideNames.UnloadShip);
        var place = unload.ToScreen(new(unload.Size.Width * 0.9f, unload.Size.Height / 2));
        UiTest.ClickAt(place);
        UiTest.Wait(0.2);
        UiTest.ClickAt(place);
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        Assert.Equal((0, ShipStatus.dockedAtVillage), (ShipHandler.Own!.Sum, ShipHandler.Own.Status));
    }

    [Fact]
    public void Whoever_waits_for_his_ship_to_enter_the_market_does_not_call_it_home()
    {
        AtServer(static turn => turn.Player.Ships[ShipHandler.activeShip] = new() { ToMarket = true, Arrival = turn.Now + 20 });
        Synchronise();
        _hub.Show(() => new ShipPanel(_hub));
        UiTest.Wait(1);
        UiRoot.LayOut();
        var enter = UiTest.Find<Button>(GuideNames.EnterMarket);
        var place = enter.ToScreen(new(enter.Size.Width * 0.2f, enter.Size.Height / 2));
        ServerClock.Advance(TimeSpan.FromSeconds(20));
        UiTest.Wait(1);
        UiRoot.LayOut();
        UiTest.ClickAt(place);
        UiTest.Wait(1);
        Assert.IsType<MarketPanel>(Modals.Top);
        Assert.Equal(ShipStatus.dockedAtMarket, ShipHandler.Own!.Status);
    }

    [Fact]
    public void A_bigger_hold_is_not_paid_for_where_it_has_become_dearer_since_the_question()
    {
        AtServer(static turn => turn.Player.Rubies = 1000);
        Synchronise();
        Wait(ShipHandler.CreateShip());
        _hub.Show(() => new ShipPanel(_hub));
        UiTest.Wait(0.5);
        UiTest.Find<Button>("Bigger hold").Click();
        UiTest.Wait(0.5);
        AtServer(static turn => turn.Player.Ships[ShipHandler.activeShip].Level++);
        Synchronise();
        int rubies = PlayerData.GetValueForID(EntityIds.Rubies);
        UiTest.Find<Button>("Confirm").Click();
        UiTest.Wait(1);
        Assert.IsType<RefusalPanel>(Modals.Top);
        Synchronise();
        Assert.Equal(rubies, PlayerData.GetValueForID(EntityIds.Rubies));
    }

    [Fact]
    public void A_ship_is_bought_unloaded_sent_and_found_at_the_market_days_later()
    {
        _hub.Show(static () => new BuyShipPanel());
        UiTest.Find<Button>(GuideNames.BuyShip).Click();
        Assert.True(GameLoop.StepUntil(static () => ShipHandler.Own is not null && !PlayerData.IsSyncing));
        int flour = PlayerData.GetValueForID(Flour);
        var loading = ShipHandler.LoadShip(Flour, 2);
        Assert.True(GameLoop.StepUntil(() => loading.IsCompleted));

        _hub.Show(() => new ShipPanel(_hub));
        UiTest.Find<Button>("Sail").Click();
        UiTest.Wait(0.5);
        Assert.Contains(UiTest.Texts, static text => text == Vars.read_lok("txtPickerUnloadShipTitle"));
        Assert.False(ShipHandler.Own!.IsTravelling);
        UiTest.Find<Button>(GuideNames.UnloadShip).Click();
        Assert.True(GameLoop.StepUntil(() => ShipHandler.Own!.Sum == 0 && !PlayerData.IsSyncing && HttpClient.CallsCounter == 0));
        Assert.Equal(flour, PlayerData.GetValueForID(Flour));
        UiTest.Wait(1);
        AtServer(static turn => turn.Player.Rubies = 1000);
        Synchronise();
        int hold = ShipHandler.Own!.Capacity;
        UiTest.Find<Button>("Bigger hold").Click();
        UiTest.Wait(0.5);
        UiTest.Find<Button>("Confirm").Click();
        Assert.True(GameLoop.StepUntil(() => ShipHandler.Own!.Capacity == hold + ShipRules.RoomALevel
            && !PlayerData.IsSyncing && HttpClient.CallsCounter == 0));
        UiTest.Wait(1);
        UiTest.Find<Button>("Sail").Click();
        Assert.True(GameLoop.StepUntil(static () => ShipHandler.Own!.IsTravelling));
        Assert.InRange(ShipHandler.Own!.SecondsLeft, 1, ShipRules.TripSeconds);

        ServerClock.Advance(TimeSpan.FromDays(3));
        Assert.Equal(ShipStatus.dockedAtMarket, ShipHandler.Own.Status);
        Synchronise();
        Assert.Equal(ShipStatus.dockedAtMarket, ShipHandler.Own.Status);
    }
}
