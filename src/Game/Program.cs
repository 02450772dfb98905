using System.Globalization;
using SkiaSharp;
using Velmor;
using Velmor.Analytics;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Sound;
using Velmor.Engine.Storage;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Social;
using Velmor.Startup;

// The build keeps the system's ways to write numbers and dates out, but a variable of the environment lets them in again.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;

try
{
    ProcessMemory.ReturnFreed();
    var options = CommandLine.Parse(args);
    Log.IsVerbose = options.IsDevelopment;
    if (options.IsDevelopment)
        Vars.build = Vars.currentGameVersion + ".1";
    // Whoever follows a link while he plays stays in the game that he plays.
    if (options is { Picture: null, Link.Length: > 0 } && Handover.Leave(options.Data, options.Link))
        return 0;
    // A picture shows the game as a new player sees it, and leaves what is stored alone.
    if (options.Picture is null)
        DataFolder.Open(options.Data);
    DeepLinking.StartLink = options.Link;
    if (options.Language is { } language)
        Localization.Choose(language);
    if (options.Scene == GameScenes.First)
        GameStart.Warm();
    using var server = GameStart.FindServer(options);
    using var app = GameWindow.Open(options);
    Pictures.ShowIn(app);
    GameStart.Prepare();
    if (options.Picture is null)
    {
        Pictures.PrepareAll(app);
        GameStart.OpenSound();
    }
    UiRoot.Sound = name => GameAudio.Play(name);
    GameStart.Enter(options.Scene);
    if (options.Picture is null)
    {
        app.MayClose = () => ClosingQuestion.MayClose(app.Close);
        app.Run();
        GameWindow.Remember(app);
        AnalyticsController.Quit();
        GameAudio.Stop();
        return 0;
    }

    using var picture = app.Picture(options.After ?? GameScenes.MomentOf(options.Scene));
    using var file = File.Create(options.Picture);
    picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(file);
    return 0;
}
catch (Exception e) when (e is PlatformException or InvalidDataException or IOException or UnauthorizedAccessException)
{
    // A terminal shows the first line, which says what the player can do; the log keeps where it happened.
    Log.Error($"{e.Message}\n{e}");
    if (StartRefusal.IsNeeded && !args.Contains("--picture"))
        StartRefusal.Show("Velmor", e.Message);
    return 1;
}
