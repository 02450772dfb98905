namespace Velmor.Rules.Fight;

/// <summary>What ended a fight.</summary>
public enum EndCause
{
    GateFell,

    /// <summary>Time ran out on whoever had to break through.</summary>
    TimeUp,

    /// <summary>Time ran out, and the stronger gate won.</summary>
    StrongerGate,
    Surrender,

    /// <summary>Whoever decided the fight is gone, or the player was away for too long.</summary>
    Silence,

    /// <summary>The player's own line is broken. The other side may have won by that: only the server knows, and writes to him if so.</summary>
    LineBroke,
}
