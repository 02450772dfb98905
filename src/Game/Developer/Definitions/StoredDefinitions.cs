using System.Security.Cryptography;
using System.Text;
using Velmor.Engine;

namespace Velmor.Developer;

/// <summary>Copies of the definitions on this device, with a fingerprint each by which they could be compared with a server's.</summary>
internal static class StoredDefinitions
{
    // One text in a binary record: a header, the text as object 1, the end.
    private const byte TextFollows = 6, End = 11;
    private static readonly byte[] s_header = [0, 1, 0, 0, 0, 255, 255, 255, 255, 1, 0, 0, 0, 0, 0, 0, 0];

    /// <summary>What a copy is called, and the file that it is made of.</summary>
    private static readonly (string Name, string File)[] s_kinds =
    [
        ("ItemObjects", "items"), ("Quests", "quests"), ("Units", "units"), ("Buildings", "buildings"), ("Skills", "skills"), ("Recepies", "recipes"),
        ("Spells", "spells"), ("SlotsForBuildings", "slots"), ("Tech", "techs"), ("Fights", "fights"), ("DailyEvent", "daily_events"),
    ];

    /// <returns>A line a kind: name, fingerprint.</returns>
    public static string Refresh()
    {
        var lines = new StringBuilder();
        foreach (var (name, file) in s_kinds)
        {
            string text = GameResources.Text($"definitions/{file}.json") ?? "";
            Findings.Keep(FileOf(name), Record(text));
            lines.Append($"{name}: {Hash(text)}\n");
        }
        return lines.ToString();
    }

    /// <returns>How many there were.</returns>
    public static int Delete() => s_kinds.Count(static kind => Findings.Delete(FileOf(kind.Name)));

    /// <returns>A line a kind: its copy's fingerprint, and whether the game has gone on since.</returns>
    public static string Compare() => string.Concat(s_kinds.Select(static kind =>
    {
        if (Findings.StoredBytes(FileOf(kind.Name)) is not { } record || Read(record) is not { } copy)
            return $"{kind.Name}: no copy\n";
        return $"{kind.Name}: {Hash(copy)}{(copy == GameResources.Text($"definitions/{kind.File}.json") ? "" : ", the game has others")}\n";
    }));

    /// <returns>Null for what is no such record.</returns>
    internal static string? Read(byte[] record)
    {
        try
        {
            using var reader = new BinaryReader(new MemoryStream(record), Encoding.UTF8);
            bool isOurs = reader.ReadBytes(s_header.Length).AsSpan().SequenceEqual(s_header) && reader.ReadByte() == TextFollows && reader.ReadInt32() == 1;
            return isOurs && reader.ReadString() is var text && reader.ReadByte() == End ? text : null;
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            Log.Error(error, "Failed to deserialize");
            return null;
        }
    }

    private static string FileOf(string name) => $"MetaData/{name}.json";

    private static string Hash(string text) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    internal static byte[] Record(string text)
    {
        using var record = new MemoryStream();
        using var writer = new BinaryWriter(record, Encoding.UTF8);
        writer.Write(s_header);
        writer.Write(TextFollows);
        writer.Write(1);
        writer.Write(text);
        writer.Write(End);
        writer.Flush();
        return record.ToArray();
    }
}
