using System.Net.Http;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Net;

namespace Velmor.Reports;

/// <summary>Posts diagnostic reports and letters. It never leads the player anywhere.</summary>
internal static class ReportSender
{
    public const string Logs = "passlogs.php";
    public const string Tutorial = "passtutorial.php";
    public const string Support = "cms3api/";

    // Reports come in bursts when something fails; the rest of such a burst tells nothing new.
    private const int MostAtOnce = 8;

    private static Line s_line = new(new SocketsHttpHandler());

    static ReportSender() => GameLoop.OnReset(() => s_line = new(new SocketsHttpHandler()));

    public static void AnswerWith(HttpMessageHandler handler) => s_line = new(handler);

    /// <summary>The answer's text, or null when there is none or it refuses.</summary>
    /// <param name="isSigned">
    /// For what the player wrote: the game server may know who he is. No other service does, as the session goes nowhere else, and what
    /// the game notices by itself needs no name.
    /// </param>
    public static async Task<string?> Post(string report, string json, string logged, bool isSigned = false)
    {
        // The server may have sent the player on to another address: letters follow.
        var host = ServiceAddresses.Of("REPORTS", ServiceAddresses.GameServer.Length == 0 ? "" : Zurazar.HttpClient.Hostname);
        var line = s_line;
        if (host.Length == 0 || !line.Places.Wait(0))
            return null;
        try
        {
            using var message = new HttpRequestMessage(HttpMethod.Post, new Uri(new Uri(host), report))
            {
                Content = new StringContent(json, Encoding.UTF8, "application/json"),
            };
            if (isSigned && new Uri(Zurazar.HttpClient.Hostname).IsBaseOf(message.RequestUri!))
                message.Headers.TryAddWithoutValidation("Authorization", "Bearer " + Zurazar.HttpClient.Session);
            // Not by the main thread: it may forget what waits for it, and the place in the queue would stay taken.
            using var response = await line.Web.SendAsync(message).ConfigureAwait(false);
            var text = await response.Content.ReadAsStringAsync().ConfigureAwait(false);
            Log.Info((response.IsSuccessStatusCode ? logged : ">>>>> error: ") + text);
            return response.IsSuccessStatusCode ? text : null;
        }
        catch (Exception e)
        {
            Log.Info($"A report was not sent: {(e is HttpRequestException ? e.GetBaseException() : e).Message}");
            return null;
        }
        finally
        {
            line.Places.Release();
        }
    }

    /// <summary>A connection with its own places, so that reports still under way on an old one take none of a new one's.</summary>
    private sealed class Line(HttpMessageHandler handler)
    {
        public System.Net.Http.HttpClient Web { get; } = new(handler) { Timeout = TimeSpan.FromSeconds(10) };
        public SemaphoreSlim Places { get; } = new(MostAtOnce);
    }
}
