using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Storage;

namespace Velmor;

/// <summary>The window opens as the player left it.</summary>
internal static class GameWindow
{
    private const string Title = "Velmor", WidthKey = "window_width", HeightKey = "window_height", FullScreenKey = "window_full";

    public static App Open(CommandLine options)
    {
        var plain = new WindowOptions(Title) { Offscreen = options.Picture is not null };
        if (options.Size is var (width, height))
            return new(plain with { Width = width, Height = height });
        return new(plain.Offscreen ? plain : plain with
        {
            Width = StoredSettings.GetInt(WidthKey, plain.Width),
            Height = StoredSettings.GetInt(HeightKey, plain.Height),
            FullScreen = StoredSettings.GetInt(FullScreenKey) > 0,
        });
    }

    public static void Remember(App app)
    {
        var left = app.Window;
        StoredSettings.Set(WidthKey, left.Width);
        StoredSettings.Set(HeightKey, left.Height);
        StoredSettings.Set(FullScreenKey, left.FullScreen ? 1 : 0);
        StoredSettings.Flush();
    }
}
