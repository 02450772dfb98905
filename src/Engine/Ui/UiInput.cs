using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Finds out what the player means: click, hold, drag, scroll, typing; and which widget is meant.</summary>
internal static partial class UiInput
{
    /// <summary>A pointer that moved less is still clicking.</summary>
    private const float ClickSlop = 9;

    private const float HoldSeconds = 0.45f;
    private const float TipSeconds = 0.55f;

    private sealed class Press
    {
        public required Widget Hit;
        public Widget? Target;
        public Widget? Dragged;
        public bool CarriesGhost;
        public SKPoint Start;
        public SKPoint Now;
        public SKPoint Grip;
        public float HeldFor;
        public bool WasHeld;
    }

    private static readonly Dictionary<long, Press> s_presses = [];
    private static readonly HashSet<long> s_worldPresses = [];
    private static Widget? s_hovered;
    private static float s_hoveredFor;
    private static SKPoint? s_mouse;

    public static void Reset()
    {
        s_presses.Clear();
        s_worldPresses.Clear();
        s_hovered = null;
        s_mouse = null;
        s_unlocked = null;
        s_lockedScene = null;
        Focused = null;
        ShowsFocus = false;
        Tooltip.Forget();
        SecondLook.Reset();
        ForgetChanges();
    }

    public static bool Handle(in InputEvent input)
    {
        var point = UiRoot.ToUnits(input.X, input.Y);
        switch (input.Kind)
        {
            case InputKind.PointerDown:
                return Down(input, point);
            case InputKind.PointerMove:
                if (input.Pointer == 0)
                    s_mouse = point;
                return Move(input, point);
            case InputKind.PointerLeave:
                s_mouse = null;
                Hover(null);
                return false;
            case InputKind.PointerUp:
                return Up(input, point);
            case InputKind.Wheel:
                return Wheel(input, point);
            case InputKind.KeyDown:
                return Key(input);
            case InputKind.Text when Usable(Focused) is { } focused:
                focused.TextEntered(input.Text ?? "");
                return true;
            case InputKind.Compose when Usable(Focused) is { } focused:
                focused.Composing(input.Text ?? "", input.Caret);
                return true;
            case InputKind.FocusLost:
                foreach (var press in s_presses.Values)
                    Cancel(press);
                s_presses.Clear();
                s_worldPresses.Clear();
                return false;
            default:
                return false;
        }
    }

    /// <summary>A widget that was hidden or removed keeps neither pointer nor focus.</summary>
    public static void Forget(Widget widget)
    {
        if (Focused == widget)
            Focus(null);
        if (s_hovered == widget)
            Hover(null);
        foreach (var press in s_presses.Values)
        {
            if (press.Target == widget)
            {
                widget.SetPressed(false);
                press.Target = null;
            }
            if (press.Dragged == widget)
            {
                press.Dragged = null;
                press.WasHeld = true;
                widget.IsCarried = false;
                if (press.CarriesGhost)
                    widget.Drag?.Ended?.Invoke(press.Now, widget);
                press.CarriesGhost = false;
            }
        }
    }

    public static void Step(float seconds)
    {
        WatchChange();
        SecondLook.Check(ClickableAt);
        foreach (var press in s_presses.Values.ToArray())
        {
            if (press.Dragged is not null || Usable(press.Target) is not { } target)
                continue;
            // Who presses a thing to pull it away wants it somewhere else, not to hold it.
            if (!Contains(target, press.Now))
                continue;
            press.HeldFor += seconds;
            if (press.HeldFor < HoldSeconds || (press.WasHeld && target.HoldRepeat <= 0))
                continue;
            if (target.Held is { } held)
            {
                press.WasHeld = true;
                press.HeldFor = HoldSeconds - target.HoldRepeat;
                held();
            }
            else if (target.Tip is not null)
            {
                press.WasHeld = target.Clicked is null;
                Tooltip.Show(target);
            }
        }
        // A window that opens, closes or scrolls moves things under a mouse that rests.
        if (s_mouse is { } mouse && s_presses.Count == 0 && s_worldPresses.Count == 0)
            Hover(Usable(ClickableAt(mouse)));
        if (UiRoot.Window is { } window)
            window.Pointer = MousePointer.ShapeOver(s_hovered, s_presses.Count + s_worldPresses.Count > 0);
        if (s_hovered is { Tip: not null } && s_presses.Count == 0)
        {
            s_hoveredFor += seconds;
            if (s_hoveredFor >= TipSeconds)
                Tooltip.Show(s_hovered);
        }
    }

    internal static Widget? HitAt(SKPoint point)
    {
        for (var i = UiRoot.Roots.Count - 1; i >= 0; i--)
        {
            if (UiRoot.Roots[i].HitTest(point) is { } hit)
                return hit;
        }
        return null;
    }

    private static Widget? ClickableIn(Widget? hit) => Upwards(hit).FirstOrDefault(static w => w.TakesPress);

