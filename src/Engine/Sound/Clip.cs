namespace Velmor.Engine.Sound;

/// <summary>A finished sound: 48 kHz, 16 bits, left and right in turn.</summary>
public sealed record Clip(string Name, short[] Samples)
{
    public const int Rate = 48000;

    public int Frames => Samples.Length / 2;

    public double Seconds => (double)Frames / Rate;
}
