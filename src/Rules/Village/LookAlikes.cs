using System.Globalization;
using System.Text;

namespace Velmor.Rules.Village;

/// <summary>
/// Reads a name as a hurried eye does: without case, accents and signs, and with one letter for all that look like it.
/// The runtime's own normalisation needs language data that the game does without.
/// </summary>
internal static class LookAlikes
{
    /// <summary>What is below the accents of three blocks of Latin letters, each from its first letter on.</summary>
    private static readonly (int First, string Bare)[] s_accented =
    [
        (0xC0, "AAAAAA.CEEEEIIII.NOOOOO.OUUUUY..AAAAAA.CEEEEIIII.NOOOOO.OUUUUY.Y"
            + "AAAAAACCCCCCCCDDDDEEEEEEEEEEGGGGGGGGHHHHIIIIIIIIII..JJKK.LLLLLLL"
            + "LLLNNNNNN.NNOOOOOO..RRRRRRSSSSSSSSTTTTTTUUUUUUUUUUUUWWYYYZZZZZZS"),
        (0x1CD, "AAIIOOUUUUUUUUUU.AAAA....GGKKOOOO..J...GG..NNAA....AAAAEEEEIIIIOOOORRRRUUUUSSTT..HH......AAEEOOOOOOOOYY"),
        (0x1E00, "AABBBBBBCCDDDDDDDDDDEEEEEEEEEEFFGGHHHHHHHHHHIIIIKKKKKKLLLLLLLLMMMMMMNNNNNNNNOOOOOOOOPPPPRRRRRRRRSSSSSSSSSSTTTTTTTTUUUUUUUUUUVVVV"
            + "WWWWWWWWWWXXXXYYZZZZZZHTWY.S....AAAAAAAAAAAAAAAAAAAAAAAAEEEEEEEEEEEEEEEEIIIIOOOOOOOOOOOOOOOOOOOOOOOOUUUUUUUUUUUUUUYYYYYYYY......"),
    ];

    /// <summary>Each group looks like its first letter.</summary>
    private static readonly Dictionary<Rune, char> s_twins = ((string[])
    [
        "AАаΑαɑᴀ", "BВвΒβЬьʙ", "CСсϹϲᴄ", "DԁԀᴅ", "EЕеЁёЀѐΕεᴇ", "GԌԍɡɢ", "HНнΗҺһʜ", "JЈјϳᴊ", "KКкΚκЌќᴋ",
        "LI1|ІіЇїΙιӀӏɪʟ", "MМмΜᴍ", "NΝηпɴ", "O0ОоΟοσօᴏ", "PРрΡρᴘ", "QԚԛ", "RгʀƦ", "SЅѕꜱ", "TТтΤτᴛ", "UυսᴜՍ", "VѴѵνᴠ",
        "WԜԝωᴡ", "XХхΧχ", "YУуΥγҮүʏ", "ZΖᴢ",
    ]).SelectMany(static group => group.EnumerateRunes().Skip(1).Select(twin => (twin, group[0]))).ToDictionary();

    public static string LettersOf(string name)
    {
        var letters = new StringBuilder();
        foreach (var rune in name.EnumerateRunes())
        {
            var letter = Bare(rune);
            if (s_twins.TryGetValue(letter, out char twin) || s_twins.TryGetValue(letter = Rune.ToUpperInvariant(letter), out twin))
                letters.Append(twin);
            else if (Rune.IsLetterOrDigit(letter) && PlainText.Fits(letter))
                letters.Append(letter.ToString());
        }
        return $"{letters}";
    }

    /// <summary>The plain letter or digit of an accented, wide, circled or mathematical one.</summary>
    private static Rune Bare(Rune letter)
    {
        int code = letter.Value;
        if (Rune.GetUnicodeCategory(letter) is UnicodeCategory.DecimalDigitNumber or UnicodeCategory.OtherNumber
            && Rune.GetNumericValue(letter) is >= 0 and <= 9 and var digit && double.IsInteger(digit))
        {
            return new('0' + (int)digit);
        }
        foreach (var (first, bare) in s_accented)
        {
            if (code >= first && code < first + bare.Length && bare[code - first] != '.')
                return new(bare[code - first]);
        }
        return code switch
        {
            >= 0xFF01 and <= 0xFF5E => new(code - 0xFF01 + '!'),
            >= 0x24B6 and <= 0x24E9 => new('A' + (code - 0x24B6) % 26),
            >= 0x1D400 and <= 0x1D6A3 => new('A' + (code - 0x1D400) % 26),
            _ => letter,
        };
    }
}
