/*
 * Checks what becomes of reports and letters that reach the server, mostly from senders who have
 * not signed in. Each test starts its own TestServer, posts over HTTP and then looks at the answer
 * or into the server's folder, where plain reports become lines of reports.jsonl and letters
 * become files under reports. The limits on size, on letters per sender and hour and on the files
 * kept are tried from both sides.
 */
using System.Net.Http.Json;

namespace Velmor.Server.Tests;

public class ReportTests
{
    [Fact]
    public async Task Diagnostic_reports_are_kept_without_a_sign_in()
    {
        await using var server = await TestServer.Start();
        var (status, text) = await server.Stranger().Post("passlogs.php", new { text = "it\nbroke" });
        Assert.Equal((200, """{"result":true}"""), (status, text));
        // The line break between the tokens becomes a space, so that one report stays one line.
        // Escapes are kept as they were sent, even half a surrogate pair, which could not be
        // decoded into valid text.
        await server.Stranger().Post("passtutorial.php", "{\n\"e0\": \"half \\ud800\"}");
        await server.Stranger().Post("passtutorial.php", """{"\ud800":1}""");
        Assert.Equal(["""{"text":"it\nbroke"}""", """{ "e0": "half \ud800"}""", """{"\ud800":1}"""],
            File.ReadLines(Path.Combine(server.Folder, "reports.jsonl")));
    }

    /// <summary>Taken apart, each number takes several times its room.</summary>
    [Theory]
    [InlineData("login/firebase", 1000, 200)]
    [InlineData("login/firebase", 20_000, 400)]
    [InlineData("passlogs.php", 20_000, 200)]
    [InlineData("passlogs.php", 1_000_000, 200)]
    public async Task A_request_has_so_much_in_it_and_a_report_is_kept_as_it_is(string route, int numbers, int status)
    {
        await using var server = await TestServer.Start();
        // Each number with its comma takes two characters, so 20,000 of them make about 40,000.
        // The login refuses that, while the report route takes two million and keeps them
        // unchanged.
        string body = $$"""{"code":"a device","numbers":[{{string.Join(',', Enumerable.Repeat(0, numbers))}}]}""";
        Assert.Equal(status, (await server.Stranger().Post(route, body)).Item1);
        if (route == "passlogs.php" && status == 200)
            Assert.Equal([body], File.ReadLines(Path.Combine(server.Folder, "reports.jsonl")));
    }

    [Fact]
    public async Task Letters_of_players_are_files_that_one_can_open()
    {
        await using var server = await TestServer.Start();
        // These four bytes begin a PNG although the letter calls it a jpeg, and the file gets its
        // ending from the bytes. The second image yields no png file, but its letter is accepted
        // all the same.
        byte[] picture = [0x89, (byte)'P', (byte)'N', (byte)'G', .. new byte[1_500_000]];
        foreach (string image in (string[])[Convert.ToBase64String(picture), "bm90IGEgcGljdHVyZQ=="])
        {
            var letter = new { user_id = 7, text = "The+cow%0a%c5%a1uti", email = "SENDBUG_1_0", image = "data:image/jpeg;base64," + image };
            Assert.Equal(200, (await server.Stranger().Post("passlogs.php", letter)).Item1);
        }
        // Here the text is taken as it stands, so its percent sign must not be read as an escape
        // like those above. Despite the path in the name, the letter is found in the same folder
        // as the others.
        await server.Stranger().Post("cms3api/",
            new { jsonrpc = "2.0", @params = new { user_id = 8, name = "../../etc", text = "1.2|50% more soup", email = "me@here" }, id = 1 });

        // The sorted file names follow the order of arrival, so 0 is the first letter and 2 the
        // last.
        string[] letters = [.. Directory.GetFiles(Path.Combine(server.Folder, "reports"), "*.txt").Order()];
        Assert.Contains("The cow\nšuti", File.ReadAllText(letters[0]));
        Assert.Contains("me@here", File.ReadAllText(letters[2]));
        Assert.Contains("1.2|50% more soup", File.ReadAllText(letters[2]));
        Assert.Equal(picture, File.ReadAllBytes(Assert.Single(Directory.GetFiles(Path.Combine(server.Folder, "reports"), "*.png"))));
        Assert.False(File.Exists(Path.Combine(server.Folder, "reports.jsonl")));
    }

