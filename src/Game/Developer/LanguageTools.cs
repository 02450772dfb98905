/*
 * Compares the language tables and lists their gaps for the developer screen. Tables reads one
 * dictionary of keys and texts per language; Missing compares the keys of all pairs, and
 * Untranslated compares the texts with the English ones. The third tool lists the words already
 * loaded in Vars instead.
 */
using System.Text;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Rules.Content;

namespace Velmor.Developer;

/// <summary>What is missing between the languages.</summary>
internal static class LanguageTools
{
    private const string Group = "Languages";

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Missing texts", static () => Findings.Show("Missing texts", Missing(Tables())));
        DeveloperScreen.Add(Group, "Untranslated texts", static () => Findings.Show("Untranslated texts", Untranslated(Tables())));
        DeveloperScreen.Add(Group, "All texts",
            static () => Findings.Show("All texts", string.Join('\n', Vars.wordDict.Select(static text => $"{text.Key}: {text.Value}"))));
    }

    /// <summary>Every key that one language has and another lacks.</summary>
    internal static string Missing(IReadOnlyDictionary<string, Dictionary<string, string>> tables)
    {
        // Each language is held against all, in both directions: if one has keys a and b and
        // another only a, one line names b. Held against itself, a language yields nothing.
        var text = new StringBuilder();
        foreach (var (language, texts) in tables)
        {
            text.Append($"Cecking tags in {language}...{texts.Count}\n");
            foreach (var (other, others) in tables)
            {
                foreach (string key in texts.Keys.Where(key => !others.ContainsKey(key)))
                    text.Append($"{language.ToUpperInvariant()} to {other.ToUpperInvariant()} missing tag in languages: {key}\n");
            }
        }
        return text.ToString();
    }

    /// <summary>Sentences that read in another language as they do in English.</summary>
    private static string Untranslated(Dictionary<string, Dictionary<string, string>> tables)
    {
        // The second entry of the language list is taken as English, so the order of that list
        // matters here.
        var english = tables[Vars.jezik[1]];
        // The English table is left out by reference. Only texts with a space count, since single
        // words are often rightly the same: an equal "OK" passes, an equal "Play now" is listed. A
        // key that English lacks gives null and never matches.
        var same = from language in tables
                   where language.Value != english
                   from text in language.Value
                   where text.Value.Contains(' ') && english.GetValueOrDefault(text.Key) == text.Value
                   select $"{language.Key} {text.Key}: {text.Value}";
        // What is written from the right has letters of its own.
        var latin = from language in Vars.r2lLang
                    from text in LanguageTable.Read(GameResources.Folder, language)
                    where text.Text.Any(char.IsAsciiLetter)
                    select $"{language} {text.Key}: {text.Text}";
        // Both findings are counted together, so a text that meets both conditions appears twice.
        string[] all = [.. same, .. latin];
        return $"{all.Length} tag/s contain English chracters: \n{string.Join('\n', all)}";
    }

    /// <summary>
    /// Empty language names are skipped. Of entries with the same key the first one stays; without
    /// DistinctBy a repeated key would make ToDictionary throw.
    /// </summary>
    private static Dictionary<string, Dictionary<string, string>> Tables() => Vars.jezik.Where(static language => language.Length > 0)
        .ToDictionary(static language => language, static language => LanguageTable.Read(GameResources.Folder, language)
            .DistinctBy(static text => text.Key).ToDictionary(static text => text.Key, static text => text.Text));
}
