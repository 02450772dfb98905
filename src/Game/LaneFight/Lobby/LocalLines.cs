using System.Net;
using Velmor.Datagrams;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The three ends of a fight that runs on one machine: the host's, the player's and the computer's.</summary>
internal sealed class LocalLines
{
    private const uint PlayersLine = 1, ComputersLine = 2;

    private readonly DatagramHost _master = Network.CreateHost();
    private readonly DatagramHost _player = Network.CreateHost();
    private readonly DatagramHost _computer = Network.CreateHost();
    private readonly DatagramPeer _playerPeer;
    private readonly DatagramPeer _computerPeer;
    private DatagramPeer? _toPlayer;
    private DatagramPeer? _toComputer;

    public LocalLines()
    {
        var address = new IPEndPoint(IPAddress.Loopback, _master.Address.Port);
        _playerPeer = _player.Connect(address, PlayersLine)!;
        _computerPeer = _computer.Connect(address, ComputersLine)!;
    }

    public NetworkServer Server => new(_master, _toPlayer!, _toComputer!);

    public NetworkClient Client => new(_player, _playerPeer);

    public NetworkClient Computer => new(_computer, _computerPeer);

    /// <returns>Whether everybody can hear everybody.</returns>
    public bool Connect()
    {
        _player.Service(out _);
        _computer.Service(out _);
        while (_master.Service(out var next))
        {
            if (next.Kind == DatagramEventKind.Connect && next.Data == PlayersLine)
                _toPlayer = next.Peer;
            else if (next.Kind == DatagramEventKind.Connect && next.Data == ComputersLine)
                _toComputer = next.Peer;
        }

        return _toPlayer != null && _toComputer != null
            && _playerPeer.State == PeerState.Connected && _computerPeer.State == PeerState.Connected;
    }
}
