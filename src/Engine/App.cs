using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine;

/// <summary>The window with everything in it: takes input, steps the game, draws, at most sixty times a second.</summary>
public sealed class App : IDisposable
{
    private const double FrameSeconds = 1 / 60.0;

    // After a long stall the game goes on from where it was instead of leaping.
    private const double LongestFrame = 0.1;

    // Minimised, the village lives on, but nobody looks.
    private const double HiddenFrameSeconds = LongestFrame;

    private readonly IWindow _window;
    private readonly SkiaScreen _screen;
    private readonly Stopwatch _clock = Stopwatch.StartNew();
    private volatile bool _closing;
    private double _lastFrame;
    private bool _isPolling, _isHeld;

    /// <summary>Frames until all is freed that nobody uses any more; the last but one collects it.</summary>
    private int _tidyingFrames;

    public App(WindowOptions options)
    {
        _window = new SdlWindow(options);
        Renderer = new Renderer(_window.GlProc);
        _screen = new SkiaScreen(Renderer, _window.GlProc);
        UiRoot.Window = _window;
        MousePointer.DrawFor(_window);
        UiRoot.Resize(_window.Width, _window.Height);
        Screen.Size = new(_window.Width, _window.Height);
        GameLoop.FrameStarting += TakeInput;
        _window.Held += GoOnWhileHeld;
    }

    public Renderer Renderer { get; }

    /// <summary>Size and full screen as the player left them.</summary>
    public WindowOptions Window => new("", _window.OwnSize.Width, _window.OwnSize.Height) { FullScreen = _window.FullScreen };

    /// <summary>Pictures of models for the interface; drawn between the frames.</summary>
    public ModelPictures? Pictures { get; set; }

    /// <summary>What the last frame did.</summary>
    internal FrameTimes Times { get; private set; }

    /// <summary>Milliseconds that frames are timed by. A benchmark on a busy machine counts the processor's instead.</summary>
    internal Func<double> Clock { get; set; } = static () => Stopwatch.GetTimestamp() * 1000.0 / Stopwatch.Frequency;

    /// <summary>Runs until the player closes the window, or somebody ends the process.</summary>
    public void Run()
    {
        // Left alone, the process would try to end beside a main thread that goes on drawing, and hang.
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        _lastFrame = _clock.Elapsed.TotalSeconds;
        while (!_closing)
        {
            FrameNow();
            double left = _lastFrame + (GameLoop.IsPaused ? HiddenFrameSeconds : FrameSeconds) - _clock.Elapsed.TotalSeconds;
            if (left > 0.001)
                Thread.Sleep(TimeSpan.FromSeconds(left));
        }
        _closing = false;
    }

    /// <summary>Steps the game once and shows the result.</summary>
    public void Frame(double seconds)
    {
        double start = Clock();
        GameLoop.Step(seconds);
        double tidying = 0;
        bool isFirst = SceneManager.AwaitsFirstFrame;
        if (isFirst)
        {
            GameLoop.Step(0);
            // This frame takes long by itself.
            _tidyingFrames = 2;
        }
        else if (_tidyingFrames > 0)
        {
            double tidy = Clock();
            if (--_tidyingFrames == 1)
                Collect();
            else if (_tidyingFrames == 0)
                ProcessMemory.Trim();
            tidying = Since(tidy);
        }
        Times = new FrameTimes(Since(start) - tidying, tidying, 0, 0, 0);
        if (GameLoop.IsPaused)
            return;
        Draw(isFirst ? UiRoot.DrawAtFirst : UiRoot.DrawInTime);
        _window.Present();
        Renderer.DrawAhead();
    }

    /// <summary>Asked when somebody closes the window, as long as it can be seen. Whoever says no lets the player decide.</summary>
    public Func<bool> MayClose { get; set; } = static () => true;

    /// <summary>Has <see cref="Run"/> end after the frame.</summary>
    public void Close() => _closing = true;

