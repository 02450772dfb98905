/*
 * Makes a unit bomb in two halves of a step. HandleTarget picks the target and begins the charge
 * within reach; FinishStep lets the charge grow, breaks it off or drops the bomb. Orders do not
 * end a charge themselves but set _shallStop, which FinishStep reads.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>
/// Charges over its target and lets a bomb fall, which lands seconds later where the bomber was. An order to go
/// elsewhere stops the charge, or the next one.
/// </summary>
internal sealed class Bomber(Battle battle, UnitStats stats, int side, int spawnId, Vector3 position, Vector2 facing)
    : FightUnit(battle, stats, side, spawnId, position, facing)
{
    private const float FallTime = 3;
    private const float FirstPulse = 1;
    private const float PulseWait = 2.5f;

    private bool _isCharging;
    /// <summary>
    /// Cleared only while charging, so an order given between charges stops the next one.
    /// </summary>
    private bool _shallStop;
    private float _charged;
    /// <summary>
    /// Not reset when a charge ends; the next charge goes on with the time that is left.
    /// </summary>
    private float _pulseIn = FirstPulse;

    private protected override void HandleTarget()
    {
        if (IsStunned || IsFeared)
            return;
        // During a charge the unit keeps attacking even if its target is lost.
        if (!_isCharging)
            IsAttacking = false;
        if (Target is { IsOnField: false } or { IsUnderSmoke: true })
            ForgetTarget();
        if (!HasTarget)
        {
            FindTarget();
        }
        else if (Vector3.Distance(Position, TargetPosition) <= Reach)
        {
            IsAttacking = true;
            if (CanAttackNow && !_isCharging)
                StartCharging();
        }
        else if (!IsUnderAttackOrder)
        {
            FindTarget();
        }
    }

    internal override void FinishStep()
    {
        base.FinishStep();
        if (!IsAlive || !_isCharging)
            return;
        _pulseIn -= Battle.StepTime;
        if (_pulseIn < 0)
        {
            _pulseIn = PulseWait;
            Raise(FightEventKind.ChargePulse);
        }
        // Comes before the charge grows, so an order still prevents a bomb that would fall in this
        // very step.
        if (_shallStop)
        {
            _shallStop = false;
            StopCharging();
            return;
        }
        _charged += Battle.StepTime;
        // With a Wait of 4 and a TimerEnd of 0.5, the bomb falls after 3.5 seconds.
        if (_charged < Stats.Attack.Wait - TimerEnd)
            return;
        StopCharging();
        // A target without a unit passes as well; a unit that has left the field does not, and a
        // new target is sought.
        if (HasTarget && Target is null or { IsOnField: true })
            DropBomb();
        else
            FindTarget();
    }

    private protected override void TakeMoveOrder(Vector2 point)
    {
        _shallStop = true;
        base.TakeMoveOrder(point);
    }

    private protected override void TakeAttackOrder(FightUnit? unit)
    {
        // Repeating the order for the same unit lets the charge go on.
        if (Target is { } current && current != unit)
            _shallStop = true;
        base.TakeAttackOrder(unit);
    }

    private void StartCharging()
    {
        _isCharging = true;
        StartCharge(Stats.Attack.Wait, 0, 0);
    }

    private void StopCharging()
    {
        _isCharging = false;
        _charged = 0;
        Charge = default;
    }

    private void DropBomb()
    {
        // Names no target unit and aims at the bomber's own place, so moving on during the fall
        // does not shift the impact.
        var bomb = new Shot(Side, SpawnId, 0, TargetsGate, FallTime, Stats.Attack.Damage * DamageFactor + BonusDamage,
            Stats.Attack.Area, Position, Position, Stats.Attack.Ballistic, FromAir: true, IsClose: false);
        Battle.Launch(bomb, this, null);
        FaceTarget();
        Raise(FightEventKind.BombDropped, shot: bomb);
        Rest(0);
    }
}
