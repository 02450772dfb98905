using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>A villager on an endless walk, on the right side of the road; doors swallow people and let them out elsewhere.</summary>
/// <param name="points">The walk; it leads from the last one back to the first.</param>
public sealed class BaseNPC(IReadOnlyList<WalkPoint> points) : Component
{
    private const float Arrival = 0.2f, RoadSide = 0.28f, Stride = 9.6f, TurnSpeed = 7, FadeOut = 1 / 0.2f, FadeIn = 1 / 0.5f;

    private ModelView? _view;
    private int _walkStep;
    private bool _isInside;
    private float _walked;

    /// <summary>In units a second.</summary>
    public float moveSpeed { get; set; } = 1;

    private WalkPoint Next => points[(_walkStep + 1) % points.Count];

    protected override void OnCreated()
    {
        _view = Get<ModelView>();
        _walkStep = Random.Shared.Next(points.Count - 1);
        // Somewhere on the way, so that a crowd does not start from one place.
        Stand(Vector2.Lerp(points[_walkStep].Place, Next.Place, Random.Shared.NextSingle()));
        Advance();
        _walkStep = (_walkStep + points.Count - 1) % points.Count;
        Node.Rotation = Heading();
    }

    protected override void OnFrame()
    {
        float step = moveSpeed * Time.Delta;
        var place = new Vector2(Node.Position.X, Node.Position.Z);
        var way = Target() - place;
        if (way.Length() <= Arrival)
            Advance();
        else
            Stand(place + Vector2.Normalize(way) * MathF.Min(step, way.Length()));
        _walked += step;
        Node.Rotation = Quaternion.Slerp(Node.Rotation, Heading(), MathF.Min(1, TurnSpeed * Time.Delta));
        if (_view is null)
            return;
        _view.Opacity = Math.Clamp(_view.Opacity + (_isInside ? -FadeOut : FadeIn) * Time.Delta, 0, 1);
        _view.Motion = new Motion((float)Time.Now, _walked * Stride, Pace: 1);
    }

    private void Advance()
    {
        _walkStep = (_walkStep + 1) % points.Count;
        _isInside = points[_walkStep].Door switch { Door.In => true, Door.Out => false, _ => _isInside };
    }

    private void Stand(Vector2 place) => Node.Position = new(place.X, IslandMap.HeightAt(place), place.Y);

    private Vector2 Target()
    {
        var way = Vector2.Normalize(Next.Place - points[_walkStep].Place);
        return Next.Place + new Vector2(-way.Y, way.X) * RoadSide;
    }

    private Quaternion Heading()
    {
        var way = Target() - new Vector2(Node.Position.X, Node.Position.Z);
        return Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Y));
    }
}