    private static Widget? ClickableAt(SKPoint point) => ClickableIn(HitAt(point));

    private static void Click(Widget target, SKPoint place)
    {
        var window = Modals.Top;
        SecondLook.Clicked();
        UiRoot.TellClick(target);
        target.Click();
        Changed(Modals.Top != window ? s_otherWindow : s_sameWindow, place);
    }

    /// <summary>A press beside a window that leaves the view means the button that lies there in full light.</summary>
    internal static void ClickBeside(SKPoint place)
    {
        if (!IsLocked && Usable(ClickableAt(place)) is Button { Offer: null } button && Upwards(button).Any(static w => w.WorksBesideWindows))
            Click(button, place);
    }

    private static Widget? Usable(Widget? widget) => widget.Exists() && widget.IsUsable ? widget : null;

    private static IEnumerable<Widget> Upwards(Widget? widget)
    {
        for (Node? node = widget; node is Widget each; node = node.Parent)
            yield return each;
    }

    private static bool Down(in InputEvent input, SKPoint point)
    {
        Tooltip.Hide();
        ShowsFocus = false;
        SecondLook.Check(ClickableAt);
        var hit = HitAt(point);
        if (IsSecondPress(point, hit is null))
            return true;
        if (IsLocked && (hit is null || !IsUnlocked(hit)))
            UiRoot.TellLock();
        if (hit is null && !IsLocked)
        {
            s_worldPresses.Add(input.Pointer);
            SecondLook.Pressed(point, null);
            Focus(null);
            return false;
        }
        if (hit is null || input.Button is not (PointerButton.None or PointerButton.Left))
            return true;
        if (s_presses.Remove(input.Pointer, out var lost))
            Cancel(lost);
        var clickable = ClickableIn(hit);
        SecondLook.Pressed(point, clickable);
        var press = new Press { Hit = hit, Start = point, Now = point, Target = Usable(clickable) };
        s_presses[input.Pointer] = press;
        var wanted = Upwards(hit).FirstOrDefault(static w => w.TakesFocus);
        // What is off takes nothing, nor does a question that waits for its answer: whoever writes goes on writing.
        if (wanted is null ? !Modals.IsTopNew && !Modals.IsTopAsking : wanted.IsUsable)
            Focus(wanted);
        press.Target?.SetPressed(true);
        press.Target?.PressedAt(press.Target.ToLocal(point));
        return true;
    }

    private static bool Move(in InputEvent input, SKPoint point)
    {
        if (!s_presses.TryGetValue(input.Pointer, out var press))
        {
            if (s_worldPresses.Contains(input.Pointer))
                return false;
            var hit = HitAt(point);
            if (input.Pointer == 0)
                Hover(Usable(ClickableIn(hit)));
            return hit is not null;
        }
        press.Now = point;
        if (press.Dragged is null && !press.WasHeld && SKPoint.Distance(press.Start, point) > ClickSlop)
            BeginDrag(press);
        if (press.CarriesGhost)
            press.Dragged?.Drag?.Moved?.Invoke(point);
        else if (press.Dragged is { } dragged)
            dragged.DragTo(dragged.ToLocal(point));
        else
            press.Target?.SetPressed(Contains(press.Target, point));
        return true;
    }

    private static bool Up(in InputEvent input, SKPoint point)
    {
        if (s_worldPresses.Remove(input.Pointer))
            return false;
        if (!s_presses.TryGetValue(input.Pointer, out var press))
            return HitAt(point) is not null;
        if (input.Button is not (PointerButton.None or PointerButton.Left))
            return true;
        s_presses.Remove(input.Pointer);
        press.Now = point;
        if (press.CarriesGhost)
            EndCarry(press);
        else if (press.Dragged is { } dragged)
            dragged.EndDrag(dragged.ToLocal(point));
        else if (press.Target is { } target)
        {
            // What glides away under a pointer that rests was pressed all the same.
            var isMeant = Contains(target, point) || SKPoint.Distance(press.Start, point) <= ClickSlop;
            var clicks = !press.WasHeld && isMeant && Usable(target) is not null;
            target.SetPressed(false);
            if (clicks)
                Click(target, point);
        }
        return true;
    }

    private static bool Wheel(in InputEvent input, SKPoint point)
    {
        var hit = HitAt(point);
        foreach (var widget in Upwards(hit))
        {
            if (widget.IsUsable && widget.Wheel(input.DeltaX, input.DeltaY))
                break;
        }
        return hit is not null || IsLocked;
    }

    private static void Hover(Widget? widget)
    {
        if (s_hovered == widget)
            return;
        if (s_hovered.Exists())
            s_hovered.SetHovered(false);
        s_hovered = widget;
        s_hoveredFor = 0;
        Tooltip.Hide();
        widget?.SetHovered(true);
    }

    private static bool Contains(Widget widget, SKPoint point)
    {
        var bounds = SKRect.Create(widget.Size);
        bounds.Inflate(6, 6);
        return bounds.Contains(widget.ToLocal(point));
    }
}
