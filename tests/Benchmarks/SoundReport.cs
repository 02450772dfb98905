/*
 * Renders the instruments, sounds and music of the library and prints measurements of them as
 * tables. Run goes through the instruments first, then the single sounds, whose band spectra it
 * collects in order to list the most similar pairs, and last the music, with the loudness of its
 * players and eight successive passages of each score. Sounds and passages both go through Report,
 * which prints one row and, if a folder was given, writes the clip there as a WAV file. Random
 * seeds are fixed, so figures can be compared between runs.
 */
using System.Diagnostics;
using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Sound;
using Velmor.Engine.Sound.Music;
using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Benchmarks;

/// <summary>
/// For whoever writes sounds and music: how loud, how bright and how long each one is, what it costs to
/// render, and on request the sounds themselves as WAV files.
/// </summary>
internal static class SoundReport
{
    public static void Run(string? folder)
    {
        // Keeps the decimal point in the tables whatever the language of the machine.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var reading = Stopwatch.StartNew();
        var library = new SoundLibrary(GameResources.Folder);
        Console.WriteLine($"read in {reading.ElapsedMilliseconds} ms\n");
        Console.WriteLine("instrument at    C2    C3    C4    C5    C6  (loudness of one note)");
        foreach (var (name, tones) in library.Instruments)
            Console.WriteLine($"{name,-12}  {string.Join(' ', new[] { 36, 48, 60, 72, 84 }.Select(pitch => $"{NoteLoudness(tones, pitch),5:F1}"))}");

        Console.WriteLine($"\n{"sound",-24}{"seconds",8}{"peak",7}{"loud",7}{"dc",8}{"bright",8}{"ms",6}");
        var colours = new Dictionary<string, double[]>();
        foreach (var name in library.Names)
        {
            var watch = Stopwatch.StartNew();
            // Result blocks until the clip is ready, so the time in the row includes the whole
            // wait for it.
            var clip = library.Get(name).Result;
            Report(clip, watch, folder);
            colours[name] = Colour(clip);
        }
        TellLikeness(colours);
        foreach (var name in library.MusicNames)
        {
            var score = library.FindScore(name)!;
            Console.WriteLine($"{name}: {string.Join(", ", score.Players.Keys.Select(player => $"{player} {PlayerLoudness(library, score, player):F0}"))}");
            // One Performance serves all eight passages, because Next continues from where the
            // last call left off.
            var performance = new Performance(score, library.Instruments, 1);
            for (var i = 0; i < 8; i++)
            {
                var watch = Stopwatch.StartNew();
                var passage = performance.Next();
                Report(passage.Clip with { Name = $"{name}-{i}-{passage.Section}" }, watch, folder);
            }
        }
    }

    private static double NoteLoudness(Tone[] tones, int pitch)
    {
        // The canvas has room for three seconds while the note lasts half a second, so its fading
        // is measured too. The same seed for all pitches keeps chance out of the comparison.
        var canvas = new Canvas(Clip.Rate * 3);
        Synthesizer.Play(canvas, tones, new Note(0, 0.5, pitch), new Random(1));
        return Loudness.Measure(canvas.Left, canvas.Right);
    }

    /// <summary>One player alone, to judge the balance between them.</summary>
    private static double PlayerLoudness(SoundLibrary library, Score score, string player)
    {
        // The other players stay in the score with volume 0 instead of being taken out, and all
        // get the same Chance of 1.
        var solo = score.Players.ToDictionary(each => each.Key, each => each.Value with { Chance = 1, Volume = each.Key == player ? each.Value.Volume : 0 });
        return Loudness.Measure(new Performance(score with { Players = solo }, library.Instruments, 1).Next().Clip, 5);
    }

