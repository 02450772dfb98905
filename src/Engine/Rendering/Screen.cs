using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>The window's size in pixels, which a test may set without a window, and what the window shows.</summary>
public static class Screen
{
    private static Action<SKImage>? s_asking;

    static Screen() => GameLoop.OnReset(() => s_asking = null);

    public static Vector2 Size { get; set; } = new(1280, 720);

    /// <summary>Hands over the next picture that the player sees. Without a window nothing ever comes.</summary>
    public static void Capture(Action<SKImage> take) => s_asking += take;

    /// <summary>Somebody waits for a picture.</summary>
    internal static bool IsAsked => s_asking is not null;

    /// <summary>A frame is drawn and not yet shown: only now its pixels can be read.</summary>
    internal static void Drawn(Func<SKImage> picture)
    {
        if (s_asking is not { } asking)
            return;
        s_asking = null;
        var shown = picture();
        // Whoever takes it may change the screen, which is being drawn here.
        MainThread.Post(() => asking(shown));
    }
}
