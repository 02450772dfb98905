using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>Escape presses the button that leads out of a scene, unless it closes a window there.</summary>
public sealed class WayOut(Widget back) : Component
{
    protected override void OnCreated() => WorldInput.Received += Take;

    protected override void OnDestroyed() => WorldInput.Received -= Take;

    private void Take(InputEvent input)
    {
        if (input is { Kind: InputKind.KeyDown, Key: Key.Escape } && Modals.Count == 0 && !UiRoot.IsLocked && back.IsUsable && IsInReach())
            back.Click();
    }

    /// <summary>While somebody speaks or the button is not there yet, the mouse could not press it either.</summary>
    private bool IsInReach()
    {
        var area = back.ScreenBounds;
        var middle = new SKPoint(area.MidX, area.MidY);
        return SKRect.Create(UiRoot.ScreenSize).Contains(middle) && UiRoot.At(middle)?.IsWithin(back) == true;
    }
}
