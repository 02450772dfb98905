using Velmor.Datagrams;
using Velmor.Engine;

namespace Zurazar;

/// <summary>
/// An end of a fight's line. What comes is kept in its order until somebody takes it: the latest word counts.
/// </summary>
public abstract class LaneEndpoint : IDisposable
{
    private readonly DatagramHost _host;
    private readonly List<(int Side, NetworkAction Action)> _actions = [];

    private protected LaneEndpoint(DatagramHost host) => _host = host;

    /// <summary>Everybody who should be there is.</summary>
    public abstract bool IsConnected { get; }

    /// <summary>Sends and receives what there is. One bad message does not hold up the others.</summary>
    public void PollEvents()
    {
        while (_host.Service(out var next))
        {
            if (next.Kind != DatagramEventKind.Receive || SideOf(next.Peer) is not { } side)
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

    public void Flush() => _host.Flush();

    /// <summary>The host may serve the next fight's lobby, too: it goes with the last who uses it.</summary>
    public void Dispose() => _host.Dispose();

    /// <summary>Null for somebody who has no part in the fight.</summary>
    private protected abstract int? SideOf(DatagramPeer peer);
}
