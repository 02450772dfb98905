namespace Velmor.Datagrams;

/// <summary>Puts what arrives on one channel into the order in which it was sent, once each, and joins fragments.</summary>
/// <param name="room">Longer messages are refused, and as much may wait for a gap to close: nobody fills our memory.</param>
internal sealed class IncomingChannel(int room)
{
    /// <summary>Sequence numbers go round: what is less than this ahead is new, the rest was seen already.</summary>
    private const int Ahead = 0x7000;

    /// <summary>The memory that even an empty message takes.</summary>
    private const int LeastCost = 200;

    private readonly Dictionary<ushort, Message> _waiting = [];
    private ushort _reliable;
    private ushort _unreliable;
    private int _waitingBytes;

    /// <summary>Takes a whole message; false when it must not be confirmed, so that it is sent again.</summary>
    public bool Take(ushort sequence, ReadOnlySpan<byte> data) => Take(sequence, 1, 0, data.Length, 0, data);

    public bool Take(ushort first, uint count, uint number, int total, uint offset, ReadOnlySpan<byte> data)
    {
        int ahead = (ushort)(first - _reliable);
        if (ahead is 0 or > Ahead)
            return true;
        if (count == 0 || count > Math.Clamp(total, 1, Ahead) || number >= count || total > room || offset + (long)data.Length > total)
            return false;

        if (!_waiting.TryGetValue(first, out var message))
        {
            // There is always room for the one that all others wait for.
            if (ahead > 1 && _waitingBytes + total + LeastCost > room)
                return false;
            message = new(new byte[total], new bool[count]);
            _waiting.Add(first, message);
            _waitingBytes += total + LeastCost;
        }
        else if (message.Data.Length != total || message.Arrived.Length != count)
        {
            return false;
        }

        if (!message.Arrived[number])
        {
            message.Arrived[number] = true;
            message.Missing--;
            data.CopyTo(message.Data.AsSpan((int)offset));
        }

        return true;
    }

    /// <summary>The next message whose predecessors have all been taken.</summary>
    public bool TryNext(out byte[] data)
    {
        ushort next = (ushort)(_reliable + 1);
        if (!_waiting.TryGetValue(next, out var message) || message.Missing > 0)
        {
            data = [];
            return false;
        }

        _waiting.Remove(next);
        _waitingBytes -= message.Data.Length + LeastCost;
        _reliable += (ushort)message.Arrived.Length;
        _unreliable = 0;
        data = message.Data;
        return true;
    }

    /// <summary>
    /// Whether an unreliable message may be delivered: neither older than what was, nor sent after a reliable one that
    /// is still on its way.
    /// </summary>
    public bool TakeUnreliable(ushort reliable, ushort sequence)
    {
        int ahead = (ushort)(sequence - _unreliable);
        if (reliable != _reliable || ahead is 0 or > Ahead)
            return false;
        _unreliable = sequence;
        return true;
    }

    private sealed class Message(byte[] data, bool[] arrived)
    {
        public byte[] Data { get; } = data;

        public bool[] Arrived { get; } = arrived;

        public int Missing { get; set; } = arrived.Length;
    }
}
