using System.Net;
using System.Security.Cryptography;

namespace Velmor.Datagrams;

/// <summary>
/// Connections over datagrams: messages arrive whole, once and in order, and neither end ever waits. The owner calls
/// <see cref="Service"/> once a frame; everything happens on its thread.
/// </summary>
public sealed class DatagramHost : IDisposable
{
    /// <summary>Of one visit, so that a flood cannot hold up the frame.</summary>
    private const int MostDatagramsAtOnce = 256;

    /// <summary>Those that wait for the owner. One datagram can bring hundreds: no more are read meanwhile.</summary>
    private const int MostEvents = 1000;

    /// <summary>In a flood, enough for a newcomer to have the time to confirm.</summary>
    private const int MostOffers = 1 << 16, MostOffersToOne = 8;

    /// <summary>In milliseconds: whoever has not confirmed by then has asked again or given up.</summary>
    private const uint OfferPatience = 10_000;

    private readonly IDatagramSocket _socket;
    private readonly TimeProvider _clock;
    private readonly long _start;
    private readonly int _channels;
    private readonly DatagramPeer?[] _peers;

    /// <summary>Tells a connection from an earlier one in the same place, whose datagrams may still arrive.</summary>
    private readonly (byte Incoming, byte Outgoing)[] _sessions;

    /// <summary>
    /// Who has been offered a place and has not confirmed that he is there. He is told once for each time he asks and holds no
    /// place: asking costs nothing, and he may have given somebody else's address.
    /// </summary>
    private readonly Dictionary<IPEndPoint, List<DatagramPeer>> _offers = [];
    private readonly Queue<(DatagramPeer Peer, uint Time)> _offered = [];

    /// <summary>Counts the offers; for each place, which was its last.</summary>
    private readonly long[] _lastOffers;
    private long _lastOffer;

    private readonly Queue<DatagramEvent> _events = [];
    private readonly byte[] _buffer = new byte[Wire.MaximumMtu];

    public DatagramHost(IDatagramSocket socket, int peers, int channels, TimeProvider? clock = null)
    {
        _socket = socket;
        _clock = clock ?? TimeProvider.System;
        _start = _clock.GetTimestamp();
        _channels = channels;
        _peers = new DatagramPeer?[peers];
        _lastOffers = new long[peers];
        _sessions = new (byte, byte)[peers];
        Array.Fill(_sessions, (Wire.NoSession, Wire.NoSession));
    }

    public IPEndPoint Address => _socket.Address;

    /// <summary>Longer ones are not taken.</summary>
    public int LongestMessage { get; init; } = DatagramPeer.LongestMessage;

    /// <summary>One machine does not take all places.</summary>
    public int MostFromOneAddress { get; init; } = int.MaxValue;

    /// <summary>More has come than the last <see cref="Service"/> has read.</summary>
    public bool IsBehind { get; private set; }

    internal uint Now => (uint)(long)_clock.GetElapsedTime(_start).TotalMilliseconds;

