namespace Velmor.Engine.Sound;

public enum SoundBus
{
    Music,
    Effects,
}

/// <summary>
/// Plays clips. A voice is one playing clip; 0 is the voice of a sound that did not start, and every
/// call accepts it. Without an audio device everything behaves the same, only silently.
/// </summary>
public interface ISound : IDisposable
{
    /// <summary>False when nothing can be heard; <see cref="Problem"/> says why.</summary>
    bool Audible { get; }

    string? Problem { get; }

    /// <summary>Seconds of sound mixed so far: the clock that <see cref="Play"/> starts by.</summary>
    double Time { get; }

    bool IsMuted(SoundBus bus);

    /// <summary>Acts on what plays already.</summary>
    void Mute(SoundBus bus, bool muted);

    /// <summary>Silences everything while nobody looks; what plays goes on unheard.</summary>
    void Hush(bool hushed);

    /// <param name="at">When to start, to the exact sample, by <see cref="Time"/>; what has passed starts now.</param>
    int Play(Clip clip, SoundBus bus = SoundBus.Effects, float gain = 1, float pitch = 1, bool loop = false, double at = 0);

    /// <summary>The new gain is reached after that many seconds.</summary>
    void SetGain(int voice, float gain, float seconds = 0.01f);

    void SetPitch(int voice, float pitch);

    /// <summary>True from the call of <see cref="Play"/> until the clip has ended or was stopped.</summary>
    bool IsPlaying(int voice);

    void Stop(int voice, float fadeSeconds = 0.01f);

    /// <summary>Once a frame.</summary>
    void Update();
}
