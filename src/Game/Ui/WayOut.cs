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
        if (input is { Kind: InputKind.KeyDown, Key: Key.Escape } && Modals.Count == 0 && !UiRoot.IsLocked && back.IsUsable)
            back.Click();
    }
}
