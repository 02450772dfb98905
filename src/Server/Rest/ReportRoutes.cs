using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Velmor.Server.Rest;

/// <summary>Diagnostic reports of clients, kept as they come, one a line, in a file beside the players.</summary>
public static class ReportRoutes
{
    // Anybody may send, so nobody may fill the disk.
    private const long LargestFile = 16 << 20;

    public static void Map(IEndpointRouteBuilder app, string folder)
    {
        var file = Path.Combine(folder, "reports.jsonl");
        var writing = new SemaphoreSlim(1);
        foreach (var route in new[] { "passlogs.php", "passtutorial.php" })
        {
            app.MapPost(route, async context =>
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
                    if (new FileInfo(file) is { Exists: true, Length: > LargestFile })
                        File.Move(file, file + ".old", overwrite: true);
                    // As it came: half a character, which a cut text may end with, could not be written out anew.
                    string text = report.RootElement.GetRawText().ReplaceLineEndings(" ");
                    await File.AppendAllTextAsync(file, text + "\n");
                }
                finally
                {
                    writing.Release();
                }
                await context.Response.Send(Answer.Json(new { result = true }));
            });
        }
    }
}
