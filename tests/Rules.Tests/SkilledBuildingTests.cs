using Velmor.Players;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;

namespace Velmor.Rules.Tests;

public sealed class SkilledBuildingTests
{
    private const int Level = 4;

    private static GameContent Content => ContentFolder.Game;

    private static readonly Dictionary<int, string[]> s_promises = new()
    {
        [4202] = ["speed", "queue"],
        [4204] = ["speed", "queue"],
        [4209] = ["speed", "queue"],
        [4210] = ["speed", "queue"],
        [4213] = ["garrison"],
        [4215] = ["garrison"],
        [4218] = ["speed", "queue"],
        [4219] = ["store"],
        [4220] = ["store", "garrison"],
        [4305] = ["order"],
        [4306] = ["order"],
        [4307] = ["order"],
        [4315] = ["order"],
        [4317] = ["order"],
        [4431] = ["research"],
        [4432] = ["research"],
        [4433] = ["research"],
        [4434] = [],
    };

    public static TheoryData<int> Talents => new(Content.Skills.Keys);

    [Theory]
    [MemberData(nameof(Talents))]
    public void A_talent_betters_the_figures_that_it_promises_and_no_others(int talent)
    {
        var before = Figures(0);
        var after = Figures(talent);
        Assert.Equal(s_promises[talent].Order(), before.Keys.Where(figure => before[figure] != after[figure]).Order());
        Assert.All(s_promises[talent], figure => Assert.Equal(Content.Skills[talent].value, after[figure] / before[figure], tolerance: 0.01f));

        Dictionary<string, float> Figures(int learned)
        {
            int id = Content.Skills[talent].building_id;
            SkilledBuilding Skilled(int building) => new(Content.Buildings[building], skill => skill == learned ? 1 : 0);
            if (id == 0)
                return [];
            var building = Skilled(id);
            return new()
            {
                ["speed"] = building.Speed,
                ["queue"] = building.QueueCapacity(Level),
                ["store"] = building.StoreCapacity(Level),
                ["garrison"] = Skilled(BuildingIds.Garrison).StoreCapacity(Level, Skilled(id is 1013 ? id : 1015)),
                ["order"] = building.Definition.type == (int)BuildingTypeE.ActiveProductionBuilding ? building.OrderSeconds(100, 3) : 0,
                ["research"] = building.Definition.type == (int)BuildingTypeE.ResearchBuilding
                    ? building.ResearchSeconds(new Tech_Config { level_time = [1000, 1000] })
                    : 0,
            };
        }
    }
}
