/*
 * Listens to the hub between OnCreated and OnDestroyed and makes a named record of most of what it
 * tells. Each record goes through SendEvent, first to EventSink and then to the listeners of Sent.
 * Apart from that, static fields follow one quest and its furthest step; SetStartedID begins this,
 * SetStep advances it and StartedIDFinsh ends it. Quit sends that step straight to QuestStepEvent,
 * without the hub.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Analytics;

/// <summary>Turns what the hub tells into named records while its scene lives. Nothing leaves the device.</summary>
public sealed class AnalyticsController : Component
{
    private const int LongestRecord = 500;

    /// <summary>
    /// 0 while no quest is followed; Quit takes ids below 1 as none.
    /// </summary>
    private static int s_eventStartedQuest;
    private static int s_eventQvestStep;
    private static int s_eventQuestOrderIndex;

    static AnalyticsController() => GameLoop.OnReset(() =>
    {
        s_eventStartedQuest = s_eventQvestStep = s_eventQuestOrderIndex = 0;
        Sent = null;
    });

    /// <summary>For tests and developers: each record at the moment it would leave.</summary>
    internal static event Action<string, IReadOnlyDictionary<string, object>>? Sent;

    /// <summary>Follows a quest from its first step; the same quest again keeps its step.</summary>
    public static void SetStartedID(int questId, int orderIndex)
    {
        if (questId == s_eventStartedQuest)
            return;
        (s_eventStartedQuest, s_eventQuestOrderIndex, s_eventQvestStep) = (questId, orderIndex, 0);
    }

    /// <summary>
    /// Only goes up: after step 4, a late report of 2 changes nothing. SetStartedID sets it back to
    /// 0 for another quest.
    /// </summary>
    public static void SetStep(int step) => s_eventQvestStep = Math.Max(step, s_eventQvestStep);

    public static void StartedIDFinsh(int questId)
    {
        // The end of another quest leaves the followed one untouched.
        if (questId == s_eventStartedQuest)
            s_eventStartedQuest = s_eventQvestStep = s_eventQuestOrderIndex = 0;
    }

    /// <summary>When the game closes: tells where the player left the quest.</summary>
    public static void Quit()
    {
        // A quest of which no step was reached is not worth a record.
        if (s_eventStartedQuest < 1 || s_eventQvestStep < 1)
            return;
        Log.Info($" App Quit send event Q: {s_eventStartedQuest}  S: {s_eventQvestStep}");
        QuestStepEvent(s_eventStartedQuest, s_eventQuestOrderIndex, s_eventQvestStep);
    }

    protected override void OnCreated()
    {
        // Each line needs its counterpart in OnDestroyed. The handlers are static, so one left
        // behind would go on sending after the scene, and twice once a new controller is created.
        var hub = AnalyticsHelper.Helper;
        hub.AnalyticUIClickErrprEvent += UIClickErrorEvent;
        hub.AnalyticWebExeptionEvent += WebExeptionEvent;
        hub.AnalyticHttpRequestEvent += HttpRequestEvent;
        hub.AnalyticQuestStatusEvent += QuestStatusEvent;
        hub.AnalyticQuestStepEvent += QuestStepEvent;
        hub.AnalyticFightStartEvent += FightStartEvent;
        hub.AnalyticFightEndEvent += FightEndEvent;
        hub.AnalyticFightStepEvent += FightStepEvent;
    }

    protected override void OnDestroyed()
    {
        var hub = AnalyticsHelper.Helper;
        hub.AnalyticUIClickErrprEvent -= UIClickErrorEvent;
        hub.AnalyticWebExeptionEvent -= WebExeptionEvent;
        hub.AnalyticHttpRequestEvent -= HttpRequestEvent;
        hub.AnalyticQuestStatusEvent -= QuestStatusEvent;
        hub.AnalyticQuestStepEvent -= QuestStepEvent;
        hub.AnalyticFightStartEvent -= FightStartEvent;
        hub.AnalyticFightEndEvent -= FightEndEvent;
        hub.AnalyticFightStepEvent -= FightStepEvent;
    }

    private static void SendEvent(string name, Dictionary<string, object> record)
    {
        // The sink has the record before Sent is raised, so a listener that throws cannot keep it
        // from there.
        EventSink.Take("analytics", name, record);
        Sent?.Invoke(name, record);
    }

    private static void UIClickErrorEvent(string message, string stack)
        => SendEvent("UIClick", new() { ["m"] = message, ["s"] = EventTools.ParseException(stack) });

    /// <summary>May come from the thread on which a request failed.</summary>
    private static void WebExeptionEvent(int reconnectCount, string message, string response, string stackTrace, string content)
    {
        // The stack trace is left out here, unlike in HttpRequestEvent.
        var record = Request(reconnectCount, message, response, content);
        // Counts the characters of keys and values, without any marks a written form may add.
        var length = record.Sum(entry => entry.Key.Length + entry.Value.ToString()!.Length);
        // Only the content is shortened, by the excess and one more: a length of 620 takes 121
        // characters away and leaves 499. If the content is shorter than that, it becomes empty
        // and the rest stays whole.
        if (length > LongestRecord)
            record["c"] = content[..Math.Max(0, content.Length - (length - LongestRecord + 1))];
        // The record is finished before it is handed over; only the sending waits for the main
        // thread.
        MainThread.Post(() => SendEvent("WebExeption", record));
    }

    private static void HttpRequestEvent(int reconnectCount, string message, string response, string stackTrace, string content)
    {
        var record = Request(reconnectCount, message, response, content);
        // Added to the common entries; this record is neither shortened nor posted, but sent on
        // the caller's thread.
        record["s"] = stackTrace;
        SendEvent("HttpRequest", record);
    }

    /// <summary>
    /// The status goes in as text, so renaming a member of its enum changes the records.
    /// </summary>
    private static void QuestStatusEvent(int questId, int orderIndex, Enum status)
        => SendEvent("QuestStatus", new() { ["q"] = questId, ["oi"] = orderIndex, ["s"] = status.ToString() });

    private static void QuestStepEvent(int questId, int orderIndex, int stepIndex)
        => SendEvent("QuestStep", new() { ["q"] = questId, ["si"] = stepIndex, ["oi"] = orderIndex });

    private static void FightStartEvent(int fightId) => SendEvent("FightStart", new() { ["id"] = fightId });

    /// <summary>Known to the hub's other listeners; no record of it is sent.</summary>
    private static void FightEndEvent(int fightId, bool win) { }

    private static void FightStepEvent(string message) => SendEvent("FightStep", new() { ["m"] = message });

    /// <summary>
    /// The entries that both request records share. Each call makes a new dictionary, so the
    /// callers may change theirs.
    /// </summary>
    private static Dictionary<string, object> Request(int reconnectCount, string message, string response, string content)
        => new() { ["r"] = reconnectCount, ["m"] = message, ["re"] = response, ["c"] = content };
}
