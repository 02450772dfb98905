using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>Lets small units out of a large one, wave after wave.</summary>
internal sealed class SpawnMiniUnits
{
    private const float MachineInterval = 14.2f;
    private const float CookInterval = 2;

    /// <summary>Balls roll out in front, ninjas come from beside the cook's left arm.</summary>
    private static readonly Vector2 s_front = new(1.5f, 0), s_beside = new(1.4f, 0.5f);

    private readonly MatchController _match;
    private readonly UnitObject _unit;
    private readonly int _mini;
    private readonly float _interval;
    private float _left;

    public SpawnMiniUnits(MatchController match, UnitObject unit, int energy)
    {
        (_match, _unit) = (match, unit);
        bool isMachine = unit.TypeID == (int)CardTypeE.IceacreamShielded;
        _mini = (int)(isMachine ? CardTypeE.TomatoTank : CardTypeE.RocketLauncher);
        _interval = _left = IntervalOf(unit.TypeID, energy);
    }

    /// <returns>Seconds from one wave to the next.</returns>
    public static float IntervalOf(int kind, int energy) => kind == (int)CardTypeE.IceacreamShielded ? MachineInterval : CookInterval * energy;

    public void Step(float time)
    {
        _left -= time;
        if (_left > 0 || _unit.Hp <= 1)
            return;
        _left = _interval;
        _match.SpawnMiniUnit(_unit, _mini, _unit.Ground + _match.Sides[_unit.PlayerID].Forward.X * (_mini == (int)CardTypeE.TomatoTank ? s_front : s_beside));
    }
}
