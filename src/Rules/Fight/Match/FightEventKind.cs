namespace Velmor.Rules.Fight;

/// <summary>What a <see cref="FightEvent"/> tells; behind each kind the members that it fills.</summary>
public enum FightEventKind
{
    /// <summary>The countdown runs, the match runs, or it is over. Id: the <see cref="BattlePhase"/>.</summary>
    PhaseChanged,

    /// <summary>The fight is decided. Id: the <see cref="FightResult"/>.</summary>
    Ended,

    /// <summary>A unit was put on the field; it does not act yet. Unit, Side, Id (its kind), Point.</summary>
    UnitSpawned,

    /// <summary>A unit starts acting. Unit, Side, Id.</summary>
    UnitReady,

    /// <summary>A unit attacks. Unit, Side, Id, Shot.</summary>
    AttackStarted,

    /// <summary>A bomber lets its bomb fall. Unit, Side, Id, Shot.</summary>
    BombDropped,

    /// <summary>A unit was hit or, with a negative amount, healed. Unit, Side, Id, Amount, Fraction of its hit points left.</summary>
    UnitHit,

    /// <summary>The shield of a unit changed. Unit, Side, Id, Fraction left.</summary>
    ShieldChanged,

    /// <summary>A unit leaves the field. Unit, Side, Id; Flag: it died by its own attack and shows no death.</summary>
    UnitDied,

    /// <summary>A charge bar starts anew. Unit, Side, Id; the times stand in the unit's <see cref="IFightUnit.Charge"/>.</summary>
    ChargeStarted,

    /// <summary>A charging bomber gives a sound. Unit, Side, Id.</summary>
    ChargePulse,

    /// <summary>A gate was hit. Side that owns it, Amount, Fraction left.</summary>
    GateHit,

    /// <summary>The whole energy points of a side changed. Side, Amount.</summary>
    EnergyChanged,

    /// <summary>A played card was replaced. Side, Id: the hand slot.</summary>
    HandChanged,

    /// <summary>A card stays where it was. Side, Id: the hand slot, -1 for the spell; Verdict.</summary>
    CardRefused,

    /// <summary>A side may drop further ahead, or less far. Side, Id: the last line taken.</summary>
    ZoneChanged,

    /// <summary>A spell takes effect. Side, Id: the spell, Point, Amount: seconds that it lasts.</summary>
    SpellCast,

    /// <summary>A spell's icon shows on a unit. Unit, Side that cast it, Id: the spell.</summary>
    EffectShown,

    /// <summary>A spell's icon leaves a unit. Unit, Side that cast it, Id: the spell.</summary>
    EffectHidden,
}
