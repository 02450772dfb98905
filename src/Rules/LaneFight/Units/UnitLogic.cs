using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>What a unit does on its own: whom it fights, where it walks, when it strikes.</summary>
internal sealed class UnitLogic(MatchController match, UnitObject unit, LaneSide side)
{
    private const float Arrived = 0.2f;
    private const float BetweenPositions = 0.2f;
    private const float BetweenRotations = 0.1f;
    private const float BetweenSearches = 1;

    /// <summary>Near enemies are struck this much harder by who has two ranges, and near is this part of the far one.</summary>
    private const float TwoRangesBossMelee = 4;

    private const float KamikazeDelay = 0.5f;

    private readonly LaneSide _enemy = match.Sides[1 - side.Number];
    private readonly Walker _walker = new(match.Ways, unit);
    private ITarget? _target;
    private Vector2 _checkPoint = unit.Ground;
    private bool _findsTargets;
    private bool _isOrderedToMove;
    private float _untilAttack;
    private float _sinceSearch;
    private float _untilPosition;
    private float _untilRotation;
    private Vector2 _facing = side.Forward;

    public bool HasAttackTarget => _target is { IsGone: false };

    public bool IsAttacking { get; private set; }

    /// <summary>The way it went in the last step, or nothing.</summary>
    public Vector2 Heading => _walker.Heading;

    public Vector2 CheckPoint => _checkPoint;

    public void StepOnce(float time)
    {
        if (!HasAttackTarget)
        {
            UnsetAttackTarget();
            _findsTargets = true;
        }

        if (_isOrderedToMove && Vector2.Distance(unit.Ground, _checkPoint) < Arrived)
            _isOrderedToMove = false;
        if (_findsTargets && !_isOrderedToMove)
            Retarget(time);

        _untilAttack -= time * unit.AttackSpeedCoef;
        Fight();
        Walk(time);
        Report(time);
    }

    public float DistanceTo(ITarget target) => Vector2.Distance(unit.Ground, target.SeenFrom(unit.Ground));

    /// <summary>The first attack, too, needs the time of one.</summary>
    public void Arm() => _untilAttack = unit.AttackSpeed;

    public void GoTo(Vector2 point) => _checkPoint = point;

    public void OrderMove() => (_findsTargets, _isOrderedToMove) = (false, true);

    public void OrderAttack() => (_findsTargets, _isOrderedToMove) = (false, false);

    /// <summary>Forgets an order: somebody joined the group, which forms anew.</summary>
    public void StandBy() => _isOrderedToMove = false;

    public void SetAttackTarget(ITarget target)
    {
        if (!unit.IsConfused)
            _target = target;
    }

    public void UnsetAttackTarget()
    {
        _target = null;
        if (!_isOrderedToMove)
            _checkPoint = unit.Ground;
    }

    public void ForgetTarget() => _target = null;

    private void Retarget(float time)
    {
        _sinceSearch += time;
        bool isFar = HasAttackTarget && DistanceTo(_target!) > unit.AttackRange;
        bool leavesGate = _target is BaseGate && _enemy.Units.Count > 0;
        if (_sinceSearch <= BetweenSearches && !isFar && !leavesGate && HasAttackTarget)
            return;

        if ((isFar && unit.WasJustHit) || leavesGate)
            _target = null;
        _sinceSearch = 0;
        Search();
    }

    private void Search()
    {
        if (unit.IsFeared || unit.IsStunned)
            return;
        if (unit.IsConfused)
        {
            _target = Nearest(match.Sides[0].Units.Concat(match.Sides[1].Units), unit.AttackRange) ?? _target;
            return;
        }

        bool reachesAir = unit.AttackType != "melee";
        _target = Nearest(reachesAir ? _enemy.Units : _enemy.Units.Where(u => !u.CanFly), unit.AggroRange) ?? _target;
        if (!HasAttackTarget && DistanceTo(_enemy.Gate) < unit.AggroRange)
            _target = _enemy.Gate;
    }

    private UnitObject? Nearest(IEnumerable<UnitObject> units, float within)
    {
        UnitObject? best = null;
        float nearest = within * within;
        foreach (var other in units)
        {
            float squared = Vector2.DistanceSquared(unit.Ground, other.Ground);
            if (other != unit && other.IsReady && squared < nearest)
                (best, nearest) = (other, squared);
        }

        return best;
    }

    private void Fight()
    {
        IsAttacking = HasAttackTarget && !unit.IsFeared && !_isOrderedToMove && DistanceTo(_target!) < unit.AttackRange;
        if (!IsAttacking || _untilAttack > 0)
            return;
        _untilAttack = unit.AttackSpeed;
        if (unit.IsStunned)
            return;

        bool isNear = unit.Special == "TwoRanges" && DistanceTo(_target!) < unit.AttackRange / TwoRangesBossMelee;
        float damage = unit.Damage * (isNear && _target is UnitObject ? TwoRangesBossMelee : 1);
        match.Add(unit.AttackType == "balistic" && _target is UnitObject
            ? new BalisticProjectile(match, unit, _target!, damage)
            : new GhostProjectile(match, unit, _target!, damage));
        var (enemyPlayer, enemyUnit) = _target is UnitObject enemy ? (enemy.PlayerID, enemy.UnitID) : (_enemy.Number, BaseGate.UnitId);
        unit.Tell(NetworkActionE.Attack, new() { EnemyPlayerID = enemyPlayer, EnemyUnitID = enemyUnit, DamageAmount = damage });
        if (unit.Special == "Kamikaze")
            match.Later.After(KamikazeDelay, unit, () => unit.TakeDamage(unit.MaxHp + 1));
    }

    private void Walk(float time)
    {
        if (unit.IsStunned || unit.IsRooted || IsAttacking)
        {
            _walker.Stand();
            return;
        }

        var goal = unit.IsFeared ? side.Gate.SeenFrom(unit.Ground)
            : HasAttackTarget && !_isOrderedToMove ? _target!.SeenFrom(unit.Ground)
            : _checkPoint;
        _walker.Walk(goal, unit.MoveSpeed * unit.SpeedCoef * time);
    }

    private void Report(float time)
    {
        var ahead = HasAttackTarget && !unit.IsFeared && !_isOrderedToMove ? _target!.SeenFrom(unit.Ground) - unit.Ground : Heading;
        if (ahead.LengthSquared() > 1e-4f)
            _facing = ahead;

        _untilPosition -= time;
        if (_untilPosition < 0)
        {
            _untilPosition = BetweenPositions;
            unit.Tell(NetworkActionE.Position, new()
            {
                UnitPosition = MatchController.Position(unit.Ground),
                HasAttackTarget = HasAttackTarget,
            });
        }

        _untilRotation -= time;
        if (_untilRotation < 0)
        {
            _untilRotation = BetweenRotations;
            unit.Tell(NetworkActionE.Rotation, new() { UnitRotation = MathF.Atan2(_facing.X, _facing.Y) * 180 / MathF.PI });
        }
    }
}
