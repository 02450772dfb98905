using SkiaSharp;

namespace Velmor.Engine.Platform;

public sealed record WindowOptions(string Title, int Width = 1280, int Height = 720)
{
    public bool FullScreen { get; init; }

    public bool VSync { get; init; } = true;

    /// <summary>
    /// Width and height are meant for an ordinary screen. Where the system draws everything larger, the window is larger, too.
    /// </summary>
    public bool FollowsScale { get; init; }

    /// <summary>The window's sign in the task bar, in several sizes.</summary>
    public IReadOnlyList<SKBitmap> Icon { get; init; } = [];

    /// <summary>Draws into memory: needs no display, shows nothing, renders the same picture.</summary>
    public bool Offscreen { get; init; }
}
