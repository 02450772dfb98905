using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>A plane that brings a bomb. Until it falls, a mark on the ground shows whom it will hit.</summary>
/// <param name="ahead">Which way along the field the plane flies: 1 or -1.</param>
/// <param name="team">The colour of whoever called it.</param>
internal sealed class AirStrike(Vector3 target, float range, int ahead, Rgb team) : Component
{
    private const float Way = 5, MarkStays = 4.8f, Drops = 0.85f * Way, Size = 0.4f;
    private const float Distance = 12, Height = 7, LeastHeight = 2;

    private static Prefab? s_plane;

    private readonly Node _mark = new("Mark")
    {
        Position = target,
        Components = { new CircleView { Radius = range, Colour = team, Opacity = 0.6f } },
    };
    private Node _plane = null!;
    private float _age;
    private bool _hasDropped;

    protected override void OnCreated()
    {
        Node.AddChild(_mark);
        _plane = (s_plane ??= Symbol.Airship.Model()).CreateNode("Plane");
        (_plane.Scale, _plane.Rotation) = (new(Size), Quaternion.CreateFromAxisAngle(Vector3.UnitY, ahead > 0 ? 0 : MathF.PI));
        Node.AddChild(_plane);
        Fly();
    }

    protected override void OnFrame()
    {
        _age += Time.Delta;
        Fly();
        _mark.Active = _age < MarkStays;
        if (!_hasDropped && _age >= Drops)
        {
            _hasDropped = true;
            Node.AddChild(new Node("Bomb")
            {
                Components =
                {
                    new phProjectileGraphic
                    {
                        From = _plane.Position, Target = () => target, FlightTime = Way - Drops, Colour = Rgb.White, Size = 0.26f, Blast = range,
                    },
                },
            });
        }
        if (_age >= 2 * Way)
            Node.Destroy();
    }

    private void Fly()
    {
        float way = _age / Way - 1;
        _plane.Position = target + new Vector3(Distance * ahead * way, LeastHeight + (Height - LeastHeight) * MathF.Abs(way), 0);
    }
}
