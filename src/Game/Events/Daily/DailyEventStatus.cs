namespace Zurazar;

/// <summary>How far the player is with a daily event.</summary>
public enum DailyEventStatus
{
    UNINITIALIZED,
    ACTIVE,

    /// <summary>The goal is reached, and the player has yet to hear of it.</summary>
    AWAITINGSHOWCOLLECT,
    AWAITINGCOLLECT,

    /// <summary>The player has asked for the reward; the server has not answered yet.</summary>
    AWAITINGSTOP,
    FINISHED,
    ERR,
}
