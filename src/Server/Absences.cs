namespace Velmor.Server;

/// <summary>
/// Remembers who was called to a fight and kept the other one waiting for nothing. Nobody else is called to him for a
/// while, which doubles each time; meanwhile he plays the computer, as whoever finds nobody does.
/// </summary>
internal sealed class Absences(TimeProvider clock)
{
    private const int MostDoubled = 6;

    private static readonly TimeSpan s_first = TimeSpan.FromMinutes(1);

    private readonly Dictionary<int, (int Times, DateTimeOffset Until)> _missed = [];

    public bool Keeps(int player) => Left(player) > TimeSpan.Zero;

    /// <summary>How much longer he is called to nobody.</summary>
    public TimeSpan Left(int player)
    {
        lock (_missed)
            return _missed.TryGetValue(player, out var missed) && missed.Until - clock.GetUtcNow() is var left && left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    public void Note(int player, bool hasCome)
    {
        lock (_missed)
        {
            if (hasCome)
            {
                _missed.Remove(player);
                return;
            }
            int times = _missed.GetValueOrDefault(player).Times;
            _missed[player] = (Math.Min(times + 1, MostDoubled), clock.GetUtcNow() + s_first * (1 << times));
        }
    }
}
