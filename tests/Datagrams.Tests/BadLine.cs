/*
 * Wraps a socket and passes datagrams on through two lists, one for each direction. Spoil decides
 * what enters a list and TakeOne what leaves it and in which order. Both draw from one seeded
 * Random, so the same faults return only if the calls come in the same order. A badness of 0
 * passes everything on unchanged, 1 loses everything.
 */
using System.Net;

namespace Velmor.Datagrams.Tests;

/// <summary>Loses, doubles, delays, cuts and invents datagrams in both directions, the same ones in every run.</summary>
internal sealed class BadLine(IDatagramSocket socket, int seed, double badness) : IDatagramSocket
{
    private readonly Random _chance = new(seed);
    private readonly List<(byte[] Datagram, IPEndPoint Address)> _out = [];
    private readonly List<(byte[] Datagram, IPEndPoint Address)> _in = [];

    /// <summary>While true nothing comes through.</summary>
    public bool Cut { get; set; }

    public IPEndPoint Address => socket.Address;

    public bool TryReceive(Span<byte> buffer, out int length, out IPEndPoint from)
    {
        // Empties the socket first, using the caller's buffer as scratch space; Spoil copies what
        // it keeps. One datagram at most is then handed out, so false can also mean that some are
        // still waiting.
        while (socket.TryReceive(buffer, out length, out from))
            Spoil(buffer[..length], from, _in);
        bool any = TakeOne(_in, out var next);
        next.Datagram?.CopyTo(buffer);
        length = next.Datagram?.Length ?? 0;
        from = next.Address ?? from;
        return any;
    }

    public void Send(ReadOnlySpan<byte> datagram, IPEndPoint to)
    {
        Spoil(datagram, to, _out);
        // What TakeOne holds back stays in the list until a later Send, as nothing else empties
        // it.
        while (TakeOne(_out, out var next))
            socket.Send(next.Datagram, next.Address);
    }

    public void Dispose() => socket.Dispose();

    private void Spoil(ReadOnlySpan<byte> datagram, IPEndPoint address, List<(byte[], IPEndPoint)> queue)
    {
        // Cut keeps datagrams from entering a list; those already in one can still leave.
        if (Cut || _chance.NextDouble() < badness)
            return;
        queue.Add((datagram.ToArray(), address));
        if (_chance.NextDouble() < badness)
            queue.Add((datagram.ToArray(), address));
        // The cut copy comes in addition to the whole one: of 7 bytes the first 3 are queued.
        if (_chance.NextDouble() < badness)
            queue.Add((datagram[..(datagram.Length / 2)].ToArray(), address));
        if (_chance.NextDouble() < badness)
        {
            var rubbish = new byte[_chance.Next(60)];
            _chance.NextBytes(rubbish);
            queue.Add((rubbish, address));
        }
    }

    /// <summary>Not always the oldest, and sometimes nothing although there is something.</summary>
    private bool TakeOne(List<(byte[] Datagram, IPEndPoint Address)> queue, out (byte[] Datagram, IPEndPoint Address) next)
    {
        next = default;
        if (queue.Count == 0 || _chance.NextDouble() < badness)
            return false;
        // Index 0 is the oldest; a random one lets a later datagram overtake it.
        int index = _chance.NextDouble() < badness ? _chance.Next(queue.Count) : 0;
        next = queue[index];
        queue.RemoveAt(index);
        return true;
    }
}
