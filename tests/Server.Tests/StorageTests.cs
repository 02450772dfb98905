/*
 * Checks what becomes of the players' database when a file is damaged, the disk is full or a newer
 * version wrote it, and what is kept, forgotten or reloaded in normal use. Every test has a
 * temporary folder, which Dispose deletes. Some run a whole TestServer on it, others use Database,
 * Journal and Players directly. Found signs in the same device each time and returns the account's
 * uuid: the same one means that the old data is back, another that the server began anew. A test
 * that changes files from outside first lets the server stop or the database close.
 */
using Microsoft.Extensions.Time.Testing;
using Velmor.Rules;
using Velmor.Rules.World;
using Velmor.Server.Domain;
using Velmor.Server.Storage;

namespace Velmor.Server.Tests;

public sealed class StorageTests : IDisposable
{
    private const UnixFileMode Own = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-storage-").FullName;

    private string Players => Path.Combine(_folder, "players.db");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Theory]
    [InlineData("overwritten")]
    [InlineData("emptied")]
    [InlineData("lost")]
    public async Task Damaged_players_are_named_and_their_copy_brings_them_back(string what)
    {
        // This run also leaves the copy behind that Restore uses below.
        string owner = await Found();
        switch (what)
        {
            case "overwritten":
                byte[] content = File.ReadAllBytes(Players);
                // The first 4096 bytes stay whole, and with them the SQLite header. The file still
                // looks like a database, so the damage has to be found further in.
                content.AsSpan(4096).Fill((byte)'x');
                File.WriteAllBytes(Players, content);
                break;
            case "emptied":
                File.WriteAllText(Players, "");
                break;
            default:
                // A missing file must not pass for a first start: the server would begin empty
                // although there were players.
                File.Delete(Players);
                break;
        }

        var fault = await Assert.ThrowsAsync<StorageFault>(() => TestServer.Start(_folder));
        Assert.True(fault.IsDamage);
        Assert.Contains(Players, fault.Message);
        new SpareCopy(_folder).Restore();
        Assert.Equal(owner, await Found());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Where_the_copy_is_damaged_as_well_both_are_kept_for_good_and_the_next_server_begins_anew(bool isEmptied)
    {
        string copy = Path.Combine(_folder, "players.copy.db");
        // The second round shows that files set aside later don't overwrite those kept from the
        // first.
        for (int time = 1; time <= 2; time++)
        {
            string owner = await Found();
            // Nothing is damaged yet, so Repair has nothing to do and says so with false.
            Assert.False(new SpareCopy(_folder).Repair());
            File.WriteAllText(Players, $"torn {time}");
            File.WriteAllText(copy, isEmptied ? "" : $"burnt {time}");
            Assert.Null(new SpareCopy(_folder).SoundTime);
            // With no sound copy Restore has to fail before it touches the players' file, whose
            // torn text is still there on the next line.
            Assert.Throws<StorageFault>(new SpareCopy(_folder).Restore);
            Assert.Equal($"torn {time}", File.ReadAllText(Players));

            // Repair reports the double damage, but moves the file out of the way as well. So the
            // second call finds none, and the next server can start with a new database.
            var fault = Assert.Throws<StorageFault>(() => new SpareCopy(_folder).Repair());
            Assert.Contains("copy is damaged as well", fault.Message);
            Assert.Throws<FileNotFoundException>(() => new SpareCopy(_folder).Repair());
            Assert.NotEqual(owner, await Found());
        }
        // Sorted by name, the files set aside must come in the order in which they were damaged.
        Assert.Equal(["torn 1", "torn 2"], Directory.GetFiles(_folder, "players.db.damaged*").Order().Select(File.ReadAllText));
    }

    [Fact]
    public async Task Only_the_servers_own_user_reads_what_players_trust_it_with()
    {
        // The server creates this folder itself, so its access rights are the server's doing and
        // not the test's.
        string folder = Path.Combine(_folder, "data");
        var server = await TestServer.Start(folder);
        await server.SignIn("device");
        await server.Stranger().Post("passlogs.php", new { text = "a report" });
        await server.Stranger().Post("passlogs.php", new { @params = new { text = "a letter", email = "ana@example.org" } });
        // Looked at while the server still runs, before stopping it can change what stands beside
        // players.db.
        Assert.Equal(2, Directory.GetFiles(folder, "players.db*").Count(IsPrivate));
        await server.Stop();
        Assert.All(Directory.GetDirectories(_folder, "*", SearchOption.AllDirectories), static path => Assert.True(IsPrivate(path), path));
        string[] files = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        Assert.Equal(4, files.Length);
        Assert.All(files, static path => Assert.True(IsPrivate(path), path));

        // Removes the owner's bits and demands that none remain. Mode 644 leaves 044 and fails,
        // while 600 leaves 0 and passes. Windows has no such modes, so there it always holds.
        static bool IsPrivate(string path) => OperatingSystem.IsWindows() || (File.GetUnixFileMode(path) & ~Own) == 0;
    }

    [Fact]
    public async Task A_record_that_was_cut_is_named_and_neither_the_others_nor_the_copy_suffer()
    {
        string owner = await Found();
        using (var database = new Database(_folder))
            database.Run("UPDATE players SET state = substr(state, 1, 40)");

        var server = await TestServer.Start(_folder);
        Assert.Equal((500, "server error"), await server.Stranger().Post("login/firebase", new { code = "device" }));
        Assert.NotEqual(0, (await server.SignIn("another device")).Village);
        await server.Stop();
        Assert.All(server.TakeFailures(), failure => Assert.Contains($"{Players} is damaged: the record of player 1001", failure.Message));

        // A server has run and stopped since the cut, yet the copy must still hold the whole
        // record and not the cut one.
        new SpareCopy(_folder).Restore();
        Assert.Equal(owner, await Found());
    }

    [Fact]
    public void A_full_disk_is_called_so()
    {
        using var database = new Database(_folder);
        // At this page limit SQLite reports the database as full, just as it does when the disk
        // has no room. The record of 1 MiB then fails, and one of 100 bytes still fits.
        database.Run("PRAGMA max_page_count = 20");
        var record = new PublicRecord(1, "Ana", "", 0, 0, 0);
        var fault = Assert.Throws<StorageFault>(() => database.InOneCommit(() => database.SavePlayer(new byte[1 << 20], record)));
        Assert.Equal($"There is no room left on the disk for {Players}.", fault.Message);
        // The database stays usable after the failure, and the single record afterwards shows that
        // the failed commit left nothing behind.
        database.InOneCommit(() => database.SavePlayer(new byte[100], record));
        Assert.Single(database.LoadPublicRecords());
    }

    [Fact]
    public async Task The_copy_follows_a_server_that_fell()
    {
        string half = Path.Combine(_folder, "players.copy.db.new");
        await Found();
        // Stores a player without renewing the copy, as when a server falls between the two.
        using (var database = new Database(_folder))
            database.InOneCommit(() => database.SavePlayer([.. "{}"u8], new PublicRecord(7, "Ana", "", 0, 0, 0)));
        // A half-written copy left by the fall must not hinder the next one, and must be gone once
        // that is done.
        File.WriteAllText(half, "of a copy that fell with it");
        await using (var journal = new Journal(new Database(_folder)))
            await journal.KeepCopy();
        Assert.False(File.Exists(half));
        // With the database deleted, Ana can only come from the copy.
        File.Delete(Players);
        new SpareCopy(_folder).Restore();
        using (var database = new Database(_folder))
            Assert.Contains(database.LoadPublicRecords(), static player => player.Name == "Ana");
    }

    [Fact]
    public void Players_of_a_newer_version_are_refused_in_words_and_left_untouched()
    {
        using (var database = new Database(_folder))
            database.Version++;
        byte[] before = File.ReadAllBytes(Players);
        var fault = Assert.Throws<StorageFault>(() => new Database(_folder));
        Assert.Equal(StorageTrouble.Newer, fault.Trouble);
        Assert.Contains("newer version", fault.Message);
        // Byte for byte the same: the refusal has to come before anything is written to the file.
        Assert.Equal(before, File.ReadAllBytes(Players));
    }

    /// <summary>
    /// A game that doesn't know a member would drop it from every record that it writes: it must see by the version that
    /// the file is not for it.
    /// </summary>
    [Fact]
    public void Whatever_is_stored_of_players_belongs_to_a_version()
    {
        using var database = new Database(_folder);
        // The lines are sorted by their characters' codes, so neither the order of the walk nor
        // the machine's language changes the text.
        string stored = $"version {database.Version}\n" + string.Concat(Stored(typeof(PlayerState), []).Order(StringComparer.Ordinal));
        Assert.True(stored == File.ReadAllText("stored-members.txt").ReplaceLineEndings("\n"), $"""
            Something else is stored now. Add a step to FileVersions, be it an empty one; then this belongs into stored-members.txt:
            {stored}
            """);
    }

    [Fact]
    public async Task A_village_with_a_building_of_a_newer_version_is_refused_in_words_and_left_untouched()
    {
        await Found();
        byte[] before;
        using (var database = new Database(_folder))
        {
            // The state is stored as bytes. It becomes text for the JSON function and bytes again
            // afterwards, so the unknown building is the only thing unusual about the record.
            database.Run("UPDATE players SET state = CAST(json_set(CAST(state AS TEXT), '$.Buildings.5001.Id', 1999) AS BLOB)");
            before = database.LoadPlayer(1001)!;
        }
        // The server itself starts, and only the sign-in of this player fails.
        var server = await TestServer.Start(_folder);
        Assert.Equal((500, "server error"), await server.Stranger().Post("login/firebase", new { code = "device" }));
        await server.Stop();
        Assert.Contains("newer version of the game: player 1001 has building 1999", Assert.Single(server.TakeFailures()).Message);
        // Loading a village that can't be understood must not write it back, or the unknown
        // building could be lost.
        using (var database = new Database(_folder))
            Assert.Equal(before, database.LoadPlayer(1001)!);
    }

    [Fact]
    public async Task Old_answers_are_deleted_while_nobody_asks()
    {
        var clock = new FakeTimeProvider(DateTimeOffset.UtcNow);
        await using var journal = new Journal(new Database(_folder));
        var players = new Players(journal, GameContent.Load(TestServer.SmallGame), clock);
        var account = await players.SignIn("device", "code");
        // Two answers are stored, and only the one whose request begins with the lasting prefix
        // outlives the hour.
        foreach (string request in new[] { "short", Rules.Records.RequestIds.Lasting + "long" })
        {
            await players.Act(account.Id, request, changes: true, turn =>
            {
                turn.Player.Rubies++;
                return Answer.Done;
            });
        }
        clock.Advance(TimeSpan.FromHours(1));
        // No further action is sent after the hour. Forgetting has to work by itself, without the
        // player coming back.
        await players.ForgetExpired();
        Assert.Equal(Rules.Records.RequestIds.Lasting + "long", Assert.Single(await journal.Run(database => database.LoadAnswers(account.Id))).Request);
    }

    [Fact]
    public async Task What_fails_in_a_shared_commit_fails_alone()
    {
        await using var journal = new Journal(new Database(_folder));
        Task[] work = [];
        // While this one is written the others arrive, and share the next commit.
        await journal.Run(_ =>
        {
            // The two are started but not awaited here: they wait for this work to end, so waiting
            // for them inside it would never finish.
            work = [journal.Run(Fail), journal.Run(static database => database.ForgetAnswers(before: 0))];
        });
        await Assert.ThrowsAsync<InvalidDataException>(() => work[0]);
        // Its neighbour has thrown, yet this work must complete as if it had been alone.
        await work[1];

        static void Fail(Database database) => throw new InvalidDataException();
    }

    [Theory]
    [InlineData("", 10, 40)]
    [InlineData(Rules.Records.RequestIds.Lasting, 1, 2)]
    public async Task Answers_have_room_for_the_newest_only(string prefix, int least, int most)
    {
        await using var journal = new Journal(new Database(_folder));
        var players = new Players(journal, GameContent.Load(TestServer.SmallGame), new FakeTimeProvider(DateTimeOffset.UtcNow));
        int player = (await players.SignIn("device", "code")).Id;
        for (int i = 0; i < 100; i++)
            await Earn($"{prefix}{i}");
        // Each answer is about 30,000 bytes, so a hundred come to some 3 MB. Only 10 to 40 of the
        // ordinary ones may remain, and 1 or 2 of the lasting ones.
        Assert.InRange((await journal.Run(database => database.LoadAnswers(player))).Count, least, most);
        // The newest request is repeated and gets its stored answer without running again. The
        // next new request proves it: it makes 101, not 102.
        Assert.Equal("100", await Earn($"{prefix}99"));
        Assert.Equal("101", await Earn("another"));

        // The blanks only give the answer its size. Trim takes them off, so that the number of
        // rubies is left to compare.
        async Task<string> Earn(string request) => System.Text.Encoding.UTF8.GetString((await players.Act(player, request, changes: true, turn =>
            Answer.Text(200, $"{++turn.Player.Rubies}{new string(' ', 30_000)}"))).Body).Trim();
    }

    [Fact]
    public async Task Of_many_villages_a_lost_key_brings_back_the_furthest()
    {
        await using var journal = new Journal(new Database(_folder));
        var players = new Players(journal, GameContent.Load(TestServer.SmallGame), TimeProvider.System);
        // The same number serves as village, experience and level, so the player with 0 has no
        // village, and the order can be read from the levels. Three of the five come back, and 10
        // is too low to be among them.
        foreach (int xp in (int[])[10, 900, 0, 20, 30])
        {
            int player = (await players.SignIn("device", $"{xp}")).Id;
            await players.Act(player, null, changes: true, turn =>
            {
                (turn.Player.VillageId, turn.Player.Xp, turn.Player.Level) = (xp, xp, xp);
                return Answer.Done;
            });
        }
        Assert.Equal([900, 30, 20], (await players.FindVillages()).Select(static village => village.Level));
    }

    [Fact]
    public async Task Others_know_the_same_of_a_player_after_a_restart()
    {
        await using var journal = new Journal(new Database(_folder));
        var content = GameContent.Load(TestServer.SmallGame);
        var players = new Players(journal, content, TimeProvider.System);
        int player = (await players.SignIn("device", "code")).Id;
        await players.Act(player, null, changes: true, turn =>
        {
            (turn.Player.Level, turn.Player.VillageId, turn.Player.Ships[2]) = (7, 12, new Ship());
            turn.Player.Guards[Formations.AvatarPlace] = new Guard(3504, 1);
            return Answer.Done;
        });
        var known = players.Known[player];
        Assert.Equal((7, 12, 4, 3504), (known.Level, known.Village, known.Docks, known.Avatar));
        var restarted = new Players(journal, content, TimeProvider.System);
        // The new Players starts with the same journal and knows others only after Load, which has
        // to rebuild from storage what the first one kept up to date in memory.
        await restarted.Load();
        Assert.Equal(known, restarted.Known[player]);
    }

    /// <summary>Each action takes so long that the player counts as away after it, while others of his already wait.</summary>
    [Fact]
    public async Task Who_is_let_go_while_he_comes_back_loses_nothing()
    {
        const int Actions = 200;
        var clock = new FakeTimeProvider(DateTimeOffset.UtcNow);
        await using var journal = new Journal(new Database(_folder));
        var players = new Players(journal, GameContent.Load(TestServer.SmallGame), clock);
        int player = (await players.SignIn("device", "code")).Id;
        int rubies = 0;
        await Parallel.ForAsync(0, Actions, new ParallelOptions { MaxDegreeOfParallelism = 8 }, async (_, _) =>
        {
            // Forgetting runs alongside each action, so the player may be dropped from memory just
            // as the next action arrives.
            await Task.WhenAll(players.ForgetExpired(), players.Act(player, null, changes: true, turn =>
            {
                clock.Advance(TimeSpan.FromHours(2));
                // If an action ever worked on a state older than the last one stored, a ruby would
                // be lost and the highest count would stay below 200.
                rubies = Math.Max(rubies, ++turn.Player.Rubies);
                return Answer.Done;
            }));
        });
        Assert.Equal(Actions, rubies);
    }

    /// <summary>A line for this type, and for each that its members hold.</summary>
    private static IEnumerable<string> Stored(Type type, HashSet<Type> seen)
    {
        // Arrays and generic types get no line but stand for what they hold: a dictionary from int
        // to a building leads to both types. This comes before the next check, which would
        // otherwise drop collections of the core library along with their contents.
        if (type.IsGenericType || type.IsArray)
            return (type.GetElementType() is { } element ? [element] : type.GetGenericArguments()).SelectMany(part => Stored(part, seen));
        // Types of the core library end the walk, and so does a type met before, which keeps types
        // that refer to each other from going round forever.
        if (type.Assembly == typeof(object).Assembly || !seen.Add(type))
            return [];
        // Names are written with their numbers, so renumbering an enum shows up as a change too.
        if (type.IsEnum)
            return [$"{type.Name}: {string.Join(", ", Enum.GetNames(type).Select(name => $"{name} = {Enum.Parse(type, name):d}"))}\n"];
        // Only properties that can be both read and written are listed. Sorting them by name means
        // that moving one within its class changes nothing.
        var members = type.GetProperties().Where(static member => member is { CanRead: true, CanWrite: true }).OrderBy(static member => member.Name).ToArray();
        return members.SelectMany(member => Stored(member.PropertyType, seen))
            .Prepend($"{type.Name}: {string.Join(", ", members.Select(static member => member.Name))}\n");
    }

    /// <summary>Lets a player found a village, or find the one there is.</summary>
    /// <returns>Whose village it is: a new server would give him the same number.</returns>
    private async Task<string> Found()
    {
        var server = await TestServer.Start(_folder);
        string owner = (await (await server.SignIn("device")).Bulk()).user.uuid;
        // Stopping before returning closes the database, so the caller may then damage, delete or
        // reopen its files.
        await server.Stop();
        Assert.Empty(server.TakeFailures());
        return owner;
    }
}
