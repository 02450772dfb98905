using Velmor.Datagrams;

namespace Zurazar;

/// <summary>The end of one who plays: the player, or the computer against him.</summary>
public sealed class NetworkClient(DatagramHost host, DatagramPeer peer) : LaneEndpoint(host)
{
    public override bool IsConnected => peer.State == PeerState.Connected;

    public void SendReliable(byte[] action) => peer.Send(action);

    private protected override int? SideOf(DatagramPeer from) => from == peer ? 0 : null;
}
