using System.Net.Http.Headers;
using System.Text;
using System.Text.Json;
using Microsoft.Extensions.Time.Testing;
using Velmor.Rules;
using Velmor.Rules.Records;

namespace Velmor.Server.Tests;

/// <summary>The real server over real HTTP, with a small game, a folder of its own and a clock that the test turns.</summary>
public sealed class TestServer : IAsyncDisposable
{
    public static string SmallGame { get; } = Path.Combine(AppContext.BaseDirectory, "small-game");

    private readonly HttpClient _http = new();
    private readonly GameServer _server;
    private readonly List<Exception> _failures;

    private TestServer(GameServer server, string folder, FakeTimeProvider clock, List<Exception> failures)
    {
        (_server, Folder, Clock, _failures) = (server, folder, clock, failures);
        _http.BaseAddress = new Uri(_server.Address);
    }

    public string Folder { get; }
    public FakeTimeProvider Clock { get; }

    public static async Task<TestServer> Start(
        string? folder = null, FakeTimeProvider? clock = null, Func<GameServerOptions, GameServerOptions>? change = null)
    {
        folder ??= Directory.CreateTempSubdirectory("velmor-server-").FullName;
        clock ??= new FakeTimeProvider(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));
        var failures = new List<Exception>();
        var options = new GameServerOptions
        {
            DataFolder = folder,
            ContentFolder = SmallGame,
            Start = "settled",
            Clock = clock,
            PaysOnTrust = true,
            OnFailure = failures.Add,
        };
        var server = await GameServer.StartAsync(change?.Invoke(options) ?? options);
        return new TestServer(server, folder, clock, failures);
    }

    public async Task<Client> SignIn(string code)
    {
        var stranger = new Client(_http, "", 0);
        var (_, account) = await stranger.Post("login/firebase", new { code, device_token = "" });
        using var json = JsonDocument.Parse(account);
        var client = stranger with { Token = json.RootElement.GetProperty("jwt").GetString()! };
        var (status, village) = await client.Get("api/villages");
        if (status == 404)
            village = $"[{(await client.Post("api/villages/create", new { action = "create", name = "Zona 1", id = 0 })).Text}]";
        return client with { Village = GameJson.Read<BulkVillage[]>(village)[0].id };
    }

    /// <summary>Where lane fights are told, as every answer says.</summary>
    public async Task<int> MessagePort()
    {
        using var answer = await _http.GetAsync("api/public/status");
        return int.Parse(answer.Headers.GetValues(GameServer.MessagePortHeader).Single());
    }

    /// <summary>Lets time pass, but no faster than the disk: on a busy machine, whoever waits for it would seem to have been silent for long.</summary>
    public async Task Pass(TimeSpan time)
    {
        Clock.Advance(time);
        // Looked up behind all that is still being written.
        Assert.Null(await _server.Players.Find("nobody"));
    }

    public Client Stranger(string token = "") => new(_http, token, 0);

    /// <summary>What the server has told of failures of its own; the test that expects some takes them.</summary>
    public Exception[] TakeFailures()
    {
        Exception[] taken = [.. _failures];
        _failures.Clear();
        return taken;
    }

    /// <summary>Ends the server and leaves its folder.</summary>
    public async Task Stop()
    {
        _http.Dispose();
        await _server.DisposeAsync();
    }

    public async ValueTask DisposeAsync()
    {
        await Stop();
        Directory.Delete(Folder, recursive: true);
        Assert.Empty(_failures);
    }
}

public sealed record Client(HttpClient Http, string Token, int Village)
{
    /// <summary>What the last answer has brought for fights in lanes.</summary>
    public string Ticket { get; private set; } = "";

    public Task<(int Status, string Text)> Get(string route) => Send(HttpMethod.Get, route, null, null);

    public Task<(int Status, string Text)> Post(string route, object body, string? id = null) =>
        Send(HttpMethod.Post, route, body as string ?? JsonSerializer.Serialize(body), id);

    /// <summary>Without its number, which no other record has: tests compare the rest.</summary>
    public async Task<Bulk> Bulk()
    {
        var record = GameJson.Read<Bulk>((await Post("api/bulk2", new { village_id = Village })).Text);
        record.read = 0;
        return record;
    }

    public async Task<(int Status, string Text)> Send(HttpMethod verb, string route, string? body, string? id)
    {
        using var request = new HttpRequestMessage(verb, route);
        request.Headers.Authorization = new AuthenticationHeaderValue("Bearer", Token);
        if (body is not null)
            request.Content = new StringContent(body, Encoding.UTF8, "application/json");
        if (id is not null)
            request.Headers.Add(RequestIds.Header, id);
        using var response = await Http.SendAsync(request);
        if (response.Headers.TryGetValues(GameServer.TicketHeader, out var tickets))
            Ticket = tickets.Single();
        return ((int)response.StatusCode, await response.Content.ReadAsStringAsync());
    }
}
