using SkiaSharp;
using Velmor.Engine.Platform;

namespace Velmor.Engine.Ui;

public abstract partial class Widget
{
    /// <summary>What a press and release on the widget does.</summary>
    public Action? Clicked { get; set; }

    /// <summary>What keeping it pressed does; the release is then no click.</summary>
    public Action? Held { get; set; }

    /// <summary>Seconds between repeated <see cref="Held"/> calls; 0: only one.</summary>
    public float HoldRepeat { get; set; }

    /// <summary>Explanation that appears beside a resting mouse or a resting finger.</summary>
    public string? Tip { get; set; }

    /// <summary>Lets the player drag this widget somewhere.</summary>
    public DragSource? Drag { get; set; }

    /// <summary>Lets the player drop what is dragged onto this widget.</summary>
    public DropTarget? Drop { get; set; }

    /// <summary>Whether a press on it stays in the interface instead of reaching the world behind.</summary>
    public bool Solid { get; set; }

    /// <summary>Its buttons do at once what they say when a press on them closes a window that leaves the view.</summary>
    public bool WorksBesideWindows { get; set; }

    /// <summary>False: neither the widget nor anything in it reacts, and it is drawn grey.</summary>
    public bool Enabled { get; set => SetPlace(ref field, value); } = true;

    public bool IsUsable
    {
        get
        {
            for (Scenes.Node? node = this; node is Widget widget; node = node.Parent)
            {
                if (!widget.Enabled)
                    return false;
            }
            return ActiveInTree && !IsResting && Pending is not { IsOpen: true } && UiInput.IsUnlocked(this);
        }
    }

    /// <summary>After a press that has to be answered by somebody else, it takes no other one until then, and shows it.</summary>
    public bool AwaitsAnswers { get; set; }

    internal PendingPress? Pending { get; set; }

    /// <summary>Changes when the widget begins to stand for something else, which nobody has pressed yet.</summary>
    internal int Meaning { get; private set; }

    /// <summary>Takes no input for a moment.</summary>
    internal virtual bool IsResting => false;

    public bool IsPressed { get; private set; }

    /// <summary>The player presses one of its parts: that must not vanish before it is released.</summary>
    public bool HoldsPress => SelfAndDescendants(false).Any(static node => node is Widget { IsPressed: true });

    public bool IsHovered { get; private set; }
    public bool IsFocused => UiInput.Focused == this;

    /// <summary>The widget stands for something else from now on: what its last press still waits for no longer concerns it.</summary>
    public void ForgetPress()
    {
        Meaning++;
        Pending?.Hide();
    }

    /// <summary>Does what a click does.</summary>
    public virtual void Click() => PendingPress.Run(this, Clicked);

    protected internal virtual bool TakesPress => Clicked is not null || Held is not null || Tip is not null;

    /// <summary>Whether the keyboard can reach it.</summary>
    protected internal virtual bool TakesFocus => false;

    protected internal virtual void PressedAt(SKPoint point) { }

    /// <summary>The look after being pressed, released, hovered or focused.</summary>
    protected virtual void StateChanged() { }

    protected internal virtual void FocusChanged() => StateChanged();

    /// <summary>Takes over a pointer that has begun to move; points are in the widget's units.</summary>
    protected internal virtual bool BeginDrag(SKPoint start, SKPoint movement) => false;

    protected internal virtual void DragTo(SKPoint point) { }

    protected internal virtual void EndDrag(SKPoint point) { }

    protected internal virtual bool Wheel(float x, float y) => false;

    protected internal virtual bool KeyPressed(in InputEvent input) => false;

    protected internal virtual void TextEntered(string text) { }

    protected internal virtual void Composing(string text, int caret) { }

    internal void SetPressed(bool pressed)
    {
        if (IsPressed == pressed)
            return;
        IsPressed = pressed;
        StateChanged();
    }

    internal void SetHovered(bool hovered)
    {
        if (IsHovered == hovered)
            return;
        IsHovered = hovered;
        StateChanged();
    }

    /// <summary>The topmost solid or clickable widget at a point of the parent.</summary>
    internal virtual Widget? HitTest(SKPoint point)
    {
        if (!Active || IsDoomed || Zoom == 0 || Opacity <= 0.004f)
            return null;
        point = FromParent(point);
        var inside = SKRect.Create(Size).Contains(point);
        if (ClipsContent && !inside)
            return null;
        for (var i = Children.Count - 1; i >= 0; i--)
        {
            if (Children[i] is Widget child && child.HitTest(point) is { } hit)
                return hit;
        }
        return inside && (Solid || TakesPress || Drag is not null || Drop is not null) ? this : null;
    }
}
