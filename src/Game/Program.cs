using System.Globalization;
using SkiaSharp;
using Velmor;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;

var options = CommandLine.Parse(args);
try
{
    // A picture shows the game as a new player sees it, and leaves what is stored alone.
    if (options.Picture is null)
        DataFolder.Open(options.Data);
    using var app = new App(new WindowOptions("Velmor", options.Width, options.Height) { Offscreen = options.Picture is not null });
    ItemPictures.ShowIn(app);
    GameScenes.Register();
    if (options.Picture is null)
        GameAudio.Start(GameSound.Open());
    UiRoot.Sound = name => GameAudio.Play(name);
    _ = SceneManager.Load(options.Scene);
    if (options.Picture is null)
    {
        app.Run();
        GameAudio.Stop();
        return 0;
    }

    using var picture = app.Picture(options.After);
    using var file = File.Create(options.Picture);
    picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
    return 0;
}
catch (PlatformException e)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

internal sealed record CommandLine(string Scene, string? Picture, int Width, int Height, double After, string? Data)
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
            double.Parse(Value("after") ?? "1", CultureInfo.InvariantCulture), Value("data"));
    }
}
