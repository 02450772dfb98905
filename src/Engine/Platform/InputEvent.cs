namespace Velmor.Engine.Platform;

public enum InputKind
{
    Quit,
    Resized,
    FocusLost,
    FocusGained,
    Minimised,
    Restored,
    KeyDown,
    KeyUp,
    /// <summary>Finished text. The only source of typed characters: key events carry none.</summary>
    Text,
    /// <summary>Text still being composed (Asian input); an empty one ends the composition.</summary>
    Compose,
    PointerDown,
    PointerUp,
    PointerMove,
    /// <summary>The mouse is no longer over the window.</summary>
    PointerLeave,
    Wheel,
    /// <summary>Two fingers spread or close; <see cref="InputEvent.DeltaX"/> is the factor since the last event.</summary>
    Pinch,
    PinchEnd,
    FileDropped,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
    Command = 8,
}

public enum PointerButton
{
    None = 0,
    Left = 1,
    Middle = 2,
    Right = 3,
    Back = 4,
    Forward = 5,
}

/// <summary>
/// One thing the player did, in the order it happened. Positions are drawing pixels of the window.
/// Pointer 0 is the mouse, every other number is a finger. Time is in seconds, but on some systems it
/// is the time of reading: measure double clicks by the game's own clock.
/// </summary>
public readonly record struct InputEvent(
    InputKind Kind,
    double Time = 0,
    float X = 0,
    float Y = 0,
    float DeltaX = 0,
    float DeltaY = 0,
    Key Key = Key.None,
    PointerButton Button = PointerButton.None,
    long Pointer = 0,
    KeyModifiers Modifiers = KeyModifiers.None,
    string? Text = null,
    int Caret = 0,
    bool Repeat = false);
