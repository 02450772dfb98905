using Velmor.Rules.Definitions;
using Velmor.Rules.Records;

namespace Velmor.Rules.Tests;

public sealed class RecordTests
{
    [Theory]
    [InlineData(100, 250, 10, 3, 145)]
    [InlineData(100, 101, 3, 2, 100)]
    [InlineData(100, 250, 10, 0, 100)]
    [InlineData(100, 250, 10, 12, 280)]
    [InlineData(100, 250, 0, 5, 100)]
    public void A_units_figures_grow_in_a_line_and_are_cut(int bottom, float top, int maxlevel, int level, int shown)
    {
        var unit = new Unit_Conf { maxhp = bottom, lvl_maxhp = top, maxlevel = maxlevel };
        Assert.Equal(shown, unit.AtLevel(level).Maxhp);
        Assert.Equal(Unit_Conf.OwnersLevel, unit.current_level);
    }

    [Theory]
    [InlineData("Tank", UnitTypeE.Tank)]
    [InlineData("tank", UnitTypeE.None)]
    [InlineData("3", UnitTypeE.Tank)]
    public void A_units_class_is_read_from_its_name(string type, UnitTypeE expected) =>
        Assert.Equal(expected, GameJson.Read<Unit_Conf>($$"""{"type":"{{type}}"}""").typeE);

    [Fact]
    public void What_a_record_leaves_out_or_nulls_keeps_its_default()
    {
        var fight = GameJson.Read<Fight_Conf>("""{"id":9501,"units":[{"id":6101}],"spells":null,"stranger":1}""");
        Assert.Equal(("deck", 240, 2f, 3), (fight.ai_type, fight.duration, fight.energy_time, fight.starting_energy));
        Assert.Empty(fight.spells);
    }

    [Fact]
    public void The_players_state_is_written_as_it_is_read()
    {
        const string text =
            """
            {"VILLAGE":{"id":12,"slots":{"unlocked":[5001]},"buildings":{"40":{"id":1001,"work_items":[{"tech":{"id":7001}}]}}},
             "storage":[{"data":{"3":{"id":101,"amount":-3}}}],
             "user":{"skills":{},"tech":{},"recipes":{},"fight":{},"quest":{"1":{"id":10001,"start_state":{"xp":5}}}}}
            """;
        string written = GameJson.Write(GameJson.Read<Bulk>(text));
        Assert.StartsWith("{\"village\":{\"id\":12,", written);
        var again = GameJson.Read<Bulk>(written);
        Assert.Equal(written, GameJson.Write(again));
        Assert.Equal(7001, again.Village.buildings[40].work_items[0].tech?.id);
        Assert.Equal(-3, again.storage[0].data[3].amount);
        Assert.Equal(5, again.user.quest[1].start_state?.xp);
    }

    [Theory]
    [InlineData("""[{"id":101,"amount":2},{"id":211,"name":"Dough","amount":5}]""")]
    [InlineData("""{"1":{"id":101,"amount":2},"first":{"id":211,"amount":5}}""")]
    public void Collected_goods_are_known_by_their_ids(string data)
    {
        var goods = GameJson.Read<RefreshBuildingResponse>($$$"""{"baggage":{"storage":[{"data":{{{data}}}}]}}""").baggage.storage.Single().data;
        Assert.Equal([(101, 2), (211, 5)], goods.Select(item => (item.Key, item.Value.amount)));
        Assert.Equal(101, GameJson.Read<UnitSlot>($$$"""{"data":{{{data}}}}""").Holds);
    }

    [Fact]
    public void Broken_content_is_named_with_file_and_line()
    {
        string folder = Directory.CreateTempSubdirectory("velmor").FullName;
        string definitions = Directory.CreateDirectory(Path.Combine(folder, "definitions")).FullName;
        try
        {
            foreach (string kind in (string[])["buildings", "spells", "techs", "recipes", "fights", "quests", "skills", "daily_events", "settings"])
                File.WriteAllText(Path.Combine(definitions, kind + ".json"), "[]");
            File.WriteAllText(Path.Combine(definitions, "items.json"), """[{"id":1},{"id":1}]""");
            File.WriteAllText(Path.Combine(definitions, "units.json"), "[\n{\"id\":6101},\n{\"id\":\"many\"}]");

            string faults = Assert.Throws<InvalidDataException>(() => GameContent.Load(folder)).Message;
            Assert.Contains("units.json(3)", faults);
            Assert.Contains("slots.json", faults);
            Assert.Contains("the id 1 occurs twice", faults);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
