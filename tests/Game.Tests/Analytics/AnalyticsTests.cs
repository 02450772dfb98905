using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Game.Tests.Analytics;

public sealed class AnalyticsTests : IDisposable
{
    private readonly List<(string Name, IReadOnlyDictionary<string, object> Record)> _sent = [];

    public AnalyticsTests()
    {
        GameLoop.Reset();
        AnalyticsController.Sent += (name, record) => _sent.Add((name, record));
        SceneManager.Register("analytics", root => root.Add(new Node("a") { Components = { new AnalyticsController() } }));
        SceneManager.Register("none", _ => { });
        SceneManager.Load("analytics");
        GameLoop.Step();
    }

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(@"at X () in C:\game\src\Island.cs:123456789", "Island.cs:12345|")]
    [InlineData(@"a\One.cs:12", "One.cs:12|")]
    [InlineData(@"a\One.cs:12345, b\Two.cs:7", "One.cs:12345|Two.cs:7|")]
    [InlineData("at X in /game/src/Island.cs:12", "")]
    public void Stack_traces_shrink_to_their_places(string text, string places)
        => Assert.Equal(places, EventTools.ParseException(text));

    [Theory]
    [InlineData(500, 500)]
    [InlineData(501, 499)]
    [InlineData(900, 499)]
    public void A_failed_request_is_told_in_short(int length, int told)
    {
        // Keys and the count take 6 characters.
        AnalyticsHelper.Helper.WebExeptionMessage(3, "m", "re", "", new string('c', length - 9));
        GameLoop.Step();
        Assert.Equal(told, _sent.Single().Record.Sum(entry => entry.Key.Length + entry.Value.ToString()!.Length));
    }

    [Fact]
    public void Only_the_present_scene_listens_and_each_event_counts_once()
    {
        AnalyticsHelper.Helper.FightStart(9501);
        Assert.Equal(9501, _sent.Single().Record["id"]);
        SceneManager.Load("none");
        GameLoop.Step();
        GameLoop.Step();
        AnalyticsHelper.Helper.FightStart(9502);
        Assert.Single(_sent);
    }

    [Fact]
    public void The_quest_that_was_left_is_told_with_its_highest_step()
    {
        AnalyticsController.Quit();
        AnalyticsController.SetStartedID(10004, 2);
        AnalyticsController.SetStep(5);
        AnalyticsController.SetStep(3);
        AnalyticsController.SetStartedID(10004, 9);
        AnalyticsController.Quit();
        Assert.Equal([10004, 5, 2], _sent.Single().Record.Values.Cast<int>());
        AnalyticsController.StartedIDFinsh(10004);
        AnalyticsController.Quit();
        Assert.Single(_sent);
    }

    [Theory]
    [InlineData("10004_VictoryFeast", "progress level_number=7, level_name=10004_VictoryFeast", "m30_tut_finish_10004")]
    [InlineData("10057_UnlockIsland", "progress level_number=7, level_name=10057_UnlockIsland", "m319_UnlockIsland_4_10057")]
    [InlineData("10005_Any", "progress level_number=7, level_name=10005_Any")]
    public void Milestones_are_told_by_name_and_stay_in_the_log(string quest, params string[] told)
    {
        var lines = new List<string>();
        int here = Environment.CurrentManagedThreadId;
        // A call of a test before may fail just now, in a thread of its own.
        void Note(LogLevel level, string text)
        {
            if (Environment.CurrentManagedThreadId == here)
                lines.Add(text);
        }
        Log.Written += Note;
        AppsFlyerCustomEvents.instance.FinishQuestEvent(7, quest);
        Log.Written -= Note;
        Assert.Equal(told, lines.Select(line => line.Split(": ")[1]));
    }
}
