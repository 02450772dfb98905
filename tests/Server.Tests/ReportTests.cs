namespace Velmor.Server.Tests;

public class ReportTests
{
    [Fact]
    public async Task Diagnostic_reports_are_kept_without_a_sign_in()
    {
        await using var server = await TestServer.Start();
        var (status, text) = await server.Stranger().Post("passlogs.php", new { text = "it\nbroke" });
        Assert.Equal((200, """{"result":true}"""), (status, text));
        await server.Stranger().Post("passtutorial.php", "{\n\"e0\": \"half \\ud800\"}");
        Assert.Equal(["""{"text":"it\nbroke"}""", """{ "e0": "half \ud800"}"""], File.ReadLines(Path.Combine(server.Folder, "reports.jsonl")));
    }
}
