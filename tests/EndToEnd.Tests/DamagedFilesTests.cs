/*
 * Starts the embedded server on damaged content or player files and checks what the login scene
 * tells and offers the player. Each test writes into its own temporary folder, starts server and
 * game, waits for the file's name to appear, then clicks a way out and waits for the scene Base.
 * Server and game loop are shared by the process, so the constructor and Dispose reset them.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Model;
using Velmor.Players;
using Velmor.Server;
using Velmor.Startup;

namespace Velmor.EndToEnd.Tests;

public sealed class DamagedFilesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-damaged").FullName;

    public DamagedFilesTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
    }

    [Theory]
    [InlineData("content/definitions/units.json", "[\n{ \"id\": }\n]", "units.json(2)")]
    [InlineData("content/gifts.json", "{\n\n\"chests\": 5 }", "gifts.json(3)")]
    [InlineData("content/start/new.json", null, "new.json")]
    [InlineData("data/players.db", "This has never been a database, whatever its name may say.", "players.db")]
    public void A_player_is_told_which_file_keeps_the_game_from_starting_and_goes_on_once_it_is_mended(string file, string? content, string named)
    {
        // The damage is done to a copy, so the game's own content stays whole for other tests.
        foreach (string source in Directory.EnumerateFiles(GameResources.Folder, "*.json", SearchOption.AllDirectories))
            Write("content/" + Path.GetRelativePath(GameResources.Folder, source), File.ReadAllText(source));
        string path = Path.Combine(_folder, file);
        // Kept for mending. It is null for players.db, which does not exist yet in the new folder;
        // there, mending means only taking the bad file away.
        string? sound = File.Exists(path) ? File.ReadAllText(path) : null;
        if (content is null)
            File.Delete(path);
        else
            Write(file, content);

        EmbeddedServer.Start(new GameServerOptions { DataFolder = Path.Combine(_folder, "data"), ContentFolder = Path.Combine(_folder, "content") });
        GameStart.Prepare();
        SceneManager.Load("LoginNew");
        // The number in brackets is the line of the error: in units.json the value is missing
        // after "id" on the second line.
        Assert.True(GameLoop.StepUntil(() => UiTest.Texts.Any(text => text.Contains(named))));

        File.Delete(path);
        if (sound is not null)
            Write(file, sound);
        UiTest.Click("Retry");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base"));
    }

    [Fact]
    public void Where_village_and_copy_are_damaged_the_player_may_begin_anew()
    {
        string data = Path.Combine(_folder, "data");
        Write("data/players.db", "torn");
        Write("data/players.copy.db", "burnt");
        EmbeddedServer.Start(new GameServerOptions { DataFolder = data });
        GameStart.Prepare();
        SceneManager.Load("LoginNew");
        Assert.True(GameLoop.StepUntil(() => UiTest.Texts.Any(text => text.Contains("players.db"))));
        // With the copy damaged as well, the player must not be offered it.
        Assert.False(UiTest.Has(Vars.read_lok("start_useCopy")));
        UiTest.Click("Begin anew");
        Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base"));
        // Beginning anew sets both damaged files aside under a new name with their content
        // unchanged, so nothing of the player's is deleted.
        Assert.Equal("torn", File.ReadAllText(Path.Combine(data, "players.db.damaged")));
        Assert.Equal("burnt", File.ReadAllText(Path.Combine(data, "players.copy.db.damaged")));
    }

    public void Dispose()
    {
        // The server works with files in the folder, so it is stopped before the folder is
        // deleted.
        EmbeddedServer.Stop();
        GameLoop.Reset();
        Directory.Delete(_folder, recursive: true);
    }

    private void Write(string file, string content)
    {
        string path = Path.Combine(_folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }
}
