using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>The ways out of the island, in the lower corner; the last one is the largest.</summary>
public sealed class HomeButtons : Row
{
    private const float Hidden = 170;
    private const double Arrival = 4;

    private readonly SortedDictionary<int, IconButton> _buttons = [];
    private readonly Dictionary<IconButton, Func<bool>> _waiting = [];

    public HomeButtons()
    {
        (AlignX, AlignY) = (Align.End, Align.End);
        Margin = (0, 0, 26, 24);
        Gap = 17;
    }

    /// <summary>Out of the way while a window shows that leaves the island in view.</summary>
    public bool IsAside
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            this.MoveTo(new SKPoint(0, value ? Hidden : 0));
        }
    }

    /// <summary>Adds a button, instead of one with the same place; one of a higher place stands further out.</summary>
    /// <param name="isMain">The one thing that the player should do next.</param>
    /// <param name="isOpen">Until then the button does not show.</param>
    public IconButton Offer(int place, string icon, string caption, ButtonKind kind, Action clicked, bool isMain = false, Func<bool>? isOpen = null)
    {
        if (_buttons.Remove(place, out var former))
            former.Destroy();
        var button = new IconButton(icon, isMain ? 104 : 78, kind)
        {
            Name = icon,
            Caption = caption,
            AlignY = Align.End,
            Sound = "MainUIAudio",
            Clicked = clicked,
        };
        _buttons[place] = button;
        if (isOpen is not null)
        {
            button.Active = false;
            _waiting[button] = isOpen;
        }
        AddChild(button, _buttons.Keys.TakeWhile(other => other < place).Count());
        return button;
    }

    /// <summary>Brings in what the player has opened meanwhile.</summary>
    internal void Refresh()
    {
        foreach (var (button, isOpen) in _waiting.ToArray())
        {
            if (!isOpen())
                continue;
            _waiting.Remove(button);
            button.Active = true;
            // What was open before is simply there.
            if (Time.SinceSceneLoad > Arrival)
                button.PopIn();
        }
    }
}
