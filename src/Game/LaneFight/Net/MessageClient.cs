using System.Net;
using System.Net.Sockets;
using messages;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Net;

namespace Zurazar;

/// <summary>Asks the message service one thing, on a connection of its own.</summary>
public static class MessageClient
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(3);

    /// <summary>What proves to the service who asks.</summary>
    public static AuthorizationT Authorization => AuthorizationOf(ServiceAddresses.MessageTicket);

    public static AuthorizationT AuthorizationOf(string ticket) => new() { Type = AuthorizationType.JsonToken, Value = ticket };

    /// <returns>Null when the service could not be reached or did not answer in time.</returns>
    public static async Task<TReply?> Ask<TRequest, TReply>(RPCMessageID what, TRequest request)
        where TRequest : class
        where TReply : class => (await Asker.Present.Hear(Reach<TRequest, TReply>(what, request)))?.Reply;

    /// <returns>The answer, and the address that it came from.</returns>
    internal static async Task<(TReply Reply, IPAddress Address)?> Reach<TRequest, TReply>(RPCMessageID what, TRequest request)
        where TRequest : class
        where TReply : class
    {
        var (host, port) = (Network.DISCOVERY_SERVICE, Network.DISCOVERY_SERVICE_PORT);
        using var patience = new CancellationTokenSource(s_patience);
        try
        {
            // The lines of fights, which lead to the same address, know no other kind. Nothing here waits for the next picture,
            // which takes a slow computer as long as the patience lasts.
            using var client = new System.Net.Sockets.TcpClient(AddressFamily.InterNetwork);
            await client.ConnectAsync(host, port, patience.Token).ConfigureAwait(false);
            await client.Client.SendAsync(Serializer.Frame(what, request), patience.Token).ConfigureAwait(false);
            var frames = new FrameReader();
            var buffer = new byte[2048];
            while (await client.Client.ReceiveAsync(buffer, patience.Token).ConfigureAwait(false) is var length and > 0)
            {
                frames.Add(buffer.AsSpan(0, length));
                while (frames.TryTake(out ushort id, out var payload))
                {
                    if (id == (ushort)what + 1 && Serializer.Deserialize<TReply>(payload, out var reply))
                        return (reply, ((IPEndPoint)client.Client.RemoteEndPoint!).Address);
                }
            }
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or InvalidDataException)
        {
            Log.Error(error, $"failed to connect to: {host}:{port}");
        }

        return null;
    }
}
