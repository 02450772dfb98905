using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>What the unit fights and how it strikes.</summary>
public partial class FightUnit
{
    private const float NearestSearch = 4;
    private const float FurthestSearch = 50;
    private const float BeyondReach = 10000;

    private float _attackWait;

    /// <summary>A unit's first shot of each kind fixes how long all later ones fly.</summary>
    private float? _flightTime;
    private float? _closeFlightTime;

    public FightUnit? Target { get; private set; }
    public bool TargetsGate { get; private set; }

    /// <summary>The target is in reach.</summary>
    public bool IsAttacking { get; private protected set; }
    public bool IsUnderMoveOrder { get; private set; }

    /// <summary>It goes for the target that it was sent against, whoever else stands in the way. The order ends with that target.</summary>
    public bool IsUnderAttackOrder { get; private set; }

    /// <summary>The one of a squad that looks for targets.</summary>
    public bool IsLeader { get; private set; }

    /// <summary>Factor on the damage of the main attack, beside what spells add.</summary>
    internal float DamageFactor { get; set; } = 1;

    private protected bool HasTarget => TargetsGate || Target is not null;
    private protected bool CanAttackNow => _attackWait <= TimerEnd;
    private protected float Reach => Stats.Attack.Range > 0 ? Stats.Attack.Range : Battle.Rules.ZeroRangeReaches;
    private protected Vector3 TargetPosition => Target?.Position ?? Battle.GatePosition(1 - Side);

    internal void ForgetTarget() => SetTarget(null, false);

    internal void Aim(FightUnit unit) => SetTarget(unit, false);

    private void SetTarget(FightUnit? unit, bool isGate)
    {
        if (unit != Target || isGate != TargetsGate)
            IsUnderAttackOrder = false;
        Target = unit;
        TargetsGate = isGate;
    }

    private protected virtual void HandleTarget()
    {
        if (IsStunned || IsFeared)
            return;
        IsAttacking = false;
        if (!HasTarget)
        {
            FindTarget();
            return;
        }
        if (Target is { } unit && (unit.IsUnderSmoke || !unit.IsAlive))
        {
            ForgetTarget();
            FindTarget();
            return;
        }
        float distance = Vector3.Distance(Position, TargetPosition);
        var attack = Stats.CloseAttack is { } close && distance <= close.Range ? close
            : distance <= Reach ? Stats.Attack
            : null;
        if (attack is null)
        {
            if (!IsUnderAttackOrder)
                FindTarget();
            return;
        }
        IsAttacking = true;
        if (CanAttackNow)
            Strike(attack, distance);
    }

    private protected void FindTarget()
    {
        if (IsUnderMoveOrder || IsFeared)
            return;
        bool sharesTarget = SquadMembers.Count > 1 && !Stats.IsKamikaze;
        IsLeader = !sharesTarget || LeadsSquad();
        if (IsLeader)
            Search();
        if (!HasTarget && !Stats.IgnoresGate)
            TargetsGate = true;
        if (!sharesTarget)
            return;
        foreach (var member in SquadMembers)
        {
            // Who is confused may take a comrade for an enemy. That one does not join in against itself, but defends itself.
            member.SetTarget(member == Target ? this : Target, TargetsGate);
        }
    }

    /// <summary>The first member that is marked leads, else the youngest.</summary>
    private bool LeadsSquad()
    {
        foreach (var member in SquadMembers)
        {
            if (member.IsLeader)
                return member == this;
        }
        return SquadMembers[^1] == this;
    }

    private void Search()
    {
        float radius = Battle.Rules.SearchesEverywhere ? BeyondReach : Math.Clamp(Stats.Attack.Range, NearestSearch, FurthestSearch);
        float nearest = radius * radius;
        FightUnit? found = null;
        foreach (var unit in Battle.Units)
        {
            if (unit.Side == Side && !IsConfused || unit == this || !unit.IsReady || !unit.IsAlive)
                continue;
            if (unit.IsUnderSmoke && Battle.Rules.SmokeHides || !CanStrike(unit))
                continue;
            float distance = Vector3.DistanceSquared(Position, unit.Position);
            if (distance >= nearest)
                continue;
            nearest = distance;
            found = unit;
        }
        if (found is not null)
            Aim(found);
    }

    private bool CanStrike(FightUnit unit) => Stats.CanStrike(unit.Stats);

    private void Strike(AttackStats attack, float distance)
    {
        bool isClose = attack == Stats.CloseAttack;
        ref var time = ref isClose ? ref _closeFlightTime : ref _flightTime;
        time ??= distance / attack.ShotSpeed;
        var shot = new Shot(Side, SpawnId, Target?.SpawnId ?? 0, TargetsGate, time.Value,
            attack.Damage * (isClose ? 1 : DamageFactor) + BonusDamage, attack.Area, Position,
            Target?.Position ?? Vector3.Zero, attack.Ballistic, Stats.Flies, isClose);
        Battle.Launch(shot, this, Target);
        FaceTarget();
        Raise(FightEventKind.AttackStarted, shot: shot);
        AfterAttack(attack.Wait * AttackWaitFactor);
    }

    /// <summary>Decides how long the unit rests after an attack.</summary>
    private protected virtual void AfterAttack(float wait)
    {
        if (Stats.DiesOnAttack)
        {
            DiedOnAttack = true;
            Die();
        }
        else
        {
            Rest(wait);
        }
    }

    private protected void Rest(float wait) => _attackWait = wait;

    private protected void FaceTarget() => Face(new(TargetPosition.X, TargetPosition.Z));

    /// <summary>An order to attack the enemy gate.</summary>
    public void OrderAttackOnGate()
    {
        if (!TakesAttackOrders)
            return;
        TakeAttackOrder(null);
        foreach (var member in FollowersOfOrder)
        {
            if (member != this && member.IsOnField && member.TakesAttackOrders)
                member.TakeAttackOrder(null);
        }
    }

    /// <summary>An order to attack one unit until it is gone.</summary>
    public void OrderAttack(FightUnit unit)
    {
        if (!TakesAttackOrders)
            return;
        TakeAttackOrder(unit);
        if (!CanStrike(unit))
            return;
        foreach (var member in FollowersOfOrder)
        {
            if (member != this && member.IsOnField && member.TakesAttackOrders)
                member.TakeAttackOrder(unit);
        }
    }

    /// <param name="unit">Null for the enemy gate.</param>
    private protected virtual void TakeAttackOrder(FightUnit? unit)
    {
        IsUnderMoveOrder = false;
        if (unit is not null && !CanStrike(unit))
            return;
        SetTarget(unit, isGate: unit is null);
        IsUnderAttackOrder = true;
    }

    private bool TakesAttackOrders => Stats.MoveSpeed > 0 && IsAlive && !IsConfused && !IsFeared && !IsStunned;

    private List<FightUnit> FollowersOfOrder => Stats.IsKamikaze ? [] : SquadMembers;
}
