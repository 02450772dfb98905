namespace Velmor.Rules.Fight;

/// <summary>Whether a card may be played somewhere, and if not, why.</summary>
public enum CardVerdict
{
    Fine,

    /// <summary>The place lies beyond the ground that the side has taken.</summary>
    TooFar,

    /// <summary>Nobody can stand there.</summary>
    Blocked,

    /// <summary>No cards can be played at this moment, or the slot is empty.</summary>
    NotYet,
    NoEnergy,

    /// <summary>The spell was cast a moment ago.</summary>
    Cooling,

    /// <summary>The spell would find nobody.</summary>
    NobodyThere,
}
