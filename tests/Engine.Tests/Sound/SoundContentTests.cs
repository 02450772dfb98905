/*
 * Measures the sounds, instruments and scores that the game ships with, all read through one
 * shared library. Sounds and passages are checked by their samples, instruments by comparing a
 * played note with itself a few waves later, and scores by laying their tunes over their chords
 * and by walking through an hour of sections. Several tests gather their faults in a list and
 * assert that it is empty at the end, so one run names every sound or note that needs work. Random
 * generators get fixed seeds, which makes a failure repeatable.
 */
using Velmor.Engine.Sound;
using Velmor.Engine.Sound.Music;
using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Engine.Tests.Sound;

/// <summary>Ears for the authored sounds and music: what can be measured about them must be right.</summary>
public class SoundContentTests
{
    private static readonly SoundLibrary s_library = new(GameResources.Folder);

    [Fact]
    public async Task All_sounds_are_equally_loud_and_clean()
    {
        var faults = new List<string>();
        Assert.NotEmpty(s_library.Names);
        foreach (var clip in await Task.WhenAll(s_library.Names.Select(name => s_library.Get(name))))
        {
            var samples = clip.Samples;
            // The cast to int comes first, because Math.Abs throws for the lowest short.
            var peak = samples.Max(sample => Math.Abs((int)sample));
            var loudness = Loudness.Measure(clip);
            var mean = samples.Average(sample => (double)sample);
            // A value that is not a number fails this pattern as well, so a loudness that cannot
            // be measured is reported too.
            Check(loudness is > -36 and < -12, $"loudness {loudness:F1}");
            Check(peak is > 500 and < 31500, $"peak {peak}");
            Check(Math.Abs(mean) < 20, $"offset {mean:F0}");
            Check(clip.Seconds < 20, $"{clip.Seconds:F1} s");
            // The second to last sample is the last one on the left, so left is compared with
            // left. The allowed jump grows with the peak, since a step that is lost in a loud
            // sound is plain in a soft one.
            Check(Math.Abs(samples[0] - samples[^2]) < peak / 4, "a click where it ends or starts again");

            void Check(bool good, string fault)
            {
                if (!good)
                    faults.Add($"{clip.Name}: {fault}");
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Pitched_instruments_are_in_tune()
    {
        string[] pitched =
        [
            "ukulele", "guitar", "harp", "kalimba", "marimba", "musicbox", "steeldrum", "flute", "whistle", "clarinet", "accordion", "strings",
            "staccato", "pad", "horn", "brass", "bass", "deepbass",
        ];
        var faults = new List<string>();
        foreach (var name in pitched)
        {
            // The pitches lie an octave (12 half tones) apart, so an instrument is tested low and
            // high.
            foreach (var pitch in new[] { 45, 57, 69, 81 })
            {
                var canvas = new Canvas(Clip.Rate);
                Synthesizer.Play(canvas, s_library.Instruments[name], new Note(0, 0.9, pitch), new Random(1));
                // The first 9600 samples are left out, so that the onset of the note does not blur
                // the measurement.
                var cents = Deviation(canvas.Left.AsSpan(9600, 24000), pitch);
                if (Math.Abs(cents) > 8)
                    faults.Add($"{name} {pitch}: {cents:F0} cents");
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void Tunes_fit_their_chords()
    {
        var faults = new List<string>();
        Assert.NotEmpty(s_library.MusicNames);
        foreach (var name in s_library.MusicNames)
        {
            var score = s_library.FindScore(name)!;
            var arranger = new Arranger(score, new Random(1));
            // A bar counts 2 * half eighths. With 4 beats that is 8: a note that starts at 12 lies
            // in the second bar at eighth 4, and where that bar has two chords, 4 * 2 / 8 = 1
            // picks the second. Notes at 0 and 4 must belong to the chord, as must those three
            // eighths long or longer.
            var half = score.Beats;
            foreach (var (sectionName, section) in score.Sections)
            {
                // A section that names an unknown follower would lead the music nowhere, so each
                // name must be a section of the same score.
                Assert.All(section.Next, next => Assert.Contains(next, score.Sections.Keys));
                var bars = section.Chords.Split('|')
                    .Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Chord.Parse).ToArray()).ToArray();
                // Other players are left out, as the test concerns the written tunes.
                var tunes = section.Parts.Where(part => score.Players[part.Key].Plays == Plays.Tune).SelectMany(part => part.Value);
                foreach (var note in tunes.SelectMany(tune => arranger.Tune(tune, bars.Length)))
                {
                    var bar = (int)(note.Start / (2 * half));
                    var within = note.Start - bar * 2 * half;
                    var chord = bars[bar][(int)(within * bars[bar].Length / (2 * half))];
                    // A short note between the beats may pass by; one that is leant on may not.
                    if ((within % half == 0 || note.Length >= 3) && !chord.Contains((int)note.Pitch))
                        faults.Add($"{name} {sectionName}, bar {bar + 1}, eighth {within}: {note.Pitch}");
                }
            }
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void No_passage_wears_out_within_an_hour()
    {
        foreach (var name in s_library.MusicNames)
        {
            var score = s_library.FindScore(name)!;
            // The ear gets a minute's rest after each ten.
            var music = score.Sections.Values.Any(section => section.MayPause) ? 3600 * 10 / 11 : 3600;
            for (var seed = 0; seed < 20; seed++)
            {
                // The walk chooses the sections and the arranger knows how long they last. Each
                // has its own generator, so neither uses up the other's numbers.
                var (walk, arranger) = (new Walk(score, new Random(seed)), new Arranger(score, new Random(seed)));
                var heard = new Dictionary<string, int>();
                for (var seconds = 0.0; seconds < music;)
                {
                    var section = walk.Next();
                    heard[section] = heard.GetValueOrDefault(section) + 1;
                    seconds += arranger.Length(score.Sections[section]);
                }
                // Goes through the sections of the score, not those heard: one that never came
                // counts as 0 and fails the lower limit.
                Assert.All(score.Sections.Keys, section => Assert.InRange(heard.GetValueOrDefault(section), 5, 25));
            }
        }
    }

    [Fact]
    public async Task Music_stays_at_one_loudness_and_is_never_twice_the_same()
    {
        Assert.NotEmpty(s_library.MusicNames);
        var all = await Task.WhenAll(s_library.MusicNames.Select(name => Task.Run(() =>
        {
            var performance = new Performance(s_library.FindScore(name)!, s_library.Instruments, 5);
            // ToList renders the passages inside the task and once only. Left lazy, they would be
            // rendered anew at each of the checks below, and differently, as the performance moves
            // on with each call.
            return Enumerable.Range(0, 3).Select(_ => performance.Next()).ToList();
        })));
        foreach (var passages in all)
        {
            Assert.All(passages, passage => Assert.InRange(Loudness.Measure(passage.Clip, 5), -34, -24));
            Assert.All(passages, passage => Assert.InRange(passage.Clip.Samples.Max(sample => Math.Abs((int)sample)), 3000, 26000));
            // The sum over the first 200000 samples serves as a fingerprint. It is added up as
            // long, because at full level it could reach about 6.5 billion, too much for an int.
            Assert.Distinct(passages.Select(passage => passage.Clip.Samples.Take(200000).Sum(sample => (long)Math.Abs((int)sample))));
        }
    }

    /// <summary>Compares the sound with itself one wave later, for lengths around the right one.</summary>
    private static double Deviation(ReadOnlySpan<float> sound, int pitch)
    {
        var (best, cents) = (double.MinValue, 0.0);
        // Eight waves apart, a few cents are already several samples.
        for (var try_ = -40; try_ <= 40; try_ += 2)
        {
            // The distance at which eight waves of the tried pitch have passed. At a distance of
            // 800 samples, 2 cents shift it by about 0.9 of a sample, hence the interpolation
            // between two samples below.
            var lag = 8 * Clip.Rate / Synthesizer.Hertz(pitch + try_ / 100.0);
            var whole = (int)lag;
            var rest = lag - whole;
            double match = 0, size = 0;
            for (var i = 0; i + whole + 1 < sound.Length; i += 2)
            {
                var later = sound[i + whole] * (1 - rest) + sound[i + whole + 1] * rest;
                match += sound[i] * later;
                size += later * later;
            }
            // Dividing by the size of the later stretch keeps a louder stretch from winning by
            // loudness alone, and the tiny addend avoids a division by zero. Silence scores 0
            // throughout, so the first try stays the best, and its -40 cents are reported as a
            // fault.
            var score = match / Math.Sqrt(size + 1e-9);
            if (score > best)
                (best, cents) = (score, try_);
        }
        return cents;
    }
}
