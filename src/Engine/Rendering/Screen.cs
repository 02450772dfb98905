using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>The window's size in pixels, which a test may set without a window, and what the window shows.</summary>
public static class Screen
{
    private static Action<SKImage>? s_asking;
    private static (int Width, Action<SKImage> Take)? s_wide;

    static Screen() => GameLoop.OnReset(() => (s_asking, s_wide) = (null, null));

    public static Vector2 Size { get; set; } = new(1280, 720);

    /// <summary>Hands over the next picture that the player sees. Without a window nothing ever comes.</summary>
    public static void Capture(Action<SKImage> take) => s_asking += take;

    /// <summary>Hands over a picture of the world alone, in the window's shape but as wide as one likes.</summary>
    public static void CaptureWorld(int width, Action<SKImage> take) => s_wide = (width, take);

    /// <summary>Somebody waits for a picture.</summary>
    internal static bool IsAsked => s_asking is not null;

    /// <summary>Before a frame, which then covers what this leaves in the window.</summary>
    internal static void DrawWorld(Func<int, int, SKImage> picture)
    {
        if (s_wide is not { } asked)
            return;
        s_wide = null;
        var shown = picture(asked.Width, (int)(asked.Width * Size.Y / Size.X));
        MainThread.Post(() => asked.Take(shown));
    }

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
