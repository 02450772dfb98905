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
    public void While_nothing_but_time_passes_the_disk_rests()
    {
        var folder = Directory.CreateTempSubdirectory("velmor-rest");
        DataFolder.Open(folder.FullName);
        SceneManager.Keep(new Node("Player") { Components = { new PlayerInGameTime() } });
        GameLoop.Step(5);
        GameLoop.Step(5);
        // Longer than a change waits for others.
        Thread.Sleep(800);
        string file = Path.Combine(folder.FullName, "settings.json");
        Assert.False(File.Exists(file));

        StoredSettings.Set("lang", 1);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(file), TimeSpan.FromSeconds(40)));
        GameLoop.Step(5);
        DataFolder.Close();
        Assert.Contains("\"gameTime\": \"15\"", File.ReadAllText(file));
        folder.Delete(recursive: true);
    }
}
