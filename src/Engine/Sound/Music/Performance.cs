using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Engine.Sound.Music;

/// <summary>What is heard of one section: it lasts <see cref="Seconds"/>, then the next begins while this one still rings.</summary>
public sealed record Passage(string Section, Clip Clip, double Seconds, bool MayPause = false);

/// <summary>Plays a score for ever: walks from section to section and renders each when it is asked for.</summary>
public sealed class Performance
{
    private readonly Score _score;
    private readonly IReadOnlyDictionary<string, Tone[]> _instruments;
    private readonly Random _random;
    private readonly Arranger _arranger;
    private readonly Walk _walk;

    public Performance(Score score, IReadOnlyDictionary<string, Tone[]> instruments, int seed)
    {
        _score = score;
        _instruments = instruments;
        _random = new Random(seed);
        _arranger = new Arranger(score, _random);
        _walk = new Walk(score, _random);
    }

    public Passage Next()
    {
        var name = _walk.Next();
        var section = _score.Sections[name];
        var seconds = _arranger.Length(section);
        // Longer than any note of the last bar rings.
        var canvas = new Canvas((int)((seconds + 1.5 + _score.RoomSeconds) * Clip.Rate));
        foreach (var (instrument, note) in _arranger.Arrange(section))
            Synthesizer.Play(canvas, _instruments[instrument], note, _random);
        new Room(_score.RoomSeconds).Apply(canvas);
        return new Passage(name, Finish(name, canvas), seconds, section.MayPause);
    }

    private Clip Finish(string name, Canvas canvas)
    {
        var gain = (float)Math.Pow(10, _score.Gain / 20);
        var samples = new short[canvas.Frames * 2];
        var fade = Clip.Rate / 2;
        Write(canvas.Left, 0);
        Write(canvas.Right, 1);
        return new Clip(name, samples);

        void Write(float[] channel, int side)
        {
            var rumble = new Filter(FilterKind.High, 0.7);
            rumble.Tune(30);
            for (var i = 0; i < channel.Length; i++)
            {
                var level = Math.Min(1f, (float)(channel.Length - 1 - i) / fade);
                samples[2 * i + side] = (short)(Mixer.Limit((float)rumble.Next(channel[i]) * gain * level) * 0.95f * short.MaxValue);
            }
        }
    }
}
