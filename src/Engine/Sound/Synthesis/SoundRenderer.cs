using System.Globalization;

namespace Velmor.Engine.Sound.Synthesis;

/// <summary>Turns a recipe into a clip of the common loudness.</summary>
internal static class SoundRenderer
{
    /// <summary>What every sound has when it is rendered, in weighted decibels below full scale.</summary>
    public const double StandardLoudness = -17;

    private const double Silence = 0.0004;

    public static Clip Render(string name, SoundRecipe recipe, IReadOnlyDictionary<string, Tone[]> instruments, int take)
    {
        var random = new Random(StableHash(name) + take);
        var shift = take == 0 ? 0 : (random.NextDouble() * 2 - 1) * recipe.Vary;
        var notes = recipe.Notes.SelectMany(text => Parse(text, instruments)).ToList();
        var tail = recipe.Room > 0 ? recipe.RoomSeconds : 0;
        var canvas = new Canvas((int)(Math.Max(End(notes) + tail, recipe.LoopSeconds ?? 0) * Clip.Rate) + 1);
        foreach (var (tones, note) in notes)
        {
            var varied = note with
            {
                Pitch = note.Pitch + shift,
                EndPitch = note.EndPitch + shift,
                Start = note.Start * (take == 0 ? 1 : 1 + (random.NextDouble() - 0.5) * 0.1),
                Reverb = recipe.Room,
            };
            Synthesizer.Play(canvas, tones, varied, random);
        }
        if (recipe.Room > 0)
            new Room(recipe.RoomSeconds).Apply(canvas);
        RemoveRumble(canvas.Left);
        RemoveRumble(canvas.Right);
        var frames = recipe.LoopSeconds is { } loop ? Fold(canvas, (int)(loop * Clip.Rate)) : Trim(canvas);
        return Finish(name, recipe, canvas.Left.AsSpan(0, frames), canvas.Right.AsSpan(0, frames));
    }

    public static double Seconds(SoundRecipe recipe, IReadOnlyDictionary<string, Tone[]> instruments)
        => recipe.LoopSeconds ?? End(recipe.Notes.SelectMany(text => Parse(text, instruments)));

    internal static IEnumerable<(Tone[] Tones, Note Note)> Parse(string text, IReadOnlyDictionary<string, Tone[]> instruments)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length is < 4 or > 5)
            throw new FormatException($"\"{text}\" is not \"start instrument pitch length [loudness]\"");
        if (!instruments.TryGetValue(words[1], out var tones))
            throw new FormatException($"\"{text}\": there is no instrument {words[1]}");
        var (start, length) = (Number(words[0]), Number(words[3]));
        var loudness = words.Length > 4 ? Number(words[4]) : 1;
        foreach (var pitch in words[2].Split('+'))
        {
            var way = pitch.Split('>');
            yield return (tones, new Note(start, length, Pitch.Parse(way[0]), loudness, way.Length > 1 ? Pitch.Parse(way[1]) : null));
        }

        double Number(string word) => double.TryParse(word, CultureInfo.InvariantCulture, out var value) && value >= 0
            ? value
            : throw new FormatException($"\"{text}\": {word} is no number");
    }

    private static double End(IEnumerable<(Tone[] Tones, Note Note)> notes)
        => notes.Max(played => played.Note.Start + played.Tones.Max(tone => Synthesizer.Duration(tone, played.Note)));

    private static void RemoveRumble(float[] samples)
    {
        var filter = new Filter(FilterKind.High, 0.7);
        filter.Tune(28);
        foreach (ref var sample in samples.AsSpan())
            sample = (float)filter.Next(sample);
    }

    private static int Fold(Canvas canvas, int frames)
    {
        for (var i = frames; i < canvas.Frames; i++)
        {
            canvas.Left[i % frames] += canvas.Left[i];
            canvas.Right[i % frames] += canvas.Right[i];
        }
        return frames;
    }

    private static int Trim(Canvas canvas)
    {
        var loudest = Math.Max(canvas.Left.Max(Math.Abs), canvas.Right.Max(Math.Abs));
        var frames = canvas.Frames;
        while (frames > 1 && Math.Max(Math.Abs(canvas.Left[frames - 1]), Math.Abs(canvas.Right[frames - 1])) < loudest * Silence)
            frames--;
        const int fade = 240;
        for (var i = Math.Max(0, frames - fade); i < frames; i++)
        {
            canvas.Left[i] *= (frames - 1 - i) / (float)fade;
            canvas.Right[i] *= (frames - 1 - i) / (float)fade;
        }
        return frames;
    }

    private static Clip Finish(string name, SoundRecipe recipe, Span<float> left, Span<float> right)
    {
        var window = recipe.LoopSeconds ?? 0.2;
        var gain = (float)Math.Pow(10, (StandardLoudness + recipe.Loudness - Synthesis.Loudness.Measure(left, right, window)) / 20);
        var samples = new short[left.Length * 2];
        for (var i = 0; i < left.Length; i++)
        {
            samples[2 * i] = Sample(left[i]);
            samples[2 * i + 1] = Sample(right[i]);
        }
        return new Clip(name, samples);

        short Sample(float value) => (short)MathF.Round(Mixer.Limit(value * gain) * 0.95f * short.MaxValue);
    }

    /// <summary>The same on every machine and in every run, unlike the built-in one.</summary>
    private static int StableHash(string text) => text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter)) & 0xFFFFFF;
}
