namespace Velmor.Rules.Fight;

/// <summary>How a fight ended, seen from side 0.</summary>
public enum FightResult
{
    ERR = -1,
    WON = 0,
    LOST = 1,
    DRAW = 2,
}
