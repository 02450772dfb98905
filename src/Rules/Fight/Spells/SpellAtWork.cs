/*
 * Runs a single cast on the units handed to it, from the first effect to its removal. Begin
 * rejects types it cannot play, otherwise calls Start for the units and plans the next moment in
 * _nextAt. Each due Step then either spends one of _ticksLeft through Tick or, when none is left,
 * calls End and sets IsDone. Begin has to come before Step, and the unit list is shared by all
 * these methods, with DropBrokenShields the only one to shorten it.
 */
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Rules.Fight;

/// <summary>One cast from its start to the moment at which it is taken back.</summary>
internal sealed class SpellAtWork(Battle battle, Spell_Conf spell, int side, List<FightUnit> units)
{
    private const float TickTime = 0.5f;
    private const float HealIconTime = 1;

    private readonly SpellTypeE _type = (SpellTypeE)spell.id;
    private readonly float _value = spell.value;
    /// <summary>
    /// Only Begin fills it, and only for ticking spells; 0 tells Step to finish the cast.
    /// </summary>
    private int _ticksLeft;
    /// <summary>
    /// Battle time of the next tick or, after the last one, of the end.
    /// </summary>
    private double _nextAt;

    public bool IsDone { get; private set; }

    private bool Ticks => _type is SpellTypeE.Regeneration or SpellTypeE.Burn or SpellTypeE.Poison;

    public void Begin()
    {
        // These types have no case in Start, Tick or End, so the cast is done before any unit
        // shows an effect. Only None is reported.
        if (!Enum.IsDefined(_type) || _type is SpellTypeE.Error or SpellTypeE.None or SpellTypeE.AttackDamage)
        {
            if (_type == SpellTypeE.None)
                battle.Setup.Report("No spell to cast, spell id is 0, None");
            IsDone = true;
            return;
        }
        foreach (var unit in units)
        {
            // Regeneration, Burn, Poison and Heal change hit points, so units already dead get
            // neither the effect nor its icon.
            if (!unit.IsAlive && (Ticks || _type == SpellTypeE.Heal))
                continue;
            Start(unit);
            Show(unit, FightEventKind.EffectShown);
        }
        if (Ticks)
        {
            // The factor 2 belongs to the TickTime of half a second and must change with it. A
            // duration of 4 gives 8 ticks; one below 0.5 gives none, and the Step below then ends
            // the cast at once.
            _ticksLeft = (int)(2 * spell.duration);
            _nextAt = battle.Now;
            Step();
        }
        else
        {
            _nextAt = battle.Now + (_type == SpellTypeE.Heal ? HealIconTime : spell.duration);
        }
    }

    public void Step()
    {
        // Handles one due moment per call: a tick returns before the end is looked at, so the last
        // tick and the end need separate calls.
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
            // A unit that died meanwhile gets neither End nor a hide event.
            if (!unit.IsAlive)
                continue;
            End(unit);
            Show(unit, FightEventKind.EffectHidden);
        }
        IsDone = true;
    }

    public void DropBrokenShields()
    {
        if (_type != SpellTypeE.Shield)
            return;
        // Goes from the back so that removals do not skip a unit. Dead units stay in the list and
        // are left to Step, which ignores them.
        for (int i = units.Count - 1; i >= 0; i--)
        {
            if (!units[i].IsAlive || units[i].Shield > 0)
                continue;
            Show(units[i], FightEventKind.EffectHidden);
            units.RemoveAt(i);
        }
    }

    /// <summary>
    /// States are set outright, while speed, attack wait and bonus damage are changed relative to
    /// what is there. A Burst of 2 halves the wait and adds 2 damage; End doubles the wait and
    /// takes the 2 away again.
    /// </summary>
    private void Start(FightUnit unit)
    {
        switch (_type)
        {
            case SpellTypeE.Smoke: unit.IsUnderSmoke = true; break;
            case SpellTypeE.Armor: unit.Armor = _value; break;
            case SpellTypeE.Shield: unit.SetShield(_value); break;
            case SpellTypeE.Immunity: unit.IsImmune = true; break;
            case SpellTypeE.Heal or SpellTypeE.Poison: unit.Heal(_value); break;
            case SpellTypeE.Slow or SpellTypeE.SpeedUp: unit.SpeedFactor *= _value; break;
            case SpellTypeE.Root: unit.IsRooted = true; break;
            case SpellTypeE.Stun: unit.IsStunned = true; break;
            case SpellTypeE.Fear: unit.IsFeared = true; break;
            case SpellTypeE.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = true;
                break;
            case SpellTypeE.Burst:
                unit.AttackWaitFactor /= _value;
                unit.BonusDamage += _value;
                break;
            case SpellTypeE.AttackSpeed: unit.AttackWaitFactor /= _value; break;
        }
    }

    private void Tick(FightUnit unit)
    {
        // Regeneration gives value / duration per tick: 100 over 5 seconds is 20 each time. Burn
        // needs a value of at least 0, or Clamp would get a lower bound above the upper one and
        // throw. Poison at 10 takes 20 from 200 hit points, then 18 from 180. The null means that
        // no attacker stands behind the hit.
        switch (_type)
        {
            case SpellTypeE.Regeneration: unit.Heal(_value / spell.duration); break;
            case SpellTypeE.Burn: unit.TakeHit(Math.Clamp(_value / 100 * unit.Stats.MaxHp, _value, 5 * _value), null); break;
            case SpellTypeE.Poison: unit.TakeHit(unit.Hp * _value / 100, null); break;
        }
    }

    /// <summary>
    /// Must mirror Start: a new spell that sets a state there needs its case here, or the state
    /// outlasts the cast.
    /// </summary>
    private void End(FightUnit unit)
    {
        switch (_type)
        {
            case SpellTypeE.Smoke: unit.IsUnderSmoke = false; break;
            case SpellTypeE.Armor: unit.Armor = 0; break;
            case SpellTypeE.Shield: unit.SetShield(0); break;
            case SpellTypeE.Immunity: unit.IsImmune = false; break;
            case SpellTypeE.Poison: unit.Heal(_value); break;
            case SpellTypeE.Slow or SpellTypeE.SpeedUp: unit.SpeedFactor /= _value; break;
            case SpellTypeE.Root: unit.IsRooted = false; break;
            case SpellTypeE.Stun: unit.IsStunned = false; break;
            case SpellTypeE.Fear: unit.IsFeared = false; break;
            case SpellTypeE.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = false;
                break;
            case SpellTypeE.Burst:
                unit.AttackWaitFactor *= _value;
                unit.BonusDamage -= _value;
                break;
            case SpellTypeE.AttackSpeed: unit.AttackWaitFactor *= _value; break;
        }
    }

    private void Show(FightUnit unit, FightEventKind kind) => battle.Raise(new(kind, side, unit.SpawnId, spell.id));
}
