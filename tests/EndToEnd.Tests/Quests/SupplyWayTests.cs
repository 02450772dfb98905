using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The way to a large order goes by what stands idle and has something to do.</summary>
public sealed class SupplyWayTests : IslandGame
{
    private const int Wheat = 101, Flour = 221, Much = 200;

    protected override string Start => "settled";

    [Fact]
    public void The_mill_begins_before_all_the_wheat_is_there()
    {
        var farm = BuildingsController.spawnedBuildings.First(static building => building.Id == Connections.PlaceOf(Wheat));
        var mill = BuildingsController.spawnedBuildings.First(static building => building.Id == Connections.PlaceOf(Flour));
        var flour = new LiveQuest(
            new()
            {
                type = nameof(QuestTypeE.produce),
                stop_requirements = new() { state = new() { counters = [new() { id = CounterIds.Of(Flour)!.Value, amount = Much }] } },
            },
            QuestStatusE.active, 0, Much);
        // Two sheaves make one sack: so many fill the mill by half.
        int enough = Math.Min(farm.QueueCapacity, mill.QueueCapacity);

        foreach (var (wheat, place) in new[] { (enough - 1, farm), (enough, mill) })
        {
            AtServer(turn => turn.Player.Items[Wheat] = wheat);
            Do(Village.Synchronise("test"));
            Assert.Equal(place.Slot.Node.Name, $"{GuideRoutines.For(flour, isAsked: true).First().Target}");
        }
    }
}
