using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Zurazar;

namespace Velmor.Rules.LaneFight.View;

/// <summary>A spell of a lane fight: paid with energy, and ready again as soon as there is some.</summary>
internal sealed class ToldSpell(ToldFight fight, ToldHand hand, ToldFightSetup setup, int slot, Action<byte[]> send) : ISpellCard
{
    public Spell_Conf? Spell => setup.Spell(setup.Spells.ElementAtOrDefault(slot));

    public float SpellCooldown => 0;

    public int EnergyPrice => Spell?.energycost ?? 0;

    /// <summary>Over the field it is cast also where nobody is. What falls into the sea is not.</summary>
    public CardVerdict JudgeSpell(Vector2 place) => Spell is not { } spell || !fight.Phase.IsUnderWay() ? CardVerdict.NotYet
        : !setup.Arena.Ways.IsInside(place) && !FindsSomebody(place) ? CardVerdict.NobodyThere
        : spell.energycost > hand.Energy ? CardVerdict.NoEnergy
        : CardVerdict.Fine;

    public bool FindsSomebody(Vector2 place) =>
        Spell is { } spell && fight.HasUnitIn(spell.friend ? fight.OwnSide : 1 - fight.OwnSide, place, MathF.Max(spell.area, 1));

    public void CastSpell(Vector2 place)
    {
        var verdict = JudgeSpell(place);
        if (verdict != CardVerdict.Fine)
        {
            fight.Raise(new(FightEventKind.CardRefused, fight.OwnSide, Id: -1, Verdict: verdict));
            return;
        }

        hand.Pay(Spell!.id, Spell.energycost);
        send(NetworkActionUtil.CreateSpellAction(fight.OwnSide, (byte)slot, (SpellTypeE)Spell.id, MatchController.Position(place)));
    }
}
