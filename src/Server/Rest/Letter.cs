using System.Net;
using System.Text.Json;
using Velmor.Rules;
using Velmor.Server.Storage;

namespace Velmor.Server.Rest;

/// <summary>What a player wrote by hand.</summary>
/// <param name="Name">What he calls himself.</param>
/// <param name="Picture">A PNG of what the player saw, or nothing.</param>
internal sealed record Letter(string Name, string Address, string Text, string Device, byte[]? Picture)
{
    private const string Bug = "SENDBUG_";

    /// <summary>Ten times what the game lets anybody write.</summary>
    private const int LongestText = 20000, LongestLine = 200;

    /// <summary>Who was signed in when he wrote it; the letter itself may name anybody.</summary>
    public PublicRecord? Sender { get; init; }

    private static ReadOnlySpan<byte> Png => [0x89, (byte)'P', (byte)'N', (byte)'G'];

    /// <summary>Not a report that the game sent by itself.</summary>
    public static bool Is(JsonElement report) => IsToSupport(report, out _) || Member(report, "email").StartsWith(Bug, StringComparison.Ordinal);

    // The tag where an address would be says what kind of report it is; the letter itself is written like a form of the web.
    public static Letter Read(JsonElement report) => IsToSupport(report, out var support)
        ? Read(support, Member(support, "text"), Member(support, "email"), picture: null)
        : Read(report, WebUtility.UrlDecode(Member(report, "text")), Member(report, "email"), PictureOf(Member(report, "image")));

    private static bool IsToSupport(JsonElement report, out JsonElement support) =>
        report.TryFind("params", out support) && support.ValueKind == JsonValueKind.Object;

    private static Letter Read(JsonElement report, string text, string address, byte[]? picture) => new(
        Line(Member(report, "name")), Line(address), Cut(string.Join('\n', text.Split('\n').Select(PlainText.Line)), LongestText),
        Line(Member(report, "device")), picture);

    private static string Line(string text) => PlainText.Beginning(text, LongestLine);

    private static string Cut(string text, int length) => text.Length <= length ? text : text[..length];

    private static string Member(JsonElement report, string member)
    {
        if (!report.TryFind(member, out var value) || value.ValueKind != JsonValueKind.String)
            return "";
        try
        {
            return value.GetString()!;
        }
        catch (InvalidOperationException)
        {
            // Half a character, as a cut text may end with.
            return value.GetRawText();
        }
    }

    private static byte[]? PictureOf(string image)
    {
        try
        {
            byte[] picture = Convert.FromBase64String(image[(image.IndexOf(',') + 1)..]);
            return picture.AsSpan().StartsWith(Png) ? picture : null;
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
