using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Rules.LaneFight;

public sealed partial class UnitObject
{
    private const float Armor = 2;
    private const float SoftFightFactor = 3;

    private float _strength = 1;

    internal void TakeDamage(float damage)
    {
        if (!IsReady || IsGone)
            return;
        if (HasShield)
        {
            // The shield takes the whole hit, also what is too much for it.
            _shieldHp -= damage;
            HasShield = _shieldHp >= 1;
            return;
        }

        if (IsImmune)
            return;
        bool isArmoured = HasArmour;
        if (isArmoured)
        {
            damage -= Armor;
            if (damage < 1)
                damage = 0;
        }
        else if (PlayerID == 0 && _match.Setup.FightId == LaneFightKinds.SoftFight)
        {
            damage /= SoftFightFactor;
        }

        _hitAt = _match.MatchTimer;
        SetHp(Spared(Hp - damage));
        if (Hp <= 0)
            Die();
        else if (isArmoured)
            Tell(NetworkActionE.Hit, new() { DamageAmount = damage });
    }

    internal void HealUnit(float amount)
    {
        if (!IsReady)
            return;
        SetHp(MathF.Min(Hp + amount, MaxHp));
        Tell(ConditionTypeE.Heal, 1);
    }

    internal void Die()
    {
        if (IsGone)
            return;
        IsGone = true;
        MoveSpeed = 0;
        _match.RemoveUnit(this);
        _match.Broadcast(NetworkActionE.Dead, new() { PlayerID = PlayerID, UnitID = UnitID, CardID = (byte)CardId });
    }

    internal void SetHp(float value)
    {
        Hp = value;
        Tell(NetworkActionE.Health, new() { UnitHealth = value });
    }

    /// <summary>Lessons and the first fights after them let nobody die who is still needed.</summary>
    private float Spared(float left) => (_match.Setup.FightId, PlayerID) switch
    {
        (FightIds.FirstGuidedFight, 1) when !_match.CastedHeal => MathF.Max(left, MaxHp / 2.5f),
        (FightIds.FirstGuidedFight, 0) when left <= 0 && TypeID == (int)CardTypeE.CookieSquadBody => MaxHp / 15,
        // The last own unit survives what would end it.
        (FightIds.MeadowFight, 0) when left <= 0 && _match.Sides[0].Units.Count <= 1 => MaxHp / 3,
        _ => left,
    };
}
