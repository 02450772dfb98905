using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Velmor.Model;

/// <summary>Texts are written with the marks of a keyboard; readers get those of a printer.</summary>
public static partial class Typography
{
    /// <summary>In the player's language.</summary>
    public static string Set(string text) => Set(text, Vars.jezik[Vars.language]);

    /// <summary>Without the marks over and through letters, which nobody types who is in a hurry.</summary>
    public static string Plain(string text) => string.Concat(text.Normalize(NormalizationForm.FormD)
        .Where(static letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark)
        .Select(static letter => letter switch { 'đ' => 'd', 'Đ' => 'D', '’' => '\'', _ => letter }));

    /// <param name="language">Code of the text's language: English quotations begin above the line, others below it.</param>
    public static string Set(string text, string language)
    {
        text = LastNumber.Replace(text, "\u00a0");
        if (text.IndexOfAny(['\'', '"', '.']) < 0)
            return text;
        var set = new StringBuilder(text).Replace('\'', '’').Replace("...", "…");
        bool isOpen = false;
        for (int i = 0; i < set.Length; i++)
        {
            if (set[i] != '"')
                continue;
            isOpen = !isOpen;
            set[i] = !isOpen ? '”' : language == "eng" ? '“' : '„';
        }
        return set.ToString();
    }

    /// <summary>The gap before a number that ends a sentence, as in "to level 2.": it must not stand alone on the last line.</summary>
    [GeneratedRegex(@"(?<=\p{L}) (?=\d{1,3}(?:[.!?]|$))")]
    private static partial Regex LastNumber { get; }
}
