namespace Velmor.Engine.Sound;

/// <summary>
/// Adds up everything that plays. The audio thread pulls samples while the game starts and stops
/// voices, so each call takes the lock for a moment.
/// </summary>
internal sealed class Mixer
{
    public const int MaxVoices = 64;

    private readonly Lock gate = new();
    private readonly List<Voice> voices = [];
    private readonly Ramp[] buses = [new(1), new(1)];
    private long frame;
    private int lastId;

    public long Frame => Interlocked.Read(ref frame);

    public int Count
    {
        get
        {
            lock (gate)
                return voices.Count;
        }
    }

    public int Play(Clip clip, SoundBus bus, float gain, float pitch, bool loop, long start)
    {
        if (clip.Frames == 0)
            return 0;
        lock (gate)
        {
            if (voices.Count >= MaxVoices)
            {
                // The oldest short sound is the one that is missed least.
                var oldest = voices.FindIndex(voice => !voice.Loop && voice.Bus == SoundBus.Effects);
                if (oldest < 0)
                    return 0;
                voices.RemoveAt(oldest);
            }
            voices.Add(new Voice(++lastId, clip, bus, loop, Math.Max(start, frame)) { Gain = new Ramp(gain), Pitch = SafePitch(pitch) });
            return lastId;
        }
    }

    public void SetGain(int id, float gain, float seconds) => With(id, voice => voice.Gain.To(gain, seconds));

    public void SetPitch(int id, float pitch) => With(id, voice => voice.Pitch = SafePitch(pitch));

    public void SetBus(SoundBus bus, float volume)
    {
        lock (gate)
            buses[(int)bus].To(volume, 0.02f);
    }

    public bool IsPlaying(int id)
    {
        lock (gate)
            return voices.Exists(voice => voice.Id == id && !voice.Ending);
    }

    public void Stop(int id, float fadeSeconds) => With(id, voice =>
    {
        voice.Ending = true;
        voice.Gain.To(0, fadeSeconds);
    });

    /// <summary>Overwrites <paramref name="output"/> with the next samples, left and right in turn.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (gate)
        {
            foreach (var voice in voices)
                voice.MixInto(output, frame, buses[(int)voice.Bus]);
            Advance(output.Length / 2);
        }
        foreach (ref var sample in output)
            sample = Limit(sample);
    }

    /// <summary>Lets time pass unheard.</summary>
    public void Skip(int frames)
    {
        lock (gate)
        {
            foreach (var voice in voices)
                voice.Skip(frames, frame);
            Advance(frames);
        }
    }

    /// <summary>Leaves ordinary levels as they are and bends only what would be cut off.</summary>
    internal static float Limit(float sample)
    {
        const float knee = 0.8f;
        var size = Math.Abs(sample);
        return size <= knee ? sample : MathF.CopySign(knee + (1 - knee) * MathF.Tanh((size - knee) / (1 - knee)), sample);
    }

    private static float SafePitch(float pitch) => float.IsFinite(pitch) ? Math.Clamp(pitch, 0.1f, 8) : 1;

    private void Advance(int frames)
    {
        foreach (var bus in buses)
            bus.Advance(frames);
        voices.RemoveAll(voice => voice.Done);
        Interlocked.Add(ref frame, frames);
    }

    private void With(int id, Action<Voice> change)
    {
        lock (gate)
        {
            if (voices.Find(voice => voice.Id == id) is { } voice)
                change(voice);
        }
    }
}
