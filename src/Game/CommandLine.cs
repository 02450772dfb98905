using System.Globalization;

namespace Velmor;

/// <param name="Picture">Draw one picture into this file instead of opening a window.</param>
/// <param name="After">Seconds of the game's time before the picture.</param>
/// <param name="Server">Plays on this server instead of one of the game's own.</param>
/// <param name="Start">What a new player of the game's own server begins with: a village past the first lessons, which are still to come, or "new".</param>
/// <param name="IsDevelopment">Runs as a development build, with its extra controls.</param>
internal sealed record CommandLine(
    string Scene, string? Picture, int Width, int Height, double After, string? Data, string? Server, string Start, bool IsDevelopment)
{
    public static CommandLine Parse(string[] args)
    {
        string? Value(string name)
        {
            int at = Array.IndexOf(args, "--" + name);
            return at >= 0 && at + 1 < args.Length ? args[at + 1] : null;
        }
        string[] size = (Value("size") ?? "1280x720").Split('x');
        return new(
            Value("scene") ?? GameScenes.First, Value("picture"),
            int.Parse(size[0], CultureInfo.InvariantCulture), int.Parse(size[1], CultureInfo.InvariantCulture),
            double.Parse(Value("after") ?? "1", CultureInfo.InvariantCulture), Value("data"), Value("server"), Value("start") ?? "settled", args.Contains("--development"));
    }
}