    [Fact]
    public async Task Nobody_buries_or_forges_letters()
    {
        await using var server = await TestServer.Start();
        Task<(int Status, string Text)> Write(string name, string text) =>
            server.Stranger().Post("cms3api/", new { @params = new { user_id = 7, name, text, email = "eve@here\nAdmin" } });
        await Write("Ana", "The soup is cold");
        // All of them come from one sender. Ana's letter and 29 of Eve's make up the 30 of this
        // hour; the other 11 are turned away and don't push out the first.
        for (int i = 0; i < 40; i++)
            await Write("Eve\n\nPlayer 1, Admin", "\u001b[2J\u009b31mred\nand more");

        string[] letters = [.. Directory.GetFiles(Path.Combine(server.Folder, "reports")).Order().Select(File.ReadAllText)];
        Assert.Equal(30, letters.Length);
        Assert.Contains("The soup is cold", letters[0]);
        // Control characters are dropped, and line breaks too in name and address, so nobody can
        // add lines to the head of a letter. In the text the line breaks stay.
        Assert.StartsWith("Not signed in: EvePlayer 1, Admin\neve@hereAdmin\n\n2030-01-01 00:00:00Z\n\n[2J31mred\nand more\n", letters[1]);
        server.Clock.Advance(TimeSpan.FromHours(1));
        Assert.Equal(200, (await Write("Ana", "Warm again")).Status);
        await (await server.SignIn("ben")).Post("cms3api/", new { @params = new { user_id = 7, name = "Ana", text = "Cold", email = "" } });
        // For a signed-in player the head names the one from the session, whatever id and name the
        // letter gives.
        Assert.Equal("Player 1001, Guest1001", File.ReadLines(Directory.GetFiles(Path.Combine(server.Folder, "reports"), "*player 1001.txt").Single()).First());

        // Who clears it out reads them first.
        foreach (int number in Enumerable.Range(0, 1000))
            File.WriteAllText(Path.Combine(server.Folder, "reports", $"{number}.txt"), "");
        // The sender has written one letter since the hour passed, so it is the full folder that
        // refuses this one.
        Assert.Equal(400, (await Write("Ana", "Too late")).Status);
        // The numbered files end at 999, so the pattern finds letters alone. The text is the sixth
        // line, after name, address, a blank, the time and a blank.
        Assert.Equal("The soup is cold", File.ReadLines(Directory.GetFiles(Path.Combine(server.Folder, "reports"), "2030*").Order().First()).ElementAt(5));
    }

    [Theory]
    [InlineData("https://velmor.example/", true)]
    [InlineData(null, false)]
    public async Task Behind_a_proxy_nobody_uses_up_what_others_may_write(string? address, bool isBelieved)
    {
        // With a public address the last entry of the header tells senders apart. Without one the
        // header is ignored and all letters count for the same connection, so the second sender
        // finds the 30 used up.
        await using var server = await TestServer.Start(change: options => options with { PublicAddress = address });
        async Task<bool> Write(string from)
        {
            using var letter = new HttpRequestMessage(HttpMethod.Post, "cms3api/")
            {
                Content = JsonContent.Create(new { @params = new { user_id = 7, name = "Ana", text = "Hello", email = "" } }),
                // The proxy adds the last one; the sender may have written others before it.
                Headers = { { "X-Forwarded-For", $"10.9.9.9, {from}" } },
            };
            using var answer = await server.Stranger().Http.SendAsync(letter);
            return answer.IsSuccessStatusCode;
        }

        for (int i = 0; i < 30; i++)
            Assert.True(await Write("10.0.0.1"));
        Assert.False(await Write("10.0.0.1"));
        Assert.Equal(isBelieved, await Write("10.0.0.2"));
    }
}
