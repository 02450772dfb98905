using System.Net.Http.Json;
using System.Text.Json;
using Microsoft.AspNetCore.SignalR.Client;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Server;

namespace Velmor.Benchmarks;

/// <summary>Many fights between players at a time, over real lines. What the players' ends cost is part of the figure.</summary>
internal static class DuelSpeed
{
    private const int Fights = 200, Seconds = 20;

    private static readonly int[] s_cards = [6101, 6104, 6105, 6110];

    public static async Task Run()
    {
        string folder = Directory.CreateTempSubdirectory("velmor-duels-").FullName;
        int ended = 0, heard = 0;
        var options = new GameServerOptions { DataFolder = folder, Start = "settled", OnFailure = Console.Error.WriteLine };
        await using (var server = await GameServer.StartAsync(options))
        {
            var lines = new List<HubConnection>();
            for (int i = 0; i < Fights * 2; i++)
                lines.Add(await Enter(server.Address, i, kind =>
                {
                    Interlocked.Increment(ref heard);
                    if (kind == Calls.EndMatchData)
                        Interlocked.Increment(ref ended);
                }));
            // Past the countdown, so that there is something to fight for.
            await Task.Delay(8000);
            heard = 0;
            var before = Environment.CpuUsage.TotalTime;
            var clock = System.Diagnostics.Stopwatch.StartNew();
            for (int second = 0; second < Seconds; second += 2)
            {
                await Task.WhenAll(lines.Select((line, player) => Play(line, player, second)));
                await Task.Delay(2000);
            }
            double cores = (Environment.CpuUsage.TotalTime - before) / clock.Elapsed;
            Console.WriteLine(
                $"{Fights} fights: {cores:0.00} cores, {heard / clock.Elapsed.TotalSeconds / lines.Count:0.0} reports a second for each player, {ended} ended");
            await Task.WhenAll(lines.Select(line => line.DisposeAsync().AsTask()));
        }
        Directory.Delete(folder, recursive: true);
    }

    private static async Task<HubConnection> Enter(string address, int number, Action<Calls> heard)
    {
        using var http = new HttpClient { BaseAddress = new Uri(address) };
        var account = await (await http.PostAsJsonAsync("login/firebase", new { code = $"player {number}" })).Content.ReadFromJsonAsync<JsonElement>();
        string token = account.GetProperty("jwt").GetString()!;
        var line = new HubConnectionBuilder().WithUrl(address + "relay", options =>
        {
            options.AccessTokenProvider = () => Task.FromResult<string?>(token);
            options.Transports = Microsoft.AspNetCore.Http.Connections.HttpTransportType.WebSockets;
            options.SkipNegotiation = true;
        }).WithKeepAliveInterval(TimeSpan.FromSeconds(3)).Build();
        line.On<string, bool, string>(RelayMessage.Call, (_, _, text) =>
        {
            var message = RelayMessage.Parse(text)!.Value;
            heard(message.Kind);
            if (message.Kind == Calls.NewRoomData)
                _ = GoTo(line, GameJson.Read<ControllJSON>(message.Payload).room);
        });
        await line.StartAsync();
        await line.InvokeAsync<bool>("Join", RelayRooms.Arena);
        await Say(line, new(Calls.SecondPlayerId, ""), null);
        return line;
    }

    private static async Task GoTo(HubConnection line, string room)
    {
        await line.InvokeAsync<bool>("Join", room);
        await Say(line, new(Calls.SentMsg, new ReadyMessage(0, s_cards, 0, -1).ToString()), null);
    }

    /// <summary>Tries every card: those that cannot be paid cost the server a look.</summary>
    private static async Task Play(HubConnection line, int player, int second)
    {
        for (int slot = 0; slot < s_cards.Length; slot++)
        {
            int side = player % 2;
            var drop = new CardDrop(new(side == 0 ? -5 : 5, 0, slot - 2), default, [side, s_cards[slot], slot, 0]);
            await Say(line, new(Calls.CardWantCreateUnit, GameJson.Write(drop)), $"{second * 10 + slot + 1}");
        }
    }

    private static Task Say(HubConnection line, RelayMessage message, string? order) =>
        line.InvokeAsync("Send", RelayTarget.Master, message.ToString(), order);
}
