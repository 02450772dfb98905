using System.Net;

namespace Velmor.Datagrams;

/// <summary>What carries the datagrams: a real socket, or a test's own bad line.</summary>
public interface IDatagramSocket : IDisposable
{
    IPEndPoint Address { get; }

    /// <summary>Takes one datagram that has already come, without waiting.</summary>
    bool TryReceive(Span<byte> buffer, out int length, out IPEndPoint from);

    void Send(ReadOnlySpan<byte> datagram, IPEndPoint to);
}
