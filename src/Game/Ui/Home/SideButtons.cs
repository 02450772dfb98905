using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>What stands along the right edge below the options: letters, friends, and faces whose owners a press finds on the island.</summary>
public sealed class SideButtons : Column
{
    private const float Hidden = 90;

    private readonly Dictionary<Face, Func<bool>> _isKnown = [];

    public SideButtons()
    {
        (AlignX, AlignY) = (Align.End, Align.Start);
        Margin = (14, 76, 14, 0);
        Gap = 13;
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
            this.MoveTo(new SKPoint(!value ? 0 : IsMirrored ? -Hidden : Hidden, 0));
        }
    }

    /// <summary>A face that leads the camera to somebody or something.</summary>
    /// <param name="isKnown">Until then it does not show.</param>
    public Face Offer(string picture, string name, Action go, Func<bool> isKnown)
    {
        var face = new Face(picture, 42) { Name = $"Find {name}", Tip = name, AlignX = Align.Center, Active = false, Clicked = go };
        _isKnown[face] = isKnown;
        Add(face);
        return face;
    }

    internal void Refresh()
    {
        foreach (var (face, isKnown) in _isKnown)
            face.Active = isKnown();
    }
}
