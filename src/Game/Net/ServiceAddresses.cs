using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Net;

/// <summary>
/// Where the game finds its services. Everything leads to <see cref="GameServer"/> unless the environment names
/// another address, as VELMOR_EU_PROD or VELMOR_GEOLOCATION.
/// </summary>
public static class ServiceAddresses
{
    private const int UsualMessagePort = 40001;

    static ServiceAddresses() => GameLoop.OnReset(() => (GameServer, MessagePort, MessageTicket) = ("", UsualMessagePort, ""));

    /// <summary>The server that the program started or was told to use.</summary>
    public static string GameServer { get; set; } = "";

    /// <summary>Where the server hears of lane fights; it says in its answers when that is another port.</summary>
    public static int MessagePort { get; set; } = UsualMessagePort;

    /// <summary>What the player shows there; the server's answers bring a new one.</summary>
    public static string MessageTicket { get; set; } = "";

    /// <summary>Answers with the caller's country; empty when nobody is to be asked.</summary>
    public static string Geolocation => Of("GEOLOCATION", "");

    /// <summary>Answers whenever this machine is connected.</summary>
    public static string ConnectivityProbe => Of("CONNECTIVITY_PROBE", HttpClient.Hostname + "api/public/status");

    /// <summary>Where players of a fight, and players and reports, meet.</summary>
    public static string Relay => Of("RELAY", HttpClient.Hostname + "relay");

    /// <summary>Where hosts of fights find units and spells.</summary>
    public static string Definitions => Of("DEFINITIONS", HttpClient.Hostname);

    internal static string Of(string name, string? fallback = null)
        => Environment.GetEnvironmentVariable("VELMOR_" + name) is { Length: > 0 } address ? address : fallback ?? GameServer;
}
