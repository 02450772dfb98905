using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Startup;

namespace Velmor.EndToEnd.Tests;

public sealed class FirstViewTests : IslandGame
{
    [Fact]
    public void An_arrow_leads_to_the_next_area_until_that_is_in_view()
    {
        Localization.ReadXml();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Pass(1);
        UiTest.Wait(1);

        var arrow = UiTest.Find<MapBubble>("Next goal");
        Assert.True(SKRect.Create(UiRoot.ScreenSize).Contains(arrow.ScreenBounds), $"{arrow.ScreenBounds}");
        UiTest.Click(arrow);
        UiTest.Wait(2);

        Assert.False(arrow.Active);
        Assert.Contains(UiTest.Shown.OfType<MapBubble>(), sign => sign.Name != "Next goal" && SKRect.Create(UiRoot.ScreenSize).Contains(sign.ScreenBounds));
    }
}
