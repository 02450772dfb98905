using System.Globalization;
using Velmor.Engine.Platform;
using Velmor.Server;
using Velmor.Social;

namespace Velmor;

/// <param name="Picture">Draw one picture into this file instead of opening a window.</param>
/// <param name="Size">Null for the size that the window had last.</param>
/// <param name="After">Seconds of the game's time before the picture; null for when the scene has something to show.</param>
/// <param name="Language">Changes to this language, by its code or number.</param>
/// <param name="Server">Plays on this server instead of one of the game's own.</param>
/// <param name="Start">
/// What a new player of the game's own server begins with: "new", or "settled" for a village past the
/// first lessons, which is also what single scenes show.
/// </param>
/// <param name="IsDevelopment">Runs as a development build, with its extra controls.</param>
/// <param name="Link">An invitation that somebody has followed; empty for none.</param>
internal sealed record CommandLine(
    string Scene, string? Picture, (int Width, int Height)? Size, double? After, string? Language,
    string? Data, string? Server, string Start, bool IsDevelopment, string Link)
{
    private static readonly string[] s_options =
        ["--data", "--start", "--server", "--language", Options.Development, "--scene", "--picture", "--size", "--after"];

    public static CommandLine Parse(string[] args)
    {
        string? Value(string name) => Options.ValueOf(args, "--" + name);

        if (Options.FaultIn(args, s_options) is { } fault)
            throw new PlatformException(fault);
        (int, int)? size = Value("size") switch
        {
            null => null,
            var text when text.Split('x') is [var width, var height] && IsSide(width, out int across) && IsSide(height, out int down) => (across, down),
            var text => throw new PlatformException($"--size {text} is no size: write it like 1280x720."),
        };
        double? seconds = null;
        if (Value("after") is { } after)
            seconds = double.TryParse(after, CultureInfo.InvariantCulture, out double read)
                ? read
                : throw new PlatformException($"--after {after} is no number of seconds.");
        string? server = Value("server");
        if (server is not null && Options.FaultInAddress("--server", server, "http://192.168.0.7:1323") is { } wrong)
            throw new PlatformException(wrong);
        if (server is not null && Value("start") is { } start)
            throw new PlatformException($"--start {start} is for a server of your own: on {server} its owner chooses it, by the same option of the server.");
        return new(
            Value("scene") ?? GameScenes.First, Value("picture"), size, seconds,
            Value("language"), Value("data"), server, Value("start") ?? (Value("scene") is null ? "new" : "settled"), args.Contains(Options.Development),
            args.FirstOrDefault(DeepLinking.IsLink) ?? "");

        static bool IsSide(string text, out int side) =>
            int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out side) && side is > 0 and <= 16384;
    }
}
