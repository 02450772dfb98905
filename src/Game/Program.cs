using System.Globalization;
using SkiaSharp;
using Velmor;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

var options = CommandLine.Parse(args);
using var app = new App(new WindowOptions("Velmor", options.Width, options.Height) { Offscreen = options.Picture is not null });
GameScenes.Register();
_ = SceneManager.Load(options.Scene);
if (options.Picture is null)
{
    app.Run();
    return;
}

using var picture = app.Picture(options.After);
using var file = File.Create(options.Picture);
picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);

internal sealed record CommandLine(string Scene, string? Picture, int Width, int Height, double After)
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
            double.Parse(Value("after") ?? "1", CultureInfo.InvariantCulture));
    }
}
