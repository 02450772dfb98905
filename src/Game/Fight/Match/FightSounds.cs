using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;

namespace Velmor.Fight;

/// <summary>Keeps a crowd from drowning itself: the same sound does not begin again at once.</summary>
internal sealed class FightSounds
{
    private const double Shortest = 0.07;

    /// <summary>Share of its loudness that is left to a sound that hammers on.</summary>
    private const float Tired = 0.4f;

    private readonly Dictionary<string, double> _last = [];

    /// <param name="apart">Seconds until it may begin again; what is loud or long needs more of them.</param>
    /// <param name="rest">Seconds after which it is as loud again as the first time.</param>
    public void Play(string name, float gain = 1, double apart = Shortest, double rest = 0)
    {
        // Behind the picture of the opponent the field is not there yet.
        if (!PreFightLoadingPanel.TappedToContinue)
            return;
        double rested = Time.RealNow - _last.GetValueOrDefault(name, double.NegativeInfinity);
        if (rested < apart)
            return;
        _last[name] = Time.RealNow;
        GameAudio.Play(name, rested < rest ? gain * (Tired + (1 - Tired) * (float)(rested / rest)) : gain);
    }
}
