/*
 * Pushes events into SDL's queue and checks what SdlWindow.Poll makes of them, along with key
 * codes, clipboard and OpenGL. Push fills in and queues one event; Drain polls until nothing is
 * left and returns the translated events in order. Since the queue belongs to the process, the
 * constructor drains what opening the window or an earlier test has left there.
 */
using SDL;
using Velmor.Engine.Platform;
using static SDL.SDL3;

namespace Velmor.Engine.Tests.Platform;

/// <summary>Events go through the library's real queue, in a _window that needs no display.</summary>
public sealed unsafe class WindowTests : IDisposable
{
    private readonly SdlWindow _window = new(new WindowOptions("test", 400, 300) { Offscreen = true });

    public WindowTests() => Drain();

    [Fact]
    public void Every_click_and_key_of_one_slow_frame_arrives_in_order()
    {
        // 600 events wait at once. The x of each click is the number of its round, so a lost or
        // swapped one shows; keys have no place and give 0.
        var expected = new List<(InputKind, int)>();
        for (var i = 0; i < 200; i++)
        {
            Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, (ref SDL_Event e) => { e.button.button = 1; e.button.x = i; });
            Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP, (ref SDL_Event e) => { e.button.button = 1; e.button.x = i; });
            Push(SDL_EventType.SDL_EVENT_KEY_DOWN, (ref SDL_Event e) => e.key.key = SDL_Keycode.SDLK_A);
            expected.AddRange([(InputKind.PointerDown, i), (InputKind.PointerUp, i), (InputKind.KeyDown, 0)]);
        }
        Assert.Equal(expected, Drain().Select(e => (e.Kind, (int)e.X)));
    }

    [Fact]
    public void Events_are_translated()
    {
        // A finger's place is a fraction of the window: 0.5 of 400 is 200 and 0.25 of 300 is 75.
        // Finger 7 is expected as pointer 8.
        Push(SDL_EventType.SDL_EVENT_FINGER_DOWN, (ref SDL_Event e) => { e.tfinger.fingerID = (SDL_FingerID)7; e.tfinger.x = .5f; e.tfinger.y = .25f; });
        Push(SDL_EventType.SDL_EVENT_PINCH_UPDATE, (ref SDL_Event e) => e.pinch.scale = 1.25f);
        Push(SDL_EventType.SDL_EVENT_MOUSE_WHEEL, (ref SDL_Event e) => { e.wheel.y = -2; e.wheel.mouse_x = 30; });
        Push(SDL_EventType.SDL_EVENT_KEY_DOWN, (ref SDL_Event e) =>
        {
            e.key.key = SDL_Keycode.SDLK_F11;
            e.key.mod = SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RSHIFT;
        });
        Push(SDL_EventType.SDL_EVENT_KEY_UP, (ref SDL_Event e) => e.key.key = SDL_Keycode.SDLK_LEFT);
        // The system repeats each touch as a mouse click; one tap must stay one tap.
        Push(SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, (ref SDL_Event e) => { e.button.which = SDL_TOUCH_MOUSEID; e.button.button = 1; });
        Push(SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED, (ref SDL_Event _) => { });
        Push(SDL_EventType.SDL_EVENT_QUIT, (ref SDL_Event _) => { });

        // The repeated mouse click has no entry here. Time differs from run to run, so it is set
        // to 0 before comparing.
        Assert.Equal(
            [
                new InputEvent(InputKind.PointerDown, X: 200, Y: 75, Button: PointerButton.Left, Pointer: 8),
                new InputEvent(InputKind.Pinch, DeltaX: 1.25f),
                new InputEvent(InputKind.Wheel, X: 30, DeltaY: -2),
                new InputEvent(InputKind.KeyDown, Key: Key.F11, Modifiers: KeyModifiers.Control | KeyModifiers.Shift),
                new InputEvent(InputKind.KeyUp, Key: Key.Left),
                new InputEvent(InputKind.Minimised),
                new InputEvent(InputKind.Quit),
            ],
            Drain().Select(e => e with { Time = 0 }));
    }

    [Fact]
    public void Whoever_draws_hears_that_the_window_is_held()
    {
        int frames = 0;
        _window.Held += () => frames++;
        // Only the events marked 1 count, hence 2. Nothing is polled in this test: the handler has
        // to be called while the event is being pushed, not when the queue is read.
        foreach (int mark in new[] { 0, 1, 1 })
            Push(SDL_EventType.SDL_EVENT_WINDOW_EXPOSED, (ref SDL_Event e) => e.window.data1 = mark);
        Assert.Equal(2, frames);
    }

    /// <summary>D and U: press and release; the number is the X server's time, 0 where no X server is involved.</summary>
    [Theory]
    [InlineData("D5 U6 D5 U6", "DU")] // Told of by the device, then by its pointer, as under a window manager.
    [InlineData("D5 U6 D5 U6 D9 U9 D9 U9", "DUDU")]
    [InlineData("D5 U6 D47 U48", "DUDU")] // A real double click, each press told once.
    [InlineData("D0 U0 D0 U0", "DUDU")]
    public void One_press_told_twice_is_one_press(string told, string expected)
    {
        // Each word is a letter and a time. The time is announced before its event is pushed. In
        // "D5 U6 D5 U6" the second pair repeats the times of the first and is dropped; with 0
        // there is no time to compare, so all four stay.
        foreach (string press in told.Split(' '))
        {
            ulong time = ulong.Parse(press[1..]);
            XPresses.HeardAt(time == 0 ? null : time);
            Push(press[0] == 'D' ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                (ref SDL_Event e) => e.button.button = 1);
        }
        Assert.Equal(expected, string.Concat(Drain().Select(e => e.Kind == InputKind.PointerDown ? 'D' : 'U')));
    }

    [Fact]
    public void Keys_have_the_codes_of_the_library()
    {
        (Key, SDL_Keycode)[] pairs =
        [
            (Key.Enter, SDL_Keycode.SDLK_RETURN), (Key.Delete, SDL_Keycode.SDLK_DELETE), (Key.Home, SDL_Keycode.SDLK_HOME),
            (Key.End, SDL_Keycode.SDLK_END), (Key.PageUp, SDL_Keycode.SDLK_PAGEUP), (Key.PageDown, SDL_Keycode.SDLK_PAGEDOWN),
            (Key.Up, SDL_Keycode.SDLK_UP), (Key.F1, SDL_Keycode.SDLK_F1), (Key.Z, SDL_Keycode.SDLK_Z), (Key.D9, SDL_Keycode.SDLK_9),
            (Key.KeypadEnter, SDL_Keycode.SDLK_KP_ENTER), (Key.Insert, SDL_Keycode.SDLK_INSERT), (Key.Equals, SDL_Keycode.SDLK_EQUALS),
        ];
        // The numbers themselves are compared, so a key can be converted by a mere cast.
        Assert.All(pairs, pair => Assert.Equal((int)pair.Item2, (int)pair.Item1));
    }

    [Fact]
    public void Gives_an_OpenGL_context_and_a_clipboard()
    {
        Assert.Equal((400, 300), (_window.Width, _window.Height));
        Assert.NotEqual(0, _window.GlProc("glDrawElements"));
        // Letters from outside ASCII show whether the text survives the way to the library and
        // back.
        _window.Clipboard = "Größe 漢字 سلام";
        Assert.Equal("Größe 漢字 سلام", _window.Clipboard);
        _window.Present();
    }

    public void Dispose() => _window.Dispose();

    /// <summary>
    /// Empties the queue, so a second call returns only what has been pushed since.
    /// </summary>
    private List<InputEvent> Drain()
    {
        var events = new List<InputEvent>();
        while (_window.Poll(out var input))
            events.Add(input);
        return events;
    }

    /// <summary>
    /// The event is a struct, so it goes by reference; otherwise a lambda would fill in a copy.
    /// Action has no ref parameters, hence a delegate of its own.
    /// </summary>
    private delegate void Fill(ref SDL_Event e);

    /// <summary>
    /// Starts from an event of zeros, so fields that a test does not set are 0. SDL copies the
    /// event into its queue, so the local may go out of scope afterwards.
    /// </summary>
    private static void Push(SDL_EventType type, Fill fill)
    {
        SDL_Event e = default;
        e.type = (uint)type;
        fill(ref e);
        SDL_PushEvent(&e);
    }
}
