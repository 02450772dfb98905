using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Windows that lie on one another; only the topmost one reacts.</summary>
public static class Modals
{
    public const int LayerOrder = 500;

    /// <summary>The second half of a double click must not close what the first one opened.</summary>
    private const double OpeningSeconds = 0.5;

    /// <summary>A window whose parts change all the time would never be all painted.</summary>
    private const int MostFramesAhead = 24;

    private static readonly List<Dimmer> s_open = [];

    static Modals() => GameLoop.OnReset(s_open.Clear);

    public static Widget? Top => Open().LastOrDefault()?.Window;

    public static int Count => Open().Count;

    /// <summary>The topmost one is no panel but a show that writes all over the screen: what lies below only disturbs its texts.</summary>
    public static bool IsShow => Top is not (null or Panel);

    /// <summary>A window that leaves the view free is open, also while others lie on it.</summary>
    public static bool IsBesideView => Open().Exists(static d => d.Window is Panel { LeavesView: true });

    public static bool IsOpen(Widget window) => Open().Exists(d => d.Window == window);

    /// <summary>Shows a window in the middle of a dimmed screen.</summary>
    /// <param name="window">Is destroyed when it closes.</param>
    /// <param name="canClose">Whether Escape and a press beside it close it; a panel answers that itself.</param>
    /// <param name="closed">Called once, whoever closes it; not when it ends with its scene.</param>
    public static void Open(Widget window, bool canClose = true, Action? closed = null)
    {
        window.AlignX ??= Align.Center;
        window.AlignY ??= Align.Center;
        window.Active = true;
        var dimmer = new Dimmer(window, canClose, ShadeUnder(window)) { Closed = closed };
        s_open.Add(dimmer);
        UiRoot.OfOrder(LayerOrder).Add(dimmer);
        // Whoever is asked to write writes at once.
        var field = window.SelfAndDescendants(false).OfType<TextInput>().FirstOrDefault();
        UiInput.Focus(field);
        // A short entry is mostly replaced, a letter goes on.
        if (field is { IsMultiline: false })
            field.SelectAll();
        window.PopIn();
        Motion.Run(dimmer, 0.2f, t => dimmer.Darkness = t);
    }

    /// <summary>False: this window is not open.</summary>
    public static bool Close(Widget window)
    {
        if (Open().FirstOrDefault(d => d.Window == window) is not { } dimmer)
            return false;
        bool wasOnTop = s_open[^1] == dimmer;
        s_open.Remove(dimmer);
        if (wasOnTop && s_open.Count > 0)
            s_open[^1].SeenAgainAt = Time.RealNow;
        dimmer.IsClosing = true;
        window.Enabled = false;
        window.IsLeaving = true;
        window.AwaitsPaint = false;
        Motion.Run(dimmer, 0.16f, t => dimmer.Darkness = 1 - t);
        window.PopOut(dimmer.Destroy);
        dimmer.Closed?.Invoke();
        return true;
    }

    public static void CloseAll()
    {
        foreach (var dimmer in Open().ToArray())
        {
            if (dimmer.Window is Panel panel)
                panel.Close();
            else
                Close(dimmer.Window);
        }
    }

    /// <summary>The topmost window has only just opened; presses may still be meant for what was there before.</summary>
    internal static bool IsTopNew => Open().LastOrDefault() is { IsNew: true };

    /// <summary>The topmost window stays until it has its answer.</summary>
    internal static bool IsTopAsking => Top is Panel { CanClose: false };

    /// <summary>
    /// What Enter presses: a window's answer, or all of a window that waits for any press. Nobody answers what has only just
    /// opened, or what another window has only just left free.
    /// </summary>
    internal static Widget? Confirmation => Open().LastOrDefault() switch
    {
        null or { IsNew: true } or { IsSeenAnew: true } => null,
        { Window: Panel panel } => panel.Confirm,
        { Window: var window } => window.Clicked is null ? null : window,
    };

    /// <summary>What Escape does. False: nothing was open.</summary>
    internal static bool CloseTop()
    {
        if (Open().LastOrDefault() is not { } dimmer)
            return false;
        // A window that only its answer closes is left by that.
        if (dimmer.Window is not Panel { CanClose: false })
            dimmer.AskToClose();
        else if (Confirmation is { IsUsable: true } answer)
            answer.Click();
        return true;
    }

    private static float ShadeUnder(Widget window) => window switch
    {
        Panel { LeavesView: true } => 0.14f,
        _ when Count == 0 => 0.56f,
        Panel => 0.3f,
        // A show has no frame that would set its words apart from those of the window below.
        _ => 0.86f,
    };

    /// <summary>Windows end with their scene.</summary>
    private static List<Dimmer> Open()
    {
        s_open.RemoveAll(static d => !d.Exists() || !d.Window.Exists());
        return s_open;
    }

    private sealed class Dimmer : Overlay
    {
        private readonly bool _canClose;
        private readonly float _strength;
        private readonly double _openedAt = Time.RealNow;
        private bool _isPressedBeside;
        private SKPoint _pressedAt;

        // A new window has dozens of parts to paint. It comes when all are there, and everything else goes on meanwhile.
        private bool _isPainted;
        private int _framesAhead;

        public Dimmer(Widget window, bool canClose, float strength)
        {
            (Window, _canClose, _strength) = (window, canClose, strength);
            Solid = true;
            Add(window);
            Clicked = AskToClose;
        }

        public Widget Window { get; }
        public Action? Closed { get; init; }
        public bool IsNew => Time.RealNow - _openedAt <= OpeningSeconds;

        /// <summary>When the window that lay on it has closed.</summary>
        public double SeenAgainAt { get; set; } = double.NegativeInfinity;
        public bool IsSeenAnew => Time.RealNow - SeenAgainAt <= OpeningSeconds;
        public float Darkness { get; set; }

        /// <summary>A press on the window that none of its parts wants ends here, too.</summary>
        protected internal override void PressedAt(SKPoint point) =>
            (_pressedAt, _isPressedBeside) = (point, !Window.Bounds.Contains(point) && !IsNew);

        public override void Click()
        {
            if (!_isPressedBeside)
                return;
            base.Click();
            if (IsClosing && Window is Panel { LeavesView: true } && Top is null)
                UiInput.ClickBeside(ToScreen(_pressedAt));
        }

        /// <summary>What still fades away is in nobody's way.</summary>
        public bool IsClosing { get; set; }

        internal override Widget? HitTest(SKPoint point) => IsClosing ? null : base.HitTest(point);

        public void AskToClose()
        {
            if (Window is Panel panel)
            {
                if (!panel.CanClose)
                    return;
                UiRoot.Sound?.Invoke("ClosePanelAudio");
                panel.Close();
            }
            else if (_canClose)
            {
                Modals.Close(Window);
            }
            else if (Confirmation == Window)
            {
                // It waits for any press, and goes on by itself.
                Window.Click();
            }
        }

        private protected override void DrawChildren(UiPainter painter, SKMatrix matrix, bool grey)
        {
            painter.Fill(matrix, Size, Theme.Night.WithAlpha((byte)(255 * _strength * Darkness)));
            if (!_isPainted && Window.Opacity > 0)
                _isPainted = IsClosing || ++_framesAhead > MostFramesAhead || painter.PaintAhead(() => base.DrawChildren(painter, matrix, grey));
            Window.AwaitsPaint = !_isPainted && Window.Opacity > 0;
            if (_isPainted)
                base.DrawChildren(painter, matrix, grey);
        }
    }
}
