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
    private const int CookieSquad = 6101, Soup = 6005, DefenceQuest = 10089;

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

    [Fact]
    public void Whoever_posts_one_after_the_other_on_a_slow_line_and_is_ready_at_once_has_them_all_on_guard()
    {
        int[] guards = [CookieSquad, 6102, 6104];
        AtServer(turn =>
        {
            foreach (int guard in guards)
                turn.Player.Items[guard] = 1;
        });
        Synchronise();
        DefenceScene.OpenVillage();
        Open();
        Post(13031, CookieSquad);
        HttpClient.AnswerWith(new LateAnswers(1, most: 1));
        foreach (int guard in guards.Skip(1))
        {
            UiTest.Click(UiTest.Shown.OfType<DefenseSetupCard>().Single(card => card.Id == guard));
            UiTest.Wait(0.3);
        }
        UiTest.Click("Ready");
        Assert.True(GameLoop.StepUntil(() => UiRoot.Find("Ready") is null));
        Assert.Equal(guards, Formations.OfVillage[0].Select(location => AtServer(location)).Where(static item => item > 0).Order());
    }

    [Fact]
    public void Whoever_presses_again_or_leaves_on_a_slow_line_sends_nobody_away_and_sees_all_where_he_put_them()
    {
        int[] guards = [CookieSquad, 6102, 6104, 6105];
        AtServer(turn =>
        {
            foreach (int guard in guards)
                turn.Player.Items[guard] = 1;
        });
        Synchronise();
        DefenceScene.OpenVillage();
        Open();
        Widget place = UiRoot.Find("Slot 13031")!;
        Tap(place);
        HttpClient.AnswerWith(new LateAnswers(1, most: 3));
        Tap(CardOf(guards[0]));
        Tap(place);
        foreach (int guard in guards.Skip(1))
            Tap(CardOf(guard));
        // He is asked at once, or not at all.
        Tap(UiTest.Find<Button>("Formation 4"));
        Assert.Equal(1, Modals.Count);
        Modals.CloseAll();
        UiTest.Click("Back");
        Assert.True(GameLoop.StepUntil(static () => CameraClickOnObject.cameraClickOnObject is { block: false }));
        DefenceScene.OpenVillage();
        Assert.True(GameLoop.StepUntil(static () => UiTest.Shown.OfType<DefenseSetupCard>().Any()));
        Assert.All(guards, static guard => Assert.Equal(0, CardOf(guard).Amount));
        Assert.Equal(guards, Formations.OfVillage[0].Select(location => AtServer(location)).Where(static item => item > 0).Order());

        static DefenseSetupCard CardOf(int guard) => UiTest.Shown.OfType<DefenseSetupCard>().Single(card => card.Id == guard);

        static void Tap(Widget widget)
        {
            UiTest.Click(widget);
            UiTest.Wait(0.5);
        }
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

    private static int AtServer(int location, int dock = 0) =>
        GameJson.Read<UnitSlot[]>(Wait(dock == 0 ? HttpClient.VillageUnitSlotStorage() : HttpClient.ShipUnitSlotStorage(dock)) ?? "")
            .SingleOrDefault(slot => slot.id == location && slot.sum > 0)?.type_id ?? 0;
}
