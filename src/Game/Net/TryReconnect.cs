using System.Collections;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;
using Zurazar;

namespace Velmor.Net;

/// <summary>Asks for the server until it answers, then takes the player to sign-in.</summary>
public sealed class TryReconnect : Component
{
    private const double Pause = 5, LongestPause = 60;

    /// <summary>Whoever loses the server again so soon after he came back has met the same fault.</summary>
    private const double Soon = 30;

    private static double s_returned = double.NegativeInfinity;
    private static int s_returnsInVain;

    private Task _probe = Task.CompletedTask;

    static TryReconnect() => GameLoop.OnReset(() => (s_returned, s_returnsInVain) = (double.NegativeInfinity, 0));

    /// <summary>The server answers, but fails at something without which the game came back in vain.</summary>
    public static bool IsInVain => !HttpClient.IsAway && Time.RealNow - s_returned < Soon;

    /// <summary>The server answered.</summary>
    public bool stop { get; private set; }

    public async Task Reconnect()
    {
        Log.Info("ADDRESS: " + HttpClient.Hostname);
        HttpClient.DropConnections();
        var answer = await HttpClient.GetUser();
        // A session that has ended is no lost connection: on the way in, the player signs in anew.
        if (IsProfile(answer) || (answer.IsJudged() && answer.IsRefusal()))
        {
            stop = true;
            PlayerData.IsSyncing = false;
        }
        else
        {
            Log.Info("failed to communicate with the server");
        }
    }

    protected override void OnShown() => Run(Probe());

    private IEnumerator Probe()
    {
        s_returnsInVain = IsInVain ? s_returnsInVain + 1 : 0;
        double next = s_returnsInVain == 0 ? 0 : Time.RealNow + Math.Min(LongestPause, Pause * Math.Pow(2, s_returnsInVain - 1));
        while (!stop)
        {
            // A probe repeats its request by itself; further ones would only pile up while the server is away.
            if (_probe.IsCompleted && Time.RealNow >= next)
            {
                next = Time.RealNow + Pause;
                _probe = Reconnect();
            }
            yield return null;
        }
        s_returned = Time.RealNow;
        ReportBug.SendLogManual("LOAD", "TryReconnect.RetryConnection");
        SceneManager.Load("LoginNew");
    }

    /// <summary>Looks for a profile rather than for error words, which a player's name may contain.</summary>
    private static bool IsProfile(string? answer)
    {
        try
        {
            using var json = JsonDocument.Parse(answer ?? "");
            return json.RootElement.ValueKind == JsonValueKind.Object && json.RootElement.TryGetProperty("id", out _);
        }
        catch (JsonException)
        {
            return false;
        }
    }
}
