using Velmor.Developer;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Content;
using Velmor.Rules.Definitions;

namespace Velmor.Game.Tests.Developer;

public sealed class DefinitionToolTests
{
    private static GameContent Content => ContentFolder.Game;

    [Fact]
    public void What_the_tools_write_can_take_the_place_of_the_games_files()
    {
        using var copy = new ContentCopy();
        // What is wrong with the game itself, its own test tells.
        var known = ContentCheck.Run(copy.Folder);
        Write("techs", TrainingTable.Techs, static tech => tech.id);
        Write("units", Content.Units.Values, static unit => unit.id);
        Write("recipes", DefinitionTools.Repriced(Content.Recipes.Values, Content.Items), static recipe => recipe.id);
        Write("fights", Content.Fights.Values.Select(FightTable.Convert), static fight => fight.id);
        Write("daily_events", UndergroundEvents.Definitions(Content.Fights.Keys), static daily => daily.index);
        Assert.Empty(ContentCheck.Run(copy.Folder).Except(known));
        Write("techs", TenLevels.Techs(Content.Techs.Values), static tech => tech.id);
        Write("units", TenLevels.Units(Content.Techs.Values, Content.Units), static unit => unit.id);
        Assert.Empty(ContentCheck.Run(copy.Folder).Except(known));

        void Write<T>(string name, IEnumerable<T> changed, Func<T, int> id) =>
            File.WriteAllText(Path.Combine(copy.Folder, "definitions", name + ".json"), DefinitionFile.With(name, changed, id));
    }

    [Fact]
    public void Training_has_a_statement_a_unit_whose_first_level_is_free()
    {
        string[] statements = TrainingTable.Statements().TrimEnd().Split('\n');
        Assert.Equal(39, statements.Length);
        Assert.Equal("""UPDATE tech SET meta = '{"id":7431,"name":"6131_SuperTrooper1","max_level":3,"level_time":[0,0,0],"level_price":"""
            + """[{},{"items":[{"id":6131,"amount":15},{"id":3001,"amount":100000}]},"""
            + """{"items":[{"id":6131,"amount":25},{"id":3001,"amount":150000}]}],"level_output":"""
            + """[{"xp":800},{"xp":1500},{"xp":3000}],"level_requirements":"""
            + """[{},{"buildings":[{"id":1020,"level":4}]},{"buildings":[{"id":1020,"level":9}]}]}' WHERE id = 7431;""",
            statements[24]);
        Assert.Contains("\"6145_SuperCatapult3\"", statements[^1]);
        Assert.Equal("'it''s'", SqlText.Literal("it's"));
    }

    [Fact]
    public void A_fight_is_a_row_with_its_arena()
    {
        Fight_Conf[] fights =
            [new() { id = 9401, units = [new() { id = 6101, level = 3 }, new() { id = 6102 }] }, new() { id = 9601, units = [new() { id = 6105 }] }];
        Assert.Equal("""
            --fight 
            INSERT INTO public.fight(id, meta) VALUES
            (9401,'{"id":9401,"units":[{"id":6101,"level":0},{"id":6102,"level":0}],"spell":0,"ai_type":"sequence","arena":"Arena_Arena","duration":180}'),
            (9601,'{"id":9601,"units":[{"id":6105,"level":0}],"spell":0,"ai_type":"sequence","arena":"Arena_UndergroundOne","duration":180}')
            ON CONFLICT(id) DO UPDATE SET meta = EXCLUDED.meta;
            """, FightTable.Statement(fights));
    }

    [Fact]
    public void Units_are_rated_by_what_they_bear_and_deal()
    {
        Assert.Equal("""{"UnitRatingsList":[{"id":1,"name":"A","rating":60,"ratingPerEnergy":15}]}""",
            DefinitionTools.Ratings([new() { id = 1, name = "A", maxhp = 500, damage = 20, attackspeed = 2, energy = 4 }]));
    }

    [Fact]
    public void Events_begin_and_end_with_the_right_star()
    {
        string[] events = [.. UndergroundEvents.Make()];
        Assert.Equal(90, events.Length);
        Assert.Contains("\"base\":[25,25]", events[0]);
        Assert.Contains("[11500]}]}}", events[0]);
        Assert.Contains("\"base\":[158,158]", events[^1]);
        Assert.Contains("[11589]}]}}", events[^1]);
    }
}
