using System.Globalization;

namespace Velmor.Engine.Sound.Synthesis;

/// <summary>Note names: a letter, # or b, an octave. "A4" is 69, "C4" is 60.</summary>
public static class Pitch
{
    private const string Letters = "C D EF G A B";

    /// <summary>0 to 11 for a name without octave; how many characters it took.</summary>
    public static int Class(ReadOnlySpan<char> name, out int length)
    {
        var tone = name.IsEmpty || name[0] == ' ' ? -1 : Letters.IndexOf(name[0]);
        if (tone < 0)
            throw new FormatException($"\"{name}\" does not start with a note");
        length = 1;
        for (; length < name.Length && name[length] is '#' or 'b'; length++)
            tone += name[length] == '#' ? 1 : -1;
        return (tone + 12) % 12;
    }

    public static int Parse(ReadOnlySpan<char> name)
    {
        var tone = Class(name, out var length);
        if (!int.TryParse(name[length..], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var octave))
            throw new FormatException($"\"{name}\" is no note such as C4 or F#3");
        return tone + 12 * (octave + 1);
    }
}
