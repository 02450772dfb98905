using System.Net.Http;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Net;

namespace Velmor.Social;

/// <summary>Posts diagnostic reports. It carries no session token and never leads the player anywhere.</summary>
internal static class ReportSender
{
    public const string Logs = "passlogs.php";
    public const string Tutorial = "passtutorial.php";

    // Reports come in bursts when something fails; the rest of such a burst tells nothing new.
    private const int MostAtOnce = 8;

    private static System.Net.Http.HttpClient s_web = Connect(null);
    private static int s_under;

    static ReportSender() => GameLoop.OnReset(() => s_web = Connect(null));

    public static void AnswerWith(HttpMessageHandler handler) => s_web = Connect(handler);

    /// <summary>The answer's text, or null when there is none or it refuses.</summary>
    public static async Task<string?> Post(string report, string json, string logged)
    {
        var host = ServiceAddresses.Of("REPORTS");
        if (host.Length == 0 || Interlocked.Increment(ref s_under) > MostAtOnce)
        {
            if (host.Length > 0)
                Interlocked.Decrement(ref s_under);
            return null;
        }
        try
        {
            using var body = new StringContent(json, Encoding.UTF8, "application/json");
            // Not by the main thread: it may forget what waits for it, and the place in the queue would stay taken.
            using var response = await s_web.PostAsync(new Uri(new Uri(host), report), body).ConfigureAwait(false);
            var text = await response.Content.ReadAsStringAsync().ConfigureAwait(false);
            Log.Info((response.IsSuccessStatusCode ? logged : ">>>>> error: ") + text);
            return response.IsSuccessStatusCode ? text : null;
        }
        catch (Exception e)
        {
            Log.Info($"A report was not sent: {e.Message}");
            return null;
        }
        finally
        {
            Interlocked.Decrement(ref s_under);
        }
    }

    private static System.Net.Http.HttpClient Connect(HttpMessageHandler? handler)
        => new(handler ?? new SocketsHttpHandler()) { Timeout = TimeSpan.FromSeconds(10) };
}
