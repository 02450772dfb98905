/*
 * Lets a DatagramHost and the native ENet library talk over loopback, to show that both understand
 * the same protocol. Both_speak_to_each_other opens the two hosts, and Talk takes them through
 * greeting, messages both ways and farewell, with either side asking. Step services both and moves
 * both clocks by one frame; Until repeats it until a condition holds. The declarations at the end
 * have to match ENet's C interface exactly, since nothing checks them at run time.
 */
using System.Net;
using System.Runtime.InteropServices;
using Microsoft.Extensions.Time.Testing;

namespace Velmor.Datagrams.Tests;

/// <summary>Our transport against the library whose protocol it speaks, where that is installed.</summary>
public sealed class OriginalTests
{
    private const uint Loopback = 0x0100007F;
    private const int Reliable = 1;

    private readonly FakeTimeProvider _clock = new();

    /// <summary>
    /// SkipUnless finds this property by its name, so it has to stay public and static. TryLoad
    /// answers false where the library is missing instead of throwing.
    /// </summary>
    public static bool IsInstalled => NativeLibrary.TryLoad("libenet.so.7", out _);

    [Theory(SkipUnless = nameof(IsInstalled), Skip = "libenet7 is not installed")]
    [InlineData(true, 0)]
    [InlineData(true, 0.1)]
    [InlineData(false, 0)]
    [InlineData(false, 0.1)]
    public void Both_speak_to_each_other(bool weAsk, double badness)
    {
        Assert.Equal(0, enet_initialize());
        using var ours = new DatagramHost(new BadLine(new UdpSocket(new(IPAddress.Loopback, 0)), 5, badness), 5, 1, _clock);
        // FreePort has closed its socket by the time it returns, so ENet can bind the port.
        var address = new EnetAddress { Host = Loopback, Port = (ushort)FreePort() };
        // Five peers and one channel, like ours; the two zeros set no limit on bandwidth.
        nint theirs = enet_host_create(ref address, 5, 1, 0, 0);
        Assert.NotEqual(0, theirs);
        // The garbage collector knows nothing of the native host, so it must be destroyed here
        // even when an assertion in Talk fails.
        try
        {
            Talk(ours, theirs, address, weAsk);
        }
        finally
        {
            enet_host_destroy(theirs);
        }
    }

    /// <summary>Both talk for longer than either would wait for a silent partner.</summary>
    private void Talk(DatagramHost ours, nint theirs, EnetAddress address, bool weAsk)
    {
        const uint Greeting = 42, Farewell = 43;
        // 1500 messages with three frames of 16 ms after each take 72 seconds on our clock, more
        // than twice the 30 seconds of Patience.
        const int Messages = 1500, FramesBetween = 3, Patience = 30_000;
        if (weAsk)
        {
            Assert.NotNull(ours.Connect(new(IPAddress.Loopback, address.Port), Greeting));
        }
        else
        {
            var to = new EnetAddress { Host = Loopback, Port = (ushort)ours.Address.Port };
            Assert.NotEqual(0, enet_host_connect(theirs, ref to, 1, Greeting));
        }

        DatagramPeer? peer = null;
        nint theirPeer = 0;
        // Sums the data of both Connect events, so one check serves whoever asks: 42 on the side
        // that was asked and 0 on the other make 42.
        uint greeted = 0;
        var atOurs = new List<byte[]>();
        var atTheirs = new List<byte[]>();
        // What the one who left said at last. Theirs reports a silent partner like one who left without a word.
        uint? heardByOurs = null, heardByTheirs = null;

        void Step()
        {
            while (ours.Service(out var next))
            {
                Assert.NotEqual(DatagramEventKind.Timeout, next.Kind);
                if (next.Kind == DatagramEventKind.Connect)
                    (peer, greeted) = (next.Peer, greeted + next.Data);
                else if (next.Kind == DatagramEventKind.Receive)
                    atOurs.Add(next.Packet);
                else
                    heardByOurs = next.Data;
            }

            // Above zero means that an event was filled in; zero, that there is none. The wait of
            // 0 keeps the call from blocking, as time is moved below.
            while (enet_host_service(theirs, out var happened, 0) > 0)
            {
                // ENet's event types: 1 is connect, 2 disconnect, 3 receive.
                if (happened.Kind == 1)
                    (theirPeer, greeted) = (happened.Peer, greeted + happened.Data);
                else if (happened.Kind == 2)
                    heardByTheirs = happened.Data;
                else if (happened.Kind == 3)
                    atTheirs.Add(Take(happened.Packet));
            }

            _clock.Advance(TimeSpan.FromMilliseconds(16));
            // ENet's time also runs on with the machine's own clock; the 16 ms come on top of
            // that.
            enet_time_set(enet_time_get() + 16);
        }

        void Until(Func<bool> done)
        {
            // At most 8000 frames, 128 seconds on our clock, so a lost conversation ends in a
            // failure and not in an endless loop.
            for (int i = 0; i < 8000 && !done(); i++)
                Step();
            Assert.True(done());
        }

        Until(() => peer != null && theirPeer != 0);
        Assert.Equal(Greeting, greeted);
        // Else theirs gives up now and then over a single message that was lost seven times.
        enet_peer_timeout(theirPeer, 0, Patience, Patience);

        // Fifteen messages have 40,000 bytes, the others 1 to 300. Number 301 is two bytes of
        // value 45, because the cast to byte keeps 301 - 256.
        var sent = Enumerable.Range(0, Messages).Select(i => Enumerable.Repeat((byte)i, i % 100 == 0 ? 40_000 : i % 300 + 1).ToArray()).ToList();
        foreach (var message in sent)
        {
            Assert.True(peer!.Send(message), "We lost them.");
            // ENet copies the array into its packet, so the managed one may move afterwards. A
            // successful send hands the packet over to ENet, which frees it, so it is not
            // destroyed here.
            Assert.Equal(0, enet_peer_send(theirPeer, 0, enet_packet_create(message, message.Length, Reliable)));
            for (int i = 0; i < FramesBetween; i++)
                Step();
            Assert.True(heardByTheirs == null, "They lost us.");
        }

        Until(() => atOurs.Count >= sent.Count && atTheirs.Count >= sent.Count);
        Assert.Equal(sent, atOurs);
        Assert.Equal(sent, atTheirs);

        // The side that asked for the connection also ends it, so the farewell is tested in both
        // directions. Waiting for our own peer's state as well shows that the end was completed on
        // our side.
        if (weAsk)
        {
            peer!.Disconnect(Farewell);
            Until(() => heardByTheirs != null && peer.State == PeerState.Disconnected);
            Assert.Equal(Farewell, heardByTheirs);
        }
        else
        {
            enet_peer_disconnect(theirPeer, Farewell);
            Until(() => heardByOurs != null && peer!.State == PeerState.Disconnected);
            Assert.Equal(Farewell, heardByOurs);
        }
    }

