using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.LaneFight;

/// <summary>Keeps room between units, softly: nobody is blocked for good.</summary>
internal sealed class Steering(Navigation ways)
{
    private const float Room = 0.9f;
    private const float Softness = 0.25f;
    private const float MostPush = 0.06f;

    private readonly List<UnitObject> _units = [];
    private Vector2[] _pushes = new Vector2[64];

    public void KeepApart(IReadOnlyList<LaneSide> sides)
    {
        _units.Clear();
        foreach (var side in sides)
            _units.AddRange(side.Units);
        if (_pushes.Length < _units.Count)
            _pushes = new Vector2[_units.Count * 2];
        Array.Clear(_pushes, 0, _units.Count);

        for (int i = 0; i < _units.Count; i++)
        {
            for (int j = i + 1; j < _units.Count; j++)
                Push(i, j);
        }

        for (int i = 0; i < _units.Count; i++)
            Yield(_units[i], _pushes[i]);
    }

    private void Push(int i, int j)
    {
        UnitObject first = _units[i], second = _units[j];
        var apart = first.Ground - second.Ground;
        float squared = apart.LengthSquared();
        if (squared >= Room * Room || first.CanFly != second.CanFly || !first.IsReady || !second.IsReady)
            return;
        float distance = MathF.Sqrt(squared);
        var away = distance > 1e-3f ? apart / distance : Compass.Direction(first.UnitID * 2.3999632f);
        var push = away * ((Room - distance) * Softness);
        _pushes[i] += push;
        _pushes[j] -= push;
    }

    private void Yield(UnitObject unit, Vector2 push)
    {
        if (push == Vector2.Zero || unit.MoveSpeed <= 0 || unit.IsRooted)
            return;

        // Whoever stands right ahead is passed on one side.
        var heading = unit.Logic.Heading;
        float against = Vector2.Dot(push, heading);
        if (against < 0)
            push += new Vector2(-heading.Y, heading.X) * (unit.UnitID % 2 == 0 ? -against : against);
        float length = push.Length();
        if (length > MostPush)
            push *= MostPush / length;
        unit.Ground = unit.CanFly ? ways.KeepInside(unit.Ground + push) : ways.Nearest(unit.Ground + push);
    }
}
