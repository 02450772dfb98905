using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>A thing in the world, such as a building.</summary>
/// <param name="place">It may move.</param>
/// <param name="height">How far above its foot the finger points.</param>
/// <param name="press">What a tap on it does.</param>
/// <param name="show">Has the camera look there.</param>
/// <param name="icon">Its picture.</param>
public sealed class PlaceTarget(Node place, float height, Action press, Action show, string icon = "search") : GuideTarget
{
    private const float Size = 36, TouchSize = 96;

    /// <summary>Where else it can be pressed, away from the usual point.</summary>
    private static readonly Vector3[] s_sides =
        [default, new(0, 0.7f, 0), new(0.9f, 0.3f, 0), new(-0.9f, 0.3f, 0), new(0, 1.4f, 0), new(1.2f, 1, 0), new(-1.2f, 1, 0)];

    private Widget? _touch;
    private Vector3 _side;

    public override SKRect? Area
    {
        get
        {
            if (!place.Exists() || !place.ActiveInTree || Camera.Main is not { } camera)
                return null;
            // A neighbour or its sign may stand before it.
            if (!IsFree(MiddleAt(camera, _side)))
                _side = s_sides.Append(Middle).FirstOrDefault(side => IsFree(MiddleAt(camera, side)));
            var middle = MiddleAt(camera, _side);
            return SKRect.Create(middle.X - Size / 2, middle.Y - Size / 2, Size, Size);
        }
    }

    public Node Place => place;

    /// <summary>Where the finger points if nothing stands before it.</summary>
    public SKPoint? Usual => place.Exists() && place.ActiveInTree && Camera.Main is { } camera ? MiddleAt(camera, default) : null;

    /// <summary>Signs of the world belong to what they stand over; anything above them is in the way.</summary>
    public override bool IsCovered => Modals.Count > 0 || Area is { } area && LiesUnder(new(area.MidX, area.MidY));

    /// <summary>Whether a part of the screen that stays in its place hides this point of the world.</summary>
    public static bool LiesUnder(SKPoint point) =>
        UiRoot.At(point) is { } hit && LayerOf(hit) >= HomeScreen.LayerOrder;

    /// <summary>The world itself does not react while the interface is locked, so a patch of the interface takes its place.</summary>
    public override Widget? Touch
    {
        get
        {
            if (Area is not { } area)
                return null;
            if (!_touch.Exists())
                UiRoot.OfOrder(HomeScreen.LayerOrder - 1).Add(_touch = new Overlay
                {
                    Name = "Touch",
                    Width = TouchSize,
                    Height = TouchSize,
                    Solid = true,
                    Clicked = press,
                });
            _touch.Pin = new(area.MidX, area.MidY);
            return _touch;
        }
    }

    public override bool IsPressedBy(Widget pressed) => pressed == _touch;

    public override bool IsPressedBy(Node pressed) => pressed == place;

    public override bool MovesView => true;

    public override string Icon => icon;

    public override void BringIntoView() => show();

    public override void Release()
    {
        if (_touch.Exists())
            _touch.Destroy();
        _touch = null;
    }

    public override string ToString() => place.Name;

    private SKPoint MiddleAt(Camera camera, Vector3 side)
    {
        var pixel = camera.WorldToScreen(place.WorldPosition + new Vector3(0, height, 0) + side);
        return UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    private bool IsFree(SKPoint middle) => UiRoot.At(middle) is { } hit
        ? hit == _touch
        : Pick.AtPixel(new Vector2(middle.X, middle.Y) * UiRoot.PixelsPerUnit)?.Collider.Node == place;

    /// <summary>From the usual point to the middle of what can be touched, which may have become smaller: an empty post is lower than its balloon.</summary>
    private Vector3 Middle => place.Get<BoxCollider>() is { } touch ? touch.Centre - new Vector3(0, height, 0) : default;

    private static int LayerOf(Node widget)
    {
        while (widget is not UiRoot && widget.Parent is { } parent)
            widget = parent;
        return (widget as UiRoot)?.Order ?? 0;
    }
}
