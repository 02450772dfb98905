/*
 * Passes notable moments of the game, such as failed taps, web requests, quest steps and fights,
 * from the code where they happen to whoever has subscribed. Callers go through the shared Helper,
 * and each method raises the one event that matches it, with its arguments unchanged and in the
 * same order. The call is synchronous: handlers run on the caller's thread before the method
 * returns, and an exception from one reaches the caller and keeps later handlers from running.
 */
namespace Velmor.Analytics;

public delegate void AnalyticMessageC(string message, string stack);

public delegate void AnalyticMessageReconnectCountC(int reconnectCount, string message, string response, string stackTrace, string content);

/// <summary>
/// status is a plain Enum, so callers can pass values of different enum types and a handler must
/// check the type before it casts.
/// </summary>
public delegate void AnalyticQuestStatusMessageC(int questId, int orderIndex, Enum status);

public delegate void AnalyticQuestStepMessageC(int questId, int orderIndex, int stepIndex);

public delegate void AnalyticFightStartMessageC(int fightId);

public delegate void AnalyticFightEndMessageC(int fightId, bool win);

public delegate void AnalyticFightStepMessageC(string message);

/// <summary>Where the game tells of notable moments; nothing happens while nobody listens.</summary>
public sealed class AnalyticsHelper
{
    /// <summary>
    /// Private, so that Helper stays the one instance and subscribers and callers cannot end up on
    /// different objects.
    /// </summary>
    private AnalyticsHelper() { }

    public static AnalyticsHelper Helper { get; } = new();

    public event AnalyticMessageC? AnalyticUIClickErrprEvent;
    public event AnalyticMessageReconnectCountC? AnalyticWebExeptionEvent;
    public event AnalyticMessageReconnectCountC? AnalyticHttpRequestEvent;
    public event AnalyticQuestStatusMessageC? AnalyticQuestStatusEvent;
    public event AnalyticQuestStepMessageC? AnalyticQuestStepEvent;
    public event AnalyticFightStartMessageC? AnalyticFightStartEvent;
    public event AnalyticFightEndMessageC? AnalyticFightEndEvent;
    public event AnalyticFightStepMessageC? AnalyticFightStepEvent;

    /// <summary>A tap that failed.</summary>
    public void UIClickErrorMessage(string message, string stack) => AnalyticUIClickErrprEvent?.Invoke(message, stack);

    public void WebExeptionMessage(int reconnectCount, string message, string response, string stackTrace, string content)
        => AnalyticWebExeptionEvent?.Invoke(reconnectCount, message, response, stackTrace, content);

    public void HttpRequestMessage(int reconnectCount, string message, string response, string stackTrace, string content)
        => AnalyticHttpRequestEvent?.Invoke(reconnectCount, message, response, stackTrace, content);

    public void QuestStatus(int questId, int orderIndex, Enum status) => AnalyticQuestStatusEvent?.Invoke(questId, orderIndex, status);

    public void QuestStep(int questId, int orderIndex, int stepIndex) => AnalyticQuestStepEvent?.Invoke(questId, orderIndex, stepIndex);

    public void FightStart(int fightId) => AnalyticFightStartEvent?.Invoke(fightId);

    public void FightEnd(int fightId, bool win) => AnalyticFightEndEvent?.Invoke(fightId, win);

    public void FightStep(string message) => AnalyticFightStepEvent?.Invoke(message);
}
