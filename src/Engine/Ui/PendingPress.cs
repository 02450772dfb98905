using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// A press that waits for somebody's answer, such as a server's. Until then what was pressed takes no second press, and soon
/// shows that the first one counts. Whatever a press leads to belongs to it by itself, however often it awaits something.
/// </summary>
public sealed class PendingPress
{
    /// <summary>Signs of presses whose window has closed lie over the home screen.</summary>
    private const int LayerOrder = Modals.LayerOrder - 10;

    /// <summary>Whoever is answered sooner sees the result instead.</summary>
    private const float Unnoticed = 0.2f;

    /// <summary>One question often follows another.</summary>
    private const float Pause = 0.1f;

    /// <summary>What is asked so long after the last answer goes on by itself, and keeps no button from being pressed.</summary>
    private const double Memory = 1;

    private const float LargestSign = 34;

    private static readonly AsyncLocal<PendingPress?> s_current = new();

    private readonly Widget _widget;
    private readonly SKPoint _place;
    private readonly Widget? _window = Modals.Top;
    private readonly int _windows = Modals.Count;
    private readonly int _meaning;
    private Widget? _host, _sign;
    private double _answered = Time.RealNow;
    private float _waited, _paused;
    private int _questions;

    private PendingPress(Widget widget)
    {
        _widget = widget;
        _meaning = widget.Meaning;
        if (widget.AwaitsAnswers)
            _place = widget.ToScreen(new(widget.Size.Width / 2, widget.Size.Height / 2));
    }

    /// <summary>What the player has pressed that led here; null where it was nothing, or is no more.</summary>
    public static Widget? Origin => s_current.Value?._widget is { IsGone: false } widget ? widget : null;

    /// <summary>A window that has opened since is answer enough.</summary>
    internal bool IsOpen => _questions > 0 && (Modals.Top == _window || HasClosed);

    private bool HasClosed => Modals.Count < _windows;

    /// <summary>Does what a press on a widget leads to.</summary>
    public static void Run(Widget pressed, Action? work)
    {
        var before = s_current.Value;
        s_current.Value = new(pressed);
        try
        {
            work?.Invoke();
        }
        finally
        {
            s_current.Value = before;
        }
    }

    /// <summary>Somebody is asked on behalf of the press that led here, until this is disposed of.</summary>
    public static IDisposable? Ask() => s_current.Value is { } press && press.Begin() ? new Question(press) : null;

    private bool Begin()
    {
        if (!_widget.AwaitsAnswers || _widget.Meaning != _meaning || _questions == 0 && Time.RealNow - _answered > Memory)
            return false;
        _questions++;
        var host = HasClosed || !_widget.Exists() ? UiRoot.OfOrder(LayerOrder) : _widget;
        if (_host == host)
            return true;
        Hide();
        _host = host;
        if (host == _widget)
        {
            _widget.Pending?.Hide();
            _widget.Pending = this;
        }
        Motion.Run(host, seconds => _host == host && Step(seconds));
        return true;
    }

    private void End()
    {
        _questions--;
        _answered = Time.RealNow;
    }

    private bool Step(float seconds)
    {
        (_waited, _paused) = IsOpen ? (_waited + seconds, 0) : (_waited, _paused + seconds);
        if (_paused > Pause)
        {
            Hide();
            return false;
        }
        if (_waited > Unnoticed && _sign is null)
            Show();
        return true;
    }

    private void Show()
    {
        if (_host == _widget)
        {
            _sign = TurningIcon.Create(MathF.Min(LargestSign, _widget.Size.Height * 0.7f));
            _sign.Floats = _widget.IsPending = true;
        }
        else
        {
            _sign = new Box(BoxLook.Dark) { Solid = false, Padding = 9, Pin = _place, Pivot = new(0.5f, 0.5f), Children = { TurningIcon.Create(LargestSign) } };
        }
        _host!.AddChild(_sign);
    }

    internal void Hide()
    {
        _sign?.Destroy();
        (_sign, _host) = (null, null);
        if (_widget.Pending == this)
            (_widget.Pending, _widget.IsPending) = (null, false);
    }

    private sealed class Question(PendingPress press) : IDisposable
    {
        private PendingPress? _press = press;

        public void Dispose()
        {
            _press?.End();
            _press = null;
        }
    }
}
