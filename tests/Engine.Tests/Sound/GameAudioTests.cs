/*
 * Checks how sounds, music and scenes work together, driven frame by frame through GameLoop.
 * GameAudio, SceneManager and GameLoop are static, so the loop is reset before and after each
 * test. Some tests look at the public state of GameAudio alone; the others hand a Recorder to
 * GameAudio.Start or to a MusicPlayer, and read from it which clips were asked for and at what
 * time. The Recorder's clock depends on the last clip played, so these tests decide how much of a
 * passage counts as heard.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Sound.Music;

namespace Velmor.Engine.Tests.Sound;

public sealed class GameAudioTests : IDisposable
{
    public GameAudioTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Sounds_by_name_overlap_and_end_by_the_games_clock()
    {
        var first = GameAudio.Play("defaultclick");
        // The other spelling must find the same sound, and the second call must not cut off the
        // first.
        var second = GameAudio.Play("DefaultClick");
        var loop = GameAudio.Play("waves", loop: true);
        Assert.True(first.IsPlaying && second.IsPlaying && loop.IsPlaying);
        // Changing the scene must not end a sound that is still running, which is why the first
        // one is checked again after the load.
        SceneManager.Register("elsewhere", _ => { });
        SceneManager.Load("elsewhere");
        GameLoop.Step();
        Assert.True(first.IsPlaying);
        // 200 steps outlast a click, while the looped sound must still be there afterwards.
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
            // Two steps pass before the music is read, which leaves the load and the components of
            // the new scene time to take hold.
            SceneManager.Load(scene);
            GameLoop.Step();
            GameLoop.Step();
            return GameAudio.Music;
        }
    }

    [Fact]
    public void Where_two_places_overlap_the_music_of_one_is_always_heard()
    {
        var (journey, home) = (Place("island"), Place("island"));
        SceneManager.Keep(journey);
        SceneManager.Keep(home);
        // There is no step between these changes and the checks, so the music has to be right at
        // once. Home still asks for "island" when journey goes; the lobby, kept last, takes over
        // with "map"; when it goes, home is heard again, and with the last place gone there is no
        // music.
        journey.Active = false;
        Assert.Equal("island", GameAudio.Music);
        var lobby = Place("map");
        SceneManager.Keep(lobby);
        Assert.Equal("map", GameAudio.Music);
        lobby.Active = false;
        Assert.Equal("island", GameAudio.Music);
        home.Active = false;
        Assert.Null(GameAudio.Music);

        static Node Place(string music) => new("Place") { Components = { new SceneMusic { Music = music } } };
    }

    [Fact]
    public void A_missing_sound_or_piece_of_music_disturbs_nobody()
    {
        // An unknown name still gives a handle that can be used: setting its gain does no harm,
        // and it reports that it is not playing, even though a loop was asked for.
        var none = GameAudio.Play("no such sound", loop: true);
        none.Gain = 0.3f;
        Assert.False(none.IsPlaying);
        // The failed piece must not block the one asked for right after it.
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
        // A passage of 32 beats at 132 a minute lasts 32 * 60 / 132 = 14.545 seconds. The
        // Recorder's clock stands 14 seconds after the last start, near enough to the end for the
        // next passage to be handed over with its exact time.
        Assert.Equal(32 * 60 / 132.0, second.At - first.At, 5);
        // The clip is longer than the gap, so its end rings on into the next passage. That is why
        // two voices have to be stopped when the music is turned off.
        Assert.True(first.Clip.Seconds > second.At - first.At);
        GameAudio.PlayMusic(null);
        Assert.Equal(2, device.Stopped);
    }

    [Fact]
    public void A_piece_goes_on_where_it_was_interrupted()
    {
        // With 12 seconds heard, a passage counts as played, and the piece goes on with another
        // one when it returns. With 1 second heard it does not count, so the same passage comes
        // again. HeardOfEach is changed before the switch, because the Recorder's time at the
        // switch tells how much of the last clip was heard.
        var device = new Recorder { HeardOfEach = 12 };
        GameAudio.Start(device);
        Assert.Equal("charge", PlayNext("fight"));
        Assert.Equal("theme", PlayNext("island"));
        var second = PlayNext("fight");
        Assert.NotEqual("charge", second);
        device.HeardOfEach = 1;
        Assert.Equal("together", PlayNext("island"));
        // Hardly begun, a passage comes again.
        Assert.Equal(second, PlayNext("fight"));

        string PlayNext(string piece)
        {
            var before = device.Played.Count;
            GameAudio.PlayMusic(piece);
            Assert.True(GameLoop.StepUntil(() => device.Played.Count > before));
            // Stepping until the count grows makes sure that the last entry belongs to this call
            // and not to the piece before.
            return device.Played[^1].Clip.Name;
        }
    }

    [Fact]
    public void After_ten_minutes_the_music_rests_for_one()
    {
        var content = Directory.CreateTempSubdirectory("velmor-music-").FullName;
        Directory.CreateDirectory(Path.Combine(content, "sounds"));
        Directory.CreateDirectory(Path.Combine(content, "music"));
        File.WriteAllText(Path.Combine(content, "sounds", "instruments.json"), """{ "sine": [{}] }""");
        // One part of eight eighths, C4 for one and a rest for seven, makes four beats; at 4 beats
        // a minute that is 60 seconds. The section names itself as the next one and may pause, so
        // it repeats until the rest is due.
        File.WriteAllText(Path.Combine(content, "music", "long.json"), """
            {
              "tempo": 4, "players": { "one": { "instruments": ["sine"] } },
              "sections": { "song": { "chords": "C", "parts": { "one": ["C4:1 -:7"] }, "mayPause": true, "next": ["song"] } }
            }
            """);
        var device = new Recorder();
        var player = new MusicPlayer(device, new SoundLibrary(content));
        // The folder goes before the first passage is asked for, so what the player needs must
        // have been read by now.
        Directory.Delete(content, recursive: true);
        player.Play("long");
        Assert.True(GameLoop.StepUntil(() =>
        {
            // The Recorder's time stands 1 second before the next start: 59 of 60 seconds as a
            // rule, but 119 of 120 after the tenth passage, when ten minutes of music are followed
            // by a minute's rest.
            device.HeardOfEach = device.Played.Count == 10 ? 119 : 59;
            player.Update();
            return device.Played.Count == 12;
        }));
        // Twelve starts give eleven gaps; the tenth gap holds the 60 seconds of music and the 60
        // of rest.
        var waits = device.Played.Zip(device.Played.Skip(1), (a, b) => (int)Math.Round(b.At - a.At));
        Assert.Equal([60, 60, 60, 60, 60, 60, 60, 60, 60, 120, 60], waits);
    }

    [Fact]
    public void A_place_repeats_its_sound_while_it_shows()
    {
        var clip = GameAudio.Library.Get("sonar_pulse");
        // The clip is loaded in the background. Waiting for it keeps a late load from shifting the
        // times measured below.
        Assert.True(GameLoop.StepUntil(() => clip.IsCompleted));
        var device = new Recorder();
        GameAudio.Start(device);
        SceneManager.Register("sea",
            scene => scene.Add(new Node("Sonar") { Components = { new SceneSound { Names = ["sonar_pulse"], After = 1, Every = 3 } } }));
        SceneManager.Load("sea");
        GameLoop.Step();
        var heard = new List<int>();
        // Walks through 11.5 seconds in tenths. The sound is due after 1 second and then every 3,
        // so at 1, 4, 7 and 10; the node is switched off at 8.5, and the loop runs past 10 to show
        // that the last one stays away.
        for (var tenth = 0; tenth < 115; tenth++)
        {
            if (tenth == 85)
                SceneManager.Find("Sonar")!.Active = false;
            var before = device.Played.Count;
            GameLoop.Step(0.1);
            if (device.Played.Count > before)
                heard.Add((tenth + 5) / 10);
        }
        Assert.Equal([1, 4, 7], heard);
    }

    /// <summary>
    /// Stands in for a sound device: it notes what is played and makes no sound. Voices do not end
    /// by themselves here, and Stopped counts calls to Stop.
    /// </summary>
    private sealed class Recorder : ISound
    {
        public List<(Clip Clip, double At)> Played { get; } = [];
        public int Stopped { get; private set; }

        /// <summary>Seconds that have passed since the last clip began; by default the fight's music is just about to run out.</summary>
        public double HeardOfEach { get; set; } = 14;
        public bool Audible => true;
        public string? Problem => null;
        /// <summary>
        /// Time moves when a clip is added or HeardOfEach is changed, not with the steps of the
        /// loop.
        /// </summary>
        public double Time => Played.Count == 0 ? 0 : Played[^1].At + HeardOfEach;
        public bool IsMuted(SoundBus bus) => false;
        public void Mute(SoundBus bus, bool muted) { }
        public void Hush(bool hushed) { }

        public int Play(Clip clip, SoundBus bus, float gain, float pitch, bool loop, double at)
        {
            Played.Add((clip, at));
            // The count after adding serves as the voice number, so it starts at 1 and IsPlaying
            // can take 0 for no voice.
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
