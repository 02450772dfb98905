namespace Zurazar;

/// <summary>What spells do. The values are the ids of the spells.</summary>
public enum SpellTypeE
{
    /// <summary>No spell was named.</summary>
    Error = -1,

    None = 0,
    Smoke = 6001,
    Armor = 6002,
    Shield = 6003,
    Immunity = 6004,
    Heal = 6005,
    Regeneration = 6006,
    Slow = 6007,
    Root = 6008,
    Stun = 6009,
    Fear = 6010,
    Confuse = 6011,
    Burst = 6012,
    AttackSpeed = 6013,

    /// <summary>Only fights in lanes know it.</summary>
    AttackDamage = 6014,

    Burn = 6015,
    Poison = 6016,
    SpeedUp = 6017,
}
