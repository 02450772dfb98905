using Velmor.Datagrams;

namespace Zurazar;

/// <summary>The end of one who plays: the player, or the computer against him.</summary>
public sealed class NetworkClient(DatagramHost host, DatagramPeer peer) : LaneEndpoint(host, peer)
{
    public void SendReliable(byte[] action) => peer.Send(action);
}
