using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>
/// Something that the player is to press, in the interface or in the world. It may come later than the guide, and may
/// be made anew at any time: whoever asks is told how it is now.
/// </summary>
public abstract class GuideTarget
{
    /// <summary>Where it is, in units of the interface, even beyond the edge of the screen; nothing while it does not exist.</summary>
    public abstract SKRect? Area { get; }

    /// <summary>Something else lies over it and would get the press.</summary>
    public abstract bool IsCovered { get; }

    /// <summary>What takes the press: all that reacts while a guide insists on this target.</summary>
    public abstract Widget? Touch { get; }

    public bool IsOnScreen => Area is { } area && SKRect.Create(UiRoot.ScreenSize).Contains(area.MidX, area.MidY);

    public bool IsInReach => IsOnScreen && !IsCovered;

    public abstract bool IsPressedBy(Widget pressed);

    public virtual bool IsPressedBy(Node place) => false;

    /// <summary>Whether something contains the target, like its window: a press there has missed, and means nothing.</summary>
    public virtual bool IsWithin(Widget pressed) => false;

    /// <summary>To bring it into view moves the camera, which is the player's own.</summary>
    public virtual bool MovesView => false;

    /// <summary>Picture of it, for an arrow that leads there.</summary>
    public virtual string Icon => "search";

    /// <summary>Scrolls to it, or has the camera look there.</summary>
    public abstract void BringIntoView();

    /// <summary>Nobody points here any longer.</summary>
    public virtual void Release() { }
}
