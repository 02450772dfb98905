using Microsoft.Extensions.Time.Testing;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Game.Tests.Model;
using Velmor.Startup;

namespace Velmor.Game.Tests.Startup;

public sealed class PlayTimeTests : PlayerFixture
{
    [Theory]
    [InlineData("Base", 1)]
    [InlineData("PvP_Photon", 0)]
    public void Whoever_comes_back_to_the_island_asks_once_whether_the_server_is_there(string scene, int calls)
    {
        StoredSettings.Set("gameTime", 100);
        SceneManager.Register(scene, _ => { });
        SceneManager.Keep(new Node("Player") { Components = { new PlayerInGameTime() } });
        SceneManager.Load(scene);
        Assert.Null(Synchronise(NewRecord()));
        GameLoop.SetFocus(false);
        GameLoop.Step(5);
        int played = (int)PlayerInGameTime.Timer;
        for (int i = 0; i < 2; i++)
        {
            GameLoop.SetFocus(false);
            GameLoop.SetFocus(true);
            GameLoop.Step(0.2);
        }
        GameLoop.Step(0.6);
        GameLoop.Step(1);
        Assert.Equal(calls, Server.Requests.Count(static sent => sent.Address.EndsWith("status")));
        Assert.Equal(100, played);
        Assert.InRange(PlayerInGameTime.Timer, 101, 103);
    }

    [Fact]
    public void While_nothing_but_time_passes_settings_are_written_once_a_minute()
    {
        var folder = Directory.CreateTempSubdirectory("velmor-rest");
        string file = Path.Combine(folder.FullName, "settings.json");
        var clock = new FakeTimeProvider();
        Time.Clock = clock;
        DataFolder.Open(folder.FullName);
        SceneManager.Keep(new Node("Player") { Components = { new PlayerInGameTime() } });
        for (int second = 1; second < 60; second++)
            Pass(1);
        Assert.False(File.Exists(file));
        Pass(1);
        Assert.Contains("\"gameTime\": \"60\"", File.ReadAllText(file));

        // What the player sets does not wait for that, and takes the time along.
        Pass(2);
        StoredSettings.Set("lang", 1);
        Pass(0.3);
        string written = File.ReadAllText(file);
        Assert.Contains("\"lang\": \"1\"", written);
        Assert.Contains("\"gameTime\": \"62\"", written);

        Pass(5);
        DataFolder.Close();
        Assert.Contains("\"gameTime\": \"67\"", File.ReadAllText(file));
        folder.Delete(recursive: true);

        void Pass(double seconds)
        {
            GameLoop.Step(seconds);
            clock.Advance(TimeSpan.FromSeconds(seconds));
        }
    }
}
