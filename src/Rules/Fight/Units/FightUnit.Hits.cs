namespace Velmor.Rules.Fight;

/// <summary>What spells and hits do to the unit. Spells set the states and take them back.</summary>
public partial class FightUnit
{
    public bool IsUnderSmoke { get; internal set; }
    public bool IsImmune { get; internal set; }
    public bool IsStunned { get; internal set; }
    public bool IsConfused { get; internal set; }
    public bool IsFeared { get; internal set; }
    public bool IsRooted { get; internal set; }

    /// <summary>Percent by which hits are lowered.</summary>
    public float Armor { get; internal set; }

    /// <summary>Points that take damage before the hit points do.</summary>
    public float Shield { get; private set; }
    public float MaxShield { get; private set; }
    public float SpeedFactor { get; internal set; } = 1;
    public float AttackWaitFactor { get; internal set; } = 1;
    public float BonusDamage { get; internal set; }

    internal void SetShield(float points)
    {
        Shield = points;
        if (points > 0)
            MaxShield = points;
        ShowShield();
    }

    /// <param name="attacker">Null for spells and for attackers that left the field.</param>
    public void TakeHit(float damage, FightUnit? attacker)
    {
        if (Battle.Setup.IsGuided)
        {
            // The guided fight spares wounded units until its script lets them fall, and nobody turns on an attacker.
            if (Battle.SparesWounded && Hp < Stats.MaxHp && Hp - damage < Stats.MaxHp / 2f)
                damage = 0;
            attacker = null;
        }
        if (IsImmune)
            return;
        if (Armor > 0)
            damage -= Armor * damage / 100;
        if (Shield > 0)
        {
            float rest = Shield - damage;
            Shield = Math.Max(rest, 0);
            damage = Math.Max(-rest, 0);
            ShowShield();
        }
        Hp -= damage;
        if (Battle.Side(Side).StatisticsOf(Kind) is { } mine)
            mine.DamageTaken += damage;
        if (attacker is not null)
        {
            if (Battle.Side(attacker.Side).StatisticsOf(attacker.Kind) is { } theirs)
                theirs.DamageDealt += damage;
            // Also on a confused comrade; only the blast of its own shot angers nobody.
            if (Target is null && attacker != this)
                TurnOn(attacker);
        }
        Raise(FightEventKind.UnitHit, damage, Hp / Stats.MaxHp);
    }

    public void Heal(float amount)
    {
        Hp = Math.Clamp(Hp + amount, 0, Stats.MaxHp);
        Raise(FightEventKind.UnitHit, -amount, Hp / Stats.MaxHp);
    }

    /// <summary>Sets the hit points, for scripts.</summary>
    public void SetHp(float hp)
    {
        Hp = hp;
        Raise(FightEventKind.UnitHit, 0, Hp / Stats.MaxHp);
    }

    /// <summary>The hit member leads its squad from now on, also when it cannot reach the attacker.</summary>
    private void TurnOn(FightUnit attacker)
    {
        bool isOutOfReach = attacker.Stats.Flies ? Stats.IgnoresFlying : !Stats.Flies && Stats.IgnoresGround;
        if (!isOutOfReach)
            Aim(attacker);
        foreach (var member in SquadMembers)
        {
            if (member.IsOnField)
                member.IsLeader = member == this;
        }
    }

    private void ShowShield() =>
        Raise(FightEventKind.ShieldChanged, Shield, MaxShield > 0 ? Shield / MaxShield : 0);
}
