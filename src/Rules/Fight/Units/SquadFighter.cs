/*
 * When a member dies, Die calls AfterDeath, which strengthens the other SquadFighters of its squad
 * that are still on the field.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Grows with every comrade it loses.</summary>
internal sealed class SquadFighter(Battle battle, UnitStats stats, int side, int spawnId, Vector3 position, Vector2 facing)
    : FightUnit(battle, stats, side, spawnId, position, facing)
{
    private protected override void AfterDeath()
    {
        foreach (var member in SquadMembers)
        {
            if (member is not SquadFighter { IsOnField: true } comrade || comrade == this)
                continue;
            // Losses multiply: two make 4 from 1. Strike applies this to the main attack, not to
            // the close one.
            comrade.DamageFactor *= 2;
            comrade.Size *= 1.2f;
        }
    }
}
