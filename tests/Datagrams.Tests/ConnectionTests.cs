/*
 * Tests DatagramHost and DatagramPeer over real sockets on this machine, with time that moves only
 * when a test moves it. Most tests build a Loopback, connect its Guest to its Host, and let frames
 * pass until the events gathered in AtHost and AtGuest show what is wanted. Those lists grow until
 * a test clears them, so the order of connecting, clearing and counting matters. Received draws
 * the payloads out of them in order of arrival, and Message makes payloads that can be told apart.
 */
using System.Net;

namespace Velmor.Datagrams.Tests;

public sealed class ConnectionTests
{
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.1, 2)]
    [InlineData(0.2, 3)]
    public void Every_message_arrives_once_and_in_order(double badness, int seed)
    {
        using var line = new Loopback(badness, seed);
        var guest = line.Connect(data: 7);
        var host = line.AtHost.Single(e => e.Kind == DatagramEventKind.Connect);
        Assert.Equal(7u, host.Data);

        // Six of the 300 messages (0, 50, ... 250) have 20,000 bytes, the others 0 to 39. Number
        // 40 is empty, since 40 % 40 = 0, so a message without content must arrive as an event of
        // its own too.
        var sent = Enumerable.Range(0, 300).Select(i => Message(i, i % 50 == 0 ? 20_000 : i % 40)).ToList();
        foreach (var message in sent)
        {
            Assert.True(guest.Send(message));
            Assert.True(host.Peer.Send(message));
        }

        // Waiting with >= lets a doubled message end the wait as well; the comparison of whole
        // lists then fails, because the double shifts what follows it.
        line.Run(() => Received(line.AtHost).Count >= sent.Count && Received(line.AtGuest).Count >= sent.Count);
        Assert.Equal(sent, Received(line.AtHost));
        Assert.Equal(sent, Received(line.AtGuest));
    }

    [Fact]
    public void Sequence_numbers_go_round()
    {
        using var line = new Loopback();
        var guest = line.Connect();
        int count = 0;
        // 70 rounds of 1000 make 70,000 messages, more than the 65,536 values that 16 bits can
        // count.
        for (int i = 0; i < 70; i++)
        {
            for (int n = 0; n < 1000; n++)
                guest.Send(BitConverter.GetBytes(i * 1000 + n));
            int wanted = (i + 1) * 1000;
            // AtHost is emptied after each round, so count carries what earlier rounds brought. In
            // the third round count is 2000 and wanted 3000, and 1000 new messages end the wait.
            line.Run(() => Received(line.AtHost).Count + count >= wanted);
            Assert.Equal(Enumerable.Range(count, 1000), Received(line.AtHost).Select(m => BitConverter.ToInt32(m)));
            count = wanted;
            line.AtHost.Clear();
        }
    }

    [Fact]
    public void Who_leaves_is_missed_at_once_and_who_falls_silent_after_a_while()
    {
        using var line = new Loopback();
        var guest = line.Connect();
        guest.Send([1]);
        guest.DisconnectLater();
        line.Run(() => line.AtHost.Exists(e => e.Kind == DatagramEventKind.Disconnect), 200);
        // The message sent just before DisconnectLater must still be delivered: leaving later does
        // not drop what is waiting.
        Assert.Single(Received(line.AtHost));
        line.Run(() => line.AtGuest.Exists(e => e.Kind == DatagramEventKind.Disconnect), 200);
        Assert.False(guest.Send([2]));

        // Without this the events of the first connection would still be there, and Single below
        // would throw.
        line.AtHost.Clear();
        line.Connect();
        var left = line.AtHost.Single().Peer;
        left.SetTimeout(7000, 5000, 10000);
        line.Line.Cut = true;
        // Only the fake clock makes this long: 500 frames of 16 ms leave the peer connected, and
        // by 12,000 ms in all it must have been given up.
        line.Pass(8000);
        Assert.Equal(PeerState.Connected, left.State);
        line.Pass(4000);
        Assert.Equal(DatagramEventKind.Timeout, line.AtHost[^1].Kind);
    }

    /// <summary>What is lost soon after one of the two was busy with something else is missed as soon as ever.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_has_stood_still_makes_nobody_wait_longer_for_what_is_lost(bool isGuest)
    {
        using var line = new Loopback();
        DatagramPeer guest = line.Connect(), host = line.AtHost.Single().Peer;
        Talk(2000);
        line.StandsStill = isGuest ? line.Guest : line.Host;
        // The one that stands still neither sends nor looks at its socket for these three seconds,
        // while the other goes on sending to it.
        Talk(3000);
        line.StandsStill = null;
        Talk(100);

        line.Line.Cut = true;
        // One frame, so each side sends a single message while the line is cut.
        Talk(16);
        line.Line.Cut = false;
        int atHost = Received(line.AtHost).Count, atGuest = Received(line.AtGuest).Count;
        // Nobody sends anything new from here on, so the counts can rise only through what was
        // sent earlier. The limit of 300 ms is what the test is about: a waiting time swollen by
        // the standstill would exceed it.
        line.Run(() => Received(line.AtHost).Count > atHost && Received(line.AtGuest).Count > atGuest, milliseconds: 300);

        void Talk(int milliseconds)
        {
            for (int time = 0; time < milliseconds; time += 16)
            {
                if (line.StandsStill != line.Guest)
                    guest.Send([1]);
                if (line.StandsStill != line.Host)
                    host.Send([1]);
                line.Pass(16);
            }
        }
    }

    /// <summary>As two games that play one more round at the same moment: each line comes from the same port as the one before.</summary>
    [Fact]
    public void Both_may_leave_at_once_and_the_next_line_stands()
    {
        using var line = new Loopback();
        var guest = line.Connect();
        var host = line.AtHost.Single().Peer;
        // Must be read while the guest still lives, since the next host is bound to the same port.
        var address = line.Guest.Address;
        host.Disconnect();
        guest.Disconnect();
        // Both flush before either is serviced again, so the two farewells cross on the way.
        line.Host.Flush();
        line.Guest.Flush();
        // Frees the port for the next host. Loopback disposes Guest once more at the end, so a
        // DatagramHost has to bear being disposed twice.
        line.Guest.Dispose();
        using var next = new DatagramHost(new UdpSocket(address), 5, 1, line.Clock);
        var again = next.Connect(line.Host.Address)!;
        // Loopback.Pass would service the disposed Guest, so the frames are turned by hand here:
        // 200 of 16 ms, 3.2 seconds. The new host shares the clock, or its time would stand apart
        // from that of Host.
        for (int frame = 0; frame < 200; frame++)
        {
            next.Service(out _);
            while (line.Host.Service(out var happened))
                line.AtHost.Add(happened);
            line.Clock.Advance(TimeSpan.FromMilliseconds(16));
        }
        Assert.Equal(PeerState.Connected, again.State);
        // The exact list also rules out a second Disconnect, which a late farewell from the old
        // line could cause on the new one.
        Assert.Equal(
            [DatagramEventKind.Connect, DatagramEventKind.Disconnect, DatagramEventKind.Connect],
            line.AtHost.Select(static happened => happened.Kind));
    }

    [Fact]
    public void A_full_host_takes_nobody_until_a_place_is_free()
    {
        using var line = new Loopback(places: 2);
        var first = line.Connect();
        line.Connect();
        // Loopback gives both hosts two places. The null comes back before any frame has passed,
        // so it is the asking side that has no place left.
        Assert.Null(line.Guest.Connect(line.Host.Address));
        first.Disconnect();
        line.Run(() => first.State == PeerState.Disconnected);
        Assert.Equal(PeerState.Connected, line.Connect().State);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    public void All_who_come_together_find_places(double badness)
    {
        const int Places = 5;
        using var line = new Loopback(badness, places: Places);
        // ToList makes the five requests go out now, before a frame passes. Left lazy, the query
        // would connect anew whenever it was read.
        var guests = Enumerable.Range(0, Places).Select(_ => line.Guest.Connect(line.Host.Address)!).ToList();
        line.Run(() => guests.TrueForAll(static guest => guest.State == PeerState.Connected)
            && line.AtHost.Count(static happened => happened.Kind == DatagramEventKind.Connect) == Places);
    }

    [Fact]
    public void One_machine_takes_no_more_than_its_places_by_asking_for_all_at_once()
    {
        using var line = new Loopback(places: 5, mostFromOneAddress: 2);
        for (int guest = 0; guest < 5; guest++)
            line.Guest.Connect(line.Host.Address);
        // A fixed time instead of Run: the test has to show that no third connection comes, and
        // there is no event to wait for.
        line.Pass(3000);
        Assert.Equal(2, line.AtHost.Count(static happened => happened.Kind == DatagramEventKind.Connect));
    }

    /// <summary>He may also be somebody whose address another has given.</summary>
    [Fact]
    public void Who_asks_and_never_confirms_keeps_nobody_out_and_hears_no_more_than_he_said()
    {
        using var line = new Loopback(places: 2);
        using var silent = new UdpSocket(new(IPAddress.Loopback, 0));
        int said = 0;
        void Ask()
        {
            for (int question = 0; question < 10; question++)
            {
                // A host that lives only long enough to word one request. Its datagrams leave
                // through the silent socket, so the answers go there, where nobody reads them
                // until the end.
                using var asker = new DatagramHost(new Recorder(datagram =>
                {
                    silent.Send(datagram, line.Host.Address);
                    said += datagram.Length;
                }), 1, 1);
                asker.Connect(line.Host.Address);
                asker.Flush();
            }
        }

        for (int newcomer = 0; newcomer < 2; newcomer++)
        {
            var peer = line.Guest.Connect(line.Host.Address)!;
            // The condition itself asks, so ten more requests arrive before each frame and once
            // more in Run's last check. In one second that is at most 64 rounds, 640 requests,
            // against a host with two places.
            line.Run(() =>
            {
                Ask();
                return peer.State == PeerState.Connected && line.AtHost.Count > newcomer;
            }, milliseconds: 1000);
        }

        line.Pass(6000);
        // The unconfirmed requests may leave no trace in the events, neither a connection that
        // ends nor one that times out.
        Assert.DoesNotContain(line.AtHost, static happened => happened.Kind != DatagramEventKind.Connect);
        int heard = 0;
        while (silent.TryReceive(new byte[2000], out int length, out _))
            heard += length;
        // At least one byte shows that Host does answer such requests; no more than said shows
        // that its answers together are not larger than the questions.
        Assert.InRange(heard, 1, said);
    }

    private static byte[] Message(int number, int length)
    {
        // The number is the seed, so the same number and length give the same bytes again.
        var message = new byte[length];
        new Random(number).NextBytes(message);
        return message;
    }

    private static List<byte[]> Received(List<DatagramEvent> events) =>
        [.. events.Where(e => e.Kind == DatagramEventKind.Receive).Select(e => e.Packet)];

    /// <summary>
    /// Stands in for a socket where only the outgoing datagrams matter: it hands a copy of each to
    /// record and never has anything to receive.
    /// </summary>
    private sealed class Recorder(Action<byte[]> record) : IDatagramSocket
    {
        public IPEndPoint Address => new(IPAddress.Loopback, 0);

        public bool TryReceive(Span<byte> buffer, out int length, out IPEndPoint from)
        {
            (length, from) = (0, Address);
            return false;
        }

        public void Send(ReadOnlySpan<byte> datagram, IPEndPoint to) => record(datagram.ToArray());

        public void Dispose()
        {
        }
    }
}
