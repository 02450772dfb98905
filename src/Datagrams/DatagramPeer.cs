using System.Net;

namespace Velmor.Datagrams;

/// <summary>
/// The other end of a connection. What is sent reliably arrives once and in order, or the connection ends with a
/// <see cref="DatagramEventKind.Timeout"/>.
/// </summary>
public sealed class DatagramPeer
{
    public const int LongestMessage = 1 << 20;

    private const uint PingInterval = 500;

    /// <summary>All that was said later waits for a message that was lost.</summary>
    private const uint LongestPatience = 1000;

    /// <summary>More is not sent before some of it is confirmed; far below the point where sequence numbers repeat.</summary>
    private const int MostInTransit = 4096;

    private readonly DatagramHost _host;
    private readonly List<Acknowledgement> _acknowledgements = [];
    private readonly LinkedList<OutgoingCommand> _outgoing = [];
    private readonly LinkedList<OutgoingCommand> _inTransit = [];
    private readonly RoundTrip _roundTrip = new();
    private IncomingChannel[] _incoming;
    private (ushort Reliable, ushort Unreliable)[] _sequences;
    private ushort _controlSequence;
    private int _bytesInTransit;
    private uint? _waitingSince;
    private uint _heardAt;

    /// <summary>
    /// One of the two ends has stood still until then, as a game does that loads something: how long an answer took meanwhile
    /// tells nothing about the line.
    /// </summary>
    private uint _stoodStillUntil;
    private uint _confirmedAt;
    private uint _timeoutLimit = 32;
    private uint _timeoutMinimum = 5000;
    private uint _timeoutMaximum = 30000;

    internal DatagramPeer(DatagramHost host, ushort number, IPEndPoint address, int channels, PeerState state)
    {
        _host = host;
        Number = number;
        Address = address;
        State = state;
        _heardAt = _stoodStillUntil = _confirmedAt = host.Now;
        _incoming = [];
        _sequences = [];
        SetChannels(channels);
    }

    public IPEndPoint Address { get; }

    public PeerState State { get; internal set; }

    /// <summary>How this end calls the peer: its place in the host.</summary>
    internal ushort Number { get; }

    /// <summary>How the peer calls us.</summary>
    internal ushort OutgoingNumber { get; set; } = Wire.NobodyYet;

    internal byte IncomingSession { get; set; }

    internal byte OutgoingSession { get; set; }

    /// <summary>Chosen at random by who connects, and repeated in the answer: a stranger cannot answer for the other end.</summary>
    internal uint ConnectionKey { get; init; }

    /// <summary>What the peer said when it asked to connect.</summary>
    public uint ConnectData { get; internal init; }

    internal int Mtu { get; set; } = 1400;

    internal uint Window { get; set; } = Wire.MaximumWindow;

    internal int Channels => _incoming.Length;

    /// <summary>Memory, in bytes, of what this end has said and the other has not confirmed.</summary>
    public int Waiting { get; private set; }

    /// <summary>
    /// When silence ends the connection, in milliseconds: after <paramref name="maximum"/> in any case, after
    /// <paramref name="minimum"/> once a message was sent again so often that its patience grew by <paramref name="limit"/>.
    /// </summary>
    public void SetTimeout(uint limit, uint minimum, uint maximum) =>
        (_timeoutLimit, _timeoutMinimum, _timeoutMaximum) = (limit, minimum, maximum);

    /// <summary>Queues a message; it leaves when the host is serviced or flushed.</summary>
    /// <returns>False when the peer is not connected.</returns>
    public bool Send(ReadOnlySpan<byte> message, bool reliable = true, byte channel = 0)
    {
        if (State != PeerState.Connected)
            return false;
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(channel, _sequences.Length);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(message.Length, LongestMessage);

        var data = message.ToArray();
        int room = Mtu - Wire.HeaderSize - Wire.SizeOf(CommandKind.Fragment);
        if (data.Length > room)
            SendInFragments(data, room, channel);
        else if (reliable)
            Queue(CommandKind.Reliable, channel, data, head => Wire.Put(head, 4, (ushort)data.Length));
        else
            SendUnreliable(data, channel);
        return true;
    }

