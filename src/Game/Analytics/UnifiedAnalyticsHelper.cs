using Velmor.Analytics;

namespace Zurazar;

/// <summary>Takes named events from all over the game.</summary>
public static class UnifiedAnalyticsHelper
{
    /// <summary>Begins the names of events that are meant for the social network.</summary>
    public const string FacebookString = "Facebook_Event_";

    public static void TrySendEvent(string name, IReadOnlyDictionary<string, object>? values = null) => EventSink.Take("analytics", name, values);
}
