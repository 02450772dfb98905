using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>Drops something to pick up now and then: soup for wounded comrades, or a confusing pizza for enemies.</summary>
public sealed class Healer(MatchController match, UnitObject unit)
{
    /// <summary>Her pizza is no medicine.</summary>
    public const int ConfuseMageID = (int)CardTypeE.ReadDeadSpeedFlyRocket;

    public const float HealerPickupCreateTime = 10;

    private float _since;

    public void Step(float time)
    {
        _since += time;
        if (_since <= HealerPickupCreateTime)
            return;
        _since = 0;
        bool confuses = unit.TypeID == ConfuseMageID;
        var wanted = match.Sides[confuses ? 1 - unit.PlayerID : unit.PlayerID].Units;
        float range = 2 * unit.AttackRange;
        var farthest = wanted
            .Where(u => u != unit && Vector2.Distance(u.Ground, unit.Ground) <= range)
            .MaxBy(u => Vector2.Distance(u.Ground, unit.Ground));
        match.Add(new PickUpHp(match, unit, confuses, farthest?.Ground ?? unit.Ground));
    }
}
