/*
 * Carries one spell through its life on a fixed list of units. Begin applies the effect and sets
 * the first due time; Step, called again and again, deals one tick or takes the effect back once
 * that time has come, and then sets IsDone. Start and End are counterparts that must change
 * together, while Tick serves only the three spells that work in portions. DropBrokenShields takes
 * units out of the list early, so that End no longer touches them.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>One cast from its start to the moment at which it is taken back.</summary>
internal sealed class SpellAtWork(Battle battle, Spell_Conf spell, int side, List<FightUnit> units)
{
    private const float TickTime = 0.5f;
    private const float HealIconTime = 1;

    private readonly SpellType type = (SpellType)spell.id;
    /// <summary>
    /// Its meaning hangs on the type: an amount of hit points, a factor or a percentage.
    /// </summary>
    private readonly float value = spell.value;
    /// <summary>
    /// Stays 0 for spells that do not tick, so their first due Step goes straight to the end.
    /// </summary>
    private int ticksLeft;
    private double nextAt;

    public bool IsDone { get; private set; }

    private bool Ticks => type is SpellType.Regeneration or SpellType.Burn or SpellType.Poison;

    public void Begin()
    {
        // An id outside the enum ends as quietly as it came; only None is reported.
        if (!Enum.IsDefined(type) || type == SpellType.None)
        {
            if (type == SpellType.None)
                battle.Setup.Report("No spell to cast, spell id is 0, None");
            IsDone = true;
            return;
        }
        foreach (var unit in units)
        {
            // Spells that work on hit points pass over the dead. The others set their state on
            // them too.
            if (!unit.IsAlive && (Ticks || type == SpellType.Heal))
                continue;
            Start(unit);
            Show(unit, FightEventKind.EffectShown);
        }
        if (Ticks)
        {
            // Two ticks a second, cut to a whole number: 3 seconds give 6 ticks, 2.7 seconds give
            // 5. The Step below deals the first at once, so 6 ticks fall at 0 to 2.5 seconds and
            // the end at 3.
            ticksLeft = (int)(2 * spell.duration);
            nextAt = battle.Now;
            Step();
        }
        else
        {
            // A heal has done its work in Start; what remains is the time its icon is shown.
            nextAt = battle.Now + (type == SpellType.Heal ? HealIconTime : spell.duration);
        }
    }

    public void Step()
    {
        if (IsDone || !battle.IsDue(nextAt))
            return;
        if (ticksLeft > 0)
        {
            ticksLeft--;
            // Counted from the planned moment and not from now, so a late step does not shift the
            // later ticks.
            nextAt += TickTime;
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
        if (type != SpellType.Shield)
            return;
        // Runs backwards because RemoveAt moves the later units down. A removed unit is spared a
        // second hide event, and End cannot wipe a shield that a newer cast gave it.
        for (int i = units.Count - 1; i >= 0; i--)
        {
            if (!units[i].IsAlive || units[i].Shield > 0)
                continue;
            Show(units[i], FightEventKind.EffectHidden);
            units.RemoveAt(i);
        }
    }

    /// <summary>
    /// Factors are multiplied or divided so that End can undo exactly its own share, in any order
    /// among overlapping casts. The value of such a spell must not be 0.
    /// </summary>
    private void Start(FightUnit unit)
    {
        switch (type)
        {
            case SpellType.Smoke: unit.IsUnderSmoke = true; break;
            case SpellType.Armor: unit.Armor = value; break;
            case SpellType.Shield: unit.SetShield(value); break;
            case SpellType.Immunity: unit.IsImmune = true; break;
            case SpellType.Heal or SpellType.Poison: unit.Heal(value); break;
            case SpellType.Slow or SpellType.SpeedUp: unit.SpeedFactor *= value; break;
            case SpellType.Root: unit.IsRooted = true; break;
            case SpellType.Stun: unit.IsStunned = true; break;
            case SpellType.Fear: unit.IsFeared = true; break;
            case SpellType.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = true;
                break;
            case SpellType.Burst:
                unit.AttackWaitFactor /= value;
                unit.BonusDamage += value;
                break;
            case SpellType.AttackSpeed: unit.AttackWaitFactor /= value; break;
        }
    }

    private void Tick(FightUnit unit)
    {
        // Burn takes a percentage of the full hit points, held between the value and five times
        // it: at value 10, a unit of 50 loses 10, one of 300 loses 30 and one of 2000 loses 50.
        // Poison takes its percentage of what is left, so its hits shrink.
        switch (type)
        {
            case SpellType.Regeneration: unit.Heal(value / spell.duration); break;
            case SpellType.Burn: unit.TakeHit(Math.Clamp(value / 100 * unit.Stats.MaxHp, value, 5 * value), null); break;
            case SpellType.Poison: unit.TakeHit(unit.Hp * value / 100, null); break;
        }
    }

    /// <summary>
    /// Heal, Regeneration and Burn are absent because they leave no state behind.
    /// </summary>
    private void End(FightUnit unit)
    {
        switch (type)
        {
            case SpellType.Smoke: unit.IsUnderSmoke = false; break;
            case SpellType.Armor: unit.Armor = 0; break;
            case SpellType.Shield: unit.SetShield(0); break;
            case SpellType.Immunity: unit.IsImmune = false; break;
            case SpellType.Poison: unit.Heal(value); break;
            case SpellType.Slow or SpellType.SpeedUp: unit.SpeedFactor /= value; break;
            case SpellType.Root: unit.IsRooted = false; break;
            case SpellType.Stun: unit.IsStunned = false; break;
            case SpellType.Fear: unit.IsFeared = false; break;
            case SpellType.Confuse:
                unit.ForgetTarget();
                unit.IsConfused = false;
                break;
            case SpellType.Burst:
                unit.AttackWaitFactor *= value;
                unit.BonusDamage -= value;
                break;
            case SpellType.AttackSpeed: unit.AttackWaitFactor *= value; break;
        }
    }

    private void Show(FightUnit unit, FightEventKind kind) => battle.Raise(new(kind, side, unit.SpawnId, spell.id));
}
