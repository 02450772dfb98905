using System.Collections;
using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Net;

/// <summary>
/// In the boot scene: settles which region's server this device talks to, asks it for its status and goes on to sign-in.
/// </summary>
public sealed class ServerChoice : Component
{
    public const string CountryCodeKey = "countryCode";

    internal const int NoServer = -1;
    internal const int America = 0;
    internal const int Europe = 1;
    internal const int Development = 2;
    internal const int Asia = 3;
    private const string NoCountry = "--";
    private const double PatienceForStatus = 1.5;

    private static bool s_anonymous, s_hasSought;

    private bool _startedLoadingScene;

    static ServerChoice() => GameLoop.OnReset(() =>
    {
        HOST = "";
        WasRedirected = readyToContinue = s_anonymous = s_hasSought = false;
    });

    /// <summary>All servers that there might be. The later ones are for trials, and nothing leads there by itself.</summary>
    internal static readonly string[] Servers =
    [
        nameof(USA_PROD), nameof(EU_PROD), nameof(AS_PROD), nameof(EU_DEV_MAIN), nameof(EU_DEV_BACKUP),
        "EU_PVP", "EU_DEV_MASTER", "EU_ADMIN_TEST", "USA_AMAZON", "EU_AMAZON",
    ];

    public static string USA_PROD => ServiceAddresses.Of(nameof(USA_PROD));

    public static string EU_PROD => ServiceAddresses.Of(nameof(EU_PROD));

    public static string AS_PROD => ServiceAddresses.Of(nameof(AS_PROD));

    public static string EU_DEV_MAIN => ServiceAddresses.Of(nameof(EU_DEV_MAIN));

    /// <summary>Where requests go while no server is chosen.</summary>
    public static string EU_DEV_BACKUP => ServiceAddresses.Of(nameof(EU_DEV_BACKUP));

    /// <summary>The chosen server's address.</summary>
    public static string HOST { get; set; } = "";

    /// <summary>The status answer sent this build to another server.</summary>
    public static bool WasRedirected { get; private set; }

    /// <summary>The intro is over.</summary>
    public static bool readyToContinue { get; set; }

    public static bool isFirebaseAnoymusLogin
    {
        get => s_anonymous;
        set
        {
            Log.Info($"FirebaseAnonymous was {s_anonymous}, and now is {value}, traceSystem: {Environment.StackTrace}");
            s_anonymous = value;
        }
    }

    public PingServerByPing? pingServer { get; set; }

    /// <summary>A server is chosen.</summary>
    public bool selectedServer { get; private set; }

    /// <summary>Nothing is left to find out about where the player is.</summary>
    private static bool IsSettled => PlayerData.GetServerChoice() != NoServer
        && (ServiceAddresses.Geolocation.Length == 0 || StoredSettings.GetText(CountryCodeKey, NoCountry) != NoCountry);

    /// <summary>Follows the status answer's redirect for this build, if it has one. Sign-in uses it too.</summary>
    public static void FollowRedirect(string? statusAnswer)
    {
        if (ReadStatus(statusAnswer)?.ver_urls.versions.FirstOrDefault(v => v.ver == Vars.build) is not { } redirect)
            return;
        if (redirect.server.Length > 0)
            Redirect(redirect.server);
        if (redirect.photon_region.Length > 0)
        {
            Log.Info("Redirect region: " + redirect.photon_region);
            Vars.PhotonRegion = redirect.photon_region;
        }
        if (redirect.photon_room.Length > 0)
        {
            PhotonMessageController.RoomName = redirect.photon_room;
            Log.Info("Redirect region: " + redirect.photon_room);
        }
        Log.Info("getting host name: " + HttpClient.Hostname);
        WasRedirected = true;
    }

    /// <summary>Has the rest of the run played on another server.</summary>
    internal static void Redirect(string server)
    {
        HOST = HttpClient.Hostname = server;
        WasRedirected = true;
        Log.Info("Redirect server: " + server);
    }

    protected override void OnCreated()
    {
        Vars.countryCode = StoredSettings.GetText(CountryCodeKey, NoCountry);
        if (Vars.IsDevelopmentBuild)
        {
            PlayerData.SaveServerChoice(Development);
            Init();
            return;
        }
        Log.Info($"countryCode: {Vars.countryCode}, serverId: {PlayerData.GetServerChoice()}");
        if (IsSettled)
            Init();
        else
            Run(PickServerC());
    }

    protected override void OnFrame()
    {
        if (!readyToContinue || !selectedServer || _startedLoadingScene)
            return;
        Log.Info("Server choice update");
        _startedLoadingScene = true;
        _ = CheckStatusAndLoadNextScene();
    }

    /// <summary>Looks up the player's country and stores the fastest region; both only where there is something to find out.</summary>
    internal static IEnumerator FindRegion(PingServerByPing? pings)
    {
        // Once a run at most: every way home from a fight leads through here.
        if (s_hasSought || IsSettled)
            yield break;
        if (ServiceAddresses.Geolocation.Length > 0)
        {
            var lookup = HttpClient.Fetch(ServiceAddresses.Geolocation);
            yield return lookup;
            KeepCountry(lookup.Result);
        }
        // Nothing to choose where every region leads to the same server.
        if (pings.Exists() && (EU_PROD != USA_PROD || EU_PROD != AS_PROD))
        {
            yield return pings.InitC();
            yield return Wait.Seconds(1);
        }
        if (PlayerData.GetServerChoice() == NoServer)
            PlayerData.SaveServerChoice(Europe);
        s_hasSought = true;
    }

    private IEnumerator PickServerC()
    {
        yield return FindRegion(pingServer);
        Init();
    }

    private static void KeepCountry(string? answer)
    {
        try
        {
            using var json = JsonDocument.Parse(answer ?? "");
            if (json.RootElement.GetProperty("countryCode").GetString() is not { Length: > 0 } country)
                return;
            Vars.countryCode = country;
            StoredSettings.Set(CountryCodeKey, country);
            Log.Info("<color=yellow>country: </color>" + country);
        }
        catch (Exception error) when (error is JsonException or KeyNotFoundException or InvalidOperationException)
        {
            Log.Warning("The country is not known: the lookup gave no readable answer.");
        }
    }

    private void Init()
    {
        int region = PlayerData.GetServerChoice();
        HOST = region switch
        {
            America => USA_PROD,
            Development => EU_DEV_MAIN,
            Asia => AS_PROD,
            _ => EU_PROD,
        };
        Log.Info($"server choice - already have server: {region}. My host is: {HOST}");
        selectedServer = true;
    }

    private static async Task CheckStatusAndLoadNextScene()
    {
        Log.Info("HOST NAME: " + HttpClient.Hostname);
        var status = HttpClient.GetServerStatus();
        // Sign-in asks again and can tell the player; this scene has nothing to say about a server that is away.
        await Task.WhenAny(status, Time.RealDelay(PatienceForStatus));
        if (status.IsCompletedSuccessfully)
            FollowRedirect(status.Result);
        ReportBug.SendLogManual("LOAD", "ServerChoice.CheckStatusAndLoadNextScene");
        _ = SceneManager.LoadAsync("LoginNew");
    }

    private static GetServerStatusResponse? ReadStatus(string? answer)
    {
        try
        {
            return GameJson.Read<GetServerStatusResponse>(answer ?? "");
        }
        catch (JsonException)
        {
            Log.Warning("The server's status could not be read; the game goes on to sign-in.");
            return null;
        }
    }
}