    /// <summary>Asks another host for a connection; an event tells when it stands or has failed.</summary>
    /// <returns>Null when all places are taken.</returns>
    public DatagramPeer? Connect(IPEndPoint address, uint data = 0)
    {
        int place = Array.IndexOf(_peers, null);
        if (place < 0)
            return null;

        var (incoming, outgoing) = _sessions[place];
        var peer = new DatagramPeer(this, (ushort)place, address, _channels, PeerState.Connecting)
        {
            ConnectionKey = BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(sizeof(uint))),
            IncomingSession = incoming,
            OutgoingSession = outgoing,
        };
        _peers[place] = peer;
        peer.Queue(CommandKind.Connect, Wire.ControlChannel, default, head =>
        {
            Introduce(peer, head, incoming, outgoing, 5000, 2, 2);
            Wire.Put(head, 44, data);
        });
        return peer;
    }

    /// <summary>Takes the next event that has already been received, without looking at the line.</summary>
    public bool CheckEvents(out DatagramEvent next) => _events.TryDequeue(out next);

    /// <summary>Receives, confirms, sends what is due, and takes the next event.</summary>
    public bool Service(out DatagramEvent next)
    {
        IsBehind = true;
        for (int i = 0; i < MostDatagramsAtOnce && _events.Count < MostEvents && IsBehind; i++)
        {
            IsBehind = _socket.TryReceive(_buffer, out int length, out var from);
            if (IsBehind)
                Receive(_buffer.AsSpan(0, length), from);
        }
        Flush();
        return CheckEvents(out next);
    }

    /// <summary>Sends what is queued now, instead of with the next <see cref="Service"/>.</summary>
    public void Flush()
    {
        foreach (var peer in _peers)
        {
            if (peer == null || peer.SendAll())
                continue;
            if (peer.State == PeerState.AcknowledgingConnect)
                Remove(peer);
            else
                End(peer, peer.State == PeerState.Disconnecting ? DatagramEventKind.Disconnect : DatagramEventKind.Timeout);
        }
    }

    public void Dispose()
    {
        foreach (var peer in _peers)
        {
            if (peer != null)
                peer.State = PeerState.Disconnected;
        }

        _socket.Dispose();
    }

    internal void Send(ReadOnlySpan<byte> datagram, IPEndPoint to) => _socket.Send(datagram, to);

    internal void Remove(DatagramPeer peer)
    {
        peer.State = PeerState.Disconnected;
        _sessions[peer.Number] = (peer.IncomingSession, peer.OutgoingSession);
        _peers[peer.Number] = null;
    }

    private void End(DatagramPeer peer, DatagramEventKind why, uint data = 0)
    {
        Remove(peer);
        _events.Enqueue(new(why, peer, 0, data, []));
    }

    private void Receive(ReadOnlySpan<byte> datagram, IPEndPoint from)
    {
        if (datagram.Length < Wire.ShortHeaderSize)
            return;

        ushort head = Wire.U16(datagram, 0);
        // The time is left out where nothing wants to be confirmed: mere confirmations come like that.
        bool hasTime = (head & Wire.SentTimeFlag) != 0;
        int headerSize = hasTime ? Wire.HeaderSize : Wire.ShortHeaderSize;
        // Nobody compresses for us.
        if (datagram.Length < headerSize || (head & Wire.CompressedFlag) != 0)
            return;

        int number = head & Wire.NobodyYet;
        DatagramPeer? peer = null;
        if (number != Wire.NobodyYet)
        {
            peer = number < _peers.Length ? _peers[number] ?? FindOffer(from, offer => offer.Number == number) : null;
            int session = head >> Wire.SessionShift & Wire.SessionMask;
            if (peer == null || !peer.Address.Equals(from)
                || (peer.OutgoingNumber != Wire.NobodyYet && session != peer.IncomingSession))
            {
                return;
            }
            if (_peers[number] == null && !LetIn(peer))
                return;
        }

        ushort sentTime = hasTime ? Wire.U16(datagram, 2) : (ushort)0;
        for (var rest = datagram[headerSize..]; TryCut(rest, out int size, out int messageLength); rest = rest[(size + messageLength)..])
        {
            // It could not be confirmed, so it would come again and again.
            if (!hasTime && (rest[0] & Wire.AcknowledgeFlag) != 0)
                return;

            var kind = (CommandKind)(rest[0] & Wire.KindMask);
            var command = rest[..size];
            if (peer == null)
            {
                // The answer to it is its confirmation.
                if (kind == CommandKind.Connect)
                    Welcome(command, from);
                return;
            }

            if (peer.State == PeerState.Disconnected)
                return;

            bool confirm = Handle(peer, kind, command, rest.Slice(size, messageLength));
            if (confirm && (rest[0] & Wire.AcknowledgeFlag) != 0 && peer.State is not (PeerState.Disconnected or PeerState.Disconnecting)
                && (peer.State != PeerState.AcknowledgingDisconnect || kind == CommandKind.Disconnect))
            {
                peer.Acknowledge(kind, command[1], Wire.U16(command, 2), sentTime);
            }
        }
    }

    private static bool TryCut(ReadOnlySpan<byte> rest, out int size, out int messageLength)
    {
        messageLength = 0;
        size = rest.Length < Wire.CommandHeaderSize ? 0 : Wire.SizeOf((CommandKind)(rest[0] & Wire.KindMask));
        if (size == 0 || size > rest.Length)
            return false;
        if (Wire.LengthOffset((CommandKind)(rest[0] & Wire.KindMask)) is var offset and > 0)
            messageLength = Wire.U16(rest, offset);
        return size + messageLength <= rest.Length;
    }

    /// <summary>Does what a command says; false when it must not be confirmed.</summary>
    private bool Handle(DatagramPeer peer, CommandKind kind, ReadOnlySpan<byte> command, ReadOnlySpan<byte> message)
    {
        peer.Heard();
        switch (kind)
        {
            case CommandKind.Acknowledge:
                Confirm(peer, command);
                return true;
            case CommandKind.VerifyConnect:
                return Verify(peer, command);
            case CommandKind.Disconnect:
                Leave(peer, command);
                return true;
            case CommandKind.Reliable:
                return IsOpen(peer) && peer.ChannelOf(command[1]) is { } channel
                    && channel.Take(Wire.U16(command, 2), message) && Deliver(peer, command[1], channel);
            case CommandKind.Fragment:
                return IsOpen(peer) && peer.ChannelOf(command[1]) is { } fragments
                    && fragments.Take(Wire.U16(command, 4), Wire.U32(command, 8), Wire.U32(command, 12),
                        (int)Math.Min(Wire.U32(command, 16), int.MaxValue), Wire.U32(command, 20), message)
                    && Deliver(peer, command[1], fragments);
            case CommandKind.Unreliable:
                if (IsOpen(peer) && peer.ChannelOf(command[1])?.TakeUnreliable(Wire.U16(command, 2), Wire.U16(command, 4)) == true)
                    _events.Enqueue(new(DatagramEventKind.Receive, peer, command[1], 0, message.ToArray()));
                return true;
            default:
                // Pings want nothing but their confirmation. The rest regulates speed or is unreliable in ways we never send.
                return true;
        }
    }

    private static bool IsOpen(DatagramPeer peer) => peer.State is PeerState.Connected or PeerState.DisconnectLater;

    private bool Deliver(DatagramPeer peer, byte number, IncomingChannel channel)
    {
        while (channel.TryNext(out var message))
            _events.Enqueue(new(DatagramEventKind.Receive, peer, number, 0, message));
        return true;
    }

    private void Confirm(DatagramPeer peer, ReadOnlySpan<byte> command)
    {
        // Only the low half of the time travels; the sending lies less than a minute back.
        uint elapsed = (ushort)(Now - Wire.U16(command, 6));
        var confirmed = peer.Confirmed(command[1], Wire.U16(command, 4), elapsed);
        if (confirmed == CommandKind.VerifyConnect && peer.State == PeerState.AcknowledgingConnect)
        {
            peer.State = PeerState.Connected;
            _events.Enqueue(new(DatagramEventKind.Connect, peer, 0, peer.ConnectData, []));
        }
        else if (confirmed == CommandKind.Disconnect && peer.State == PeerState.Disconnecting)
        {
            End(peer, DatagramEventKind.Disconnect);
        }
    }

    private void Leave(DatagramPeer peer, ReadOnlySpan<byte> command)
    {
        // Who asks for a line and hears a good-bye hears that of his last one from here, which was still on its way.
        if (peer.State is PeerState.Connecting or PeerState.AcknowledgingDisconnect)
            return;

        // Both may leave at once. Whoever then waited for his own good-bye to be confirmed would say it again to the next one there.
        bool wasKnown = peer.State != PeerState.AcknowledgingConnect;
        uint data = Wire.U32(command, 4);
        if ((command[0] & Wire.AcknowledgeFlag) == 0)
            Remove(peer);
        else
            peer.State = PeerState.AcknowledgingDisconnect;
        if (wasKnown)
            _events.Enqueue(new(DatagramEventKind.Disconnect, peer, 0, data, []));
    }

    /// <summary>Makes room for somebody who wants to connect, and answers, unless there is none or he was answered before.</summary>
    private void Welcome(ReadOnlySpan<byte> command, IPEndPoint from)
    {
        uint key = Wire.U32(command, 40);
        int channels = (int)Math.Min(Wire.U32(command, 16), (uint)_channels);
        WithdrawOldOffers();
        // Whoever asks again is offered the same: his answer may have crossed the question.
        var before = FindOffer(from, offer => offer.ConnectionKey == key);
        bool hasEnough = before == null && _offers.GetValueOrDefault(from) is { Count: MostOffersToOne };
        if (channels == 0 || hasEnough || (before is { Number: var same } && _peers[same] == null ? same : PlaceFor(from.Address)) is not { } place)
            return;

        var (incoming, outgoing) = _sessions[place];
        byte theirs = NextSession(command[6], outgoing);
        byte ours = NextSession(command[7], incoming);
        var peer = new DatagramPeer(this, (ushort)place, from, channels, PeerState.AcknowledgingConnect)
        {
            ConnectionKey = key,
            ConnectData = Wire.U32(command, 44),
            OutgoingNumber = (ushort)(Wire.U16(command, 4) & Wire.NobodyYet),
            OutgoingSession = theirs,
            IncomingSession = ours,
        };
        Agree(peer, command);

        uint interval = Wire.U32(command, 28), acceleration = Wire.U32(command, 32), deceleration = Wire.U32(command, 36);
        peer.Queue(CommandKind.VerifyConnect, Wire.ControlChannel, default,
            head => Introduce(peer, head, theirs, ours, interval, acceleration, deceleration));
        peer.SendAll();
        Offer(peer);
    }

    private DatagramPeer? FindOffer(IPEndPoint address, Predicate<DatagramPeer> isMeant) => _offers.GetValueOrDefault(address)?.Find(isMeant);

    private void Offer(DatagramPeer peer)
    {
        if (!_offers.TryGetValue(peer.Address, out var offers))
            _offers[peer.Address] = offers = [];
        offers.RemoveAll(offer => offer.Number == peer.Number);
        offers.Add(peer);
        _lastOffers[peer.Number] = ++_lastOffer;
        _offered.Enqueue((peer, Now));
    }

    private void WithdrawOldOffers()
    {
        while (_offered.TryPeek(out var oldest) && (_offered.Count >= MostOffers || Now - oldest.Time > OfferPatience))
            Withdraw(_offered.Dequeue().Peer);
    }

    private void Withdraw(DatagramPeer peer)
    {
        if (_offers.TryGetValue(peer.Address, out var offers) && offers.Remove(peer) && offers.Count == 0)
            _offers.Remove(peer.Address);
    }

    /// <summary>He knows the number that was sent to his address, so he is there.</summary>
    /// <returns>False: since he was offered the place, as many as may have come from there.</returns>
    private bool LetIn(DatagramPeer peer)
    {
        Withdraw(peer);
        if (PlaceFor(peer.Address.Address) == null)
            return false;
        _peers[peer.Number] = peer;
        return true;
    }

    /// <summary>The free one that was offered to nobody for the longest time: two who come together are not offered the same.</summary>
    private int? PlaceFor(IPAddress address)
    {
        int fromThere = 0;
        int? free = null;
        for (int place = 0; place < _peers.Length; place++)
        {
            if (_peers[place] is { } peer)
                fromThere += peer.Address.Address.Equals(address) ? 1 : 0;
            else if (free is not { } other || _lastOffers[place] < _lastOffers[other])
                free = place;
        }
        return fromThere < MostFromOneAddress ? free : null;
    }

    private bool Verify(DatagramPeer peer, ReadOnlySpan<byte> command)
    {
        if (peer.State != PeerState.Connecting)
            return true;

        uint channels = Wire.U32(command, 16);
        if (Wire.U32(command, 40) != peer.ConnectionKey || channels == 0 || channels > peer.Channels)
            return false;

        // Their answer also confirms the question.
        peer.Confirmed(Wire.ControlChannel, 1);
        if (channels < peer.Channels)
            peer.SetChannels((int)channels);
        peer.OutgoingNumber = (ushort)(Wire.U16(command, 4) & Wire.NobodyYet);
        peer.IncomingSession = command[6];
        peer.OutgoingSession = command[7];
        Agree(peer, command);
        peer.State = PeerState.Connected;
        _events.Enqueue(new(DatagramEventKind.Connect, peer, 0, 0, []));
        return true;
    }

    private static byte NextSession(byte proposed, byte last)
    {
        byte next = (byte)((proposed == Wire.NoSession ? last : proposed) + 1 & Wire.SessionMask);
        return next == last ? (byte)(next + 1 & Wire.SessionMask) : next;
    }

    /// <summary>Fills what connecting and its answer have in common.</summary>
    private static void Introduce(
        DatagramPeer peer, byte[] head, byte incoming, byte outgoing, uint interval, uint acceleration, uint deceleration)
    {
        Wire.Put(head, 4, peer.Number);
        head[6] = incoming;
        head[7] = outgoing;
        Wire.Put(head, 8, (uint)peer.Mtu);
        Wire.Put(head, 12, peer.Window);
        Wire.Put(head, 16, (uint)peer.Channels);
        Wire.Put(head, 28, interval);
        Wire.Put(head, 32, acceleration);
        Wire.Put(head, 36, deceleration);
        Wire.Put(head, 40, peer.ConnectionKey);
    }

    private static void Agree(DatagramPeer peer, ReadOnlySpan<byte> command)
    {
        peer.Mtu = (int)Math.Clamp(Wire.U32(command, 8), Wire.MinimumMtu, (uint)peer.Mtu);
        peer.Window = Math.Clamp(Wire.U32(command, 12), Wire.MaximumMtu, peer.Window);
    }
}
