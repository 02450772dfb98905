using Velmor.Analytics;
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
}
