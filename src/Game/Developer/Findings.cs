using System.Text;
using System.Text.Json;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;
using Velmor.Net;

namespace Velmor.Developer;

/// <summary>What a tool found out: in the log, on the clipboard and in a window.</summary>
internal sealed class Findings : Panel
{
    /// <summary>More than anybody reads here; the clipboard has all of it.</summary>
    private const int MostShown = 12_000;

    private Findings(string title, string text) : base(title)
    {
        (Width, Height) = (820, 600);
        string shown = text.Length > MostShown ? text[..MostShown] + "..." : text;
        Add(new Box(BoxLook.Inset)
        {
            Grow = 1,
            Padding = 8,
            Children = { new ScrollView { Children = { new Label(shown.Replace("\t", "  "), Theme.Small with { Size = 13 }) { Wraps = true } } } },
        });
        Add(new Label("The whole text is on the clipboard and in the log.", Theme.Small) { TextAlign = Align.Center });
    }

    public static void Show(string title, string text)
    {
        Log.Info($"{title}\n{text}");
        Copy(text);
        new Findings(title, text.Length > 0 ? text : "(nothing)").Open();
    }

    public static async Task Show(string title, Task<string?> answer)
    {
        string text = await answer ?? "no answer";
        Show(title, text.IsRefusal() ? $"{text}\nThe log tells why." : text);
    }

    /// <summary>Keeps a picture of the game, and tells where.</summary>
    public static void Show(string name, SKImage picture)
    {
        using var png = picture.Encode(SKEncodedImageFormat.Png, quality: 100);
        Show("Picture", $"Took screenshot to: {Keep($"{name}_{picture.Width}x{picture.Height}_{DateTime.UtcNow:yyyyMMdd-HHmmss}.png", png.AsSpan())}");
    }

    public static void Copy(string text)
    {
        if (UiRoot.Window is { } window)
            window.Clipboard = text;
    }

    /// <summary>What a tool makes of files that somebody has put into its folder.</summary>
    public static void Read(string title, Func<string[], string> report, params string[] names)
    {
        string text;
        try
        {
            text = report([.. names.Select(static name => File.ReadAllText(FileOf(name)))]);
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            text = $"It reads {string.Join(" and ", names.Select(FileOf))}.\n{error.Message}";
        }
        Show(title, text);
    }

    /// <summary>What somebody has put into the tools' folder under a name.</summary>
    public static string? Stored(string name) => File.Exists(FileOf(name)) ? File.ReadAllText(FileOf(name)) : null;

    public static byte[]? StoredBytes(string name) => File.Exists(FileOf(name)) ? File.ReadAllBytes(FileOf(name)) : null;

    /// <summary>Keeps a file among the player's own.</summary>
    /// <returns>Where it lies.</returns>
    public static string Keep(string name, string text) => Keep(name, Encoding.UTF8.GetBytes(text));

    public static string Keep(string name, ReadOnlySpan<byte> content)
    {
        string file = FileOf(name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, content);
        return file;
    }

    /// <returns>Whether there was such a file.</returns>
    public static bool Delete(string name)
    {
        string file = FileOf(name);
        bool isThere = File.Exists(file);
        if (isThere)
            File.Delete(file);
        return isThere;
    }

    private static string FileOf(string name) => Path.Combine(DataFolder.Path ?? Path.Combine(Path.GetTempPath(), "velmor"), "developer", name);
}
