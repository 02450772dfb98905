namespace Velmor.Rules.Fight;

/// <summary>How a fight ended for the player who looks at it.</summary>
/// <param name="Stars">Of an underground fight, 1 to 3; 0 in others.</param>
public sealed record FightEnding(FightResult Result, EndCause Cause, int Stars = 0);
