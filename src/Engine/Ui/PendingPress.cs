using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// A press that waits for somebody's answer, such as a server's. Until then what was pressed takes no second press, and soon
/// shows that the first one counts. Whatever a press leads to belongs to it by itself, however often it awaits something.
/// </summary>
public sealed class PendingPress
{
    /// <summary>Whoever is answered sooner sees the result instead.</summary>
    private const float Unnoticed = 0.2f;

    /// <summary>One question often follows another.</summary>
    private const float Pause = 0.1f;

    /// <summary>What is asked so long after the last answer goes on by itself, and keeps no button from being pressed.</summary>
    private const double Memory = 1;

    private const float LargestSign = 34;

    private static readonly AsyncLocal<PendingPress?> s_current = new();

    private readonly Widget _widget;
    private readonly Widget? _window = Modals.Top;
    private Icon? _sign;
    private double _answered = Time.RealNow;
    private float _waited, _paused;
    private int _questions;

    private PendingPress(Widget widget) => _widget = widget;

    /// <summary>What the player has pressed that led here; null where it was nothing, or is no more.</summary>
    public static Widget? Origin => s_current.Value?._widget is { IsGone: false } widget ? widget : null;

    /// <summary>A window that has opened or closed since is answer enough.</summary>
    internal bool IsOpen => _questions > 0 && Modals.Top == _window;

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
        if (!_widget.AwaitsAnswers || !_widget.Exists() || _questions == 0 && Time.RealNow - _answered > Memory)
            return false;
        _questions++;
        if (_widget.Pending != this)
        {
            _widget.Pending?.Hide();
            _widget.Pending = this;
            Motion.Run(_widget, Step, "pending");
        }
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
            _widget.Pending = null;
            return false;
        }
        if (_waited > Unnoticed && _sign is null)
            Show();
        return true;
    }

    private void Show()
    {
        _sign = TurningIcon.Create(MathF.Min(LargestSign, _widget.Size.Height * 0.7f));
        _sign.Floats = true;
        _widget.AddChild(_sign);
        _widget.IsPending = true;
    }

    private void Hide()
    {
        _sign?.Destroy();
        _sign = null;
        _widget.IsPending = false;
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
