/*
 * Writes out a section as timed notes with their instruments. Arrange picks a version of a part,
 * lets Tune or Pattern read its text into notes measured in eighths, and passes these through
 * Humanize, which turns them into seconds and adds small random shifts. Notes come lazily, so
 * malformed text throws only while they are enumerated. The last version chosen for a part is
 * remembered between calls, so one instance should arrange a whole piece.
 */
using System.Globalization;
using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Engine.Sound.Music;

/// <summary>Turns a section of a score into notes, a little differently each time.</summary>
internal sealed class Arranger(Score score, Random random)
{
    private readonly Dictionary<string, string> _lastVersions = [];
    private double Eighth => 30 / score.Tempo;

    /// <summary>
    /// Eight bars of 4 beats at tempo 120 last 8 * 8 * 0.25 = 16 seconds; echoes can start beyond
    /// that.
    /// </summary>
    public double Length(Section section) => Bars(section.Chords).Length * score.Beats * 2 * Eighth;

    public IEnumerable<(string Instrument, Note Note)> Arrange(Section section)
    {
        var chords = Bars(section.Chords).Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Chord.Parse).ToArray()).ToArray();
        foreach (var (name, versions) in section.Parts.Concat(score.Accompaniment.Where(part => !section.Parts.ContainsKey(part.Key))))
        {
            // A section's part replaces the accompaniment of the same name, so an empty one
            // silences that player for the section.
            if (versions.Length == 0)
                continue;
            if (!score.Players.TryGetValue(name, out var player))
                throw new FormatException($"there is no player {name}");
            var absent = random.NextDouble() >= player.Chance;
            var version = Choose(name, versions);
            var instrument = player.Instruments[random.Next(player.Instruments.Length)];
            // Left only now, so that a player who sits out has still moved on to another version.
            if (absent)
                continue;
            var notes = player.Plays == Plays.Tune ? Tune(version, chords.Length) : Pattern(player, version, chords);
            foreach (var note in notes)
            {
                var played = Humanize(note, player);
                yield return (instrument, played);
                for (var echo = 1; player.Echo > 0 && echo <= 2; echo++)
                {
                    // With Echo 0.5 the repeats come 3 and 6 eighths later, at 0.5 and 0.25 of the
                    // loudness.
                    yield return (instrument, played with
                    {
                        Start = played.Start + echo * 3 * Eighth,
                        Loudness = played.Loudness * Math.Pow(player.Echo, echo),
                        Pan = echo % 2 == 1 ? 0.6 : -0.6,
                        Reverb = played.Reverb * 1.5,
                    });
                }
            }
        }
    }

    /// <summary>Notes with their place and length in eighths, checked bar by bar.</summary>
    internal IEnumerable<Note> Tune(string text, int bars)
    {
        var written = Bars(text);
        if (written.Length != bars)
            throw new FormatException($"the tune has {written.Length} bars, its chords have {bars}: {text}");
        for (var bar = 0; bar < bars; bar++)
        {
            var at = 0.0;
            foreach (var word in written[bar].Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var parts = word.Split(':');
                var length = parts.Length > 1 ? double.Parse(parts[1], CultureInfo.InvariantCulture) : 1;
                if (parts[0] != "-")
                    yield return new Note(bar * score.Beats * 2 + at, length, Pitch.Parse(parts[0]), at == 0 ? 1.08 : 0.95);
                at += length;
            }
            // The tolerance lets written fractions pass: three notes of 0.6667 add up to 2.0001.
            if (Math.Abs(at - score.Beats * 2) > 0.001)
                throw new FormatException($"a bar has {at} eighths, not {score.Beats * 2}: {written[bar]}");
        }
    }

    /// <summary>
    /// Empty bars are kept and counted, so a bar line at the end adds one.
    /// </summary>
    private static string[] Bars(string text) => text.Split('|', StringSplitOptions.TrimEntries);

    /// <summary>
    /// The first arm precedes the symbols, so a rhythm player strikes its low pitch whatever the
    /// symbol.
    /// </summary>
    private static IEnumerable<int> Chosen(char symbol, Player player, Chord chord, int[] voicing, int low) => symbol switch
    {
        _ when player.Plays == Plays.Rhythm => [low],
        'x' or 'X' => voicing.Take(4),
        'r' => [Chord.Above(low, chord.Bass)],
        't' => [Chord.Above(low, chord.Third % 12)],
        'q' => [Chord.Above(low, chord.Fifth % 12)],
        'o' => [Chord.Above(low, chord.Bass) + 12],
        >= '1' and <= '5' => [voicing[symbol - '1']],
        _ => throw new FormatException($"'{symbol}' means nothing in a pattern"),
    };

    private IEnumerable<Note> Pattern(Player player, string text, Chord[][] chords)
    {
        var patterns = Bars(text).Select(bar => bar.Replace(" ", "")).ToArray();
        var low = Pitch.Parse(player.Low);
        int[]? voicing = null;
        Chord? current = null;
        for (var bar = 0; bar < chords.Length; bar++)
        {
            var pattern = patterns[bar % patterns.Length];
            // The number of symbols divides the bar: 16 of them in 4 beats last half an eighth
            // each.
            var step = score.Beats * 2.0 / pattern.Length;
            for (var i = 0; i < pattern.Length; i++)
            {
                // Chords share the bar evenly: with 2 chords and 8 symbols, steps 0 to 3 take the
                // first.
                var chord = chords[bar][i * chords[bar].Length / pattern.Length];
                if (chord != current || voicing is null)
                    (current, voicing) = (chord, chord.Voice(low, voicing));
                // A dash was already counted into the note before it; at the start of a bar it is
                // silent, as notes do not hold across.
                if (pattern[i] is '.' or '-')
                    continue;
                var held = 1;
                while (i + held < pattern.Length && pattern[i + held] == '-')
                    held++;
                var loudness = pattern[i] == 'X' ? 1.3 : i == 0 ? 1.05 : 0.9;
                // Strum is in seconds and divided by Eighth to match the note's unit: at 0.02,
                // four pitches on a beat start 0, 0.02, 0.04 and 0.06 seconds late.
                var order = 0;
                foreach (var pitch in Chosen(pattern[i], player, chord, voicing, low))
                {
                    // A hand that comes back up meets the highest string first.
                    var strum = (i * step % 2 == 0 ? order : 3 - order) * player.Strum / Eighth;
                    yield return new Note(bar * score.Beats * 2 + i * step + (player.Strum > 0 ? strum : 0), held * step, pitch, loudness);
                    order++;
                }
            }
        }
    }

    private Note Humanize(Note note, Player player)
    {
        var start = note.Start;
        // Swing delays the second eighth of a beat, less towards its end, so notes keep their
        // order: at 0.3, 1 becomes 1.3 and 1.5 becomes 1.65.
        if (Math.Floor(start) % 2 == 1)
            start += score.Swing * (1 - (start - Math.Floor(start)));
        return note with
        {
            Start = Math.Max(0, start * Eighth + (random.NextDouble() - 0.5) * 0.012),
            Length = note.Length * Eighth * 0.95,
            Loudness = note.Loudness * player.Volume * (0.92 + random.NextDouble() * 0.16),
            Pan = player.Pan,
            Reverb = player.Reverb,
        };
    }

    private string Choose(string player, string[] versions)
    {
        var last = _lastVersions.GetValueOrDefault(player);
        // Nothing is left when the only version was also the last; it is then repeated.
        var fresh = versions.Where(version => version != last).ToArray();
        return _lastVersions[player] = fresh.Length > 0 ? fresh[random.Next(fresh.Length)] : versions[0];
    }
}
