using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.EndToEnd.Tests;

public sealed class NextLevelTests : IslandByHand
{
    private const int Quarters = 5004;

    protected override string Start => "settled";

    [Fact]
    public void Troops_that_wait_for_a_larger_garrison_are_named_and_can_rise_with_it()
    {
        int[] waiting = [.. new UpgradeRequirements(At(Quarters)).Waiting];
        Assert.NotEmpty(waiting);
        Assert.All(waiting, unit => Assert.Contains(new UpgradeUnit(unit).Needs, static need => need.Id == BuildingIds.Garrison && !need.IsMet));
        Owe(EntityIds.Rubies, 200);
        Do(PlayerData.AddRubin(200));
        Assert.True(Do(At(Quarters).UpgradeThisBuilding(rubies: true)));
        Do(Village.Synchronise("test"));
        Assert.All(waiting, unit => Assert.DoesNotContain(new UpgradeUnit(unit).Needs, static need => !need.IsMet));
        Assert.Empty(waiting.Intersect(new UpgradeRequirements(At(Quarters)).Waiting));
    }
}
