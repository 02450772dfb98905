using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstViewTests : IslandGame
{
    private const int Planks = 201, Grove = 1004, GroveSlot = 5009, HallSlot = 5001, KeyQuest = 10480, NorthernKeyQuest = 10484;

    public FirstViewTests()
    {
        Localization.ReadXml();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        GameLoop.Step();
        // Nobody explains anything here.
        QuestControllerNew.controller!.Enabled = false;
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Pass(1);
        UiTest.Wait(1);
    }

    [Fact]
    public void The_arena_opens_when_the_greater_town_hall_stands()
    {
        Do(HttpClient.InsertReward(PlayerData.goldID, 3000));
        Do(HttpClient.InsertReward(Planks, 10));
        // The first pirates are beaten.
        AtServer(static turn => turn.Player.Items[TokenIds.TokenPirateFought] = 1);
        Do(Village.Synchronise("test"));
        Assert.True(Do(Village.CreateBuilding(Grove, GroveSlot)));
        Pass(3600);
        var hall = At(HallSlot);
        Assert.True(Do(hall.UpgradeThisBuilding(rubies: false)), $"{Refusals.LastOrDefault()}");
        Assert.False(UiTest.Has("Battle"));

        Pass(hall.Work!.SecondsLeft + 5);
        // The village looks after its work once a second, and asks the server again only after a while.
        UiTest.Wait(4);
        Pass(1);
        UiTest.Wait(3);
        // The island may just have asked for something else; then it asks for this a moment later.
        Pass(1);
        UiTest.Wait(1);
        Modals.CloseAll();
        UiTest.Wait(1);
        UiTest.Click("Battle");
        Assert.NotNull(UIController.uic!.WindowOf<ArenaPanel>());
    }

    [Theory]
    [InlineData(KeyQuest)]
    [InlineData(NorthernKeyQuest)]
    public void An_arrow_leads_to_the_next_area_until_its_sign_is_in_view(int quest)
    {
        Do(HttpClient.InsertReward(PlayerData.goldID, 100_000));
        Do(Village.Synchronise("test"));
        GameEntityStorage.Instance.Add(new QuestItem(quest, QuestRecords.StartedAmount));
        UiTest.Wait(1);
        var arrow = UiTest.Find<MapBubble>("Next goal");
        Assert.True(SKRect.Create(UiRoot.ScreenSize).Contains(arrow.ScreenBounds), $"{arrow.ScreenBounds}");
        UiTest.Click(arrow);
        UiTest.Wait(2);

        Assert.False(arrow.Active);
        var sign = UiTest.Shown.OfType<MapBubble>().Single(sign => sign.Icon == arrow.Icon);
        Assert.True(SKRect.Create(UiRoot.ScreenSize).Contains(sign.ScreenBounds), $"{sign.ScreenBounds}");
        Assert.Equal(1, sign.Opacity, 0.01);
    }
}