    private static int FreePort()
    {
        using var socket = new UdpSocket(new(IPAddress.Loopback, 0));
        return socket.Address.Port;
    }

    /// <summary>
    /// A received packet belongs to the receiver. The bytes must be copied out before the packet is
    /// destroyed, for head.Data points into native memory that goes with it.
    /// </summary>
    private static byte[] Take(nint packet)
    {
        var head = Marshal.PtrToStructure<EnetPacket>(packet);
        var data = new byte[(int)head.Length];
        Marshal.Copy(head.Data, data, 0, data.Length);
        enet_packet_destroy(packet);
        return data;
    }

    [DllImport("libenet.so.7")]
    private static extern int enet_initialize();

    [DllImport("libenet.so.7")]
    private static extern uint enet_time_get();

    [DllImport("libenet.so.7")]
    private static extern void enet_time_set(uint time);

    [DllImport("libenet.so.7")]
    private static extern nint enet_host_create(ref EnetAddress address, nint peers, nint channels, uint incoming, uint outgoing);

    [DllImport("libenet.so.7")]
    private static extern void enet_host_destroy(nint host);

    [DllImport("libenet.so.7")]
    private static extern nint enet_host_connect(nint host, ref EnetAddress address, nint channels, uint data);

    [DllImport("libenet.so.7")]
    private static extern int enet_host_service(nint host, out EnetEvent happened, uint wait);

    [DllImport("libenet.so.7")]
    private static extern int enet_peer_send(nint peer, byte channel, nint packet);

    /// <summary>
    /// A zero for limit, minimum or maximum stands for ENet's default.
    /// </summary>
    [DllImport("libenet.so.7")]
    private static extern void enet_peer_timeout(nint peer, uint limit, uint minimum, uint maximum);

    [DllImport("libenet.so.7")]
    private static extern void enet_peer_disconnect(nint peer, uint data);

    [DllImport("libenet.so.7")]
    private static extern nint enet_packet_create(byte[] data, nint length, uint flags);

    [DllImport("libenet.so.7")]
    private static extern void enet_packet_destroy(nint packet);

    [StructLayout(LayoutKind.Sequential)]
    private struct EnetAddress
    {
        public uint Host;
        public ushort Port;
    }

    /// <summary>
    /// Order and types of the fields must stay as they are in C; sequential layout then adds the
    /// same padding, such as that after Kind and Channel on 64 bits.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct EnetEvent
    {
        public int Kind;
        public nint Peer;
        public byte Channel;
        public uint Data;
        public nint Packet;
    }

    /// <summary>
    /// Only the leading fields of ENet's packet. That is enough, as the struct is only read from a
    /// pointer and never allocated here.
    /// </summary>
    [StructLayout(LayoutKind.Sequential)]
    private struct EnetPacket
    {
        public nint References;
        public uint Flags;
        public nint Data;
        public nint Length;
    }
}
