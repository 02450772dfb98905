using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Sound;

/// <summary>Feeds the default audio device from the mixer, on the device's own thread.</summary>
internal sealed unsafe class SdlSpeaker : IDisposable
{
    private readonly Mixer mixer;
    private readonly TimeProvider clock;
    private readonly SDL_AudioStream* stream;
    private GCHandle self;
    private float[] buffer = new float[4096];
    private long lastPull;

    private SdlSpeaker(Mixer mixer, TimeProvider clock)
    {
        this.mixer = mixer;
        this.clock = clock;
        lastPull = clock.GetTimestamp();
        self = GCHandle.Alloc(this);
        var format = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Clip.Rate };
        stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Pull, GCHandle.ToIntPtr(self));
    }

    public long LastPull => Interlocked.Read(ref lastPull);

    public static SdlSpeaker? Open(Mixer mixer, TimeProvider clock, out string? problem)
    {
        problem = null;
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
        {
            problem = SDL_GetError();
            return null;
        }
        var speaker = new SdlSpeaker(mixer, clock);
        if (speaker.stream != null && SDL_ResumeAudioStreamDevice(speaker.stream))
            return speaker;
        problem = SDL_GetError();
        speaker.Dispose();
        return null;
    }

    public void Dispose()
    {
        if (!self.IsAllocated)
            return;
        // Waits for a pull that is under way, so the handle is free afterwards.
        if (stream != null)
            SDL_DestroyAudioStream(stream);
        self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Pull(nint owner, SDL_AudioStream* stream, int wanted, int total)
    {
        var speaker = (SdlSpeaker)GCHandle.FromIntPtr(owner).Target!;
        Interlocked.Exchange(ref speaker.lastPull, speaker.clock.GetTimestamp());
        var samples = wanted / sizeof(float) / 2 * 2;
        if (speaker.buffer.Length < samples)
            speaker.buffer = new float[samples];
        speaker.mixer.Mix(speaker.buffer.AsSpan(0, samples));
        fixed (float* data = speaker.buffer)
            SDL_PutAudioStreamData(stream, (nint)data, samples * sizeof(float));
    }
}
