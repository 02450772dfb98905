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
    private const float Height = 17.2f, NarrowestView = 23;
    private const float FollowSpeed = 7, ShakeTime = 0.45f, CloseUpZoom = 0.74f;

    private Camera camera = null!;
    private Arena? arena;
    private Vector2 screen;
    private float x;
    private float shakeLeft, shakePower;
    private float? draggedFrom;
    private float zoom = 1;
    private float? closeUp;

    static PvPCameraDragControll() => GameLoop.OnReset(() => instance = null);

    public static PvPCameraDragControll? instance { get; private set; }

    /// <summary>Whether the player may move the view.</summary>
    public bool allowDragging { get; set; } = true;

    /// <summary>Where the view travels to, along the field.</summary>
    public float target { get; set => field = Math.Clamp(value, LLimit, RLimit); }

    /// <summary>Both are 0 when the whole field fits on the screen.</summary>
    public float LLimit { get; private set; }
    public float RLimit { get; private set; }

    public bool screenBigEnough => LLimit == RLimit;

    public Camera Camera => camera;

    /// <summary>Something else takes the pointer's movements: a card, a spell, an order.</summary>
    public Func<bool> IsBlocked { get; set; } = () => false;

    public void SetLimits(Arena field)
    {
        (arena, screen) = (field, Screen.Size);
        float width = screen.X / screen.Y;
        camera.Height = MathF.Max(Height, NarrowestView / width) * zoom;
        float end = camera.Height * width / 2;
        (LLimit, RLimit) = (field.CameraLeft + end, field.CameraRight - end);
        if (LLimit > RLimit)
            LLimit = RLimit = 0;
        target = target;
    }

    /// <summary>Begins somewhere at once, without travelling there.</summary>
    public void JumpTo(float place) => x = target = place;

    /// <summary>Goes near to something and stays there.</summary>
    public void CloseUp(float place) => closeUp = place;

    public void Shake(float power)
    {
        if (shakeLeft > 0 && power < shakePower)
            return;
        (shakeLeft, shakePower) = (ShakeTime, power);
    }

    protected override void OnCreated()
    {
        instance = this;
        camera = Node.Add(new Camera { Pitch = 45, Height = Height });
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
        if (closeUp is not null)
            zoom += (CloseUpZoom - zoom) * MathF.Min(1, Time.UnscaledDelta * 3);
        if (arena is not null && (screen != Screen.Size || zoom > CloseUpZoom + 0.005f && zoom < 1))
            SetLimits(arena);
        target = closeUp ?? target;
        x += (target - x) * MathF.Min(1, Time.UnscaledDelta * FollowSpeed);
        shakeLeft = MathF.Max(0, shakeLeft - Time.UnscaledDelta);
        float power = shakePower * shakeLeft / ShakeTime, time = (float)Time.RealNow;
        Node.Position = new(x + MathF.Sin(time * 61) * power, FightField.GroundHeight, MathF.Sin(time * 47) * power * 0.7f);
    }

    private void Take(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputKind.PointerDown when allowDragging && !screenBigEnough:
                draggedFrom = input.X;
                break;
            case InputKind.PointerMove when draggedFrom is { } from:
                if (!IsBlocked())
                    target -= (input.X - from) * camera.Height / Screen.Size.Y;
                draggedFrom = input.X;
                break;
            case InputKind.PointerUp or InputKind.FocusLost:
                draggedFrom = null;
                break;
            case InputKind.Wheel when allowDragging:
                target -= input.DeltaX + input.DeltaY;
                break;
        }
    }
}
