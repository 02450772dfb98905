using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Content;

namespace Velmor.Startup;

/// <summary>Reads the texts of the player's language.</summary>
public static class Localization
{
    internal const string LanguageKey = "lang";
    internal const string DirectionKey = "oldLangRTL";
    private const int English = 1;

    static Localization() => GameLoop.OnReset(() => Changed = null);

    /// <summary>Texts were replaced. Those that stand on the screen as they came from the table are new already; composed ones are not.</summary>
    public static event Action? Changed;

    /// <summary>Numbers of the languages that have texts.</summary>
    public static IEnumerable<int> Offered => Enumerable.Range(1, Vars.jezik.Length - 1).Where(HasTexts);

    /// <summary>Stores the language that the texts will be read in.</summary>
    /// <param name="codeOrNumber">"hrv" or "3".</param>
    /// <exception cref="PlatformException">There are no texts for it.</exception>
    public static void Choose(string codeOrNumber)
    {
        int language = Offered.FirstOrDefault(number =>
            codeOrNumber == $"{number}" || codeOrNumber.Equals(Vars.jezik[number], StringComparison.OrdinalIgnoreCase));
        if (language == 0)
        {
            string offered = string.Join(", ", Offered.Select(number => $"{Vars.jezik[number]} ({number})"));
            throw new PlatformException($"There is no language {codeOrNumber}. There are: {offered}.");
        }
        StoredSettings.Set(LanguageKey, language);
    }

    public static void ChangeLanguage(int language)
    {
        StoredSettings.Set(LanguageKey, language);
        ReadXml();
    }

    /// <summary>Reads the stored language's texts; English when there are none, also for single ones.</summary>
    /// <exception cref="InvalidDataException">A file of texts is broken; the message names the line.</exception>
    public static void ReadXml()
    {
        int language = StoredSettings.GetInt(LanguageKey, English);
        if (language <= 0 || language >= Vars.jezik.Length || !HasTexts(language))
        {
            Log.Warning($"There are no texts for language {language}");
            language = English;
        }

        bool isRightToLeft = Vars.r2lLang.Contains(Vars.jezik[language]);
        var former = Vars.wordDict;
        var texts = new Dictionary<string, string>();
        foreach (string code in new[] { English, language }.Distinct().Select(static number => Vars.jezik[number]))
        {
            foreach (var (_, key, text) in LanguageTable.Read(GameResources.Folder, code))
                texts[key] = isRightToLeft ? WithEasternDigits(text) : Typography.Set(text, code);
        }
        // What is the same in both languages stays the same object, by which it is found on the screen.
        foreach (var (key, text) in former)
        {
            if (texts.TryGetValue(key, out string? now) && now == text)
                texts[key] = text;
        }

        Vars.oldLangRTL = StoredSettings.GetInt(DirectionKey);
        Vars.wordDict = texts;
        Vars.language = language;
        Vars.currLangRTL = isRightToLeft ? 1 : 0;
        StoredSettings.Set(LanguageKey, language);
        StoredSettings.Set(DirectionKey, Vars.currLangRTL);
        UiDirection.IsRightToLeft = isRightToLeft;
        Amounts.DecimalPoint = texts["txtDecimalPoint"];
        Engine.Ui.Art.LevelSign = texts["txtLevelSign"];
        Replace(former);
        Changed?.Invoke();
    }

    /// <summary>
    /// Finds the table's texts on the screen by the very string objects that the table gave out, so that nothing else
    /// is touched that happens to read the same, such as a player's name.
    /// </summary>
    private static void Replace(Dictionary<string, string> former)
    {
        var keys = new Dictionary<string, string>(ReferenceEqualityComparer.Instance);
        foreach (var (key, text) in former)
            keys[text] = key;
        foreach (var widget in SceneManager.Roots.SelectMany(root => root.SelfAndDescendants()).OfType<Widget>())
        {
            if (widget is Label label && keys.TryGetValue(label.Text, out string? key))
                label.Text = Vars.read_lok(key);
            if (widget.Tip is { } tip && keys.TryGetValue(tip, out key))
                widget.Tip = Vars.read_lok(key);
        }
    }

    private static bool HasTexts(int language) => LanguageTable.Exists(GameResources.Folder, Vars.jezik[language]);

    /// <summary>Letters are joined and ordered where text is drawn; only the digits differ here.</summary>
    private static string WithEasternDigits(string text) => string.Create(text.Length, text, static (target, source) =>
    {
        bool inMark = false;
        for (int i = 0; i < source.Length; i++)
        {
            // Colours, sizes and places for values are no text.
            inMark = source[i] is '<' or '{' || (inMark && source[i] is not ('>' or '}'));
            target[i] = char.IsAsciiDigit(source[i]) && !inMark ? (char)(source[i] - '0' + '\u06F0') : source[i];
        }
    });
}
