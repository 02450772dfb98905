/*
 * Sets up two DatagramHosts that talk over loopback sockets, with only the Guest behind a BadLine.
 * Tests call Connect, then Run or Pass, which service both hosts frame by frame, collect their
 * events and advance the shared clock.
 */
using System.Net;
using Microsoft.Extensions.Time.Testing;

namespace Velmor.Datagrams.Tests;

/// <summary>Two hosts on real sockets of this machine and a clock that the test turns.</summary>
internal sealed class Loopback : IDisposable
{
    private const int Frame = 16;

    public Loopback(double badness = 0, int seed = 1, int places = 5, int mostFromOneAddress = int.MaxValue)
    {
        Line = new(new UdpSocket(new(IPAddress.Loopback, 0)), seed, badness);
        Host = new(new UdpSocket(new(IPAddress.Loopback, 0)), places, 1, Clock) { MostFromOneAddress = mostFromOneAddress };
        Guest = new(Line, places, 1, Clock);
    }

    public FakeTimeProvider Clock { get; } = new();

    public BadLine Line { get; }

    public DatagramHost Host { get; }

    public DatagramHost Guest { get; }

    public List<DatagramEvent> AtHost { get; } = [];

    public List<DatagramEvent> AtGuest { get; } = [];

    /// <summary>Does not look at its line, as a game that loads something.</summary>
    public DatagramHost? StandsStill { get; set; }

    public DatagramPeer Connect(uint data = 0)
    {
        var peer = Guest.Connect(Host.Address, data)!;
        // An older Connect event satisfies the second half, so a test that needs the event of a
        // later connection clears AtHost first.
        Run(() => peer.State == PeerState.Connected && AtHost.Exists(e => e.Kind == DatagramEventKind.Connect));
        return peer;
    }

    public void Run(Func<bool> until, int milliseconds = 120_000)
    {
        for (int time = 0; time < milliseconds && !until(); time += Frame)
            Pass(Frame);
        Assert.True(until(), "It did not happen in time.");
    }

    public void Pass(int milliseconds)
    {
        // Rounds up to whole frames: 100 ms become 7 frames, 112 ms. Host is serviced first, so
        // what Guest sends is read one frame later at the earliest.
        for (int time = 0; time < milliseconds; time += Frame)
        {
            while (Host != StandsStill && Host.Service(out var next))
                AtHost.Add(next);
            while (Guest != StandsStill && Guest.Service(out var next))
                AtGuest.Add(next);
            Clock.Advance(TimeSpan.FromMilliseconds(Frame));
        }
    }

    public void Dispose()
    {
        // The hosts own their sockets, so Line needs no disposal here.
        Guest.Dispose();
        Host.Dispose();
    }
}
