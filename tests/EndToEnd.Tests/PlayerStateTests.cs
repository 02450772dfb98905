using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Server;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class PlayerStateTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmor").FullName;

    public PlayerStateTests() => GameLoop.Reset();

    public void Dispose()
    {
        GameLoop.Reset();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void What_the_server_gives_a_new_player_is_what_the_game_holds()
    {
        var server = Wait(Task.Run(() => GameServer.StartAsync(new GameServerOptions { DataFolder = folder })));
        HttpClient.Hostname = server.Address;
        try
        {
            LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
            var village = JsonDocument.Parse(Wait(HttpClient.CreateVillage()) ?? "").RootElement;
            PlayerData.PlayerBaseID = village.GetProperty("id").GetInt32();
            Wait(LoginFlow.CollectMetaData());
            Wait(PlayerData.SyncEntitesWithServerData("test"));

            var start = GameContent.Load(GameResources.Folder).ReadStart<StartVillage>("settled");
            Assert.Equal(start.Gold, PlayerData.PlayerGolds);
            Assert.Equal(start.Level, PlayerData.PlayerLevel);
            Assert.All(start.Buildings, building => Assert.True(PlayerData.GetValueForID(building.Id) > building.Level));
            Assert.All(start.Units, unit => Assert.Equal(unit.Value, PlayerData.GetValueForID(unit.Key)));
            Assert.False(Vars.tutorialMode);

            // A grant lasts beyond the next record.
            PlayerData.AddGold(10);
            Wait(PlayerData.AddRubin(2));
            Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
            Wait(PlayerData.SyncEntitesWithServerData("test"));
            Assert.Equal((start.Gold + 10, start.Rubies + 2), (PlayerData.PlayerGolds, PlayerData.GetValueForID(3002)));
        }
        finally
        {
            Wait(Task.Run(() => server.DisposeAsync().AsTask()));
        }
    }

    private static T Wait<T>(Task<T> work)
    {
        Wait((Task)work);
        return work.Result;
    }

    private static void Wait(Task work)
    {
        Assert.True(GameLoop.StepUntil(() => work.IsCompleted));
        work.GetAwaiter().GetResult();
    }
}
