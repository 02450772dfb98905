using System.Collections;
using System.Net.NetworkInformation;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Net;

/// <summary>Pings the regions' servers for some seconds and stores the fastest one as the player's.</summary>
public sealed class PingServerByPing : Component
{
    private const int Samples = 5;
    private const float NoAnswer = 1000000;

    private readonly List<float> _eu = [];
    private readonly List<float> _us = [];
    private readonly List<float> _as = [];

    static PingServerByPing() => GameLoop.OnReset(() => Ping = PingHost);

    public static PingServerByPing? instance { get => field.IfExists(); private set; }

    /// <summary>Milliseconds to a host, -1 for no answer.</summary>
    public static Func<string, Task<float>> Ping { get; set; } = PingHost;

    private bool _isMeasuring;

    public float pickTimer { get; private set; } = 8;

    public bool isSellected { get; private set; }

    /// <summary>Measures once a second until a region is picked.</summary>
    public IEnumerator InitC()
    {
        _isMeasuring = true;
        while (!isSellected)
        {
            _ = Measure(ServerChoice.EU_PROD, _eu);
            _ = Measure(ServerChoice.USA_PROD, _us);
            _ = Measure(ServerChoice.AS_PROD, _as);
            yield return Wait.Seconds(1);
        }
    }

    /// <summary>Stores the fastest region; equal ones go to Europe first, then to America.</summary>
    public string PicServer()
    {
        var (eu, us, asia) = (Latency(_eu), Latency(_us), Latency(_as));
        var (region, address) = eu <= us && eu <= asia ? (ServerChoice.Europe, ServerChoice.EU_PROD)
            : us <= asia ? (ServerChoice.America, ServerChoice.USA_PROD)
            : (ServerChoice.Asia, ServerChoice.AS_PROD);
        PlayerData.SaveServerChoice(region);
        return HostOf(address);
    }

    protected override void OnCreated() => instance = this;

    protected override void OnFrame()
    {
        // Without a measurement the stored choice would give way to a guess.
        if (!_isMeasuring || isSellected)
            return;
        pickTimer -= Time.UnscaledDelta;
        if (pickTimer >= 0)
            return;
        Log.Info("picked server: " + PicServer());
        isSellected = true;
    }

    private static async Task Measure(string address, List<float> samples)
    {
        samples.Add(await Ping(HostOf(address)));
        if (samples.Count > Samples)
            samples.RemoveAt(0);
        Log.Info($"Ping {HostOf(address)}, latency: {Latency(samples)} ");
    }

    private static float Latency(List<float> samples)
        => samples.Count == 0 ? int.MaxValue : samples.Average() is > 0 and var average ? average : NoAnswer;

    private static string HostOf(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) ? uri.Host : address;

    private static async Task<float> PingHost(string host)
    {
        try
        {
            using var ping = new Ping();
            var reply = await ping.SendPingAsync(host, 2000);
            // Less than a millisecond is reported as 0, which would count as no answer.
            return reply.Status == IPStatus.Success ? Math.Max(reply.RoundtripTime, 1) : -1;
        }
        catch (Exception error) when (error is PingException or PlatformNotSupportedException or ArgumentException)
        {
            return -1;
        }
    }
}
