/*
 * Checks what is kept on disk: settings, secrets, the log, and the folder that one running game
 * holds. Each test works in a temporary folder of its own, and opening DataFolder again on that
 * folder plays the part of a restart. DataFolder, StoredSettings, ProtectedStorage and Log are
 * static, so tests that change a shared value or listen to the log put that back themselves.
 * Damage is done to the files directly, mostly while the folder is closed, and the next opening
 * shows what is recovered, reported or lost.
 */
using System.Text;
using Velmor.Engine.Platform;
using Velmor.Engine.Storage;
using Velmor.Storage;

namespace Velmor.Engine.Tests.Storage;

public sealed class StorageTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-test").FullName;

    private string Settings => Path.Combine(_folder, "settings.json");

    /// <summary>
    /// Closing comes first, since the open folder keeps files in use, which some systems refuse to
    /// delete.
    /// </summary>
    public void Dispose()
    {
        DataFolder.Close();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Settings_survive_a_restart()
    {
        DataFolder.Open(_folder);
        StoredSettings.Set("count", -7);
        StoredSettings.Set("name", "Žara \"漢\"\nسلام");
        StoredSettings.Set("gone", 1);
        StoredSettings.Delete("gone");
        DataFolder.Close();
        // Closing also empties the settings in memory, so the values read further down must come
        // from the file.
        Assert.False(StoredSettings.Has("count"));

        DataFolder.Open(_folder);
        Assert.Equal((-7, "Žara \"漢\"\nسلام", false),
            (StoredSettings.GetInt("count"), StoredSettings.GetText("name"), StoredSettings.Has("gone")));
        StoredSettings.DeleteAll();
        // Opened again without a Close: the deletion must have reached the disk all the same.
        DataFolder.Open(_folder);
        Assert.False(StoredSettings.Has("name"));
    }

    [Fact]
    public void What_could_not_be_written_is_tried_again_without_another_change()
    {
        var pause = StoredSettings.Pause;
        // The pause is shortened so that the next try comes soon. It is static, so the old value
        // is put back at the end.
        StoredSettings.Pause = TimeSpan.FromMilliseconds(10);
        string secrets = Path.Combine(_folder, "secrets.bin");
        DataFolder.Open(_folder);
        // Nothing can be written where a folder stands.
        foreach (string file in new[] { Settings, secrets })
            Directory.CreateDirectory(file + ".new");
        ProtectedStorage.Set("token", "b");
        // The write that belongs to the change has failed by itself: nothing but another try is left.
        using var hasFailed = new ManualResetEventSlim();
        // The message may come from another thread and more than once; setting the event again
        // does no harm.
        void Listen(LogLevel level, string text)
        {
            if (text.StartsWith("Settings could not be written", StringComparison.Ordinal))
                hasFailed.Set();
        }
        Log.Written += Listen;
        StoredSettings.Set("value", "a");
        Assert.True(hasFailed.Wait(TimeSpan.FromMinutes(1)));
        Log.Written -= Listen;
        Assert.False(File.Exists(Settings) || File.Exists(secrets));
        foreach (string file in new[] { Settings, secrets })
            Directory.Delete(file + ".new");
        // Nothing is set after the obstacles are gone, so the files can appear through a repeated
        // try alone. Both are awaited, because settings and secrets are written separately.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Settings) && File.Exists(secrets), TimeSpan.FromMinutes(1)));
        StoredSettings.Pause = pause;

        DataFolder.Open(_folder);
        Assert.Equal(("a", "b"), (StoredSettings.GetText("value"), ProtectedStorage.Get("token")));
    }

    [Theory]
    [InlineData(2, 60, 3)]
    [InlineData(2, 0, 1)]
    [InlineData(int.MaxValue, 0.02, null)]
    public void A_file_that_somebody_holds_is_asked_for_again(int refusals, double patience, int? tries)
    {
        int tried = 0;
        // Two refusals with patience left mean that the third try succeeds; without patience the
        // first refusal is final. In the last case the number of tries depends on the machine, so
        // null leaves it open, and what counts is that the IOException comes out in the end.
        var error = Record.Exception(() => HeldFile.Try(() => ++tried > refusals ? tried : throw new IOException("in use"), TimeSpan.FromSeconds(patience)));
        Assert.Equal(tried <= refusals, error is IOException);
        Assert.Equal(tries ?? tried, tried);
        // A missing file is an IOException too, but waiting does not bring it back. If it were
        // tried again, this line would hang for up to a day.
        Assert.Throws<FileNotFoundException>(() => HeldFile.Try<int>(() => throw new FileNotFoundException(), TimeSpan.FromDays(1)));
    }

    /// <summary>What each moment of a power cut leaves behind, and what must be read then.</summary>
    [Theory]
    [InlineData("half of the new file written", "b")]
    [InlineData("the old file put aside, the new one not yet in place", "a")]
    [InlineData("the newest file emptied by the disk", "a")]
    [InlineData("the newest file cut off", "a")]
    public void A_power_cut_never_empties_the_settings(string moment, string expected)
    {
        DataFolder.Open(_folder);
        StoredSettings.Set("value", "a");
        // Without this flush both values could go into one write, and there would be no older copy
        // holding "a" to fall back on.
        StoredSettings.Flush();
        StoredSettings.Set("value", "b");
        DataFolder.Close();
        switch (moment)
        {
            case "half of the new file written":
                File.WriteAllText(Settings + ".new", "{ \"val");
                break;
            case "the old file put aside, the new one not yet in place":
                // What lies under ".new" may be unfinished, so it is not read even when it is
                // complete, as here: the older "a" is expected.
                File.Move(Settings, Settings + ".new");
                break;
            case "the newest file emptied by the disk":
                File.WriteAllText(Settings, "");
                break;
            default:
                File.WriteAllText(Settings, "{\n  \"value\": \"b");
                break;
        }

        // Writing after each opening moves the files along. The recovered value must outlast that
        // too, so a damaged file must not take the place of the good copy.
        for (var restart = 0; restart < 3; restart++)
        {
            DataFolder.Open(_folder);
            Assert.Equal(expected, StoredSettings.GetText("value"));
            StoredSettings.Set("restarts", restart);
        }
    }

    [Fact]
    public void A_file_that_somebody_else_owns_is_left_where_it_is()
    {
        File.WriteAllText(Settings, "{}");
        // A refused access says nothing about the content, so the exception is passed on, and the
        // file is neither moved aside nor replaced.
        Assert.Throws<UnauthorizedAccessException>(() => new SafeFile(Settings).Read<string>(static _ => throw new UnauthorizedAccessException()));
        Assert.Equal([Settings], Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_damaged_file_is_reported_with_its_line()
    {
        File.WriteAllText(Settings, "{\n  \"a\": \"1\",\n  \"b\": oops\n}");
        var messages = new List<string>();
        void Listen(LogLevel level, string text) => messages.Add(text);
        // The file is read while the folder is opened, so the listener has to be there before.
        Log.Written += Listen;
        DataFolder.Open(_folder);
        Log.Written -= Listen;
        Assert.Contains(messages, text => text.Contains(Settings) && text.Contains("line 3"));
    }

    [Fact]
    public void A_second_game_is_told_that_the_folder_is_in_use()
    {
        // Holds the file without sharing, just as a running game would.
        using var other = new FileStream(Path.Combine(_folder, "in-use"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        Assert.Contains("already running", Assert.Throws<PlatformException>(() => DataFolder.Open(_folder)).Message);
    }

    [Fact]
    public void A_folder_that_cannot_be_written_is_not_taken_for_a_second_game()
    {
        // A folder of that name also keeps the file from being opened, but no other game is behind
        // it, so the message must be a different one.
        Directory.CreateDirectory(Path.Combine(_folder, "in-use"));
        Assert.Contains("cannot be written", Assert.Throws<PlatformException>(() => DataFolder.Open(_folder)).Message);
    }

    [Fact]
    public void What_a_second_program_leaves_reaches_the_game_that_runs()
    {
        Assert.False(Handover.Leave(_folder, "nobody is there"));
        DataFolder.Open(_folder);
        // The text left while nobody was there must not turn up later. A text that is taken is
        // gone, so the second Take below finds nothing.
        Assert.Null(Handover.Take());
        Assert.True(Handover.Leave(_folder, "čaj"));
        Assert.Equal("čaj", Handover.Take());
        Assert.Null(Handover.Take());
    }

    [Fact]
    public void Secrets_survive_but_are_not_readable_in_any_file()
    {
        DataFolder.Open(_folder);
        ProtectedStorage.Set("token", "very-secret-token");
        ProtectedStorage.Set("other", "x");
        DataFolder.Open(_folder);
        Assert.Equal("very-secret-token", ProtectedStorage.Get("token"));
        DataFolder.Close();

        foreach (var file in Directory.GetFiles(_folder))
        {
            // Latin1 turns each byte into one character, so the plain word would be found in
            // binary files as well.
            Assert.DoesNotContain("secret", Encoding.Latin1.GetString(File.ReadAllBytes(file)));
            // On other systems the files must be open to their owner alone. The file that marks
            // the folder as taken is left out.
            if (!OperatingSystem.IsWindows() && Path.GetFileName(file) != "in-use")
                Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        }
    }

    [Theory]
    [InlineData("installation.key", "")]
    [InlineData("installation.key", null)]
    [InlineData("installation.key", "a text that is as long as a key.")]
    [InlineData("secrets.bin", "")]
    [InlineData("secrets.bin", null)]
    [InlineData("secrets.bin", "rubbish that lies where secrets lay before")]
    public void One_lost_file_costs_no_secret_and_two_are_noticed(string file, string? left)
    {
        DataFolder.Open(_folder);
        ProtectedStorage.Set("token", "very-secret-token");
        // The second round does the same damage again. It can only go well if the first opening
        // has restored both the file and its copy.
        for (int restart = 0; restart < 2; restart++)
        {
            DataFolder.Close();
            Damage(file);
            DataFolder.Open(_folder);
            Assert.Equal(("very-secret-token", false), (ProtectedStorage.Get("token"), ProtectedStorage.IsLost));
        }

        // With the copy damaged too, nothing can be recovered. A lost key is noticed because the
        // secrets are still there, and unreadable secrets by what is left of them.
        DataFolder.Close();
        Damage(file);
        Damage(file + ".old");
        DataFolder.Open(_folder);
        Assert.Null(ProtectedStorage.Get("token"));
        // Secrets that are gone altogether leave nothing to notice; whose they were, the village's server knows.
        Assert.Equal(file == "installation.key" || left is not null, ProtectedStorage.IsLost);

        // A null leaves the file missing, any other value puts that text in its place. The folder
        // has to be closed before this is called.
        void Damage(string name)
        {
            File.Delete(Path.Combine(_folder, name));
            if (left is not null)
                File.WriteAllText(Path.Combine(_folder, name), left);
        }
    }

    [Fact]
    public void A_console_that_takes_no_more_ends_nothing()
    {
        var console = Console.Error;
        // There is no assertion: the test passes if the exception from the console does not come
        // out of Log.Error. The console belongs to the whole process, so it is put back even on
        // failure.
        Console.SetError(new FullFile());
        try
        {
            Log.Error("The disk is full.");
        }
        finally
        {
            Console.SetError(console);
        }
    }

    private sealed class FullFile : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException("No space left on device");
    }

    [Fact]
    public void The_log_is_a_plain_file_that_does_not_grow_for_ever()
    {
        DataFolder.Open(_folder);
        // Markup is taken out of the line, but the signs in "1 < 2 > 0" are no tag and must stay.
        Log.Info("<color=yellow>type: GET | <b>bold</b></color>");
        Log.Info("1 < 2 > 0");
        string log = Path.Combine(_folder, "log.txt");
        Assert.Equal(["Info: type: GET | bold", "Info: 1 < 2 > 0"],
            Read(log).Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line[20..].TrimEnd()));

        // Twenty lines of about a million characters each. The log files together must stay below
        // three times the limit for one, so older text has to be dropped.
        string page = new('x', 1 << 20);
        for (int i = 0; i < 20; i++)
            Log.Info(page);
        Assert.InRange(Directory.GetFiles(_folder, "log*").Sum(file => new FileInfo(file).Length), LogFile.Largest, 3 * LogFile.Largest);

        static string Read(string path)
        {
            // The log is still open for writing, so this reader has to allow others to write, or
            // opening it could fail.
            using var reader = new StreamReader(new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            return reader.ReadToEnd();
        }
    }
}
