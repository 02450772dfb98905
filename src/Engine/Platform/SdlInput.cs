/*
 * Translates SDL events into the game's own InputEvent and picks system cursors for pointer
 * shapes. SdlWindow passes each polled event to Translate together with its present size and
 * density. Translate chooses by event type and leaves keys, buttons and fingers to small helpers.
 * Nothing is stored between calls, but mouse events ask SDL for the modifiers held at that moment.
 */
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

/// <summary>Turns the platform library's events into ours; null for those the game has no use for.</summary>
internal static unsafe class SdlInput
{
    /// <summary>
    /// Mouse positions come in window units and are multiplied by density, while fingers come as
    /// shares of the window and are multiplied by width and height. At density 2, a mouse at 100 is
    /// at pixel 200. A resize reports the width and height given here, so the caller has to measure
    /// anew first.
    /// </summary>
    public static InputEvent? Translate(in SDL_Event e, int width, int height, float density)
    {
        // SDL stamps events in nanoseconds.
        var time = e.common.timestamp * 1e-9;
        return e.Type switch
        {
            SDL_EventType.SDL_EVENT_QUIT => new InputEvent(InputKind.Quit, time),
            SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED
                => new InputEvent(InputKind.Resized, time, width, height),
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST => new InputEvent(InputKind.FocusLost, time),
            SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED => new InputEvent(InputKind.FocusGained, time),
            SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED => new InputEvent(InputKind.Minimised, time),
            SDL_EventType.SDL_EVENT_WINDOW_RESTORED => new InputEvent(InputKind.Restored, time),

            SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE => new InputEvent(InputKind.PointerLeave, time),

            SDL_EventType.SDL_EVENT_KEY_DOWN => KeyEvent(InputKind.KeyDown, time, e.key),
            SDL_EventType.SDL_EVENT_KEY_UP => KeyEvent(InputKind.KeyUp, time, e.key),
            SDL_EventType.SDL_EVENT_TEXT_INPUT => new InputEvent(InputKind.Text, time, Text: e.text.GetText()),
            SDL_EventType.SDL_EVENT_TEXT_EDITING
                => new InputEvent(InputKind.Compose, time, Text: e.edit.GetText(), Caret: e.edit.start),

            // A touch arrives as a finger and again as a mouse: keep the finger.
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when e.button.which != SDL_TOUCH_MOUSEID
                => ButtonEvent(InputKind.PointerDown, time, e.button, density),
            SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when e.button.which != SDL_TOUCH_MOUSEID
                => ButtonEvent(InputKind.PointerUp, time, e.button, density),
            SDL_EventType.SDL_EVENT_MOUSE_MOTION when e.motion.which != SDL_TOUCH_MOUSEID
                => new InputEvent(InputKind.PointerMove, time, e.motion.x * density, e.motion.y * density,
                    e.motion.xrel * density, e.motion.yrel * density, Modifiers: CurrentModifiers()),
            SDL_EventType.SDL_EVENT_MOUSE_WHEEL
                => new InputEvent(InputKind.Wheel, time, e.wheel.mouse_x * density, e.wheel.mouse_y * density,
                    e.wheel.x, e.wheel.y, Modifiers: CurrentModifiers()),

            SDL_EventType.SDL_EVENT_FINGER_DOWN => FingerEvent(InputKind.PointerDown, time, e.tfinger, width, height),
            SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED
                => FingerEvent(InputKind.PointerUp, time, e.tfinger, width, height),
            SDL_EventType.SDL_EVENT_FINGER_MOTION => FingerEvent(InputKind.PointerMove, time, e.tfinger, width, height),
            SDL_EventType.SDL_EVENT_PINCH_UPDATE => new InputEvent(InputKind.Pinch, time, DeltaX: e.pinch.scale),
            SDL_EventType.SDL_EVENT_PINCH_END => new InputEvent(InputKind.PinchEnd, time),

            SDL_EventType.SDL_EVENT_DROP_FILE
                => new InputEvent(InputKind.FileDropped, time, Text: Marshal.PtrToStringUTF8((nint)e.drop.data)),
            _ => null,
        };
    }

    /// <summary>
    /// Hand and Pressed share one system cursor; they differ only when SetPicture has supplied a
    /// picture.
    /// </summary>
    public static SDL_SystemCursor Cursor(PointerShape shape) => shape switch
    {
        PointerShape.Hand or PointerShape.Pressed => SDL_SystemCursor.SDL_SYSTEM_CURSOR_POINTER,
        PointerShape.Text => SDL_SystemCursor.SDL_SYSTEM_CURSOR_TEXT,
        _ => SDL_SystemCursor.SDL_SYSTEM_CURSOR_DEFAULT,
    };

    /// <summary>
    /// The key code is cast without a table, so the numbers of Key have to be those of SDL's key
    /// codes.
    /// </summary>
    private static InputEvent KeyEvent(InputKind kind, double time, in SDL_KeyboardEvent e)
        => new(kind, time, Key: (Key)e.key, Modifiers: Modifiers(e.mod), Repeat: e.repeat);

    /// <summary>
    /// SDL numbers the buttons 1 to 5 in the order of PointerButton, so a cast is enough.
    /// </summary>
    private static InputEvent ButtonEvent(InputKind kind, double time, in SDL_MouseButtonEvent e, float density)
        => new(kind, time, e.x * density, e.y * density, Button: (PointerButton)e.button, Modifiers: CurrentModifiers());

    /// <summary>
    /// The id is raised by 1 to keep 0 for the mouse: finger 3 becomes pointer 4. Down and up count
    /// as the left button, like a mouse click; a move carries no button.
    /// </summary>
    private static InputEvent FingerEvent(InputKind kind, double time, in SDL_TouchFingerEvent e, int width, int height)
        => new(kind, time, e.x * width, e.y * height, e.dx * width, e.dy * height,
            Button: kind == InputKind.PointerMove ? PointerButton.None : PointerButton.Left,
            Pointer: (long)e.fingerID + 1);

    /// <summary>
    /// SDL's mouse events carry no modifiers, so the state is asked for while translating.
    /// </summary>
    private static KeyModifiers CurrentModifiers() => Modifiers(SDL_GetModState());

    /// <summary>
    /// Each mask covers the left and the right key. Left Control with right Shift gives 2 | 1 = 3;
    /// locks such as Caps Lock are dropped.
    /// </summary>
    private static KeyModifiers Modifiers(SDL_Keymod mod)
        => ((mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? KeyModifiers.Control : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_GUI) != 0 ? KeyModifiers.Command : 0);
}
