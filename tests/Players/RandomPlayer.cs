using Velmor.Rules.Fight;

namespace Velmor.Players;

/// <summary>Drops any card anywhere, now and then, as a small child or a cat would.</summary>
public sealed class RandomPlayer(Battle battle, ulong seed) : IFightPlayer
{
    private readonly FightRandom _random = new(seed);
    private int _next;

    public void Step()
    {
        if (battle.StepCount < _next)
            return;
        _next = battle.StepCount + Battle.StepsPerSecond + _random.Below(5 * Battle.StepsPerSecond);
        if (_random.Below(6) == 0)
            battle.CastSpell(0, new(_random.Between(-9, 9), _random.Between(-4, 4)));
        for (int tries = 0; tries < 5; tries++)
        {
            if (battle.PlayCard(0, _random.Below(Deck.HandSize), new(_random.Between(-12, 2), _random.Between(-4, 4))))
                return;
        }
    }
}
