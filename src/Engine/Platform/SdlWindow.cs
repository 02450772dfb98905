using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

public sealed unsafe class SdlWindow : IWindow
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly Dictionary<PointerShape, nint> cursors = [];
    private float density = 1;
    private bool disposed;

    public SdlWindow(WindowOptions options)
    {
        if (options.Offscreen)
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Else text that is being composed never reaches us.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformException(PlatformAdvice.NoDisplay(SDL_GetError()));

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
            window = SDL_CreateWindow(options.Title, options.Width, options.Height, flags);
            if (window == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
            if (!options.Offscreen)
                SDL_SetWindowMinimumSize(window, 640, 400);
            context = SDL_GL_CreateContext(window);
            if (context == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
        }
        catch
        {
            if (window != null)
                SDL_DestroyWindow(window);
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
        get => (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(window, value);
    }

    public PointerShape Pointer
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!cursors.TryGetValue(value, out var cursor))
                cursors[value] = cursor = (nint)SDL_CreateSystemCursor(SdlInput.Cursor(value));
            if (cursor != 0)
                SDL_SetCursor((SDL_Cursor*)cursor);
        }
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
            if (SdlInput.Translate(e, Width, Height, density) is { } translated)
            {
                input = translated;
                return true;
            }
        }
        input = default;
        return false;
    }

    public void Present() => SDL_GL_SwapWindow(window);

    public nint GlProc(string name) => SDL_GL_GetProcAddress(name);

    public void StartTextInput(float x, float y, float width, float height)
    {
        var area = new SDL_Rect
        {
            x = (int)(x / density),
            y = (int)(y / density),
            w = (int)(width / density),
            h = (int)(height / density),
        };
        SDL_SetTextInputArea(window, &area, 0);
        if (!SDL_TextInputActive(window))
            SDL_StartTextInput(window);
    }

    public void StopTextInput() => SDL_StopTextInput(window);

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        foreach (var cursor in cursors.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        (Width, Height) = (width, height);
        density = Positive(SDL_GetWindowPixelDensity(window));
        Scale = Positive(SDL_GetWindowDisplayScale(window));
    }

    private static float Positive(float value) => value > 0 ? value : 1;
}
