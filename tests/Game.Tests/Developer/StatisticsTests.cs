using Velmor.Developer;

namespace Velmor.Game.Tests.Developer;

public sealed class StatisticsTests
{
    private const string Players = """
        [
          [],
          [{"id":10001,"amount":9,"gameTimer":120}],
          [{"id":10001,"amount":4,"gameTimer":400},{"id":10002,"amount":1,"gameTimer":700}],
          [{"id":10001,"amount":9,"gameTimer":200}]
        ]
        """;

    [Fact]
    public void Two_minutes_sharp_are_in_no_group()
    {
        string report = PlayStatistics.Times(Players);
        Assert.StartsWith("TOTAL DOWNLOADS :::4\nDIDNT PLAYE AT ALL:::1\nPLAYED  less than 2 minutes:::0\n"
            + "PLAYERS PALYED less than 10 MINUTES:::1\nPLAYERS PALYED less than 30 MINUTES:::1\n", report);
        Assert.Contains("* seconds :450 * minutes: 7.5\n200\n700", report);
        Assert.Equal("4", PlayStatistics.Total(Players));
        Assert.Equal(6, PlayStatistics.Entries("[]").TrimEnd().Split('\n').Length);
    }

    [Fact]
    public void Finished_quests_stand_in_their_order_without_those_of_the_board()
    {
        const string quests = """
            [
              {"id":10002,"name":"B","order_index":1,"questSubType":[1]},
              {"id":10001,"name":"A","order_index":2,"questSubType":[1]},
              {"id":10003,"name":"C","order_index":0,"questSubType":[5]}
            ]
            """;
        Assert.Equal("4\n2 : 10001:   finished:75:240:A\n", PlayStatistics.Finished(Players, quests));
    }

    [Fact]
    public void A_quest_that_no_definition_names_is_left_out()
    {
        Assert.Equal("ID | carry% | fin | start | order | name | type | total%\n7 | 050.0 | 1 | 2 | 0 | A | item | 050.0\ntotal = 2", QuestSuccess.Report(
            """{"questList":[{"7":{"id":7,"status":"collected"}},{"7":{"id":7,"status":"active"},"8":{"id":8,"status":"active"}}]}""",
            """{"metas":[{"id":7,"name":"A","type":"item","hq_requirement":0}]}""", [7, 8]));
    }

    [Fact]
    public void Whoever_has_progress_counts_as_one_who_came_so_far() => Assert.Equal("id, total, name ,percentage\n7,2, A, 66.7\n", QuestSuccess.Shares(
        """{"questList":[{"7":{"id":7,"status":"collected"}},{"7":{"id":7,"status":"active","progress":"1"}},{"7":{"id":7,"status":"active"}}]}""",
        """{"metas":[{"id":7,"name":"A"}]}"""));

    [Theory]
    [InlineData(3)]
    [InlineData(300)]
    public void A_copy_of_definitions_reads_as_it_was_written(int length)
    {
        string text = new('č', length);
        Assert.Equal(text, StoredDefinitions.Read(StoredDefinitions.Record(text)));
        Assert.Null(StoredDefinitions.Read(StoredDefinitions.Record(text)[..^1]));
    }

    [Theory]
    [InlineData("SENLOG_1.2_77", "SENLOG", "77")]
    [InlineData("A_B_1.2_77", "A_B", "77")]
    [InlineData("A_B", "", "")]
    public void A_reports_tag_names_its_type_and_session(string tag, string type, string session) => Assert.Equal((type, session), SessionReports.Split(tag));

    [Fact]
    public void A_text_that_one_language_lacks_is_named()
    {
        var tables = new Dictionary<string, Dictionary<string, string>> { ["eng"] = new() { ["a"] = "", ["b"] = "" }, ["srb"] = new() { ["a"] = "" } };
        Assert.Equal("Cecking tags in eng...2\nENG to SRB missing tag in languages: b\nCecking tags in srb...1\n", LanguageTools.Missing(tables));
    }
}
