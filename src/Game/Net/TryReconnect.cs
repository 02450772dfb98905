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
    private const double Pause = 5;

    private Task _probe = Task.CompletedTask;

    /// <summary>The server answered.</summary>
    public bool stop { get; private set; }

    public async Task Reconnect()
    {
        Log.Info("ADDRESS: " + HttpClient.Hostname);
        HttpClient.DropConnections();
        var answer = await HttpClient.GetUser();
        if (IsProfile(answer))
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
        double next = 0;
        while (!stop)
        {
            // A probe repeats its request by itself; further ones would only pile up while the server is away.
            if (_probe.IsCompleted && Time.Now >= next)
            {
                next = Time.Now + Pause;
                _probe = Reconnect();
            }
            yield return null;
        }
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
