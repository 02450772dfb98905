using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class CraftingTests : IslandByHand
{
    private const int Cookie = 6101, Sugar = 222, SuperCookie = 6131, SuperRecipe = 2531, Lemons = 2121;

    protected override string Start => "settled";

    [Fact]
    public void A_super_unit_takes_its_price_once_and_only_then_may_come_along()
    {
        Do(HttpClient.InsertRewards([new(Cookie, 50), new(Sugar, 20), new(EntityIds.Rubies, 100)]));
        Do(Village.Synchronise("test"));
        int cookies = Held(Cookie), sugar = Held(Sugar);
        Assert.DoesNotContain(SuperCookie, Garrison.GarrisonAvailableUnitIds);
        Assert.False(Do(At(BarracksSlot).ProductionFromResourcesClick(1, SuperRecipe, rubies: true)));
        Assert.True(Do(HttpClient.BuyItemRubies(SuperCookie, 1)).IsRefusal());
        Modals.CloseAll();

        Tap(BarracksSlot);
        UiTest.Click(UiTest.Find<Widget>("Super troopers"));
        Click($"Craft {SuperCookie}");
        Assert.Equal(cookies, Held(Cookie));
        Click("Confirm");
        Assert.Equal((cookies - 50, sugar - 20, 1), (Held(Cookie), Held(Sugar), Held(SuperCookie)));
        Assert.Equal([SuperCookie], Garrison.GarrisonAvailableUnitIds.Where(static unit => UnitHelper.GetUnitById(unit)!.super));
        Compare();
        UiTest.Wait(0.5);
        Assert.IsType<RewardShow>(Modals.Top);
    }

    [Fact]
    public void The_way_to_a_super_unit_ends_where_it_is_crafted()
    {
        Assert.True(Ways.Show(SuperCookie));
        UiTest.Wait(0.4);
        Assert.NotNull(UiRoot.Find($"Craft {SuperCookie}"));
    }

    [Fact]
    public void A_mended_donut_buys_one_secret_recipe_which_the_farm_then_grows()
    {
        Assert.True(Do(HttpClient.InsertRecipe(Lemons)).IsRefusal());
        Do(HttpClient.InsertReward(EntityIds.DonutShards, 110));
        Do(Village.Synchronise("test"));
        // The window is closed before the answer comes, and opened again.
        var line = new Meddler { Answers = { ["recipe"] = null } };
        HttpClient.AnswerWith(line);
        AskForLemons();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        Modals.CloseAll();
        AskForLemons();
        line.Answers.Clear();
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is RewardShow));
        Pass(0);
        Assert.Empty(Refusals);
        Assert.Equal(10, Held(EntityIds.DonutShards));
        Assert.Contains(new ProductionOrder(At(FarmSlot)).Recipes, static recipe => recipe.Id == Lemons);

        // Asked once more after a lost answer, it costs nothing.
        Assert.False(Do(HttpClient.InsertRecipe(Lemons)).IsRefusal());
        Compare();
        Assert.Equal(10, Held(EntityIds.DonutShards));
    }

    private static void AskForLemons()
    {
        UiTest.Wait(0.4);
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(BuildingsController.spawnedBuildings.Single(static building => building.Id == BuildingIds.FoodLab));
        UiTest.Wait(0.4);
        UiTest.Click(UiTest.Find<Widget>("Shards"));
        UiTest.Wait(0.4);
        UiTest.Click($"Secret {Lemons}");
        UiTest.Wait(0.4);
    }
}
