using System.Numerics;

namespace Velmor.Rules.LaneFight;

/// <summary>A cloud that hides a side's units while they stand in it.</summary>
internal sealed class Smoke(MatchController match, int side, Vector2 place, float duration) : IFieldEffect
{
    private const float Radius = 3;
    private const float BetweenLooks = 0.3f;

    private float _left = duration;
    private float _untilLook;

    public bool Step(float time)
    {
        _left -= time;
        _untilLook -= time;
        if (_left <= 0)
        {
            foreach (var unit in match.Sides.SelectMany(s => s.Units).Where(IsInside))
                unit.Smoke(false);
            return false;
        }

        if (_untilLook <= 0)
        {
            _untilLook = BetweenLooks;
            foreach (var unit in match.Sides[side].Units)
                unit.Smoke(IsInside(unit));
        }

        return true;
    }

    private bool IsInside(UnitObject unit) => Vector2.Distance(unit.Ground, place) <= Radius;
}
