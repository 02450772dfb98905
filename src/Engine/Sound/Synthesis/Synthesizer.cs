using System.Buffers;

namespace Velmor.Engine.Sound.Synthesis;

/// <summary>Plays single notes of a tone onto a canvas.</summary>
internal static class Synthesizer
{
    private const double Rate = Clip.Rate;
    private const double Silence = 6.9; // e^-6.9 is a thousandth

    public static double Hertz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>How long the note is heard.</summary>
    public static double Duration(Tone tone, Note note) => tone switch
    {
        { Ring: false } => note.Length + tone.Release,
        { Wave: Wave.Struck } => tone.Partials.Max(partial => partial[2]),
        _ => tone.Attack + tone.Decay,
    };

    public static void Play(Canvas canvas, IReadOnlyList<Tone> instrument, Note note, Random random)
    {
        foreach (var tone in instrument)
            Play(canvas, tone, note, random);
    }

    private static void Play(Canvas canvas, Tone tone, Note note, Random random)
    {
        // A piece of music has thousands of notes: new room for each would keep the collector busy, and the game waiting.
        var length = (int)(Duration(tone, note) * Rate) + 1;
        var room = ArrayPool<float>.Shared.Rent(length);
        var sound = room.AsSpan(0, length);
        var copies = Math.Max(1, tone.Voices);
        for (var copy = 0; copy < copies; copy++)
        {
            var place = copies == 1 ? 0 : 2.0 * copy / (copies - 1) - 1;
            var pitch = note.Pitch + tone.Transpose + place * tone.Detune / 100;
            var slide = (note.EndPitch ?? note.Pitch) - note.Pitch;
            switch (tone.Wave)
            {
                case Wave.Struck:
                    Struck(sound, tone, Hertz(pitch));
                    break;
                case Wave.Pluck:
                    Pluck(sound, tone, Hertz(pitch), random);
                    break;
                default:
                    Oscillate(sound, tone, pitch, slide, note.Length, random);
                    break;
            }
            Shape(sound, tone, note);
            var gain = tone.Gain * note.Loudness / Math.Sqrt(copies);
            canvas.Add(sound, (int)(note.Start * Rate), gain, note.Pan + place * 0.6, note.Reverb);
        }
        ArrayPool<float>.Shared.Return(room);
    }

    private static void Oscillate(Span<float> sound, Tone tone, double pitch, double slide, double length, Random random)
    {
        var phase = tone.Wave == Wave.Noise ? 0 : random.NextDouble() * (tone.Voices > 1 ? 1 : 0);
        var modulator = 0.0;
        var held = Math.Max(length, 0.001) * Rate;
        var step = 0.0;
        var depth = 0.0;
        for (var i = 0; i < sound.Length; i++)
        {
            // Pitch moves slowly; once in 16 samples is often enough.
            if (i % 16 == 0)
            {
                var time = i / Rate;
                var semitones = pitch + slide * Math.Min(1, i / held) + tone.Bend * Math.Exp(-4 * time / tone.BendTime);
                if (tone.Vibrato > 0)
                    semitones += tone.Vibrato / 100 * Math.Clamp((time - tone.VibratoDelay) * 4, 0, 1) * Math.Sin(Math.Tau * tone.VibratoRate * time);
                step = Hertz(semitones) / Rate;
                depth = tone.FmDecay > 0 ? tone.Fm * Math.Exp(-4 * time / tone.FmDecay) : tone.Fm;
            }
            var at = phase;
            if (depth > 0)
            {
                at += depth * Math.Sin(Math.Tau * modulator) / Math.Tau;
                at -= Math.Floor(at);
                modulator += step * tone.FmRatio;
                modulator -= Math.Floor(modulator);
            }
            sound[i] = (float)(tone.Wave switch
            {
                Wave.Sine => Math.Sin(Math.Tau * at),
                Wave.Triangle => 1 - 4 * Math.Abs(at - 0.5),
                Wave.Saw => 2 * at - 1 - Edge(at, step),
                Wave.Square => (at < 0.5 ? 1 : -1) + Edge(at, step) - Edge((at + 0.5) % 1, step),
                _ => 2 * random.NextDouble() - 1,
            });
            phase += step;
            phase -= Math.Floor(phase);
        }
    }

