using System.Net;
using System.Text;
using System.Text.Json;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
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

    // Those with a picture, from one address at the same moment.
    private const int MostLarge = 8;

    /// <summary>From one address in an hour.</summary>
    private const int MostLetters = 30;

    public static void Map(IEndpointRouteBuilder app, string folder, TimeProvider clock)
    {
        var file = Path.Combine(folder, "reports.jsonl");
        var letters = new Letters(Path.Combine(folder, "reports"), clock);
        var writing = new SemaphoreSlim(1);
        var large = new Doorkeeper(MostLarge);
        var share = new HourlyShare<IPAddress>(MostLetters, clock);
        foreach (var route in new[] { "passlogs.php", "passtutorial.php", "cms3api/" })
        {
            app.MapPost(route, async context =>
            {
                if (context.Request.ContentLength <= GameServer.LargestBody)
                {
                    await Take(context);
                    return;
                }
                var address = context.Connection.RemoteIpAddress;
                if (!large.Enter(address))
                {
                    await context.Response.Send(Answer.Refused);
                    return;
                }
                try
                {
                    if (context.Features.Get<IHttpMaxRequestBodySizeFeature>() is { IsReadOnly: false } limit)
                        limit.MaxRequestBodySize = LargestReport;
                    await Take(context);
                }
                finally
                {
                    large.Leave(address);
                }
            });
        }

        async Task Take(HttpContext context)
        {
            using var report = await context.Request.ReadJson();
            if (report is null)
            {
                await context.Response.Send(Answer.Refused);
                return;
            }
            var letter = Letter.Read(report.RootElement);
            bool isTaken = letter is null || share.Take(Doorkeeper.HouseOf(context.Connection.RemoteIpAddress));
            if (isTaken)
            {
                await writing.WaitAsync(context.RequestAborted);
                try
                {
                    if (letter is null)
                        await Note(report);
                    else
                        isTaken = await letters.Keep(letter);
                }
                finally
                {
                    writing.Release();
                }
            }
            await context.Response.Send(isTaken ? Answer.Json(new { result = true }) : Answer.Refused);
        }

        async Task Note(JsonDocument report)
        {
            if (new FileInfo(file) is { Exists: true, Length: > LargestFile })
                File.Move(file, file + ".old", overwrite: true);
            // As it came: half a character, which a cut text may end with, could not be written out anew.
            string text = string.Concat(report.RootElement.GetRawText().Select(static letter => char.IsControl(letter) ? ' ' : letter));
            await PrivateFile.Write(file, FileMode.Append, Encoding.UTF8.GetBytes(text + "\n"));
        }
    }
}
