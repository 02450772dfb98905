namespace Velmor.Rules.Fight.Duels;

/// <summary>
/// Decides which moment of a distant fight shows. It stays a little behind what has been heard, so that there is always
/// something to show. When news is late, time runs slower instead of standing still, and afterwards a little faster
/// instead of jumping.
/// </summary>
internal sealed class Playhead
{
    private const float LeastDelay = 0.18f, MostDelay = 0.5f;

    /// <summary>Seconds of calm after which a second of delay would be given up.</summary>
    private const float Forgets = 40;

    /// <summary>With less than this ahead, time slows down.</summary>
    private const float Reserve = 0.12f;

    /// <summary>Nearer than this is there.</summary>
    private const float Close = 0.01f;

    private float _delay = LeastDelay;
    private float _silence;

    /// <summary>The moment that shows.</summary>
    public double Now { get; private set; }

    /// <summary>The latest moment of which anything is known.</summary>
    public double Heard { get; private set; }

    public void Hear(double moment)
    {
        if (moment <= Heard)
            return;
        Heard = moment;
        // Whoever had to wait once will again: keep as much in hand.
        _delay = Math.Clamp(MathF.Max(_delay, _silence), LeastDelay, MostDelay);
        _silence = 0;
    }

    /// <summary>Goes to a moment at once.</summary>
    public void Jump(double moment)
    {
        (Now, Heard) = (moment - _delay, moment);
        _silence = 0;
    }

    public void Advance(float time)
    {
        _silence += time;
        _delay = MathF.Max(LeastDelay, _delay - time / Forgets);
        float ahead = (float)(Heard - Now);
        float pace = MathF.Min(1 + ahead - _delay, ahead / Reserve);
        Now = ahead < Close ? Heard : Math.Min(Heard, Now + time * pace);
    }
}
