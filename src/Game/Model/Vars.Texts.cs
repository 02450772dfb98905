using Velmor.Engine;

namespace Velmor.Model;

/// <summary>The texts of the chosen language.</summary>
public static partial class Vars
{
    public const string bnameext = "txtBuildName_";
    public const string FightGeneralText = "txtGeneralFight";
    public const string UndergroundOneAIName = "custom_fight_title_9601";
    public const string UndergroundTwoAIName = "custom_fight_title_9801";

    /// <summary>Language codes by language number.</summary>
    public static readonly string[] jezik = ["", "eng", "srb", "hrv"];

    /// <summary>The codes of languages written from right to left.</summary>
    public static readonly string[] r2lLang = ["irn"];

    public static Dictionary<string, string> wordDict { get; set; } = [];

    /// <summary>Index into <see cref="jezik"/>.</summary>
    public static int language { get; set; }

    /// <summary>1 when the current, or the previous, language is written from right to left.</summary>
    public static int currLangRTL { get; set; }
    public static int oldLangRTL { get; set; }

    /// <summary>The text of a key, or the key itself when there is none.</summary>
    public static string read_lok(string key)
    {
        if (wordDict.TryGetValue(key, out string? text))
            return text;
        Log.Error($"var: '{key}'\nThere is no such text");
        return key;
    }

    private static void ResetTexts()
    {
        wordDict = [];
        language = 1;
        currLangRTL = oldLangRTL = 0;
    }
}
