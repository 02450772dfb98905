using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Zurazar;

/// <summary>Takes named events from all over the game.</summary>
public static class UnifiedAnalyticsHelper
{
    /// <summary>Begins the names of events that are meant for the social network.</summary>
    public const string FacebookString = "Facebook_Event_";

    /// <summary>Names that end in "_t" also tell how long the program has been running, in seconds.</summary>
    public static void TrySendEvent(string name, IReadOnlyDictionary<string, object>? values = null) =>
        EventSink.Take("analytics", name,
            values ?? (name.EndsWith("_t", StringComparison.Ordinal) ? new Dictionary<string, object> { ["time"] = (float)Time.RealNow } : null));

    /// <summary>For developers: more than anybody should send at once.</summary>
    public static void TestEventSpam()
    {
        for (int i = 0; i < 120; i++)
            TrySendEvent($"test event {i}");
    }

    /// <param name="setting">Remembers that it has happened.</param>
    public static void SendFirst(string setting, params ReadOnlySpan<string> names)
    {
        if (StoredSettings.GetInt(setting) != 0)
            return;
        StoredSettings.Set(setting, 1);
        foreach (string name in names)
            TrySendEvent(name);
    }
}
