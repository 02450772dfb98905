using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests;

public class ProductionTests
{
    private readonly TestVillage _village = new();

    [Theory]
    [InlineData(59, 0, 0)]
    [InlineData(150, 2, 120)]
    [InlineData(300, 5, 300)]
    [InlineData(6000, 5, 6000)]
    public void A_building_that_works_by_itself_stops_when_it_is_full(int second, int collected, int nextCycle)
    {
        var well = _village.Place(1004, 5002);
        Production.Start(_village.At(0), 5002, 102);
        Production.Start(_village.At(second / 2), 5002, 102);
        Production.Collect(_village.At(second), well);
        Assert.Equal((collected, nextCycle), (_village.At(second).Amount(102), TestVillage.Second(well.Time)));
        Assert.Equal(collected, _village.At(second).Amount(CounterIds.Of(102)!.Value));
    }

    [Fact]
    public void What_does_not_fit_into_the_store_waits()
    {
        var well = _village.Place(1004, 5002);
        Production.Start(_village.At(0), 5002, 102);
        _village.Player.Items[101] = 37;
        Production.Collect(_village.At(1000), well);
        Assert.Equal((3, 2), (_village.Player.Items[102], Production.Ready(_village.At(1000), well)));

        Assert.Throws<Refusal>(() => Production.CallOff(_village.At(1000), well));
        Production.Stop(_village.At(1000), well);
        Assert.Equal((5, BuildingStatus.Idle), (_village.Player.Items[102], well.Status));
    }

    [Fact]
    public void Ordered_pieces_are_done_one_after_another()
    {
        var barracks = Production.Order(_village.At(0), 5005, 2501, 3, rubies: false);
        Assert.Equal([60, 120, 180], barracks.Jobs.Select(job => TestVillage.Second(job.End)));
        Assert.Equal(7, _village.Player.Items[101]);

        // Half of the piece in work is left, so half of its price is due; the others move up.
        Hurry.WithRubies(_village.At(90), 5005);
        Assert.Equal([60, 90, 150], barracks.Jobs.Select(job => TestVillage.Second(job.End)));
        Assert.Equal(37, _village.Player.Rubies);

        Production.Collect(_village.At(90), barracks);
        Assert.Equal((5, BuildingStatus.Producing), (_village.Player.Items[6101], barracks.Status));
        Production.Collect(_village.At(150), barracks);
        Assert.Equal((6, BuildingStatus.Idle), (_village.Player.Items[6101], barracks.Status));
        Assert.Equal((3, 1), (_village.Player.Counters[11009], _village.Player.Items[ProductTokens.TokenOf(6101)]));
    }

    [Fact]
    public void Of_an_order_only_what_finds_room_is_brought_in()
    {
        const int Soup = 6005;
        _village.Player.Items[Soup] = 5;
        var barracks = Production.Order(_village.At(0), 5005, 2501, 3, rubies: false);
        Production.Collect(_village.At(180), barracks);
        Assert.Equal((5, 1), (_village.Player.Items[6101], barracks.Jobs.Count));
    }

    [Fact]
    public void Rubies_replace_ingredients_and_time()
    {
        _village.Player.Items[101] = 0;
        var barracks = Production.Order(_village.At(0), 5005, 6101, 2, rubies: true);
        Production.Collect(_village.At(0), barracks);
        Assert.Equal((5, 28), (_village.Player.Items[6101], _village.Player.Rubies));
    }

    [Fact]
    public void A_learned_skill_shortens_the_work_and_the_price_of_finishing_it()
    {
        _village.Place(1005, 5002);
        Assert.Throws<Refusal>(() => Skills.AddPoints(_village.At(0), 4205, 1));
        _village.Player.Techs.Remove(7401);
        Skills.AddPoints(_village.At(0), 4434, 2);
        Assert.Contains(7401, _village.Player.Techs.Keys);
        Skills.AddPoints(_village.At(0), 4205, 5);
        Assert.Throws<Refusal>(() => Skills.AddPoints(_village.At(0), 4205, 1));
        _village.Player.Recipes.Add(2006);
        Assert.Equal([15, 30], Production.Order(_village.At(0), 5002, 2006, 2, rubies: false).Jobs.Select(job => TestVillage.Second(job.End)));

        // Half the time, half of three rubies, without fractions.
        Hurry.WithRubies(_village.At(0), 5002);
        Assert.Equal(39, _village.Player.Rubies);
    }
}
