using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Velmor.Datagrams;

public sealed class UdpSocket : IDatagramSocket
{
    /// <summary>What comes between two looks at the line, also when many speak at once.</summary>
    private const int Buffer = 1 << 22;

    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { Blocking = false, ReceiveBufferSize = Buffer };

    /// <exception cref="SocketException">The port is taken.</exception>
    public UdpSocket(IPEndPoint address)
    {
        if (RuntimeInformation.IsOSPlatform(OSPlatform.Windows))
        {
            // Otherwise one peer that is gone makes receiving fail for all others.
            const int ReportUnreachablePorts = -1744830452;
            _socket.IOControl(ReportUnreachablePorts, [0], null);
        }

        try
        {
            _socket.Bind(address);
        }
        catch
        {
            _socket.Dispose();
            throw;
        }
    }

    public IPEndPoint Address => (IPEndPoint)_socket.LocalEndPoint!;

    public bool TryReceive(Span<byte> buffer, out int length, out IPEndPoint from)
    {
        EndPoint sender = new IPEndPoint(IPAddress.Any, 0);
        length = 0;
        from = (IPEndPoint)sender;
        try
        {
            if (_socket.Available == 0)
                return false;
            length = _socket.ReceiveFrom(buffer, ref sender);
            from = (IPEndPoint)sender;
            return true;
        }
        catch (SocketException e) when (e.SocketErrorCode is SocketError.MessageSize or SocketError.ConnectionReset)
        {
            // Too long to be ours, or a note that somebody has gone: an empty datagram, which is passed over.
            return true;
        }
        catch (SocketException)
        {
            return false;
        }
    }

    public void Send(ReadOnlySpan<byte> datagram, IPEndPoint to)
    {
        try
        {
            _socket.SendTo(datagram, to);
        }
        catch (SocketException)
        {
            // As good as lost on the way: what matters is sent again, and silence ends the connection.
        }
    }

    public void Dispose() => _socket.Dispose();
}
