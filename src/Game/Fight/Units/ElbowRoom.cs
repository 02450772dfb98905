using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>Has figures that stand in a heap step aside a little, so that each face is seen. Where they really stand stays the same.</summary>
public sealed class ElbowRoom(IReadOnlyDictionary<int, phUnitVisual> units) : Component
{
    /// <summary>Figures are higher than wide: seen from above, those behind one another need more room.</summary>
    private static readonly Vector2 s_room = new(1.05f, 1.35f);

    private const float Farthest = 0.55f, Speed = 5;

    private readonly List<phUnitVisual> _standing = [];

    protected override void OnFrame()
    {
        _standing.Clear();
        _standing.AddRange(units.Values.Where(static unit => unit.isAlive && unit.Unit.IsReady));
        float share = MathF.Min(1, Time.Delta * Speed);
        foreach (var unit in _standing)
        {
            var push = Vector2.Zero;
            foreach (var other in _standing)
            {
                if (other != unit)
                    push += Push(unit, other);
            }
            var wanted = unit.Aside * 0.8f + push * 0.5f;
            if (wanted.Length() > Farthest)
                wanted *= Farthest / wanted.Length();
            unit.Aside += (wanted - unit.Aside) * share;
        }
    }

    private static Vector2 Push(phUnitVisual unit, phUnitVisual other)
    {
        var apart = new Vector2(unit.Node.Position.X - other.Node.Position.X, unit.Node.Position.Z - other.Node.Position.Z)
            / (s_room * (unit.Breadth + other.Breadth) / 2);
        float distance = apart.Length();
        if (distance >= 1)
            return Vector2.Zero;
        // Two in the very same place part by their numbers.
        var direction = distance > 0.01f ? apart / distance : new(unit.spawnedId < other.spawnedId ? -1 : 1, 0);
        return direction * (1 - distance);
    }
}
