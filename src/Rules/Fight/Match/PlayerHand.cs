/*
 * Gives a screen one side's cards, energy and spell by reading the battle afresh on each call, and
 * keeps no copy. Plays and casts go to the battle; when it returns false, a CardRefused event
 * carries the verdict judged beforehand.
 */
using System.Numerics;
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>The hand of one side of a battle, for whoever plays it on a screen.</summary>
internal sealed class PlayerHand(Battle battle, int side) : IHand, ISpellCard
{
    private const int SpellSlot = -1;

    public int Slots => Deck.HandSize;
    public int Energy => Mine.Energy;
    public int MostEnergy => FightSide.MaxEnergy;
    public float EnergyTimer => Mine.EnergyTimer;
    public IReadOnlyList<ISpellCard> Spells => [this];
    public Spell_Conf? Spell => Mine.Spell;
    public float SpellCooldown => Mine.SpellCooldown;

    /// <summary>
    /// Null without a deck or a waiting card; a kind missing from Levels counts as level 0.
    /// </summary>
    public UnitStats? Next => Mine.Deck is { Next: not Deck.NoCard } deck
        ? battle.StatsOf(deck.Next, deck.Levels.GetValueOrDefault(deck.Next))
        : null;

    /// <summary>
    /// Looked up on each use, since the battle's constructor creates its hand before its sides.
    /// </summary>
    private FightSide Mine => battle.Side(side);

    public UnitStats? Card(int slot) => battle.CardOf(side, slot);

    public CardVerdict Judge(int slot, Vector2 place) => battle.JudgeCard(side, slot, place);

    public CardVerdict JudgeSpell(Vector2 place) => battle.JudgeSpell(side, place);

    public void Play(int slot, Vector2 place)
    {
        // Judged before the attempt, so the verdict describes the state that the attempt met.
        var verdict = Judge(slot, place);
        if (!battle.PlayCard(side, slot, place))
            Refuse(slot, verdict);
    }

    public void CastSpell(Vector2 place)
    {
        var verdict = JudgeSpell(place);
        if (!battle.CastSpell(side, place))
            Refuse(SpellSlot, verdict);
    }

    private void Refuse(int slot, CardVerdict verdict) =>
        battle.Raise(new(FightEventKind.CardRefused, side, Id: slot, Verdict: verdict));
}
