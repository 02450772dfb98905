using System.Text.Json;
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Server;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A new player on the island, without window: the real game against the real server, and one clock for both.</summary>
internal sealed class IslandSession : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("velmor").FullName;
    private readonly GameServer server;
    private readonly List<Exception> failures = [];

    public IslandSession()
    {
        GameLoop.Reset();
        Time.Clock = Clock;
        server = Wait(Task.Run(() => GameServer.StartAsync(new GameServerOptions
        {
            DataFolder = folder,
            Start = "new",
            Clock = Clock,
            OnFailure = failures.Add,
        })));
        HttpClient.Hostname = server.Address;
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("this device")) ?? "").jwt;
        PlayerData.PlayerBaseID = JsonDocument.Parse(Wait(HttpClient.CreateVillage()) ?? "").RootElement.GetProperty("id").GetInt32();
        Wait(LoginFlow.CollectMetaData());
        Wait(PlayerData.SyncEntitesWithServerData("test"));
        Enter();
    }

    public FakeTimeProvider Clock { get; } = new(new DateTimeOffset(2030, 1, 1, 9, 0, 0, TimeSpan.Zero));
    public List<Refusal> Refusals { get; } = [];
    public List<FinishedWork> Finished { get; } = [];

    public static BuildingsController Village => BuildingsController.bcc!;

    public static Building At(int location) => Village.buildingsOnSlots[location];

    public static int Held(int id) => PlayerData.GetValueForID(id);

    /// <summary>Loads the island anew, as after a fight or a restart.</summary>
    public void Enter()
    {
        SceneManager.Register("Test island", scene => scene.Add(new Node("Buildings") { Components = { new BuildingsController() } }));
        SceneManager.Load("Test island");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Village.RefusalRaised += Refusals.Add;
        Village.WorkFinished += Finished.Add;
    }

    /// <summary>Lets an action of the player end, and all that follows from it.</summary>
    public T Do<T>(Task<T> action)
    {
        var result = Wait(action);
        Settle();
        return result;
    }

    public void Do(Task action)
    {
        Wait(action);
        Settle();
    }

    /// <summary>Lets time pass at once, as while the window was hidden.</summary>
    public void Pass(int seconds)
    {
        Clock.Advance(TimeSpan.FromSeconds(seconds));
        Settle();
    }

    /// <summary>What the game shows must be what the server has.</summary>
    public void Compare()
    {
        Settle();
        var truth = GameJson.Read<Bulk>(Wait(HttpClient.Bulk2()) ?? "");
        Assert.Equal(
            (truth.user.level, truth.user.xp, truth.user.rubies, truth.user.skill_points),
            (Village.PlayerLvl, Village.CurrentXpForLvl, Held(3002), Held(3004)));
        Assert.All(truth.storage.SelectMany(store => store.data.Values), item => Assert.Equal((item.id, item.amount), (item.id, Held(item.id))));
        Assert.Equal(truth.storage.Where(store => store.container_id == 1019).Sum(store => store.sum), Village.StorageBalanceMainStorage);
        Assert.Equal(
            truth.Village.buildings.Values.Select(building => (building.location, building.id, building.level)).Order(),
            BuildingsController.spawnedBuildings.Select(building => (building.Location, building.Id, building.CurrentLvl)).Order());
        Assert.All(truth.user.tech.Values, tech => Assert.Equal((tech.id, tech.level), (tech.id, Held(tech.id))));
        Assert.All(truth.user.recipes.Values, recipe => Assert.NotNull(GameEntityStorage.Instance.Get(recipe.id)));
    }

    public void Dispose()
    {
        Settle();
        Wait(Task.Run(() => server.DisposeAsync().AsTask()));
        GameLoop.Reset();
        Directory.Delete(folder, recursive: true);
        Assert.Empty(failures);
    }

    private static void Settle()
    {
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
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
