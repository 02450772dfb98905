using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>
/// Charges over its target and lets a bomb fall, which lands seconds later where the bomber was. An order to go
/// elsewhere stops the charge, or the next one.
/// </summary>
internal sealed class Bomber(Battle battle, UnitStats stats, int side, int spawnId, Vector3 position, Vector2 facing)
    : FightUnit(battle, stats, side, spawnId, position, facing)
{
    public const int UnitKind = 6120;

    private const float FallTime = 3;
    private const float FirstPulse = 1;
    private const float PulseWait = 2.5f;

    private bool isCharging;
    private bool shallStop;
    private float charged;
    private float pulseIn = FirstPulse;

    private protected override void HandleTarget()
    {
        if (IsStunned || IsFeared)
            return;
        if (!isCharging)
            IsAttacking = false;
        if (Target is { IsOnField: false })
            ForgetTarget();
        if (!HasTarget)
        {
            IsUnderAttackOrder = false;
            FindTarget();
        }
        else if (Target is { IsUnderSmoke: true })
        {
            ForgetTarget();
            FindTarget();
        }
        else if (Vector3.Distance(Position, TargetPosition) <= Reach)
        {
            IsAttacking = true;
            if (CanAttackNow && !isCharging)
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
        if (!IsAlive || !isCharging)
            return;
        pulseIn -= Battle.StepTime;
        if (pulseIn < 0)
        {
            pulseIn = PulseWait;
            Raise(FightEventKind.ChargePulse);
        }
        if (shallStop)
        {
            shallStop = false;
            StopCharging();
            return;
        }
        charged += Battle.StepTime;
        if (charged < Stats.Attack.Wait - TimerEnd)
            return;
        StopCharging();
        if (HasTarget && Target is null or { IsOnField: true })
            DropBomb();
        else
            FindTarget();
    }

    private protected override void TakeMoveOrder(Vector2 point)
    {
        shallStop = true;
        base.TakeMoveOrder(point);
    }

    private protected override void TakeAttackOrder(FightUnit? unit)
    {
        if (Target is { } current && current != unit)
            shallStop = true;
        base.TakeAttackOrder(unit);
    }

    private void StartCharging()
    {
        isCharging = true;
        StartCharge(Stats.Attack.Wait, 0, 0);
    }

    private void StopCharging()
    {
        isCharging = false;
        charged = 0;
        Charge = default;
    }

    private void DropBomb()
    {
        var bomb = new Shot(Side, SpawnId, 0, TargetsGate, FallTime, Stats.Attack.Damage * DamageFactor + BonusDamage,
            Stats.Attack.Area, Position, Position, Stats.Attack.Ballistic, FromAir: true, IsClose: false);
        Battle.Launch(bomb, this, null);
        FaceTarget();
        Raise(FightEventKind.BombDropped, shot: bomb);
        Rest(0);
    }
}
