using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;

namespace Velmor.Engine.Tests.Sound;

public sealed class GameAudioTests : IDisposable
{
    public GameAudioTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Sounds_by_name_overlap_and_end_by_the_games_clock()
    {
        var first = GameAudio.Play("defaultclick");
        var second = GameAudio.Play("DefaultClick");
        var loop = GameAudio.Play("wheelspin", loop: true);
        Assert.True(first.IsPlaying && second.IsPlaying && loop.IsPlaying);
        SceneManager.Register("elsewhere", _ => { });
        SceneManager.Load("elsewhere");
        GameLoop.Step();
        Assert.True(first.IsPlaying);
        for (var i = 0; i < 200; i++)
            GameLoop.Step();
        Assert.False(first.IsPlaying || second.IsPlaying);
        Assert.True(loop.IsPlaying);
        loop.Pitch = 0.5f;
        loop.Stop();
        Assert.False(loop.IsPlaying);
    }

    [Fact]
    public void Each_place_has_its_own_music()
    {
        SceneManager.Register("home", scene => scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "island", Ambience = "waves" } } }));
        SceneManager.Register("arena", scene => scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "fight" } } }));
        Assert.Equal("island", MusicAfter("home"));
        Assert.Equal("fight", MusicAfter("arena"));
        SceneManager.Find("Music")!.Active = false;
        Assert.Null(GameAudio.Music);

        static string? MusicAfter(string scene)
        {
            SceneManager.Load(scene);
            GameLoop.Step();
            GameLoop.Step();
            return GameAudio.Music;
        }
    }

    [Fact]
    public void A_missing_sound_or_piece_of_music_disturbs_nobody()
    {
        var none = GameAudio.Play("no such sound", loop: true);
        none.Gain = 0.3f;
        Assert.False(none.IsPlaying);
        GameAudio.PlayMusic("no such music");
        GameAudio.PlayMusic("island");
        GameLoop.Step();
        Assert.Equal("island", GameAudio.Music);
    }

    [Fact]
    public void Music_passages_follow_each_other_to_the_sample()
    {
        var device = new Recorder();
        GameAudio.Start(device);
        GameAudio.PlayMusic("fight");
        Assert.True(GameLoop.StepUntil(() => device.Played.Count == 2));
        var (first, second) = (device.Played[0], device.Played[1]);
        Assert.Equal(32 * 60 / 132.0, second.At - first.At, 5);
        Assert.True(first.Clip.Seconds > second.At - first.At);
        GameAudio.PlayMusic(null);
        Assert.Equal(2, device.Stopped);
    }

    /// <summary>A device that is always just about to run out of music.</summary>
    private sealed class Recorder : ISound
    {
        public List<(Clip Clip, double At)> Played { get; } = [];
        public int Stopped { get; private set; }
        public bool Audible => true;
        public string? Problem => null;
        public double Time => Played.Count == 0 ? 0 : Played[^1].At + 14;
        public float GetVolume(SoundBus bus) => 1;
        public void SetVolume(SoundBus bus, float volume) { }
        public bool IsMuted(SoundBus bus) => false;
        public void Mute(SoundBus bus, bool muted) { }

        public int Play(Clip clip, SoundBus bus, float gain, float pitch, bool loop, double at)
        {
            Played.Add((clip, at));
            return Played.Count;
        }

        public void SetGain(int voice, float gain, float seconds) { }
        public void SetPitch(int voice, float pitch) { }
        public bool IsPlaying(int voice) => voice > 0;
        public void Stop(int voice, float fadeSeconds) => Stopped++;
        public void Update() { }
        public void Dispose() { }
    }
}
