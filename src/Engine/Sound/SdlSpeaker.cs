using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Sound;

/// <summary>Feeds the default audio device from the mixer, on the device's own thread.</summary>
internal sealed unsafe class SdlSpeaker : IDisposable
{
    /// <summary>
    /// What the device asks for at a time: 43 milliseconds. Half of that is usual, but the runtime or a busy computer
    /// may hold the thread that mixes for longer. A click is heard some 16 milliseconds later for it.
    /// </summary>
    private const string DeviceFrames = "2048";

    private readonly Mixer _mixer;
    private readonly TimeProvider _clock;
    private readonly SDL_AudioStream* _stream;
    private GCHandle _self;
    private float[] _buffer = new float[4096];
    private long _lastPull;

    private SdlSpeaker(Mixer mixer, TimeProvider clock)
    {
        _mixer = mixer;
        _clock = clock;
        _lastPull = _clock.GetTimestamp();
        _self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Clip.Rate };
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Pull, GCHandle.ToIntPtr(_self));
    }

    public long LastPull => Interlocked.Read(ref _lastPull);

    public static SdlSpeaker? Open(Mixer mixer, TimeProvider clock, out string? problem)
    {
        problem = null;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, DeviceFrames);
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            problem = SDL_GetError();
            return null;
        }
        var speaker = new SdlSpeaker(mixer, clock);
        if (speaker._stream != null && SDL_ResumeAudioStreamDevice(speaker._stream))
            return speaker;
        problem = SDL_GetError();
        speaker.Dispose();
        return null;
    }

    public void Dispose()
    {
        if (!_self.IsAllocated)
            return;
        // Waits for a pull that is under way, so the handle is free afterwards.
        if (_stream != null)
            SDL_DestroyAudioStream(_stream);
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint owner, SDL_AudioStream* stream, int wanted, int total)
    {
        var speaker = (SdlSpeaker)GCHandle.FromIntPtr(owner).Target!;
        Interlocked.Exchange(ref speaker._lastPull, speaker._clock.GetTimestamp());
        var samples = wanted / sizeof(float) / 2 * 2;
        if (speaker._buffer.Length < samples)
            speaker._buffer = new float[samples];
        speaker._mixer.Mix(speaker._buffer.AsSpan(0, samples));
        fixed (float* data = speaker._buffer)
            SDL_PutAudioStreamData(stream, (nint)data, samples * sizeof(float));
    }
}