    /// <summary>Tells the other end that we leave, without waiting for what was sent before.</summary>
    public void Disconnect(uint data = 0)
    {
        if (State is PeerState.Disconnected or PeerState.Disconnecting or PeerState.AcknowledgingDisconnect)
            return;
        if (State != PeerState.Connected && State != PeerState.DisconnectLater)
        {
            _host.Remove(this);
            return;
        }

        _outgoing.Clear();
        _inTransit.Clear();
        _bytesInTransit = 0;
        Waiting = 0;
        State = PeerState.Disconnecting;
        Queue(CommandKind.Disconnect, Wire.ControlChannel, default, head => Wire.Put(head, 4, data));
    }

    /// <summary>Leaves once everything that was sent has arrived.</summary>
    public void DisconnectLater()
    {
        if (State != PeerState.Connected)
            return;
        State = PeerState.DisconnectLater;
        LeaveWhenDone();
    }

    internal void Queue(CommandKind kind, byte channel, ReadOnlyMemory<byte> data, Action<byte[]> fill)
    {
        ushort sequence = channel == Wire.ControlChannel ? ++_controlSequence : ++_sequences[channel].Reliable;
        if (channel != Wire.ControlChannel)
            _sequences[channel].Unreliable = 0;
        Queue(kind, Wire.AcknowledgeFlag, channel, sequence, data, fill);
    }

    internal void SetChannels(int count)
    {
        _incoming = [.. Enumerable.Range(0, count).Select(_ => new IncomingChannel(_host.LongestMessage))];
        _sequences = new (ushort, ushort)[count];
    }

    internal IncomingChannel? ChannelOf(byte number) => number < _incoming.Length ? _incoming[number] : null;

    internal void Acknowledge(CommandKind kind, byte channel, ushort sequence, ushort sentTime) =>
        _acknowledgements.Add(new(kind, channel, sequence, sentTime));

    /// <summary>Takes the other end's confirmation and tells what was confirmed, if it was still waited for.</summary>
    /// <param name="elapsed">Since it was sent, where the confirmation says which sending it answers.</param>
    internal CommandKind? Confirmed(byte channel, ushort sequence, uint? elapsed = null)
    {
        _confirmedAt = _host.Now;
        _waitingSince = null;
        if (elapsed <= _host.Now - _stoodStillUntil)
            _roundTrip.Add(elapsed.Value);

        var command = OutgoingCommand.TakeOut(_inTransit, channel, sequence);
        if (command != null)
            _bytesInTransit -= command.Size;
        // It may have been about to be sent once more.
        command ??= OutgoingCommand.TakeOut(_outgoing, channel, sequence);
        Waiting -= command?.Cost ?? 0;
        LeaveWhenDone();
        return command?.Kind;
    }

    /// <summary>Sends what there is room for; false when the peer has been silent for too long.</summary>
    internal bool SendAll()
    {
        if (!SendAgain())
            return false;
        if (_outgoing.Count == 0 && _inTransit.Count == 0 && State == PeerState.Connected
            && _host.Now - _heardAt >= PingInterval)
        {
            Queue(CommandKind.Ping, Wire.ControlChannel, default, _ => { });
        }

        while (SendOne())
        {
        }

        return true;
    }

    internal void Heard()
    {
        // Whoever hears nothing asks after a while, and has his answer before he loses his patience.
        if (_host.Now - _heardAt > PingInterval + _roundTrip.Patience)
            _stoodStillUntil = _host.Now;
        _heardAt = _host.Now;
    }

    private void SendInFragments(byte[] data, int room, byte channel)
    {
        ushort first = (ushort)(_sequences[channel].Reliable + 1);
        uint count = (uint)((data.Length + room - 1) / room);
        for (uint number = 0; number < count; number++)
        {
            uint index = number;
            int offset = (int)number * room;
            var piece = data.AsMemory(offset, Math.Min(room, data.Length - offset));
            Queue(CommandKind.Fragment, channel, piece, head =>
            {
                Wire.Put(head, 4, first);
                Wire.Put(head, 6, (ushort)piece.Length);
                Wire.Put(head, 8, count);
                Wire.Put(head, 12, index);
                Wire.Put(head, 16, (uint)data.Length);
                Wire.Put(head, 20, (uint)offset);
            });
        }
    }

    private void SendUnreliable(byte[] data, byte channel)
    {
        ref var sequence = ref _sequences[channel];
        ushort number = ++sequence.Unreliable;
        Queue(CommandKind.Unreliable, 0, channel, sequence.Reliable, data, head =>
        {
            Wire.Put(head, 4, number);
            Wire.Put(head, 6, (ushort)data.Length);
        });
    }

