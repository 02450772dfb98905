using System.Globalization;
using System.Text;

namespace Velmor.Rules;

/// <summary>What people write to each other. It shows as it reads: nothing in it moves other words about, or commands whatever prints it.</summary>
public static class PlainText
{
    /// <summary>Some scripts join and part their letters with two marks that do not show.</summary>
    private const string Joiners = "\u200C\u200D";

    /// <summary>Letters by their number, and nothing but room on the screen.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    /// <summary>As many accents as the letters of living languages carry.</summary>
    private const int MostMarks = 2;

    /// <summary>Neither ends a line nor turns its direction, nor hides.</summary>
    public static bool Fits(Rune letter) => Holds(Joiners, letter) || !Holds(Blanks, letter) && Rune.GetUnicodeCategory(letter)
        is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    /// <summary>All of it fits, some of it takes more than room, and no letter towers over the lines above.</summary>
    public static bool IsLegible(string text)
    {
        int marks = 0;
        bool shows = false;
        foreach (var letter in text.EnumerateRunes())
        {
            if (!Fits(letter) || letter == Rune.ReplacementChar)
                return false;
            if (Holds(Joiners, letter))
                continue;
            bool isMark = Rune.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;
            marks = isMark ? marks + 1 : 0;
            if (marks > MostMarks)
                return false;
            shows |= !isMark && !Rune.IsWhiteSpace(letter);
        }
        return shows;
    }

    /// <summary>What is left of it in one line.</summary>
    public static string Line(string text) => Beginning(text, text.Length);

    /// <summary>The same for somebody who has no room for all of it: the rest is not even read.</summary>
    public static string Beginning(string text, int longest)
    {
        var line = new StringBuilder();
        Span<char> letter = stackalloc char[2];
        foreach (var rune in text.EnumerateRunes())
        {
            if (line.Length + rune.Utf16SequenceLength > longest)
                break;
            if (Fits(rune))
                line.Append(letter[..rune.EncodeToUtf16(letter)]);
        }
        return line.ToString();
    }

    private static bool Holds(string letters, Rune letter) => letter.IsBmp && letters.Contains((char)letter.Value);
}
