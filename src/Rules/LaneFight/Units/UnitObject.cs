using System.Numerics;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>A unit on the field: what it is, how it fares, and what it is under.</summary>
public sealed partial class UnitObject : ITarget
{
    /// <summary>Seconds a unit needs to appear, for each energy that its card costs.</summary>
    public const float WaitTimeCoefficient = 0.25f;

    private const float SpeedOffset = 1.3f;

    /// <summary>Turns a definition's reach of sight into one of this field.</summary>
    private const float AgroRangeOffset = 50;

    /// <summary>Seconds after a hit in which a unit looks for whoever is near.</summary>
    private const float RememberHit = 1.5f;

    private readonly MatchController _match;
    private readonly Unit_Conf _definition;
    private readonly float _wait;
    private float _hitAt = float.NegativeInfinity;
    private float _aggroRange;
    private Healer? _healer;
    private SpawnMiniUnits? _spawner;

    internal UnitObject(MatchController match, Unit_Conf definition, LaneSide side, int number, int card, Vector2 place, float cost)
    {
        _match = match;
        _definition = definition;
        _wait = WaitTimeCoefficient * cost;
        PlayerID = side.Number;
        UnitID = number;
        CardId = card;
        Ground = place;
        Logic = new(match, this, side);
    }

    public int PlayerID { get; }

    public int UnitID { get; }

    /// <summary>The unit kind.</summary>
    public int TypeID => _definition.id;

    /// <summary>Place in the deck, or <see cref="MatchController.KamikazeCardID"/> for a unit that another let out.</summary>
    public int CardId { get; }

    public Vector2 Ground { get; internal set; }

    public float Hp { get; private set; }

    public float MaxHp { get; private set; }

    public float AttackRange { get; private set; }

    public float MoveSpeed { get; private set; }

    public bool CanFly => _definition.flying;

    /// <summary>It has appeared. Until then nobody can hurt it, and it does nothing.</summary>
    public bool IsReady { get; private set; }

    /// <summary>It has died.</summary>
    public bool IsGone { get; private set; }

    internal UnitLogic Logic { get; }

    internal Bomber? Bomber { get; private set; }

    internal float AggroRange => Sight ?? _aggroRange;

    /// <summary>How far it notices enemies, where a lesson says so.</summary>
    public float? Sight { get; set; }

    internal float AttackSpeed { get; private set; }

    internal float SplashRange => _definition.Aoe;

    internal float ProjectileSpeed => MathF.Max(1, _definition.projectilespeed);

    internal string AttackType => _definition.attacktype;

    internal string Special => _definition.special;

    /// <summary>Always from the plain figure, so that boosts may overlap and still leave nothing behind.</summary>
    internal float Damage => _definition.Damage * _strength * DamageCoef;

    internal bool WasJustHit => _match.MatchTimer - _hitAt <= RememberHit;

    public Vector2 SeenFrom(Vector2 place) => Ground;

    internal void SetUnit() => _match.Later.After(_wait, this, Appear);

    internal void StepOnce(float time)
    {
        if (!IsReady)
            return;
        Logic.StepOnce(time);
        Bomber?.Step(time);
        _healer?.Step(time);
        _spawner?.Step(time);
    }

    internal void Tell(NetworkActionE type, PacketObject packet)
    {
        packet.PlayerID = PlayerID;
        packet.UnitID = UnitID;
        _match.Broadcast(type, packet);
    }

    /// <summary>For whoever was posted somewhere: it fights from where it stands.</summary>
    public void HoldPosition() => MoveSpeed = 0;

    private void Appear()
    {
        MaxHp = _definition.Maxhp;
        MoveSpeed = SpeedOffset * _definition.Movespeed;
        AttackRange = _definition.Attackrange;
        _aggroRange = MathF.Max(AgroRangeOffset * _definition.Agrorange, AttackRange);
        AttackSpeed = _definition.Attackspeed;
        Logic.Arm();
        if (PlayerID == 1 && !_match.Setup.HasGuest)
            _strength = _match.Setup.ComputerStrength;
        switch (Special)
        {
            case "Spawner":
                _spawner = new(_match, this, _definition.energy);
                break;
            case "Bomber":
                Bomber = new(_match, this);
                break;
            case "Healer":
            case var _ when TypeID == Healer.ConfuseMageID:
                _healer = new(_match, this);
                break;
        }

        IsReady = true;
        SetHp(MaxHp);
    }
}
