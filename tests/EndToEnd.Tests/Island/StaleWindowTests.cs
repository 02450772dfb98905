using System.Net.Http;
using Velmor.Engine.Platform;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Server.Domain;
using Velmor.Ui;
using Zurazar;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.EndToEnd.Tests;

/// <summary>Windows that stay open while what they show goes on below them.</summary>
public sealed class StaleWindowTests : IslandByHand
{
    private const int Richie = 6105, Seconds = 60;

    private static RubyButton Finish => UiTest.Shown.OfType<RubyButton>().Last(static button => button.Name != "Confirm");

    [Theory]
    [InlineData(50, 1)]
    [InlineData(3, 30)]
    public void Whoever_finishes_a_recruit_that_has_arrived_meanwhile_does_not_pay_for_the_next(int rubies, int left)
    {
        Train(rubies, left);
        if (rubies < 10)
        {
            UiTest.Click(Finish);
            UiTest.Wait(0.7);
            ServerClock.Advance(TimeSpan.FromSeconds(left));
            UiTest.Click("Confirm");
        }
        else
        {
            ServerClock.Advance(TimeSpan.FromSeconds(left));
            UiTest.Click(Finish);
        }
        Pass(0);
        Assert.Equal(rubies, Held(EntityIds.Rubies));
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(5, false)]
    [InlineData(5, true)]
    public void Nor_does_he_when_the_server_hears_of_it_late(int seconds, bool isLost)
    {
        Train(50, seconds);
        HttpClient.AnswerWith(new Late(() =>
        {
            ServerClock.Advance(TimeSpan.FromSeconds(seconds));
            if (isLost)
                throw new HttpRequestException("The line is down");
        }));
        UiTest.Click(Finish);
        Pass(0);
        Assert.Equal(50, Held(EntityIds.Rubies));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_hurries_the_last_seconds_of_an_upgrade_on_a_slow_line_pays_nothing_and_hears_of_no_fault(bool forRubies)
    {
        AtServer(static turn =>
        {
            turn.Player.Items[EntityIds.Hourglass] = 2;
            (turn.BuildingAt(MillSlot).Status, turn.BuildingAt(MillSlot).Time) = (BuildingStatus.Upgrading, turn.Now + 4);
        });
        Do(Village.Synchronise("test"));
        HttpClient.AnswerWith(new Late(() => ServerClock.Advance(TimeSpan.FromSeconds(5))));
        int rubies = Held(EntityIds.Rubies);
        Assert.Equal(forRubies, Do(forRubies ? At(MillSlot).FinishWork() : At(MillSlot).SpeedUp(EntityIds.Hourglass)));
        Assert.Equal((null, rubies, 2), (At(MillSlot).Work, Held(EntityIds.Rubies), Held(EntityIds.Hourglass)));
        Assert.Empty(Refusals);
    }

    [Fact]
    public void A_recipe_that_is_found_while_its_building_lies_open_shows_as_new_and_the_order_stays_as_it_is()
    {
        int dish = 0;
        Tap(MillSlot);
        UiTest.Click(UiTest.Find<RecipeCell>("Flour"));
        Click("Plus");
        AtServer(turn =>
        {
            int recipe = At(MillSlot).Recepies.First(recipe => !turn.Player.Recipes.Contains(recipe));
            turn.Player.Recipes.Add(recipe);
            dish = RecepiesDataHelper.GetIDProductByRecipeID(recipe);
        });
        Synchronise();
        UiTest.Wait(0.5);
        UiRoot.LayOut();
        Assert.NotNull(UiRoot.Find($"Recipe {dish}"));
        Assert.True(UiTest.Has("New!"));
        Assert.NotNull(UiRoot.Find("Quantity 2"));
    }

    [Fact]
    public void Whoever_has_scrolled_through_many_recipes_stays_there_when_another_is_found()
    {
        const int Known = 13;
        int[] recipes = [.. At(FarmSlot).Recepies.Take(Known + 1)];
        AtServer(turn => turn.Player.Recipes.UnionWith(recipes[..Known]));
        Synchronise();
        Tap(FarmSlot);
        UiTest.Wait(0.7);
        UiTest.Shown.OfType<ListView<RecipeOffer, RecipeCell>>().Single().ScrollTo(150);
        AtServer(turn => turn.Player.Recipes.Add(recipes[Known]));
        Synchronise();
        UiTest.Wait(0.5);
        var list = UiTest.Shown.OfType<ListView<RecipeOffer, RecipeCell>>().Single();
        Assert.Equal((Known + 1, 150), (list.Items.Count, list.ScrollOffset));
    }

    [Fact]
    public void A_button_that_is_held_down_while_news_come_is_still_pressed()
    {
        AtServer(static turn => turn.Player.SkillPoints = 3);
        Synchronise();
        UIController.uic!.SkillTreePanOn();
        UiTest.Wait(0.7);
        var learn = UiTest.Middle(UiTest.Find<Button>("Learn"));
        UiTest.Send(InputKind.PointerDown, learn);
        Synchronise();
        UiTest.Wait(0.2);
        UiTest.Send(InputKind.PointerUp, learn);
        Pass(0);
        Assert.Equal(2, PlayerData.PlayerSkillPoints);
    }

    [Fact]
    public void Nobody_buys_an_hourglass_for_work_that_is_over()
    {
        Train(50, 30);
        Click("Speed up");
        UiTest.Click(UiTest.Find<Column>("10 min"));
        Assert.IsType<RefusalPanel>(Modals.Top);
        Pass(100);
        UiTest.Wait(1);
        Assert.IsType<BuildingPanel>(Modals.Top);
    }

    [Fact]
    public void The_profile_follows_the_player()
    {
        UIController.uic!.AvatarPanOn();
        AtServer(static turn => turn.Player.Level = 7);
        Synchronise();
        UiTest.Wait(0.2);
        Assert.True(UiTest.Has($"{Vars.read_lok("txtInfoPanelLevel")} 7"));
    }

    private void Train(int rubies, int left)
    {
        AtServer(turn =>
        {
            turn.Player.Rubies = rubies;
            var barracks = turn.BuildingAt(BarracksSlot);
            barracks.Status = BuildingStatus.Producing;
            barracks.Jobs = [new(Richie, 1, turn.Now + left), new(Richie, 1, turn.Now + left + Seconds)];
        });
        Do(Village.Synchronise("test"));
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(At(BarracksSlot));
        UiTest.Wait(0.7);
    }

    private sealed class Late(Action waits) : DelegatingHandler(new SocketsHttpHandler { UseProxy = false })
    {
        private Action? _waits = waits;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            Interlocked.Exchange(ref _waits, null)?.Invoke();
            return base.SendAsync(request, stop);
        }
    }
}
