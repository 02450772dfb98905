namespace Velmor.Datagrams;

public enum PeerState
{
    Disconnected,
    Connecting,

    /// <summary>Has asked to connect and has not yet confirmed our answer.</summary>
    AcknowledgingConnect,
    Connected,

    /// <summary>Leaves as soon as everything sent has arrived.</summary>
    DisconnectLater,
    Disconnecting,

    /// <summary>Has told us that it leaves; our confirmation is still to go out.</summary>
    AcknowledgingDisconnect,
}
