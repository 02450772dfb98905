/*
 * Measures the market from both ends: server answers under many listings, and frames of a
 * scrolling catalogue. Run fills a temporary data folder through the domain code, starts a real
 * server on it and times requests over HTTP. Only after the server has stopped and the folder is
 * gone does Scroll time the client's list. Both parts sort their samples and report the median and
 * the 99th percentile.
 */
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Net.Http.Json;
using System.Text.Json;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Server;
using Velmor.Server.Domain;
using Velmor.Server.Storage;
using Velmor.Startup;
using PlayerStore = Velmor.Server.Players;
using ServerMarket = Velmor.Server.Domain.Market;

namespace Velmor.Benchmarks;

/// <summary>How long a player waits for what is offered, when many have something to sell, and how smoothly the catalogue scrolls.</summary>
internal static class MarketSpeed
{
    private const int Sellers = 200;
    private const int Rounds = 500;

    public static async Task Run()
    {
        string folder = Directory.CreateTempSubdirectory("velmor-market-").FullName;
        var options = new GameServerOptions { DataFolder = folder, OnFailure = Console.Error.WriteLine };
        // The journal is disposed at the end of this block, before the server opens the same
        // folder.
        await using (var journal = new Journal(new Database(folder)))
        {
            var players = new PlayerStore(journal, GameContent.Load(options.ContentFolder), TimeProvider.System);
            await Task.WhenAll(Enumerable.Range(0, Sellers).Select(number => Fill(players, number)));
        }

        long start = Stopwatch.GetTimestamp();
        await using (var server = await GameServer.StartAsync(options))
        {
            Console.WriteLine($"start with {Sellers * ServerMarket.MostListings} listings: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0} ms");
            using var http = new HttpClient { BaseAddress = new Uri(server.Address) };
            var account = await (await http.PostAsJsonAsync("login/firebase", new { code = "buyer" })).Content.ReadFromJsonAsync<JsonElement>();
            // The token goes into the default headers, so both measured requests are made as the
            // signed-in buyer.
            http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", account.GetProperty("jwt").GetString());
            await Measure("search", () => http.PostAsJsonAsync("api/user/market/search", new { id = 101, limit = 20, offset = 0 }));
            await Measure("items", () => http.GetAsync("api/user/market/items"));
        }
        Directory.Delete(folder, recursive: true);
        Scroll();
    }

    /// <summary>By the processor alone, as on a computer without graphics card.</summary>
    private static void Scroll()
    {
        Localization.ReadXml();
        Vars.HasDefinitions = true;
        var items = GameJson.Read<ItemObject[]>(GameResources.Text("definitions/items.json") ?? "[]").Where(MarketRules.IsTraded).ToArray();
        foreach (var item in items)
            Vars.MetaItemsAllD[item.id] = item;
        var goods = new ListView<MarketItemParse, GoodsCell>(GoodsCell.CellHeight, static (cell, good) => cell.Show(good, isChosen: false))
        {
            Columns = 5,
            Height = 460,
            Items = [.. items.Select(static item => new MarketItemParse
            {
                id = item.id,
                amount = 40,
                price = item.price,
                days = [item.price, item.price * 5 / 4],
            })],
        };
        SceneManager.Register("catalogue", scene => scene.Add(new UiRoot { new Panel("Market") { Width = 700, Children = { goods } } }));
        SceneManager.Load("catalogue");
        // One step before the clock starts keeps the scene's first set-up out of the samples.
        GameLoop.Step();
        using var surface = SKSurface.Create(new SKImageInfo(1280, 720, SKColorType.Rgba8888, SKAlphaType.Premul));
        var times = new List<double>();
        for (int frame = 0; frame < Rounds; frame++)
        {
            long start = Stopwatch.GetTimestamp();
            // Runs from the end of the list to its start and back, 12 units a frame. If the
            // longest offset were 600, frame 0 would be at 600, frame 50 at 0 and frame 100 at 600
            // again.
            goods.ScrollTo(MathF.Abs(frame * 12 % (2 * goods.LongestOffset) - goods.LongestOffset));
            GameLoop.Step();
            surface.Canvas.Clear();
            // Step and drawing are timed together, since a player waits for both.
            UiRoot.Draw(surface.Canvas);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        // Of 500 sorted samples these are numbers 250 and 495, counted from 0.
        Console.WriteLine($"a frame of {items.Length} goods scrolling: median {times[Rounds / 2]:0.0} ms   99 % {times[Rounds * 99 / 100]:0.0} ms");
    }

    /// <summary>
    /// Signs in a seller of his own for each number and fills all his listings in a single turn.
    /// </summary>
    private static async Task Fill(PlayerStore players, int number)
    {
        var seller = await players.SignIn("device", $"{number}");
        await players.Act(seller.Id, null, changes: true, turn =>
        {
            turn.Player.Ships[1] = new Ship();
            // Each listing sells one piece, so the stock is exactly as large as the number of
            // listings.
            turn.Player.Items[101] = ServerMarket.MostListings;
            for (int i = 0; i < ServerMarket.MostListings; i++)
                ServerMarket.Sell(turn, 1, 101, 1, 1 + (number + i) % 15);
            return Answer.Done;
        });
    }

    /// <summary>
    /// Sends requests one after another, so the times show a single player's wait and not the
    /// server's throughput. The caller passes a function because each round needs a fresh request.
    /// </summary>
    private static async Task Measure(string name, Func<Task<HttpResponseMessage>> ask)
    {
        var times = new List<double>();
        for (int i = -Rounds; i < Rounds; i++)
        {
            long start = Stopwatch.GetTimestamp();
            using var response = await ask();
            // The body is read within the timed stretch, as the player has nothing to see before
            // it is there.
            await response.Content.ReadAsByteArrayAsync();
            // A failed answer throws and ends the run, so quick errors cannot pass for fast
            // answers.
            response.EnsureSuccessStatusCode();
            // The first ones warm the server up.
            if (i >= 0)
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        times.Sort();
        Console.WriteLine($"{name,-8} median {times[Rounds / 2]:0.00} ms   99 % {times[Rounds * 99 / 100]:0.00} ms");
    }
}