    private void Queue(
        CommandKind kind, byte flags, byte channel, ushort sequence, ReadOnlyMemory<byte> data, Action<byte[]> fill)
    {
        var head = new byte[Wire.SizeOf(kind)];
        head[0] = (byte)((byte)kind | flags);
        head[1] = channel;
        Wire.Put(head, 2, sequence);
        fill(head);
        var command = new OutgoingCommand(kind, channel, sequence, head, data);
        _outgoing.AddLast(command);
        Waiting += command.Cost;
    }

    private void LeaveWhenDone()
    {
        if (State == PeerState.DisconnectLater && _outgoing.Count == 0 && _inTransit.Count == 0)
            Disconnect();
    }

    /// <summary>Puts what was not confirmed in time back at the head of the queue, in its order.</summary>
    private bool SendAgain()
    {
        uint now = _host.Now;
        if (now - _waitingSince >= _timeoutMaximum)
            return false;

        LinkedListNode<OutgoingCommand>? behind = null;
        for (var node = _inTransit.First; node != null;)
        {
            var command = node.Value;
            var next = node.Next;
            if (now - command.SentAt >= command.Patience)
            {
                // One that has bad luck again and again says nothing about a peer who confirms all others.
                _waitingSince ??= now - command.SentAt < now - _confirmedAt ? command.SentAt : _confirmedAt;
                bool tiresome = command.Attempts > 31 || 1u << (command.Attempts - 1) >= _timeoutLimit;
                if ((tiresome && now - _waitingSince >= _timeoutMinimum) || now - command.FirstSentAt >= _timeoutMaximum)
                    return false;

                command.Patience = Math.Min(command.Patience * 2, Math.Max(command.Patience, LongestPatience));
                _bytesInTransit -= command.Size;
                _inTransit.Remove(node);
                if (behind == null)
                    _outgoing.AddFirst(node);
                else
                    _outgoing.AddAfter(behind, node);
                behind = node;
            }

            node = next;
        }

        return true;
    }

    /// <summary>Fills one datagram and sends it; false when there was nothing for it.</summary>
    private bool SendOne()
    {
        Span<byte> datagram = stackalloc byte[Wire.MaximumMtu];
        int length = Wire.HeaderSize;
        int commands = 0;
        bool left = false;

        for (; commands < Wire.MaximumCommands && commands < _acknowledgements.Count; commands++)
        {
            int size = Wire.SizeOf(CommandKind.Acknowledge);
            if (length + size > Mtu)
                break;
            var (kind, channel, sequence, sentTime) = _acknowledgements[commands];
            var head = datagram.Slice(length, size);
            head[0] = (byte)CommandKind.Acknowledge;
            head[1] = channel;
            Wire.Put(head, 2, sequence);
            Wire.Put(head, 4, sequence);
            Wire.Put(head, 6, sentTime);
            length += size;
            left |= kind == CommandKind.Disconnect;
        }

        _acknowledgements.RemoveRange(0, commands);

        while (commands < Wire.MaximumCommands && _outgoing.First is { } node && Fits(node.Value, length))
        {
            var command = node.Value;
            command.Head.CopyTo(datagram[length..]);
            command.Data.Span.CopyTo(datagram[(length + command.Head.Length)..]);
            length += command.Size;
            commands++;
            _outgoing.Remove(node);
            if (!command.WantsAcknowledgement)
            {
                Waiting -= command.Cost;
                continue;
            }

            if (command.Attempts++ == 0)
                (command.Patience, command.FirstSentAt) = (_roundTrip.Patience, _host.Now);
            command.SentAt = _host.Now;
            _bytesInTransit += command.Size;
            _inTransit.AddLast(node);
        }

        if (commands == 0)
            return false;

        int session = OutgoingNumber == Wire.NobodyYet ? 0 : OutgoingSession << Wire.SessionShift;
        Wire.Put(datagram, 0, (ushort)(OutgoingNumber | session | Wire.SentTimeFlag));
        Wire.Put(datagram, 2, (ushort)_host.Now);
        _host.Send(datagram[..length], Address);
        if (left && State == PeerState.AcknowledgingDisconnect)
            _host.Remove(this);
        return true;
    }

    private bool Fits(OutgoingCommand command, int length) =>
        length + command.Size <= Mtu
        && (!command.WantsAcknowledgement || _inTransit.Count == 0
            || (_inTransit.Count < MostInTransit && _bytesInTransit + command.Size <= Window));
}
