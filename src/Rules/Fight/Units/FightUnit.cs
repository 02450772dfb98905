using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>
/// One unit on the field. This file holds its state and its life; how it finds and strikes targets, walks, and takes
/// hits stands in files of their own.
/// </summary>
public partial class FightUnit : IFightUnit
{
    /// <summary>How high units fly: out of reach of the shortest blades.</summary>
    public const float FlyingHeight = 1.6f;

    /// <summary>A timer that rounding left a hair above 0 has run out.</summary>
    protected const float TimerEnd = 1e-4f;

    private readonly double _readyAt;
    private readonly double _endsAt;
    private double _readySince;

    /// <summary>How the unit stood one step earlier, to draw it between two steps.</summary>
    private Vector3 _previousPosition;
    private Vector2 _previousFacing;

    internal FightUnit(Battle battle, UnitStats stats, int side, int spawnId, Vector3 position, Vector2 facing)
    {
        Battle = battle;
        Stats = stats;
        Side = side;
        SpawnId = spawnId;
        Position = _previousPosition = position;
        Facing = _previousFacing = facing;
        Hp = stats.MaxHp;
        _readyAt = battle.Now + stats.SpawnTime;
        _endsAt = stats.IsKamikaze && stats.Lifetime > 0 ? battle.Now + stats.Lifetime : double.PositiveInfinity;
    }

    public int SpawnId { get; }
    public int Side { get; }
    public UnitStats Stats { get; }
    public int Kind => Stats.Kind;

    /// <summary>Feet of the unit; flying ones hover above the ground.</summary>
    public Vector3 Position { get; internal set; }

    Vector3 IFightUnit.Position => Vector3.Lerp(_previousPosition, Position, Battle.Blend);

    /// <summary>Direction on the ground, of length 1.</summary>
    public Vector2 Facing { get; private set; }

    Vector2 IFightUnit.Facing => Vector2.Lerp(_previousFacing, Facing, Battle.Blend);

    public Vector2 Ground => new(Position.X, Position.Z);

    public float Hp { get; private set; }

    /// <summary>The unit has appeared and acts.</summary>
    public bool IsReady { get; private set; }
    public bool IsAlive { get; private set; } = true;

    /// <summary>The unit is still part of the fight. The dead stay for one step, so that others see them fall.</summary>
    public bool IsOnField { get; private set; } = true;

    /// <summary>The unit died by its own attack.</summary>
    public bool DiedOnAttack { get; private set; }

    /// <summary>The unit moved in the last step.</summary>
    public bool IsWalking { get; private set; }

    /// <summary>A script holds the unit still.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>How full the charge bar of a spawner or bomber is.</summary>
    public Charge Charge { get; private protected set; }

    /// <summary>How large the unit is drawn.</summary>
    public float Size { get; private protected set; } = 1;

    /// <summary>The units of the same card in the order in which they came, this one included; empty for a unit alone.</summary>
    public IReadOnlyList<FightUnit> Squad => SquadMembers;

    internal List<FightUnit> SquadMembers { get; set; } = [];

    internal int DiedAtStep { get; set; }

    /// <summary>Whole seconds for which the unit has acted.</summary>
    internal int SecondsActed => IsReady ? (int)(Battle.Now - _readySince) : 0;

    private protected Battle Battle { get; }

    internal void RememberPlace()
    {
        _previousPosition = Position;
        _previousFacing = Facing;
        IsWalking = false;
    }

    internal void Step()
    {
        if (!IsReady || !IsAlive || IsFrozen)
            return;
        if (Hp <= 0)
        {
            Die();
            return;
        }
        _attackWait -= Battle.StepTime;
        HandleTarget();
        if (IsAlive && Stats.MoveSpeed > 0)
            Move();
    }

    /// <summary>Everything that waits for a moment, after all units have stepped.</summary>
    internal virtual void FinishStep()
    {
        if (!IsAlive)
            return;
        if (Battle.IsDue(_endsAt))
        {
            Die();
            return;
        }
        if (!IsReady && Battle.IsDue(_readyAt))
            GetReady();
        else if (IsReady && Stats.Production is { } production)
            Produce(production);
    }

    /// <summary>Ends the unit, whatever its hit points.</summary>
    public void Die()
    {
        if (!IsAlive)
            return;
        Hp = 0;
        IsAlive = false;
        Battle.CountDeath(this);
        AfterDeath();
    }

    internal void LeaveField() => IsOnField = false;

    private protected virtual void AfterDeath()
    {
    }

    private protected void Raise(FightEventKind kind, float amount = 0, float fraction = 0, in Shot shot = default, bool flag = false) =>
        Battle.Raise(new(kind, Side, SpawnId, Kind, amount, fraction, Position, shot, flag));

    private protected void StartCharge(float fill, float full, float empty)
    {
        Charge = new(Battle.Now, fill, full, empty);
        Raise(FightEventKind.ChargeStarted);
    }

    private void GetReady()
    {
        IsReady = true;
        _readySince = Battle.Now;
        Battle.Side(Side).CountSpawn(Stats);
        Raise(FightEventKind.UnitReady);
        if (Stats.Production is { } production)
            StartFilling(production);
    }
}
