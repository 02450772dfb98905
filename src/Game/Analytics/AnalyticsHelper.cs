namespace Velmor.Analytics;

/// <summary>Hands events to whoever counts them; nothing happens while nobody does.</summary>
public sealed partial class AnalyticsHelper
{
    public static AnalyticsHelper Helper { get; } = new();

    public event Action<int, string, string, string, string>? WebException;

    public void WebExeptionMessage(int pReconnectCount, string pMsg, string pResponse, string pStackTrace, string pContent)
        => WebException?.Invoke(pReconnectCount, pMsg, pResponse, pStackTrace, pContent);
}
