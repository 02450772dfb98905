/*
 * Turns a chord name into semitone steps above a root and spreads them out as notes. Parse splits
 * the name into root, kind and an optional bass after the slash; the kind picks its steps from a
 * table. Voice stacks five notes from those steps, finding each with Above, and does not use the
 * bass.
 */
using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Engine.Sound.Music;

/// <summary>A chord by its usual name: "C", "Am7", "G/B".</summary>
public sealed record Chord(int Root, int Bass, int[] Intervals)
{
    private static readonly Dictionary<string, int[]> s_kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["9"] = [0, 4, 10, 14],
        ["add9"] = [0, 4, 7, 14],
        ["m9"] = [0, 3, 10, 14],
        ["sus2"] = [0, 2, 7],
        ["sus4"] = [0, 5, 7],
        ["7sus4"] = [0, 5, 7, 10],
        ["dim"] = [0, 3, 6],
        ["m7b5"] = [0, 3, 6, 10],
    };

    /// <summary>
    /// The suspended kinds give their second or fourth here, and "5", with only two steps, gives
    /// its fifth.
    /// </summary>
    public int Third => Root + (Intervals.Length > 2 ? Intervals[1] : 7);

    /// <summary>
    /// "9" and "m9" hold neither step and fall back to 7.
    /// </summary>
    public int Fifth => Root + Intervals.FirstOrDefault(step => step is 6 or 7, 7);

    public static Chord Parse(string name)
    {
        var parts = name.Split('/');
        var root = Pitch.Class(parts[0], out var length);
        if (!s_kinds.TryGetValue(parts[0][length..], out var intervals))
            throw new FormatException($"\"{name}\" is no known chord");
        // Chords of one kind share the table's array, so writing to it would change them all.
        return new Chord(root, parts.Length > 1 ? Pitch.Class(parts[1], out _) : root, intervals);
    }

    public bool Contains(int pitch) => Bass == pitch % 12 || Array.Exists(Intervals, step => (Root + step) % 12 == pitch % 12);

    /// <summary>Five notes from <paramref name="low"/> upwards, in the order that moves least from the chord before.</summary>
    public int[] Voice(int low, int[]? before)
    {
        var tones = Intervals.Select(step => (Root + step) % 12).ToArray();
        var starts = tones.Select(tone => Above(low, tone));
        // Each tone takes a turn as the lowest note. From low 60, a major chord on 0 gives 60 64
        // 67 72 76; one on 7 after it becomes 62 67 71 74 79, moving 14 semitones in all.
        return starts.Select(Stack).MinBy(voicing => before is null ? voicing[0] : voicing.Zip(before, (a, b) => Math.Abs(a - b)).Sum())!;

        int[] Stack(int lowest)
        {
            var notes = new int[5];
            notes[0] = lowest;
            for (var i = 1; i < notes.Length; i++)
                notes[i] = tones.Min(tone => Above(notes[i - 1] + 1, tone));
            return notes;
        }
    }

    /// <summary>The first note of that name at or above <paramref name="low"/>.</summary>
    public static int Above(int low, int pitchClass) => low + ((pitchClass - low) % 12 + 12) % 12;
}
