namespace Velmor.Datagrams;

/// <summary>How long an answer takes, in milliseconds, and from that when to stop waiting for one.</summary>
internal sealed class RoundTrip
{
    /// <summary>Both ends look at their line once a frame: a shorter wait would only send everything twice.</summary>
    private const uint ShortestPatience = 50;

    private bool _measured;
    private uint _variance;

    public uint Mean { get; private set; } = 500;

    public uint Patience => Math.Max(ShortestPatience, Mean + 4 * _variance);

    public void Add(uint sample)
    {
        sample = Math.Max(sample, 1);
        if (!_measured)
        {
            _measured = true;
            Mean = sample;
            _variance = (sample + 1) / 2;
            return;
        }

        uint off = sample > Mean ? sample - Mean : Mean - sample;
        _variance = _variance - _variance / 4 + off / 4;
        Mean = sample > Mean ? Mean + off / 8 : Mean - off / 8;
    }
}
