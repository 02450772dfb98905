using System.Numerics;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Units that the scenario brings.</summary>
public sealed partial class PvPscene_tutorialOverride
{
    /// <summary>Where enemies come: around the middle, and before their gate.</summary>
    private static readonly Vector2
        s_middle = new(0, -1.3f), s_farLeft = new(-8, 0), s_right = new(3, 0), s_rightAbove = new(4.9f, 1.5f), s_rightBelow = new(5.8f, -1.5f),
        s_gateAbove = new(9.5f, 1.5f), s_gate = new(10.3f, 0), s_gateBelow = new(11, -1.5f), s_ahead = new(6, 0);

    private FightUnit SpawnEnemyUnit(CardTypeE unitId, Vector2 pos, int level = 0) => _battle.Spawn(1, (int)unitId, level, pos);

    private void SpawnPlayerUnit(CardTypeE unitId, Vector2 pos, int level) => _battle.Spawn(0, (int)unitId, level, pos);

    /// <summary>Has the enemies stand still until the player knows what to do about them.</summary>
    private void FreezeEnemies(bool isFrozen)
    {
        foreach (var unit in _battle.Units)
        {
            if (unit.Side == 1)
                unit.IsFrozen = isFrozen;
        }
    }

    private void KillUnitsOnScreen()
    {
        foreach (var unit in _battle.Units)
            unit.Die();
    }

    /// <summary>Leaves the enemies' shooters a few hit points: the first blow should be a triumph.</summary>
    private void SetAllEnemiesHp(float hp)
    {
        foreach (var unit in _battle.Units)
        {
            if (unit is { Side: 1, Kind: (int)CardTypeE.OrangeCatapult } && unit.Hp > hp)
                unit.SetHp(hp);
        }
    }
}
