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

    float GetVolume(SoundBus bus);

    /// <summary>0 is silent, 1 is full. Acts on what plays already.</summary>
    void SetVolume(SoundBus bus, float volume);

    bool IsMuted(SoundBus bus);

    /// <summary>Keeps the volume for later.</summary>
    void Mute(SoundBus bus, bool muted);

    int Play(Clip clip, SoundBus bus = SoundBus.Effects, float gain = 1, float pitch = 1, bool loop = false);

    void SetGain(int voice, float gain);

    bool IsPlaying(int voice);

    void Stop(int voice);

    /// <summary>Once a frame: refills loops and frees voices that have ended.</summary>
    void Update();
}
