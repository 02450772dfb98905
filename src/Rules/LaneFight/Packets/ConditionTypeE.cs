/*
 * Names the conditions that CreateConditionAction puts into a packet; explicit numbers keep their
 * meaning even if the members are reordered.
 */
namespace Zurazar;

/// <summary>What a unit can be under.</summary>
public enum ConditionTypeE
{
    Error = -1,
    Smoke = 0,
    Armor = 1,
    Shield = 2,
    Immunity = 3,
    Heal = 4,
    Regeneration = 5,
    Slow = 6,
    Root = 7,
    Stun = 8,
    Fear = 9,
    Confuse = 10,
    Burst = 11,
    AttackSpeedBuff = 12,
    DammageBuff = 13,
    Burn = 14,
    Poison = 15,
    SpeedUp = 16,
    Invisibility = 17,
    None = 18,
}
