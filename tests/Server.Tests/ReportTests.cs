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
        await server.Stranger().Post("passtutorial.php", """{"\ud800":1}""");
        Assert.Equal(["""{"text":"it\nbroke"}""", """{ "e0": "half \ud800"}""", """{"\ud800":1}"""],
            File.ReadLines(Path.Combine(server.Folder, "reports.jsonl")));
    }

    [Fact]
    public async Task Letters_of_players_are_files_that_one_can_open()
    {
        await using var server = await TestServer.Start();
        byte[] picture = [0x89, (byte)'P', (byte)'N', (byte)'G', .. new byte[1_500_000]];
        foreach (string image in (string[])[Convert.ToBase64String(picture), "bm90IGEgcGljdHVyZQ=="])
        {
            var letter = new { user_id = 7, text = "The+cow%0a%c5%a1uti", email = "SENDBUG_1_0", image = "data:image/jpeg;base64," + image };
            Assert.Equal(200, (await server.Stranger().Post("passlogs.php", letter)).Item1);
        }
        await server.Stranger().Post("cms3api/",
            new { jsonrpc = "2.0", @params = new { user_id = 8, name = "../../etc", text = "1.2|50% more soup", email = "me@here" }, id = 1 });

        string[] letters = [.. Directory.GetFiles(Path.Combine(server.Folder, "reports"), "*.txt").Order()];
        Assert.Contains("The cow\nšuti", File.ReadAllText(letters[0]));
        Assert.Contains("me@here", File.ReadAllText(letters[^1]));
        Assert.Contains("1.2|50% more soup", File.ReadAllText(letters[^1]));
        Assert.Equal(picture, File.ReadAllBytes(Assert.Single(Directory.GetFiles(Path.Combine(server.Folder, "reports"), "*.png"))));
        Assert.False(File.Exists(Path.Combine(server.Folder, "reports.jsonl")));
    }
}
