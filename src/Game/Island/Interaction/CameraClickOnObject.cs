using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Picking;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>
/// Takes the taps on the island: a press without a drag reaches the thing on which it began, even if the view has moved
/// since. However calmly the finger lies on it, whoever doesn't move means it.
/// </summary>
public sealed partial class CameraClickOnObject : Component
{
    private CameraHandler? _camera;
    private Node? _pressed;
    private Vector2 _start;
    private long _pointer = -1;

    static CameraClickOnObject() => GameLoop.OnReset(() => cameraClickOnObject = null);

    public static CameraClickOnObject? cameraClickOnObject { get => field.IfExists(); private set; }

    /// <summary>While set, the island takes neither taps nor drags.</summary>
    public bool block { get; set; }

    /// <summary>What can be tapped besides buildings and their slots, by the node's tag.</summary>
    public IslandEntries Entries { get; } = new();

    /// <summary>What other parts of the game show in the windows of buildings.</summary>
    public BuildingPages Pages { get; } = new();

    /// <summary>What stands over the buildings.</summary>
    public IslandSigns? Signs { get; internal set; }

    /// <summary>A window is open, something else holds the island, or the server has more than enough to do.</summary>
    public bool blockRaycast => block || Modals.Count > 0 || HttpClient.messageQueueOverloadedMax;

    protected override void OnCreated()
    {
        cameraClickOnObject = this;
        _camera = Get<CameraHandler>();
        // Before the camera, which forgets a drag when the finger leaves.
        WorldInput.Received += Take;
    }

    protected override void OnDestroyed() => WorldInput.Received -= Take;

    protected override void OnStarted()
    {
        if (BuildingsController.bcc is { } buildings)
        {
            foreach (var slot in buildings.slots)
                slot.Node.Add(new Bounce());
        }
    }

    protected override void OnFocus(bool focused)
    {
        // Another window may get the release; the next press must not wait for it.
        if (!focused)
            (_pointer, _pressed) = (-1, null);
    }

    protected override void OnFrame()
    {
        if (_camera is not null)
            _camera.canPann = !blockRaycast;
    }

    /// <summary>Does what a tap on a thing does.</summary>
    public void HitSorter(Node target)
    {
        if (block)
            return;
        Guide.Current?.Pressed(target);
        if (target.Get<BuildingSlot>() is not { } slot)
        {
            if (Entries.Open(target))
                UiRoot.Sound?.Invoke("defaultclick");
        }
        else if (slot.Building is { } building)
            BuildingObj(building);
        else if (slot.IsUnlocked)
            BuildingSlot(slot);
        else if (MineRules.IsPlot(slot.locationID))
            Refusal.Raise(new(MineRules.Fights.All(static fight => PlayerData.GetValueForID(fight) > 0) ? "mine_plot_spare" : "mine_plot"));
    }

    private void Take(InputEvent input)
    {
        var pixel = new Vector2(input.X, input.Y);
        switch (input.Kind)
        {
            case InputKind.PointerDown when _pointer < 0 && input.Button is PointerButton.None or PointerButton.Left:
                (_pointer, _start) = (input.Pointer, pixel);
                _pressed = blockRaycast ? null : Pick.AtPixel(pixel)?.Collider.Node;
                break;
            case InputKind.PointerUp when input.Pointer == _pointer:
                _pointer = -1;
                if (_pressed.Exists() && _pressed.ActiveInTree && !blockRaycast && !CameraHandler.wasDragging && !CameraHandler.IsDrag(_start, pixel))
                    HitSorter(_pressed);
                _pressed = null;
                break;
        }
    }
}
