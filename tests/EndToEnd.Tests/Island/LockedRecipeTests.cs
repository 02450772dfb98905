using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A coconut with a padlock: who presses it is told what it waits for, and gets there.</summary>
public sealed class LockedRecipeTests : GameWithServer
{
    private const int Coconut = 114, CoconutRecipe = 2114, FirstCoconut = 10181, Farm = 1005, FarmSlot = 5006, FarmLevel = 6;

    public LockedRecipeTests()
    {
        Time.Clock = ServerClock;
        SignIn();
        AtServer(static turn =>
        {
            turn.Player.Recipes.Add(CoconutRecipe);
            turn.Player.Techs[7018] = 1;
            turn.Player.Quests[FirstCoconut] = new Server.Domain.Quest();
            turn.Player.Items[EntityIds.Gold] = 5000;
        });
        Synchronise();
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        Let(1);
    }

    [Fact]
    public void Its_notice_names_building_and_level_and_leads_to_the_upgrade()
    {
        Modals.CloseAll();
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(BuildingsController.bcc!.buildingsOnSlots[FarmSlot]);
        Let(0.5);
        Press($"Recipe {Coconut}");
        Assert.IsType<RefusalPanel>(Modals.Top);
        Assert.Contains(UiTest.Texts, text => text.Contains(EntityNames.AtLevel(Farm, FarmLevel), StringComparison.Ordinal));

        UiTest.TapAt(UiTest.Middle(UiTest.Shown.OfType<Button>().First(static button => button.Text == Vars.read_lok("btnShowWay"))));
        Let(0.5);
        Assert.NotNull(UiRoot.Find(nameof(UpgradePage)));
    }

    [Fact]
    public void The_way_to_it_is_an_upgrade()
    {
        var way = new List<string>();
        var guide = Guide.Current!;
        QuestControllerNew.controller!.GoOrCollect(FirstCoconut);
        for (int frame = 0; frame < 100 && guide.IsGuiding; frame++)
        {
            Let(0.5);
            if (guide.Target is not { IsInReach: true, Area: { } area } target)
                continue;
            way.Add($"{target}");
            UiTest.TapAt(new(area.MidX, area.MidY));
        }
        Assert.Equal("Upgrade", way[^1]);
        Assert.DoesNotContain($"Recipe {Coconut}", way);
    }

    private static void Press(string name)
    {
        UiTest.TapAt(UiTest.Middle(UiTest.Shown.First(widget => widget.Name == name)));
        Let(0.5);
    }

    private static void Let(double seconds)
    {
        for (double left = seconds; left > 0; left -= 0.05)
        {
            Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter <= 0, frame: 0.001));
            GameLoop.Step(0.05);
        }
    }
}
