using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Benchmarks;

/// <summary>
/// Plays without a plan, as somebody does who just found out how: a look every second, then the dearest card that
/// the energy allows, on the nearest ground that is open.
/// </summary>
internal sealed class PlainPlayer(Battle battle, int side, ulong seed)
{
    private readonly FightRandom _random = new(seed);

    public void Look()
    {
        if (battle.Side(side).Deck is not { } deck || !battle.CanPlayCards)
            return;
        CastSpell();
        int dearest = -1;
        for (int slot = 0; slot < deck.Hand.Count; slot++)
        {
            if (battle.CardOf(side, slot) is { } card && card.Energy <= battle.Side(side).Energy && card.Energy > (battle.CardOf(side, dearest)?.Energy ?? -1))
                dearest = slot;
        }
        if (dearest < 0)
            return;
        float way = side == 0 ? -1 : 1;
        for (int tries = 0; tries < 20; tries++)
        {
            if (battle.PlayCard(side, dearest, new Vector2(way * _random.Between(4, 10), _random.Between(-4, 4))))
                return;
        }
    }

    private void CastSpell()
    {
        if (battle.Side(side).Spell is not { } spell || battle.Side(side).SpellCooldown > 0)
            return;
        foreach (var unit in battle.Units)
        {
            if (unit.Side == side == spell.friend && Math.Abs(unit.Ground.X) < 9 && battle.CastSpell(side, unit.Ground))
                return;
        }
    }
}
