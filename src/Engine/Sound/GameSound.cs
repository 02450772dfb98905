namespace Velmor.Engine.Sound;

/// <summary>The game's sound, through the loudspeakers or, when there are none, through nothing.</summary>
public sealed class GameSound : ISound
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(0.5);

    private readonly Mixer mixer = new();
    private readonly float[] volumes = [1, 1];
    private readonly bool[] muted = new bool[2];
    private readonly TimeProvider clock;
    private readonly SdlSpeaker? speaker;
    private long updated;
    private double unheard;

    private GameSound(TimeProvider clock, bool audible)
    {
        this.clock = clock;
        updated = clock.GetTimestamp();
        if (!audible)
            return;
        speaker = SdlSpeaker.Open(mixer, clock, out var problem);
        Problem = problem;
    }

    public bool Audible => speaker is not null;

    public string? Problem { get; }

    public double Time => (double)mixer.Frame / Clip.Rate;

    internal int Voices => mixer.Count;

    /// <summary>Opens the default device. Never fails: a machine without sound plays silently.</summary>
    public static GameSound Open() => new(TimeProvider.System, audible: true);

    public static GameSound Silent(TimeProvider? clock = null) => new(clock ?? TimeProvider.System, audible: false);

    public float GetVolume(SoundBus bus) => volumes[(int)bus];

    public void SetVolume(SoundBus bus, float volume)
    {
        volumes[(int)bus] = float.IsFinite(volume) ? Math.Clamp(volume, 0, 1) : 0;
        Apply(bus);
    }

    public bool IsMuted(SoundBus bus) => muted[(int)bus];

    public void Mute(SoundBus bus, bool muted)
    {
        this.muted[(int)bus] = muted;
        Apply(bus);
    }

    public int Play(Clip clip, SoundBus bus = SoundBus.Effects, float gain = 1, float pitch = 1, bool loop = false, double at = 0)
        => mixer.Play(clip, bus, gain, pitch, loop, (long)Math.Round(at * Clip.Rate));

    public void SetGain(int voice, float gain, float seconds = 0.01f) => mixer.SetGain(voice, gain, seconds);

    public void SetPitch(int voice, float pitch) => mixer.SetPitch(voice, pitch);

    public bool IsPlaying(int voice) => mixer.IsPlaying(voice);

    public void Stop(int voice, float fadeSeconds = 0.01f) => mixer.Stop(voice, fadeSeconds);

    public void Update()
    {
        var now = clock.GetTimestamp();
        var passed = clock.GetElapsedTime(updated, now).TotalSeconds;
        updated = now;
        // A device that was unplugged asks for nothing any more; its sounds must end all the same.
        if (speaker is not null && clock.GetElapsedTime(speaker.LastPull, now) < Patience)
            return;
        unheard += passed * Clip.Rate;
        var frames = (int)Math.Min(unheard, int.MaxValue);
        unheard -= frames;
        mixer.Skip(frames);
    }

    public void Dispose() => speaker?.Dispose();

    private void Apply(SoundBus bus) => mixer.SetBus(bus, muted[(int)bus] ? 0 : volumes[(int)bus]);
}
