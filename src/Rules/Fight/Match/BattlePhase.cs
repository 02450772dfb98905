namespace Velmor.Rules.Fight;

public enum BattlePhase
{
    /// <summary>The player still reads the loading panel; the clock stands.</summary>
    Waiting,
    Countdown,
    Running,
    Over,

    /// <summary>
    /// A script teaches: units act and spells work, but there is no clock and no computer opponent, and energy comes
    /// when the script says so.
    /// </summary>
    Lesson,
}

public static class BattlePhases
{
    /// <summary>Spells and orders work.</summary>
    public static bool IsUnderWay(this BattlePhase phase) => phase is BattlePhase.Running or BattlePhase.Lesson;
}
