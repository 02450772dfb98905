using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>Lets the player drag and zoom the island, by mouse and by fingers.</summary>
public sealed class CameraHandler : Component
{
    private const float GlideFactor = 15, ZoomSpeedMouse = 5;

    /// <summary>Pixels of a window 720 high that a finger may tremble without dragging.</summary>
    private const float Slop = 9;

    /// <summary>The view's last movements, a frame each: their mean is the speed with which it glides on.</summary>
    private readonly Vector2[] _movements = new Vector2[5];
    private readonly Dictionary<long, Vector2> _pointers = [];
    private int _next;
    private CameraMover? _mover;
    private Vector2 _grip, _start, _last;
    private long _primary = -1;
    private long _pressedFrame;
    private bool _isZooming;

    static CameraHandler() => GameLoop.OnReset(() => wasDragging = false);

    /// <summary>The pointer drags, or dragged, the island since it went down: this is no tap.</summary>
    public static bool wasDragging { get; private set; }

    /// <summary>False while something else has the player's hands.</summary>
    public bool canPann { get; set; } = true;

    /// <summary>After the taps, which want to know of the drag that ends.</summary>
    public override int Order => 10;

    protected override void OnCreated() => _mover = Get<CameraMover>();

    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden()
    {
        WorldInput.Received -= Take;
        Release(glides: false);
        _pointers.Clear();
    }

    protected override void OnFocus(bool focused)
    {
        if (focused)
            return;
        _pointers.Clear();
        Release(glides: false);
    }

    protected override void OnFrame()
    {
        if (_mover is null || _primary < 0)
            return;
        if (!canPann)
        {
            Release(glides: false);
            return;
        }
        if (!_isZooming && _pointers.TryGetValue(_primary, out var pointer))
            DragTo(pointer);
    }

    private void Take(InputEvent input)
    {
        if (_mover is null || !canPann && input.Kind is not (InputKind.PointerUp or InputKind.PinchEnd))
            return;
        var pixel = new Vector2(input.X, input.Y);
        switch (input.Kind)
        {
            case InputKind.PointerDown when input.Button is PointerButton.None or PointerButton.Left:
                _pointers[input.Pointer] = pixel;
                if (_pointers.Count == 1)
                    Press(input.Pointer, pixel);
                else
                    (_isZooming, wasDragging) = (true, true);
                break;
            case InputKind.PointerMove when _pointers.ContainsKey(input.Pointer):
                _pointers[input.Pointer] = pixel;
                // Not only once a frame: a slow one may see the whole drag, which then is no tap either.
                wasDragging |= input.Pointer == _primary && IsFar(pixel);
                break;
            case InputKind.PointerUp when _pointers.Remove(input.Pointer):
                if (input.Pointer == _primary)
                {
                    if (!_isZooming)
                        DragTo(pixel);
                    // A movement that no frame has shown has no speed yet.
                    Release(glides: !_isZooming && Time.FrameCount > _pressedFrame + 1);
                }
                if (_pointers.Count == 0)
                    _isZooming = false;
                break;
            case InputKind.Wheel when _primary < 0:
                _mover.ZoomTo(_mover.ZoomGoal - input.DeltaY * ZoomSpeedMouse, PlaneAt(pixel), atOnce: false);
                break;
            case InputKind.Pinch when input.DeltaX > 0:
                var middle = _pointers.Count == 0 ? pixel : _pointers.Values.Aggregate(Vector2.Add) / _pointers.Count;
                _mover.ZoomTo(_mover.Zoom / input.DeltaX, PlaneAt(middle), atOnce: true);
                break;
        }
    }

    private void Press(long pointer, Vector2 pixel)
    {
        (_primary, _pressedFrame) = (pointer, Time.FrameCount);
        _start = pixel;
        wasDragging = false;
        Array.Clear(_movements);
        // A press stops the view where it is.
        _mover!.Goal = _last = _mover.View;
        _mover.canLerp = false;
        _grip = PlaneAt(pixel);
    }

    /// <summary>Whether a pointer that went down in one place and is now in another drags.</summary>
    internal static bool IsDrag(Vector2 from, Vector2 to) => Vector2.Distance(from, to) > Slop * MathF.Max(1, Screen.Size.Y / 720);

    private bool IsFar(Vector2 pixel) => IsDrag(_start, pixel);

    private void DragTo(Vector2 pixel)
    {
        wasDragging |= IsFar(pixel);
        if (!wasDragging)
            return;
        _mover!.Goal = _mover.View + _grip - PlaneAt(pixel);
        _movements[_next] = _mover.Goal - _last;
        _next = (_next + 1) % _movements.Length;
        _last = _mover.Goal;
    }

    private void Release(bool glides)
    {
        if (_primary < 0 || _mover is null)
            return;
        _primary = -1;
        _mover.canLerp = true;
        if (glides && wasDragging)
            _mover.Goal += _movements.Aggregate(Vector2.Add) / _movements.Length * GlideFactor;
        wasDragging = false;
    }

    private Vector2 PlaneAt(Vector2 pixel)
    {
        var offset = (pixel - Screen.Size / 2) / (Screen.Size.Y / 2) * _mover!.Zoom;
        return _mover.View + new Vector2(offset.X, -offset.Y);
    }
}
