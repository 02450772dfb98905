namespace Velmor.Rules.Fight;

public enum BattlePhase
{
    /// <summary>The player still reads the loading panel; the clock stands.</summary>
    Waiting,
    Countdown,
    Running,
    Over,
}
