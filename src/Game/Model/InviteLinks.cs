namespace Velmor.Model;

/// <summary>Keeps what a player has typed from becoming a part of the link that carries it.</summary>
public static class InviteLinks
{
    private const string Special = "%&=?#+";

    public static string Escape(string value) =>
        string.Concat(value.Select(static letter => Special.Contains(letter) ? $"%{(int)letter:X2}" : $"{letter}"));

    public static string Unescape(string value) => Uri.UnescapeDataString(value);

    /// <summary>"&amp;key=value" for each entry, in their order.</summary>
    public static string Write(IEnumerable<KeyValuePair<string, string>> entries) =>
        string.Concat(entries.Select(static entry => $"&{entry.Key}={Escape(entry.Value)}"));
}
