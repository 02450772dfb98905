using System.Numerics;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Players;

/// <summary>
/// Plays as somebody does after an evening or two: saves up for a group, answers what comes close, sends shooters
/// behind whoever stands in front, and heals where several are hurt.
/// </summary>
/// <param name="battle">The fight.</param>
/// <param name="seed">The same seed plays the same way.</param>
/// <param name="pause">Seconds between two looks at the field. A beginner who thinks does the same, but takes his time.</param>
public sealed class PractisedPlayer(Battle battle, ulong seed, float pause = 0.5f) : IFightPlayer
{
    private const int EnoughForAGroup = 8;
    private const float SpellRadius = 3.5f, Hurt = 0.6f, TankHp = 300, FightDistance = 5;

    private readonly FightRandom _random = new(seed);

    public void Step()
    {
        if (battle.StepCount % (int)(pause * Battle.StepsPerSecond) != 0 || battle.Side(0).Deck is not { } deck || !battle.CanPlayCards)
            return;
        CastSpell();

        FightUnit? threat = null, front = null;
        float own = 0, foe = 0;
        bool hasTank = false;
        foreach (var unit in battle.Units)
        {
            float worth = unit.Stats.Energy / (float)Math.Max(1, unit.Stats.Count) * unit.Hp / Math.Max(1f, unit.Stats.MaxHp);
            if (unit.Side == 0)
            {
                own += worth;
                hasTank |= unit.Stats.MaxHp > TankHp && unit.Hp > TankHp / 3;
                if (front is null || unit.Ground.X > front.Ground.X)
                    front = unit;
            }
            else
            {
                foe += worth;
                if (threat is null || unit.Ground.X < threat.Ground.X)
                    threat = unit;
            }
        }
        bool isPressed = threat is { Ground.X: < 0 };
        if (!isPressed && battle.Side(0).Energy < (own <= 0 ? EnoughForAGroup + 1 : own < foe ? EnoughForAGroup : 0))
            return;
        if (Choose(deck, threat, hasTank) is { } slot)
            Place(slot, isPressed ? threat : null, front);
    }

    private int? Choose(Deck deck, FightUnit? threat, bool hasTank)
    {
        (int? Slot, float Worth) best = (null, float.MinValue);
        for (int slot = 0; slot < deck.Hand.Count; slot++)
        {
            if (battle.CardOf(0, slot) is not { } card || card.Energy > battle.Side(0).Energy)
                continue;
            float worth = card.Energy + (hasTank ? card.Attack.Range : card.MaxHp / 200f);
            if (threat is { Stats.Flies: true } && card.IgnoresFlying)
                worth -= 5;
            if (worth > best.Worth)
                best = (slot, worth);
        }
        return best.Slot;
    }

    private void Place(int slot, FightUnit? threat, FightUnit? front)
    {
        float range = battle.CardOf(0, slot)!.Attack.Range;
        float y = (threat ?? front)?.Ground.Y ?? 0;
        float x = threat is not null ? Math.Min(-3, threat.Ground.X - 2 - range / 2)
            : front is not null ? Math.Min(6, front.Ground.X - (range > 3 ? 2.5f : 0))
            : -4;
        for (int tries = 0; tries < 12; tries++, x -= 1.2f)
        {
            if (battle.PlayCard(0, slot, new(Math.Max(-12, x), Math.Clamp(y + _random.Between(-0.5f, 0.5f), -4, 4))))
                return;
        }
    }

    /// <summary>A spell is kept until at least two are worth it: the hurt for a soup, those in the thick of it for most others.</summary>
    private void CastSpell()
    {
        if (battle.Side(0).Spell is not { } spell || battle.Side(0).SpellCooldown > 0)
            return;
        FightUnit? middle = null;
        int most = 1;
        foreach (var unit in battle.Units)
        {
            if (!IsMeant(unit))
                continue;
            int near = 0;
            foreach (var other in battle.Units)
            {
                if (IsMeant(other) && Vector2.Distance(other.Ground, unit.Ground) < SpellRadius)
                    near++;
            }
            if (near > most)
                (middle, most) = (unit, near);
        }
        if (middle is not null)
            battle.CastSpell(0, middle.Ground);

        bool IsMeant(FightUnit unit) => unit.Side == 0 == spell.friend && unit.Stats.MoveSpeed > 0 && (SpellTypeE)spell.id switch
        {
            SpellTypeE.Heal or SpellTypeE.Regeneration => unit.Hp < unit.Stats.MaxHp * Hurt,
            SpellTypeE.SpeedUp => !IsFighting(unit),
            _ => IsFighting(unit),
        };
    }

    private bool IsFighting(FightUnit unit)
    {
        foreach (var other in battle.Units)
        {
            if (other.Side != unit.Side && Vector2.Distance(other.Ground, unit.Ground) < FightDistance)
                return true;
        }
        return false;
    }
}
