using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Picking;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;

namespace Velmor.World;

/// <summary>Takes the taps on the sea: one that begins and ends on the same thing, without a drag between.</summary>
public sealed class ClickOnWorldMap(Action<Node> tapped) : Component
{
    private Node? _pressed;
    private CameraHandler? _camera;

    private static bool IsFree => Modals.Count == 0;

    protected override void OnCreated()
    {
        _camera = Get<CameraHandler>();
        // Before the camera, which forgets a drag when the finger leaves.
        WorldInput.Received += Take;
    }

    protected override void OnDestroyed() => WorldInput.Received -= Take;

    protected override void OnFrame() => _camera?.canPann = IsFree;

    private void Take(InputEvent input)
    {
        var pixel = new Vector2(input.X, input.Y);
        switch (input.Kind)
        {
            case InputKind.PointerDown when input.Button is PointerButton.None or PointerButton.Left:
                _pressed = IsFree ? Pick.AtPixel(pixel)?.Collider.Node : null;
                break;
            case InputKind.PointerUp:
                if (_pressed.Exists() && IsFree && !CameraHandler.wasDragging && Pick.AtPixel(pixel)?.Collider.Node == _pressed)
                    tapped(_pressed);
                _pressed = null;
                break;
        }
    }
}
