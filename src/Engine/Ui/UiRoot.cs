using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// One layer of the interface, as large as the window. Roots of higher order lie on top. The static members are
/// the interface as a whole: the window loop draws it and hands it the input.
/// </summary>
public sealed class UiRoot : Widget
{
    private static readonly List<UiRoot> s_roots = [];
    private static readonly UiPainter s_painter = new();
    private static SKSizeI s_pixels = new(1280, 720);
    private static bool s_isLayingOut;
    private static long s_steppedFrame = -1;

    private readonly int _order;

    static UiRoot() => GameLoop.OnReset(Reset);

    public UiRoot(int order = 0)
    {
        _order = order;
        Name = "Interface";
        Add(new UiStep());
    }

    public int Order => _order;

    /// <summary>Pixels for one unit.</summary>
    public static float PixelsPerUnit => MathF.Min(s_pixels.Height / 720f, s_pixels.Width / 1180f);

    /// <summary>The window in units.</summary>
    public static SKSize ScreenSize => new(s_pixels.Width / PixelsPerUnit, s_pixels.Height / PixelsPerUnit);

    /// <summary>All roots that show, the lowest first.</summary>
    internal static IReadOnlyList<UiRoot> Roots => s_roots;

    /// <summary>Plays the interface's sounds by name.</summary>
    public static Action<string>? Sound { get; set; }

    /// <summary>Gives clipboard and typing; without a window both work within the program.</summary>
    public static IWindow? Window { get; set; }

    public static void Resize(int pixelWidth, int pixelHeight)
    {
        var pixels = new SKSizeI(Math.Max(1, pixelWidth), Math.Max(1, pixelHeight));
        if (pixels == s_pixels)
            return;
        s_pixels = pixels;
        foreach (var root in s_roots)
            root.InvalidateLayout();
    }

    /// <summary>Draws the interface as <see cref="Draw(SKCanvas)"/> does, but lets a new window wait some frames instead of holding up this one.</summary>
    internal static void DrawInTime(SKCanvas canvas) => Draw(canvas, TimeSpan.FromMilliseconds(12));

    /// <summary>As <see cref="DrawInTime"/>, in the first frame of a scene, which takes long by itself: more of the interface comes a frame later.</summary>
    internal static void DrawAtFirst(SKCanvas canvas) => Draw(canvas, TimeSpan.FromMilliseconds(4));

    /// <summary>Draws the whole interface over what is on the canvas, whose size it takes over.</summary>
    public static void Draw(SKCanvas canvas) => Draw(canvas, null);

    private static void Draw(SKCanvas canvas, TimeSpan? patience)
    {
        if (canvas.GetDeviceClipBounds(out var clip))
            Resize(clip.Width, clip.Height);
        LayOut();
        s_painter.Begin(canvas, PixelsPerUnit, s_pixels, patience);
        canvas.Save();
        var matrix = SKMatrix.CreateScale(PixelsPerUnit, PixelsPerUnit);
        foreach (var root in s_roots)
            root.Draw(s_painter, matrix);
        UiInput.DrawDragged(s_painter, matrix);
        canvas.Restore();
    }

    /// <summary>Brings all places up to date; drawing and input do it by themselves.</summary>
    public static void LayOut()
    {
        if (s_isLayingOut)
            return;
        s_isLayingOut = true;
        // A widget may learn its size only now and react to it: a second pass settles that.
        for (var pass = 0; pass < 3; pass++)
        {
            foreach (var root in s_roots.ToArray())
                root.TakeScreen();
        }
        s_isLayingOut = false;
    }

    private void TakeScreen()
    {
        try
        {
            Measure(ScreenSize);
            Arrange(SKRect.Create(ScreenSize));
        }
        catch (Exception e)
        {
            Log.Error(e, ToString());
        }
    }

    /// <summary>Gives the interface an event. False: it is not for the interface, the world may have it.</summary>
    public static bool Handle(in InputEvent input)
    {
        if (input.Kind == InputKind.Resized)
            return false;
        if (Hands.Ignore(input))
            return true;
        Hands.See(input);
        LayOut();
        try
        {
            return UiInput.Handle(input);
        }
        catch (Exception e)
        {
            Log.Error(e, $"interface, {input.Kind}");
            return true;
        }
    }

    /// <summary>The player presses something; told before it does what it does.</summary>
    public static event Action<Widget>? WidgetPressed;

    /// <summary>A press got no answer because everything but a few widgets is locked.</summary>
    public static event Action? LockPressed;

    /// <summary>The topmost widget of that name that shows.</summary>
    public static Widget? Find(string name)
    {
        for (int i = s_roots.Count - 1; i >= 0; i--)
        {
            if (s_roots[i].SelfAndDescendants(false).LastOrDefault(node => node.Name == name && node is Widget { IsDoomed: false }) is Widget found)
                return found;
        }
        return null;
    }

    /// <summary>What a press at this place would meet; null for the world.</summary>
    public static Widget? At(SKPoint place) => UiInput.HitAt(place);

    /// <inheritdoc cref="SecondLook.SecondsSincePress"/>
    public static double SecondsSincePress => SecondLook.SecondsSincePress;

    internal static void TellLock() => LockPressed?.Invoke();

    internal static void TellClick(Widget widget) => WidgetPressed?.Invoke(widget);

    /// <summary>Lets only these widgets react, and nothing of the world, until <see cref="Unlock"/>; it ends by itself with the widgets or the scene.</summary>
    public static void LockAllBut(params Widget[] widgets) => UiInput.Lock(widgets);

    public static void Unlock() => UiInput.Unlock();

    public static bool IsLocked => UiInput.IsLocked;

    public static SKPoint ToUnits(float pixelX, float pixelY) => new(pixelX / PixelsPerUnit, pixelY / PixelsPerUnit);

    /// <summary>The topmost layer of that order in the running scene, made when there is none.</summary>
    public static UiRoot OfOrder(int order)
    {
        if (s_roots.FirstOrDefault(r => r.Order == order) is { IsDoomed: false } root)
            return root;
        var scene = SceneManager.Current ?? throw new InvalidOperationException("There is no scene to show this in");
        return scene.Add(new UiRoot(order));
    }

    protected internal override void ActiveInTreeChanged()
    {
        base.ActiveInTreeChanged();
        s_roots.Remove(this);
        if (ActiveInTree)
            s_roots.Insert(s_roots.FindLastIndex(r => r.Order <= _order) + 1, this);
    }

    /// <summary>Frees all pictures; what still shows paints itself anew.</summary>
    internal static void DropPictures() => s_painter.DropAll();

    internal static void RefreshAll()
    {
        foreach (var widget in s_roots.SelectMany(r => r.SelfAndDescendants()).OfType<Widget>())
        {
            widget.Invalidate();
            widget.InvalidateLayout();
        }
    }

    private static void Reset()
    {
        DropPictures();
        s_roots.Clear();
        (WidgetPressed, LockPressed) = (null, null);
        UiInput.Reset();
        Motion.Reset();
        s_pixels = new SKSizeI(1280, 720);
        s_steppedFrame = -1;
    }

    /// <summary>Steps the interface once a frame in real time, however many roots there are.</summary>
    private sealed class UiStep : Component
    {
        public override int Order => -1000;

        protected internal override void OnFrame()
        {
            if (s_steppedFrame == Time.FrameCount)
                return;
            s_steppedFrame = Time.FrameCount;
            UiInput.Step(Time.UnscaledDelta);
            Motion.StepAll(Time.UnscaledDelta);
        }
    }
}
