namespace Velmor.Engine.Sound;

/// <summary>
/// Adds up everything that plays. The audio thread pulls samples while the game starts and stops
/// voices, so each call takes the lock for a moment.
/// </summary>
internal sealed class Mixer
{
    public const int MaxVoices = 64;

    private readonly Lock _gate = new();
    private readonly List<Voice> _voices = [];
    private readonly Ramp[] _buses = [new(1), new(1)];
    private readonly Ramp _volume = new(1);
    private long _frame;
    private int _lastId;

    public long Frame => Interlocked.Read(ref _frame);

    public int Count
    {
        get
        {
            lock (_gate)
                return _voices.Count;
        }
    }

    public int Play(Clip clip, SoundBus bus, float gain, float pitch, bool loop, long start)
    {
        if (clip.Frames == 0)
            return 0;
        lock (_gate)
        {
            if (_voices.Count >= MaxVoices)
            {
                // The oldest short sound is the one that is missed least.
                var oldest = _voices.FindIndex(voice => !voice.Loop && voice.Bus == SoundBus.Effects);
                if (oldest < 0)
                    return 0;
                _voices.RemoveAt(oldest);
            }
            _voices.Add(new Voice(++_lastId, clip, bus, loop, Math.Max(start, _frame)) { Gain = new Ramp(gain), Pitch = SafePitch(pitch) });
            return _lastId;
        }
    }

    public void SetGain(int id, float gain, float seconds) => With(id, voice => voice.Gain.To(gain, seconds));

    public void SetPitch(int id, float pitch) => With(id, voice => voice.Pitch = SafePitch(pitch));

    public void SetBus(SoundBus bus, float volume)
    {
        lock (_gate)
            _buses[(int)bus].To(volume, 0.02f);
    }

    public void SetVolume(float volume)
    {
        lock (_gate)
            _volume.To(volume, 0.3f);
    }

    public bool IsPlaying(int id)
    {
        lock (_gate)
            return _voices.Exists(voice => voice.Id == id && !voice.Ending);
    }

    public void Stop(int id, float fadeSeconds) => With(id, voice =>
    {
        if (!voice.HasBegun)
        {
            // It would begin only to fade.
            _voices.Remove(voice);
            return;
        }
        voice.Ending = true;
        voice.Gain.To(0, fadeSeconds);
    });

    /// <summary>Overwrites <paramref name="output"/> with the next samples, left and right in turn.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (_gate)
        {
            foreach (var voice in _voices)
                voice.MixInto(output, _frame, _buses[(int)voice.Bus]);
            for (var i = 0; i < output.Length; i++)
                output[i] = Limit(output[i]) * _volume.At(i / 2);
            Advance(output.Length / 2);
        }
    }

    /// <summary>Lets time pass unheard.</summary>
    public void Skip(int frames)
    {
        lock (_gate)
        {
            foreach (var voice in _voices)
                voice.Skip(frames, _frame);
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
        foreach (var bus in _buses)
            bus.Advance(frames);
        _volume.Advance(frames);
        _voices.RemoveAll(voice => voice.Done);
        Interlocked.Add(ref _frame, frames);
    }

    private void With(int id, Action<Voice> change)
    {
        lock (_gate)
        {
            if (_voices.Find(voice => voice.Id == id) is { } voice)
                change(voice);
        }
    }
}
