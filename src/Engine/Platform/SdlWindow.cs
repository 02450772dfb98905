using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

public sealed unsafe class SdlWindow : IWindow
{
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly Dictionary<PointerShape, nint> _cursors = [];
    private float _density = 1;
    private bool _disposed;

    public SdlWindow(WindowOptions options)
    {
        if (options.Offscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Else text that is being composed never reaches us.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformException(PlatformAdvice.NoDisplay(SDL_GetError()));
        XPresses.Watch();

        try
        {
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
            if (OperatingSystem.IsMacOS())
                SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

            var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
            if (options.FullScreen)
                flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
            var (width, height) = options.Offscreen ? (options.Width, options.Height) : Fitting(options.Width, options.Height);
            _window = SDL_CreateWindow(options.Title, width, height, flags);
            if (_window == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
            if (!options.Offscreen)
                SDL_SetWindowMinimumSize(_window, 640, 400);
            _context = SDL_GL_CreateContext(_window);
            if (_context == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
        }
        catch
        {
            if (_window != null)
                SDL_DestroyWindow(_window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw;
        }

        SDL_GL_SetSwapInterval(options.VSync && !options.Offscreen ? 1 : 0);
        Measure();
    }

    public int Width { get; private set; }

    public int Height { get; private set; }

    public float Scale { get; private set; } = 1;

    public bool FullScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    public (int Width, int Height) OwnSize { get; private set; }

    public PointerShape Pointer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ShowPointer();
        }
    }

    public void SetPicture(PointerShape shape, byte[] pixels, int size, int tip)
    {
        fixed (byte* first = pixels)
        {
            var surface = SDL_CreateSurfaceFrom(size, size, SDL_PIXELFORMAT_RGBA32, (nint)first, size * 4);
            var cursor = SDL_CreateColorCursor(surface, tip, tip);
            SDL_DestroySurface(surface);
            // Some systems have none; theirs does as well.
            if (cursor == null)
                return;
            if (_cursors.Remove(shape, out var former))
                SDL_DestroyCursor((SDL_Cursor*)former);
            _cursors[shape] = (nint)cursor;
        }
        if (shape == Pointer)
            ShowPointer();
    }

    public string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    public bool Poll(out InputEvent input)
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (e.Type is SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED)
                Measure();
            if (SdlInput.Translate(e, Width, Height, _density) is { } translated)
            {
                input = translated;
                return true;
            }
        }
        input = default;
        return false;
    }

    public void AskForAttention() => SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);

    public void Present() => SDL_GL_SwapWindow(_window);

    public nint GlProc(string name) => SDL_GL_GetProcAddress(name);

    public void StartTextInput(float x, float y, float width, float height)
    {
        var area = new SDL_Rect
        {
            x = (int)(x / _density),
            y = (int)(y / _density),
            w = (int)(width / _density),
            h = (int)(height / _density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        if (!SDL_TextInputActive(_window))
            SDL_StartTextInput(_window);
    }

    public void StopTextInput() => SDL_StopTextInput(_window);

    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        foreach (var cursor in _cursors.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>On a small screen the lower edge, with its buttons, would lie below that of the screen.</summary>
    private static (int Width, int Height) Fitting(int width, int height)
    {
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free) ? (Math.Min(width, free.w), Math.Min(height, free.h)) : (width, height);
    }

    private void ShowPointer()
    {
        if (!_cursors.TryGetValue(Pointer, out var cursor))
            _cursors[Pointer] = cursor = (nint)SDL_CreateSystemCursor(SdlInput.Cursor(Pointer));
        if (cursor != 0)
            SDL_SetCursor((SDL_Cursor*)cursor);
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        (Width, Height) = (width, height);
        if (!FullScreen)
        {
            SDL_GetWindowSize(_window, &width, &height);
            OwnSize = (width, height);
        }
        _density = Positive(SDL_GetWindowPixelDensity(_window));
        Scale = Positive(SDL_GetWindowDisplayScale(_window));
    }

    private static float Positive(float value) => value > 0 ? value : 1;
}
