using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Walks up and down a road, on its right side.</summary>
public sealed class Stroller : Component
{
    private ModelView? _view;

    public Vector2 From { get; set; }

    public Vector2 To { get; set; }

    public float Speed { get; set; } = 0.6f;

    /// <summary>How far along it starts, so that nobody walks in step.</summary>
    public float Start { get; set; }

    protected override void OnCreated()
    {
        _view = Get<ModelView>();
        Walk();
    }

    protected override void OnFrame() => Walk();

    private void Walk()
    {
        float time = (float)Time.Now, length = Vector2.Distance(From, To), walked = (time * Speed + Start) % (2 * length);
        bool back = walked > length;
        // Turns before the ends, where the road meets the next.
        float along = 0.12f + (back ? 2 - walked / length : walked / length) * 0.76f;
        var way = back ? From - To : To - From;
        var aside = Vector2.Normalize(new(From.Y - To.Y, To.X - From.X)) * (MathF.Sin(along * MathF.PI) * length * 0.04f + (back ? 0.28f : -0.28f));
        var place = Vector2.Lerp(From, To, along) + aside;
        Node.Position = new(place.X, IslandMap.HeightAt(place), place.Y);
        Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Y));
        if (_view is not null)
            _view.Motion = new Motion(time, time * Speed * 9.6f + Start, Pace: 1);
    }
}
