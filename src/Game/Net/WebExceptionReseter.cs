using System.Net;
using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Reports;
using Zurazar;

namespace Velmor.Net;

/// <summary>
/// Shows the player how the connection is: busy, blocked or lost. Who finds that a request failed for good
/// raises <see cref="ReturnToLogin"/>; the watcher of the present scene handles it once.
/// </summary>
public sealed class WebExceptionReseter : Component
{
    private const float BusyStays = 1;
    private const float BlockedStays = 2;

    private static IConnectionSigns? s_signs;
    private float _calmFor;

    static WebExceptionReseter() => GameLoop.OnReset(() =>
    {
        ReturnToLogin = false;
        RequestFailedErrorMessage = "";
        dcCount = Losses = 0;
        s_signs = null;
    });

    /// <summary>Those of the scene that was made last, as long as it is there.</summary>
    public static IConnectionSigns? Signs
    {
        get => s_signs is Component shown && shown.Exists() ? s_signs : null;
        set => s_signs = value;
    }

    public static bool ReturnToLogin { get; set; }

    public static string RequestFailedErrorMessage { get; set; } = "";

    /// <summary>Lost connections of this run.</summary>
    public static int dcCount { get; private set; }

    /// <summary>Requests of this run that have failed for good, also where no scene has told the player yet.</summary>
    public static int Losses { get; private set; }

    public static void Raise(string message)
    {
        Losses++;
        RequestFailedErrorMessage = message;
        ReturnToLogin = true;
    }

    /// <summary>Reports a failed request to analytics and, as an error, to the log.</summary>
    public static void MyWebException(string pMsg, string pResponse, string pStackTrace, string pContent)
    {
        AnalyticsHelper.Helper.WebExeptionMessage(dcCount, pMsg, pResponse, pStackTrace, pContent);
        throw new WebException($"dc: {dcCount} | msg: {pMsg} | res: {pResponse} | content: {pContent}");
    }

    /// <summary>The way back that the lost-connection panel offers.</summary>
    public void ReturnToLoing()
    {
        LogLoss();
        RequestFailedErrorMessage = "";
        ReportBug.SendLogManual("LOAD", "WebExceptionReseter.ReturnToLoing");
        SceneManager.Load("LoginNew");
    }

    protected override void OnStarted() => ReturnToLogin = false;

    protected override void OnFrame()
    {
        if (ReturnToLogin)
            TellLoss();
        else if (Signs is { } signs)
            ShowLoad(signs);
    }

    private static void TellLoss()
    {
        dcCount++;
        ReturnToLogin = false;
        LogLoss();
        Show(Signs?.LostConnectionPanel, true);
        MyWebException("reqFailed", RequestFailedErrorMessage, "", "");
    }

    private static void LogLoss()
    {
        Log.Error("Request Failed, please check your internet connection");
        Log.Error(RequestFailedErrorMessage);
    }

    private void ShowLoad(IConnectionSigns signs)
    {
        // Real time: a panel must also go while the game is paused.
        _calmFor += Time.UnscaledDelta;
        if (HttpClient.messageQueueOverloadedMax)
        {
            _calmFor = 0;
            Show(signs.BadNetworkPanel, false);
            if (!IsShown(signs.LostConnectionPanel))
                Show(signs.BadNetworkPanelMax, true);
            return;
        }
        if (IsShown(signs.BadNetworkPanelMax))
        {
            if (_calmFor >= BlockedStays)
                Show(signs.BadNetworkPanelMax, false);
            return;
        }
        if (HttpClient.messageQueueOverloaded)
        {
            _calmFor = 0;
            Show(signs.BadNetworkPanel, true);
        }
        else if (_calmFor >= BusyStays)
        {
            Show(signs.BadNetworkPanel, false);
        }
    }

    private static bool IsShown(Node? panel) => panel.Exists() && panel.Active;

    private static void Show(Node? panel, bool shown)
    {
        if (panel.Exists())
            panel.Active = shown;
    }
}
