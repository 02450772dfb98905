using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>What a shot looks like on its way. It follows its target and ends in sparks or a blast.</summary>
internal sealed class phProjectileGraphic : Component
{
    private static readonly Dictionary<(Rgb, float), Mesh> s_balls = [];

    private readonly Vector3[] _trail = new Vector3[2];
    private LineView _line = null!;
    private float _age;

    public required Vector3 From { get; init; }

    /// <summary>Where the target is now.</summary>
    public required Func<Vector3> Target { get; init; }
    public required float FlightTime { get; init; }
    public required Rgb Colour { get; init; }
    public float Size { get; init; } = 0.15f;

    /// <summary>How high the middle of its way is arched.</summary>
    public float Arc { get; init; }

    /// <summary>Radius of the blast at its end; 0 gives sparks.</summary>
    public float Blast { get; init; }

    protected override void OnCreated()
    {
        if (!s_balls.TryGetValue((Colour, Size), out var ball))
        {
            s_balls[(Colour, Size)] = ball = Prefab.From(m =>
            {
                m.Glow = 0.45f;
                m.Ball(0, 0, 0, Size, Size, Size, Colour);
            }).Mesh;
        }
        Node.Position = _trail[0] = _trail[1] = From;
        Node.Add(new ModelView { Mesh = ball, CastsShadow = Arc > 0 });
        _line = Node.Add(new LineView { Points = _trail, Width = Size * 1.1f, Colour = Colour.Mix(Rgb.White, 0.4f), Opacity = 0.55f });
    }

    protected override void OnFrame()
    {
        _age += Time.Delta;
        float share = MathF.Min(1, _age / MathF.Max(FlightTime, 0.05f));
        Node.Position = At(share);
        _trail[0] = At(MathF.Max(0, share - 0.09f / MathF.Max(FlightTime, 0.1f)));
        _trail[1] = Node.Position;
        if (share < 1)
            return;
        Node.Parent!.AddChild(Blast > 0 ? Effects.Explosion(Node.Position, MathF.Min(0.3f + Blast * 0.22f, 1.2f)) : Effects.Hit(Node.Position, Colour));
        Node.Destroy();
    }

    private Vector3 At(float share) => Vector3.Lerp(From, Target(), share) + new Vector3(0, Arc * 4 * share * (1 - share), 0);
}
