/*
 * Plays a pretend advert by the clock alone. Show marks a placement as showing and sets an end
 * time; Step, run as a frame starts, pays the reward once real time reaches it, while Abort ends
 * it unpaid. Showing tells whether an advert runs, and only one can at a time.
 */
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Services;

/// <summary>Stands in for an advert network: a short wait, in which the game shows whatever it likes.</summary>
public sealed class LocalAdverts : IAdverts, IDisposable
{
    private readonly IReadOnlyDictionary<string, int> _amounts;
    private readonly double _seconds;
    private double _ends;

    /// <param name="amounts">How much a placement gives; those that are not named give 1.</param>
    public LocalAdverts(IReadOnlyDictionary<string, int> amounts, double seconds = 5)
    {
        _amounts = amounts;
        _seconds = seconds;
        GameLoop.FrameStarting += Step;
    }

    public event Action<string>? Opened;

    public event Action<string>? Closed;

    public event Action<AdvertReward>? Rewarded;

    public bool IsAvailable => Showing is null;

    public string? Showing { get; private set; }

    /// <summary>
    /// With 2 of 5 seconds left, 1 - 2 / 5 gives 0.6.
    /// </summary>
    public float Progress => Showing is null ? 0 : (float)Math.Clamp(1 - (_ends - Time.RealNow) / _seconds, 0, 1);

    public bool Show(string placement)
    {
        if (!IsAvailable)
            return false;
        Showing = placement;
        _ends = Time.RealNow + _seconds;
        Opened?.Invoke(placement);
        return true;
    }

    public void Abort()
    {
        if (Showing is not { } placement)
            return;
        Showing = null;
        Closed?.Invoke(placement);
    }

    public void Dispose() => GameLoop.FrameStarting -= Step;

    private void Step()
    {
        if (Showing is not { } placement || Time.RealNow < _ends)
            return;
        // Cleared before the events, so that a handler finds IsAvailable true and may show the
        // next.
        Showing = null;
        Rewarded?.Invoke(new AdvertReward(placement, _amounts.GetValueOrDefault(placement, 1)));
        Closed?.Invoke(placement);
    }
}
