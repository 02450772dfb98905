using System.Globalization;

namespace Velmor.Rules;

/// <summary>What people write to each other. It shows as it reads: nothing in it moves other words about, or commands whatever prints it.</summary>
public static class PlainText
{
    /// <summary>Some scripts join and part their letters with two marks that do not show.</summary>
    private const string Joiners = "\u200C\u200D";

    /// <summary>Neither ends a line nor turns its direction.</summary>
    public static bool Fits(char letter) => Joiners.Contains(letter) || char.GetUnicodeCategory(letter)
        is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);

    /// <summary>Takes more than room.</summary>
    public static bool Shows(char letter) => !char.IsWhiteSpace(letter) && !Joiners.Contains(letter);

    /// <summary>What is left of it in one line.</summary>
    public static string Line(string text) => string.Concat(text.Where(Fits));
}
