using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>One cast from its start to the moment at which it is taken back.</summary>
internal sealed class SpellAtWork(Battle battle, Spell_Conf spell, int side, List<FightUnit> units)
{
    private const float TickTime = 0.5f;
    private const float HealIconTime = 1;

    private readonly SpellType _type = (SpellType)spell.id;
    private readonly float _value = spell.value;
    private int _ticksLeft;
    private double _nextAt;

    public bool IsDone { get; private set; }

    private bool Ticks => _type is SpellType.Regeneration or SpellType.Burn or SpellType.Poison;

    public void Begin()
    {
        if (!Enum.IsDefined(_type) || _type == SpellType.None)
        {
            if (_type == SpellType.None)
                battle.Setup.Report("No spell to cast, spell id is 0, None");
            IsDone = true;
            return;
        }
        foreach (var unit in units)
        {
            if (!unit.IsAlive && (Ticks || _type == SpellType.Heal))
                continue;
            Start(unit);
            Show(unit, FightEventKind.EffectShown);
        }
        if (Ticks)
        {
            _ticksLeft = (int)(2 * spell.duration);
            _nextAt = battle.Now;
            Step();
        }
        else
        {
            _nextAt = battle.Now + (_type == SpellType.Heal ? HealIconTime : spell.duration);
        }
    }

    public void Step()
    {
        if (IsDone || !battle.IsDue(_nextAt))
            return;
        if (_ticksLeft > 0)
        {
            _ticksLeft--;
            _nextAt += TickTime;
            foreach (var unit in units)
            {
                if (unit.IsAlive)
                    Tick(unit);
            }
            return;
        }
        foreach (var unit in units)
        {
            if (!unit.IsAlive)
                continue;
            End(unit);
            Show(unit, FightEventKind.EffectHidden);
        }
        IsDone = true;
    }

    public void DropBrokenShields()
    {
        if (_type != SpellType.Shield)
            return;
        for (int i = units.Count - 1; i >= 0; i--)
        {
            if (!units[i].IsAlive || units[i].Shield > 0)
                continue;
            Show(units[i], FightEventKind.EffectHidden);
            units.RemoveAt(i);
        }
    }

    private void Start(FightUnit unit)
    {
        switch (_type)
        {
            case SpellType.Smoke: unit.IsUnderSmoke = true; break;
            case SpellType.Armor: unit.Armor = _value; break;
            case SpellType.Shield: unit.SetShield(_value); break;
            case SpellType.Immunity: unit.IsImmune = true; break;
            case SpellType.Heal or SpellType.Poison: unit.Heal(_value); break;
            case SpellType.Slow or SpellType.SpeedUp: unit.SpeedFactor *= _value; break;
            case SpellType.Root: unit.IsRooted = true; break;
            case SpellType.Stun: unit.IsStunned = true; break;
            case SpellType.Fear: unit.IsFeared = true; break;
            case SpellType.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = true;
                break;
            case SpellType.Burst:
                unit.AttackWaitFactor /= _value;
                unit.BonusDamage += _value;
                break;
            case SpellType.AttackSpeed: unit.AttackWaitFactor /= _value; break;
        }
    }

    private void Tick(FightUnit unit)
    {
        switch (_type)
        {
            case SpellType.Regeneration: unit.Heal(_value / spell.duration); break;
            case SpellType.Burn: unit.TakeHit(Math.Clamp(_value / 100 * unit.Stats.MaxHp, _value, 5 * _value), null); break;
            case SpellType.Poison: unit.TakeHit(unit.Hp * _value / 100, null); break;
        }
    }

    private void End(FightUnit unit)
    {
        switch (_type)
        {
            case SpellType.Smoke: unit.IsUnderSmoke = false; break;
            case SpellType.Armor: unit.Armor = 0; break;
            case SpellType.Shield: unit.SetShield(0); break;
            case SpellType.Immunity: unit.IsImmune = false; break;
            case SpellType.Poison: unit.Heal(_value); break;
            case SpellType.Slow or SpellType.SpeedUp: unit.SpeedFactor /= _value; break;
            case SpellType.Root: unit.IsRooted = false; break;
            case SpellType.Stun: unit.IsStunned = false; break;
            case SpellType.Fear: unit.IsFeared = false; break;
            case SpellType.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = false;
                break;
            case SpellType.Burst:
                unit.AttackWaitFactor *= _value;
                unit.BonusDamage -= _value;
                break;
            case SpellType.AttackSpeed: unit.AttackWaitFactor *= _value; break;
        }
    }

    private void Show(FightUnit unit, FightEventKind kind) => battle.Raise(new(kind, side, unit.SpawnId, spell.id));
}
