using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Fight.Scenery;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight;

/// <summary>Looks at the field. The player drags it sideways; heavy blows shake it.</summary>
public sealed class PvPCameraDragControll : Component
{
    /// <summary>The least that one sees of the field, upwards and along it: both castles, in any common window.</summary>
    private const float Height = 17.2f, NarrowestView = 33;
    private const float FollowSpeed = 7, ShakeTime = 0.45f, CloseUpZoom = 0.74f;

    private Camera _camera = null!;
    private Arena? _arena;
    private Vector2 _screen;
    private float _x, _target;
    private float _shakeLeft, _shakePower;
    private float? _draggedFrom;
    private float _zoom = 1;
    private float? _closeUp;

    static PvPCameraDragControll() => GameLoop.OnReset(() => instance = null);

    public static PvPCameraDragControll? instance { get => field.IfExists(); private set; }

    /// <summary>Whether the player may move the view.</summary>
    public bool allowDragging { get; set; } = true;

    /// <summary>Where the view travels to, along the field.</summary>
    public float target { get => _target; set => _target = Hold(value); }

    /// <summary>Both are 0 when the whole field fits on the screen.</summary>
    public float LLimit { get; private set; }
    public float RLimit { get; private set; }

    public bool screenBigEnough => LLimit == RLimit;

    public Camera Camera => _camera;

    /// <summary>Something else takes the pointer's movements: a card, a spell, an order.</summary>
    public Func<bool> IsBlocked { get; set; } = () => false;

    public void SetLimits(Arena field)
    {
        (_arena, _screen) = (field, Screen.Size);
        float width = _screen.X / _screen.Y;
        _camera.Height = MathF.Max(Height, NarrowestView / width) * _zoom;
        float end = _camera.Height * width / 2;
        (LLimit, RLimit) = (field.CameraLeft + end, field.CameraRight - end);
        if (LLimit > RLimit)
            LLimit = RLimit = 0;
        _target = Hold(_target);
    }

    /// <summary>Begins somewhere at once, without travelling there.</summary>
    public void JumpTo(float place) => _x = target = place;

    /// <summary>Stays near to something, wherever the player wants to look.</summary>
    public bool IsNear => _closeUp is not null;

    /// <summary>Goes near to something and stays there; null goes back.</summary>
    public void CloseUp(float? place) => _closeUp = place;

    public void Shake(float power)
    {
        if (_shakeLeft > 0 && power < _shakePower)
            return;
        (_shakeLeft, _shakePower) = (ShakeTime, power);
    }

    protected override void OnCreated()
    {
        instance = this;
        _camera = Node.Add(new Camera { Pitch = 45, Height = Height });
        WorldInput.Received += Take;
    }

    protected override void OnDestroyed()
    {
        WorldInput.Received -= Take;
        if (instance == this)
            instance = null;
    }

    protected override void OnLateFrame()
    {
        float zoom = _closeUp is null ? 1 : CloseUpZoom;
        bool isZooming = _zoom != zoom;
        if (isZooming)
            _zoom = MathF.Abs(zoom - _zoom) < 0.002f ? zoom : _zoom + (zoom - _zoom) * MathF.Min(1, Time.UnscaledDelta * 3);
        if (_arena is not null && (_screen != Screen.Size || isZooming))
            SetLimits(_arena);
        if (_closeUp is { } subject)
            target = subject;
        _x += (target - _x) * MathF.Min(1, Time.UnscaledDelta * FollowSpeed);
        _shakeLeft = MathF.Max(0, _shakeLeft - Time.UnscaledDelta);
        float power = _shakePower * _shakeLeft / ShakeTime, time = (float)Time.RealNow;
        Node.Position = new(_x + MathF.Sin(time * 61) * power, FightField.GroundHeight, MathF.Sin(time * 47) * power * 0.7f);
    }

    private float Hold(float place) => Math.Clamp(place, LLimit, RLimit);

    private void Take(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.PointerDown when allowDragging && !screenBigEnough:
                _draggedFrom = input.X;
                break;
            case InputKind.PointerMove when _draggedFrom is { } from:
                if (!IsBlocked())
                    target -= (input.X - from) * _camera.Height / Screen.Size.Y;
                _draggedFrom = input.X;
                break;
            case InputKind.PointerUp or InputKind.FocusLost:
                _draggedFrom = null;
                break;
            case InputKind.Wheel when allowDragging:
                target -= input.DeltaX + input.DeltaY;
                break;
        }
    }
}
