using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>The ways out of the island, in the lower corner; the last one is the largest.</summary>
public sealed class HomeButtons : Row
{
    private const float Hidden = 170;

    private readonly SortedDictionary<int, IconButton> _buttons = [];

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
            float from = Offset.Y;
            Motion.Run(this, 0.22f, t => Offset = new SKPoint(0, from + ((value ? Hidden : 0) - from) * t), name: "aside");
        }
    }

    /// <summary>Adds a button; one of a higher place stands further out.</summary>
    /// <param name="isMain">The one thing that the player should do next.</param>
    public IconButton Offer(int place, string icon, string caption, ButtonKind kind, Action clicked, bool isMain = false)
    {
        if (_buttons.Remove(place, out var former))
            former.Destroy();
        var button = new IconButton(icon, isMain ? 104 : 78, kind) { Name = icon, Caption = caption, AlignY = Align.End, Sound = "MainUIAudio", Clicked = clicked };
        _buttons[place] = button;
        AddChild(button, _buttons.Keys.TakeWhile(other => other < place).Count());
        return button;
    }
}
