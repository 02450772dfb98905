/*
 * Boots the game from a small scene with ServerChoice and its ping component, and checks which
 * server it settles on before the login scene opens. The constructor clears the stored settings
 * and host that these tests share, Boot loads the scene and runs one frame, and each test then
 * steps the loop by hand. Status answers and ping times are supplied by the tests.
 */
using System.Net.Http;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Game.Tests.Model;
using Velmor.Model;
using Velmor.Net;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.Game.Tests.Net;

public sealed class ServerChoiceTests : PlayerFixture
{
    /// <summary>
    /// Paired by position with the host values in the region test, so the order here must match the
    /// order there: Europe, America, Asia, geolocation.
    /// </summary>
    private static readonly string[] s_variables = ["VELMOR_EU_PROD", "VELMOR_USA_PROD", "VELMOR_AS_PROD", "VELMOR_GEOLOCATION"];

    public ServerChoiceTests()
    {
        StoredSettings.DeleteAll();
        HttpClient.Hostname = "";
        ServiceAddresses.GameServer = "http://own/";
        SceneManager.Register("LoginNew", _ => { });
    }

    [Fact]
    public void With_one_server_the_game_neither_asks_nor_waits()
    {
        Boot();
        GameLoop.Step();
        GameLoop.Step();
        GameLoop.Step();
        Assert.Equal("LoginNew", SceneManager.Current?.Name);
        Assert.Equal(["http://own/api/public/status"], Server.Requests.Select(r => r.Address));
        Assert.False(Server.Requests[0].Headers.ContainsKey("Authorization"));
    }

    [Fact]
    public void A_status_can_send_this_build_elsewhere()
    {
        // Version 1.2.6 is only the beginning of 1.2.65 and must not match. Of the two entries for
        // 1.2.65 the first wins, and its empty region ends up as "au".
        Server.Answer = _ => RecordingServer.Text("""
            {"server_version":"1","ver_urls":{"versions":[
                {"ver":"1.2.6","server":"http://no/"},
                {"ver":"1.2.65","server":"http://first/","photon_region":"","photon_room":"Room7"},
                {"ver":"1.2.65","server":"http://second/"}]}}
            """);
        Boot();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew"));
        Assert.Equal(("http://first/", "au", "Room7", true),
            (HttpClient.Hostname, Vars.PhotonRegion, PhotonMessageController.RoomName, ServerChoice.WasRedirected));
    }

    [Fact]
    public void A_server_that_is_away_or_talks_nonsense_does_not_hold_the_game_in_the_intro()
    {
        Server.Answer = _ => RecordingServer.Text("<html>");
        Boot();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew"));

        Server.Answer = _ => throw new HttpRequestException("gone");
        Boot();
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew"));
        Assert.InRange(Time.RealNow, 1, 2);
    }

    /// <summary>
    /// The times stand for Europe, America and Asia; the stored numbers are 1, 0 and 3. A time of
    /// -1 does not count as fast: with -1, 300, -1 America wins at 300. Equal times go to Europe
    /// before America and to America before Asia, and with no usable time at all Europe is taken.
    /// </summary>
    [Theory]
    [InlineData(80, 80, 50, 3, "http://asia/")]
    [InlineData(80, 80, 80, 1, "http://europe/")]
    [InlineData(90, 80, 80, 0, "http://america/")]
    [InlineData(-1, 300, -1, 0, "http://america/")]
    [InlineData(-1, -1, -1, 1, "http://europe/")]
    public void The_fastest_region_is_chosen(float europe, float america, float asia, int stored, string host)
    {
        string[] values = ["http://europe/", "http://america/", "http://asia/", "http://where/"];
        foreach (var (name, value) in s_variables.Zip(values))
            Environment.SetEnvironmentVariable(name, value);
        PingServerByPing.Ping = name => Task.FromResult(name switch { "europe" => europe, "america" => america, _ => asia });
        Server.Answer = _ => RecordingServer.Text("""{"countryCode":"HR"}""");
        try
        {
            Boot();
            Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "LoginNew"));
            Assert.Equal((stored, "HR", host), (StoredSettings.GetInt("SelectedServer"), StoredSettings.GetText("countryCode"), HttpClient.Hostname));
            Assert.InRange(Time.RealNow, 8, 11);
            // Whoever comes home from a fight does not wait for it again.
            Assert.False(ServerChoice.FindRegion(new PingServerByPing()).MoveNext());
        }
        finally
        {
            // Environment variables belong to the whole process, and null removes them. Doing this
            // in finally keeps a failed assertion from leaving several servers configured for
            // later tests.
            foreach (var name in s_variables)
                Environment.SetEnvironmentVariable(name, null);
        }
    }

    private static void Boot()
    {
        // One ping object is used twice, as a component of the node and as the pingServer of
        // ServerChoice, so the choice reads the very object that lives in the scene.
        SceneManager.Register("Start", scene =>
        {
            var pings = new PingServerByPing();
            scene.Add(new Node("boot") { Components = { pings, new ServerChoice { pingServer = pings } } });
        });
        ServerChoice.readyToContinue = true;
        SceneManager.Load("Start");
        GameLoop.Step();
    }
}
