using Velmor.Datagrams;
using Velmor.Engine;

namespace Zurazar;

/// <summary>
/// An end of a fight's line. What comes is kept in its order until somebody takes it: the latest word counts.
/// </summary>
/// <param name="peers">Who speaks on it, by their sides.</param>
public abstract class LaneEndpoint(DatagramHost host, params DatagramPeer[] peers) : IDisposable
{
    private readonly List<(int Side, NetworkAction Action)> _actions = [];

    /// <summary>Everybody who should be there is.</summary>
    public bool IsConnected => Array.TrueForAll(peers, static peer => peer.State == PeerState.Connected);

    /// <summary>Somebody fell silent without a word. The lobby would have told of one who left, so it is gone itself.</summary>
    public bool IsCutOff { get; private set; }

    /// <summary>Sends and receives what there is. One bad message does not hold up the others.</summary>
    public void PollEvents()
    {
        while (host.Service(out var next))
        {
            int side = Array.IndexOf(peers, next.Peer);
            if (side < 0)
                continue;
            IsCutOff |= next.Kind == DatagramEventKind.Timeout;
            if (next.Kind is DatagramEventKind.Timeout or DatagramEventKind.Disconnect)
                Log.Info($"Side {side} {(next.Kind == DatagramEventKind.Timeout ? "is silent" : "has left")}");
            if (next.Kind != DatagramEventKind.Receive)
                continue;
            try
            {
                if (NetworkAction.ParseActionType(next.Packet) != NetworkActionE.Error)
                    _actions.Add((side, NetworkAction.FromBytes(next.Packet)));
            }
            catch (Exception error) when (error is BadPacketFormatException or FormatException)
            {
                Log.Warning($"Packet too short or broken: {next.Packet.Length} bytes");
            }
        }
    }

    /// <summary>Everything that has come since the last call, each with the side that said it.</summary>
    public IReadOnlyList<(int Side, NetworkAction Action)> GetActions()
    {
        (int, NetworkAction)[] taken = [.. _actions];
        _actions.Clear();
        return taken;
    }

    public void Flush() => host.Flush();

    /// <summary>Says good-bye, or the others would wait for a while.</summary>
    public void Dispose()
    {
        foreach (var peer in peers)
            peer.Disconnect();
        host.Flush();
        host.Dispose();
    }
}
