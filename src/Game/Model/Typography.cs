using System.Text;
using System.Text.RegularExpressions;

namespace Velmor.Model;

/// <summary>Texts are written with the marks of a keyboard; readers get those of a printer.</summary>
public static partial class Typography
{
    /// <summary>In the player's language.</summary>
    public static string Set(string text) => Set(text, Vars.jezik[Vars.language]);

    /// <summary>In small letters and without the marks over and through them, which nobody types who is in a hurry.</summary>
    public static string Plain(string text) => string.Concat(text.ToLowerInvariant().Select(static letter => letter switch
    {
        'č' or 'ć' => 'c',
        'đ' => 'd',
        'š' => 's',
        'ž' => 'z',
        '’' => '\'',
        _ => letter,
    }));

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
