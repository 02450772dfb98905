using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A new player on the island: the buildings without window, and one clock for game and server.</summary>
public abstract class IslandGame : GameWithServer
{
    protected IslandGame()
    {
        Time.Clock = ServerClock;
        Refusal.Raised += Refusals.Add;
        SignIn();
        Enter();
    }

    protected override string Start => "new";

    protected List<Refusal> Refusals { get; } = [];
    protected List<FinishedWork> Finished { get; } = [];

    protected static BuildingsController Village => BuildingsController.bcc!;

    protected static Building At(int location) => Village.buildingsOnSlots[location];

    protected static int Held(int id) => PlayerData.GetValueForID(id);

    /// <summary>Loads the island anew, as after a fight or a restart.</summary>
    protected void Enter()
    {
        SceneManager.Register("Test island", scene => scene.Add(new Node("Buildings") { Components = { new BuildingsController() } }));
        SceneManager.Load("Test island");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => BuildingsController.BuildingControlerLoadedVillage));
        Village.WorkFinished += Finished.Add;
    }

    /// <summary>The whole home screen, on which nobody explains or points at anything.</summary>
    protected void ShowQuietHome()
    {
        ShowHome();
        QuestControllerNew.controller!.Enabled = false;
        Guide.Current?.Stop();
        // A lesson that begins meanwhile would take the presses and hold back all news.
        SceneManager.Find("Lessons")!.Active = false;
        Pass(1);
        UIController.uic!.NpcClose();
    }

    /// <summary>The program dies where it stands, and the same player starts it again.</summary>
    protected void StartAgain()
    {
        var (address, session, village) = (HttpClient.Hostname, LoginFlow.mainJwt, PlayerData.PlayerBaseID);
        GameLoop.Reset();
        Time.Clock = ServerClock;
        (HttpClient.Hostname, LoginFlow.mainJwt, PlayerData.PlayerBaseID) = (address, session, village);
        Wait(LoginFlow.CollectMetaData());
        Synchronise();
        Enter();
    }

    /// <summary>Lets an action of the player end, and all that follows from it.</summary>
    protected T Do<T>(Task<T> action)
    {
        var result = Wait(action);
        Settle();
        return result;
    }

    protected void Do(Task action)
    {
        Wait(action);
        Settle();
    }

    /// <summary>Lets time pass at once, as while the window was hidden.</summary>
    protected void Pass(int seconds)
    {
        ServerClock.Advance(TimeSpan.FromSeconds(seconds));
        Settle();
    }

    /// <summary>What the game shows must be what the server has.</summary>
    protected void Compare()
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

    private static void Settle()
    {
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(() => HttpClient.CallsCounter == 0));
    }
}
