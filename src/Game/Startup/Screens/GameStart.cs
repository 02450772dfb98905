using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Storage;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Server;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Startup;

/// <summary>What the program does before its first frame.</summary>
internal static class GameStart
{
    /// <summary>Begins what takes long and needs no window.</summary>
    public static void Warm()
    {
        Voyage.Prepare();
        IslandScenery.Prepare();
        Task.Run(static () => GameAudio.Library);
    }

    /// <summary>Starts the game's own server in the background, unless the player names one. Ends with the answer.</summary>
    public static IDisposable? FindServer(CommandLine options)
    {
        if (options.Server is { } address)
        {
            ServiceAddresses.GameServer = address.TrimEnd('/') + "/";
            return null;
        }
        var passing = DataFolder.Path is null ? Directory.CreateTempSubdirectory("velmor") : null;
        EmbeddedServer.Start(new GameServerOptions
        {
            DataFolder = Path.Combine(DataFolder.Path ?? passing!.FullName, "server"),
            Start = options.Start,
            PaysOnTrust = options.IsDevelopment || options.Picture is not null,
            Clock = Time.Clock,
        });
        return new RunningServer(passing);
    }

    /// <summary>Makes the scenes known and sets up what outlives them.</summary>
    public static void Prepare()
    {
        GameScenes.Register();
        Localization.ReadXml();
        // Whoever closed the game in a fight comes back another day, not from that fight.
        StoredSettings.Set(Vars.prefOpenPreArena, 0);
        SceneManager.Keep(new Node("Player") { Components = { new LogToFile(), new PlayerPresence(), new PlayerInGameTime() } });
        SceneManager.Keep(UpdateNotice.Create());
    }

    /// <summary>Opens the loudspeakers. Whoever has switched off music or sounds hears none on the way to the island either.</summary>
    public static void OpenSound()
    {
        GameAudio.Start(GameSound.Open());
        AudioContorller.ToggleMusic();
    }

    /// <summary>Opens a scene. Nobody reaches the island without signing in, so that is done first.</summary>
    public static void Enter(string scene)
    {
        if (!SceneManager.IsRegistered(scene))
            throw new PlatformException($"There is no scene {scene}. There are: {string.Join(", ", SceneManager.Names.Order())}.");
        bool isVillage = scene.Equals("Base", StringComparison.OrdinalIgnoreCase), isWindow = VillageGallery.Has(scene);
        if (isVillage || isWindow || MapGallery.Has(scene))
        {
            SceneManager.Load("LoginNew");
            GameLoop.StepUntil(() => SceneManager.Current?.Name == "Base");
        }
        if (!isVillage)
            SceneManager.Load(scene);
        if (isWindow)
            GameLoop.StepUntil(() => SceneManager.Current?.Name != "Base" && !VillageGallery.IsOpening && HttpClient.CallsCounter == 0);
    }

    private sealed class RunningServer(DirectoryInfo? passing) : IDisposable
    {
        public void Dispose()
        {
            EmbeddedServer.Stop();
            passing?.Delete(recursive: true);
        }
    }
}
