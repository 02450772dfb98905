using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>
/// A plane that brings a bomb. Until it falls, a mark on the ground shows whom it will hit. It follows the fight's clock, as
/// whoever decides the fight does, and drops nothing once the fight is over.
/// </summary>
internal sealed class AirStrike(IFight fight) : Component
{
    /// <summary>Seconds to the target, and as many beyond it.</summary>
    private const float Way = 5;
    private const float Drops = 0.85f * Way, MarkStays = 4.9f;
    private const float Distance = 12, Height = 7, LeastHeight = 2;

    /// <summary>Planes may follow each other closely: only near its target is one as large as it gets.</summary>
    private const float Size = 0.44f, ComesNearIn = 3.5f;

    private static readonly Dictionary<Rgb, Prefab> s_planes = [];

    private readonly double _began = fight.Now;
    private Node _mark = null!, _plane = null!;
    private bool _hasDropped;

    /// <summary>On the ground.</summary>
    public required Vector3 Target { get; init; }

    /// <summary>Radius of what the bomb hits.</summary>
    public required float Range { get; init; }

    /// <summary>Which way along the field the plane flies: 1 or -1.</summary>
    public required int Ahead { get; init; }

    /// <summary>The colour of whoever called it.</summary>
    public required Rgb Team { get; init; }

    public required Action Landed { get; init; }

    protected override void OnCreated()
    {
        _mark = Node.AddChild(new Node("Mark")
        {
            Position = Target + new Vector3(0, 0.06f, 0),
            Components = { new CircleView { Radius = Range, Colour = Team, Opacity = 0.6f, Fill = 0.15f } },
        });
        if (!s_planes.TryGetValue(Team, out var plane))
            s_planes[Team] = plane = Prefab.From(m => m.Baguette(Team));
        _plane = Node.AddChild(plane.CreateNode("Plane"));
        _plane.Get<ModelView>()!.ShadowHeight = Target.Y;
        _plane.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, Ahead > 0 ? 0 : MathF.PI);
        Fly(0);
    }

    protected override void OnFrame()
    {
        float age = (float)(fight.Now - _began);
        Fly(age);
        bool isOver = fight.Phase == BattlePhase.Over;
        _mark.Active = age < MarkStays && (!isOver || _hasDropped);
        if (!_hasDropped && !isOver && age >= Drops)
        {
            _hasDropped = true;
            float falls = MathF.Max(0.1f, Way - age);
            Node.AddChild(new Node("Bomb")
            {
                Components =
                {
                    new phProjectileGraphic
                    {
                        From = _plane.Position, Target = () => Target, FlightTime = falls, Colour = Rgb.White, Size = 0.26f, Blast = Range,
                    },
                },
            });
            InvokeLater("Land", Landed, falls);
        }
        if (age >= 2 * Way)
            Node.Destroy();
    }

    private void Fly(float age)
    {
        float way = age / Way - 1;
        _plane.Position = Target + new Vector3(Distance * Ahead * way, LeastHeight + (Height - LeastHeight) * MathF.Abs(way), 0);
        _plane.Scale = new(Size * Math.Clamp(MathF.Min(age, 2 * Way - age) / ComesNearIn, 0.01f, 1));
    }
}
