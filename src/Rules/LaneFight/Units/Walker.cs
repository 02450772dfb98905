using System.Numerics;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.LaneFight;

/// <summary>Takes a unit to a goal, around what is in the way.</summary>
internal sealed class Walker(Navigation ways, UnitObject unit)
{
    /// <summary>Steps between two looks for the way; who looked at different moments spares the host a jolt.</summary>
    private const int LookEvery = 8;

    private const float GoalMoved = 0.5f;

    private Vector2 _goal = new(float.NaN);
    private Vector2 _next;
    private int _untilLook = unit.UnitID % LookEvery;

    public Vector2 Heading { get; private set; }

    public void Stand() => Heading = Vector2.Zero;

    public void Walk(Vector2 goal, float distance)
    {
        if (unit.CanFly)
        {
            _next = goal;
        }
        else if (--_untilLook <= 0 || !(Vector2.Distance(goal, _goal) < GoalMoved) || Vector2.Distance(unit.Ground, _next) < distance)
        {
            _untilLook = LookEvery;
            _goal = goal;
            _next = ways.NextPoint(unit.Ground, ways.Nearest(goal), unit.UnitID % Navigation.Lanes);
        }

        var way = _next - unit.Ground;
        float length = way.Length();
        if (length < 1e-3f || distance <= 0)
        {
            Stand();
            return;
        }

        Heading = way / length;
        unit.Ground += Heading * MathF.Min(distance, length);
    }
}
