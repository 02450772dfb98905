using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Picking;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>
/// A bubble at the screen's edge whose tip points to something out of sight; a press on it goes there. It keeps off buttons
/// and buildings, so it takes no press that was meant for them.
/// </summary>
public sealed class WayArrow
{
    private const float Size = 54, Rim = 46, HeaderHeight = 58, Step = 44, Glide = 12;

    /// <summary>Seconds between two looks for a better place.</summary>
    private const double Patience = 0.25;

    /// <summary>Units by which another place has to be nearer: an arrow that jumps about is hard to hit.</summary>
    private const float Loyalty = 90;

    /// <summary>A shape as long as this is land, such as an area under clouds, and nothing that one could miss.</summary>
    private const float Land = 9;

    private readonly MapBubble _bubble;
    private SKPoint? _spot;
    private double _nextLook;

    public WayArrow(Widget layer, string name, Action pressed)
    {
        _bubble = new("", Size) { Active = false, Pivot = new(0.5f, 0.41f), Name = name, Clicked = pressed };
        layer.Add(_bubble);
    }

    public bool IsShown => _bubble.Exists() && _bubble.Active;

    public bool Is(Widget widget) => widget == _bubble;

    /// <summary>To be called in each frame in which it is wanted.</summary>
    /// <param name="goal">In units of the interface, mostly beyond the screen.</param>
    public void Show(SKPoint goal, string icon)
    {
        if (Time.RealNow >= _nextLook)
        {
            _nextLook = Time.RealNow + Patience;
            _spot = FindSpot(goal);
        }
        if (_spot is not { } spot)
        {
            _bubble.Active = false;
            return;
        }
        _bubble.Icon = icon;
        if (!_bubble.Active)
        {
            _bubble.Active = true;
            _bubble.Pin = spot;
            _bubble.PopIn();
        }
        var pin = _bubble.Pin ?? spot;
        float share = Math.Clamp(Time.UnscaledDelta * Glide, 0, 1);
        _bubble.Pin = new(pin.X + (spot.X - pin.X) * share, pin.Y + (spot.Y - pin.Y) * share);
        _bubble.Direction = MathF.Atan2(spot.X - goal.X, goal.Y - spot.Y) * 180 / MathF.PI;
    }

    public void Hide()
    {
        (_spot, _nextLook) = (null, 0);
        if (_bubble.Exists())
            _bubble.Active = false;
    }

    /// <summary>The free place that is nearest to the goal, first along the edge and then further inside.</summary>
    private SKPoint? FindSpot(SKPoint goal)
    {
        var spots = new List<SKPoint>();
        var edge = SKRect.Create(UiRoot.ScreenSize);
        edge.Top += HeaderHeight;
        for (edge.Inflate(-Rim, -Rim); edge.Height > Size && spots.Count < 600; edge.Inflate(-Size, -Size))
        {
            for (float x = edge.Left; x <= edge.Right; x += Step)
                spots.AddRange([new(x, edge.Top), new(x, edge.Bottom)]);
            for (float y = edge.Top; y <= edge.Bottom; y += Step)
                spots.AddRange([new(edge.Left, y), new(edge.Right, y)]);
        }
        var best = spots.OrderBy(spot => SKPoint.Distance(spot, goal)).Select(static spot => (SKPoint?)spot).FirstOrDefault(spot => IsFree(spot!.Value));
        return _spot is { } kept && best is { } other && SKPoint.Distance(kept, goal) < SKPoint.Distance(other, goal) + Loyalty && IsFree(kept) ? kept : best;
    }

    private bool IsFree(SKPoint spot)
    {
        const float Side = Size * 0.6f;
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(0, 0), (-Side, 0), (Side, 0), (0, -Side), (0, Side)])
        {
            var point = new SKPoint(spot.X + x, spot.Y + y);
            if (UiRoot.At(point) is { } hit && hit != _bubble)
                return false;
            if (Pick.AtPixel(new Vector2(point.X, point.Y) * UiRoot.PixelsPerUnit)?.Collider is { } thing
                && thing is not BoxCollider { Size: { X: > Land } or { Z: > Land } })
                return false;
        }
        return true;
    }
}
