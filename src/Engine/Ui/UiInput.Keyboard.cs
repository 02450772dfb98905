using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Keys, and the widget that they go to.</summary>
internal static partial class UiInput
{
    public static Widget? Focused { get; private set; }

    /// <summary>The focus is shown only to those who move it by keyboard.</summary>
    public static bool ShowsFocus { get; private set; }

    public static void Focus(Widget? widget)
    {
        if (Focused == widget)
            return;
        var former = Focused;
        Focused = widget;
        if (former.Exists())
            former.FocusChanged();
        widget?.FocusChanged();
    }

    /// <summary>Does what a click on the middle of a widget does, unless that takes none now.</summary>
    internal static void PressByKey(Widget widget)
    {
        var middle = widget.ToScreen(new(widget.Size.Width / 2, widget.Size.Height / 2));
        if (!widget.IsUsable || IsCovered(widget, middle))
            return;
        SecondLook.Pressed(middle, widget);
        Click(widget, middle);
    }

    /// <summary>Another layer lies over it, such as the one that has the player wait for the server.</summary>
    private static bool IsCovered(Widget widget, SKPoint middle) => HitAt(middle) is { } hit && Upwards(hit).Last() != Upwards(widget).Last();

    private static bool Key(in InputEvent input)
    {
        foreach (var widget in Upwards(Usable(Focused)))
        {
            if (widget.KeyPressed(input))
                return true;
        }
        switch (input.Key)
        {
            case Platform.Key.Tab:
                return MoveFocus(input.Modifiers.HasFlag(KeyModifiers.Shift) ? -1 : 1);
            case Platform.Key.Enter or Platform.Key.KeypadEnter or Platform.Key.Space when Usable(Focused) is { } focused:
                if (!input.Repeat)
                    PressByKey(focused);
                return true;
            case Platform.Key.Enter or Platform.Key.KeypadEnter when !input.Repeat && Modals.Confirmation is { IsUsable: true } confirmation:
                PressByKey(confirmation);
                return true;
            case Platform.Key.Escape when !IsLocked:
                // Held down, it would close the question that it has just brought up, and ask again.
                return input.Repeat || Modals.CloseTop();
            default:
                return false;
        }
    }

    private static bool MoveFocus(int step)
    {
        // What a window covers cannot be reached by keyboard either.
        IEnumerable<Widget> area = Modals.Top is { } top ? [top] : UiRoot.Roots;
        var reachable = area.SelectMany(w => w.SelfAndDescendants(false)).OfType<Widget>().Where(w => w.TakesFocus && w.IsUsable).ToList();
        if (reachable.Count == 0)
            return false;
        ShowsFocus = true;
        var at = Focused is null ? -1 : reachable.IndexOf(Focused);
        var next = reachable[at < 0 ? (step > 0 ? 0 : reachable.Count - 1) : (at + step + reachable.Count) % reachable.Count];
        Focus(next);
        foreach (var view in Upwards(next.Parent as Widget).OfType<ScrollView>())
            view.BringIntoView(next);
        return true;
    }
}
