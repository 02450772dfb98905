using System.Net.Http;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;

namespace Velmor.Game.Tests.Social;

public sealed class ReportTests : IDisposable
{
    private readonly RecordingServer _server = new();
    private readonly string _address = ServiceAddresses.GameServer;

    public ReportTests()
    {
        GameLoop.Reset();
        ServiceAddresses.GameServer = "http://reports.test/";
        ReportSender.AnswerWith(_server);
    }

    public void Dispose()
    {
        ServiceAddresses.GameServer = _address;
        GameLoop.Reset();
    }

    [Theory]
    [InlineData("e0", "e0")]
    [InlineData("e11", "e11")]
    [InlineData("e12", "usercancel")]
    [InlineData("e01", "usercancel")]
    [InlineData("E1", "usercancel")]
    [InlineData("1", "usercancel")]
    public void A_tutorial_step_fills_its_own_member_only(string key, string member)
    {
        PlayerData.PlayerID = 7;
        ReportBug.SendTutorialManual(key);
        var report = Sent("passtutorial.php");
        Assert.Equal(["game_version", "playerid", member], report.EnumerateObject().Select(each => each.Name));
    }

    [Fact]
    public void A_milestone_tells_the_build_and_the_run()
    {
        ReportBug.SendLogManual("LOGIN", "");
        var report = Sent("passlogs.php");
        Assert.Equal($"{Vars.build} |||--> LOGIN+%0a", report.GetProperty("text").GetString());
        Assert.Equal($"LOGIN_{Vars.currentGameVersion}_{ReportBug.userCode}", report.GetProperty("email").GetString());
        Assert.InRange(ReportBug.userCode, 10_000_000, 99_999_998);
    }

    [Fact]
    public void The_end_of_the_log_is_sent_without_secrets()
    {
        ProtectedStorage.Set("token", "abc.DEF.123");
        var scene = new Node("log") { Components = { new LogToFile() } };
        SceneManager.Register("log", root => root.Add(scene));
        SceneManager.Load("log");
        GameLoop.Step();
        Log.Info(new string('x', 100));
        Log.Info("token abc.DEF.123 used");
        LogToFile.LogToServerShort(60);
        var text = Sent("passlogs.php").GetProperty("text").GetString()!;
        Assert.EndsWith("token+***+used%0a", text);
        Assert.True(text.Length < 120);
        LogToFile.LogToServer();
        Assert.DoesNotContain("xxx", _server.Requests[^1].Body);
    }

    [Fact]
    public async Task A_letter_to_support_is_a_call_without_secrets()
    {
        ProtectedStorage.Set("token", "abc.DEF.123");
        PlayerData.PlayerID = 7;
        _server.Answer = _ => RecordingServer.Text("""{"result":true}""");
        Assert.True((await ReportSupport.SendBug("a|b\nabc.DEF.123", "me@here")).Success);
        var call = Sent("cms3api/");
        Assert.StartsWith("""{"jsonrpc":"2.0","method":"general.addBugReport","params":{"user_id":7,"text":""", call.GetRawText());
        Assert.Equal($"{Vars.currentGameVersion}|a|b\n***", call.GetProperty("params").GetProperty("text").GetString());
        Assert.Equal(1, call.GetProperty("id").GetInt32());
    }

    [Theory]
    [InlineData(9, 1, 2, 1)]
    [InlineData(11, 1, 2, 0)]
    [InlineData(1, 1, 1, 0)]
    [InlineData(1, 2, 1, 1)]
    public void Both_corners_within_ten_seconds_send_the_log(double between, int first, int second, int sent)
    {
        var corners = new SendLogToGameManager(seconds: 10);
        SceneManager.Register("corners", root => root.Add(new Engine.Ui.UiRoot { Components = { corners } }));
        SceneManager.Load("corners");
        GameLoop.Step();
        corners.SendLogsPlox(first);
        GameLoop.Step(between);
        GameLoop.Step(0);
        corners.SendLogsPlox(second);
        Assert.Equal(sent, _server.Requests.Count);
    }

    [Fact]
    public async Task A_service_that_fails_disturbs_nobody()
    {
        _server.Answer = _ => throw new HttpRequestException("down");
        ReportBug.SendLogManual("GAME", "");
        Assert.Equal(new ReportAnswer(false, ""), await ReportBug.SendBug("it broke", ""));
        Assert.False(WebExceptionReseter.ReturnToLogin);
        _server.Answer = _ => RecordingServer.Text("""{"error":{"message":"too long"}}""");
        Assert.Equal(new ReportAnswer(false, "too long"), await ReportBug.SendBug("it broke", ""));
        _server.Answer = _ => RecordingServer.Text("""{"result":true}""");
        Assert.Equal(new ReportAnswer(true, "Success!"), await ReportBug.SendBug("ü!", ""));
        Assert.Contains("%c3%bc%21", _server.Requests[^1].Body);
    }

    private JsonElement Sent(string report)
    {
        var sent = Assert.Single(_server.Requests);
        Assert.Equal("http://reports.test/" + report, sent.Address);
        return JsonDocument.Parse(sent.Body).RootElement;
    }
}
