using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>What players, scripts and the computer opponent can do.</summary>
public sealed partial class Battle
{
    private int _lastSpawnId;

    /// <summary>The unit that a hand slot would bring; null when the slot is empty.</summary>
    public UnitStats? CardOf(int side, int slot) =>
        Side(side).Deck is { } deck && slot >= 0 && slot < deck.Hand.Count && deck.Hand[slot] != Deck.NoCard
            ? StatsOf(deck.Hand[slot], deck.Levels[deck.Hand[slot]])
            : null;

    /// <summary>Whether a card may be dropped on a point of the ground, energy aside.</summary>
    public bool CanDrop(int side, int slot, Vector2 point) =>
        CardOf(side, slot) is { } card && Side(side).Zones.AllowsDrop(point, card.Flies);

    /// <summary>Whether a human side can play a card there. The ground comes first, so that it can be judged at any time.</summary>
    public CardVerdict JudgeCard(int side, int slot, Vector2 point)
    {
        if (CardOf(side, slot) is not { } card)
            return CardVerdict.NotYet;
        if (!(card.Flies ? Arena.Ways.IsInside(point) : Arena.Ways.IsOpen(point)))
            return CardVerdict.Blocked;
        if (!CanDrop(side, slot, point))
            return CardVerdict.TooFar;
        if (Phase == BattlePhase.Over || !CanPlayCards)
            return CardVerdict.NotYet;
        return card.Energy > Side(side).Energy ? CardVerdict.NoEnergy : CardVerdict.Fine;
    }

    /// <summary>Plays a card of a human side. False when it stays in the hand.</summary>
    public bool PlayCard(int side, int slot, Vector2 point)
    {
        if (JudgeCard(side, slot, point) != CardVerdict.Fine)
            return false;
        PlaceCard(side, slot, point);
        return true;
    }

    /// <summary>
    /// Puts a unit, or a squad, on the field. The side pays for it whatever energy it has. Scripts use it too.
    /// </summary>
    /// <param name="facing">Null faces the enemy.</param>
    /// <returns>The first of the new units.</returns>
    public FightUnit Spawn(int side, int kind, int level, Vector2 point, Vector2? facing = null)
    {
        var stats = StatsOf(kind, level);
        var ahead = facing ?? new Vector2(side == 0 ? 1 : -1, 0);
        int first = _units.Count;
        int count = stats.IsKamikaze ? 1 : Math.Max(stats.Count, 1);
        for (int i = 0; i < count; i++)
            _units.Add(NewUnit(stats, side, point, ahead));
        if (count > 1)
        {
            var squad = _units.GetRange(first, count);
            foreach (var member in squad)
                member.SquadMembers = squad;
        }
        Side(side).UnitCount += count;
        for (int i = first; i < first + count; i++)
        {
            var unit = _units[i];
            Raise(new(FightEventKind.UnitSpawned, side, unit.SpawnId, kind, Point: unit.Position));
        }
        ChangeEnergy(Side(side), -stats.Energy);
        return _units[first];
    }

    /// <summary>
    /// Whether the spell on a side's spell card would take effect there. The place comes first, so that it can be judged at
    /// any time.
    /// </summary>
    public CardVerdict JudgeSpell(int side, Vector2 point)
    {
        if (Side(side).Spell is null)
            return CardVerdict.NotYet;
        if (!HasSpellTarget(side, point))
            return CardVerdict.NobodyThere;
        if (!Phase.IsUnderWay())
            return CardVerdict.NotYet;
        return Side(side).SpellCooldown > StepTime / 2 ? CardVerdict.Cooling : CardVerdict.Fine;
    }

    /// <summary>Casts the spell of a side's spell card. False when it is not ready or nothing is in reach.</summary>
    public bool CastSpell(int side, Vector2 point)
    {
        if (JudgeSpell(side, point) != CardVerdict.Fine)
            return false;
        var caster = Side(side);
        caster.SpellCooldown = caster.Spell!.cooldown;
        _spells.Cast(caster.Spell, side, point);
        return true;
    }

    /// <summary>Whether the aim circle of a side's spell has a unit in it.</summary>
    public bool HasSpellTarget(int side, Vector2 point)
    {
        if (Side(side).Spell is not { } spell)
            return false;
        float reach = Math.Max(spell.area, 1);
        foreach (var unit in _units)
        {
            if (unit.Side == side == spell.friend && Vector2.Distance(unit.Ground, point) <= reach)
                return true;
        }
        return false;
    }

    /// <summary>Puts a spell on the card of a side, ready to cast; 0 and -1 take it away.</summary>
    public void SetSpell(int side, int spellId)
    {
        Side(side).Spell = Definitions.Spell(spellId);
        Side(side).SpellCooldown = 0;
    }

    public void Surrender(int side)
    {
        if (Phase == BattlePhase.Over)
            return;
        End(side == 0 ? FightResult.LOST : FightResult.WON, EndCause.Surrender);
    }

    /// <summary>Sets the energy of a side, for scripts.</summary>
    public void SetEnergy(int side, int energy) => ChangeEnergy(Side(side), energy - Side(side).Energy);

    internal void PlaceCard(int side, int slot, Vector2 point)
    {
        var deck = Side(side).Deck!;
        int kind = deck.Hand[slot];
        var unit = Spawn(side, kind, deck.Levels[kind], point);
        if (!Setup.TutorialMode)
        {
            // A kamikaze's card comes back at once, into a deck that has not moved on.
            if (!unit.Stats.IsKamikaze)
                deck.Played(slot);
        }
        else if (side == 0)
        {
            // The script deals the next card.
            deck.Hand[slot] = Deck.NoCard;
        }
        Raise(new(FightEventKind.HandChanged, side, Id: slot));
    }

    /// <summary>Has the computer act without thinking about it first.</summary>
    public void HurryOpponent() => _opponent?.Hurry();

    /// <summary>Casts any spell at once, for scripts and the computer.</summary>
    public void CastFreely(int spellId, int side, Vector2 point)
    {
        if (Definitions.Spell(spellId) is { } spell)
            _spells.Cast(spell, side, point);
    }

    /// <summary>The guided fight is balanced for units of one level.</summary>
    internal UnitStats StatsOf(int kind, int level) => Definitions.Unit(kind, Setup.IsGuided ? 1 : level);

    private FightUnit NewUnit(UnitStats stats, int side, Vector2 point, Vector2 facing)
    {
        int id = ++_lastSpawnId;
        point = stats.Flies ? Arena.Ways.KeepInside(point) : Arena.Ways.Nearest(point);
        float height = stats.Flies && !Setup.IsGuided ? FightUnit.FlyingHeight : 0;
        var position = new Vector3(point.X, height, point.Y);
        if (!Setup.IsGuided)
        {
            switch (stats.Special)
            {
                case UnitSpecial.Bomber: return new Bomber(this, stats, side, id, position, facing);
                case UnitSpecial.Comrade: return new SquadFighter(this, stats, side, id, position, facing);
                case UnitSpecial.Burst: return new BurstFighter(this, stats, side, id, position, facing);
            }
        }
        return new(this, stats, side, id, position, facing);
    }
}
