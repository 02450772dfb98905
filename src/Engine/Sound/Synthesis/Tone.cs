namespace Velmor.Engine.Sound.Synthesis;

public enum Wave
{
    Sine,
    Triangle,
    Saw,
    Square,
    Noise,
    /// <summary>A plucked string: <see cref="Tone.Decay"/> is how long it rings, <see cref="Tone.Brightness"/> how hard it is plucked.</summary>
    Pluck,
    /// <summary>A struck bar, bell or skin made of <see cref="Tone.Partials"/>.</summary>
    Struck,
}

public enum FilterKind
{
    None,
    Low,
    High,
    Band,
}

/// <summary>
/// How one layer of an instrument sounds. Times in seconds, pitches in semitones, fine pitches in cents.
/// </summary>
public sealed record Tone
{
    public Wave Wave { get; init; }

    /// <summary>For struck tones, each one: ratio to the note's pitch, gain, seconds until it is gone.</summary>
    public double[][] Partials { get; init; } = [];

    public double Gain { get; init; } = 1;

    public double Transpose { get; init; }

    public double Attack { get; init; } = 0.003;

    public double Decay { get; init; } = 0.3;

    public double Sustain { get; init; }

    public double Release { get; init; } = 0.06;

    /// <summary>Rings out by itself, however short the note is.</summary>
    public bool Ring { get; init; }

    /// <summary>Starts that many semitones away and reaches its pitch within <see cref="BendTime"/>.</summary>
    public double Bend { get; init; }

    public double BendTime { get; init; } = 0.04;

    public double Vibrato { get; init; }

    public double VibratoRate { get; init; } = 5.2;

    public double VibratoDelay { get; init; } = 0.25;

    /// <summary>Frequency modulation: the modulator's ratio, its strength, and how fast the strength fades (0: stays).</summary>
    public double FmRatio { get; init; } = 1;

    public double Fm { get; init; }

    public double FmDecay { get; init; }

    /// <summary>Several slightly different copies, spread over the stereo field.</summary>
    public int Voices { get; init; } = 1;

    public double Detune { get; init; }

    public FilterKind Filter { get; init; }

    /// <summary>In hertz; moves to <see cref="CutoffEnd"/> within <see cref="CutoffTime"/>.</summary>
    public double Cutoff { get; init; } = 2000;

    public double? CutoffEnd { get; init; }

    public double CutoffTime { get; init; } = 0.2;

    public double Resonance { get; init; } = 0.7;

    /// <summary>1 moves the cutoff along with the note's pitch (measured from A4), 0 leaves it.</summary>
    public double Follow { get; init; }

    public double Drive { get; init; }

    public double Brightness { get; init; } = 0.5;
}
