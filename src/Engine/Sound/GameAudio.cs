using Velmor.Engine.Scenes;
using Velmor.Engine.Sound.Music;

namespace Velmor.Engine.Sound;

/// <summary>
/// Sounds and music by name, from anywhere in the game. Until <see cref="Start"/> gives it a device it
/// plays silently by the game's own clock, so that tests can wait for the end of a sound.
/// </summary>
public static class GameAudio
{
    private static readonly Lock s_reading = new();
    private static readonly List<PlayingSound> s_waiting = [];
    private static readonly HashSet<string> s_missing = [];
    private static SoundLibrary? s_library;
    private static string? s_folder;
    private static ISound? s_device;
    private static MusicPlayer? s_music;

    static GameAudio() => GameLoop.OnReset(Stop);

    public static ISound Device => s_device ?? Start(GameSound.Silent(new FrameClock()));

    /// <summary>Read when it is first asked for, which any thread may do beforehand.</summary>
    public static SoundLibrary Library
    {
        get
        {
            lock (s_reading)
            {
                if (s_library is not null && s_folder == GameResources.Folder)
                    return s_library;
                s_folder = GameResources.Folder;
                try
                {
                    return s_library = new SoundLibrary(s_folder);
                }
                catch (Exception e) when (e is InvalidDataException or IOException)
                {
                    Log.Error($"The game stays silent: {e.Message}");
                    return s_library = SoundLibrary.Empty;
                }
            }
        }
    }

    /// <summary>The name of the music that plays, or would play if it were not muted.</summary>
    public static string? Music => s_music?.Playing;

    public static ISound Start(ISound device)
    {
        Stop();
        s_device = device;
        s_music = new MusicPlayer(device, Library);
        GameLoop.FrameStarting += Update;
        if (device.Audible)
            GameLoop.FrameEnded += Prepare;
        else if (device.Problem is { } problem)
            Log.Warning($"No sound: {problem}");
        return device;
    }

    /// <summary>Overlaps with whatever plays already. A name that does not exist is told once and is silent.</summary>
    public static PlayingSound Play(string name, float gain = 1, float pitch = 1, bool loop = false)
    {
        var takes = Library.Takes(name);
        if (takes == 0 && s_missing.Add(name))
            Log.Warning($"There is no sound named {name}");
        var clip = takes == 0 ? null
            : Device.Audible ? Library.Get(name, Random.Shared.Next(takes))
            : Task.FromResult(Library.Outline(name));
        var sound = new PlayingSound(name, Device, clip, gain, pitch, loop);
        if (sound.IsWaiting)
            s_waiting.Add(sound);
        return sound;
    }

    /// <summary>Fades from what plays to that piece; null fades to silence.</summary>
    public static void PlayMusic(string? name)
    {
        _ = Device;
        s_music!.Play(name);
    }

    public static void Stop()
    {
        GameLoop.FrameStarting -= Update;
        GameLoop.FrameEnded -= Prepare;
        s_waiting.Clear();
        s_music = null;
        s_device?.Dispose();
        s_device = null;
    }

    /// <summary>The first picture comes first: whatever is heard before is rendered when it is asked for.</summary>
    private static void Prepare()
    {
        GameLoop.FrameEnded -= Prepare;
        _ = Library.Prepare();
    }

    private static void Update()
    {
        s_device!.Hush(GameLoop.IsPaused);
        s_device.Update();
        foreach (var sound in s_waiting)
            sound.Continue();
        s_waiting.RemoveAll(sound => !sound.IsWaiting);
        s_music!.Update();
    }

    private sealed class FrameClock : TimeProvider
    {
        public override long TimestampFrequency => 1_000_000;

        public override long GetTimestamp() => (long)(Time.RealNow * TimestampFrequency);
    }
}
