using Velmor.Engine.Scenes;
using Velmor.Engine.Storage;
using Velmor.Engine.Tests.Ui;
using Velmor.Model;
using Velmor.Server;
using Velmor.Startup;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>A player whose files go bad keeps the village.</summary>
public sealed class LossTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("velmor-loss").FullName;

    public LossTests()
    {
        Boot();
        ReachIsland();
    }

    private string Players => Path.Combine(_folder, "server", "players.db");

    [Fact]
    public void A_lost_key_is_told_and_the_old_village_offered()
    {
        int village = PlayerData.PlayerBaseID;
        Stop();
        foreach (string key in Directory.GetFiles(_folder, "installation.key*"))
            File.WriteAllText(key, "");

        // Looking at the question and going away decides nothing.
        for (int start = 0; start < 2; start++)
        {
            Boot();
            Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_keyHere"))));
        }
        UiTest.Click("Old village");
        ReachIsland();
        Assert.Equal(village, PlayerData.PlayerBaseID);

        Boot();
        ReachIsland();
        Assert.Equal(village, PlayerData.PlayerBaseID);
    }

    [Fact]
    public void Who_begins_anew_without_the_key_is_not_asked_again()
    {
        int village = PlayerData.PlayerBaseID;
        Stop();
        File.Delete(Path.Combine(_folder, "secrets.bin"));
        File.Delete(Path.Combine(_folder, "secrets.bin.old"));
        Boot();
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("start_keyHere"))));
        UiTest.Click("Begin anew");
        ReachIsland();
        Assert.NotEqual(village, PlayerData.PlayerBaseID);
        Boot();
        ReachIsland();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Damaged_players_are_told_with_their_file_and_the_copy_brings_the_village_back(bool isWhole)
    {
        int village = PlayerData.PlayerBaseID;
        Stop();
        if (isWhole)
            File.WriteAllText(Players, "This has never been a database, whatever its name may say.");
        else
            CutRecord();

        Boot();
        Assert.True(GameLoop.StepUntil(() => UiTest.Texts.Any(text => text.Contains(Players)) && HttpClient.CallsCounter == 0));
        UiTest.Click("Use the copy");
        ReachIsland();
        Assert.Equal(village, PlayerData.PlayerBaseID);
    }

    public void Dispose()
    {
        Stop();
        Directory.Delete(_folder, recursive: true);
    }

    private void CutRecord()
    {
        using var database = new Server.Storage.Database(Path.GetDirectoryName(Players)!);
        var record = database.LoadPublicRecords().Single();
        database.SavePlayer(database.LoadPlayer(record.Id)![..100], record);
    }

    /// <summary>Starts the program anew with what it has stored.</summary>
    private void Boot()
    {
        Stop();
        DataFolder.Open(_folder);
        EmbeddedServer.Start(new GameServerOptions { DataFolder = Path.GetDirectoryName(Players)! });
        GameStart.Prepare();
        SceneManager.Load("LoginNew");
    }

    private static void Stop()
    {
        EmbeddedServer.Stop();
        GameLoop.Reset();
    }

    private static void ReachIsland() => Assert.True(GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base"), string.Join(" | ", UiTest.Texts));
}
