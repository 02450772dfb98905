/*
 * Moves a node around Centre on a ring whose depth is flattened to 0.7, worked out from the clock
 * alone in each frame.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Flies in a circle, mostly gliding.</summary>
public sealed class Circling : Component
{
    private ModelView? _view;

    public Vector3 Centre { get; set; }

    public float Radius { get; set; } = 3;

    protected override void OnCreated()
    {
        _view = Get<ModelView>();
        OnFrame();
    }

    protected override void OnFrame()
    {
        // Dividing by Radius keeps the pace at 1.6 units a second or less on any ring: a radius of
        // 3.2 gives 0.5 radians a second.
        float time = (float)Time.Now + Centre.X * 3, angle = time * 1.6f / Radius;
        var (sin, cos) = MathF.SinCos(angle);
        Node.Position = Centre + new Vector3(cos * Radius, MathF.Sin(time * 0.8f) * 0.25f, sin * Radius * 0.7f);
        Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, -angle);
        if (_view is not null)
            _view.Motion = new Motion(time, time * 9, MathF.Max(0, MathF.Sin(time * 0.6f)));
    }
}
