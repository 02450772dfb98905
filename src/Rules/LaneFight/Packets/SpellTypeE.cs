namespace Zurazar;

/// <summary>Kinds of spells, by their entity ids.</summary>
public enum SpellTypeE
{
    Error = -1,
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
    AttackDamage = 6014,
    Burn = 6015,
    Poison = 6016,
    SpeedUp = 6017,
}
