using System.Net;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http.Features;
using Microsoft.AspNetCore.Routing;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>
/// What clients report, without a sign-in: diagnostics as they come, one a line, in a file beside the players, and
/// letters of players as files that one can open.
/// </summary>
public static class ReportRoutes
{
    // Anybody may send, so nobody may fill the disk.
    private const long LargestFile = 16 << 20;

    // A letter carries a picture of the screen.
    private const long LargestReport = 4 << 20;

    // From one address at the same moment. The rest is refused before it is read. Those with a picture weigh more.
    private const int MostAtOnce = 64, MostLarge = 8;

    // A letter has a dozen.
    private const int MostPiecesOfLetter = 100;

    /// <summary>From one address in an hour.</summary>
    private const int MostLetters = 30;

    public static void Map(IEndpointRouteBuilder app, Players players, string folder, TimeProvider clock)
    {
        var file = Path.Combine(folder, "reports.jsonl");
        var letters = new Letters(Path.Combine(folder, "reports"), clock);
        var (noting, keeping) = (new SemaphoreSlim(1), new SemaphoreSlim(1));
        var (small, large) = (new Doorkeeper(MostAtOnce), new Doorkeeper(MostLarge));
        var share = new HourlyShare<IPAddress>(MostLetters, clock);
        foreach (var route in new[] { "passlogs.php", "passtutorial.php", "cms3api/" })
        {
            app.MapPost(route, async context =>
            {
                var address = context.Connection.RemoteIpAddress;
                var door = context.Request.ContentLength <= GameServer.LargestBody ? small : large;
                bool isTaken = false;
                if (door.Enter(address))
                {
                    try
                    {
                        if (door == large && context.Features.Get<IHttpMaxRequestBodySizeFeature>() is { IsReadOnly: false } limit)
                            limit.MaxRequestBodySize = LargestReport;
                        isTaken = await Take(await context.Request.ReadBody(), Doorkeeper.HouseOf(address), context.Request.Token());
                    }
                    finally
                    {
                        door.Leave(address);
                    }
                }
                await context.Response.Send(isTaken ? Answer.Json(new { result = true }) : Answer.Refused);
            });
        }

        async Task<bool> Take(ReadOnlyMemory<byte> report, IPAddress house, string session)
        {
            int pieces = Http.CountPieces(report.Span, int.MaxValue);
            if (pieces is > 0 and <= MostPiecesOfLetter)
            {
                using var json = JsonDocument.Parse(report);
                if (Letter.Is(json.RootElement))
                {
                    if (!share.Take(house))
                        return false;
                    var sender = session.Length > 0 && await players.Find(session) is { } player ? players.Known.GetValueOrDefault(player) : null;
                    return await InTurn(keeping, () => letters.Keep(Letter.Read(json.RootElement) with { Sender = sender }));
                }
            }
            return pieces > 0 && await InTurn(noting, () => Note(report));
        }

        static async Task<bool> InTurn(SemaphoreSlim desk, Func<Task<bool>> work)
        {
            await desk.WaitAsync();
            try
            {
                return await work();
            }
            finally
            {
                desk.Release();
            }
        }

        async Task<bool> Note(ReadOnlyMemory<byte> report)
        {
            if (new FileInfo(file) is { Exists: true, Length: > LargestFile })
                File.Move(file, file + ".old", overwrite: true);
            await PrivateFile.Write(file, FileMode.Append, OnOneLine(report.Span));
            return true;
        }
    }

    /// <summary>As it came: half a character, which a cut text may end with, could not be written out anew.</summary>
    private static byte[] OnOneLine(ReadOnlySpan<byte> report)
    {
        byte[] line = [.. report.Trim(" \t\r\n"u8), (byte)'\n'];
        for (int i = 0; i < line.Length - 1; i++)
        {
            if (line[i] is < 0x20 or 0x7F)
                line[i] = (byte)' ';
            // The other control characters, which take two bytes.
            else if (line[i] == 0xC2 && line[i + 1] is >= 0x80 and < 0xA0)
                line[i] = line[i + 1] = (byte)' ';
        }
        return line;
    }
}
