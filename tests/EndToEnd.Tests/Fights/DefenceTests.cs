using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight.Defence;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Posting guards in the village and on a ship, as a player does it: by taps, with every change at the server.</summary>
public sealed class DefenceTests : GameWithServer
{
    private const int CookieSquad = 6101, Clementine = 6102, Soup = 6005, DefenceQuest = 10089;

    public DefenceTests()
    {
        ServiceAddresses.GameServer = HttpClient.Hostname;
        StoredSettings.Set("sc3_shown", 1);
        StoredSettings.Set("sts_shown", 1);
        GameScenes.Register();
        Localization.ReadXml();
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base" && BuildingsController.BuildingControlerLoadedVillage));
        QuestControllerNew.controller!.Enabled = false;
        SceneManager.Find("Lessons")!.Active = false;
        UIController.uic!.NpcClose();
    }

    [Fact]
    public void Guards_stay_where_they_were_put_until_they_are_sent_away()
    {
        int squads = PlayerData.GetValueForID(CookieSquad);
        GameEntityStorage.Instance.Add(new QuestItem(DefenceQuest, QuestRecords.StartedAmount));
        PlayerQuests.Refresh();
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindByTag(GuideNames.Defence).Any()));
        CameraClickOnObject.cameraClickOnObject!.HitSorter(SceneManager.FindByTag(GuideNames.Defence).Single());
        Open();
        Post(13031, CookieSquad);
        Post(13049, Soup);
        Assert.Equal((CookieSquad, Soup), (AtServer(13031), AtServer(13049)));
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Ready") is null && Camera.Main is not null));
        Assert.False(CameraClickOnObject.cameraClickOnObject.block);
        Assert.Equal(1, PlayerData.GetValueForID(TokenIds.TokenDefence));

        DefenceScene.OpenVillage();
        Open();
        UiTest.Click("Formation 4");
        UiTest.Wait(1);
        UiTest.Click("Confirm");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Slot 13032") is not null && HttpClient.CallsCounter == 0));
        Assert.Equal((0, Soup), (AtServer(13031), AtServer(13049)));
        Assert.Equal(squads, PlayerData.GetValueForID(CookieSquad));
        // Only who finishes has chosen a formation for good.
        Assert.Equal(0, StoredSettings.GetInt("formationId"));
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Ready") is null && Camera.Main is not null));
        Assert.Equal(3, StoredSettings.GetInt("formationId"));
    }

    [Fact]
    public void A_ship_has_ten_places_of_its_own()
    {
        Wait(HttpClient.InsertReward(EntityIds.Rubies, 50));
        Wait(HttpClient.CreateShip(1, 1, pUseRubies: true));
        Synchronise();
        DefenceScene.OpenVillage();
        Open();
        UiTest.Click("Other defence");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Slot 13101") is not null, limitSeconds: 15),
            $"{Modals.Top} {CameraClickOnObject.cameraClickOnObject!.block} {string.Join(" / ", UiTest.Texts)}");
        Open();
        Post(13101, CookieSquad);
        Assert.Equal(CookieSquad, AtServer(13101, dock: 1));
        UiTest.Click("Back");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Ready") is null));
    }

    /// <summary>What was pressed counts as it looked then, however late the server hears of it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void On_a_slow_line_each_press_posts_one_where_the_player_wanted_him(bool isAwayAtOnce)
    {
        Give((CookieSquad, 2), (Clementine, 1), (Soup, 1));
        var sounds = new List<string>();
        UiRoot.Sound = sounds.Add;
        DefenceScene.OpenVillage();
        Open();
        HttpClient.AnswerWith(new LateAnswers(1, most: 2));
        Tap("Slot 13031");
        Tap(CookieSquad);
        // He is on his way; whoever presses there again has not seen him yet.
        Tap("Slot 13031");
        Tap(CookieSquad);
        Tap(CookieSquad);
        Tap(Clementine);
        Tap("Slot 13049");
        Tap(Soup);
        Assert.Equal((0, 0, 0), (CardOf(CookieSquad).Amount, CardOf(Clementine).Amount, CardOf(Soup).Amount));
        UiTest.Click(isAwayAtOnce ? "Back" : "Ready");
        Assert.True(GameLoop.StepUntil(static () => CameraClickOnObject.cameraClickOnObject is { block: false }));
        Assert.True(isAwayAtOnce || sounds.Count(static sound => sound == "card_select") == 4);

        DefenceScene.OpenVillage();
        Open();
        Assert.Equal((0, 0, 0), (CardOf(CookieSquad).Amount, CardOf(Clementine).Amount, CardOf(Soup).Amount));
        Assert.Equal((CookieSquad, CookieSquad, Clementine, Soup), (AtServer(13031), AtServer(13008), AtServer(13003), AtServer(13049)));

        // One takes the other's place, and all are called back with who is still on his way.
        Tap("Slot 13031");
        Tap("Slot 13003");
        Tap(CookieSquad);
        UiTest.Click("Clear");
        Tap("Slot 13003");
        Tap(Clementine);
        Assert.Equal((2, 0), (CardOf(CookieSquad).Amount, CardOf(Clementine).Amount));
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(static () => CameraClickOnObject.cameraClickOnObject is { block: false }));
        Assert.Equal((0, 0, Clementine, Soup), (AtServer(13031), AtServer(13008), AtServer(13003), AtServer(13049)));
    }

    [Fact]
    public void Whoever_is_back_before_the_server_has_heard_everything_sees_no_place_as_free_and_then_his_formation()
    {
        Give((CookieSquad, 1));
        DefenceScene.OpenVillage();
        Open();
        HttpClient.AnswerWith(new LateAnswers(1, most: 4));
        Tap("Formation 2");
        Tap("Slot 13008");
        Tap(CookieSquad);
        UiTest.Click("Ready");
        UiTest.Click("Back");
        Assert.True(GameLoop.StepUntil(static () => CameraClickOnObject.cameraClickOnObject is { block: false }));

        DefenceScene.OpenVillage();
        Assert.True(GameLoop.StepUntil(static () => UiRoot.Find("Slot 13008") is not null));
        UiTest.Wait(0.3);
        Assert.False(IsAnyFree());
        Open();
        Assert.True(IsAnyFree());
        Assert.NotNull(UiRoot.Find("Slot 13001"));
        Assert.Equal(CookieSquad, AtServer(13008));

        static bool IsAnyFree() => UiTest.Shown.OfType<Icon>().Any(static icon => icon.Key == "plus" && icon.Parent?.Name.StartsWith("Slot") == true);
    }

    [Fact]
    public void Whoever_posts_troops_that_are_gone_sees_who_is_missing_before_he_is_ready()
    {
        Give((CookieSquad, 2), (Clementine, 1));
        DefenceScene.OpenVillage();
        Open();
        // Sold, say, on his laptop.
        AtServer(static turn => turn.Player.Items[Clementine] = 0);
        HttpClient.AnswerWith(new LateAnswers(1, most: 1));
        Tap("Slot 13031");
        // All before the first answer: a press beside the notice would only close that.
        UiTest.Click(CardOf(Clementine));
        UiTest.Click(CardOf(CookieSquad));
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RefusalPanel));
        UiTest.Wait(8);
        Modals.CloseAll();
        Assert.Equal((1, 0), (CardOf(CookieSquad).Amount, CardOf(Clementine).Amount));
        Assert.Equal((0, CookieSquad), (AtServer(13031), AtServer(13008)));
        UiTest.Wait(0.5);
        // The next place is still chosen.
        UiTest.Click(CardOf(CookieSquad));
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(static () => UiRoot.Find("Ready") is null));
        Assert.Equal(CookieSquad, AtServer(13003));
    }

    [Fact]
    public void Whoever_posted_a_guard_when_the_line_broke_hears_that_he_may_be_missing()
    {
        DefenceScene.OpenVillage();
        Open();
        Tap("Slot 13031");
        StopServer();
        UiTest.Click(CardOf(CookieSquad));
        Assert.True(GameLoop.StepUntil(static () => UIController.uic!.LostConnectionPanel is { Active: true }, limitSeconds: 60));
        Assert.True(HttpClient.TakeLostPress());
        Assert.IsNotType<RefusalPanel>(Modals.Top);
    }

    /// <summary>Whoever presses what the finger points at has set up a defence.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_quest_leads_to_the_lookout_and_through_the_defence(bool isGuarded)
    {
        if (isGuarded)
        {
            DefenceScene.OpenVillage();
            Open();
            Post(13031, CookieSquad);
            UiTest.Click("Back");
            Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Ready") is null && Camera.Main is not null));
        }
        var pressed = new List<string>();
        GameEntityStorage.Instance.Add(new QuestItem(DefenceQuest, QuestRecords.StartedAmount));
        PlayerQuests.Refresh();
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindByTag(GuideNames.Defence).Any()));
        bool? isThere = null;
        Guide.Current!.Lead(GuideRoutines.For(PlayerQuests.All.Single(static quest => quest.Id == DefenceQuest), isAsked: true),
            ended: wasLed => isThere = wasLed);
        Assert.True(GameLoop.StepUntil(() =>
        {
            if (Guide.Current!.Target is PlaceTarget)
                CameraClickOnObject.cameraClickOnObject!.HitSorter(SceneManager.FindByTag(GuideNames.Defence).Single());
            else if (Guide.Current.Target is { IsInReach: true, Touch: { } widget } && HttpClient.CallsCounter == 0)
            {
                pressed.Add(widget.Name);
                UiTest.Click(widget);
            }
            return isThere is not null;
        }));
        Assert.True(isThere);
        Assert.True(GameLoop.StepUntil(() => PlayerData.GetValueForID(TokenIds.TokenDefence) > 0));
        Assert.NotEqual(0, AtServer(13031));
        // A press on a guard would send him away.
        Assert.Equal(isGuarded, !pressed.Contains("Slot 13031"));
    }

    private static void Open()
    {
        // The cards come when it is known who stands where; until then, and while a slow server's sign covers all, no tap counts.
        Assert.True(GameLoop.StepUntil(static () => UiTest.Shown.OfType<DefenseSetupCard>().Any()
            && HttpClient.CallsCounter == 0 && UIController.uic?.BadNetworkPanelMax is not { Active: true }));
        UiTest.Wait(0.5);
    }

    private static void Post(int location, int item)
    {
        UiTest.Click(UiRoot.Find($"Slot {location}")!);
        Assert.True(GameLoop.StepUntil(() => UiTest.Shown.OfType<DefenseSetupCard>().Any(card => card.Id == item)));
        // Until it has slid in, a click goes past it.
        UiTest.Wait(0.8);
        var card = UiTest.Shown.OfType<DefenseSetupCard>().Single(card => card.Id == item);
        int free = card.Amount;
        UiTest.Click(card);
        Assert.True(GameLoop.StepUntil(() => card.Amount == free - 1));
    }

    private void Give(params (int Item, int Amount)[] troops)
    {
        AtServer(turn =>
        {
            foreach (var (item, amount) in troops)
                turn.Player.Items[item] = amount;
        });
        Synchronise();
    }

    private static DefenseSetupCard CardOf(int item) => UiTest.Shown.OfType<DefenseSetupCard>().Single(card => card.Id == item);

    private static void Tap(int card) => Tap(CardOf(card));

    private static void Tap(string name) => Tap(UiRoot.Find(name)!);

    private static void Tap(Widget widget)
    {
        UiTest.Click(widget);
        // A tray of cards has slid in by then.
        UiTest.Wait(0.5);
    }

    private static int AtServer(int location, int dock = 0) =>
        GameJson.Read<UnitSlot[]>(Wait(dock == 0 ? HttpClient.VillageUnitSlotStorage() : HttpClient.ShipUnitSlotStorage(dock)) ?? "")
            .SingleOrDefault(slot => slot.id == location && slot.sum > 0)?.type_id ?? 0;
}