    /// <summary>Steps the game for some seconds of its own time, without waiting for them, and gives what the player would see.</summary>
    public SKImage Picture(double afterSeconds)
    {
        Pass(afterSeconds, FrameSeconds);
        (Renderer.Patient, Renderer.Samples) = (true, 4);
        // Widgets take the pictures that were missing in the next frame, and some then ask for others.
        for (int pass = 0; pass < 3; pass++)
        {
            Draw(UiRoot.Draw);
            while (Pictures?.IsBusy == true)
            {
                Pictures.DrawNext();
                Thread.Yield();
            }
            GameLoop.Step(0);
        }
        Draw(UiRoot.Draw);
        return _screen.Picture();
    }

    /// <summary>Lets seconds of the game pass without a picture, in frames of that length.</summary>
    internal void Pass(double seconds, double frame)
    {
        for (double time = 0; time < seconds; time += SceneManager.IsPreparing ? 0 : frame)
        {
            GameLoop.Step(frame);
            if (Screen.IsAsked)
                Draw(UiRoot.Draw);
            Thread.Yield();
        }
    }

    /// <summary>Does what the player did, as if the window had told of it.</summary>
    internal void Take(in InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.Quit:
                _closing |= GameLoop.IsPaused || MayClose();
                break;
            case InputKind.FocusGained or InputKind.FocusLost:
                GameLoop.SetFocus(input.Kind == InputKind.FocusGained);
                break;
            case InputKind.Minimised or InputKind.Restored:
                GameLoop.SetPaused(input.Kind == InputKind.Minimised);
                // By then the sound has faded.
                if (GameLoop.IsPaused)
                    _tidyingFrames = 8;
                break;
            case InputKind.KeyDown when input is { Key: Key.F11, Repeat: false }:
                _window.FullScreen = !_window.FullScreen;
                break;
            case InputKind.Resized:
                UiRoot.Resize(_window.Width, _window.Height);
                Screen.Size = new(_window.Width, _window.Height);
                break;
        }
        if (!UiRoot.Handle(input))
            WorldInput.Send(input);
    }

    /// <summary>Steps the game by what has passed since the frame before.</summary>
    private void FrameNow()
    {
        double now = _clock.Elapsed.TotalSeconds, passed = now - _lastFrame;
        _lastFrame = now;
        Frame(Math.Min(passed, LongestFrame));
    }

    /// <summary>
    /// The question for events, at the start of a frame, has not returned: whole frames go by inside it, without events,
    /// and the outer one then goes on as if it had just begun.
    /// </summary>
    private void GoOnWhileHeld()
    {
        if (!_isPolling || _isHeld || _clock.Elapsed.TotalSeconds - _lastFrame < FrameSeconds)
            return;
        _isHeld = true;
        try
        {
            if (Screen.Size != new Vector2(_window.Width, _window.Height))
                Take(new InputEvent(InputKind.Resized, X: _window.Width, Y: _window.Height));
            FrameNow();
        }
        finally
        {
            _isHeld = false;
        }
    }

    private double Since(double start) => Clock() - start;

    private void Collect()
    {
        _screen.Rest();
        // That gives back most, but holds all threads for longer than the loudspeaker can wait for the next samples.
        if (GameLoop.IsPaused)
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive);
        else
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
    }

    private void Draw(Action<SKCanvas> drawInterface)
    {
        if (_window.Width == 0 || _window.Height == 0)
            return;
        double start = Clock();
        Screen.DrawWorld(Renderer.Picture);
        Renderer.Draw(_window.Width, _window.Height);
        double world = Since(start);
        _screen.Draw(_window.Width, _window.Height, drawInterface);
        double both = Since(start);
        Screen.Drawn(_screen.Picture);
        Pictures?.DrawNext();
        Times = Times with { World = world, Interface = both - world, Pictures = Since(start) - both };
    }

    public void Dispose()
    {
        GameLoop.FrameStarting -= TakeInput;
        UiRoot.Window = null;
        Pictures?.Dispose();
        _screen.Dispose();
        Renderer.Dispose();
        _window.Dispose();
    }

    private void Close(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Close();
    }

    private void TakeInput()
    {
        while (!_isHeld && Poll(out var input))
            Take(input);
    }

    private bool Poll(out InputEvent input)
    {
        _isPolling = true;
        bool isThere = _window.Poll(out input);
        _isPolling = false;
        return isThere;
    }
}
