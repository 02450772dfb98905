using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Players;

/// <summary>
/// Plays without a plan, as somebody does who just found out how: a look every second, then the dearest card that
/// the energy allows, on the nearest ground that is open.
/// </summary>
public sealed class PlainPlayer(Battle battle, ulong seed) : IFightPlayer
{
    private const int Tries = 20;

    private readonly FightRandom _random = new(seed);

    public void Step()
    {
        if (battle.StepCount % Battle.StepsPerSecond != 0 || battle.Side(0).Deck is not { } deck || !battle.CanPlayCards)
            return;
        CastSpell();
        int dearest = -1;
        for (int slot = 0; slot < deck.Hand.Count; slot++)
        {
            if (battle.CardOf(0, slot) is { } card && card.Energy <= battle.Side(0).Energy && card.Energy > (battle.CardOf(0, dearest)?.Energy ?? -1))
                dearest = slot;
        }
        for (int tries = 0; dearest >= 0 && tries < Tries; tries++)
        {
            if (battle.PlayCard(0, dearest, new Vector2(-_random.Between(4, 10), _random.Between(-4, 4))))
                return;
        }
    }

    private void CastSpell()
    {
        if (battle.Side(0).Spell is not { } spell || battle.Side(0).SpellCooldown > 0)
            return;
        foreach (var unit in battle.Units)
        {
            if (unit.Side == 0 == spell.friend && Math.Abs(unit.Ground.X) < 9 && battle.CastSpell(0, unit.Ground))
                return;
        }
    }
}
