/*
 * Plays through what the watcher and the panels do as requests pile up, fail and succeed again.
 * The constructor builds a small Base scene with the hub, the watcher and three panels, and an
 * empty LoginNew scene that marks the arrival at sign-in. The tests then set the call counter or
 * the server's answer and step the game loop, since panels, retries and scene changes happen only
 * in its frames. Times are counted in the loop's own seconds, so long waits cost none in reality.
 */
using System.Net.Http;
using Velmor.Engine.Scenes;
using Velmor.Game.Tests.Model;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Records;
using Velmor.Ui;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.Game.Tests.Net;

/// <summary>What the player sees of the connection, and the way back after it was lost.</summary>
public sealed class ConnectionWatchTests : PlayerFixture
{
    private readonly Node _busy = new("busy") { Active = false };
    private readonly Node _blocked = new("blocked") { Active = false };
    private readonly Node _lost = new("lost") { Active = false };
    private readonly WebExceptionReseter _watcher = new();

    public ConnectionWatchTests()
    {
        SceneManager.Register("Base", scene =>
        {
            var hub = new UIController { BadNetworkPanel = _busy, BadNetworkPanelMax = _blocked, LostConnectionPanel = _lost, IsSceneReady = () => false };
            scene.Add(new Node("hub") { Components = { hub, _watcher }, Children = { _busy, _blocked, _lost } });
        });
        SceneManager.Register("LoginNew", _ => { });
        SceneManager.Load("Base");
        GameLoop.Step();
        GameLoop.Step();
    }

    private string Shown => string.Join(' ', new[] { _busy, _blocked, _lost }.Where(p => p.Active).Select(p => p.Name));

    [Fact]
    public void Panels_follow_the_requests_in_flight()
    {
        var seen = new List<string>();
        // Pairs of calls in flight and tenths of a second to let pass. Busy comes at 3 calls and
        // blocked at 6, while 5 are still only busy. Both go late: after 0.9 seconds at 2 calls
        // busy still shows, the 3 in between starts the wait anew, and only 0.9 and 0.2 together
        // end it. Blocked outlasts 1.9 seconds in the same way.
        foreach (var (calls, tenths) in new[]
        {
            (2, 0), (3, 0), (5, 0), (2, 9), (3, 0), (2, 9), (2, 2),
            (4, 0), (6, 0), (3, 19), (2, 2), (3, 0), (0, 11),
        })
        {
            HttpClient.CallsCounter = calls;
            GameLoop.Step();
            for (var i = 0; i < tenths; i++)
                GameLoop.Step(0.1);
            seen.Add($"{calls}:{Shown}");
        }
        Assert.Equal(
            ["2:", "3:busy", "5:busy", "2:busy", "3:busy", "2:busy", "2:", "4:busy", "6:blocked", "3:blocked", "2:", "3:busy", "0:"],
            seen);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void A_lost_connection_is_told_once_and_leads_back_to_sign_in()
    {
        Server.Answer = _ => throw new HttpRequestException("gone");
        Assert.Null(Run(HttpClient.GetUser));
        Assert.True(GameLoop.StepUntil(() => _lost.Active));
        // More frames must neither count the same loss again nor raise the wish to return once
        // more.
        for (var i = 0; i < 5; i++)
            GameLoop.Step();
        Assert.Equal((1, false), (WebExceptionReseter.dcCount, WebExceptionReseter.ReturnToLogin));

        _watcher.ReturnToLoing();
        GameLoop.Step();
        Assert.Equal("LoginNew", SceneManager.Current?.Name);
    }

    /// <summary>The profile holds an error word as part of a name; it is a good answer all the same.</summary>
    [Fact]
    public void The_way_back_opens_when_the_server_knows_the_player_again()
    {
        Server.Answer = _ => RecordingServer.Text(AnswerMark.Fault);
        PlayerData.IsSyncing = true;
        _lost.Add(new TryReconnect());
        _lost.Active = true;
        // Seven seconds are enough for two tries. Both get the fault word, so the scene has to
        // stay.
        for (var i = 0; i < 70; i++)
            GameLoop.Step(0.1);
        Assert.Equal(("Base", 2), (SceneManager.Current?.Name, Server.Requests.Count));

        Server.Answer = _ => RecordingServer.Text("""{"id":7,"username":"Mirror"}""");
        // The next try may be some seconds off, so ten are given. On the way out the
        // synchronisation that was left hanging is ended too.
        for (var i = 0; i < 100; i++)
            GameLoop.Step(0.1);
        Assert.Equal("LoginNew", SceneManager.Current?.Name);
        Assert.False(PlayerData.IsSyncing);
    }

    /// <summary>The server knows the player, but fails at something without which the island cannot be.</summary>
    [Fact]
    public void Whoever_comes_back_in_vain_waits_longer_each_time()
    {
        SceneManager.Register("Stumble", static scene => scene.Add(new Node("lost") { Components = { new TryReconnect() } }));
        Server.Answer = _ => RecordingServer.Text("""{"id":7}""");
        // Select is lazy: the seven rounds run one after the other while the assertion below reads
        // them. Each round counts on the requests of those before it, as exactly one more is
        // expected.
        var pauses = Enumerable.Range(1, 7).Select(back =>
        {
            SceneManager.Load("Stumble");
            GameLoop.Step();
            double lost = Time.RealNow;
            Assert.True(GameLoop.StepUntil(() => Server.Requests.Count == back, frame: 0.1));
            double pause = Time.RealNow - lost;
            Assert.True(GameLoop.StepUntil(static () => SceneManager.Current?.Name == "LoginNew"));
            return Math.Round(pause);
        });
        // The first try comes at once, then the pause doubles from 5 up to 40; the next would be
        // 80 and is held at 60.
        Assert.Equal([0, 5, 10, 20, 40, 60, 60], pauses);
    }

    [Fact]
    public void The_sign_of_no_connection_follows_the_probe()
    {
        Server.Answer = _ => throw new HttpRequestException("gone");
        var sign = new Node("sign") { Active = false };
        SceneManager.Current!.Add(new Node("probe") { Components = { new InternetConnection { imgNoConn = sign } }, Children = { sign } });
        // The probe asks in its own rhythm, so both changes are waited for rather than expected in
        // the next frame.
        Assert.True(GameLoop.StepUntil(() => sign.Active));
        Server.Answer = _ => RecordingServer.Text("{}");
        Assert.True(GameLoop.StepUntil(() => !sign.Active));
    }
}
