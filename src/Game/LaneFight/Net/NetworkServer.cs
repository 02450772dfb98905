using Velmor.Datagrams;
using Velmor.Rules.LaneFight;

namespace Zurazar;

/// <summary>The end of the one who runs the fight, with a line to each of the two who play it.</summary>
public sealed class NetworkServer(DatagramHost host, DatagramPeer localPeer, DatagramPeer remotePeer) : LaneEndpoint(host, localPeer, remotePeer), ILaneLine
{
    public bool IsRemoteConnected => remotePeer.State == PeerState.Connected;

    public void Send(int side, byte[] action) => (side == 0 ? localPeer : remotePeer).Send(action);
}
