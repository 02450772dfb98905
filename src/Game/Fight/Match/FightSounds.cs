using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;

namespace Velmor.Fight;

/// <summary>Keeps a crowd from drowning itself: the same sound does not begin again at once.</summary>
internal sealed class FightSounds
{
    private const double Shortest = 0.07;

    private readonly Dictionary<string, double> _last = [];

    /// <param name="apart">Seconds until it may begin again; what is loud or long needs more of them.</param>
    public void Play(string name, float gain = 1, double apart = Shortest)
    {
        if (_last.TryGetValue(name, out double before) && Time.RealNow - before < apart)
            return;
        _last[name] = Time.RealNow;
        GameAudio.Play(name, gain);
    }
}
