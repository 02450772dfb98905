using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>
/// What spells do to a unit. The same one twice runs twice: factors multiply and each ends with its own time, and a mere
/// state ends with the one that ends first.
/// </summary>
public sealed partial class UnitObject
{
    /// <summary>Seconds between two bites of what burns or poisons.</summary>
    public const float DrainEvery = 0.5f;

    private float _shieldHp;

    internal float DamageCoef { get; private set; } = 1;

    internal float AttackSpeedCoef { get; private set; } = 1;

    internal float SpeedCoef { get; private set; } = 1;

    internal bool HasArmour { get; private set; }

    internal bool HasShield { get; private set; }

    internal bool IsImmune { get; private set; }

    internal bool IsRooted { get; private set; }

    internal bool IsStunned { get; private set; }

    internal bool IsFeared { get; private set; }

    internal bool IsConfused { get; private set; }

    internal bool IsUnderSmoke { get; private set; }

    internal void AddArmour(float time) => For(time, ConditionTypeE.Armor, on => HasArmour = on);

    internal void Immunity(float time) => For(time, ConditionTypeE.Immunity, on => IsImmune = on);

    internal void Root(float time) => For(time, ConditionTypeE.Root, on => IsRooted = on);

    internal void Stun(float time) => For(time, ConditionTypeE.Stun, on => IsStunned = on);

    internal void Shield(float points, float time)
    {
        _shieldHp = points;
        For(time, ConditionTypeE.Shield, on => HasShield = on);
    }

    internal void Fear(float time)
    {
        // The machine that lets out chocolate balls has no legs to run with.
        if (TypeID != (int)CardTypeE.IceacreamShielded)
            For(time, ConditionTypeE.Fear, on => IsFeared = on);
    }

    internal void Confuse(float time) => For(time, ConditionTypeE.Confuse, on =>
    {
        IsConfused = on;
        if (!on)
            Logic.ForgetTarget();
    });

    internal void SlowDown(float divisor, float time) => Times(time, ConditionTypeE.Slow, 1 / divisor, by => SpeedCoef *= by);

    internal void SpeedUp(float factor, float time) => Times(time, ConditionTypeE.SpeedUp, factor, by => SpeedCoef *= by);

    internal void Burst(float factor, float time) => Times(time, ConditionTypeE.Burst, factor, by => AttackSpeedCoef *= by);

    internal void BoostAttackSpeed(float time, float factor) =>
        Times(time, ConditionTypeE.AttackSpeedBuff, factor, by => AttackSpeedCoef *= by);

    internal void BoostDamage(float time, float factor) => Times(time, ConditionTypeE.DammageBuff, factor, by => DamageCoef *= by);

    internal void Regeneration(float amount, float ticks) =>
        Repeat(ticks, 1, ConditionTypeE.Regeneration, () => SetHp(MathF.Min(Hp + amount, MaxHp)));

    /// <summary>Never kills.</summary>
    internal void Poison(float percent, float ticks) =>
        Repeat(ticks, DrainEvery, ConditionTypeE.Poison, () => SetHp(MathF.Max(1, Hp - Hp * percent / 100)));

    /// <summary>Who burns lives until the fire is out.</summary>
    internal void Burn(float percent, float ticks)
    {
        float drain = MaxHp * percent / 100;
        Repeat(ticks, DrainEvery, ConditionTypeE.Burn, () =>
        {
            if (Hp > 0)
                SetHp(Hp - drain);
        });
        _match.Later.After(MathF.Ceiling(ticks) * DrainEvery, this, () =>
        {
            if (Hp <= 0)
                Die();
        });
    }

    internal void Smoke(bool on)
    {
        IsUnderSmoke = on;
        Tell(ConditionTypeE.Smoke, on ? 1 : 0);
    }

    private void For(float time, ConditionTypeE condition, Action<bool> set)
    {
        if (!IsReady)
            return;
        set(true);
        _match.Later.After(time, this, () => set(false));
        Tell(condition, time);
    }

    private void Times(float time, ConditionTypeE condition, float factor, Action<float> multiply)
    {
        if (!IsReady)
            return;
        multiply(factor);
        _match.Later.After(time, this, () => multiply(1 / factor));
        Tell(condition, time);
    }

    private void Repeat(float ticks, float every, ConditionTypeE condition, Action what)
    {
        if (!IsReady)
            return;
        for (int i = 0; i < ticks; i++)
            _match.Later.After(i * every, this, what);
        Tell(condition, ticks);
    }

    private void Tell(ConditionTypeE condition, float duration) =>
        Tell(NetworkActionE.Condition, new() { ConditionType = condition, ConditionDuration = duration });
}
