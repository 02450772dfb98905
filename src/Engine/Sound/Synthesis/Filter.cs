/*
 * Splits a signal into low, band and high parts, carrying two state values from sample to sample.
 * Tune sets the coefficients and must come before Next; it leaves the state alone, so the cutoff
 * can move mid-sound.
 */
namespace Velmor.Engine.Sound.Synthesis;

/// <summary>A two-pole filter that stays stable however fast its cutoff moves.</summary>
internal struct Filter(FilterKind kind, double resonance)
{
    private readonly double _damping = 1 / Math.Max(0.3, resonance);
    private double _g, _a1, _a2, _a3, _s1, _s2;

    public void Tune(double hertz)
    {
        // The tangent grows without bound towards half the sample rate, hence the upper limit.
        _g = Math.Tan(Math.PI * Math.Clamp(hertz, 15, Clip.Rate * 0.45) / Clip.Rate);
        _a1 = 1 / (1 + _g * (_g + _damping));
        _a2 = _g * _a1;
        _a3 = _g * _a2;
    }

    public double Next(double input)
    {
        var v3 = input - _s2;
        var band = _a1 * _s1 + _a2 * v3;
        var low = _s2 + _a2 * _s1 + _a3 * v3;
        _s1 = 2 * band - _s1;
        _s2 = 2 * low - _s2;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.Band => band * _damping,
            FilterKind.High => input - _damping * band - low,
            _ => input,
        };
    }
}
