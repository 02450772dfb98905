using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Rules.LaneFight.View;

/// <summary>
/// Finds out whose shot has struck: the host tells who aims at whom, and later what each has left. A shot may miss, or strike many.
/// </summary>
internal sealed class ToldShots
{
    /// <summary>Seconds by which a shot may land before or after its time.</summary>
    private const double Blur = 0.4;

    /// <summary>Who was shot at walks on meanwhile.</summary>
    private const float Step = 1;

    /// <summary>No fight has nearly as many at once.</summary>
    private const int Most = 300;

    private readonly List<(Shot Shot, KindStatistics By, double Lands)> _flying = [];

    public void Add(in Shot shot, KindStatistics by, double now)
    {
        _flying.RemoveAll(flying => flying.Lands < now - Blur);
        if (_flying.Count < Most)
            _flying.Add((shot, by, now + shot.FlightTime));
    }

    /// <summary>Counts a loss for the kind whose shot explains it best; for nobody where it came from a spell.</summary>
    /// <param name="unit">0 for the gate.</param>
    public void Credit(int side, int unit, Vector3 place, float lost, double now)
    {
        bool HasStruck(in Shot shot) => shot.Target == unit
            || unit > 0 && shot.Area > 0 && shot.Side != side && Vector3.Distance(shot.Aim, place) < shot.Area + Step;

        var best = _flying.Where(flying => Math.Abs(flying.Lands - now) < Blur && HasStruck(flying.Shot))
            .MinBy(flying => Math.Abs(flying.Shot.Damage - lost));
        if (best.By is { } kind)
            kind.DamageDealt += lost;
    }
}
