using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Text;
using Microsoft.Extensions.Time.Testing;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

/// <summary>What whoever runs a server meets: strangers at the door, and his own console.</summary>
public class HostTests
{
    [Theory]
    [InlineData("1", true)]
    [InlineData("\u0001", false)]
    [InlineData("two words", false)]
    [InlineData("š", false)]
    public async Task An_answer_repeats_only_an_id_that_shows(string id, bool isRepeated)
    {
        await using var server = await TestServer.Start();
        var address = server.Stranger().Http.BaseAddress!;
        using var line = new TcpClient(address.Host, address.Port);
        await line.GetStream().WriteAsync(Encoding.UTF8.GetBytes(
            $"GET /api/public/status HTTP/1.1\r\nHost: here\r\n{RequestIds.Header}: {id}\r\nConnection: close\r\n\r\n"));
        string answer = await new StreamReader(line.GetStream()).ReadToEndAsync();
        Assert.StartsWith("HTTP/1.1 200", answer);
        Assert.Equal(isRepeated, answer.Contains($"{AnswerMark.Header}: {id} "));
    }

    [Fact]
    public void The_same_fault_is_told_once_in_a_while_and_counted()
    {
        var clock = new FakeTimeProvider(new DateTimeOffset(2030, 1, 1, 8, 0, 0, TimeSpan.Zero));
        var console = new StringWriter { NewLine = "\n" };
        var log = new HostLog(console, clock);
        var full = new StorageFault("The disk is full.", "players.db", StorageTrouble.NoRoom);
        for (int i = 0; i < 100; i++)
            log.Tell(full);
        log.Tell(new StorageFault("The file is gone.", "players.db", StorageTrouble.Damage));
        log.Tell(new IOException("No room for a letter."));
        clock.Advance(TimeSpan.FromHours(1));
        log.Tell(full);
        Assert.Equal("""
            2030-01-01 08:00:00 The disk is full.
            2030-01-01 08:00:00 The file is gone.
            2030-01-01 08:00:00 No room for a letter.
            2030-01-01 09:00:00 (99 times more since 08:00) The disk is full.

            """.ReplaceLineEndings("\n"), $"{console}");
    }

    [Fact]
    public async Task Players_with_long_records_take_only_so_much_memory_and_lose_nothing()
    {
        const int Crowd = 40, Letters = 50;
        string folder = Directory.CreateTempSubdirectory("velmor-crowd-").FullName;
        await using var journal = new Journal(new Database(folder));
        var players = new Players(journal, GameContent.Load(TestServer.SmallGame), TimeProvider.System) { RoomForRecords = 100_000 };
        var crowd = new List<int>();
        for (int i = 0; i < Crowd; i++)
        {
            crowd.Add((await players.SignIn("device", $"{i}")).Id);
            await players.Act(crowd[i], null, changes: true, static turn =>
            {
                for (int letter = 0; letter < Letters; letter++)
                    Post.Write(turn, new string('x', 200), "", []);
                return Answer.Done;
            });
            Assert.InRange(players.Seated, 1, 10);
        }
        foreach (int player in crowd)
        {
            int kept = 0;
            await players.Act(player, null, changes: false, turn =>
            {
                kept = turn.Player.Letters.Count;
                return Answer.Done;
            });
            Assert.Equal(Letters, kept);
            Assert.InRange(players.Seated, 1, 10);
        }
    }

    [Theory]
    [InlineData(null, "127.0.0.1")]
    [InlineData("https://velmor.example/", "0.0.0.0")]
    public async Task Behind_a_proxy_players_come_to_lane_fights_without_it(string? proxy, string expected)
    {
        await using var server = await TestServer.Start(change: options => options with { PublicAddress = proxy });
        using var status = await server.Stranger().Http.GetAsync("api/public/status");
        var place = new IPEndPoint(IPAddress.Parse(expected), int.Parse(status.Headers.GetValues(GameServer.MessagePortHeader).Single()));
        Assert.Contains(place, IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners());
    }

    [Fact]
    public async Task Who_is_removed_is_gone_for_his_friends_and_nobody_gets_his_number()
    {
        string folder = Directory.CreateTempSubdirectory("velmor-removal-").FullName;
        var content = GameContent.Load(TestServer.SmallGame);
        SignedIn ana, ben;
        await using (var journal = new Journal(new Database(folder)))
        {
            var players = new Players(journal, content, TimeProvider.System);
            (ana, ben) = (await players.SignIn("device", "ana"), await players.SignIn("device", "ben"));
            await players.Act(ana.Id, null, changes: true, turn =>
            {
                turn.Player.Friends.Add(ben.Id);
                Post.Write(turn, "Hello", "", new() { ["user_id"] = $"{ben.Id}" });
                return Answer.Done;
            });
            Assert.Throws<StorageFault>(() => Removal.Remove(folder, ben.Name));
        }

        Assert.Throws<InvalidDataException>(() => Removal.Remove(folder, "Bena"));
        Assert.Throws<InvalidDataException>(() => Removal.Remove(folder, ben.Name.ToUpperInvariant()));
        Assert.Contains($"{ben.Id}, {ben.Name}, is removed, also from the lists of 1", Removal.Remove(folder, ben.Name));

        await using (var journal = new Journal(new Database(folder)))
        {
            var players = new Players(journal, content, TimeProvider.System);
            await players.Load();
            await players.Act(ana.Id, null, changes: false, turn =>
            {
                Assert.Empty(turn.Player.Friends);
                Assert.Empty(turn.Player.Letters);
                return Answer.Done;
            });
            Assert.Null(await players.Find(ben.Token));
            Assert.Null(players.FindByCode(ben.FriendCode));
            Assert.Equal(ben.Id + 1, (await players.SignIn("device", "ben")).Id);
        }
        Directory.Delete(folder, recursive: true);
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("", null)]
    [InlineData("1003", null)]
    [InlineData("1001", "Player 1001, Ana, is removed")]
    [InlineData("1002", "Player 1002, 1001, is removed")]
    public async Task Whoever_bears_the_number_of_another_has_nobody_else_removed(string? number, string? expected)
    {
        string folder = Directory.CreateTempSubdirectory("velmor-removal-").FullName;
        await using (var journal = new Journal(new Database(folder)))
        {
            var players = new Players(journal, GameContent.Load(TestServer.SmallGame), TimeProvider.System);
            foreach (string name in (string[])["Ana", "1001", "Cleo"])
            {
                var player = await players.SignIn("device", name);
                await players.Act(player.Id, null, changes: true, turn =>
                {
                    turn.Player.Name = name;
                    return Answer.Done;
                });
            }
        }
        string Remove() => Removal.Remove(folder, "1001", number is null ? null : _ => number);
        if (expected is null)
            Assert.Throws<InvalidDataException>(Remove);
        else
            Assert.StartsWith(expected, Remove());
        Directory.Delete(folder, recursive: true);
    }
}
