/*
 * Translates a unit definition at a given level into the unchanging values a fight works with.
 * From does all the mapping: it resolves the special first, because the close attack depends on
 * it, and leaves parts that the unit lacks null. CanStrike then answers from the ignore flags
 * which units may be hit.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>A unit kind at one level, as the fight uses it. Shared by all units of that kind and level.</summary>
public sealed record UnitStats
{
    /// <summary>
    /// Has to match the spelling in the definitions letter for letter; any other attack type counts
    /// as not ballistic.
    /// </summary>
    private const string BallisticAttack = "balistic";

    public required int Kind { get; init; }
    public required int Level { get; init; }
    public required int MaxHp { get; init; }
    public required int Energy { get; init; }
    public required int Count { get; init; }
    public required float MoveSpeed { get; init; }
    public required float SpawnTime { get; init; }
    public required AttackStats Attack { get; init; }

    /// <summary>The second attack of a unit with two ranges.</summary>
    public AttackStats? CloseAttack { get; init; }
    /// <summary>
    /// Null for a unit that brings no others, also when its spawn data names a count of 0.
    /// </summary>
    public ProductionStats? Production { get; init; }
    public UnitSpecial Special { get; init; }

    /// <summary>Seconds that a unit which ends itself has; 0 is unlimited.</summary>
    public float Lifetime { get; init; }
    public bool Flies { get; init; }
    public bool IgnoresFlying { get; init; }
    public bool IgnoresGround { get; init; }
    public bool IgnoresGate { get; init; }
    public bool DiesOnAttack { get; init; }

    /// <summary>Strikes with one hand after the other.</summary>
    public bool AlternatesHands { get; init; }
    public bool IsKamikaze => Special == UnitSpecial.Kamikaze;

    /// <summary>
    /// Only the flag for the other unit's element counts: a flyer is out of reach for a unit that
    /// ignores flying, even if that unit flies itself.
    /// </summary>
    public bool CanStrike(UnitStats other) => other.Flies ? !IgnoresFlying : !IgnoresGround;

    public static UnitStats From(Unit_Conf definition, int level)
    {
        // The values below come from this levelled result and not from the definition itself.
        var unit = definition.AtLevel(level);
        // TryParse also takes numbers, so the name is compared with the text: "3" parses as Bomber
        // but does not read "Bomber" and is turned down. Missing, unknown or differently written
        // specials become MultyUseCard.
        var special = Enum.TryParse(unit.special, out UnitSpecial named) && named.ToString() == unit.special
            ? named
            : UnitSpecial.MultyUseCard;
        // A second attack in the data is used only with the special TwoRanges. Spawn data lists z
        // before x, which fills Ahead and then Aside.
        return new()
        {
            Kind = unit.id,
            Level = level,
            MaxHp = unit.Maxhp,
            Energy = unit.energy,
            Count = unit.Numberofunits,
            MoveSpeed = unit.Movespeed,
            SpawnTime = unit.spawn_time,
            Attack = new(unit.Damage, unit.Attackrange, unit.Attackspeed, unit.projectilespeed, unit.Aoe,
                unit.attacktype == BallisticAttack),
            CloseAttack = special == UnitSpecial.TwoRanges && unit.alternateattack is { } close
                ? new(close.damage, close.attackrange, close.attackspeed, close.projectilespeed, close.aoe,
                    close.attacktype == BallisticAttack)
                : null,
            Production = unit.spawndata is { numberofunits: not 0 } made
                ? new(made.spawnunitid, made.numberofunits, made.spawnz, made.spawnx, made.randomspawn,
                    made.timefill, made.timewait, made.timeempty)
                : null,
            Special = special,
            Lifetime = unit.timealive,
            Flies = unit.flying,
            IgnoresFlying = unit.ignore_flying,
            IgnoresGround = unit.ignore_ground,
            IgnoresGate = unit.ignore_gate,
            DiesOnAttack = unit.dieonattack,
            AlternatesHands = unit.alternating_attacks,
        };
    }
}
