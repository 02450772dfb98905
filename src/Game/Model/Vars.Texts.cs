using Velmor.Engine;

namespace Velmor.Model;

/// <summary>The texts of the chosen language.</summary>
public static partial class Vars
{
    public const string defaultFont = "Montserrat-Black SDF";
    public const string defaultFontMat = "Montserrat-Black Atlas Material";
    public const string defaultFontMat_00 = "Montserrat-Black_00";
    public const string defaultFontMat_01 = "Montserrat-Black_01";
    public const string defaultFontMat_02 = "Montserrat-Black_02";
    public const string irnFont = "Quadon_Soltan_Bold SDF";
    public const string irnFontMat = "Quadon_Soltan_Bold SDF";
    public const string irnFontMat_00 = "Quadon_Soltan_Bold SDF_00";
    public const string irnFontMat_01 = "Quadon_Soltan_Bold SDF_01";
    public const string irnFontMat_02 = "Quadon_Soltan_Bold SDF_02";

    /// <summary>Language codes by language number.</summary>
    public static readonly string[] jezik = ["", "eng", "srb", "hrv"];

    /// <summary>The codes of languages written from right to left.</summary>
    public static readonly string[] r2lLang = ["irn"];

    public static Dictionary<string, string> wordDict { get; set; } = [];

    /// <summary>The loaded language table, row by row.</summary>
    public static List<List<string>> word { get; set; } = [];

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
        word = [];
        language = 1;
        currLangRTL = oldLangRTL = 0;
    }
}
