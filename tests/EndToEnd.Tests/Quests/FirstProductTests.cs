using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.EndToEnd.Tests;

/// <summary>The first batch of a kind that waits to be collected.</summary>
public sealed class FirstProductTests : IslandGame
{
    private const int LastReminder = 10150;

    protected override string Start => "settled";

    [Theory]
    [InlineData(10002, EntityIds.Gold)]
    [InlineData(10153, EntityIds.Wheat)]
    [InlineData(10007, 6101)]
    public void It_is_pointed_at_until_some_was_taken(int quest, int product)
    {
        AtServer(turn =>
        {
            // Nothing else is to be collected or to be done.
            foreach (int id in turn.Content.Quests.Keys)
                turn.Player.Quests[id] = new() { Collected = id != quest, Start = new() };
            // Later nobody is pointed at anything.
            turn.Player.Quests.Remove(LastReminder);
            turn.Player.Counters.Clear();
        });
        Synchronise();
        ShowQuietHome();
        int recipe = RecepiesDataHelper.GetRecipeIDByProductID(product);
        var maker = product == EntityIds.Gold
            ? BuildingsController.spawnedBuildings.Single(static building => building.Id == BuildingIds.Bank)
            : BuildingsController.spawnedBuildings.First(building => building.Recepies.Contains(recipe));
        if (product != EntityIds.Gold)
            Assert.True(Do(maker.ProductionFromResourcesClick(1, recipe, rubies: false)));
        Pass(3600);
        Assert.Equal(IslandTargets.SignOf(maker), Pointed());

        Do(maker.Collect());
        Pass(3600);
        Assert.NotEqual(IslandTargets.SignOf(maker), Pointed());
    }

    /// <summary>The quest came when its soldiers were in the oven already: its button would only say that the barracks are busy.</summary>
    [Fact]
    public void What_is_on_its_way_is_not_asked_for_again()
    {
        const int Recruits = 10007, Cookies = 6101;
        int recipe = RecepiesDataHelper.GetRecipeIDByProductID(Cookies);
        var barracks = BuildingsController.spawnedBuildings.Single(building => building.Recepies.Contains(recipe));
        ShowQuietHome();
        Assert.True(Do(barracks.ProductionFromResourcesClick(6, recipe, rubies: false)));
        AtServer(static turn =>
        {
            foreach (int id in turn.Content.Quests.Keys)
                turn.Player.Quests[id] = new() { Collected = id != Recruits, Start = new() };
            turn.Player.Quests.Remove(LastReminder);
            turn.Player.Quests.Remove(QuestIds.QuestList);
            turn.Player.Counters.Clear();
        });
        Synchronise();
        Assert.Equal(QuestStatusE.active, PlayerQuests.StatusOf(Recruits));
        Assert.Null(Pointed());
        Pass(3600);
        Assert.Equal(IslandTargets.SignOf(barracks), Pointed());
    }

    /// <summary>The barracks are shown when the first dough is in store: whoever used it there at once had to bake everything once more.</summary>
    [Fact]
    public void Recruits_from_the_first_visit_are_those_that_the_general_wants()
    {
        const int Visit = 10472, Recruits = 10007, Cookies = 6101;
        AtServer(static turn =>
        {
            foreach (int id in turn.Content.Quests.Keys)
                turn.Player.Quests[id] = new() { Collected = id != Visit, Start = new() };
            turn.Player.Quests.Remove(Recruits);
            turn.Player.Counters.Clear();
        });
        Synchronise();
        int recipe = RecepiesDataHelper.GetRecipeIDByProductID(Cookies);
        var barracks = BuildingsController.spawnedBuildings.Single(building => building.Recepies.Contains(recipe));
        Assert.True(Do(barracks.ProductionFromResourcesClick(1, recipe, rubies: false)));
        Pass(3600);
        Do(barracks.Collect());
        AtServer(static turn =>
        {
            turn.Player.Quests[Visit].Collected = true;
            Server.Domain.Quests.Start(turn, Recruits);
        });
        Synchronise();
        Assert.Equal(QuestStatusE.done, PlayerQuests.StatusOf(Recruits));
    }

    /// <summary>A piggy bank begins to fill again with the second in which it is emptied: the finger stayed on it for good.</summary>
    [Fact]
    public void Gold_that_comes_again_at_once_counts_as_taken()
    {
        ShowQuietHome();
        Pass(3600);
        var bank = BuildingsController.spawnedBuildings.Single(static building => building.Id == BuildingIds.Bank);
        var step = IslandTargets.Ready(bank);
        Assert.False(step.Until!());
        Do(bank.Collect());
        Pass(60);
        Assert.True(bank.QueueBalance > 0);
        Assert.True(step.Until());
    }

    /// <summary>The guide saw the piece before the window did, and closed the window in which the player waited for it.</summary>
    [Fact]
    public void A_single_piece_is_taken_in_the_window_in_which_it_was_ordered()
    {
        ShowQuietHome();
        int recipe = RecepiesDataHelper.GetRecipeIDByProductID(6101);
        var barracks = BuildingsController.spawnedBuildings.Single(building => building.Recepies.Contains(recipe));
        CameraClickOnObject.cameraClickOnObject!.HitSorter(barracks.Slot.Node);
        Assert.True(Do(barracks.ProductionFromResourcesClick(1, recipe, rubies: false)));
        UiTest.Wait(1);
        using var way = GuideRoutines.For(PlayerQuests.Look(Vars.MetaQuestD[10007]), isAsked: false).GetEnumerator();
        Assert.True(way.MoveNext());
        ServerClock.Advance(TimeSpan.FromMinutes(1));
        Assert.True(way.Current.Until!() && way.MoveNext());
        Assert.Equal("Collect", $"{way.Current.Target}");
    }

    /// <summary>What the finger points at once all news have gone.</summary>
    private static string? Pointed()
    {
        for (int i = 0; i < 30; i++)
        {
            Modals.CloseAll();
            UIController.uic!.NpcClose();
            UiTest.Wait(0.5);
        }
        return UiTest.Shown.OfType<Finger>().SingleOrDefault()?.Target?.ToString();
    }
}
