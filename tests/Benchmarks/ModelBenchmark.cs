/*
 * Times three stages in a row: definitions read from files, definitions fetched from a game server
 * started here, and a player's state requested and applied again and again. The two network stages
 * go through the one static HttpClient, whose Hostname is set anew for each. Asynchronous work is
 * driven to its end by Finish, which steps the game loop on this thread. Console output is muted
 * during the timed calls of both network stages, so that printing does not count.
 */
using System.Diagnostics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Game.Tests.Net;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Server;
using Velmor.Startup;

namespace Velmor.Benchmarks;

/// <summary>How long the game's definitions take to load, and the player's whole state to arrive and be applied.</summary>
internal static class ModelBenchmark
{
    /// <summary>
    /// Only printed, so it must match NewRecord: 299 + 600 + 499 stored things make 1398, and 50
    /// skills, 200 techs, 100 recipes, 152 quests and 100 fights make 602, together 2000.
    /// </summary>
    private const int Entities = 2000;
    private const int Buildings = 40;
    private const int Times = 200;

    public static void Run()
    {
        // Nothing is loaded ahead of this, so the time includes compiling the loading code and its
        // first use.
        var watch = Stopwatch.StartNew();
        var content = GameContent.Load(GameResources.Folder);
        Console.WriteLine($"definitions, read from the files by a cold program: {watch.Elapsed.TotalMilliseconds:F1} ms");
        FetchDefinitions();

        // Written once and outside the timing: the runs measure the reading of this text, not the
        // making of it.
        string answer = GameJson.Write(NewRecord(content));
        Zurazar.HttpClient.Hostname = "http://game.server.test/";
        // Comes after FetchDefinitions, which needs the answers of the real server.
        Zurazar.HttpClient.AnswerWith(new Server(answer));

        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        var runs = new List<double>();
        for (int i = 0; i < Times; i++)
        {
            watch.Restart();
            var sync = PlayerData.SyncEntitesWithServerData("benchmark");
            Finish(sync);
            runs.Add(watch.Elapsed.TotalMilliseconds);
        }
        Console.SetOut(output);
        // Taken before sorting, which would move the first and coldest run away from the front.
        // With 200 sorted runs the median is then at index 100 and the 99th percentile at 198.
        double first = runs[0];
        runs.Sort();
        Console.WriteLine(
            $"player's state ({Entities} entities, {Buildings} buildings, {answer.Length / 1024} KB), requested, read and applied: " +
            $"first {first:F1} ms, median {runs[Times / 2]:F2} ms, 99 of 100 within {runs[Times * 99 / 100]:F2} ms");
    }

    /// <summary>As in the game: its own server has read them before, and the sign-in has already talked to it.</summary>
    private static void FetchDefinitions()
    {
        // A folder of its own, so that the server starts without stored data; it is deleted only
        // once the server has ended.
        string folder = Directory.CreateTempSubdirectory("velmor-model").FullName;
        var server = GameServer.StartAsync(new() { DataFolder = folder }).GetAwaiter().GetResult();
        Zurazar.HttpClient.Hostname = server.Address;
        var output = Console.Out;
        Console.SetOut(TextWriter.Null);
        MainThread.Claim();
        Finish(Zurazar.HttpClient.GetServerStatus());
        var watch = Stopwatch.StartNew();
        Finish(LoginFlow.CollectMetaData());
        double spent = watch.Elapsed.TotalMilliseconds;
        Console.SetOut(output);
        Console.WriteLine($"definitions, requested, read and taken by the game: {spent:F1} ms");
        Finish(server.DisposeAsync().AsTask());
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Steps the game loop instead of blocking, as work that waits for a step would otherwise not
    /// go on. GetResult then throws the task's own error, not one wrapped in an AggregateException.
    /// </summary>
    private static void Finish(Task task)
    {
        GameLoop.StepUntil(() => task.IsCompleted);
        task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// The building ids go round through the definitions: with 15 of them, building 17 would get
    /// the one at index 2.
    /// </summary>
    private static Bulk NewRecord(GameContent content) => new()
    {
        Village = new BulkVillage
        {
            id = 1,
            slots = new BulkSlots { unlocked = [.. Enumerable.Range(5001, Buildings)] },
            buildings = Enumerable.Range(0, Buildings).ToDictionary(
                number => number,
                number => new BulkBuilding { id = content.Buildings.Keys.ElementAt(number % content.Buildings.Count), level = 3, status = "idle" }),
        },
        storage = [new BulkStorage { data = Ids(101, 399).Concat(Ids(3300, 3899)).Concat(Ids(6001, 6499))
            .ToDictionary(id => id, id => new BulkStorageData { id = id, amount = 9 }) }],
        user = new BulkUser
        {
            skills = Ids(4001, 4050).ToDictionary(id => id, id => new BulkUserSkills { id = id, level = 1 }),
            tech = Ids(7001, 7200).ToDictionary(id => id, id => new BulkUserTech { id = id, level = 1 }),
            recipes = Ids(2001, 2100).ToDictionary(id => id, id => new BulkUserRecipe { id = id }),
            quest = Ids(10001, 10152).ToDictionary(id => id, id => new BulkUserQuests { id = id, status = "collected" }),
            fight = Ids(9501, 9600).ToDictionary(id => id, id => new BulkUserFights { id = id, amount = 3 }),
        },
    };

    /// <summary>
    /// Both ends count: 101 to 399 are 299 ids.
    /// </summary>
    private static IEnumerable<int> Ids(int first, int last) => Enumerable.Range(first, last - first + 1);

    /// <summary>
    /// Gives the same text to whatever is asked. The content is made anew each time, because it is
    /// disposed together with its response.
    /// </summary>
    private sealed class Server(string answer) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop) =>
            Task.FromResult(OwnAnswer.To(request, new() { Content = new StringContent(answer) }));
    }
}
