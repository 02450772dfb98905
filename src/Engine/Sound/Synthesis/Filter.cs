namespace Velmor.Engine.Sound.Synthesis;

/// <summary>A two-pole filter that stays stable however fast its cutoff moves.</summary>
internal struct Filter(FilterKind kind, double resonance)
{
    private readonly double damping = 1 / Math.Max(0.3, resonance);
    private double g, a1, a2, a3, s1, s2;

    public void Tune(double hertz)
    {
        g = Math.Tan(Math.PI * Math.Clamp(hertz, 15, Clip.Rate * 0.45) / Clip.Rate);
        a1 = 1 / (1 + g * (g + damping));
        a2 = g * a1;
        a3 = g * a2;
    }

    public double Next(double input)
    {
        var v3 = input - s2;
        var band = a1 * s1 + a2 * v3;
        var low = s2 + a2 * s1 + a3 * v3;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        return kind switch
        {
            FilterKind.Low => low,
            FilterKind.Band => band * damping,
            FilterKind.High => input - damping * band - low,
            _ => input,
        };
    }
}
