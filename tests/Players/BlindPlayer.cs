using Velmor.Rules.Fight;

namespace Velmor.Players;

/// <summary>
/// Never looks at the field: drags the cards in turn, from left to right, each to its usual spot. Whatever cannot be paid
/// falls back into the hand, and the next one is tried.
/// </summary>
/// <param name="battle">The fight.</param>
/// <param name="seed">The same seed plays the same way.</param>
/// <param name="distance">How far the spots of two neighbouring cards lie apart; with 0 all of them go to the middle.</param>
public sealed class BlindPlayer(Battle battle, ulong seed, float distance) : IFightPlayer
{
    private const float QuickestDrag = 1.5f, SlowestDrag = 2.5f, Ahead = -4, MostAside = 3;

    private readonly FightRandom _random = new(seed);
    private int _slot;
    private double _next;

    public void Step()
    {
        if (battle.Now < _next || !battle.CanPlayCards)
            return;
        // Nobody keeps time with the energy.
        _next = battle.Now + _random.Between(QuickestDrag, SlowestDrag);
        // Where a mast or a rock stands, he finds a spot beside it once, and keeps to that.
        for (float aside = 0; aside < MostAside; aside++)
        {
            if (battle.PlayCard(0, _slot, new(Ahead, (_slot - (Deck.HandSize - 1) / 2f) * distance + aside)))
                break;
        }
        _slot = (_slot + 1) % Deck.HandSize;
    }
}
