using Velmor.Rules.Definitions;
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

    [Theory]
    [InlineData(221, 5, 60, 1, 5)]
    [InlineData(221, 5, 1, 1, 5)]
    [InlineData(221, 5, 0, 1, 0)]
    [InlineData(221, 5, 20, 0.8f, 4)]
    [InlineData(221, 1, 20, 0.8f, 1)]
    [InlineData(6101, 6, 60, 1, 6)]
    [InlineData(6101, 6, 5, 1, 1)]
    [InlineData(6101, 6, 40, 0.5f, 4)]
    public void Goods_cost_the_same_until_they_are_ready_and_recruits_less_and_less(int product, int price, int left, float talent, int rubies)
    {
        var kitchen = new Building_Config { skill_mod = new() { build_time = [new SkillMod { id = 4305, level_mod = [1, talent] }] } };
        var work = TimedWork.OfPiece(new SkilledBuilding(kitchen, static _ => 1), new ItemObject { id = product, build_time = 60, price_r = price });
        Assert.Equal(rubies, work.RubiesToFinish(left));
    }
}
