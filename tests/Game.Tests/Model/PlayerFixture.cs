/*
 * Gives tests a fresh game state and a server that runs in memory. Each test sets what the server
 * answers, starts a call and lets the base class step the game loop until the call has ended.
 * Records of a player can be built here, filled with items and sent through the same reading of
 * JSON as real answers.
 */
using Velmor.Engine.Scenes;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Game.Tests.Model;

/// <summary>A signed-in player, a server that says what the test wants, and three kinds of buildings.</summary>
public abstract class PlayerFixture : IDisposable
{
    internal RecordingServer Server { get; } = new();

    protected PlayerFixture()
    {
        GameLoop.Reset();
        HttpClient.Hostname = "http://game.server.test/";
        HttpClient.AnswerWith(Server);
        // Answer is read at each request, so a test may change it at any time. Requests to other
        // addresses get an empty object.
        Server.Answer = sent => RecordingServer.Text(sent.Address.EndsWith("bulk2") ? Answer : "{}");
        foreach (var (id, type) in new[] { (1001, 7), (1002, 1), (1003, 5), (1004, 0) })
            Vars.MetaBuildingD.Add(id, new Building_Config { id = id, type = type });
    }

    /// <summary>What the server answers when it is asked for the player's state.</summary>
    protected string Answer { get; set; } = "";

    protected static GameEntityStorage Storage => GameEntityStorage.Instance;

    public void Dispose() => GameLoop.Reset();

    /// <summary>
    /// Has exactly one storage, and Put relies on finding it at index 0.
    /// </summary>
    protected static Bulk NewRecord(int village = 12) => new()
    {
        Village = new BulkVillage { id = village, name = "Home", slots = new BulkSlots { unlocked = [5001] }, buildings = [] },
        storage = [new BulkStorage { container_id = BuildingIds.MainStorage, data = [] }],
        user = new BulkUser { id = 7, username = "Ana", level = 4, skills = [], tech = [], recipes = [], quest = [], fight = [] },
    };

    /// <summary>
    /// The number of entries serves as the next key: 0, then 1, then 2. This holds as long as none
    /// is removed.
    /// </summary>
    protected static void Put(Bulk record, int id, int amount) =>
        record.storage[0].data.Add(record.storage[0].data.Count, new BulkStorageData { id = id, amount = amount });

    /// <summary>Runs a call to its end; a failure is returned.</summary>
    protected static Exception? Run(Func<Task> call)
    {
        // The call's continuations need the game loop, so it is stepped here instead of waiting
        // for the task, which could block for good.
        var work = call();
        Assert.True(GameLoop.StepUntil(() => work.IsCompleted));
        // A task wraps its failure in an AggregateException, so the inner one is what tests want
        // to see. Success gives null, and so does a cancelled task.
        return work.Exception?.InnerException;
    }

    protected Exception? Synchronise(Bulk record) => Synchronise(GameJson.Write(record));

    /// <summary>
    /// Takes raw text, so a test can also send an answer that is no proper record.
    /// </summary>
    protected Exception? Synchronise(string answer)
    {
        Answer = answer;
        return Run(() => PlayerData.SyncEntitesWithServerData("test"));
    }
}
