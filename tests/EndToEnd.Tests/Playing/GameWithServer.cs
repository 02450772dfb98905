using System.Text.Json;
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Server;
using Velmor.Server.Domain;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>The game without window beside a real server, over a real connection; the server's clock is the test's to turn.</summary>
public abstract class GameWithServer : IDisposable
{
    static GameWithServer() => GameLoop.OnReset(static () =>
    {
        PunctualServer.Line = null;
        GameLoop.FrameEnded += PunctualServer.Await;
    });

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor").FullName;
    private GameServer? _server;

    protected GameWithServer()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        // Frames follow each other faster than on any screen: to the game, a busy machine's server looks slow.
        UiTest.IsBlocked = static () => UIController.uic?.BadNetworkPanelMax is { Active: true };
        StartServer();
    }

    /// <summary>Always the same noon: what comes and goes with the hours does so in each run alike.</summary>
    protected FakeTimeProvider ServerClock { get; } = new(new DateTimeOffset(2030, 1, 2, 12, 0, 0, TimeSpan.Zero));

    public virtual void Dispose()
    {
        StopServer();
        GameLoop.Reset();
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>What a new player begins with.</summary>
    protected virtual string Start => "settled";

    /// <summary>
    /// Lets a test give itself what it needs by the requests that fetch rewards. Tests of what pays turn it off: players
    /// get only what the server knows that it owes them.
    /// </summary>
    protected virtual bool PaysOnTrust => true;

    /// <summary>
    /// Starts the server, after a stop at its old address and with what it had stored. No frame passes meanwhile: a
    /// call that waits for its next try would use up all of them at once.
    /// </summary>
    protected void StartServer()
    {
        var options = new GameServerOptions { DataFolder = _folder, Clock = ServerClock, Start = Start, PaysOnTrust = PaysOnTrust };
        if (HttpClient.Hostname.Length > 1)
            options = options with { Url = HttpClient.Hostname };
        _server = Task.Run(() => GameServer.StartAsync(options)).GetAwaiter().GetResult();
        HttpClient.Hostname = _server.Address;
    }

    /// <summary>From any thread; no frame passes meanwhile.</summary>
    protected void StopServer()
    {
        if (_server is { } running)
            Task.Run(() => running.DisposeAsync().AsTask()).GetAwaiter().GetResult();
        _server = null;
    }

    /// <summary>A new player with a village, definitions and holdings loaded.</summary>
    protected static void SignIn(string device = "this device")
    {
        LoginFlow.mainJwt = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous(device)) ?? "").jwt;
        using var village = JsonDocument.Parse(Wait(HttpClient.CreateVillage()) ?? "");
        PlayerData.PlayerBaseID = village.RootElement.GetProperty("id").GetInt32();
        Wait(LoginFlow.CollectMetaData());
        Synchronise();
    }

    /// <summary>Opens the home screen and waits for the village on it.</summary>
    protected static void ShowHome()
    {
        Localization.ReadXml();
        SceneManager.Register("Home", GameScenes.BuildHome);
        SceneManager.Load("Home");
        GameLoop.Step();
        Assert.True(GameLoop.StepUntil(static () => BuildingsController.BuildingControlerLoadedVillage));
    }

    /// <summary>Has the server owe the player something, which the game can then fetch as it fetches any reward.</summary>
    protected void Owe(int item, int amount) => AtServer(turn => Claims.Open(turn, "test", item, amount));

    /// <summary>Has the server know of a fight that the player has won.</summary>
    protected void Win(int fight, int stars = 1) => AtServer(turn => Fights.Reach(turn, fight, stars, 0));

    /// <summary>
    /// Lets as much of the server's time pass as anybody needs to win the fight that has just begun. Whoever decides a fight
    /// by hand does so within moments, and the server believes nobody who is that quick.
    /// </summary>
    protected void FightAWhile()
    {
        // While a busy machine answers, the enemies would take the gate.
        Time.Scale = 0;
        Assert.True(Wait(FightLaunch.Current.Announced), "the server hears that a fight has begun, which the player may begin");
        Time.Scale = 1;
        ServerClock.Advance(TimeSpan.FromSeconds(PowerPoints.ShortestSeconds));
    }

    /// <summary>Changes what the server has of the player; <see cref="Synchronise"/> tells the game.</summary>
    /// <param name="others">Whom else it is about.</param>
    protected void AtServer(Action<Turn> change, params int[] others) =>
        Wait(Task.Run(() => _server!.Players.Act(PlayerData.PlayerID, request: null, changes: true, turn =>
        {
            change(turn);
            return Answer.Done;
        }, others)));

    /// <summary>What the server has of the player's rubies, gold and goods; from any thread.</summary>
    protected async Task<Dictionary<int, int>> AskForPurse()
    {
        Dictionary<int, int> purse = [];
        await _server!.Players.Act(PlayerData.PlayerID, request: null, changes: false, turn =>
        {
            purse = new(turn.Player.Items) { [EntityIds.Rubies] = turn.Player.Rubies };
            return Answer.Done;
        }).ConfigureAwait(false);
        return purse;
    }

    protected static void Synchronise() => Wait(PlayerData.SyncEntitesWithServerData("test"));

    /// <summary>Turns frames until the work is done.</summary>
    protected static T Wait<T>(Task<T> work)
    {
        Wait((Task)work);
        return work.Result;
    }

    protected static void Wait(Task work)
    {
        Assert.True(GameLoop.StepUntil(() => work.IsCompleted));
        work.GetAwaiter().GetResult();
    }

    /// <summary>Waits no longer than a friend may be silent.</summary>
    protected void Pass(Task work)
    {
        StepUntil(() => work.IsCompleted);
        Wait(work);
    }

    /// <summary>Turns both clocks, in steps as short as what really goes over the line takes.</summary>
    protected void StepUntil(Func<bool> isDone)
    {
        const double Frame = 0.002;
        Assert.True(GameLoop.StepUntil(
            () =>
            {
                ServerClock.Advance(TimeSpan.FromSeconds(Frame));
                // What goes over the line is nobody's to hurry, least of all on a busy machine.
                Thread.Sleep(1);
                return isDone();
            },
            Frame,
            limitSeconds: 10));
    }
}
