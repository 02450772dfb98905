namespace Velmor.Engine.Platform;

public sealed record WindowOptions(string Title, int Width = 1280, int Height = 720)
{
    public bool FullScreen { get; init; }

    public bool VSync { get; init; } = true;

    /// <summary>Draws into memory: needs no display, shows nothing, renders the same picture.</summary>
    public bool Offscreen { get; init; }
}
