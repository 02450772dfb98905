/*
 * Connects the game to a Mixer and keeps its time moving. A speaker that was opened is given the
 * mixer to pull samples from; without one, or when its pulls stop, Update skips the mixer ahead by
 * the clock, so that sounds still end and Time still grows. Update therefore has to be called
 * regularly, which GameAudio does as a frame starts.
 */
namespace Velmor.Engine.Sound;

/// <summary>The game's sound, through the loudspeakers or, when there are none, through nothing.</summary>
public sealed class GameSound : ISound
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(0.5);

    private readonly Mixer _mixer = new();
    private readonly bool[] _muted = new bool[2];
    private readonly TimeProvider _clock;
    private readonly SdlSpeaker? _speaker;
    private long _updated;
    /// <summary>
    /// Frames owed to the mixer, with the fraction that whole frames leave over: 0.0167 seconds are
    /// 801.6 frames, of which 801 are skipped and 0.6 waits for the next update.
    /// </summary>
    private double _unheard;
    private bool _hushed;

    private GameSound(TimeProvider clock, bool audible)
    {
        _clock = clock;
        _updated = _clock.GetTimestamp();
        if (!audible)
            return;
        _speaker = SdlSpeaker.Open(_mixer, _clock, out var problem);
        Problem = problem;
    }

    public bool Audible => _speaker is not null;

    public string? Problem { get; }

    public double Time => (double)_mixer.Frame / Clip.Rate;

    internal int Voices => _mixer.Count;

    /// <summary>Opens the default device. Never fails: a machine without sound plays silently.</summary>
    public static GameSound Open() => new(TimeProvider.System, audible: true);

    public static GameSound Silent(TimeProvider? clock = null) => new(clock ?? TimeProvider.System, audible: false);

    public bool IsMuted(SoundBus bus) => _muted[(int)bus];

    public void Mute(SoundBus bus, bool muted)
    {
        _muted[(int)bus] = muted;
        _mixer.SetBus(bus, muted ? 0 : 1);
    }

    public void Hush(bool hushed)
    {
        // GameAudio asks every frame; without this the mixer would be given a new ramp each time.
        if (_hushed == hushed)
            return;
        _hushed = hushed;
        _mixer.SetVolume(hushed ? 0 : 1);
    }

    public int Play(Clip clip, SoundBus bus = SoundBus.Effects, float gain = 1, float pitch = 1, bool loop = false, double at = 0)
        => _mixer.Play(clip, bus, gain, pitch, loop, (long)Math.Round(at * Clip.Rate));

    public void SetGain(int voice, float gain, float seconds = 0.01f) => _mixer.SetGain(voice, gain, seconds);

    public void SetPitch(int voice, float pitch) => _mixer.SetPitch(voice, pitch);

    public bool IsPlaying(int voice) => _mixer.IsPlaying(voice);

    public void Stop(int voice, float fadeSeconds = 0.01f) => _mixer.Stop(voice, fadeSeconds);

    public void Update()
    {
        var now = _clock.GetTimestamp();
        var passed = _clock.GetElapsedTime(_updated, now).TotalSeconds;
        // Moved on even while the speaker pulls, so that a later stall does not skip time that was
        // already played.
        _updated = now;
        // A device that was unplugged asks for nothing any more; its sounds must end all the same.
        if (_speaker is not null && _clock.GetElapsedTime(_speaker.LastPull, now) < s_patience)
            return;
        _unheard += passed * Clip.Rate;
        var frames = (int)Math.Min(_unheard, int.MaxValue);
        _unheard -= frames;
        _mixer.Skip(frames);
    }

    public void Dispose() => _speaker?.Dispose();
}
