using System.Text;

namespace Velmor.Model;

/// <summary>Texts are written with the marks of a keyboard; readers get those of a printer.</summary>
public static class Typography
{
    /// <summary>In the player's language.</summary>
    public static string Set(string text) => Set(text, Vars.jezik[Vars.language]);

    /// <param name="language">Code of the text's language: English quotations begin above the line, others below it.</param>
    public static string Set(string text, string language)
    {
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
}
