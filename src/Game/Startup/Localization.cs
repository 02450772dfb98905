using System.Xml.Linq;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Startup;

/// <summary>Reads the texts of the player's language.</summary>
public static class Localization
{
    private const string LanguageKey = "lang";
    private const string DirectionKey = "oldLangRTL";
    private const int English = 1;

    static Localization() => GameLoop.OnReset(() => Changed = null);

    /// <summary>Texts on screen are to be written anew.</summary>
    public static event Action? Changed;

    /// <summary>Reads the stored language's table; English when there is none.</summary>
    public static void ReadXml()
    {
        Vars.oldLangRTL = StoredSettings.GetInt(DirectionKey);
        int language = StoredSettings.GetInt(LanguageKey, English);
        var table = XDocument.Parse(GameResources.Text("texts/languages.xml") ?? "<languages/>").Root!;
        if (TextsOf(table, language) is not { } texts)
        {
            Log.Warning($"There are no texts for language {language}");
            language = English;
            texts = TextsOf(table, language) ?? [];
        }

        Vars.wordDict = texts;
        Vars.language = language;
        Vars.currLangRTL = Vars.r2lLang.Contains(Vars.jezik[language]) ? 1 : 0;
        StoredSettings.Set(LanguageKey, language);
        Changed?.Invoke();
    }

    private static Dictionary<string, string>? TextsOf(XElement table, int language)
    {
        if (language <= 0 || language >= Vars.jezik.Length || table.Element(Vars.jezik[language]) is not { } section)
            return null;
        var texts = new Dictionary<string, string>();
        foreach (var text in section.Elements())
            texts[text.Name.LocalName] = text.Value;
        return texts;
    }
}