    /// <summary>Rounds the edge of a wave, which would otherwise ring with tones that are not in the note.</summary>
    private static double Edge(double phase, double step)
    {
        if (phase < step)
        {
            var x = phase / step;
            return x + x - x * x - 1;
        }
        if (phase > 1 - step)
        {
            var x = (phase - 1) / step;
            return x * x + x + x + 1;
        }
        return 0;
    }

    private static void Struck(Span<float> sound, Tone tone, double hertz)
    {
        sound.Clear();
        foreach (var partial in tone.Partials)
        {
            var turn = Math.Tau * hertz * partial[0] / Rate;
            if (turn > 0.9 * Math.PI)
                continue;
            var fade = Math.Exp(-Silence / (partial[2] * Rate));
            var (sin, cos) = Math.SinCos(turn);
            var (x, y) = (partial[1], 0.0);
            for (var i = 0; i < sound.Length; i++)
            {
                sound[i] += (float)y;
                (x, y) = ((x * cos - y * sin) * fade, (x * sin + y * cos) * fade);
            }
        }
    }

    /// <summary>A short burst of noise runs round a loop as long as one wave and gets duller each time, as a string does.</summary>
    private static void Pluck(Span<float> sound, Tone tone, double hertz, Random random)
    {
        var period = Rate / hertz;
        const double smoothing = 0.5;
        var whole = (int)(period - smoothing - 0.1);
        var rest = period - smoothing - whole;
        var allpass = (1 - rest) / (1 + rest);
        var line = new double[whole];
        var soft = 0.0;
        for (var i = 0; i < whole; i++)
        {
            soft += (2 * random.NextDouble() - 1 - soft) * tone.Brightness;
            line[i] = soft;
        }
        // Plucked at a fifth of its length, a string lacks each fifth overtone.
        var offset = Math.Max(1, whole / 5);
        var plucked = new double[whole];
        for (var i = 0; i < whole; i++)
            plucked[i] = line[i] - line[(i + offset) % whole];
        var size = Math.Sqrt(plucked.Sum(x => x * x) / whole) * 2.5 + 1e-9;
        var fade = Math.Exp(-Silence * period / (tone.Decay * Rate));
        var (last, input, output) = (0.0, 0.0, 0.0);
        for (int i = 0, at = 0; i < sound.Length; i++)
        {
            var value = plucked[at];
            sound[i] = (float)(value / size);
            var average = (value + last) * 0.5 * fade;
            last = value;
            output = allpass * (average - output) + input;
            input = average;
            plucked[at] = output;
            if (++at == whole)
                at = 0;
        }
    }

    private static void Shape(Span<float> sound, Tone tone, Note note)
    {
        var filter = new Filter(tone.Filter, tone.Resonance);
        var follow = Math.Pow(2, (note.Pitch - 69) / 12 * tone.Follow);
        var natural = tone.Wave is Wave.Struck or Wave.Pluck;
        var attack = Math.Max(1, tone.Attack * Rate);
        var fall = Math.Exp(-Silence / Math.Max(1, tone.Decay * Rate));
        var fade = Math.Exp(-Silence / Math.Max(1, tone.Release * Rate));
        var releaseAt = tone.Ring ? int.MaxValue : (int)(note.Length * Rate);
        var (excess, released) = (1 - tone.Sustain, 1.0);
        var last = Math.Min(sound.Length, 240);
        for (var i = 0; i < sound.Length; i++)
        {
            if (tone.Filter != FilterKind.None && i % 16 == 0)
            {
                var end = tone.CutoffEnd ?? tone.Cutoff;
                var way = Math.Min(1, i / (tone.CutoffTime * Rate));
                filter.Tune(tone.Cutoff * Math.Pow(end / tone.Cutoff, way) * follow);
            }
            var value = (double)sound[i];
            if (tone.Filter != FilterKind.None)
                value = filter.Next(value);
            if (tone.Drive > 0)
                value = Math.Tanh(value * (1 + tone.Drive)) / Math.Tanh(1 + tone.Drive);

            var level = 1.0;
            if (i < attack)
                level = Math.Sin(Math.PI / 2 * i / attack);
            else if (!natural)
            {
                level = tone.Sustain + excess;
                excess *= fall;
            }
            if (i >= releaseAt)
                level *= released *= fade;
            if (i >= sound.Length - last)
                level *= (double)(sound.Length - 1 - i) / last;
            sound[i] = (float)(value * level);
        }
    }
}
