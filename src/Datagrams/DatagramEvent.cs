namespace Velmor.Datagrams;

public enum DatagramEventKind
{
    Connect,
    Receive,
    Disconnect,

    /// <summary>The other end stopped answering.</summary>
    Timeout,
}

/// <param name="Data">What the other end said when it connected or left.</param>
/// <param name="Packet">The message of a <see cref="DatagramEventKind.Receive"/>, else empty.</param>
public readonly record struct DatagramEvent(
    DatagramEventKind Kind, DatagramPeer Peer, byte Channel, uint Data, byte[] Packet);
