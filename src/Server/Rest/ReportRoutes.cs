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

    public static void Map(IEndpointRouteBuilder app, string folder, TimeProvider clock)
    {
        var file = Path.Combine(folder, "reports.jsonl");
        var letters = new Letters(Path.Combine(folder, "reports"), clock);
        var writing = new SemaphoreSlim(1);
        var large = new Doorkeeper(MostLarge);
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
            await writing.WaitAsync(context.RequestAborted);
            try
            {
                if (Letter.Read(report.RootElement) is { } letter)
                    await letters.Keep(letter);
                else
                    await Note(report);
            }
            finally
            {
                writing.Release();
            }
            await context.Response.Send(Answer.Json(new { result = true }));
        }

        async Task Note(JsonDocument report)
        {
            if (new FileInfo(file) is { Exists: true, Length: > LargestFile })
                File.Move(file, file + ".old", overwrite: true);
            // As it came: half a character, which a cut text may end with, could not be written out anew.
            string text = report.RootElement.GetRawText().ReplaceLineEndings(" ");
            await PrivateFile.Write(file, FileMode.Append, Encoding.UTF8.GetBytes(text + "\n"));
        }
    }
}
