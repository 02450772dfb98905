using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;

namespace Velmor.EndToEnd.Tests;

/// <summary>The way to a large order goes by what stands idle and has something to do.</summary>
public sealed class SupplyWayTests : IslandGame
{
    private const int Wheat = 101, SugarCane = 102, Flour = 221, Much = 200;

    protected override string Start => "settled";

    [Fact]
    public void The_mill_begins_before_all_the_wheat_is_there()
    {
        var farm = BuildingsController.spawnedBuildings.First(static building => building.Id == Connections.PlaceOf(Wheat));
        var mill = BuildingsController.spawnedBuildings.First(static building => building.Id == Connections.PlaceOf(Flour));
        var flour = ToMake(Flour);
        // Two sheaves make one sack: so many fill the mill by half.
        int enough = Math.Min(farm.QueueCapacity, mill.QueueCapacity);

        foreach (var (wheat, place) in new[] { (enough - 1, farm), (enough, mill) })
        {
            AtServer(turn => turn.Player.Items[Wheat] = wheat);
            Do(Village.Synchronise("test"));
            Assert.Equal(place.Slot.Node.Name, $"{GuideRoutines.For(flour, isAsked: true).First().Target}");
        }
    }

    /// <summary>Who presses the green button at once makes what he was led to, not what he made last.</summary>
    [Fact]
    public void What_one_is_led_to_lies_on_the_table()
    {
        ShowQuietHome();
        var farm = BuildingsController.spawnedBuildings.First(static building => building.Id == Connections.PlaceOf(SugarCane));
        using var way = GuideRoutines.For(ToMake(SugarCane), isAsked: true).GetEnumerator();
        Assert.True(way.MoveNext());
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(farm);
        Pass(1);
        Assert.Null(UiRoot.Find($"Order {SugarCane}"));

        Assert.True(way.MoveNext());
        Pass(1);
        Assert.NotNull(UiRoot.Find($"Order {SugarCane}"));
    }

    /// <summary>Nor does he spend the cards of the first troop in the list on its next level.</summary>
    [Fact]
    public void The_garrison_shows_the_troop_that_is_to_rise()
    {
        ShowQuietHome();
        int unit = UnitController.PlayersUnits.Last(UnitController.IsResearched);
        var quest = new LiveQuest(
            new()
            {
                type = nameof(QuestTypeE.UpgradeUnit),
                stop_requirements = new() { state = new() { tech = [new() { id = unit + EntityIds.UnitToTech, level = 15 }] } },
            },
            QuestStatusE.active, 0, 15);
        using var way = GuideRoutines.For(quest, isAsked: true).GetEnumerator();
        Assert.True(way.MoveNext());
        CameraClickOnObject.cameraClickOnObject!.OpenPopUp(BuildingsController.spawnedBuildings.First(static building => building.Id == BuildingIds.Garrison));
        Pass(1);
        Assert.Null(UiRoot.Find($"About {unit}"));

        Assert.True(way.MoveNext());
        Pass(1);
        Assert.NotNull(UiRoot.Find($"About {unit}"));
    }

    private static LiveQuest ToMake(int product) => new(
        new()
        {
            type = nameof(QuestTypeE.produce),
            stop_requirements = new() { state = new() { counters = [new() { id = CounterIds.Of(product)!.Value, amount = Much }] } },
        },
        QuestStatusE.active, 0, Much);
}
