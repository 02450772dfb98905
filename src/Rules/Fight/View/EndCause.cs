namespace Velmor.Rules.Fight;

/// <summary>What ended a fight.</summary>
public enum EndCause
{
    GateFell,
    TimeUp,
    Surrender,
}