    /// <summary>How the energy of a sound is spread over sixth-octave bands.</summary>
    private static double[] Colour(Clip clip)
    {
        // Band centres rise from 80 Hz by a sixth of an octave: band 6 lies at 160 Hz, band 39 at
        // about 7240 Hz.
        var bands = Enumerable.Range(0, 40).Select(band =>
        {
            // Two equal filters in a row separate neighbouring bands more sharply than one. They
            // keep state between samples, so a band needs its own pair.
            var (first, second) = (new Filter(FilterKind.Band, 8), new Filter(FilterKind.Band, 8));
            first.Tune(80 * Math.Pow(2, band / 6.0));
            second.Tune(80 * Math.Pow(2, band / 6.0));
            double energy = 0;
            // Samples alternate between left and right; steps of two read the left channel only.
            for (var i = 0; i < clip.Samples.Length; i += 2)
                energy += Math.Pow(second.Next(first.Next(clip.Samples[i])), 2);
            return Math.Sqrt(energy);
        }).ToArray();
        // Scaling to length 1 takes loudness out, so a quiet and a loud version of one sound have
        // the same colour. The tiny addend keeps silence from dividing by zero.
        var size = Math.Sqrt(bands.Sum(band => band * band)) + 1e-9;
        return [.. bands.Select(band => band / size)];
    }

    /// <summary>Sounds of one colour need another rhythm, or must never be heard in the same place.</summary>
    private static void TellLikeness(Dictionary<string, double[]> colours)
    {
        // The ordinal comparison lets a pair through once and keeps a sound from meeting itself.
        // As the colours have length 1, the sum of products is the cosine between them: near 1 for
        // the same spread, near 0 when no band is shared.
        var pairs =
            from one in colours
            from other in colours
            where string.CompareOrdinal(one.Key, other.Key) < 0
            let likeness = one.Value.Zip(other.Value, (a, b) => a * b).Sum()
            orderby likeness descending
            select $"{likeness:F3}  {one.Key}, {other.Key}";
        Console.WriteLine($"\nmost alike in colour\n{string.Join('\n', pairs.Take(30))}\n");
    }

    private static void Report(Clip clip, Stopwatch watch, string? folder)
    {
        // Read before anything is measured, so that the work below does not count as rendering.
        var cost = watch.ElapsedMilliseconds;
        var samples = clip.Samples;
        // The cast matters: Math.Abs of the short -32768 would throw. Full scale gives 1, printed
        // as 0 dB, and half of it about -6. An empty clip throws here.
        var peak = samples.Max(sample => Math.Abs((int)sample)) / 32768.0;
        var mean = samples.Average(sample => (double)sample) / 32768;
        // Where the middle of the sound lies: the faster it crosses zero, the brighter it is.
        double moved = 0, size = 0;
        // Starts at 2 because a sample is compared with the one before it in the same channel, two
        // places back.
        for (var i = 2; i < samples.Length; i++)
        {
            moved += Math.Pow(samples[i] - samples[i - 2], 2);
            size += Math.Pow(samples[i], 2);
        }
        // For a sine the ratio of change to size is about 2π times frequency over rate, so this
        // gives back its frequency in Hz; near the top of the range it reads too low. The 1 avoids
        // 0 / 0 for silence.
        var bright = Math.Sqrt(moved / (size + 1)) * Clip.Rate / Math.Tau;
        Console.WriteLine($"{clip.Name,-24}{clip.Seconds,8:F2}{20 * Math.Log10(peak),7:F1}{Loudness.Measure(clip),7:F1}{mean,8:F4}{bright,8:F0}{cost,6}");
        if (folder is null)
            return;
        Directory.CreateDirectory(folder);
        using var file = new BinaryWriter(File.Create(Path.Combine(folder, clip.Name + ".wav")));
        var size16 = samples.Length * 2;
        file.Write("RIFF"u8);
        // The RIFF size leaves out its own first eight bytes: 44 bytes of header less 8 make 36,
        // plus the data.
        file.Write(36 + size16);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        // Format 1 is plain PCM, followed by two channels, the rate, the bytes per second, the
        // four bytes of a stereo frame and 16 bits a sample. BinaryWriter writes little-endian, as
        // WAV requires.
        file.Write((short)1);
        file.Write((short)2);
        file.Write(Clip.Rate);
        file.Write(Clip.Rate * 4);
        file.Write((short)4);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(size16);
        foreach (var sample in samples)
            file.Write(sample);
    }
}
