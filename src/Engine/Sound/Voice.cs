namespace Velmor.Engine.Sound;

internal sealed class Voice(int id, Clip clip, SoundBus bus, bool loop, long start)
{
    private double _position;

    public int Id => id;

    public SoundBus Bus => bus;

    public bool Loop => loop;

    public required Ramp Gain { get; init; }

    public float Pitch { get; set; }

    /// <summary>Fading out: no longer playing for the game, still heard for a moment.</summary>
    public bool Ending { get; set; }

    public bool HasBegun => _position > 0;

    public bool Done => (!loop && _position >= clip.Frames) || (Ending && Gain.AtZero);

    public void MixInto(Span<float> output, long now, Ramp volume)
    {
        var samples = clip.Samples;
        var length = clip.Frames;
        var frames = output.Length / 2;
        for (var i = (int)Math.Clamp(start - now, 0, frames); i < frames; i++)
        {
            if (_position >= length)
            {
                if (!loop)
                    break;
                _position %= length;
            }
            var index = (int)_position;
            var next = index + 1 < length ? index + 1 : loop ? 0 : index;
            var between = (float)(_position - index);
            var gain = Gain.At(i) * volume.At(i) / short.MaxValue;
            output[2 * i] += (samples[2 * index] + (samples[2 * next] - samples[2 * index]) * between) * gain;
            output[2 * i + 1] += (samples[2 * index + 1] + (samples[2 * next + 1] - samples[2 * index + 1]) * between) * gain;
            _position += Pitch;
        }
        Gain.Advance(frames);
    }

    public void Skip(int frames, long now)
    {
        _position += Math.Max(0, frames - Math.Max(0, start - now)) * (double)Pitch;
        if (loop)
            _position %= clip.Frames;
        Gain.Advance(frames);
    }
}
