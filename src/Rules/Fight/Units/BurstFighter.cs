/*
 * Counts the unit's attacks, since Strike ends each one with AfterAttack, and gives every third a
 * longer rest.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Strikes three times and then catches its breath.</summary>
internal sealed class BurstFighter(Battle battle, UnitStats stats, int side, int spawnId, Vector3 position, Vector2 facing)
    : FightUnit(battle, stats, side, spawnId, position, facing)
{
    private const int Burst = 3;
    private const float Breath = 5;

    private int _strikes;

    private protected override void AfterAttack(float wait)
    {
        _strikes++;
        if (_strikes == Burst)
        {
            _strikes = 0;
            // Replaces the wait handed in, AttackWaitFactor included, so this rest lasts 5
            // whatever the factor.
            wait = Breath;
        }
        Rest(wait);
    }
}
