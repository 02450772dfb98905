namespace Velmor.Server;

/// <summary>Lets everybody have so much of something in each hour of the clock: a rate limit.</summary>
internal sealed class HourlyShare<T>(int most, TimeProvider clock) where T : notnull
{
    private readonly Dictionary<T, int> _taken = [];
    private long _hour;

    /// <returns>False: this one has had his share.</returns>
    public bool Take(T whose)
    {
        long hour = clock.GetUtcNow().ToUnixTimeSeconds() / 3600;
        lock (_taken)
        {
            if (_hour != hour)
                _taken.Clear();
            _hour = hour;
            int taken = _taken.GetValueOrDefault(whose);
            if (taken >= most)
                return false;
            _taken[whose] = taken + 1;
            return true;
        }
    }
}
