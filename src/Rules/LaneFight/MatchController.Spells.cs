/*
 * Casts a player's spell and puts its effects on the units it reaches. CastSpell settles whether
 * the cast may go ahead, takes its price, gathers the targets and tells both sides of it; Enchant
 * then turns the spell's definition into a call on each target. Only smoke also leaves something
 * on the field, which StepOnce keeps going.
 */
using System.Numerics;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Rules.LaneFight;

public sealed partial class MatchController
{
    /// <summary>What a spell without an area reaches.</summary>
    private const float PointReach = 2;

    /// <summary>
    /// With a guest, the spell must be in the slot named and be affordable. Without one, only an
    /// unknown kind stops it, and DecreaseEnergy keeps the energy from falling below its floor.
    /// </summary>
    private void CastSpell(int number, int slot, int kind, Vector3 position)
    {
        var side = Sides[number];
        // The slot is checked first, as a number past the last slot must not reach the array.
        bool isHis = slot < LaneSide.Spells && side.SpellKinds[slot] == kind;
        if (Setup.Spell(kind) is not { } spell || (Setup.HasGuest && (!isHis || spell.energycost > side.Energy)))
            return;

        DecreaseEnergy(side, spell.energycost);
        var place = Ground(position);
        float reach = spell.area > 0 ? spell.area : PointReach;
        // The targets are fixed in a list before any effect runs, so what Enchant does to units
        // cannot disturb the loop. The edge is outside: with a reach of 2, a unit exactly 2 away
        // is spared.
        var targets = Sides[spell.friend ? number : 1 - number].Units
            .Where(u => u.IsReady && Vector2.Distance(u.Ground, place) < reach).ToList();
        Broadcast(NetworkActionE.SpellVisual, new() { PlayerID = number, SpellType = (SpellTypeE)kind, SpellPosition = position });
        foreach (var unit in targets)
            Enchant(unit, spell, number, place);
        // Counts even if the heal reached nobody, and a later spell does not take it back.
        CastedHeal |= number == 0 && kind == (int)SpellTypeE.Heal;
    }

    private void Enchant(UnitObject unit, Spell_Conf spell, int caster, Vector2 place)
    {
        float value = spell.value, time = spell.duration;
        switch ((SpellTypeE)spell.id)
        {
            // Add only queues the smoke; StepOnce moves it among the running effects once the
            // units have had their turn.
            case SpellTypeE.Smoke:
                unit.Smoke(true);
                Add(new Smoke(this, caster, place, time));
                break;
            case SpellTypeE.Armor:
                unit.AddArmour(time);
                break;
            case SpellTypeE.Shield:
                unit.Shield(value, time);
                break;
            case SpellTypeE.Immunity:
                unit.Immunity(time);
                break;
            case SpellTypeE.Heal:
                unit.HealUnit(value);
                break;
            // A value of 30 over 10 seconds is passed on as 3; a time below one divides by one.
            case SpellTypeE.Regeneration:
                // The definition says how much it heals in all.
                unit.Regeneration(value / MathF.Max(1, time), time);
                break;
            // A value of 0.5 is passed on as 2, and 0 as 100 because of the lower bound. From 1
            // upwards it goes through unchanged.
            case SpellTypeE.Slow:
                // The definition says what is left of the speed.
                unit.SlowDown(value < 1 ? 1 / MathF.Max(value, 0.01f) : value, time);
                break;
            case SpellTypeE.Root:
                unit.Root(time);
                break;
            case SpellTypeE.Stun:
                unit.Stun(time);
                break;
            case SpellTypeE.Fear:
                unit.Fear(time);
                break;
            case SpellTypeE.Confuse:
                unit.Confuse(time);
                break;
            case SpellTypeE.Burst:
                unit.Burst(value, time);
                break;
            // The two boosts take the time before the value, unlike their neighbours. Both are
            // floats, so the compiler will not notice a swap.
            case SpellTypeE.AttackSpeed:
                unit.BoostAttackSpeed(time, value);
                break;
            case SpellTypeE.AttackDamage:
                unit.BoostDamage(time, value);
                break;
            case SpellTypeE.Burn:
                unit.Burn(value, time);
                break;
            case SpellTypeE.Poison:
                unit.Poison(value, time);
                break;
            case SpellTypeE.SpeedUp:
                unit.SpeedUp(value, time);
                break;
        }
    }
}
