using System.Net;
using System.Net.Sockets;
using Velmor.Datagrams;
using Velmor.Engine.Scenes;
using Velmor.Net;

namespace Zurazar;

/// <summary>Where lane fights find each other, and the lines on which they talk.</summary>
public static class Network
{
    public const int MAX_CLIENTS = 5;
    public const int CHANNEL_COUNT = 1;

    private const int FirstPort = 1111, LastPort = 65534;

    /// <summary>The message service stands beside the game server.</summary>
    public static string DISCOVERY_SERVICE =>
        Uri.TryCreate(HttpClient.Hostname, UriKind.Absolute, out var address) && address.Host.Length > 0 ? address.Host : "localhost";

    public static int DISCOVERY_SERVICE_PORT => ServiceAddresses.MessagePort;

    /// <summary>Opens a line on the first free port.</summary>
    /// <param name="reachesOut">Others than this machine are spoken to.</param>
    public static DatagramHost CreateHost(bool reachesOut = false)
    {
        var address = reachesOut ? IPAddress.Any : IPAddress.Loopback;
        for (int port = FirstPort; port <= LastPort; port++)
        {
            try
            {
                return new(new UdpSocket(new(address, port)), MAX_CLIENTS, CHANNEL_COUNT, Time.Clock);
            }
            catch (SocketException)
            {
                // Somebody else is there: another copy of the game, perhaps.
            }
        }

        throw new IOException("Could not bind host to any port");
    }
}
