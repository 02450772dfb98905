namespace Velmor.Engine.Platform;

public enum PointerShape
{
    Arrow,

    /// <summary>Over something that can be pressed.</summary>
    Hand,
    Pressed,
    Text,
}

/// <summary>The game's one window with its OpenGL 3.3 core context. Main thread only.</summary>
public interface IWindow : IDisposable
{
    /// <summary>Drawing pixels, not the desktop's units: on high-density screens there are more of them.</summary>
    int Width { get; }

    int Height { get; }

    /// <summary>How much larger than on an ordinary screen text should be drawn.</summary>
    float Scale { get; }

    bool FullScreen { get; set; }

    /// <summary>In the desktop's units: the size that the player has given it, also while it fills the screen.</summary>
    (int Width, int Height) OwnSize { get; }

    PointerShape Pointer { get; set; }

    /// <summary>Has a shape of the pointer look like a square picture; the others are the system's own.</summary>
    /// <param name="pixels">Red, green, blue and alpha of each, a byte each.</param>
    /// <param name="tip">How far the point that presses lies from the left and the upper edge.</param>
    void SetPicture(PointerShape shape, byte[] pixels, int size, int tip);

    /// <summary>Tells a player who looks elsewhere that there is something to see here.</summary>
    void AskForAttention();

    /// <summary>Text only; empty when the clipboard holds something else.</summary>
    string Clipboard { get; set; }

    /// <summary>
    /// Some systems do not return from <see cref="Poll"/> while the player holds the window by its title bar or an edge. Then
    /// this is raised again and again, from within it: draw, but ask for no events.
    /// </summary>
    event Action? Held;

    /// <summary>Takes the oldest waiting event. Events wait however long a frame takes.</summary>
    bool Poll(out InputEvent input);

    /// <summary>Shows what was drawn.</summary>
    void Present();

    /// <summary>The address of an OpenGL function, 0 when there is none.</summary>
    nint GlProc(string name);

    /// <summary>Starts text input; the rectangle is that of the caret, so that the list of candidates opens beside it.</summary>
    void StartTextInput(float x, float y, float width, float height);

    void StopTextInput();
}
