namespace Velmor.Rules.Fight;

/// <summary>How the computer chooses its next unit.</summary>
public enum AiType
{
    /// <summary>From a hand of cards, as a player does.</summary>
    Deck = 0,

    /// <summary>From a list, round and round, within limits.</summary>
    CyclicSequence = 1,

    /// <summary>From a list, once.</summary>
    Tutorial = 2,
}
