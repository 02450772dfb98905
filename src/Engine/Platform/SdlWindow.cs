/*
 * Owns the SDL window, its OpenGL context and its cursors, and carries out IWindow with them. The
 * constructor starts video, creates the window and then the context; Dispose takes them down in
 * reverse. Poll fetches events, measures again when size or scale changed, and has SdlInput
 * translate them. Measure refreshes the sizes, the scale and the density that converts between
 * window units and pixels. While the system holds back the event loop, SDL calls Watch, which
 * finds the window through s_current and raises Held.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

public sealed unsafe class SdlWindow : IWindow
{
    /// <summary>What the system puts around a window, on an ordinary screen: its edges, and its title bar with them.</summary>
    private const int FrameWidth = 16, FrameHeight = 40;

    /// <summary>
    /// Native code calls the static Watch without an object, so the window is found here. It is set
    /// before the watch is added and cleared after it is removed.
    /// </summary>
    private static SdlWindow? s_current;

    private readonly bool _isOffscreen;
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    /// <summary>
    /// Holds cursors from SetPicture and those that ShowPointer makes on first use; Dispose frees
    /// them.
    /// </summary>
    private readonly Dictionary<PointerShape, nint> _cursors = [];
    /// <summary>
    /// Drawing pixels for each window unit. It stays above 0, since StartTextInput divides by it.
    /// </summary>
    private float _density = 1;
    private bool _disposed;

    public SdlWindow(WindowOptions options)
    {
        _isOffscreen = options.Offscreen;
        // Other systems have no such driver; there, a hidden window does.
        if (_isOffscreen && OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        // Else text that is being composed never reaches us.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new PlatformException(PlatformAdvice.NoDisplay(SDL_GetError()));
        XPresses.Watch();

        try
        {
            // SDL reads these attributes when it creates the window and the context, so they have
            // to be set before.
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
            if (OperatingSystem.IsMacOS())
                SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
            SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);

            // What nobody sees is as large as it was asked for, on any screen.
            var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | (_isOffscreen ? SDL_WindowFlags.SDL_WINDOW_HIDDEN
                : SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
            if (options.FullScreen)
                flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
            var (width, height) = _isOffscreen ? (options.Width, options.Height) : Fitting(options);
            _window = SDL_CreateWindow(options.Title, width, height, flags);
            if (_window == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
            if (!_isOffscreen)
                SDL_SetWindowMinimumSize(_window, 640, 400);
            SetIcon(options.Icon);
            _context = SDL_GL_CreateContext(_window);
            if (_context == null)
                throw new PlatformException(PlatformAdvice.NoGraphics(SDL_GetError()));
        }
        catch
        {
            // The caller gets no object to dispose of when the constructor throws, so what was
            // already made is released here.
            if (_window != null)
                SDL_DestroyWindow(_window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            throw;
        }

        SDL_GL_SetSwapInterval(options.VSync && !_isOffscreen ? 1 : 0);
        Measure();
        s_current = this;
        // Added last, when the window is measured and s_current is set, as the callback uses both.
        SDL_AddEventWatch(&Watch, 0);
    }

    public event Action? Held;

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
        // The surface only borrows the pixels, so the array stays pinned until the surface is
        // destroyed.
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
        // The former cursor may have been the one on display, so the new one is set at once.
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
            // This comes before translating, because the resize event carries Width and Height.
            if (e.Type is SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED)
                Measure();
            // Events without a translation are skipped, so false means that the queue is empty.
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
        // SDL wants window units here: at density 2, a caret at pixel 300 lies at 150.
        var area = new SDL_Rect
        {
            x = (int)(x / _density),
            y = (int)(y / _density),
            w = (int)(width / _density),
            h = (int)(height / _density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        // A moved caret only updates the area; input already under way isn't started again.
        if (!SDL_TextInputActive(_window))
            SDL_StartTextInput(_window);
    }

    public void StopTextInput() => SDL_StopTextInput(_window);

    public void Dispose()
    {
        if (_disposed)
            return;
        _disposed = true;
        // The watch goes first, so that no callback reaches a destroyed window.
        SDL_RemoveEventWatch(&Watch, 0);
        s_current = null;
        foreach (var cursor in _cursors.Values)
            SDL_DestroyCursor((SDL_Cursor*)cursor);
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    /// <summary>On a small screen the lower edge, with its buttons, would lie below that of the screen.</summary>
    private static (int Width, int Height) Fitting(WindowOptions options)
    {
        var screen = SDL_GetPrimaryDisplay();
        float scale = Positive(SDL_GetDisplayContentScale(screen)), size = options.FollowsScale ? scale : 1;
        // With a scale of 1.5 followed, 1280 by 720 becomes 1920 by 1080. If 1920 by 1040 are
        // free, the frame takes 24 and 60 of them, which leaves 1896 by 980.
        var (width, height) = ((int)(options.Width * size), (int)(options.Height * size));
        SDL_Rect free;
        return SDL_GetDisplayUsableBounds(screen, &free)
            ? (Math.Min(width, free.w - (int)(FrameWidth * scale)), Math.Min(height, free.h - (int)(FrameHeight * scale)))
            : (width, height);
    }

    /// <summary>
    /// SDL calls this from within its event handling, so Poll may not have returned yet. Measuring
    /// first gives the handlers of Held the present size. SDL ignores what a watch returns.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint _, SDL_Event* e)
    {
        // The library marks by a 1 what it sends while the system keeps the events to itself.
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1 && s_current is { } window)
        {
            window.Measure();
            window.Held?.Invoke();
        }
        return true;
    }

    /// <summary>
    /// The first bitmap becomes the icon and the others its alternates. The icon takes its own
    /// reference to each alternate, so ours can be released at once. An empty list leaves the
    /// window's icon as it was.
    /// </summary>
    private void SetIcon(IReadOnlyList<SKBitmap> sizes)
    {
        SDL_Surface* icon = null;
        foreach (var size in sizes)
        {
            var surface = SDL_CreateSurfaceFrom(size.Width, size.Height, SDL_PIXELFORMAT_RGBA32, size.GetPixels(), size.RowBytes);
            if (icon == null)
            {
                icon = surface;
                continue;
            }
            SDL_AddSurfaceAlternateImage(icon, surface);
            SDL_DestroySurface(surface);
        }
        if (icon == null)
            return;
        SDL_SetWindowIcon(_window, icon);
        SDL_DestroySurface(icon);
    }

    private void ShowPointer()
    {
        // A failed creation is stored as 0 too and isn't tried again at the next showing; the
        // pointer then stays as it was.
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
        // In full screen the window is as large as the screen, so the last size outside it is
        // kept.
        if (!FullScreen)
        {
            SDL_GetWindowSize(_window, &width, &height);
            OwnSize = (width, height);
        }
        _density = Positive(SDL_GetWindowPixelDensity(_window));
        Scale = _isOffscreen ? 1 : Positive(SDL_GetWindowDisplayScale(_window));
    }

    /// <summary>
    /// SDL answers 0 when it can't tell; 1 then means no scaling and avoids a division by zero.
    /// </summary>
    private static float Positive(float value) => value > 0 ? value : 1;
}
