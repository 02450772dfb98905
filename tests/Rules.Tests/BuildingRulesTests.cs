using Velmor.Rules.Village;

namespace Velmor.Rules.Tests;

public sealed class BuildingRulesTests
{
    [Theory]
    [InlineData(150, 1, 2)]
    [InlineData(600, 1, 5)]
    [InlineData(150, 1.5f, 3)]
    [InlineData(-10, 1, 0)]
    public void A_building_has_as_much_ready_as_time_and_room_allow(int seconds, float speed, int ready) =>
        Assert.Equal(ready, BuildingRules.ReadyPieces(seconds, secondsAPiece: 60, speed, capacity: 5));

    [Theory]
    [InlineData(95, 600, 40, 7)]
    [InlineData(600, 600, 40, 40)]
    [InlineData(0, 600, 40, 0)]
    [InlineData(95, 600, 0, 0)]
    public void Finishing_at_once_costs_what_is_left_rounded_up(int left, float duration, int whole, int rubies) =>
        Assert.Equal(rubies, BuildingRules.RubiesToFinish(left, duration, whole));
}
