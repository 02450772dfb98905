using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>
/// What a player holds and has reached, as rules see it: the server's record during an action, or what the client knows of it.
/// A rule that both sides need is written once, over this.
/// </summary>
public interface IHoldings
{
    /// <summary>
    /// By id: goods, money and counters by their number, a kind of building by the levels that stand finished, a tech, a skill
    /// and the player by their level, a known recipe as 1. 0 for nothing.
    /// </summary>
    int Amount(int id);

    /// <summary>All that is held of some kinds.</summary>
    long AmountOf(params ReadOnlySpan<ItemTypeE> kinds);
}
